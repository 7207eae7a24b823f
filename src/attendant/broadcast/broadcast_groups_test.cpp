/*
 * Loads one row of DIFF_GRP and checks that each set starts at its own multiple of 18, whether the
 * sets before it are full or not.
 */
#include "attendant/broadcast/broadcast_groups.h"

#include <gtest/gtest.h>

#include "support/test_database.h"

namespace {

TEST(broadcast_groups, each_set_of_a_broadcast_group_has_its_own_eighteen_numbers) {
    std::string full;
    for (int i = 0; i < 18; ++i) full += formatted("%s100000%02d", i == 0 ? "" : " ", i);
    test_database database{"DIFF_GRP"};
    // A cell is eight digits and a blank, so 2001 is padded to nine characters. mcdu_set3 is left
    // out, and 4001 still lands at 3 * 18 = 54.
    database.insert("DIFF_GRP", "group_nbr, name, nb_mcdu, mcdu_set1, mcdu_set2, mcdu_set4",
                    {"11, 'firemen', 21, '" + full + "', '2001     2002', '4001'"});
    ini_diff_grp();
    EXPECT_STREQ(tb_grp_diffus[11].name.c_str(), "firemen");
    EXPECT_EQ(tb_grp_diffus[11].nb_mcdu, 21);
    const auto number = [](int n) { return conv_mcdu_en_char(tb_grp_diffus[11].numbers[n]); };
    EXPECT_EQ(number(17), "10000017");
    EXPECT_EQ(number(18), "2001");
    EXPECT_EQ(number(19), "2002");
    EXPECT_EQ(number(20), "");
    EXPECT_EQ(number(54), "4001");
}

}  // namespace
