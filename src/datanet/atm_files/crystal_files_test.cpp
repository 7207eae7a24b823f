/*
 * Tests the files that describe how crystals are joined, the map of VP and VC ranges and the
 * links, from their text down to ports, levels and connections. A test writes a file into the test
 * database, loads it and compares what was said with what the tables hold. Syntax and range
 * messages are caught from standard error by the load helpers, while incidents and characters
 * echoed by the scanner are caught by a plain printed_by(). Other tests call the checks behind the
 * loaders directly, with sides of a link built by hand.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "datanet/atm/atm_kinds.h"
#include "datanet/atm/test_atm.h"
#include "datanet/atm_files/crystal_links.h"
#include "datanet/atm_services/work_areas.h"
#include "support/printed.h"
#include "support/test_database.h"
#include "terminals/service_state.h"

// GoogleTest makes a new object for each test, so the atm_exchange base resets pools, racks and
// map before the test body runs.
struct crystal_files : testing::Test, atm_exchange {
    // These answer what is said on standard error.
    std::string load_map(const std::string &content, int result = 0) {
        root.write("map", content);
        return printed_by([&] { EXPECT_EQ(atmIcrLoad("map", map), result); }, stderr);
    }
    std::string load_links(const std::string &content, int result = 0) {
        root.write("links", content);
        return printed_by([&] { EXPECT_EQ(atmIclLoad("links"), result); }, stderr);
    }
    static std::string link(int main, int main_coupler, int remote) {
        return formatted(
            "INTa CR=%d CPL=3 Port_E1 0..3 CR=%d CPL=%d Port_SDH CR=%d CPL=%d VP=0 VC=40..43 ATM_Backbone\n"
            "Port_SDH CR=%d CPL=8 VP=1 VC=50.. Port_E1 4..7 CR=%d CPL=8 INTb CR=%d CPL=3\n",
            main, main, main_coupler, main, main_coupler, remote, remote, remote);
    }

    test_database root{"ATMPORTE1"};
    crystal_map &map = atm_inter_cr_vp_vc_map;
};

TEST_F(crystal_files, the_map_is_completed_from_the_first_side) {
    ASSERT_EQ(atmIcrLoad("ATM_Icr.cfg", map), 0);
    EXPECT_EQ(load_map(root.read("ATM_Icr.cfg") + "CR=0, VP=1 | CR=2\n"
                                                  "CR:4 VP=2 VC=101..200|CR=0x0, VP=0, VC=32 .. # open\n"
                                                  "CR=1 VP=0..3 | CR=3 VP=0..1\n"
                                                  "CR=1 VP=0..3 VC=9 | CR=5 VP=4.."),
              "Incompatible VP ranges at line 23\nVP: [0 .. 3] --> [0 .. 1]\n");
    // What a side leaves out is computed from the width of the other: VC 101 to 200 spans 99, so
    // "32 .." ends at 131, and VP 0 to 3 turns "4.." into 4 to 7. The entry written from crystal 4
    // is printed from crystal 0, and the incompatible one is absent.
    EXPECT_EQ(atmIcrPrint(map),
              "##\n## ATM Inter-Crystal VP/VC mapping\n##\n"
              "CR=0 VP=1 \t| CR=2 VP=1 \n"
              "CR=0 VP=0 VC=32 .. 131 \t| CR=4 VP=2 VC=101 .. 200 \n"
              "CR=1 VP=0 .. 3 VC=9 .. 9 \t| CR=5 VP=4 .. 7 VC=9 .. 9 \n"
              "## End of configuration\n");
}

TEST_F(crystal_files, what_cannot_be_read_is_not_taken_for_absent) {
    // Directories stand in for unreadable files: reading one fails with errno 21, not with the
    // error of a missing file, which would make the loaders create it.
    for (const char *file : {"ATM.cfg", "ATMBIS.cfg", "ATM_Icr.cfg", "ATM_ICL.cfg", "pnni/pnnid.conf"})
        std::filesystem::create_directories(file);
    EXPECT_EQ(printed_by([] { EXPECT_EQ(atmResLoad(atm_minimal, "ATM.cfg"), -1); }),
              "ERROR 251 : FILE ATM.cfg errno=21 open\n");
    EXPECT_EQ(atmResLoad(atm_full, "ATMBIS.cfg"), 0) << "it is never read";
    EXPECT_EQ(printed_by(ini_atm_icr), "ERROR 251 : FILE ATM_Icr.cfg errno=21 open\n");
    EXPECT_EQ(printed_by(ini_atm_ilink), "ERROR 251 : FILE ATM_ICL.cfg errno=21 open\n");
    EXPECT_EQ(printed_by([] { EXPECT_TRUE(pnni_init()); }), "ERROR 251 : FILE pnnid.conf errno=21 open\n");
    // With the directory gone the file is merely absent, and that is no incident.
    std::filesystem::remove("ATM_ICL.cfg");
    EXPECT_EQ(printed_by(ini_atm_ilink), "");
}

TEST_F(crystal_files, the_map_keeps_what_stood_before_an_error) {
    // Keywords are matched by case, so the scanner copies "c" and "r" to standard output and then
    // meets "=" where a keyword should be. The outer capture checks that echo, the inner one the
    // message.
    EXPECT_EQ(printed_by([&] {
                  EXPECT_EQ(load_map("CR=0 VP=1 | CR=2\ncr=0 VP=1 | CR=3\n", -1),
                            "Parse Error line 2: parse error\n");
              }),
              "cr");
    EXPECT_EQ(map[2][0].vp_min, 1);
    const std::string faults = printed_by([&] {
        // A crystal number out of range ends only its own entry: 99 is taken, 100 is refused, and
        // the third line still reaches the map with the result 0.
        EXPECT_EQ(load_map("CR=1 VP=1 | CR=99\nCR=1 VP=1 | CR=100\nCR=1 VP=3 | CR=4\n"),
                  "Bad CRystal value at line 2\n");
    });
    EXPECT_TRUE(faults.starts_with("ERROR 2675 :")) << faults;
    EXPECT_EQ(map[99][1].vp_min, 1);
    EXPECT_EQ(map[1][4].vp_min, 3);
}

TEST_F(crystal_files, a_wrong_link_ends_the_file) {
    const struct {
        const char *wrong, *by, *said;
        int result = -1;
    } cases[] = {
        {"INTa", "INT2a", "Incompatible INTb type=8 (INTa type=40) at line 2\n"},
        {"0..3", "0..2", "Number of Port_E1=3 incompatible with INT board type=7 at line 1\n"},
        {"4..7", "5..8", "Out of range E1 port range 5 .. 8 at line 2\n"},
        {"VP=0 VC=40..43", "VP=0..1", "Number of VCs=2 not compatible with number of Port_E1=4 at line 1\n"},
        {"ATM_Backbone", "", "Parse Error line 2: parse error\n"},
        {"CR=1", "CR=-1", "Bad CRystal value = -1 at line 1\n", 0},
        {"CPL=3", "CPL=29", "Bad CPL value = 29 at line 1\n", 0},
        {"0..3", "-1..2", "Out of range E1 port range -1 .. 2 at line 1\n", 0},
    };
    ASSERT_TRUE(build_with_ports(1, 8, E1_board) && build_with_ports(2, 8, E1_board));
    for (const auto &[wrong, by, said, result] : cases) {
        std::string text = link(1, 8, 2);
        EXPECT_EQ(load_links(text.replace(text.find(wrong), std::strlen(wrong), by), result), said);
    }
    // After all the cases the remote port must be as it was, since no wrong link may be half made.
    EXPECT_EQ(port(2, 8, 0).direction, direction_unknown);
}

TEST_F(crystal_files, links_make_a_tree_of_the_crystals) {
    for (const int crystal : {1, 2, 3})
        ASSERT_TRUE(build_with_ports(crystal, 8, E1_board) && build_with_ports(crystal, 4, E1_board));
    // The link from crystal 2 to 3 stands first, so 3 gets its level before 2 is placed below 1.
    // The levels 1 and 2 expected below come out only if the second link also renumbers what hangs
    // under crystal 2.
    EXPECT_EQ(load_links(link(2, 4, 3) + link(1, 4, 2)), "");
    EXPECT_EQ(getOppositePort(port(1, 4, 0).neqt), port(2, 8, 0).neqt);
    EXPECT_EQ(atm_board_at(2, 4)->level, 1);
    EXPECT_EQ(atm_board_at(3, 8)->level, 2) << "the later link has passed its level on";
    // E1 ports are numbered from 0 in the file but stand behind the SDH port on the board, so E1
    // port n is port n + 1. The remote group 4 to 7 is therefore ports 5 to 8: port 5 is in
    // service, and port 4 lies just outside the group.
    EXPECT_EQ(E1_port(&port(2, 8, 5))->access_board, 3);
    EXPECT_EQ(port(2, 8, 5).etat, 0);
    EXPECT_EQ(port(2, 8, 4).etat, out_of_service);
    // Port 4 is E1 port 3, which gets the fourth VC of the range: 40 + 3 = 43.
    EXPECT_EQ(route_of(*port(1, 4, 4).first_extremity->first_party), "1-4-0:0/43 1-4 1-4-4:0/43");
    // Two links with two sides of four E1 ports each make 16 connections.
    EXPECT_EQ(tab_atm_cnx.count(), 16);

    // Loading a link that closes a ring gives neither a message nor a failure; the refusal shows
    // only in the answer of atmBoardUpdateLevel().
    EXPECT_EQ(load_links(link(3, 4, 1)), "") << "a ring";
    EXPECT_FALSE(atmBoardUpdateLevel(port(3, 4, 0).neqt, port(1, 8, 0).neqt));
}

TEST_F(crystal_files, a_link_joins_the_free_boards_of_two_crystals) {
    for (const int crystal : {1, 2})
        ASSERT_TRUE(build_with_ports(crystal, 8, E1_board) && build_with_ports(crystal, 4, E1_board) &&
                    build(crystal, 3, pra2_board));
    // Four E1 ports of a line board, which is the SDH board too, and the coupler of the INT board.
    const auto side = [](int crystal, int line_coupler, int first_E1, int int_coupler = 3) {
        t_half_link half;
        half.int_board = {crystal, int_coupler};
        half.E1_board = half.sdh_board = {crystal, line_coupler};
        half.first_E1 = first_E1;
        half.last_E1 = first_E1 + 3;
        return half;
    };
    EXPECT_TRUE(checkGlobalLink({side(1, 8, 0), side(2, 8, 4)}));
    // Both sides lie on crystal 1, and a link has to join two different ones.
    EXPECT_FALSE(checkGlobalLink({side(1, 8, 0), side(1, 4, 4)}));
    EXPECT_FALSE(checkGlobalLink({side(1, 8, 0), side(2, 8, 4, 9)})) << "no INT board";
    EXPECT_FALSE(checkGlobalLink({side(1, 8, 0), side(2, 3, 4)})) << "no line board";
    ASSERT_TRUE(setSDHAssoLink({side(1, 8, 0), side(2, 8, 4)}));
    // Checking the same link again must succeed once its SDH ports are joined, whereas another
    // board of crystal 2 is refused.
    EXPECT_TRUE(checkGlobalLink({side(1, 8, 0), side(2, 8, 4)}));
    EXPECT_FALSE(checkGlobalLink({side(1, 8, 0), side(2, 4, 4)})) << "a second way up";

    // The group is E1 ports 4 to 7, the last that the board has; starting at 5 it would reach 8.
    EXPECT_TRUE(checkLinkObjects(side(1, 8, 4)));
    EXPECT_FALSE(checkLinkObjects(side(1, 8, 5))) << "there is no ninth E1 port";
    EXPECT_FALSE(checkLinkObjects(side(1, 8, 4, 9)));
    // Port 1 of the board is E1 port 0. It is given to board 3 of another crystal, so the group 0
    // to 3 is refused and the group 1 to 4, which leaves it out, is accepted.
    s_term_atm_port_E1 &first = *E1_port(&port(1, 8, 1));
    first.access_rack = 2;
    first.access_board = 3;
    EXPECT_FALSE(checkLinkObjects(side(1, 8, 0))) << "the first port carries another board";
    EXPECT_TRUE(checkLinkObjects(side(1, 8, 1)));
    // Now the port belongs to the INT board of the link itself, and the answers swap: 0 to 3
    // includes it, but 1 to 4 would leave one of that board's ports outside.
    first.access_rack = 1;
    first.access_nb = 0;
    EXPECT_TRUE(checkLinkObjects(side(1, 8, 0)));
    EXPECT_FALSE(checkLinkObjects(side(1, 8, 1))) << "the board has a port outside the group";
}

TEST_F(crystal_files, a_link_serves_the_remote_ports_and_leaves_the_permanent_connections_their_place) {
    // build() gives the boards no ports while these come from rows, so the loop below makes them
    // by hand. Here the E1 ports have their numbers on the board, 1 to 8.
    ASSERT_TRUE(build(1, 4, jkf8_board) && build(1, 0, peww_board) && build(1, 2, E1_board) &&
                build(2, 8, E1_board) && build(3, 8, E1_board));
    for (const auto &[crystal, coupler] : {std::pair{1, 2}, {2, 8}, {3, 8}}) {
        ASSERT_NE(uti_iniport(ini_port_values(crystal, coupler), 0), nullptr);
        for (int E1 = 1; E1 <= 8; ++E1) ASSERT_NE(uti_iniportE1({crystal, coupler, E1}, 0), nullptr);
    }
    root.write("ATM_ICL.cfg", link(1, 2, 2));
    // Nothing is reported yet, though crystals 2 and 3 have no way to the PEWW board: their
    // connections wait for the links. Loading the links then opens those of crystal 2, while
    // crystal 3, which no link reaches, fails once for ILMI and once for signalling.
    EXPECT_EQ(printed_by(ini_atmsigcx), "");
    EXPECT_EQ(printed_by(ini_atm_ilink), "ERROR 4162 : 0 25 150\nERROR 4162 : 0 24 166\n") << "of crystal 3";
    EXPECT_NE(full_port(&port(2, 8, 0))->ilmi_cnx, -1);
    EXPECT_GT(tab_lp_vc.count(), 0);
    // Logical ports made for the link must not use up the room for permanent connections, so one
    // can still be allocated.
    EXPECT_NE(lp_alloc(vc_permanent_cnx, 0), -1);
}

TEST_F(crystal_files, the_management_stores_a_side_whole_or_not_at_all) {
    // There are rows for E1 ports 2 and 3 only, while the side asks for 2 to 4. The call must fail
    // without leaving board 5 in the two rows that do exist; once the side ends at 3, both are
    // changed.
    root.insert("ATMPORTE1", "no_act, no_card, no_port", {"1, 8, 2", "1, 8, 3"});
    t_half_link half{7, {1, 5}, {1, 8}, {1, 8}, 2, 4, {0, 0}, {32, 35}};
    const auto linked = [] {
        std::int32_t rows = 0;
        sql1("SELECT COUNT(*) FROM ATMPORTE1 WHERE access_board = 5", {}, &rows);
        return rows;
    };
    EXPECT_FALSE(setE1AssoLinkInDB(half));
    EXPECT_EQ(linked(), 0);
    half.last_E1 = 3;
    EXPECT_TRUE(setE1AssoLinkInDB(half));
    EXPECT_EQ(linked(), 2);

    // Both halves are on crystal 1, so the entry of 1 with itself applies. Its VCs 32 to 34 are
    // one short of the side's 32 to 35, and raising the end to 35 makes them fit.
    map[1][1] = {0, 0, 32, 34};
    EXPECT_FALSE(checkVpiVciRange({half, half}));
    map[1][1].vc_max = 35;
    EXPECT_TRUE(checkVpiVciRange({half, half}));
}
