/*
 * Checks the reading of board parameters from real tables, their storage by position and the count
 * of terminals in use. The fixture connects to the database and creates CPLDEF and CPLDYN for each
 * test; `fill` inserts a run of rows whose key fields the test has set beforehand. The two tests
 * that need positions build an empty_exchange first.
 */
#include "hardware/boards/board_parameters.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "base/table_numbers.h"
#include "hardware/boards/board_creation.h"
#include "hardware/test_exchange.h"
#include "schema/boards.h"
#include "support/temporary_root.h"

struct board_parameters : testing::Test {
    void SetUp() override {
        ASSERT_EQ(sqlConnect(".", "T414195556"), 0);
        ASSERT_EQ(cpl_def_table().create_table(), 0);
        ASSERT_EQ(cpl_dyn_table().create_table(), 0);
    }
    void TearDown() override { sqlDisconnect(); }

    template <class Table>
    static void fill(Table &row, int first, int count) {
        for (int idx = first; idx < first + count; ++idx) {
            row.idx = static_cast<std::int16_t>(idx);
            // Stays below 100, so a 255 found later can only come from the filling of an unknown
            // type, and index 149 holds 49.
            row.val = static_cast<std::int16_t>(idx % 100);
            ASSERT_EQ(row.insert_row(), 0);
        }
    }

    temporary_root root;
    creation_error error;
    std::vector<std::uint8_t> values = std::vector<std::uint8_t>(150);
};

TEST_F(board_parameters, come_from_the_board_or_its_type) {
    cpl_def_table of_type;
    of_type.typ_cpl = 2;
    fill(of_type, 0, 150);
    of_type.typ_cpl = 3;
    fill(of_type, 0, 149);
    of_type.typ_cpl = 57;
    // Rows 1 to 150: index 150 lies outside the 150 values, so 149 count and the type is refused.
    fill(of_type, 1, 150);  // the last one does not exist
    cpl_dyn_table of_board;
    of_board.rack = 1;
    of_board.board = 4;
    fill(of_board, 0, 150);
    of_board.rack = 1;
    of_board.board = 5;
    fill(of_board, 0, 149);

    // Created after the inserts, since it reads a table once.
    board_parameter_rows rows;
    EXPECT_TRUE(rows.RechInCplDef(2, values, error));
    EXPECT_EQ(values[149], 49);
    EXPECT_FALSE(rows.RechInCplDef(3, values, error));
    EXPECT_EQ(error.code, 2656);
    EXPECT_EQ(error.info, table_number("CPLDEF"));
    EXPECT_FALSE(rows.RechInCplDef(57, values, error));
    EXPECT_TRUE(rows.RechInCplDef(58, values, error));  // unknown: all 255
    EXPECT_EQ(std::ranges::count(values, 255), 150);

    EXPECT_TRUE(rows.RechInCplDyn(1, 4, values, error));
    EXPECT_EQ(values[1], 1);
    EXPECT_FALSE(rows.RechInCplDyn(1, 5, values, error));
    EXPECT_EQ(error.info, table_number("CPLDYN"));
    // The rows are for rack 1, board 4; swapping the two must not find them.
    EXPECT_FALSE(rows.RechInCplDyn(4, 1, values, error));
}

TEST_F(board_parameters, are_kept_for_each_position) {
    empty_exchange exchange;
    varcpl_rout[1][4].cpl_type = 139;
    // More than the usual 150, to show that the block for this type has room for index 299.
    values.assign(300, 7);
    EXPECT_TRUE(MajParamInitDyn(1, 4, values, error));
    EXPECT_EQ(ParamInitDyn[1][4][299], 7);
    EXPECT_FALSE(MajParamInitDyn(0, 29, values, error));
    EXPECT_EQ(error.code, 2656);
    // No allocation succeeds from here on. The limit is lifted again before the next check, so
    // that later code can allocate.
    newtel_grants = 0;
    EXPECT_FALSE(MajParamInitDyn(1, 5, values, error));
    newtel_grants = LONG_MAX;
    EXPECT_EQ(error.code, 2657);
}

TEST_F(board_parameters, the_terminals_in_use_are_counted_by_kind) {
    empty_exchange exchange;
    for (int coupler = 1; const int type : {1, 3, 107, 19})  // sets, lines, both, trunks
        ASSERT_TRUE(create_krv3_board({.crystal = 1, .coupler = coupler++, .cpl_type = type}, error));
    const equipped_terminals empty = get_migrated_JQZ_user_count();
    EXPECT_EQ(empty.jq_used + empty.z_used, 0);
    // The mixed board adds its 16 sets here and its 8 lines to the total below.
    EXPECT_EQ(empty.jq_total, varcpl[1][1].pt_param->last_term + 1 + 16);
    EXPECT_EQ(empty.z_total, varcpl[1][2].pt_param->last_term + 1 + 8);

    terminaison set{};
    // Sets in use are 1/31 and 3/16, lines are 2/0, 2/23 and 3/13. The trunk at 4/0 must not
    // count, which gives 2 and 3.
    for (const auto &[coupler, terminal] : {std::pair{1, 31}, {2, 0}, {2, 23}, {3, 13}, {3, 16}, {4, 0}})
        tabneph[TradAdrPhysNeqt(1, coupler, 0, terminal)] = &set;
    EXPECT_EQ(get_migrated_JQZ_user_count().jq_used, 2);
    EXPECT_EQ(get_migrated_JQZ_user_count().z_used, 3);
}
