#include "hardware/gateways/mg_rules.h"

#include <gtest/gtest.h>

namespace {

std::string row(const MgRealRule &rule) {
    return std::to_string(rule.board) + ": " + std::to_string(rule.rackTypes) + "/" +
           std::to_string(rule.rackRoles) + " " + std::to_string(rule.firstPosition) + ".." +
           std::to_string(rule.lastPosition) + " (" + std::to_string(rule.lastPositionRestricted) + ") " +
           std::to_string(rule.maxBoards) + (rule.hasVirtuals ? " virtuals" : "") +
           (rule.dynamic ? "" : " default");
}

}  // namespace

// The order decides which rule counts, so that the place of a rule in the table is part of it.
TEST(mg_rules, stand_in_their_order) {
    ASSERT_EQ(MgBoardRules::real_rules.size(), 142u);
    ASSERT_EQ(MgBoardRules::virtual_rules.size(), 45u);
    const struct {
        int place;
        const char *rule;
    } places[] = {{0, "668: 14/2 0..0 (0) 1 virtuals default"},
                  {5, "631: 4/12 1..5 (5) 3 virtuals"},
                  {14, "667: 64/14 0..0 (0) 1 virtuals default"},
                  {21, "645: 78/12 0..0 (0) 1 default"},
                  {23, "41: 14/12 27..27 (27) 2 virtuals default"},
                  {32, "634: 2/14 1..2 (2) 2"},
                  {57, "674: 8/2 1..8 (7) 7"},
                  {61, "638: 72/14 1..8 (7) 7"},
                  {72, "641: 64/14 1..7 (7) 7"},
                  {81, "643: 8/2 5..8 (7) 4"},
                  {104, "644: 72/14 1..4 (4) 3 virtuals"},
                  {114, "657: 4/14 1..5 (5) 5"},
                  {122, "661: 8/2 1..8 (7) 3"},
                  {128, "659: 64/14 1..7 (7) 7"},
                  {133, "648: 2/2 1..1 (1) 1"},
                  {141, "665: 8/12 1..8 (8) 8"}};
    for (const auto &[place, rule] : places) EXPECT_EQ(row(MgBoardRules::real_rules[place]), rule);

    const MgVirtualRule &last = MgBoardRules::virtual_rules[44];
    EXPECT_EQ(last.realBoard, 654);
    EXPECT_EQ(last.virtualBoard, 635);
    EXPECT_EQ(last.lastPosition, 25);
}

TEST(mg_rules, admit_a_board_at_its_positions) {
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
    EXPECT_TRUE(MgBoardRules::isDynamic(31, 1, 631));
    EXPECT_FALSE(MgBoardRules::isDynamic(31, 1, 40));  // comes with the links of an expansion rack
    EXPECT_TRUE(MgBoardRules::isDynamic(31, 1, 9));

    EXPECT_TRUE(MgBoardRules::canMove(654));
    EXPECT_FALSE(MgBoardRules::canMove(649));
    EXPECT_TRUE(MgBoardRules::canChangeType(631, 669));
    EXPECT_TRUE(MgBoardRules::canChangeType(669, 631));
    EXPECT_FALSE(MgBoardRules::canChangeType(633, 632));

    EXPECT_FALSE(MgBoardRules::isOperationAllowed(33, 1, 0, 1));
    EXPECT_TRUE(MgBoardRules::isOperationAllowed(33, 1, 0, 5));
    EXPECT_TRUE(MgBoardRules::isOperationAllowed(33, 1, 1, 1));
    EXPECT_FALSE(MgBoardRules::isOperationAllowed(33, 1, 9, 5));
}

TEST(mg_rough_positions, depend_on_board_rack_and_role) {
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
    for (const auto &[board, rack, position, role, right] : cases)
        EXPECT_EQ(isRightPosForMGBoard(board, rack, position, role), right) << board << " in " << int{rack};
}
