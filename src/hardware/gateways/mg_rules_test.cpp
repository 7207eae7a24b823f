/*
 * Checks the placement rules as data and then the answers drawn from them. The first test compares
 * single rules, written out as text, with their expected form. The others ask the static questions
 * about positions, removal, type changes and operations, which need no view or exchange, and last
 * comes the rough test that does without rules. Boards, rack types and roles are given as plain
 * numbers.
 */
#include "hardware/gateways/mg_rules.h"

#include <gtest/gtest.h>

namespace {

// Writes a rule as the masks of rack types and roles, the range, the restricted end in brackets
// and the limit. "8/2 5..8 (7) 4" allows four boards at 5 to 8, or up to 7 in the restricted
// range.
std::string text(const MgRealRule &rule) {
    return std::to_string(rule.rackTypes) + "/" + std::to_string(rule.rackRoles) + " " +
           std::to_string(rule.firstPosition) + ".." + std::to_string(rule.lastPosition) + " (" +
           std::to_string(rule.lastPositionRestricted) + ") " + std::to_string(rule.maxBoards);
}

}  // namespace

// Of the rules of a board the first that matches counts, so that their order is part of them.
TEST(mg_rules, stand_in_the_row_of_their_board) {
    const struct {
        t_cmip_board board;
        // Index of the rule among those of its board, counted from 0.
        int place;
        const char *rule;
    } places[] = {{668, 0, "14/2 0..0 (0) 1"},  {631, 3, "4/12 1..5 (5) 3"},    {667, 0, "64/14 0..0 (0) 1"},
                  {645, 0, "78/12 0..0 (0) 1"}, {41, 1, "14/12 27..27 (27) 2"}, {634, 0, "2/14 1..2 (2) 2"},
                  {674, 2, "8/2 1..8 (7) 7"},   {638, 2, "72/14 1..8 (7) 7"},   {641, 4, "64/14 1..7 (7) 7"},
                  {643, 3, "8/2 5..8 (7) 4"},   {654, 2, "72/14 1..4 (4) 3"},   {657, 0, "4/14 1..5 (5) 5"},
                  {661, 2, "8/2 1..8 (7) 3"},   {659, 3, "64/14 1..7 (7) 7"},   {648, 0, "2/2 1..1 (1) 1"},
                  {665, 3, "8/12 1..8 (8) 8"}};
    for (const auto &[board, place, rule] : places) {
        // Stops the test before a missing rule would be read past the end of the span.
        ASSERT_GT(std::ssize(MgBoardRules::real_rules(board)), place) << board;
        EXPECT_EQ(text(MgBoardRules::real_rules(board)[place]), rule) << board;
    }
}

TEST(mg_rules, admit_a_board_at_its_positions) {
    // The pairs of cases mark the borders: 632 is right at 8 by its own rules and at 9 as a
    // virtual board, but not at 23. Boards 40 and 41 are the two ends of a link, so at position 26
    // each is right in the role where the other is wrong.
    const struct {
        RackType type;
        MGRackRole role;
        t_cmip_board board;
        int position;
        bool right;
    } cases[] = {
        {31, 1, 630, 0, true},  {32, 1, 630, 1, false}, {33, 2, 630, 0, false},   // the main board
        {36, 1, 667, 0, true},  {36, 1, 668, 0, false},                           // its own gateway
        {33, 1, 632, 8, true},  {33, 1, 632, 9, true},  {33, 1, 632, 23, false},  // the virtual ones behind
        {33, 2, 632, 25, true}, {33, 1, 643, 3, false}, {33, 1, 643, 5, true},
        {31, 1, 657, 1, false}, {32, 1, 654, 5, true},  {32, 1, 654, 6, false},  // as any ZVQ board
        {31, 2, 41, 26, true},  {31, 1, 41, 26, false}, {31, 1, 40, 26, true},
        {31, 2, 40, 26, false}, {31, 1, 9, 1, false},
    };
    for (const auto &[type, role, board, position, right] : cases)
        EXPECT_EQ(MgBoardRules::isRightPosition(type, role, board, position), right)
            << "board " << board << " at " << position << " of a rack " << int{type} << "/" << int{role};
}

TEST(mg_rules, say_what_the_management_may_do) {
    EXPECT_FALSE(MgBoardRules::isDynamic(31, 1, 630));
    // This board has a rule too, but does not belong to the rack, so the user may remove it.
    EXPECT_TRUE(MgBoardRules::isDynamic(31, 1, 631));
    EXPECT_FALSE(MgBoardRules::isDynamic(31, 1, 40));  // comes with the links of an expansion rack
    // No rule knows this board, which makes it removable.
    EXPECT_TRUE(MgBoardRules::isDynamic(31, 1, 9));

    EXPECT_TRUE(MgBoardRules::canMove(654));
    EXPECT_FALSE(MgBoardRules::canMove(649));
    EXPECT_TRUE(MgBoardRules::canChangeType(631, 669));
    EXPECT_TRUE(MgBoardRules::canChangeType(669, 631));
    // The opposite change, from 632 to 633, is allowed.
    EXPECT_FALSE(MgBoardRules::canChangeType(633, 632));

    // Position 0 is held by a board of the rack, where operation 5 alone is admitted.
    EXPECT_FALSE(MgBoardRules::isOperationAllowed(33, 1, 0, 1));
    EXPECT_TRUE(MgBoardRules::isOperationAllowed(33, 1, 0, 5));
    EXPECT_TRUE(MgBoardRules::isOperationAllowed(33, 1, 1, 1));
    // Position 9 is a virtual one, and there even operation 5 is refused.
    EXPECT_FALSE(MgBoardRules::isOperationAllowed(33, 1, 9, 5));
}

TEST(mg_rough_positions, depend_on_board_rack_and_role) {
    // Rack type 2 is no gateway: 646 is refused there as a board for gateways only, while 641
    // passes even at position 40. Type 36 is a gateway by itself, which admits 667 at 0 in a role
    // other than main and 666 at 9.
    const struct {
        t_cmip_board board;
        RackType rack;
        int position;
        MGRackRole role;
        bool right;
    } cases[] = {{630, 31, 0, 1, true},  {668, 31, 0, 2, false}, {630, 2, 0, 1, false},
                 {667, 36, 0, 2, true},  {667, 33, 0, 2, false}, {631, 32, 5, 1, true},
                 {670, 33, 4, 1, false}, {666, 36, 9, 1, true},  {669, 2, 1, 1, false},
                 {634, 33, 4, 1, false}, {634, 32, 4, 1, true},  {646, 2, 1, 1, false},
                 {641, 2, 40, 1, true}};
    // The arguments come in another order than in isRightPosition, with the board first and the
    // role last.
    for (const auto &[board, rack, position, role, right] : cases)
        EXPECT_EQ(isRightPosForMGBoard(board, rack, position, role), right) << board << " in " << int{rack};
}
