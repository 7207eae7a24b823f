/*
 * Builds boards and ports in an ATM exchange of its own for each test, then checks the tree, the
 * switch ports, the equipment numbers and the connections that result. The order of the build
 * calls matters, since a board takes its place among those already entered, and a switch or the
 * far end of a link may come before or after it. Refusals show in a false answer and in the exact
 * text that printed_by collects. Taking apart goes the other way: ports first, then their line
 * board.
 */
#include <gtest/gtest.h>

#include "datanet/atm/E1_links.h"
#include "datanet/atm/atm_loaders.h"
#include "datanet/atm/test_atm.h"
#include "hardware/equipment_numbers.h"
#include "hardware/equipment_ranges.h"
#include "schema/atm.h"
#include "support/call_server_recorder.h"
#include "support/copied_columns.h"
#include "support/printed.h"
#include "support/test_database.h"

struct atm_boards : testing::Test, atm_exchange {
    static constexpr int alt_down = 85, alt_up = 86;
    // Only for a board that has been built, since the pointer is followed without a test for null.
    static const atm_board &at(int crystal, int coupler) { return *atm_board_at(crystal, coupler); }
};

TEST_F(atm_boards, two_boards_without_a_switch_are_above_each_other) {
    // The && also fixes the order of entry: coupler 4, then 8, then 5. The first two name each
    // other, and the third is left without a board above it.
    ASSERT_TRUE(build(1, 4, dfn25_board) && build(1, 8, dfn25_board) && build(1, 5, dfn25_board));
    EXPECT_EQ(at(1, 4).above, neqt(1, 8));
    EXPECT_EQ(at(1, 8).above, neqt(1, 4));
    EXPECT_EQ(at(1, 5).above, -1);
}

TEST_F(atm_boards, a_switch_serves_the_slots_that_are_wired_to_it) {
    ASSERT_TRUE(build(1, 2, dfn25_board) && build(1, 6, jkf8_board) && build(1, 8, dfn25_board));
    const int entity = atm_system.switches[1];
    EXPECT_EQ(at(1, 2).above, entity);
    EXPECT_EQ(at(1, 8).above, entity);
    // The index is the wired port, not the slot: slot 2 hangs on port 4 and slot 8 on port 0.
    EXPECT_EQ(at(1, 6).switch_ports[4].neqt, neqt(1, 2));
    EXPECT_EQ(at(1, 6).switch_ports[0].slot, 8);
    EXPECT_EQ(at(1, 6).switch_ports[0].direction, direction_down);
    // Slot 4 has no port on the switch, so a board type that coupler 4 accepts in a crystal
    // without a switch is refused here.
    EXPECT_FALSE(build(1, 4, dfn25_board));

    // The second switch comes after the line boards and must take over the ports that the first
    // one already serves, under the same entity.
    ASSERT_TRUE(build(1, 7, jkf8_board));
    EXPECT_EQ(atm_system.switches[1], entity);
    EXPECT_EQ(at(1, 6).partner, neqt(1, 7));
    EXPECT_EQ(at(1, 7).switch_ports[4].neqt, neqt(1, 2));
    for (const int rank : {0, 1}) {
        // The ranks are set by hand because atmGetJkfNeqt searches by them: coupler 6 gets 0 and
        // so is the main switch, coupler 7 gets 1.
        atm_board_at(1, 6 + rank)->rank = byte(rank);
        EXPECT_EQ(atmGetJkfNeqt(1, rank), neqt(1, 6 + rank));
    }
    EXPECT_TRUE(atmMainJkf8(1, 6) && !atmMainJkf8(1, 7) && !atmMainJkf8(1, 8));
    EXPECT_EQ(atm_board_of(entity), &at(1, 6));
    AtmBoardSetJkfMain(neqt(1, 7), 1, 7);
    EXPECT_EQ(atm_board_of(entity), &at(1, 7));
    // With both switches in place, a new board has to be entered in both, at the same port.
    ASSERT_TRUE(build(1, 5, dfn25_board));
    EXPECT_EQ(at(1, 6).switch_ports[2].slot, 5);
    EXPECT_EQ(at(1, 7).switch_ports[2].slot, 5);
}

TEST_F(atm_boards, a_link_between_crystals_leads_back) {
    EXPECT_FALSE(build(1, 2, alt_down));
    // The first end may name a coupler that is still empty. The partners are known only once the
    // second end, which must name 2-3 in return, is built.
    ASSERT_TRUE(build(2, 3, alt_down, 3, 5));
    EXPECT_FALSE(build(3, 4, alt_up, 2, 3) && build(3, 6, alt_down, 2, 3));
    ASSERT_TRUE(build(3, 5, alt_up, 2, 3));
    EXPECT_EQ(at(2, 3).partner, neqt(3, 5));
    EXPECT_EQ(at(3, 5).partner, neqt(2, 3));
    // The end that stays must forget its partner, or it would keep the number of a deleted board.
    EXPECT_TRUE(delete_atm_board(3, 5));
    EXPECT_EQ(at(2, 3).partner, -1);

    // A board of this type is no ATM board, so a link cannot end on it even though the coupler is
    // occupied.
    constexpr int sets = 1;
    ASSERT_TRUE(build(4, 1, sets));
    EXPECT_FALSE(build(4, 2, alt_up, 4, 1));
}

TEST_F(atm_boards, ports_are_connected_to_the_call_server_over_the_switch) {
    ASSERT_TRUE(build(1, 6, jkf8_board) && build(1, 0, peww_board));
    EXPECT_EQ(printed_by([] { EXPECT_TRUE(build_with_ports(1, 8, dfn25_board)); }), "");
    const s_term_atm_port &last = *full_port(&port(1, 8, 5));
    const s_atm_cnx &signalling = tab_atm_cnx[last.signalling_cnx];
    // From port 5 of board 1-8, at VPI 0 and VCI 5, the route passes the line board, the switch
    // 1-6 and the PEWW board, and ends on port 0 of the latter at 0/43.
    EXPECT_EQ(route_of(*signalling.root->first_party), "1-8-5:0/5 1-8 1-6 1-0 1-0-0:0/43");
    EXPECT_EQ(signalling.first_leaf->lp, -1);
    EXPECT_EQ(vci_output_extrem(tab_atm_cnx[last.ilmi_cnx].root), 16);
    EXPECT_EQ(AtmBoardGetJkfPortByNeqt(neqt(1, 8)), 0);

    // The second number of a line port does not lead to its base, while that of the PEWW port
    // does.
    EXPECT_EQ(AtmPortBaseFindByNeqt(last.second_neqt), nullptr);
    EXPECT_EQ(AtmPortBaseFindByNeqt(full_port(&port(1, 0, 0))->second_neqt), &port(1, 0, 0));

    // Crystal 2 has no link to crystal 1, where the PEWW board sits, so the ports cannot be
    // connected.
    EXPECT_EQ(printed_by([] { EXPECT_FALSE(build_with_ports(2, 8, dfn25_board)); }),
              "ERROR 2551 : 2 -1 -1\n");
}

TEST_F(atm_boards, a_zqv155_board_reaches_its_ports_through_accesses) {
    ASSERT_TRUE(build_with_ports(1, 8, zqv155_board));
    s_term_atm_port &first = *full_port(&port(1, 8, 0)), &companion = *full_port(&port(1, 8, 1));
    EXPECT_EQ(companion.second_neqt, -1);
    EXPECT_EQ(atmPortZqv155FindByCrCpl(1, 8, 0, zqv155_ilmi), first.second_neqt);
    EXPECT_EQ(zqv155_access(1, 8, zqv155_ilmi)->itspyd_lp, first.ilmi_lp);
    EXPECT_EQ(zqv155_access(1, 8, zqv155_companion)->itspyd_lp, companion.signalling_lp);
    EXPECT_EQ(AtmPortSDHFindByNeqt(companion.neqt), &first);
    EXPECT_EQ(AtmPortFindNeqtByActPosition(1, 8, 2), -1);
    // Freeing port 0 must take its ILMI access along but leave the companion, which counts as the
    // one port that still exists.
    port_free(&first);
    EXPECT_EQ(get_atmport(1, 8), 1);
    EXPECT_EQ(zqv155_access(1, 8, zqv155_ilmi), nullptr);
    EXPECT_EQ(tab_lp_sig.count(), 2) << "the reserved one and the companion's";
}

TEST_F(atm_boards, a_zqv155_port_without_its_companion_keeps_its_entries) {
    ASSERT_TRUE(build(1, 8, zqv155_board));
    test_database database{"ATMPORT"};
    database.insert("ATMPORT", "no_act, no_card, no_port", {"1, 8, 0"});
    // Two numbers are set aside, the rest are used up, and the two are given back: enough for the
    // port, none for its companion.
    const int left[] = {find_atm_neqt(), find_atm_neqt()};  // for the port alone
    while (find_atm_neqt() != -1) continue;
    for (const int number : left) release_neqt(number);
    EXPECT_NE(printed_by(ini_atm_port).find("ERROR 2656 : DATA INCONSISTENCY ATMPORT info3=1\n"),
              std::string::npos);
    // The entry of the access must lie outside the next three free ones. If next were 100, an
    // entry from 100 to 102 would have been given away while still in use.
    const int entry = zqv155_access(1, 8, zqv155_ilmi)->itspyd_block, next = find_tabeqt_nb(3);
    EXPECT_TRUE(entry < next || entry >= next + 3);
}

TEST_F(atm_boards, each_column_of_a_port_has_its_field) {
    ASSERT_TRUE(build(1, 8, dfn25_board));
    test_database database{"ATMPORT"};
    with_patterned_rows<atm_port_table>(
        [](auto &row) {
            row.no_act = 1;
            row.no_card = 8;
            row.no_port = 0;
            // This field is converted, not copied: 848 must come out as a cell_rate of 125.
            row.band_width = 848;
            row.station_address = "";
        },
        [](const auto &row) {
            EXPECT_EQ(printed_by(ini_atm_port), "");
            s_term_atm_port *made = full_port(&port(1, 8, 0));
            expect_copied(*made, row, [](const auto &of) {
                return values(of.admin_status, of.side_type, of.max_vpc, of.max_vcc, of.ilmi_no_version,
                              of.add_reg_no_version, of.signal_no_version, of.lan_server_support,
                              of.transmission_type);
            });
            EXPECT_EQ(values(made->synchro), values(row.synchro_type));
            EXPECT_EQ(made->cell_rate, 125);
            // The next row describes the same position, which must be empty again by then.
            port_free(made);
        });
}

TEST_F(atm_boards, atm_has_99_equipment_numbers) {
    for (int coupler = 0; coupler < 9; ++coupler) ASSERT_TRUE(build_with_ports(1, coupler, E1_board));
    EXPECT_EQ(
        printed_by([] { build_with_ports(1, 9, E1_board); }),
        "ERROR 2660 : NO MORE RESSOURCE AVAILABLE 2 0 -1\nERROR 2660 : NO MORE RESSOURCE AVAILABLE 2 220 -1\n"
        "ERROR 2551 : 2 -1 -1\n");
    // The E1 ports made before the numbers ran out stay on the tenth board.
    EXPECT_EQ(get_atmportE1(1, 9), 7);

    ASSERT_TRUE(build(1, 10, dfn25_board));
    // An E1 port gives back a single number. The new port needs two, so it fails and must return
    // the one it took, which the last line finds.
    port_E1_free(E1_port(&port(1, 9, 7)));
    EXPECT_EQ(printed_by([] { EXPECT_EQ(port_alloc(1, 10, 0, 2), nullptr); }),
              "ERROR 2660 : NO MORE RESSOURCE AVAILABLE 2 0 -1\n")
        << "a port takes two";
    EXPECT_NE(find_atm_neqt(), -1);
}

TEST_F(atm_boards, a_board_is_deleted_once_it_has_no_ports) {
    ASSERT_TRUE(build(1, 6, jkf8_board) && build_with_ports(1, 8, E3_board) && build(1, 0, peww_board));
    EXPECT_FALSE(delete_atm_board(1, 8));
    for (const int number : {0, 1}) port_free(full_port(&port(1, 8, number)));
    // The PEWW board is deleted without its port being freed first, unlike the line board.
    EXPECT_TRUE(delete_atm_board(1, 8) && delete_atm_board(1, 0));
    for (const atm_switch_port &served : at(1, 6).switch_ports) EXPECT_EQ(served.neqt, -1);
    EXPECT_EQ(atm_system.peww_board, -1);
    EXPECT_EQ(tab_lp_sig.count(), 1);
    EXPECT_TRUE(delete_atm_board(1, 6));
    EXPECT_EQ(atm_system.switches[1], -1);
}

TEST_F(atm_boards, a_port_in_use_outlives_its_board) {
    ASSERT_TRUE(build(1, 0, peww_board));
    s_term_atm_port *kept = full_port(&port(1, 0, 0));
    // Kept apart because the port itself is gone when the number is looked up at the end.
    const int number = kept->neqt;
    s_atm_extrem extremity;
    // An extremity hung on the port keeps it in use. It is a local object, so it must be taken off
    // again before the test ends.
    ASSERT_TRUE(tab_atm_extrem.port_insert(extremity, number));
    EXPECT_EQ(printed_by([] { delete_atm_board(1, 0); }), "ERROR 4162 : 2 23 553\n");
    tab_atm_extrem.port_delete(&extremity, 0);
    port_free(kept);
    EXPECT_EQ(AtmPortFindByNeqt(number), nullptr);
}

TEST_F(atm_boards, E1_ports_carry_accesses_and_give_the_clock) {
    ASSERT_TRUE(build_with_ports(1, 8, E1_board) && build(2, 3, pra2_board));
    s_term_atm_port_E1 &second = *E1_port(&port(1, 8, 2)), &third = *E1_port(&port(1, 8, 3));
    EXPECT_FALSE(isAccessConnectAtmE1(second.neqt));
    // These three fields name the access that the port carries: rack 2, board 3, access 0, on the
    // board built above.
    second.access_rack = 2;
    second.access_board = 3;
    second.access_nb = 0;
    EXPECT_TRUE(isAccessConnectAtmE1(second.neqt));
    EXPECT_EQ(isAtmE1ConnectAccess(2, 3, 0), second.neqt);

    second.synchro = third.synchro = 1;
    third.synchro_forced = true;
    EXPECT_EQ(getE1Synchro(neqt(1, 8), false), second.neqt);
    EXPECT_EQ(getE1Synchro(neqt(1, 8), true), -1);
    call_server_recorder exchange;
    // The recorder must exist before this call to catch what it sends: eight messages, though the
    // test gave only two ports a synchro.
    clearE1Synchro(neqt(1, 8));
    EXPECT_EQ(getE1Synchro(neqt(1, 8), false), -1);
    EXPECT_EQ(exchange.sent("atm_maj_dup").size(), 8u);
}
