/*
 * Tests the digit tree against a second implementation that is simple enough to check by reading.
 * The model keeps whole numbers in a sorted map and works out from their beginnings what the tree
 * finds by its links. A long random run changes both in step and compares states, free nodes and
 * look-ups after each change. Shorter tests cover what the model leaves out: cancelling without
 * the prefix option, dialling digit by digit, and the limits of references and length.
 */
#include "translator/digit_tree.h"
#include "base/byte.h"

#include <gtest/gtest.h>

#include <map>
#include <random>
#include <string>

namespace {

// Not a valid reference itself; result + 1 is the lowest one.
constexpr std::uint32_t result = digit_tree::first_reference;

// The same answers from a sorted list of numbers.
class plain_plan {
  public:
    // The node limit leaves out the roots, so a tree to compare with needs that many nodes more.
    plain_plan(int longest, int nodes) : longest_(longest), nodes_(nodes) {}

    // Tries ever longer beginnings of the number. With "12" and "1234" stored, "1239" remembers
    // "12" at two digits, goes on at three, and at four finds neither a number nor a continuation,
    // so it answers "12" with two digits.
    c_Tsl_Number_Status find(const std::string &number) const {
        if (number.empty()) return {.state = tsl_empty_number};
        std::uint32_t best = 0;
        std::uint8_t best_length = 0;
        for (std::uint8_t used = 1; used <= number.size(); ++used) {
            const std::string dialled = number.substr(0, used);
            const auto stored = numbers_.find(dialled);
            const bool goes_on = begins_longer(dialled);
            if (stored != numbers_.end() && (!goes_on || used == number.size()))
                return {.ref = stored->second, .digits = used, .state = tsl_found};
            if (!goes_on && best != 0) return {.ref = best, .digits = best_length, .state = tsl_found};
            if (!goes_on) return {.digits = used, .state = tsl_not_found};
            if (stored != numbers_.end()) {
                best = stored->second;
                best_length = used;
            }
        }
        // The whole number only begins longer ones. It is not found even if a shorter one was
        // passed: with "12" and "1234" stored, "123" has no result.
        return {.digits = byte(number.size()), .state = tsl_not_found};
    }

    tsl_state create(const std::string &number, std::uint32_t reference, bool overwrite) {
        if (number.empty()) return tsl_empty_number;
        if (static_cast<int>(number.size()) > longest_) return tsl_refused;
        if (numbers_.contains(number)) return tsl_already_present;
        // A shorter number stands in the way only while nothing longer follows it. Beside "12" and
        // "123", "124" needs no overwrite, because the node after "12" exists already.
        if (!overwrite && (begins_longer(number) || !hidden_by(number).empty())) return tsl_already_present;
        // The model stores first and counts afterwards, so it needs the old map to go back to. The
        // tree counts beforehand.
        const auto before = numbers_;
        numbers_[number] = reference;
        if (used_nodes() <= nodes_) return tsl_created;
        numbers_ = before;
        return tsl_no_room;
    }

    // Behaves like the tree with the prefix option: a stored number goes even when it begins
    // longer ones, and those stay.
    tsl_state cancel(const std::string &number) {
        if (number.empty()) return tsl_empty_number;
        if (numbers_.erase(number) != 0) return tsl_deleted;
        return hidden_by(number).empty() ? tsl_not_found : tsl_refused;
    }

    // A number needs one node for each beginning shorter than itself, and equal beginnings share
    // it. "123" and "124" have "1" and "12" in common, which makes two nodes.
    int used_nodes() const {
        std::map<std::string, int> beginnings;
        for (const auto &[number, reference] : numbers_)
            for (std::size_t length = 1; length < number.size(); ++length)
                ++beginnings[number.substr(0, length)];
        return static_cast<int>(beginnings.size());
    }

  private:
    bool begins_longer(const std::string &number) const {
        // In sorted order the numbers that begin with this one come directly after it, so looking
        // at the next one is enough.
        const auto next = numbers_.upper_bound(number);
        return next != numbers_.end() && next->first.starts_with(number);
    }
    // The shorter number after which nothing else is stored.
    std::string hidden_by(const std::string &number) const {
        for (std::size_t length = 1; length < number.size(); ++length) {
            const std::string shorter = number.substr(0, length);
            if (numbers_.contains(shorter) && !begins_longer(shorter)) return shorter;
        }
        return {};
    }

    std::map<std::string, std::uint32_t> numbers_;
    int longest_, nodes_;
};

void expect_same(const c_Tsl_Number_Status &expected, const c_Tsl_Number_Status &found,
                 const std::string &number) {
    EXPECT_EQ(expected.state, found.state) << number;
    EXPECT_EQ(expected.ref, found.ref) << number;
    EXPECT_EQ(expected.digits, found.digits) << number;
}

}  // namespace

// "12" ends in a node that "123" passes through. Without the prefix option it counts as not found
// and must survive; with it, only its own result goes, and "123" can still be cancelled.
TEST(digit_tree, gives_up_the_beginning_of_a_longer_number_only_as_a_prefix) {
    digit_tree tree(1, 10);
    tree.Create("12", result + 1, true);
    tree.Create("123", result + 2, true);
    EXPECT_EQ(tsl_not_found, tree.Cancel("12", false, 0).state);
    EXPECT_EQ(tsl_found, tree.Tsl_Number("12").state);
    EXPECT_EQ(tsl_deleted, tree.Cancel("12", true, 0).state);
    EXPECT_EQ(tsl_deleted, tree.Cancel("123", false, 0).state);
}

TEST(digit_tree, answers_like_a_sorted_list_of_numbers) {
    // A fixed seed repeats the same sequence in each run, so a failure can be reproduced.
    std::mt19937 random(4711);
    // Few nodes, so that the tree really runs full within the test.
    constexpr int roots = 2, nodes = 60, longest = 6;
    digit_tree tree(roots, longest, nodes + roots);
    plain_plan plan(longest, nodes);
    std::map<tsl_state, int> seen;
    const auto any_number = [&] {
        // Lengths run from 0 to 7, which includes the empty number and one digit more than the
        // tree accepts. Only five different digits make shared beginnings and repeats frequent.
        std::string number(random() % (longest + 2), ' ');
        for (char &digit : number) digit = "120*G"[random() % 5];
        return number;
    };
    for (std::uint32_t i = 1; i <= 60000; ++i) {
        const std::string number = any_number();
        if (random() % 2) {
            const bool overwrite = random() % 2;
            const tsl_state expected = plan.create(number, result + i, overwrite);
            ++seen[expected];
            ASSERT_EQ(expected, tree.Create(number.c_str(), result + i, overwrite, 1)) << number;
        } else {
            const tsl_state expected = plan.cancel(number);
            ++seen[expected];
            ASSERT_EQ(expected, tree.Cancel(number.c_str(), true, 1).state) << number;
        }
        // Comparing the count after each change shows at once when a node is lost, released twice,
        // or taken by a refused number.
        ASSERT_EQ(nodes - plan.used_nodes(), tree.free_nodes());
        const std::string dialled = any_number();
        expect_same(plan.find(dialled), tree.Tsl_Number(dialled.c_str(), 1), dialled);
        // The comparisons above only record a difference; this stops the run at the first one.
        ASSERT_FALSE(HasFailure());
    }
    // Agreement proves little about a state that never came up, so each of these must have
    // occurred.
    for (const tsl_state state : {tsl_not_found, tsl_already_present, tsl_empty_number, tsl_refused,
                                  tsl_no_room, tsl_created, tsl_deleted})
        EXPECT_GT(seen[state], 0) << int{state};
    EXPECT_EQ(tsl_not_found, tree.Tsl_Number("1").state) << "the other root knows nothing of it";
}

// After each digit: state, result or 0, and the result of the digits so far when they are a number too.
TEST(digit_tree, follows_the_digits_one_by_one) {
    // Here "12" ends in a node, because "1234" goes on from it, while "1234" and "*5" end directly
    // in a link.
    digit_tree tree(1, 10);
    ASSERT_EQ(tsl_created, tree.Create("12", result + 1, true));
    ASSERT_EQ(tsl_created, tree.Create("1234", result + 2, true));
    ASSERT_EQ(tsl_created, tree.Create("*5", result + 3, true));

    struct {
        const char *number;
        std::vector<int> states;
        std::uint32_t last, so_far_after_two;
    } const cases[] = {
        {"1234", {tsl_partial, tsl_partial, tsl_partial, tsl_found}, result + 2, result + 1},
        {"1239", {tsl_partial, tsl_partial, tsl_partial, tsl_found}, result + 1, result + 1},
        {"129", {tsl_partial, tsl_partial, tsl_found}, result + 1, result + 1},
        {"*5", {tsl_partial, tsl_found}, result + 3, 0},
        {"*6", {tsl_partial, tsl_not_found}, 0, 0},
    };
    for (const auto &dialled : cases) {
        c_Tsl_Number_Status status;
        for (std::size_t i = 0; i < dialled.states.size(); ++i) {
            // The reference in each answer is the position for the next digit, so one status is
            // handed through the whole number.
            status = tree.Tsl_Digit(status.ref, Cvt_Char_To_Digit_Type(dialled.number[i]));
            EXPECT_EQ(dialled.states[i], status.state) << dialled.number << " digit " << i + 1;
            if (i == 1) {
                // After "12" the answer is partial but already names the result of "12", for a
                // caller that gets no further digit.
                EXPECT_EQ(dialled.so_far_after_two, status.def_ref) << dialled.number;
            }
        }
        EXPECT_EQ(dialled.last, status.ref) << dialled.number;
    }
    EXPECT_EQ(tsl_refused, tree.Tsl_Digit(0, digit_end).state);
    EXPECT_EQ(tsl_refused, tree.Tsl_Digit(0, digit_invalid).state);
}

TEST(digit_tree, refuses_what_does_not_fit) {
    digit_tree tree(1, 30);
    const std::string thirty(30, '7');
    EXPECT_EQ(tsl_inconsistent, tree.Create("1", result, true));
    EXPECT_EQ(tsl_inconsistent, tree.Create("1", digit_tree::last_reference + 1, true));
    EXPECT_EQ(tsl_created, tree.Create(thirty.c_str(), digit_tree::last_reference, true));
    EXPECT_EQ(tsl_found, tree.Tsl_Number(thirty.c_str()).state);
    // Thirty digits take 29 nodes, and the root is the thirtieth.
    EXPECT_EQ(digit_tree::most_nodes - 30, static_cast<std::uint32_t>(tree.free_nodes()));
}
