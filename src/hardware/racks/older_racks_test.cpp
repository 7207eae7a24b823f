/*
 * Tests how create_older_board places boards into racks of several families, all carried by one
 * container at a fixed crystal and coupler. carry creates the container and so makes the rack
 * known; enter then puts a board in and turns the outcome into one number. What was made is read
 * back through the physical address of a circuit, the equipment tables and the rack's board
 * entries. A rack has to be carried before its boards go in, or they are refused with 2656.
 */
#include "hardware/racks/older_racks.h"

#include <gtest/gtest.h>

#include "attendant/conference_circuits.h"
#include "hardware/audio/flat_files.h"
#include "hardware/boards/board_creation.h"
#include "hardware/carried_racks.h"
#include "hardware/test_exchange.h"

struct older_racks : testing::Test {
    empty_exchange exchange;
    creation_error error;
    static constexpr int crystal = 3, coupler = 4;

    void carry(int rack, int container, int us_type = 0) {
        const board_config board{.crystal = crystal,
                                 .coupler = coupler,
                                 .cpl_type = container,
                                 .us_type = us_type,
                                 .asso_cryst = rack};
        ASSERT_TRUE(create_krv3_board(board, error));
    }
    // 0, or the code of the failure.
    int enter(const older_board &board) {
        // The fixture keeps one error for all calls, so it is cleared to stop the code of an
        // earlier refusal from showing up in this one.
        error = {};
        return create_older_board(board, error) ? 0 : error.code;
    }
    static int neqt(int circuit) { return TradAdrPhysNeqt(crystal, coupler, 1, circuit); }
    // An absent circuit has the number -1, which must not be used as an index into tabneph.
    static int typterm_at(int circuit) { return neqt(circuit) == -1 ? -1 : tabneph[neqt(circuit)]->typterm; }
    static const carried_board &entry(int position) {
        return varcpl[crystal][coupler].pt_rack->boards[position];
    }
};

TEST_F(older_racks, a_board_needs_its_rack_and_room_in_it) {
    EXPECT_EQ(enter({400, 0, 0, 4, 312, {}}), 2656);  // nothing carries the rack
    EXPECT_EQ(enter({600, 0, 0, 4, 312, {}}), 2656);
    carry(400, 5, 6);
    // Sixteen circuits from 16 on fill 16 to 31, so 31 exists and 32 does not.
    EXPECT_EQ(enter({400, 2, 16, 16, 312, {}}), 0);
    EXPECT_NE(neqt(31), -1);
    EXPECT_EQ(neqt(32), -1);
    // Circuits 31 to 34 overlap the first board in circuit 31 alone, which is enough for a
    // refusal.
    EXPECT_EQ(enter({400, 3, 31, 4, 312, {}}), 2656);  // taken
    EXPECT_EQ(entry(3).code, carried_board::none);
    EXPECT_EQ(enter({400, 3, 120, 16, 312, {}}), 2656);
    EXPECT_EQ(enter({400, 14, 40, 4, 312, {}}), 2656);
    EXPECT_EQ(enter({400, -1, 40, 4, 312, {}}), 2656);
    EXPECT_EQ(enter({400, 3, -4, 4, 312, {}}), 2656);

    // A circuit tells the code of its board.
    EXPECT_EQ(enter({400, 11, 100, 4, 303, {}}), 0);
    // The terminals probe both edges of the first board, 16 and 31, their outer neighbours, and
    // the last circuit of the board at 100 to 103.
    const struct {
        int terminal, code;
    } circuits[] = {{15, carried_board::none}, {16, 6}, {31, 6}, {32, carried_board::none}, {103, 10}};
    for (const auto &[terminal, code] : circuits)
        EXPECT_EQ(find_us_board_type(crystal, coupler, terminal), code) << terminal;
    EXPECT_EQ(find_us_board_type(crystal, coupler + 1, 16), carried_board::none);

    // The rack may be named by its container's position.
    EXPECT_EQ(enter({crystal, 3, 40, 4, 312, {}, coupler + 1}), 2656);
    EXPECT_EQ(enter({crystal, 3, 40, 4, 312, {}, coupler}), 0);
    EXPECT_NE(neqt(43), -1);
}

TEST_F(older_racks, auxiliary_boards_leave_a_gap_and_share_their_circuits) {
    carry(400, 5, 6);
    // Eight circuits end at 27 rather than 23, because four places are left out after the first
    // four: 16 to 19, then 24 to 27.
    ASSERT_EQ(enter({400, 2, 16, 8, 310, {}}), 0);
    EXPECT_EQ(entry(2).last, 27);
    EXPECT_EQ(typterm_at(19), 25);
    EXPECT_EQ(neqt(20), -1);
    EXPECT_EQ(typterm_at(27), 25);
    ASSERT_EQ(enter({400, 3, 40, 20, 311, {}}), 0);
    // The first board took 20, so this one gets 70 to 73 and, after the gap, 78. It is still
    // accepted.
    EXPECT_EQ(enter({400, 4, 70, 8, 311, {}}), 0);  // five are left
    EXPECT_EQ(typterm_at(78), 23);
    EXPECT_EQ(neqt(79), -1);
}

TEST_F(older_racks, daughter_boards_have_circuits_of_their_own) {
    currMaxConferenceCircuits = 3;
    carry(400, 5, 6);
    // The daughters begin at 0, 4 and 8, and the conference one takes 8 to 15, hence 16 circuits.
    EXPECT_EQ(enter({400, 1, 0, 12, 309, {2, 3, 4, 0}}), 2656);  // needs 16
    ASSERT_EQ(enter({400, 1, 0, 16, 309, {2, 3, 4, 0}}), 0);
    EXPECT_EQ(typterm_at(0), 61);
    EXPECT_EQ(typterm_at(4), 62);
    EXPECT_EQ(typterm_at(8), board_conference);
    // The conference circuits share one tabneph entry, which bears the number of the first.
    EXPECT_EQ(tabneph[neqt(8)], tabneph[neqt(15)]);
    EXPECT_EQ(tabneph[neqt(8)]->neqt, neqt(8));
    // The fourth daughter would begin at 20 + 12 = 32 and run to 39, but the board ends at 35.
    EXPECT_EQ(enter({400, 2, 20, 16, 309, {0, 0, 0, 4}}), 2656);  // it would end outside the board
}

TEST_F(older_racks, boards_for_terminals_and_for_the_network_do_not_share_a_pair) {
    carry(361, 51, 21);
    ASSERT_EQ(enter({361, 4, 0, 4, 302, {}}), 0);
    // Circuits 8 to 15 are free, so the refusal comes from the neighbour in position 4. Type 303
    // is accepted in the same place.
    EXPECT_EQ(enter({361, 5, 8, 8, 312, {}}), 2656);
    EXPECT_EQ(enter({361, 5, 8, 8, 303, {}}), 0);
    EXPECT_EQ(enter({361, 1, 130, 2, 312, {}}), 2656);  // racks of type 22 alone have so many circuits
}

TEST_F(older_racks, boards_stand_without_gaps) {
    for (const auto &[rack, container, type, most] : {std::array{330, 50, 460, 248}, {256, 27, 420, 256}}) {
        SCOPED_TRACE(rack);
        // Empties the container's place, so that the second round does not meet the boards of the
        // first.
        fill_empty_krv3_board(crystal, coupler);
        carry(rack, container);
        ASSERT_EQ(enter({rack, 1, 0, 16, type, {}}), 0);
        const int moved = neqt(3) == -1 ? tabeqt[varcpl_rout[crystal][coupler].ind_eqt_sub + 3] : neqt(3);
        // A board in position 0 pushes the one behind it up by 8: circuit 3 becomes 11, and both
        // directions of the address tables must agree.
        ASSERT_EQ(enter({rack, 0, 0, 8, type, {}}), 0);
        EXPECT_EQ(entry(1).first, 8);
        EXPECT_EQ(tabadrphy[moved].terminal, 11);
        EXPECT_EQ(tabeqt[varcpl_rout[crystal][coupler].ind_eqt_sub + 11], moved);
        // The two boards hold 16 + 8 = 24 circuits, so most - 24 just fits and one more does not.
        EXPECT_EQ(enter({rack, 2, 0, most - 23, type, {}}), rack == 330 ? 2660 : 2656);
        EXPECT_EQ(enter({rack, 2, 0, most - 24, type, {}}), 0);
    }
}

TEST_F(older_racks, racks_of_a_family_share_their_circuits) {
    pt_R970 = newtel<r970_family>();
    for (r970_slots *list : {&pt_R970->class_23, &pt_R970->class_61})
        for (r970_slot &slot : list->slots) slot.neqt = -1;
    carry(300, 49);
    // Of the 50 circuits asked for, 48 are made, numbered 0 to 47.
    ASSERT_EQ(enter({300, 0, 0, 50, 456, {}}), 0);
    EXPECT_EQ(typterm_at(47), 23);
    EXPECT_EQ(typterm_at(48), -1);
    // 250 + 7 passes 256, while six circuits end at 255.
    EXPECT_EQ(enter({300, 1, 250, 7, 450, {}}), 2656);
    EXPECT_EQ(enter({300, 1, 250, 6, 450, {}}), 0);
    freetel(pt_R970);
    pt_R970 = nullptr;
    // Without the table of the family the board is refused with a code of its own.
    EXPECT_EQ(enter({300, 2, 100, 4, 457, {}}), 2657);

    fill_empty_krv3_board(crystal, coupler);
    carry(330, 50);
    ASSERT_EQ(enter({330, 0, 0, 161, 462, {}}), 0);
    EXPECT_EQ(typterm_at(159), 97);
    EXPECT_EQ(pt_Y390->slots[159].neqt, neqt(159));
    EXPECT_EQ(typterm_at(160), -1);
}
