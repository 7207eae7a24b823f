/*
 * Runs both readers on tables that are created anew for each test, with factory files written
 * under a temporary root. Each test first calls its reader without a file and expects false, then
 * writes a file and checks the rows through SQL.
 */
#include "forge/defaults/factory_categories.h"

#include <gtest/gtest.h>

#include "schema/access_rights.h"
#include "support/temporary_root.h"

namespace {

constexpr int france = 5;

struct factory_categories : testing::Test {
    void SetUp() override {
        ASSERT_EQ(sqlConnect("", "FORCE"), 0);
        ASSERT_EQ(acc.create_table(), 0);
        ASSERT_EQ(pub.create_table(), 0);
    }
    void TearDown() override { sqlDisconnect(); }

    static int count(const char *statement) {
        // The result of sql1 isn't looked at; a query that sets nothing leaves -1, which matches
        // no expected count.
        std::int32_t rows = -1;
        sql1(statement, {}, &rows);
        return rows;
    }

    const temporary_root root;
    public_access_category_table acc;
    access_category_table pub{"CATPUB"};
    // Starts at a value other than 0 so that the tests can see the reader set it.
    int error = -1;
};

TEST_F(factory_categories, fill_the_grid_of_access_types) {
    EXPECT_FALSE(read_catacc_factory_file(france, error));
    root.write("/KRV3bin/fab/ACC_FR.acc",
               "CAT 3 KEY 20 NIGHT 1 DAY 2 RV1 3 RV2 4\n"
               "CAT 31 KEY 1001 AV 7\n"
               // neither a category, a type nor a value of one
               "CAT 32 KEY 1 AV 9\nCAT 3 KEY 1003 AV 9\nCAT 3 KEY 500 AV 9\nCAT 3 KEY 1 AV 70000\n");
    EXPECT_TRUE(read_catacc_factory_file(france, error));
    EXPECT_EQ(error, 0);
    // 32 categories times 24 types, though the file has only two valid lines.
    EXPECT_EQ(count("SELECT COUNT(*) FROM CATACC;"), 768);
    EXPECT_EQ(count("SELECT COUNT(*) FROM CATACC WHERE type = 1002 AND night = -1 AND mode2 = -1;"), 32);
    // Of the 768 rows, 32 of type 1002 hold -1 and two hold values from the file, which leaves
    // 734.
    EXPECT_EQ(count("SELECT COUNT(*) FROM CATACC WHERE night = 0 AND day = 0 AND mode1 = 0 AND mode2 = 0;"),
              734);
    ASSERT_EQ(sql2("SELECT * FROM CATACC WHERE id = 3 AND type = 20;", acc), 0);
    EXPECT_EQ(acc.night * 1000 + acc.day * 100 + acc.mode1 * 10 + acc.mode2, 1234);
    EXPECT_EQ(count("SELECT COUNT(*) FROM CATACC WHERE id = 31 AND type = 1001 AND mode2 = 7;"), 1);
}

TEST_F(factory_categories, list_the_areas_that_may_be_called) {
    EXPECT_FALSE(read_catpub_factory_file(france, error));
    root.write("/KRV3bin/fab/PUB_FR.pub",
               "CAT 0 AREA 64 AV 1\nCAT 0 AREA 64 NIGHT 1 DAY 0 RV1 0 RV2 0\n"
               "CAT 1 AREA 2 NIGHT 0 DAY 1 RV1 0 RV2 0\nCAT 1 AREA 65 AV 1\nCAT 32 AREA 1 AV 1\n");
    EXPECT_TRUE(read_catpub_factory_file(france, error));
    EXPECT_EQ(error, 0);
    // Category 0 has area 64 in all four modes, the repeated night adding nothing, and category 1
    // has area 2 by day. Area 65 and category 32 are out of range.
    EXPECT_EQ(count("SELECT COUNT(*) FROM CATPUB;"), 5);
    EXPECT_EQ(count("SELECT COUNT(*) FROM CATPUB WHERE id = 1 AND type = 2 AND mode = 1;"), 1);
}

}  // namespace
