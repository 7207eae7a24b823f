/*
 * Checks where OKW base stations may hang, then loads one OKW row and one RFP row from a temporary
 * database and follows them into the tables. The boards are built first, as both loaders look up
 * the couplers. The last test counts the couplers of the system.
 */
#include "hardware/dect/dect_base_stations.h"

#include <gtest/gtest.h>

#include "hardware/boards/accesses.h"
#include "hardware/test_exchange.h"
#include "schema/dect.h"
#include "support/printed.h"
#include "support/temporary_root.h"

namespace {

// The assertions need a function that returns void. A failure ends this helper, not the test that
// called it.
void build(int coupler, int board_type, int kind) {
    board_config board;
    board.coupler = coupler;
    board.cpl_type = board_type;
    creation_error error;
    ASSERT_TRUE(ini_varcpl_rout(0, coupler, board_type, kind, error) && ini_varcpl(board, kind, error));
    // The ports of a JQ coupler count as free only after init_resu_jq has prepared them, here
    // terminals 0 to 31.
    ASSERT_TRUE(kind != CPL_JQ || init_resu_jq(0, coupler, 0, 31, error));
}

}  // namespace

TEST(dect_base_stations, one_on_two_links_takes_an_even_port_and_the_next) {
    empty_exchange exchange;
    build(3, 1, CPL_JQ);
    build(4, 2, cpl_z);
    const int third = TradAdrPhysNeqt(0, 3, 0, 2);
    // Port 5 is in use, so a station on two links is refused at port 4 although port 4 itself is
    // free.
    tabneph[TradAdrPhysNeqt(0, 3, 0, 5)] = &term_cbwf;
    // The refusals are, in order: an odd port for two links, three links, none, a pair with a port
    // in use, a terminal past 31, a negative one, a coupler of another kind, and an empty
    // position.
    const struct {
        int coupler, term, links, neqt;
    } cases[] = {{3, 2, 2, third}, {3, 2, 1, third}, {3, 3, 2, -1},  {3, 2, 3, -1}, {3, 2, 0, -1},
                 {3, 4, 2, -1},    {3, 32, 1, -1},   {3, -2, 1, -1}, {4, 2, 1, -1}, {5, 2, 1, -1}};
    for (const auto &[coupler, term, links, neqt] : cases)
        EXPECT_EQ(Check_FreeOKWAdr(0, coupler, term, links), neqt) << term << " with " << links;
}

TEST(dect_base_stations, are_loaded_on_their_couplers) {
    temporary_root root;
    empty_exchange exchange;
    // ini_okw searches the numbers 0 to 256, so the table must exist up to there beforehand.
    ASSERT_TRUE(ptdonokw.allocate(0, 256));
    build(3, 1, CPL_JQ);
    build(5, 48, cpl_dect);
    ASSERT_TRUE(create_all_rfp(0, 5));
    EXPECT_FALSE(create_all_rfp(0, 5));
    // 8 is the lowest number for OKW. A lower one, or a radio_base of 0, would be reported, and
    // the test expects nothing to be printed.
    rack_table[0].pari_number = 8;
    dect_gen_param.radio_base = 1;

    ASSERT_EQ(sqlConnect(".", "T414195556"), 0);
    OKW_table okw;
    rfp_table rfp;
    ASSERT_TRUE(okw.create_table() == 0 && rfp.create_table() == 0);
    sql1("INSERT INTO OKW VALUES (0, 3, 2, 255, 'LOBBY', 2, 2, 1, 5, 0, 1);");
    sql1("INSERT INTO RFP VALUES (0, 5, 7, 'CELLAR', 3, 1);");
    const std::string printed = printed_by([&] {
        ini_okw();
        ini_rfp();
    });
    EXPECT_EQ(printed, "");
    sqlDisconnect();

    const okw_base_station *station = ptdonokw[0];
    ASSERT_NE(station, nullptr);
    EXPECT_EQ(station->name, "LOBBY");
    EXPECT_EQ(std::tuple(+station->rpn, +station->line_delay, +station->jq_links, +station->generation,
                         station->antenna_diversity, station->odd_slots, station->noisy_environment),
              std::tuple(255, 2, 2, 5, true, false, true));
    EXPECT_FALSE(tabrpnfree[255]);
    EXPECT_EQ(station->neqt, TradAdrPhysNeqt(0, 3, 0, 2));
    EXPECT_EQ(tabneph[TradAdrPhysNeqt(0, 3, 0, 3)], station);
    EXPECT_TRUE(OKW_declared(0));
    EXPECT_EQ(OKW_find_tab_jq_typ_ind(0, 3, 2, 2), station->neqt);
    // The answer is the port asked for, not the first port of the station.
    EXPECT_EQ(OKW_find_tab_jq_typ_ind(0, 3, 3, 2), station->neqt + 1);
    EXPECT_EQ(OKW_find_tab_jq_typ_ind(0, 3, 4, 2), -1);
    EXPECT_EQ(OKW_find_tab_jq_typ_ind(0, 5, 2, 2), -1);

    // The board serves four base stations, yet number 7 is stored, as the block has eight places.
    EXPECT_EQ(dect_cpl_param[0][5].rfp_count, 4);
    EXPECT_EQ(dect_cpl_param[0][5].rfps->rfps[7].location, "CELLAR");
    EXPECT_EQ(dect_cpl_param[0][5].rfps->rfps[7].adm_state, 3);
    EXPECT_TRUE(dect_cpl_param[0][5].rfps->rfps[7].noisy_env);
    int code = 0;
    EXPECT_TRUE(IsThisPariUsedByARack(8, code));
    EXPECT_EQ(code, 2326);

    // What goes leaves the ports free, and the identity unused.
    raz_eqt_okw(station->neqt, 2, station);
    // The record outlives the release of its ports, so its neqt can still be read.
    EXPECT_EQ(Check_FreeOKWAdr(0, 3, 2, 2), station->neqt);
    EXPECT_FALSE(IsThisPariUsedByARack(8, code));
    EXPECT_TRUE(free_all_rfp(0, 5));
    EXPECT_FALSE(free_all_rfp(0, 5) || free_all_rfp(0, 3));
}

TEST(dect_boards, have_room_in_the_system_for_a_thousand_base_stations) {
    for (auto &couplers : tab_dect_rcn) couplers = {};
    // 249 couplers count as 249 * 4 = 996 base stations, which leaves room. They fill the first
    // three groups of 64 and 57 places of the fourth. One more, in a group far from these, makes
    // 1000 and closes the system.
    for (int coupler = 0; coupler < 249; ++coupler) tab_dect_rcn[coupler / 64][coupler % 64].used = true;
    EXPECT_TRUE(is_place_for_new_dect_board_in_system());
    tab_dect_rcn[7][63].used = true;
    EXPECT_FALSE(is_place_for_new_dect_board_in_system());
}
