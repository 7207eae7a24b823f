/*
 * Takes one file through absent, empty and too long, checking the outcome at each step.
 */
#include "base/whole_record.h"

#include <gtest/gtest.h>

#include "support/temporary_root.h"

TEST(whole_record, each_failure_has_its_code) {
    temporary_root root;
    fixed_record record(4);
    EXPECT_EQ(open_read("A.dat", record), file_not_opened);
    EXPECT_EQ(open_write("A.dat", "", true), file_done);
    EXPECT_EQ(open_read("A.dat", record), file_short_read);
    EXPECT_EQ(open_write("A.dat", "abcde", true), file_not_opened);
    EXPECT_EQ(open_write("A.dat", "abcde", false), file_done);
    // Five bytes fill a record of four; the fifth is left out.
    EXPECT_EQ(open_read("A.dat", record), file_done);
    EXPECT_EQ(record.bytes(), "abcd");
}
