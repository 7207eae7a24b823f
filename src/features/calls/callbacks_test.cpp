/*
 * Exercises callback requests and waiting messages through the calls that enter, count and erase
 * them. The fixture lays out a pool of three zones, small enough to run dry and with known
 * indexes. A station's callback_index leads to its zone: the first entry takes one from the free
 * chain, and erasing the last gives it back. The tests therefore look at both ends, the index in
 * the holder and the state of the pool, and at the events sent on the way.
 */
#include "features/calls/callbacks.h"

#include <gtest/gtest.h>

#include "features/calls/message_box.h"
#include "features/calls/reachability.h"
#include "features/test_stations.h"
#include "support/printed.h"
#include "terminals/phones/phone_apps.h"
#include "trunks/trunk_groups.h"

namespace {

// Zones 1, 2 and 3 form the free chain with 1 at its head, so the first holder that asks gets zone
// 1 and the next zone 2. Expectations that name a zone by index rest on this order.
struct Callbacks : testing::Test, feature_exchange {
    Callbacks() {
        ptzrappel.allocate(1, 3);
        ptzrappel[1].next_free = 2;
        ptzrappel[2].next_free = 3;
        idx_raplib = 1;
        un_rappel = false;
    }
    // rap_pos must come first, since it may put a new zone into *zone, whose value krv3_memorap
    // then takes. A failed ASSERT leaves only this helper, not the test that called it.
    static void request(std::int16_t *zone, typ_rap kind, int requester) {
        ASSERT_TRUE(rap_pos(true, zone));
        krv3_memorap(*zone, kind, requester, 0);
    }
};

TEST_F(Callbacks, TheLampOfAnAnalogSetFollowsItsFirstAndLastMessage) {
    zdpost_tel &zd = station(1, analog_station);
    station(2);
    // Three calls, one entry: tagged or not, station 2 is the same requester, and a repeat still
    // answers true. With the voice message from 4000 the count becomes 2, yet the lamp event 33
    // went out once.
    EXPECT_TRUE(memomssa(tagged_station(2), 1, plain_message, 0) && memomssa(2, 1, plain_message, 0) &&
                memomssa(tagged_station(2), 1, plain_message, 0));
    EXPECT_TRUE(memomssa(101, dialled(4000), voice_message));
    EXPECT_EQ(nbr_mess(1), 2);
    EXPECT_EQ(events(), (event_list{{101, 44, 33}}));
    EXPECT_FALSE(mess_rap_voc(1));

    // The message was left under station index 2 and is found by its number 2002. One entry
    // remains, so the lamp stays lit; erasing that one sends 34 and puts zone 1 back at the head
    // of the chain.
    EXPECT_TRUE(ef_mssag_nulog(1, dialled(2002)));
    EXPECT_TRUE(mess_rap_voc(1) && ptzrappel[1].lampmess && events().empty());
    EXPECT_TRUE(ef_mssag(101, dialled(4000)));
    EXPECT_EQ(events(), (event_list{{101, 44, 34}}));
    EXPECT_EQ(zd.callback_index, 0);
    EXPECT_EQ(idx_raplib, 1);
    EXPECT_FALSE(ef_mssag(1, 2));
}

TEST_F(Callbacks, AnyPortOfTheVoiceMailStandsForTheOthers) {
    station(1);
    station(2, voice_mail_port);
    station(3, voice_mail_port);
    group(1, {2, 3});
    // Ports 2 and 3 share hunt group 1, so the second message is a repeat of the first, and port 3
    // can erase what port 2 left.
    memomssa(2, 1, voice_message, 0);
    memomssa(3, 1, voice_message, 0);
    EXPECT_EQ(nbr_mess(1), 1);
    EXPECT_TRUE(ef_mssag(1, 3));
    memomssa(9, 1, plain_message, 0);
    EXPECT_TRUE(ef_mssag(1, tagged_station(9)));
}

TEST_F(Callbacks, AFullZoneAndAnEmptyPoolRefuse) {
    std::int16_t zones[4] = {};
    for (int requester = 1; requester <= 8; ++requester) request(&zones[0], callback_owed, requester);
    EXPECT_FALSE(rap_pos(true, &zones[0]));
    // Eight entries fill the zone and rap_pos refuses a ninth, but krv3_memorap does not refuse:
    // called all the same, it puts requester 9 over entry 8.
    krv3_memorap(zones[0], callback_owed, 9, 0);
    EXPECT_EQ(ptzrappel[1].entries[8].nuloarap, 9);

    request(&zones[1], callback_asked, 1);
    un_rappel = true;
    EXPECT_FALSE(rap_pos(false, &zones[1]));
    EXPECT_TRUE(rap_pos(true, &zones[1]) && rap_pos(false, &zones[2]));
    EXPECT_FALSE(rap_pos(true, &zones[3]));
}

TEST_F(Callbacks, ADamagedPoolIsReportedAndItsFreeChainFoundAgain) {
    // The head of the free chain is marked as in use. Searching back from the end, 3, leads to 2
    // as the new head, so zone 2 is handed out.
    ptzrappel[1].in_use = true;
    std::int16_t zone = 0;
    EXPECT_EQ(printed_by([&] { EXPECT_TRUE(rap_pos(true, &zone)); }), "ERROR 341 : 1 1 2\n");
    EXPECT_EQ(zone, 2);
    EXPECT_EQ(printed_by([] { EXPECT_FALSE(zrlib(3)); }), "ERROR 341 : 0 3 3\n");
}

TEST_F(Callbacks, WipingAZoneErasesTheOtherSides) {
    zdpost_tel &asker = station(1), &asked = station(2);
    ptzrasfo.allocate(1, 3);
    idx_rasfolib = 3;
    ptzrasfo[1].next = 2;
    // Trunk group 6 chains entries 1 and 2, and entry 2 belongs to station 1. The wipe has to cut
    // 2 out, set its nulog to -1 and put it before 3, the old head of the free entries.
    ptzrasfo[2].nulog = 1;
    donfais trunks{};
    trunks.first_rasfo = 1;
    faisceaux[6] = &trunks;
    request(&asker.callback_index, callback_asked, 2);
    request(&asked.callback_index, callback_owed, 1);
    request(&asker.callback_index, callback_on_hunt_group, 4);
    request(&p_tagpbx[4].callback_index, callback_on_hunt_group, 9);
    request(&asker.callback_index, callback_on_trunk_group, 6);
    request(&asker.callback_index, network_callback_asked, 77);

    wipe_rappel(&asker.callback_index, tagged_station(1), 9);
    // The entry points to a local variable and must not outlast it. It has to be there during the
    // wipe, which traps for a trunk group that does not exist.
    faisceaux[6] = nullptr;
    EXPECT_EQ(asker.callback_index + asked.callback_index + p_tagpbx[4].callback_index, 0);
    EXPECT_TRUE(std::ranges::none_of(ptzrappel, &callback_zone::in_use));
    EXPECT_EQ(std::tie(ptzrasfo[1].next, idx_rasfolib, ptzrasfo[2].next, ptzrasfo[2].nulog),
              std::tuple(0, 2, 3, -1));
    EXPECT_EQ(events(), (event_list{{77, 108, 0}}));
}

TEST_F(Callbacks, AMessageThatOneRoomErasesLeavesTheWholeSuite) {
    zdpost_tel &main = room(1);
    secondary(1, 3).suiv_suit = 1;  // comes back
    zdpost_tel &erasing = secondary(1, 2);
    for (const int nulog : {1, 2, 3}) memomssa(9, nulog, plain_message, 0);
    effrap(&erasing.callback_index, plain_message, 9, 102);
    EXPECT_EQ(nbr_mess(1) + nbr_mess(2) + nbr_mess(3), 0);

    main.postmultil = main.pt_rall->tandem_pr = true;
    main.pt_rall->tandem = dialled(2002);
    // Only room 1 is given the message; room 2 counts it too because the tandem update lets it
    // share the zone. Erasing from room 2 must then leave neither with an index to a zone given
    // back.
    memomssa(9, 1, plain_message, 0);
    tandem_update_callback_secondary(101);
    EXPECT_EQ(nbr_mess(2), 1);
    effrap(&erasing.callback_index, plain_message, 9, 102);
    EXPECT_EQ(nbr_mess(1) + nbr_mess(2), 0) << "two rooms with one zone";
}

TEST_F(Callbacks, TheSetsOfATandemGiveTheirZoneBackTogether) {
    zdpost_tel &main = station(1);
    for (const int nulog : {2, 3, 4, 5}) station(nulog);
    main.postmultil = main.pt_rall->tandem_pr = true;
    const auto erased_by = [&](int nulog) {
        memomssa(9, 1, plain_message, 0);
        for (const int partner : {2, 3, 4, 2}) {  // one after the other
            main.pt_rall->tandem = dialled(2000 + partner);
            tandem_update_callback_secondary(101);
        }
        return nbr_mess(2) == 1 && ef_mssag(nulog, 9);
    };
    for (const int erasing : {1, 2, 3}) {
        EXPECT_TRUE(erased_by(erasing));
        // Station 5 now uses the zone given back. A set of the tandem, even a former partner such
        // as 3, that had kept its old index would count this message as its own.
        memomssa(9, 5, plain_message, 0);  // takes the zone
        for (const int nulog : {1, 2, 3, 4}) EXPECT_EQ(nbr_mess(nulog), 0) << nulog << " after " << erasing;
        EXPECT_TRUE(ef_mssag(5, 9));
    }
}

TEST_F(Callbacks, TheBoxOfARoomShowsTheMostUrgentOfItsGuests) {
    zdpost_tel &zd = room(1, {2, 3});
    EXPECT_EQ(giv_box_state(101), no_message);
    ptdopost[2]->zd.msg_counters[voice_mail_counter].state = old_messages_remain;
    EXPECT_EQ(giv_box_state(101), old_messages_remain);
    zd.msg_counters[4].state = new_messages_wait;
    EXPECT_EQ(giv_box_state(-1, 1), new_messages_wait);
    // With true as third argument counter 4 is left out, so the guest's old voice mail is the most
    // urgent again.
    EXPECT_EQ(giv_box_state(-1, 1, true), old_messages_remain);
    ptdopost[3]->zd.msg_counters[fax_counter].state = new_messages_wait;
    EXPECT_EQ(giv_box_state(-1, 1, true), new_messages_wait);
}

TEST_F(Callbacks, AnIpSetLeavesOldFaxesToItsApplication) {
    qev_app.allocate();
    qev_app_sfk.allocate();
    p_qev_phone_cos.allocate(0, 0);
    zdpost_tel &zd = station(1, digital_station, jq_qev_c_set);
    zd.msg_counters[fax_counter].state = old_messages_remain;
    EXPECT_EQ(giv_box_state(101), old_messages_remain);

    t_qev_appli_data application;
    application.key = "WVRP";
    application.self_declared = true;
    application.key_position.fill(1);
    qev_app.insert_app(application);
    EXPECT_EQ(giv_box_state(101), no_message);
    // Station 2 has no application of its own here; it answers true through station 1, which its
    // tandem number 2001 names.
    station(2).pt_rall->tandem = dialled(2001);
    EXPECT_TRUE(is_zolvek_appli_active(2));
    p_qev_phone_cos[0].DisplayNoAnswCall = true;
    EXPECT_EQ(giv_box_state(101), old_messages_remain);
}

}  // namespace
