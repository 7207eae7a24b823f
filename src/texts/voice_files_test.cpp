/*
 * Takes sub-message 12 through the shared table, from a first current file to an empty slot, then
 * through lack of memory and an id out of range.
 */
#include "texts/voice_files.h"

#include <gtest/gtest.h>

namespace {

TEST(voice_files, one_of_the_listed_files_is_current) {
    smfile_tbl.init();
    ASSERT_TRUE(smfile_tbl.set_current_file(12, "a_name_of_twenty_chr", 100, 7, 180));
    ASSERT_TRUE(smfile_tbl.add_alternative_file(12, "other"));
    EXPECT_STREQ(smfile_tbl.get_filename(12, 0), "other");
    // a_name_of_twent is the 15 characters that a node keeps.
    EXPECT_STREQ(smfile_tbl.get_current_file(12)->name, "a_name_of_twent");
    EXPECT_EQ(smfile_tbl.get_current_file(12)->checksum, 7u);
    EXPECT_EQ(smfile_tbl.get_filename(12, 2), nullptr);

    smfile_tbl.add_alternative_file(12, "a_name_of_twenty_chr");
    EXPECT_EQ(smfile_tbl.getSize(12), 2);
    EXPECT_EQ(smfile_tbl.get_current_file(12), nullptr);

    smfile_tbl.set_current_file(12, "other", 1, 2, 3);
    smfile_tbl.remove(12, "other");
    EXPECT_EQ(smfile_tbl.get_current_file(12), nullptr);
    smfile_tbl.remove(12, "a_name_of_twent");
    EXPECT_EQ(smfile_tbl.getSize(12), 0);

    // The one grant goes to the fileInfo; the node then gets none, and the slot must be dropped
    // again.
    newtel_grants = 1;
    EXPECT_FALSE(smfile_tbl.add_alternative_file(12, "late"));
    newtel_grants = LONG_MAX;
    EXPECT_FALSE(smfile_tbl.is_in_list(12, "late"));
    fault what;
    EXPECT_FALSE(run_guarded([] { smfile_tbl.getSize(6000); }, what));
}

}  // namespace
