/*
 * Places terminals of one carried rack under several line configurations, so that the fixed table,
 * the groups of four and the search are each taken.
 */
#include "hardware/terminal_groups.h"

#include <gtest/gtest.h>

#include <tuple>

#include "base/byte.h"
#include "hardware/test_exchange.h"

namespace {

TEST(terminal_groups, follow_from_the_boards_of_an_older_rack) {
    const empty_exchange exchange;
    carried_rack rack;
    // Hidden from the search by first -1, yet its 8 circuits let it take terminal 13 from group 2.
    rack.boards[1] = {.code = 6, .first = -1, .circuits = 8};
    rack.boards[3] = {.code = 3, .first = 16, .last = 27, .circuits = 8};
    rack.boards[5] = {.code = 10, .first = 33, .last = 39, .circuits = 7};
    varcpl[1][2].pt_rack = &rack;
    varcpl_rout[1][2].ind_eqt_sub = 64;
    for (int terminal = 0; terminal < 64; ++terminal) {
        tabeqt[64 + terminal] = 500 + terminal;
        fill_adrphy(500 + terminal, 1, 2, 1, terminal);
    }
    const struct {
        int us_type, terminal, type, group, rank;
    } cases[] = {{14, 13, 6, 1, 0}, {14, 30, 21, 0, 0}, {14, 35, 10, 5, 0}, {18, 22, 21, 3, 2},
                 {2, 25, 3, 3, 5},  {0, 25, 3, 3, 9},   {2, 33, 10, 5, 1},  {2, 60, 21, 0, 0}};
    for (const auto &wanted : cases) {
        rack.us_type = byte(wanted.us_type);
        const terminal_group found = autorisation(500 + wanted.terminal);
        EXPECT_EQ(std::tie(found.type, found.group, found.rank),
                  std::tie(wanted.type, wanted.group, wanted.rank))
            << wanted.us_type << ", " << wanted.terminal;
    }
}

}  // namespace
