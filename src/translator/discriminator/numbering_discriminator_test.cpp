/*
 * Enters numbers into discriminators and checks what comes back when numbers are dialled whole,
 * digit by digit or through the database. Most tests share a fixture with two discriminators that
 * differ in the pauses they take; its `add` gives entries the areas 1, 2, 3 and so on, so an area
 * in a result tells which entry answered. Two tests work on a bare `discriminator_tree`, to reach
 * its node limit and its overwrite rule. The database test uses the global DiscrNum and therefore
 * empties it before and after.
 */
#include "translator/discriminator/numbering_discriminator.h"

#include <gtest/gtest.h>

#include <string>

#include "check/general_data.h"
#include "schema/numbering.h"
#include "sql/sql.h"
#include "support/printed.h"
#include "support/temporary_root.h"

namespace {

class discriminators : public testing::Test {
  protected:
    // Enters each number with its position, from 1, as its area.
    void add(c_Numbering_Discriminator &to, std::initializer_list<const char *> numbers) {
        std::int8_t area = 0;
        for (const char *number : numbers) {
            c_Discr_RefStatus result;
            result.area = ++area;
            EXPECT_EQ(discr_created, to.Create_Nbr(number, result).state) << number;
        }
    }

    // Declared ahead of the discriminators, which both keep a reference to it; taking it locks
    // changes to either.
    semaphore changes;
    c_Numbering_Discriminator one_pause{changes, false};
    c_Numbering_Discriminator pauses{changes, true};
};

}  // namespace

// A digit that fits nowhere falls back to a shorter entry, but a number that ends inside a longer
// entry is not found. So 01799 leaves 01G88 at the first 9 and gives area 1 with 2 digits, while
// 0178 gives nothing although 01 is entered. Without wildcards 01G88 is not tried, and 0178 gives
// area 1 again.
TEST_F(discriminators, find_the_entry_that_names_most_digits) {
    add(one_pause, {"01", "0G3", "012", "0G45", "01G88", "911F", "2", "*6"});
    // The area found, or 0; with and without wildcards.
    const struct {
        const char *number;
        int area, digits, area_without_wildcards;
    } cases[] = {
        {"013", 0, 0, 1},  // ends where 01G88 goes on
        {"0123", 3, 3, 3},  {"073", 2, 3, 0},  {"07345", 2, 3, 0},
        {"0745", 4, 4, 0},  {"07", 0, 0, 0},  // ends within the wildcard
        {"01788", 5, 5, 1}, {"0178", 0, 0, 1}, {"01799", 1, 2, 1},
        {"079", 0, 0, 0},   {"911F", 6, 4, 6}, {"911", 0, 0, 0},
        {"25", 7, 1, 7},    {"*6", 8, 2, 8},   {"3", 0, 0, 0},
    };
    for (const auto &dialled : cases) {
        const c_Discr_Status status = one_pause.Tsl_Number(dialled.number, false, true);
        EXPECT_EQ(dialled.area, status.area) << dialled.number;
        EXPECT_EQ(dialled.area != 0 ? discr_found : discr_not_found, status.state) << dialled.number;
        if (dialled.area != 0) {
            EXPECT_EQ(dialled.digits, status.digits) << dialled.number;
        }
        EXPECT_EQ(dialled.area_without_wildcards, one_pause.Tsl_Number(dialled.number, false, false).area)
            << dialled.number;
    }
    // Entry 2 uses one digit of 25, and `exact` does not allow the 5 to be left over.
    EXPECT_EQ(discr_not_found, one_pause.Tsl_Number("25", true, true).state);
    for (const char *number : {"", "1 2", "1a"})
        EXPECT_EQ(discr_syntax_error, one_pause.Tsl_Number(number, false, true).state) << number;
}

// T and P are dropped, whether they stand first or between digits; wildcard and star stay.
TEST(discriminator_number, is_written_without_its_pauses) {
    char text[c_Discr_Number::longest + 1];
    c_Discr_Number("T10TP*G").Copy_Number(text);
    EXPECT_STREQ("10*G", text);
}

// A literal digit is tried before the wildcard. 0145 goes down 01, finds no 4 there, and returns
// to 0G45. 01467 also fails in 0G45, at the 6, and goes on to 0GG67. 0146 ends inside 0GG67 and
// gives nothing, whereas the 8 of 0148 fits nowhere and falls back to entry 0.
TEST_F(discriminators, go_back_to_the_wildcard_passed_last) {
    add(one_pause, {"0123", "0G45", "0GG67", "019", "0"});
    const std::pair<const char *, int> cases[] = {{"0145", 2}, {"01467", 3}, {"01267", 3},
                                                  {"0123", 1}, {"0146", 0},  {"0148", 5}};
    for (const auto &[number, area] : cases)
        EXPECT_EQ(area, one_pause.Tsl_Number(number, false, true).area) << number;
}

// The order of the cases matters: 1T4 is refused because 12 and 123 already go on from 1 without a
// pause.
TEST_F(discriminators, refuse_entries_that_make_no_sense_or_clash) {
    const struct {
        const char *number;
        discr_state one_pause, several_pauses;
    } cases[] = {
        {"12", discr_created, discr_created},
        {"12", discr_already_defined, discr_already_defined},
        {"123", discr_created, discr_created},
        {"1", discr_created, discr_created},
        {"1T4", discr_syntax_error, discr_syntax_error},  // other entries go on without a pause
        {"TT3TTTT5", discr_syntax_error, discr_created},
        {"3TTTTT6", discr_syntax_error, discr_syntax_error},
        {"", discr_syntax_error, discr_syntax_error},
        {"G1", discr_syntax_error, discr_syntax_error},
        {"1G", discr_syntax_error, discr_syntax_error},
        {"F", discr_syntax_error, discr_syntax_error},
        {"5F6", discr_syntax_error, discr_syntax_error},
        {"5 6", discr_syntax_error, discr_syntax_error},
        {"5x", discr_syntax_error, discr_syntax_error},
    };
    for (const auto &entry : cases) {
        EXPECT_EQ(entry.one_pause, one_pause.Create_Nbr(entry.number, {}).state) << entry.number;
        EXPECT_EQ(entry.several_pauses, pauses.Create_Nbr(entry.number, {}).state) << entry.number;
    }
    // 31 lies just past the longest digit count taken; the database test enters 30 and 255.
    c_Discr_RefStatus beyond;
    beyond.dgtnbr = 31;
    EXPECT_EQ(discr_result_refused, one_pause.Create_Nbr("6", beyond).state);
    // The semaphore stays taken, so the change is refused at once instead of waiting.
    changes.take();
    EXPECT_EQ(discr_locked, one_pause.Create_Nbr("6", {}).state);
}

TEST_F(discriminators, are_as_they_were_when_an_entry_is_gone) {
    int nodes, results;
    add(one_pause, {"01", "012", "0G3T4"});
    EXPECT_EQ(discr_found, one_pause.Tsl_Number("0734", false, true).state);
    EXPECT_TRUE(one_pause.Tsl_Number("0734", false, true).pauses == 0);
    EXPECT_EQ(discr_modified, one_pause.Modify_Nbr("01", {.area = 9, .scheduler = -1}).state);
    // 0 only begins other entries and is none itself, so there is nothing to delete.
    EXPECT_EQ(discr_not_found, one_pause.Delete_Nbr("0").state);
    EXPECT_EQ(discr_deleted, one_pause.Delete_Nbr("012").state);
    // With 012 gone its digits lead to 01, which shows the modified area.
    EXPECT_EQ(9, one_pause.Tsl_Number("012", false, true).area);
    EXPECT_EQ(discr_deleted, one_pause.Delete_Nbr("0G3T4").state);
    EXPECT_EQ(discr_deleted, one_pause.Delete_Nbr("01").state);
    one_pause.Occupation(&nodes, &results);
    // One node remains in use even when no entry is left.
    EXPECT_EQ(discriminator_tree::most_nodes - 1, nodes);
    EXPECT_EQ(c_Numbering_Discriminator::most_results, results);
}

TEST_F(discriminators, are_followed_digit_by_digit) {
    add(one_pause, {"0T12", "911F", "9112", "0TG7"});
    struct step {
        char digit;
        discr_state state;
        int area;
        bool end_of_dialling;
    };
    // Hands each answer back in with the next digit, since the discriminator keeps no state of a
    // call; `status` must not be renewed between steps.
    const auto follow = [&](std::initializer_list<step> steps) {
        c_Discr_Status status;
        std::string dialled;
        for (const step &step : steps) {
            dialled += step.digit;
            status = one_pause.Tsl_Digit(Cvt_Char_To_Digit_Type(step.digit), status, true);
            EXPECT_EQ(step.state, status.state) << dialled;
            EXPECT_EQ(step.area, status.area) << dialled;
            EXPECT_EQ(step.end_of_dialling, status.end_of_dialling) << dialled;
        }
    };
    follow({{'0', discr_pause, 0, false}, {'1', discr_partial, 0, false}, {'2', discr_found, 1, false}});
    // 017 leaves the literal 1 of 0T12 and is matched again through the wildcard of 0TG7.
    follow({{'0', discr_pause, 0, false}, {'1', discr_partial, 0, false}, {'7', discr_found, 4, false}});
    // After 911 both 911F and 9112 are possible: area 2 holds if dialling stops, and a 2 leads to
    // area 3.
    follow({{'9', discr_partial, 0, false},
            {'1', discr_partial, 0, false},
            {'1', discr_partial, 2, true},
            {'2', discr_found, 3, false}});
    follow({{'8', discr_not_found, 0, false}});
    EXPECT_EQ(discr_invalid_digit, one_pause.Tsl_Digit(digit_invalid, {}, true).state);
}

TEST_F(discriminators, end_at_their_limits) {
    for (int i = 0; i < c_Numbering_Discriminator::most_results; ++i)
        ASSERT_EQ(discr_created, one_pause.Create_Nbr(std::to_string(10000 + i).c_str(), {}).state);
    EXPECT_EQ(discr_no_results, one_pause.Create_Nbr("5", {}).state);
    one_pause.Reset();
    EXPECT_EQ(discr_created, one_pause.Create_Nbr("10000", {}).state);

    // Long numbers that differ only in their first five digits use up the nodes quickly, and
    // sharing result 1 keeps results out of it. The copy writes no terminator, so the tail of
    // zeros stays. The creation that fails must give back the nodes it had taken.
    discriminator_tree tree;
    char number[] = "1000000000000000000000000000";
    int entries = 0;
    for (; tree.Create(number, 1, true) == discr_created; ++entries)
        std::to_string(10001 + entries).copy(number, 5);
    const int free_nodes = tree.free_nodes();
    EXPECT_EQ(discr_no_nodes, tree.Create(number, 1, true));
    EXPECT_EQ(free_nodes, tree.free_nodes());
}

// Without overwrite, neither a beginning of 123 nor a continuation of it is accepted. Root 1 holds
// its own 123, with result 3. Deleting 12 needs the flag as well, because 123 goes on from it, and
// 123 must survive.
TEST(discriminator_tree, lets_entries_begin_others_only_when_asked_to) {
    discriminator_tree tree(2, 4);
    const struct {
        const char *number;
        int result;
        bool overwrite;
        int root;
        discr_state state;
    } entries[] = {
        {"123", 1, false, 0, discr_created},          {"12", 2, false, 0, discr_already_defined},
        {"1234", 2, false, 0, discr_already_defined}, {"12", 2, true, 0, discr_created},
        {"123", 3, false, 1, discr_created},          {"56789", 4, true, 0, discr_invalid_digit},
        {"5", 10001, true, 0, discr_out_of_range},    {"5TTTTT", 4, true, 0, discr_out_of_range},
    };
    for (const auto &entry : entries)
        EXPECT_EQ(entry.state, tree.Create(entry.number, entry.result, entry.overwrite, entry.root))
            << entry.number;
    EXPECT_EQ(3, tree.find("123", false, 1).result);
    EXPECT_EQ(discr_not_found, tree.Delete("12", false));
    EXPECT_EQ(discr_deleted, tree.Delete("12", true));
    EXPECT_EQ(1, tree.find("123", false).result);
}

TEST_F(discriminators, are_loaded_from_the_database) {
    const temporary_root root;
    ASSERT_EQ(0, sqlConnect(".", "FORCE"));
    discrname_table names;
    discr_table entries;
    ASSERT_EQ(0, names.create_table());
    ASSERT_EQ(0, entries.create_table());
    for (const int id : {0, 1, 256, -1})
        EXPECT_EQ(0, sql1("INSERT INTO DISCRNAME VALUES (?, 'public')", {id}));
    // id, number, area, dgtnbr, route, scheduler
    for (const char *row : {"0, '0 ', 1, 255, 5, -1", "1, '12', 65, 2, 0, 0", "2, '12', 1, 2, 0, 0",
                            "256, '12', 1, 2, 0, 0", "1, '13', 1, 31, 0, 0", "1, '14', 64, 30, 0, 127"})
        EXPECT_EQ(0, sql1(("INSERT INTO DISCR VALUES (" + std::string(row) + ")").c_str()));
    ini_remDiscriminator();
    // Four of the six rows are refused, with one line for each: area 65, discriminator 2 without a
    // name, discriminator 256, and 31 digits. The names 256 and -1 lie outside DiscrNum and print
    // nothing.
    EXPECT_EQ(
        "ERROR 2651 : ERROR READING DISCR info3=-100\n"
        "ERROR 2651 : ERROR READING DISCR info3=2\n"
        "ERROR 2651 : ERROR READING DISCR info3=-100\n"
        "ERROR 2651 : ERROR READING DISCR info3=-100\n",
        printed_by(ini_discr));
    // The entry was stored as 0 with a blank behind it, which must not count as a digit.
    const c_Discr_Status status = discrPttNumber(0, "0123");
    EXPECT_EQ(discr_found, status.state);
    EXPECT_EQ(5, status.route);
    EXPECT_EQ(-1, status.scheduler);
    EXPECT_EQ(255, status.dgtnbr);
    EXPECT_EQ(discr_found, discrPttNumber(1, "14").state);
    for (const int id : {2, 255, 256, -1}) EXPECT_EQ(discr_not_found, discrPttNumber(id, "0").state);
    sqlDisconnect();
    ini_remDiscriminator();
}
