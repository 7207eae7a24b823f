/*
 * Checks the questions about numbers, hunt groups and stations against a small exchange built anew
 * in each test. Station n has equipment 100 + n and number 2000 + n, group g has number 7000 + g,
 * and plan adds other numbers. Most tests change one field at a time and ask again, so later
 * expectations rest on what earlier lines left behind. The last ones go beyond destinations, to
 * reachability, the packing of events, and supervisors' keys.
 */
#include "features/calls/destination.h"

#include <gtest/gtest.h>

#include "base/call_events.h"
#include "features/calls/reachability.h"
#include "features/calls/supervision.h"
#include "features/test_stations.h"
#include "support/printed.h"
#include "terminals/service_state.h"
#include "trunks/trunk_groups.h"

namespace {

struct Destination : testing::Test, feature_exchange {};

TEST_F(Destination, SomeQuestionsNeedAFoundNumber) {
    station(1);
    plan(8001, tsl_service, service_voice_mail_station, 7);
    c_Tsl_Tsl_Status local = destination_of("2001"), port = destination_of("8001");
    std::int16_t index = -1;
    // A question that answers false leaves the index as it was, hence the -1 set beforehand.
    EXPECT_FALSE(appel_poste_client(local, &index));
    EXPECT_EQ(index, -1);
    EXPECT_TRUE(appel_poste_local(local, &index) && index == 1);
    // Both answers now count as not found. The station class tests this itself and refuses; the
    // voice mail class takes any state, and only appel_mevo, which asks first, refuses.
    local.apl = second_plan;
    port.state = tsl_partial;
    EXPECT_FALSE(appel_poste_local(local));
    EXPECT_TRUE(appel_poste_rsvp(port));
    EXPECT_FALSE(appel_mevo(port));
}

TEST_F(Destination, TheVoiceMailInEveryWay) {
    station(1, voice_mail_port);
    station(2);
    group(1, {1, 2});
    group(2, {2, 1});
    group(3, {1}).pbx_type = network_hunt_group;
    group(4, {1}).members[1].net_member = true;
    group(5);
    plan(8000, tsl_service, service_mail_record);
    plan(8001, tsl_network, site_reseau, 9, remote_voice_mail);
    plan(8002, tsl_network, site_reseau, 9, remote_station);
    plan(8003, tsl_network, 3, 9, remote_voice_mail);
    for (const int number : {7001, 8000, 8001})
        EXPECT_TRUE(appel_mevo(destination_of(dialled(number)))) << number;
    // Each number misses one condition: group 2 starts at a plain station, 3 is a network group, 4
    // has its port on another node, 5 has no members, 8002 has another category, and 8003 lies in
    // subnetwork 3 while trunk group 9 has no record.
    for (const int number : {7002, 7003, 7004, 7005, 8002, 8003})
        EXPECT_FALSE(appel_mevo(destination_of(dialled(number)))) << number;

    donfais network{};
    network.typjo = typjo_network;
    faisceaux[9] = &network;
    EXPECT_TRUE(appel_mevo(destination_of("8003")));
    faisceaux[9] = nullptr;
}

TEST_F(Destination, GroupsOfPortsThatOverflowInACircle) {
    for (const int port : {1, 2, 3, 4}) station(port, voice_mail_port);
    group(1, {1}, 7002);
    group(2, {2}, 7003);
    group(3, {3}, 7002);
    group(4, {4});
    // Group 3 goes to 2 and back to 3 without meeting 1, so the overflow is found only from the
    // other side, 1 to 2 to 3. The search from 1 for 4 runs round 2 and 3 until the step count
    // ends it.
    EXPECT_FALSE(meme_vps(3, 1));
    EXPECT_TRUE(meme_vps(3, 1, true));
    EXPECT_FALSE(meme_vps(1, 4, true));
}

TEST_F(Destination, MembersAreWalkedOnceWhereverHuntingStarts) {
    station(1);
    station(2, s0_station);
    typgpbx &members = group(1, {1, 2});
    // Position 30 is free. Both searches still find the members, because they do not begin at the
    // head.
    members.head = 30;
    int position;
    EXPECT_TRUE(groupement_s0(1));
    EXPECT_EQ(rechordpbx(1, &position, tagged_station(1)), 1);
    EXPECT_EQ(rechordpbx(1, &position, 2), 2);
    EXPECT_EQ(position, 2);
    // Index 2 now means a station of another node, so local station 2 is neither found in the
    // group nor makes it one of an S0 bus.
    members.members[2].net_member = true;
    EXPECT_FALSE(groupement_s0(1));
    EXPECT_EQ(rechordpbx(1, &position, 2), -1);
}

TEST_F(Destination, TheSecondLine) {
    zdpost_tel &zd = station(1);
    second_line(1);
    EXPECT_EQ(ligne_secondaire(dialled(2001)), first_line);
    EXPECT_EQ(ligne_secondaire(dialled(3001)), secondary_line);
    EXPECT_EQ(typrenv_sec(1, 1), secondary_line);
    EXPECT_TRUE(multi_avec_second(1));
    zd.pt_rall->infotou[1].order_mla = zd.pt_rall->infotou[1].key_mla = 1;
    key(zd, 2, multi_line_key, 2001);
    EXPECT_FALSE(multi_avec_second(1));
}

TEST_F(Destination, AGuestIsReachedAsHisRoomIs) {
    room(1, {2});
    // The guest's index goes in and the room's must come out, whatever the answer is.
    const auto reach = [] {
        std::int16_t nulog = 2;
        const station_reach answer = StationUnreachable(&nulog);
        EXPECT_EQ(nulog, 1);
        return answer;
    };
    EXPECT_EQ(reach(), station_reachable);
    // The conditions are added and not taken back, so each later answer also shows which one takes
    // precedence: out of service wins over the two before it.
    ptdopost[1]->sous_etat = 4;
    EXPECT_EQ(reach(), set_awaits_freezing);
    terminaison frozen{};
    frozen.etat = 0x10;
    exchange.zones[101] = &frozen;
    EXPECT_EQ(reach(), no_set_answers);
    ptdopost[1]->etat = out_of_service;
    EXPECT_EQ(reach(), set_out_of_service);
    EXPECT_TRUE(pos_paok(2) && pos_paok(77));

    // Bringing the guest into service does so for the room's equipment 101. The second call finds
    // it in service already and adds no event.
    enservpo(2);
    enservpo(tagged_station(1));
    EXPECT_EQ(events(), (event_list{{101, 22, 2}}));
}

TEST_F(Destination, ATagIsTakenOffAnEquipmentNumber) {
    EXPECT_EQ(nuphmult(0x05000123), 0x123);
    // The tagged number keeps only its low part, 0x123, while currMaxEqt itself is already too
    // high: the call is stopped, and run_guarded answers false.
    fault what;
    EXPECT_EQ(printed_by([&] { EXPECT_FALSE(run_guarded([] { nuphmult(currMaxEqt); }, what)); }),
              "ERROR 340 : 7 2000 2000\n");
}

TEST_F(Destination, EventsCarryTheirValues) {
    // The five-argument form packs two bytes and a half word, lowest first: 1, 2 and 0x0403 give
    // 0x04030201. The form with two halves turns -1 and 5 into 0xFFFF below and 0x0005 above.
    send_evt(7, 300, 1, 2, 0x0403);
    send_evt(7, 300, -1, 5);
    EXPECT_EQ(events(), (event_list{{7, 300, 0x04030201}, {7, 300, 0x0005FFFF}}));
    sendssevt_appli(1, 2, 3, 4, 5);
    // The length 8 is needed because the text contains zero bytes and would otherwise end after
    // its first one. The values 4 and 5 stand in it as 16-bit numbers, low byte first.
    EXPECT_EQ(exchange.requests.at(0),
              (call_server_request{"xmon_appli", {2, 1, 3}, std::string("\4\0\5\0\0\0\0\0", 8)}));

    exchange.status["sendboit"] = 9;
    for (const std::uint8_t loaded : {1, 0}) {
        ex_bc = loaded;
        EXPECT_EQ(printed_by([] { send_bc(1, 2); }), loaded ? "ERROR 39 : 4 102 9\n" : "");
    }
}

TEST_F(Destination, ASupervisorHasAKeyForEachOfHisGroups) {
    zdpost_tel &zd = station(1);
    key(zd, 1, group_withdrawal_key).grp = 4;
    key(zd, 2, group_withdrawal_key).grp = 5;
    key(zd, 3, reception_group_key);
    const auto search = [](int function, int group) {
        std::int16_t found;
        bool match;
        rectouc_jq(tagged_station(1), function, group, &found, &match);
        return std::pair(int{found}, match);
    };
    // Without a group that station 1 supervises, the first key of the function is given, with no
    // match. Once it supervises group 5, key 2 with grp 5 is found.
    EXPECT_EQ(search(group_withdrawal_key, 5), std::pair(1, false));
    ptacc[5].supervisor = 1;
    EXPECT_EQ(search(group_withdrawal_key, 5), std::pair(2, true));
    EXPECT_EQ(search(reception_group_key, 5), std::pair(3, true));
    EXPECT_EQ(search(reception_group_key, 4), std::pair(-1, false));
    zd.typterm = kkwe_set;
    EXPECT_EQ(search(group_withdrawal_key, 5), std::pair(-1, false));

    ptacc[4].positions[40] = ptacc[5].positions[1] = 1;
    EXPECT_EQ(agentpre(tagged_station(1), any_reception_group), 2);
    // The second argument decides here: group 4, which station 1 does not supervise, gives false,
    // and group 5 gives true with either group as the third.
    EXPECT_FALSE(touccagt(tagged_station(1), 4, 5));
    EXPECT_TRUE(touccagt(1, 5, 5) && touccagt(1, 5, 4));
}

TEST_F(Destination, SupervisorsSeeTheStateOfAVoiceMail) {
    currMaxSupmcdu = currMaxNetSupervisor = 2;
    tab_smcdu.allocate(0, 2);
    supervisor_remote.allocate(0, 1);
    zdpost_tel &watched = station(1);
    watched.n_supmevo = 2;
    watched.msg_counters[voice_mail_counter].state = old_messages_remain;
    const typ_keyinfo &shown = key(station(2), 3, voice_mail_supervision_key, 2001);
    const typ_keyinfo &other = key(station(3), 3, voice_mail_supervision_key, 2002);
    // n_supmevo of the watched station selects this list. Station 3 comes first, but its key is
    // for 2002 and stays unchanged; the walk must go on to the remote supervisor and to station 2.
    tab_smcdu[2] = {{{supervisor::station, 3}, {supervisor::remote_station, 1}, {supervisor::station, 2}}};
    su_Mevo_secours(1);
    EXPECT_EQ(shown.etat_tou, '+');
    EXPECT_EQ(other.etat_tou, 0);
    EXPECT_EQ(supervisor_remote[1].shown_state, 259);
    EXPECT_EQ(supervisor_remote[1].station, 1);
}

}  // namespace
