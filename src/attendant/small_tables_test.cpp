#include "attendant/small_tables.h"

#include <gtest/gtest.h>

#include "attendant/attendant_lines.h"
#include "support/printed.h"
#include "support/test_database.h"

namespace {

TEST(small_tables, each_set_of_a_broadcast_group_has_its_own_eighteen_numbers) {
    std::string full;
    for (int i = 0; i < 18; ++i) full += formatted("%s100000%02d", i == 0 ? "" : " ", i);
    test_database database{"DIFF_GRP"};
    database.insert("DIFF_GRP", "group_nbr, mcdu_set1, mcdu_set2, mcdu_set4",
                    {"11, '" + full + "', '2001     2002', '4001'"});
    ini_diff_grp();
    const auto number = [](int n) { return conv_mcdu_en_char(tb_grp_diffus[11].numbers[n]); };
    EXPECT_EQ(number(17), "10000017");
    EXPECT_EQ(number(18), "2001");
    EXPECT_EQ(number(19), "2002");
    EXPECT_EQ(number(20), "");
    EXPECT_EQ(number(54), "4001");
}

TEST(small_tables, the_last_marked_group_serves_reception_with_the_channels_that_there_are) {
    test_database database{"TABGTNA", "TABGACC"};
    database.insert("TABGTNA", "gtna_id, gtna_mcdu, annu, gacc", {"2, '41', 'one', 1", "1, '42', 'two', 1"});
    database.insert("TABGACC", "voie_id, nlg_tn, tip_voie", {"11, 30, 2"});
    EXPECT_EQ(printed_by(initgtna), "ERROR 2656 : DATA INCONSISTENCY TABGACC info3=1\n");
    EXPECT_EQ(tab_gtna.gacc_gtna, 1);
    EXPECT_EQ(tab_gtna.gacc_gtna_mcdu, "42      ");
    EXPECT_EQ(tab_gtna.entries[0].gtna_state, free_line);
    EXPECT_EQ(tab_gtna.entries[2].gtna_state, no_line);
    EXPECT_EQ(n_tna[0].nlg_tn, -1);
    EXPECT_EQ(n_tna[10].nlg_tn, 30);
}

}  // namespace
