/*
 * Checks that the rows of virtual boards follow their ZVQ board, and that they stay as they are
 * when the equipment model does not bear a request out. The fixture gives the database and the
 * model the same boards, then links the ZVQ board to its virtual ones. The tests change the ZVQ
 * record or the model, call the row functions and compare the rows as one text.
 */
#include "hardware/rows/zvq_rows.h"

#include <gtest/gtest.h>

#include "hardware/boards/board_creation.h"
#include "hardware/rows/board_rows.h"
#include "hardware/test_exchange.h"
#include "hardware/virtual_couplers.h"
#include "support/copied_columns.h"
#include "support/test_database.h"

namespace {

// A ZVQ board at 3-2, whose virtual boards have rows and stand at 3-9, 3-10 and 3-11.
struct zvq_rows : testing::Test {
    void SetUp() override {
        rack_table[3].rack_type = long_gateway_rack;
        creation_error error;
        ASSERT_TRUE(create_krv3_board(configuration_of(zvq), error));
        int position = first_virtual_position;
        for (const int type : {639, 633, 635}) {
            // The row is written before `position` is raised in the model's board below, so both
            // have 639 at 9, 633 at 10 and 635 at 11.
            ASSERT_EQ(ZVQ_update_cql_virtual(type, 3, position, zvq, row_change::insert), 0);
            ASSERT_TRUE(create_krv3_board(
                {.crystal = 3, .coupler = position++, .cpl_type = type, .asso_cpl = 2}, error));
        }
        // Has to follow the loop: it finds the virtual boards by their associated coupler 2 and
        // notes their positions on the ZVQ board.
        ini_zvq_fictive();
    }

    // Of each board its type, what all take from the ZVQ board, what those for analog sets take, and what
    // those for basic accesses take.
    static std::string boards() {
        std::string text;
        for (int position = 9; position <= 11; ++position) {
            board_rec board(3, position, 0);
            if (select_krv_board(board) != 0) continue;
            text += values(board.cpl_type, board.short_one, board.teleserv_incid, board.send_dyn_msg,
                           board.par_by_def, board.clock_mode, board.t200, board.t201, board.t203, board.n200,
                           board.n201, board.ks_s0t0, board.kp_s0t0) +
                    " | ";
        }
        return text;
    }

    test_database database{"HARDCONF", "ACCES",  "CPLDYN",   "VIRTACC", "TFIXACC",
                           "ATMACC",   "INTACT", "ETHERPAR", "CRYPADDR"};
    empty_exchange exchange;
    board_rec zvq{3, 2, 649};
};

}  // namespace

TEST_F(zvq_rows, follow_their_board) {
    EXPECT_EQ(ZVQ_get_virtual_position_from_database(3, 2, 633), 10);
    zvq.cpl_type = 650;
    zvq.short_one = 7;
    zvq.teleserv_incid = zvq.par_by_def = 0;
    zvq.send_dyn_msg = 1;
    zvq.clock_mode = 4;
    zvq.t200 = 55;
    zvq.t201 = 56;
    zvq.t203 = 57;
    zvq.n200 = 58;
    zvq.n201 = 59;
    zvq.ks_s0t0 = 60;
    zvq.kp_s0t0 = 61;
    EXPECT_EQ(ZVQ_update_cql_all_virtuals(zvq, row_change::update), 0);
    // As a 650 the board has 632 and 636 instead of 633 and 635. The values 55 to 61 reach the
    // basic-access row alone; send_dyn_msg 1, par_by_def 0 and clock_mode 4 reach the analog row
    // alone.
    EXPECT_EQ(boards(),
              "639 7 0 0 1 0 55 56 57 58 59 60 61 | "
              "632 7 0 0 1 0 0 0 0 0 0 0 0 | "
              "636 7 0 1 0 4 0 0 0 0 0 0 0 | ");
    // The row at 10 now says 632, and the search goes by the exact type, not by the kind of
    // terminal.
    EXPECT_EQ(ZVQ_get_virtual_position_from_database(3, 2, 633), nowhere);
    EXPECT_EQ(update_database(3, 10, 633), 0);
    EXPECT_EQ(ZVQ_get_virtual_position_from_database(3, 2, 633), 10);

    EXPECT_EQ(ZVQ_update_cql_all_virtuals(zvq, row_change::remove), 0);
    EXPECT_EQ(boards(), "");
}

TEST_F(zvq_rows, stay_when_the_model_does_not_agree) {
    const std::string before = boards();
    EXPECT_EQ(ZVQ_update_cql_all_virtuals(zvq, row_change::insert), 10);
    EXPECT_EQ(ZVQ_update_cql_all_virtuals(board_rec(3, 4, 649), row_change::remove), 10);
    EXPECT_EQ(ZVQ_update_cql_virtual(634, 3, 10, zvq, row_change::update), 10);
    // The virtual board at 9 now names another ZVQ board. That one mismatch stops the whole
    // removal, so the rows at 10 and 11 stay too.
    varcpl[3][9].pt_assoc->associated_coupler = 4;
    EXPECT_EQ(ZVQ_update_cql_all_virtuals(zvq, row_change::remove), 10);
    EXPECT_EQ(boards(), before);
}
