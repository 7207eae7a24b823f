/*
 * Builds small exchanges of stations, groups, rooms and keys and checks where forwarded calls
 * lead. ForwardingLoop creates the records and asks pas_bourv through may_send, where true means
 * that the calls do not come back. Diversion adds IP sets whose calls go to their associate while
 * they are out of service. Its tests start that with inihorserv or set_divert_if_oos, change
 * something meanwhile, and call remove_divert_for_nulog_if_any to see which forwarding was saved.
 */
#include "features/calls/forwarding_loop.h"

#include <gtest/gtest.h>

#include "attendant/voice_mail_servers.h"
#include "base/byte.h"
#include "features/calls/diversion.h"
#include "features/test_stations.h"
#include "terminals/stations/first_state.h"
#include "trunks/abbreviated_numbers.h"

namespace {

struct ForwardingLoop : testing::Test, feature_exchange {
    static zdpost_tel &forwarded(int nulog, int number) {
        zdpost_tel &zd = station(nulog);
        zd.renvoi = forwarded_at_once;
        zd.numdest = dialled(number);
        return zd;
    }
    // True when the walk finds no way back. The number is passed twice, as the destination it
    // designates and as whether it means a second line, because one station's two lines can be
    // forwarded differently.
    static bool may_send(int nulog, int number, bool by_default = false) {
        return pas_bourv(station_element, nulog, destination_of(dialled(number)),
                         ligne_secondaire(dialled(number)), by_default);
    }
};

// Station 2 leads to station 1, so 2001 fails as the sender itself and 7001 fails through the
// group and station 2. Stations 3 and 4 forward to each other, so 2003 is refused to station 1
// too, although that circle does not contain it.
TEST_F(ForwardingLoop, OnlyAWayBackOntoTheRoadIsOne) {
    station(1);
    forwarded(2, 2001);
    forwarded(3, 2004);
    forwarded(4, 2003);
    group(1, {}, 2002);
    plan(2050, tsl_local, local_station, 50);
    EXPECT_FALSE(may_send(1, 2001));
    EXPECT_FALSE(may_send(1, 7001));
    EXPECT_FALSE(may_send(1, 2003)) << "a circle further on";
    EXPECT_TRUE(may_send(3, 7001));
    EXPECT_TRUE(may_send(1, 2050)) << "no record";

    // Station 5 now has two ways out, 2002 and the associate 7001, and both reach station 2.
    // Meeting a station again on another branch must not count as a circle; for sender 3 both
    // branches end at station 1.
    zdpost_tel &both = forwarded(5, 2002);
    both.valdeb = overflows_to_associate;
    both.numass = dialled(7001);
    EXPECT_TRUE(may_send(3, 2005)) << "two roads that meet";
    // With the first way leading nowhere inside, the associate must still be followed: 7001, 2002,
    // 2001 brings sender 1 back to itself.
    both.numdest = dialled(999);
    EXPECT_TRUE(may_send(3, 2005));
    EXPECT_FALSE(may_send(1, 2005)) << "the associate of a station that forwards outside";
}

TEST_F(ForwardingLoop, FollowsTheLineThatIsReachedAndTheKeysOfABoss) {
    station(1);
    zdpost_tel &two_lines = station(2);
    second_line(2);
    // Only the second line is forwarded, so 2002 ends at station 2 while 3002 goes on to 2001.
    two_lines.pt_rall->renvoi_sec = forwarded_at_once;
    two_lines.pt_rall->numdest_sec = dialled(2001);
    EXPECT_TRUE(may_send(1, 2002));
    EXPECT_FALSE(may_send(1, 3002));
    // Station 3 reaches both lines of station 2, first 2002 and then 3002. A walk that marked the
    // whole station as visited after the first line would miss the way back through the second.
    zdpost_tel &to_both = forwarded(3, 2002);
    to_both.valdeb = overflows_to_associate;
    to_both.numass = dialled(3002);
    EXPECT_FALSE(may_send(1, 2003)) << "the first line was clean, the second is not";

    station(4, analog_station).postmultil = true;
    plan(3004, tsl_local, local_station, 4);
    EXPECT_TRUE(may_send(1, 3004));

    // The active key with 2001 does not lead on by itself. Once the set also has a secretary_key,
    // the same key closes the circle to station 1.
    key(two_lines, 2, 4, 2001).tou_acti = true;
    EXPECT_TRUE(may_send(1, 2002));
    key(two_lines, 3, secretary_key);
    EXPECT_FALSE(may_send(1, 2002));
}

TEST_F(ForwardingLoop, AReceptionGroupThatLostItsNumberEndsTheRoad) {
    station(1);
    group(1).idx_acc = 3;
    ptacc[3].mcdudis = ptacc[3].mcdurvg = dialled(2001);
    ptacc[3].has_mcdudis = ptacc[3].has_mcdurvg = true;
    EXPECT_TRUE(may_send(9, 7001));
    // The numbers stay 2001 in both fields and just the flags are cleared, so the flags decide.
    // One number left is enough to lead back to station 1; with neither, the road ends at the
    // group.
    ptacc[3].has_mcdurvg = false;
    EXPECT_FALSE(may_send(1, 7001));
    ptacc[3].has_mcdudis = false;
    EXPECT_TRUE(may_send(1, 7001));
}

TEST_F(ForwardingLoop, AWalkHasRoomFor500Elements) {
    // Each station forwards to the next. From 2002 the walk passes stations 2 to 500, which are
    // 499; from 2001 it passes all 500 and is refused, although there is no circle. A walk that
    // runs out of room thus counts as a loop.
    for (int nulog = 1; nulog <= 500; ++nulog) forwarded(nulog, 2001 + nulog);
    EXPECT_TRUE(may_send(1, 2002));
    EXPECT_FALSE(may_send(0, 2001));
}

TEST_F(ForwardingLoop, ARoomStandsForItsGuestsEvenWhenTheirChainComesBack) {
    room(1, {2, 3});
    // Guest 3 points back to guest 2, so a search through the guests that waits for the end of the
    // chain would never finish.
    ptdopost[3]->zd.encadenado = 2;
    forwarded(4, 2003);
    station(5);
    // Station 4 forwards to guest 3, and this refuses it both to the room and to the other guest.
    for (const int sender : {1, 2}) {
        EXPECT_FALSE(may_send(sender, 2004));
        EXPECT_TRUE(may_send(sender, 2005));
    }
}

TEST_F(ForwardingLoop, DefaultForwardingComesFromTheClass) {
    station(1);
    zdpost_tel &zd = station(2);
    zd.numass = dialled(2001);
    // The class names the associate as the default destination. It is followed just when the
    // caller asks by default, which is why the first question passes and the second fails.
    tacexp[0].dest_rv_def = to_associate;
    EXPECT_TRUE(may_send(1, 2002));
    EXPECT_FALSE(may_send(1, 2002, true));
    // With this type the default road is not followed until the exchange's entry 102 is 7.
    tacexp[0].typ_rv_def = 1;
    EXPECT_TRUE(may_send(1, 2002, true));
    exchange.data_communications[102] = 7;
    EXPECT_FALSE(may_send(1, 2002, true));

    tacexp[0].dest_rv_def = to_own_voice_mail;
    zd.tituvolr = 4;
    tab_mevo[4].number = dialled(8000);
    EXPECT_EQ(maj_renvoi_par_defaut(2)->typdest, to_voice_mail);
    // Nothing but may_send runs after the number is gone, so the question itself brings the
    // default forwarding up to date: it takes the lost server from the station and clears
    // renvoi_defaut.
    tab_mevo[4].number = {};
    EXPECT_TRUE(may_send(1, 2002, true));
    EXPECT_EQ(zd.tituvolr, no_voice_mail);
    EXPECT_EQ(zd.renvoi_defaut, no_default_forwarding);
}

struct Diversion : ForwardingLoop {
    // Entry 0 gets the right to forward on overflow, and station 9 exists so that the associate
    // 2009 has a destination.
    Diversion() {
        tacexp[0].exright.set(right_forwarding_on_overflow);
        station(9);
    }
    // An IP set that forwards to 2008 when busy, and has the associate 2009.
    static zdpost_tel &ip_set(int nulog) {
        zdpost_tel &zd = station(nulog);
        zd.ip_flag = true;
        zd.renvoi = 1;
        zd.numdest = dialled(2008);
        zd.numass = dialled(2009);
        return zd;
    }
    // Puts kind, destination type and number in one text, so that one comparison covers all three.
    // An undisturbed set reads "1 4 2008" and a diverted one "0 4 2009", where 0 is
    // forwarded_at_once.
    static std::string forwarding(const zdpost_tel &zd) {
        return formatted("%d %d %s", zd.renvoi, zd.typdest, text_of(zd.numdest).c_str());
    }
};

TEST_F(Diversion, TheStartDivertsBothLinesOnceAndTheyComeBack) {
    zdpost_tel &zd = ip_set(1);
    second_line(1);
    // The set can now be met twice. A second diversion would save 2009 over the user's 2008, and
    // the return below would show it.
    tabneph[50] = ptdopost[1];  // under a second equipment number
    inihorserv();
    EXPECT_EQ(forwarding(zd), "0 4 2009");
    EXPECT_EQ(zd.pt_rall->numdest_sec, dialled(2009));
    remove_divert_for_nulog_if_any(1);
    EXPECT_EQ(forwarding(zd), "1 4 2008");
    EXPECT_EQ(zd.pt_rall->renvoi_sec, not_forwarded);
}

// Each set lacks one condition or breaks one rule, so all must keep "1 4 2008". Set 3 is its own
// associate, and the associate of set 7 forwards back to 2007.
TEST_F(Diversion, WhoIsNotDiverted) {
    ip_set(1).ip_flag = false;
    ip_set(2).numass = {};
    ip_set(3).numass = dialled(2003);
    ip_set(4).catexploit = 1;
    ip_set(5).catexploit = 200;
    ip_set(6).pt_rall->pt_ral_ip->divert_save.main_line.setTagOff(true);
    ip_set(7).numass = dialled(2020);
    forwarded(20, 2007);
    ip_set(10).fonct_pos = hotel_station;  // of no hotel
    // A station number 33 beyond the last station and customer.
    const int lent = currMaxStation + currMaxCustomer + 33;
    ip_set(lent);
    inihorserv();
    for (const int nulog : {1, 2, 3, 4, 5, 6, 7, 10, lent})
        EXPECT_EQ(forwarding(ptdopost[nulog]->zd), "1 4 2008") << nulog;
}

TEST_F(Diversion, ValuesThatCannotBeSavedCountAsNoForwarding) {
    zdpost_tel &zd = ip_set(1);
    // The kind and the destination type both come back as 4, while the number 2008 is kept.
    zd.renvoi = zd.typdest = 50;
    inihorserv();
    remove_divert_for_nulog_if_any(1);
    EXPECT_EQ(forwarding(zd), "4 4 2008");
}

TEST_F(Diversion, ChangesWhileOutOfService) {
    plan(8000, tsl_service, service_voice_mail);
    zdpost_tel &zd = ip_set(1);
    second_line(1);
    const BTYRQ_abpqmcdu_TA1D &second = zd.pt_rall->numdest_sec;
    // The associate is written before the call, which is told that it changed but not to what.
    const auto change_associate = [&](const BTYRQ_abpqmcdu_TA1D &number) {
        zd.numass = number;
        ch_change_associate_for_nulog(true, 1);
    };
    inihorserv();
    change_associate(dialled(8000));
    EXPECT_EQ(forwarding(zd), "0 99 8000");

    // The user's new kind goes into what is saved: the set stays diverted, and 3 appears when the
    // diversion ends.
    zd.renvoi = 3;
    ch_change_divert_associate_for_nulog(true, false, false, false, false, 1);
    EXPECT_EQ(forwarding(zd), "0 99 8000");
    remove_divert_for_nulog_if_any(1);
    EXPECT_EQ(forwarding(zd), "3 4 2008");

    set_divert_if_oos(1);
    change_associate({});
    EXPECT_EQ(forwarding(zd), "3 4 2008");
    change_associate(dialled(2009));
    EXPECT_EQ(forwarding(zd), "0 4 2009");
    // The second line of station 10 forwards to 2001, so the associate 3010 would lead back to set
    // 1. The diversion is withdrawn until the associate is 2009 again.
    ralpost &other = *station(10).pt_rall;
    second_line(10);
    other.renvoi_sec = forwarded_at_once;
    other.numdest_sec = dialled(2001);
    change_associate(dialled(3010));
    EXPECT_EQ(forwarding(zd), "3 4 2008") << "a loop";
    change_associate(dialled(2009));

    // This cancel has no matching set before it and must leave the diversion alone. The set that
    // follows brings back the user's forwarding, and the next cancel diverts again.
    ch_cancel_dnd_with_divert_for_nulog(1);
    EXPECT_EQ(forwarding(zd), "0 4 2009") << "do-not-disturb is older than the diversion";
    ch_set_dnd_with_divert_for_nulog(1);
    EXPECT_EQ(forwarding(zd), "3 4 2008");
    ch_cancel_dnd_with_divert_for_nulog(1);
    EXPECT_EQ(second, dialled(2009));
    remove_divert_for_nulog_if_any(1);
    EXPECT_EQ(forwarding(zd), "3 4 2008");
    EXPECT_EQ(zd.pt_rall->renvoi_sec, not_forwarded);
}

TEST_F(Diversion, ANewForwardingOfTheUserStays) {
    zdpost_tel &zd = ip_set(1);
    DataDivertSave &save = zd.pt_rall->pt_ral_ip->divert_save;
    struct {
        int number;
        bool told;
    } const rows[] = {{2007, true}, {2007, false}, {2009, true}};
    for (const auto &[number, told] : rows) {
        inihorserv();
        zd.renvoi = forwarded_at_once;
        zd.numdest = dialled(number);
        if (told) save.RemoteChangeDivert(1);
        remove_divert_for_nulog_if_any(1);
        EXPECT_EQ(forwarding(zd), formatted("0 4 %d", number));

        // The mark of the user's change must not outlive one diversion: the next one saves kind 1
        // and gives it back.
        zd.renvoi = 1;
        set_divert_if_oos(1);
        EXPECT_EQ(forwarding(zd), "0 4 2009") << "the next time";
        remove_divert_for_nulog_if_any(1);
        EXPECT_EQ(forwarding(zd), formatted("1 4 %d", number));
    }
    set_divert_if_oos(1);
    save.CancelDivertSave(1);
    remove_divert_for_nulog_if_any(1);
    EXPECT_EQ(forwarding(zd), "0 4 2009") << "what was saved is forgotten";
}

// The user first enters a whole forwarding to 2007, then changes one part. In the last row kind 2
// and 2007 are entered and the destination becomes 2005; the result is "2 4 2005", not the kind 1
// from before the diversion.
TEST_F(Diversion, AChangeOfOnePartLeavesTheOtherAsTheUserHasEnteredIt) {
    struct {
        int entered_kind;
        bool kind_changed;
        const char *left;
    } const rows[] = {
        {forwarded_at_once, true, "3 97 2007"},
        {2, true, "3 97 2007"},
        {2, false, "2 4 2005"},
    };
    int nulog = 0;
    for (const auto &[entered_kind, kind_changed, left] : rows) {
        zdpost_tel &zd = ip_set(++nulog);
        inihorserv();
        zd.renvoi = byte(entered_kind);
        zd.typdest = to_outside;
        zd.numdest = dialled(2007);
        if (kind_changed) {
            zd.renvoi = 3;
        } else {
            zd.typdest = to_ordinary_number;
            zd.numdest = dialled(2005);
        }
        ch_change_divert_associate_for_nulog(kind_changed, !kind_changed, false, false, false, nulog);
        EXPECT_EQ(forwarding(zd), "0 4 2009");
        remove_divert_for_nulog_if_any(nulog);
        EXPECT_EQ(forwarding(zd), left);
    }
}

TEST_F(Diversion, NobodyOfTheHotelForwardsToHimself) {
    room(5);
    donhotel->number = dialled(2001);
    ip_set(1).fonct_pos = hotel_station;  // the reception
    zdpost_tel &empty = ip_set(2);
    empty.fonct_pos = hotel_station;
    empty.func_moc = hotel_room;
    EXPECT_FALSE(may_send(1, 2001));
    EXPECT_FALSE(may_send(tagged_station(1), 2001));
    forwarded(3, 2005);
    EXPECT_FALSE(may_send(5, 2003));
    // The empty room is diverted to the hotel's number 2001 and not to its associate 2009. The
    // reception stands behind 2001 itself, so it keeps its forwarding.
    inihorserv();
    EXPECT_EQ(forwarding(ptdopost[1]->zd), "1 4 2008");
    EXPECT_EQ(forwarding(empty), "0 4 2001");
}

TEST_F(Diversion, AnAbbreviatedNumberLeadsWhereItsEntryDoes) {
    tchifabr.allocate(0, 10);
    // Entry 3 begins with 9, which the plan sends to a route, so 603 leads outside. Entry 4 stays
    // empty, and 604 counts as an ordinary number.
    tchifabr[3].length = byte(compact("912345", tchifabr[3].numero));
    plan(9, tsl_route, 1);
    plan(603, tsl_local, local_abbreviated_number, 3);
    plan(604, tsl_local, local_abbreviated_number, 4);
    EXPECT_EQ(get_typdest_from_number("603"), to_outside);
    EXPECT_EQ(get_typdest_from_number("604"), to_ordinary_number);
}

}  // namespace
