/*
 * Runs initgtna() on a test database with chosen rows, then compares what it printed and what
 * tab_gtna and n_tna hold. One test has marked groups with few channels, the other a group without
 * a mark.
 */
#include "attendant/attendant_lines.h"

#include <gtest/gtest.h>

#include <tuple>

#include "support/printed.h"
#include "support/test_database.h"

namespace {

TEST(attendant_lines, the_last_marked_group_serves_reception_with_the_channels_that_there_are) {
    test_database database{"TABGTNA", "TABGACC"};
    database.insert("TABGTNA", "gtna_id, gtna_mcdu, annu, gacc", {"2, '41', 'one', 1", "15, '42', 'two', 3"});
    // Only 2 of the 11 channels have rows, hence info3=2 in the printed line.
    database.insert("TABGACC", "voie_id, nlg_tn, tip_voie", {"11, 30, 2", "1, 31, 3"});
    EXPECT_EQ(printed_by(initgtna), "ERROR 2656 : DATA INCONSISTENCY TABGACC info3=2\n");
    EXPECT_EQ(tab_gtna.gacc_gtna, 15);
    EXPECT_EQ(tab_gtna.gacc_gtna_mcdu, "42      ");
    EXPECT_EQ(tab_gtna.entries[0].gtna_state, free_line);
    EXPECT_EQ(tab_gtna.entries[2].gtna_state, no_line);
    EXPECT_EQ(tab_gtna.entries[2].gtna_text, "one             ");
    for (const auto &[channel, station, kind] :
         {std::tuple{1, 31, 3}, {2, -1, 1}, {10, -1, 1}, {11, 30, 2}}) {
        EXPECT_EQ(n_tna[channel - 1].nlg_tn, station);
        EXPECT_EQ(n_tna[channel - 1].tip_voie, kind);
    }
}

TEST(attendant_lines, without_a_marked_group_no_channel_is_read) {
    test_database database{"TABGTNA", "TABGACC"};
    database.insert("TABGTNA", "gtna_id, gtna_mcdu, gacc", {"2, '41', 0"});
    database.insert("TABGACC", "voie_id, nlg_tn, tip_voie", {"11, 30, 2"});
    // Values such as an earlier run could leave, so that the checks below prove the reset.
    tab_gtna.gacc_gtna = 2;
    tab_gtna.gtna_channels[11] = {30, 2};
    // Had TABGACC been read, its single row would have been reported as too few.
    EXPECT_EQ(printed_by(initgtna), "");
    EXPECT_EQ(tab_gtna.gacc_gtna, -1);
    EXPECT_EQ(tab_gtna.gtna_channels[11].nlg_tn, -1);
}

}  // namespace
