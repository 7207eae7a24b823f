#include "hardware/board_types.h"

#include <gtest/gtest.h>

TEST(board_types, the_kind_of_coupler_that_a_board_makes) {
    const struct {
        t_cmip_board type;
        int kind;
    } cases[] = {{0, 6},    {1, 6},    {499, 6},    {645, 36}, {165, 90}, {660, 85}, {9999, no_coupler_kind},
                 {30, 255}, {43, 255}, {9998, 255}, {700, 0},  {-1, 0}};
    for (const auto &[type, kind] : cases) EXPECT_EQ(cmip_krv3_board_type(type), kind) << type;
}
