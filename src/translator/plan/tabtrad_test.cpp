/*
 * Checks the conversion between rows and answers, then the statements on the tables. The
 * conversion tests work in memory and go both ways, so that a row survives the round trip and
 * unused columns stay zero. The last test runs on a database in a temporary root, and its steps
 * build on each other: each one relies on the rows that the earlier ones have left.
 */
#include "translator/plan/tabtrad.h"
#include "base/byte.h"

#include <gtest/gtest.h>

#include <array>

#include "check/maxima.h"
#include "schema/numbering.h"
#include "support/temporary_root.h"

namespace {

// Sets common_plan because the default apl is refused. Columns that are not given stay 0.
c_Tsl_Cql_Status row(int type, int subtype, int info, int ext1 = 0, int ext3 = 0, int ext7 = 0) {
    c_Tsl_Cql_Status row;
    row.apl = common_plan;
    row.type = static_cast<std::int16_t>(type);
    row.subtype = static_cast<std::int16_t>(subtype);
    row.info = static_cast<std::int16_t>(info);
    row.ext1 = static_cast<std::int16_t>(ext1);
    row.ext3 = static_cast<std::int16_t>(ext3);
    row.ext7 = static_cast<std::int16_t>(ext7);
    return row;
}

}  // namespace

TEST(tabtrad, rows_and_answers_say_the_same) {
    currMaxStation = 100;
    currMaxCustomer = 10;
    currMaxMember = 5;
    // The maxima add up to 115, and the pseudo stations begin 83 behind that: place 7 of range 1
    // is 205, place 249 of range 2 is 697. The network row keeps its type in spite of length 255,
    // as its ext3 marks networked call distribution. The route and the VPN have the same columns
    // but exchange aux3 and aux4.
    const struct {
        c_Tsl_Cql_Status row;
        int type, info, aux3, aux4;
    } cases[] = {
        {row(tsl_local, 1, 7), tsl_local, 7, 0, 0},
        {row(tsl_local, 1, 7, 0, 0, 1), tsl_local, 115 + 83 + 7, 0, 0},
        {row(tsl_local, 1, 249, 0, 0, 2), tsl_local, 115 + 333 + 249, 0, 0},
        {row(tsl_network_prefix, 300, 12, 255), tsl_open_network_prefix, 12, 0, 255},
        {row(tsl_network, 3, 12, 255, 8), tsl_network, 12, 0, 255},
        {row(tsl_route, 5, 12, 34, 0, 56), tsl_route, 12, 56, 34},
        {row(tsl_vpn, 4, 12, 34, 0, 56), tsl_vpn, 12, 34, 56},
    };
    for (const auto &c : cases) {
        c_Tsl_Cql_Status given = c.row, back;
        // Fresh for each case: a conversion leaves alone the fields its kind does not use, and the
        // zeros expected in aux3 and aux4 rely on that.
        c_Tsl_Global_Status status;
        ASSERT_TRUE(given.CVT_CQLVar_To_Status(status)) << c.type;
        EXPECT_EQ(c.type, status.type);
        EXPECT_EQ(c.info, status.info) << c.type;
        EXPECT_EQ(c.aux3, status.aux3) << c.type;
        EXPECT_EQ(c.aux4, status.aux4) << c.type;
        ASSERT_TRUE(back.CVT_Status_To_CQLVar(status)) << c.type;
        EXPECT_EQ(given.type, back.type);
        EXPECT_EQ(given.info, back.info) << c.type;
        EXPECT_EQ(given.ext1, back.ext1) << c.type;
        EXPECT_EQ(given.ext7, back.ext7) << c.type;
    }
}

// An answer that is used again keeps the fields of the one before. Rows are compared whole, to find synonyms.
TEST(tabtrad, rows_get_only_the_columns_of_their_kind) {
    // type, subtype; subtype, info, ext1 and ext7 of the row
    const int cases[][6] = {{tsl_service, 2, 2, 0, 0, 0}, {tsl_service, 18, 18, 5, 4, 0},
                            {tsl_route, 2, 2, 5, 4, 0},   {tsl_route, 9, 9, 5, 0, 0},
                            {tsl_route, 11, 11, 5, 0, 3}, {tsl_vpn, 5, 5, 5, 0, 0},
                            {tsl_suffix, 7, 7, 0, 0, 0},  {tsl_entity, 7, 0, 5, 0, 0}};
    // Every answer has info 5, aux3 3 and aux4 4, so a value in the row tells where it came from:
    // route 2 gets ext1 4 from aux4, route 11 gets ext7 3 from aux3, and service 2 gets none of
    // them.
    for (const auto &[type, subtype, row_subtype, info, ext1, ext7] : cases) {
        c_Tsl_Global_Status status;
        status.apl = common_plan;
        status.type = byte(type);
        status.subtype = static_cast<std::uint16_t>(subtype);
        status.info = 5;
        status.aux3 = 3;
        status.aux4 = 4;
        c_Tsl_Cql_Status row;
        ASSERT_TRUE(row.CVT_Status_To_CQLVar(status));
        EXPECT_EQ((std::array{row_subtype, info, ext1, ext7}),
                  (std::array<int, 4>{row.subtype, row.info, row.ext1, row.ext7}))
            << type << ' ' << subtype;
        // For tsl_entity the subtype is left out of the row only; the answer still has its 7.
        EXPECT_EQ(subtype, status.subtype);
    }
}

TEST(tabtrad, refuses_what_no_number_designates) {
    // -219 is 65317 without its sign, and the low byte of that is 37, an entry accepted below. Its
    // refusal shows that the whole value counts.
    const int refused[][3] = {
        {tsl_local, 8, 0},   {tsl_local, 20, 0},    {tsl_prefix, 0, 14}, {tsl_prefix, 3, 38},
        {tsl_prefix, 1, 3},  {tsl_suffix, 15, 0},   {tsl_data, 5, 0},    {4, 0, 2},
        {tsl_service, 0, 2}, {tsl_service, 15, 0},  {tsl_route, 14, 0},  {12, 0, 0},
        {tsl_local, -1, 0},  {tsl_prefix, 3, -219}, {32, 0, 0}};
    c_Tsl_Global_Status status;
    for (const auto &[type, subtype, info] : refused)
        EXPECT_FALSE(row(type, subtype, info).CVT_CQLVar_To_Status(status)) << type << ' ' << subtype;
    // The neighbours of the unused entry 38 are valid.
    for (const int info : {37, 39}) EXPECT_TRUE(row(tsl_prefix, 3, info).CVT_CQLVar_To_Status(status));
    c_Tsl_Cql_Status other_plan = row(tsl_local, 1, 0);
    // Only the plan is wrong here; the same row with common_plan would be accepted.
    other_plan.apl = 2;
    EXPECT_FALSE(other_plan.CVT_CQLVar_To_Status(status));
}

TEST(tabtrad, rows_come_back_from_the_database) {
    const temporary_root root;
    ASSERT_EQ(0, sqlConnect(".", "FORCE"));
    translator_table table;
    ASSERT_EQ(0, table.create_table());
    c_Tsl_Global_Status equivalent;
    equivalent.apl = common_plan;
    equivalent.type = tsl_service;
    equivalent.subtype = service_equivalent;
    equivalent.target = "0'12345678";  // a quote ends the number, nothing else
    c_Tsl_Cql_Status inserted;
    ASSERT_TRUE(inserted.CVT_Status_To_CQLVar(equivalent));
    // Committed, so this row outlasts the rollback below.
    EXPECT_EQ(0, Insert_Into_TABTRAD("12", inserted, true));
    // The number is bound as a value, so its quote cannot end the statement. The row is not
    // committed and the rollback takes it away.
    EXPECT_EQ(0, Insert_Into_TABTRAD("1'); DROP", 0, 0, 1, 7));
    EXPECT_EQ(0, sql1("ROLLBACK WORK"));

    ASSERT_EQ(0, table.open_data_file());
    ASSERT_EQ(0, table.read_next_cql_row());
    EXPECT_STREQ("12", table.number);
    c_Tsl_Global_Status status;
    EXPECT_TRUE(c_Tsl_Cql_Status(table).CVT_CQLVar_To_Status(status));
    EXPECT_EQ(1, status.target.Get_Length());
    // Number 12 is the only row left, so the second read meets the end, which is 256.
    EXPECT_EQ(256, table.read_next_cql_row());
    table.close_data_file();

    // Equal to 12 in every column but the number, which makes the two synonyms.
    EXPECT_EQ(0, Insert_Into_TABTRAD("13", inserted, false));
    std::string synonym = "12";
    EXPECT_EQ(0, Get_Synonym(synonym, inserted));
    EXPECT_EQ("13", synonym);
    inserted.info = 7;
    // Turns row 13 into number 14 with info 7. `inserted` has that info too, so the search
    // starting from 13 finds 14, and the next one, starting from 14, finds nothing.
    EXPECT_EQ(0, Update_Into_TABTRAD("number = ?", "14", inserted, tabtrad_number | tabtrad_info, {"13"}));
    EXPECT_EQ(0, Get_Synonym(synonym, inserted));
    EXPECT_EQ("14", synonym);
    EXPECT_EQ(0, Get_Synonym(synonym, inserted));
    EXPECT_EQ("", synonym);
    // No row has the number 99, and an update without a match still answers 0.
    EXPECT_EQ(0, Update_Into_TABTRAD("number = ?", "", inserted, tabtrad_info, {"99"}));
    // The table of suffixes is only created in the next step.
    EXPECT_EQ(sql_no_such_table, Insert_Into_TABSUFF("1", 0, 2, 0, true));
    ASSERT_EQ(0, tabsuff_table().create_table());
    for (const char *suffix : {"1", "22"}) EXPECT_EQ(0, Insert_Into_TABSUFF(suffix, 0, 2, 5, false));
    std::string suffix = "9";
    // Both suffixes meet the condition and the mask leaves the number out, so `suffix` receives
    // the last one read, 22.
    EXPECT_EQ(0, Update_Into_TABSUFF("subtype = ?", suffix, 0, 2, 6, tabtrad_subtype, {5}));
    EXPECT_EQ("22", suffix);
    suffix = "9";
    EXPECT_EQ(0, Update_Into_TABSUFF("subtype = ?", suffix, 0, 2, 6, tabtrad_subtype, {5}));
    EXPECT_EQ("9", suffix) << "no row is left to change";

    EXPECT_EQ(0, Delete_From_TABTRAD("number = ?", true, {"12"}));
    // The row went with the deletion before, and a deletion reports that it met none.
    EXPECT_EQ(sql_no_row, Delete_From_TABTRAD("number = ?", true, {"12"}));
    sqlDisconnect();
}
