#include "datanet/atm/atm_boards.h"

#include <gtest/gtest.h>

#include "datanet/atm_system.h"
#include "hardware/boards/board_creation.h"
#include "hardware/test_exchange.h"

struct atm_boards : testing::Test {
    static constexpr int dfn = 87, jkf8 = 91, alt_down = 85, alt_up = 86;
    empty_exchange exchange;

    atm_boards() {
        atm_system = {};
        rack_table[1].rack_type = 1;
    }
    static bool build(int crystal, int coupler, int type, int asso_cryst = 255, int asso_cpl = 255) {
        creation_error error;
        return create_krv3_board({.crystal = crystal,
                                  .coupler = coupler,
                                  .cpl_type = type,
                                  .asso_cryst = asso_cryst,
                                  .asso_cpl = asso_cpl},
                                 error);
    }
    static const atm_board &at(int crystal, int coupler) { return *varcpl[crystal][coupler].pt_atm; }
    static int neqt(int crystal, int coupler) { return varcpl_rout[crystal][coupler].neqt_fantome; }
};

TEST_F(atm_boards, two_boards_without_a_switch_are_above_each_other) {
    ASSERT_TRUE(build(1, 4, dfn) && build(1, 8, dfn) && build(1, 5, dfn));
    EXPECT_EQ(at(1, 4).above, neqt(1, 8));
    EXPECT_EQ(at(1, 8).above, neqt(1, 4));
    EXPECT_EQ(at(1, 5).above, -1);
}

TEST_F(atm_boards, a_switch_serves_the_slots_that_are_wired_to_it) {
    ASSERT_TRUE(build(1, 2, dfn) && build(1, 6, jkf8) && build(1, 8, dfn));
    const int entity = atm_system.switches[1];
    EXPECT_EQ(at(1, 2).above, entity);
    EXPECT_EQ(at(1, 8).above, entity);
    EXPECT_EQ(at(1, 6).switch_ports[4].neqt, neqt(1, 2));
    EXPECT_EQ(at(1, 6).switch_ports[0].slot, 8);
    EXPECT_EQ(at(1, 6).switch_ports[0].direction, atm_switch_port::down);
    EXPECT_FALSE(build(1, 4, dfn));

    ASSERT_TRUE(build(1, 7, jkf8));
    EXPECT_EQ(atm_system.switches[1], entity);
    EXPECT_EQ(at(1, 6).partner, neqt(1, 7));
    ASSERT_TRUE(build(1, 5, dfn));
    EXPECT_EQ(at(1, 6).switch_ports[2].slot, 5);
    EXPECT_EQ(at(1, 7).switch_ports[2].slot, 5);
}

TEST_F(atm_boards, a_link_between_crystals_leads_back) {
    EXPECT_FALSE(build(1, 2, alt_down));
    ASSERT_TRUE(build(2, 3, alt_down, 3, 5));
    EXPECT_FALSE(build(3, 4, alt_up, 2, 3) && build(3, 6, alt_down, 2, 3));
    ASSERT_TRUE(build(3, 5, alt_up, 2, 3));
    EXPECT_EQ(at(2, 3).partner, neqt(3, 5));
    EXPECT_EQ(at(3, 5).partner, neqt(2, 3));

    constexpr int sets = 1;
    ASSERT_TRUE(build(4, 1, sets));
    EXPECT_FALSE(build(4, 2, alt_up, 4, 1));
}
