/*
 * Tests the virtual couplers on a small model that is filled by hand, without a database.
 * Terminals of a ZVQ board are renamed to their virtual couplers and back, board types are matched
 * with the virtual boards they bring, and IP phones are given places in hybrid crystals.
 */
#include "hardware/virtual_couplers.h"

#include <gtest/gtest.h>

#include "check/maxima.h"
#include "hardware/coupler.h"
#include "hardware/rack.h"

namespace {

struct virtual_couplers : testing::Test {
    virtual_couplers() {
        currMaxNbCrist = 20;
        varcpl.allocate(0, currMaxNbCrist);
        varcpl_rout.allocate(0, currMaxNbCrist);
        // rack_table is global and the tests write to it, so what an earlier one left has to be
        // cleared.
        for (int rack = 0; rack <= currMaxNbCrist; ++rack) rack_table[rack] = {};
    }
    // The model keeps the bare pointer, so `part` must live as long as the test uses the position.
    void add(int rack, int coupler, t_cmip_board type, zdmg_cpl *part) {
        varcpl_rout[rack][coupler].cpl_type = type;
        varcpl_rout[rack][coupler].type_cpl = cmip_krv3_board_type(type);
        varcpl[rack][coupler].pt_assoc = part;
    }
};

TEST_F(virtual_couplers, fictive_boards_are_looked_for_in_the_racks_of_ip_phones) {
    EXPECT_EQ(findLastJqFictifCpl(), -1);
    rack_table[4].rack_type = rack_table[20].rack_type = ip_phone_rack;
    add(3, 1, fictive_JQ_board, nullptr);
    // Takes position 0, which makes 1 the first free one below. The fictive board in rack 3 does
    // not count, as that rack is not for IP phones.
    add(4, 0, jq32_board, nullptr);
    EXPECT_EQ(findJqFictifCpl(), -1);
    add(20, 6, fictive_JQ_board, nullptr);
    EXPECT_EQ(findJqFictifCpl(), 6);
    EXPECT_EQ(findLastJqFictifCpl(), 1);
    int crystal = 5;
    EXPECT_TRUE(findJqFictifCrystal(crystal));
    EXPECT_EQ(crystal, 20);
    // Crystal 21 lies past the maximum of 20, so the search ends at once.
    EXPECT_FALSE(findJqFictifCrystal(++crystal));
    EXPECT_EQ(crystal, no_crystal);
}

TEST_F(virtual_couplers, name_the_terminals_of_a_zvq_board) {
    rack_table[1].rack_type = 31;
    zdmg_cpl zvq, digital, analog;
    digital.associated_coupler = analog.associated_coupler = 2;
    add(1, 2, 654, &zvq);
    add(1, 9, 632, &digital);
    add(1, 10, 672, &analog);
    EXPECT_FALSE(ZVQ_set_virtuals_positions(1, 3));
    EXPECT_TRUE(ZVQ_set_virtuals_positions(1, 2));
    int lines = 2;
    EXPECT_FALSE(change_board_ZVQ_par_cpl_BRA_fictif(1, lines));
    EXPECT_TRUE(change_board_ZVQ_par_cpl_Z_fictif(1, lines));
    EXPECT_EQ(lines, 10);
    // Wipes the positions noted above, so that the names below depend on ini_zvq_fictive finding
    // them again.
    zvq = {};
    ini_zvq_fictive();

    const struct {
        // 40 is 32 + 8, the ninth digital set; 63 and 64 lie on the two sides of the border
        // between digital sets and analog lines.
        int board_terminal, coupler, terminal;
    } names[] = {{40, 9, 8}, {63, 9, 31}, {64, 10, 0}, {95, 10, 31}};
    for (const auto &[board_terminal, coupler, terminal] : names) {
        int at = 2, position = board_terminal;
        EXPECT_TRUE(change_position_term_ZVQ_sur_cpl_fictif(1, at, position));
        EXPECT_EQ(at, coupler);
        EXPECT_EQ(position, terminal);
        EXPECT_TRUE(remplace_numero_de_coupleur_si_cpl_fictif(1, at, position));
        EXPECT_EQ(at, 2);
        EXPECT_EQ(position, board_terminal);
    }
    // 0 would be an access, 96 is one past the last terminal and -1 lies before the first. The way
    // back fails as well, since position 2 is the ZVQ board itself and names no other.
    for (const int without_name : {0, 96, -1}) {  // it has no accesses
        int coupler = 2, terminal = without_name;
        EXPECT_FALSE(change_position_term_ZVQ_sur_cpl_fictif(1, coupler, terminal));
        EXPECT_FALSE(remplace_numero_de_coupleur_si_cpl_fictif(1, coupler, terminal));
        EXPECT_EQ(coupler, 2);
        EXPECT_EQ(terminal, without_name);
    }
}

TEST_F(virtual_couplers, a_zvq_board_has_one_for_each_kind_that_it_carries) {
    const struct {
        t_cmip_board board, accesses, sets, lines;
    } cases[] = {{649, 639, 633, 635},
                 {650, 639, 632, 636},
                 {651, 638, 632, 635},
                 {652, no_board, 633, 635},
                 {653, no_board, 632, 636},
                 {654, no_board, 632, 635},
                 {669, no_board, no_board, no_board}};
    for (const auto &[board, accesses, sets, lines] : cases) {
        EXPECT_EQ(ZVQ_board_fictive_type(board, cpl_bra), accesses) << board;
        EXPECT_EQ(ZVQ_board_fictive_type(board, CPL_JQ), sets) << board;
        EXPECT_EQ(ZVQ_board_fictive_type(board, cpl_z), lines) << board;
    }
    rack_table[1].rack_type = 31;
    EXPECT_TRUE(is_ZVQ_Virtual(1, 9, 636));
    // Refused in turn for the type, for a position below 9 and for a rack that is no media
    // gateway.
    EXPECT_FALSE(is_ZVQ_Virtual(1, 9, 672) || is_ZVQ_Virtual(1, 8, 636) || is_ZVQ_Virtual(2, 9, 636));
}

TEST_F(virtual_couplers, of_ip_phones_are_found_where_there_is_room) {
    int coupler = 0;
    rack_table[18].empty = false;
    rack_table[18].rack_type = ip_phone_rack;
    EXPECT_EQ(getCrystalCouplerIPPhone(coupler), -1);  // reserved
    EXPECT_EQ(getCrystalFree(), 1);

    cpl_param full;
    full.full = true;
    for (const int crystal : {4, 5}) {
        rack_table[crystal] = rack_table[18];
        for (int coupler = 0; coupler <= last_coupler; ++coupler) {
            add(crystal, coupler, fictive_JQ_board, nullptr);
            // One set of parameters serves all these positions, so every fictive board is full.
            varcpl[crystal][coupler].pt_param = &full;
        }
    }
    EXPECT_EQ(getCrystalCouplerIPPhone(coupler), -2);
    // Position 7 of crystal 5 becomes free, while crystal 4 stays full and is passed over.
    varcpl_rout[5][7] = {};
    EXPECT_EQ(getCrystalCouplerIPPhone(coupler), 5);
    EXPECT_EQ(coupler, 7);
    cpl_param open;
    // Position 9 now has room while 7 is still free, which shows that an open board is preferred
    // even at a higher position.
    varcpl[5][9].pt_param = &open;
    EXPECT_EQ(getCouplerJQfictive(5), 9);  // rather than a new one
}

}  // namespace
