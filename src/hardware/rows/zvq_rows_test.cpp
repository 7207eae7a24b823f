#include "hardware/rows/zvq_rows.h"

#include <gtest/gtest.h>

#include "hardware/boards/board_creation.h"
#include "hardware/rows/board_rows.h"
#include "hardware/test_exchange.h"
#include "hardware/virtual_couplers.h"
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
            ASSERT_EQ(ZVQ_update_cql_virtual(type, 3, position, zvq, row_change::insert), 0);
            ASSERT_TRUE(create_krv3_board(
                {.crystal = 3, .coupler = position++, .cpl_type = type, .asso_cpl = 2}, error));
        }
        ini_zvq_fictive();
    }

    // Type, country, T200 and clock mode of each board.
    static std::string boards() {
        std::string text;
        for (int position = 9; position <= 11; ++position) {
            board_rec board(3, position, 0);
            if (select_krv_board(board) != 0) continue;
            for (const int value :
                 {int{board.cpl_type}, int{board.short_one}, int{board.t200}, int{board.clock_mode}})
                text += std::to_string(value) + ' ';
            text += "| ";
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
    zvq.t200 = 55;
    zvq.clock_mode = 4;
    EXPECT_EQ(ZVQ_update_cql_all_virtuals(zvq, row_change::update), 0);
    EXPECT_EQ(boards(), "639 7 55 0 | 632 7 0 0 | 636 7 0 4 | ");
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
    varcpl[3][9].pt_assoc->associated_coupler = 4;
    EXPECT_EQ(ZVQ_update_cql_all_virtuals(zvq, row_change::remove), 10);
    EXPECT_EQ(boards(), before);
}
