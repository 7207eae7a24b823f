/*
 * Plans boards on a small gateway and checks which positions are used, to be created or to be
 * deleted afterwards. Most steps go through the rules, which change the shared view, and the
 * helpers read the outcome back from that view. One test first creates real boards and fills the
 * view again from them. The steps within a test build on each other, so their order matters.
 */
#include <gtest/gtest.h>

#include <tuple>

#include "hardware/boards/board_creation.h"
#include "hardware/gateways/mg_rules.h"
#include "hardware/gateways/mg_view.h"
#include "hardware/test_exchange.h"

namespace {

// A gateway of a main rack and an expansion rack, both empty.
struct mg_planning : testing::Test {
    mg_planning() {
        rack_table[1] = rack_table[2] = {};
        // Rack 1 is the main rack and rack 2 the first expansion, both of type 33; -1 leaves out
        // the third.
        view.init(1, 33, 2, 33, -1, no_rack_type);
    }
    t_cmip_board at(int rack, int position) { return view.rack(rack)->positions[position].board; }
    // Gives the positions in one state as text such as "1-0 1-27 ", rack before position, each
    // followed by a space.
    std::string places(MgPosition::State state) {
        std::string text;
        for (const MgItem &item : view.items(state))
            text += std::to_string(item.rackId) + "-" + std::to_string(item.position) + " ";
        return text;
    }

    // The rules hold a reference to this view, so they see it when a test fills it again.
    MgView view;
    MgBoardRules rules{view};
};

}  // namespace

TEST_F(mg_planning, places_boards_with_their_virtual_ones) {
    EXPECT_TRUE(rules.putDefault(1));
    EXPECT_EQ(at(1, 0), 668);
    EXPECT_EQ(at(1, 27), 645);
    // The boards 41 of the expansion rack each bring a board 40 into the main rack, which
    // therefore appear at 23 and 24 of rack 1 only now.
    EXPECT_TRUE(rules.putDefault(2));
    EXPECT_EQ(at(2, 26), 41);
    EXPECT_EQ(at(1, 23), 40);
    EXPECT_EQ(at(1, 24), 40);
    // The link between the two racks is checked from both ends.
    for (const auto &[rack, position, far_rack, far_position] : {std::tuple{2, 26, 1, 23}, {1, 23, 2, 26}}) {
        const MgPosition &end = view.rack(rack)->positions[position];
        EXPECT_EQ(std::tuple(end.associatedRack, end.associatedBoard), std::tuple(far_rack, far_position));
    }
    EXPECT_FALSE(rules.isThereDynamicBoard(1));

    EXPECT_TRUE(rules.put(1, 649, 3));
    EXPECT_EQ(at(1, 9), 639);
    EXPECT_EQ(at(1, 10), 633);
    EXPECT_EQ(at(1, 11), 635);
    // The real board points to the last of its three virtual ones, while each of those points back
    // to it.
    EXPECT_EQ(view.rack(1)->positions[3].associatedBoard, 11);
    EXPECT_EQ(view.rack(1)->positions[11].associatedBoard, 3);

    rules.deleteDefault(1);
    // Positions 23 and 24 of rack 1 stay, because they came with the boards of rack 2; they go
    // with deleteDefault(2) below.
    EXPECT_EQ(places(MgPosition::to_delete), "1-0 1-27 ");
    EXPECT_EQ(places(MgPosition::to_create), "1-3 1-9 1-10 1-11 1-23 1-24 2-0 2-26 2-27 ");
    rules.deleteDefault(2);
    EXPECT_EQ(places(MgPosition::to_create), "1-3 1-9 1-10 1-11 ");
}

TEST_F(mg_planning, begins_with_the_boards_that_there_are) {
    const empty_exchange exchange;
    // A rack marked empty would be shown without boards, whatever had been created in it.
    rack_table[1].empty = false;
    creation_error error;
    ASSERT_TRUE(create_krv3_board({.crystal = 1, .coupler = 3, .cpl_type = 649}, error));
    ASSERT_TRUE(create_krv3_board({.crystal = 1, .coupler = 9, .cpl_type = 639, .asso_cpl = 3}, error));
    ASSERT_TRUE(create_krv3_board(
        {.crystal = 1, .coupler = 23, .cpl_type = 40, .asso_cryst = 2, .asso_cpl = 26}, error));
    // The fixture filled the view before these boards existed, so it has to be read again.
    view.init(1, 33, 2, 33, -1, no_rack_type);
    EXPECT_EQ(places(MgPosition::used), "1-3 1-9 1-23 ");
    const MgRackView &rack = *view.rack(1);
    EXPECT_EQ(std::tuple(rack.positions[9].associatedRack, rack.positions[9].associatedBoard),
              std::tuple(1, 3));
    // The partner is in another rack, so it must come from the link of the board: an association
    // through pt_assoc gives the board's own rack.
    EXPECT_EQ(std::tuple(rack.positions[23].associatedRack, rack.positions[23].associatedBoard),
              std::tuple(2, 26));
    EXPECT_TRUE(rules.isThereDynamicBoard(1));
}

TEST_F(mg_planning, deletes_a_type_in_its_whole_range_with_its_virtual_boards) {
    MgRackView &rack = *view.rack(1);
    EXPECT_TRUE(rules.put(1, 649, 4) && rules.put(1, 632, 1) && rules.put(1, 633, 2) && rules.put(1, 632, 8));
    // The third rule of a board, used here for its range of positions.
    const auto rule_of = [](t_cmip_board board) { return MgBoardRules::real_rules(board)[2]; };
    // The range comes from the rule and the type from the last argument, so the 632 boards at 1
    // and 8 go while the 633 at 2 stays.
    rules.deleteRealBoard(rule_of(633), rack, 632);
    EXPECT_EQ(places(MgPosition::to_delete), "1-1 1-8 ");
    rules.deleteRealBoard(rule_of(649), rack, 649);
    EXPECT_EQ(places(MgPosition::to_delete), "1-1 1-4 1-8 1-9 1-10 1-11 ");
    EXPECT_EQ(places(MgPosition::to_create), "1-2 ");

    // One main board stands for the other.
    rack.setPosition(630, 0);
    // The rack would by default get a 668, and the rule for that type removes the 630 as well.
    rules.deleteDefault(1);
    EXPECT_EQ(places(MgPosition::to_create), "1-2 ");
}

TEST_F(mg_planning, refuses_and_leaves_everything_as_it_was) {
    // In turn: a board without a rule, a position outside the board's range, a board that belongs
    // to the rack, and again a position out of range.
    const struct {
        t_cmip_board board;
        int position, code;
    } refused[] = {{9, 1, 1137}, {632, 9, 82}, {668, 0, 82}, {631, 5, 82}};
    for (const auto &[board, position, code] : refused) {
        EXPECT_FALSE(rules.put(1, board, position));
        EXPECT_EQ(rules.errorCode, code) << board;
        EXPECT_EQ(view.rack(1)->nbBoards(board), 0);
    }
    // Without a position the range comes from the first matching rule alone, whereas a chosen
    // position is tried against each of them. The board lands on position 1, which is why 632 is
    // refused there below.
    EXPECT_TRUE(rules.put(1, 643));
    EXPECT_FALSE(rules.put(1, 643));  // by itself it looks for the first position only
    EXPECT_EQ(rules.errorCode, 2709);
    EXPECT_FALSE(rules.put(1, 632, 1));
    EXPECT_EQ(rules.errorCode, 83);
    for (int position = 2; position <= 8; ++position) EXPECT_TRUE(rules.put(1, 632, position));
    // No position is free either, but the limit is tested first and gives its own code.
    EXPECT_FALSE(rules.put(1, 632));
    EXPECT_EQ(rules.errorCode, 2708);

    // Nothing is left for the last of its virtual boards.
    for (int position = 9; position <= 23; ++position) view.rack(2)->setPosition(632, position);
    EXPECT_FALSE(rules.put(2, 649, 3));
    EXPECT_EQ(rules.errorCode, 2709);
    // Neither the real board nor the virtual ones placed before the failure remain.
    EXPECT_EQ(view.rack(2)->nbBoards(649), 0);
    EXPECT_EQ(view.rack(2)->nbBoards(639), 0);
}
