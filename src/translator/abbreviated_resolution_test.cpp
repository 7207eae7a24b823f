/*
 * Fills a table in a temporary root and checks the database's way back from an entry to its
 * number, among rows that share info 7 but differ in subtype or number.
 */
#include "translator/abbreviated_resolution.h"

#include <gtest/gtest.h>

#include <string>

#include "schema/numbering.h"
#include "support/temporary_root.h"
#include "translator/plan/tabtrad.h"

TEST(abbreviated_numbers, of_the_database_lead_to_their_entry) {
    temporary_root root;
    ASSERT_EQ(sql_done, sqlConnect(".", ""));
    ASSERT_EQ(0, translator_table().create_table());
    Insert_Into_TABTRAD("4001", common_plan, tsl_local, local_station, 7);
    Insert_Into_TABTRAD("6007", common_plan, tsl_local, local_abbreviated_number, 7);
    Insert_Into_TABTRAD("6107", common_plan, tsl_local, local_abbreviated_number, 7);
    std::string number;
    // The second round declares the same cursor again, after the first has released it.
    for (int twice = 0; twice < 2; ++twice) EXPECT_TRUE(exist_pfx_abvdir_sql(7, number));
    EXPECT_EQ("6007", number);
    EXPECT_FALSE(exist_pfx_abvdir_sql(8, number));
    EXPECT_EQ("6007", number);
    sqlDisconnect();
}
