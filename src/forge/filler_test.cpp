// What a module leaves behind when all is well, and when something of it fails.
#include "forge/filler.h"

#include <gtest/gtest.h>

#include <fstream>

#include "forge/connection.h"
#include "forge/operations.h"
#include "forge/row_counts.h"
#include "sql/sql.h"
#include "support/printed.h"
#include "support/temporary_root.h"

namespace {

class filler : public testing::Test {
  protected:
    // Each test starts with an empty root and a connection that may create, which `make_tables`
    // needs to be open.
    void SetUp() override { ASSERT_EQ(connection_.open_to_create(), sql_done); }

    // What the operator sees, both streams together.
    std::string make(const std::vector<table_defaults> &tables) {
        // The streams are captured apart and joined afterwards. Lines of success therefore come
        // first in the expected texts, even where the failure was printed earlier.
        std::string output;
        const std::string errors =
            printed_by([&] { output = printed_by([&] { make_tables(tables); }); }, stderr);
        return output + errors;
    }
    // Gives the error code in the place of a count, so one comparison can also show that a table
    // does not exist.
    static int rows(const char *table) {
        std::int32_t count = -1;
        const int code = count_rows(table, count);
        return code == sql_done ? count : code;
    }

    temporary_root root_;
    database_connection connection_;
};

TEST_F(filler, makes_a_table_once) {
    EXPECT_EQ(make({{"assext", "ASSEXT", {"1..3, '7'"}}}), "Table ASSEXT created\n");
    EXPECT_TRUE(created_in_this_run("ASSEXT"));
    // The second call brings other rows, 4 to 9; the count of 3 below shows that none of them was
    // added.
    EXPECT_EQ(make({{"assext", "ASSEXT", {"4..9, '7'"}}}), "Table ASSEXT, creation failure (error=-19)\n");
    EXPECT_EQ(rows("ASSEXT"), 3);
}

TEST_F(filler, leaves_nothing_of_a_table_whose_rows_fail) {
    // Row 2 is there already from the range 1..3, so the second template fails with -2 and takes
    // the table and its first three rows with it.
    EXPECT_EQ(make({{"assext", "ASSEXT", {"1..3, '7'", "2, ''"}}}),
              "Table ASSEXT, insertion failure (error=-2)\n");
    EXPECT_EQ(rows("ASSEXT"), sql_no_such_table);
    EXPECT_EQ(make({{"assext", "ASSEXT", {}, row_failure_as_creation, [] { return -7; }, nullptr, "assext"}}),
              "Table assext, creation failure (error=-7)\n");
    EXPECT_EQ(rows("ASSEXT"), sql_no_such_table);
}

TEST_F(filler, goes_on_after_a_failure_as_the_module_says) {
    ASSERT_EQ(make({{"", "TONA", {}, silent}}), "");
    // Without flags each table is a group of its own, and TONA being there does not keep TABRISO
    // from being made.
    EXPECT_EQ(make({{"", "TONA"}, {"", "TABRISO"}}),
              "Table TABRISO created\nTable TONA, creation failure (error=-19)\n");
    // Now all three are one group. TONA and TABRISO are both there, but only the first is
    // reported, as a file because of its flag.
    EXPECT_EQ(make({{"", "TONA", {}, failure_as_file},
                    {"", "TABRISO", {}, needs_previous},
                    {"", "TABDATA", {}, needs_previous}}),
              "Table TABDATA created\nFile TONA creation failure (error=-19)\n")
        << "what is missing is made behind those that are there";
    EXPECT_EQ(make({{"", "REPERT"}, {"", "ASSEXT", {"1, '7'", "1, '8'"}, needs_previous}}),
              "Table ASSEXT, insertion failure (error=-2)\n");
    EXPECT_EQ(rows("REPERT"), sql_no_such_table) << "together or not at all";
    // The template gives row 1 twice and fails in ASSEXT, but the flag puts the failure under
    // REPERT.
    EXPECT_EQ(make({{"", "REPERT", {}, with_next}, {"", "ASSEXT", {"1 1, '7'"}, row_failure_of_previous}}),
              "Table REPERT, insertion failure (error=-2)\n");
    // Succeeds only because the rollbacks above have left neither table behind.
    EXPECT_EQ(make({{"", "REPERT", {}, with_next}, {"", "ASSEXT"}}),
              "Table REPERT created\nTable ASSEXT created\n");
}

TEST_F(filler, never_takes_the_place_of_a_file) {
    // Four bytes with a 7 at position 1, written twice, give the eight bytes expected below. The
    // line marked US has no effect in this run: byte 0 stays zero.
    const file_defaults file = {"", "SOME.dat", 4, {"1: byte 7", "US: 0: byte 1"}, 2};
    const std::string printed = printed_by([&] { EXPECT_TRUE(make_file(file)); });
    EXPECT_EQ(printed, "File SOME.dat created\n");
    const std::string errors = printed_by([&] { EXPECT_FALSE(make_file({"", "SOME.dat", 9})); }, stderr);
    EXPECT_EQ(errors, "File SOME.dat creation failure (error=17)\n");
    // Read after the refused second call, so this also shows that the file kept its content.
    EXPECT_EQ(root_.read("SOME.dat"), std::string("\0\7\0\0\0\7\0\0", 8));
}

TEST_F(filler, clean_up_goes_on_after_a_failure_unless_told_to_stop) {
    ASSERT_EQ(make({{"", "TONA", {}, silent}}), "");
    // "first" does not exist, so deleting it fails. With `stops` false the run goes on, deletes
    // "second" and answers true; with `stops` true it ends there, answers false and leaves
    // "second".
    for (const bool stops : {false, true}) {
        std::ofstream("second") << "x";
        operationcomposite clean_up(stops);
        clean_up.add(std::make_shared<deletefile>("first"));
        clean_up.add(std::make_shared<deletefile>("second"));
        EXPECT_EQ(clean_up.run(), !stops);
        EXPECT_EQ(std::ifstream("second").good(), stops);
    }
    const auto nobody = std::make_shared<blindprint>();
    EXPECT_TRUE(droptable(nobody, "TONA").run());
    // The table is gone after the first drop, so the second one has to fail, as does a drop
    // without a connection.
    EXPECT_FALSE(droptable(nobody, "TONA").run());
    connection_.close();
    EXPECT_FALSE(droptable(nobody, "TONELNK").run());
}

}  // namespace
