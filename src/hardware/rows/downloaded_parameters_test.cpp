/*
 * Shows when a board's parameters come from CPLDYN, from CPLDEF or from neither, for whole sets
 * and for single indexes. The tables are filled step by step between the reads, so the order of
 * the statements matters.
 */
#include "hardware/rows/downloaded_parameters.h"

#include <gtest/gtest.h>

#include "hardware/test_exchange.h"
#include "schema/boards.h"
#include "support/temporary_root.h"

// A board of analog lines at 0-3, whose type has all its 150 defaults but one.
TEST(downloaded_parameters, a_board_has_its_own_or_those_of_its_type) {
    constexpr int lines = 2, jq_board = 1;
    temporary_root root;
    empty_exchange exchange;
    cpl_param parameters;
    varcpl_rout[0][3].cpl_type = lines;
    varcpl[0][3].pt_param = &parameters;
    ASSERT_EQ(sqlConnect(".", "T414195556"), 0);
    cpl_def_table of_type;
    ASSERT_TRUE(of_type.create_table() == 0 && cpl_dyn_table().create_table() == 0);
    // Begins at 1 and so leaves index 0 without a default, until it is inserted further down.
    for (int index = 1; index < 150; ++index)
        ASSERT_EQ(sql1("INSERT INTO CPLDEF (typ_cpl, idx, val) VALUES (?, ?, 7);", {lines, index}), 0);
    sql1("INSERT INTO CPLDYN (rack, board, idx, val) VALUES (0, 3, 5, 9);");

    std::vector<std::uint8_t> values;
    EXPECT_EQ(ReadParam(0, 3, values), parameters_done);
    EXPECT_EQ(values, std::vector<std::uint8_t>(150, 255));  // one default is missing
    sql1("INSERT INTO CPLDEF (typ_cpl, idx, val) VALUES (?, 0, 7);", {lines});
    EXPECT_EQ(ReadParam(0, 3, values), parameters_done);
    EXPECT_EQ(values, std::vector<std::uint8_t>(150, 7));  // the board has not all of its own
    // The type passed in decides, not the type 2 that the memory has at 0-3.
    EXPECT_EQ(ReadParamInitDyn(0, 3, jq_board, false, values), without_parameters);

    // Index 5 is the only one the board has itself: 9 is read unless par_by_def hides it. 150 is
    // one past the last index and must set the value to 0.
    const struct {
        bool defaults_only;
        int index, result, value;
    } cases[] = {{false, 5, parameters_done, 9},
                 {true, 5, parameters_done, 7},
                 {false, 6, parameters_done, 7},
                 {false, 150, no_such_parameter, 0}};
    for (const auto &[defaults_only, index, result, expected] : cases) {
        parameters.par_by_def = defaults_only;
        int value = -1;
        EXPECT_EQ(ReadOneParam(0, 3, index, value), result) << index;
        EXPECT_EQ(value, expected) << index;
    }
    sqlDisconnect();
}
