/*
 * Checks the giving out of block ranges, equipment numbers, links and accesses on an empty
 * exchange, and the time slots of digital set positions. The expected values depend on the order
 * of the calls, because each request takes something away from the next. A range only counts as in
 * use once its entries are filled, which the tests do with use.
 */
#include <gtest/gtest.h>

#include "hardware/equipment_numbers.h"
#include "hardware/equipment_ranges.h"
#include "hardware/jq_positions.h"
#include "hardware/test_exchange.h"

struct equipment : testing::Test {
    empty_exchange exchange;

    static int first_block(int index) { return index / entries_per_block; }
    // Any value but -1 makes an entry count as used.
    static void use(int index) { tabeqt[index] = 1; }
};

TEST_F(equipment, ranges_take_the_first_group_whose_blocks_are_free) {
    block_mask mask;
    EXPECT_EQ(find_tabeqt_nb(16, &mask), 0);
    EXPECT_EQ(mask, 1u);
    EXPECT_EQ(find_tabeqt_rg(24, 64, 108, &mask), 1 * 16);  // blocks 1, 2, 5, 6, 7
    EXPECT_EQ(mask, 0x73u);
    // Blocks 3 and 4 lie between the two parts of the range before, and 17 entries need just two.
    EXPECT_EQ(find_tabeqt_nb(17), 3 * 16);  // the hole that it left
    // A count of 0 is treated as 1, so the start still gets a block: 8, and 8 + 4 = 12 for the
    // second part.
    EXPECT_EQ(find_tabeqt_rg(0, 64, 76, &mask), 8 * 16);
    EXPECT_EQ(mask, 0x11u);
    EXPECT_EQ(find_tabeqt_nb(512, &mask), 13 * 16);
    EXPECT_EQ(mask, ~0u);
    // The shape of a single block was last found at 0, so its search goes on from there and meets
    // block 9 between the parts 8 and 12.
    EXPECT_EQ(find_tabeqt_nb(1), 9 * 16);
}

TEST_F(equipment, ranges_end_with_the_last_block) {
    for (int block = 0; block <= currMaxEqtBloc; ++block) EXPECT_EQ(first_block(find_tabeqt_nb(1)), block);
    EXPECT_EQ(find_tabeqt_nb(1), -1);
    const int last = currMaxEqtBloc * entries_per_block;
    free_tabeqt_nb(last, 1);
    // Two blocks are needed, but what follows the last block counts as taken.
    EXPECT_EQ(find_tabeqt_nb(17), -1);
    EXPECT_EQ(find_tabeqt_nb(16), last);
}

TEST_F(equipment, a_block_that_is_in_use_is_not_given_back) {
    const int range = find_tabeqt_nb(48);
    use(range + 20);
    free_tabeqt_nb(range + 1, 48);  // no beginning of a block
    EXPECT_EQ(find_tabeqt_nb(16), 48);
    // Blocks 0 and 2 come back, while block 1 keeps its used entry 20.
    free_tabeqt_nb(range, 48);
    EXPECT_EQ(find_tabeqt_nb(16), 0);
    EXPECT_EQ(find_tabeqt_nb(16), 32);
}

TEST_F(equipment, both_parts_of_a_range_are_given_back) {
    ASSERT_EQ(find_tabeqt_rg(24, 64, 108), 0);  // blocks 0, 1, 4, 5, 6
    free_tabeqt_rg(0, 24, 64, 108);
    EXPECT_EQ(find_tabeqt_nb(7 * 16), 0);
}

TEST_F(equipment, small_ranges_share_a_block) {
    const auto take = [](int count) {
        const int index = find_tabeqt_nb_in_used_bloc(count);
        // Filled at once, since the next search looks for entries of -1.
        for (int i = 0; i < count; ++i) use(index + i);
        return index;
    };
    EXPECT_EQ(take(8), 0);
    EXPECT_EQ(take(4), 8);
    EXPECT_EQ(take(8), 16);
    // Block 0 had 16 - 8 - 4 = 4 entries left, too few for the 8 before but enough now.
    EXPECT_EQ(take(4), 12);
    EXPECT_EQ(take(16), 32);
}

TEST_F(equipment, a_range_of_impossible_size_is_a_fault) {
    fault what;
    EXPECT_FALSE(run_guarded([] { find_tabeqt_nb(0); }, what));
    EXPECT_FALSE(run_guarded([] { find_tabeqt_nb(513); }, what));
    // The start must end before the second part begins, and 64 is not below 64.
    EXPECT_FALSE(run_guarded([] { find_tabeqt_rg(64, 64, 70); }, what));
    EXPECT_FALSE(run_guarded([] { find_tabeqt_rg(8, 70, 64); }, what));
}

TEST_F(equipment, the_lowest_free_number_comes_first) {
    EXPECT_EQ(find_terminal_neqt(), 1);
    EXPECT_EQ(find_terminal_neqt(), 2);
    EXPECT_EQ(find_terminal_neqt(), 3);
    EXPECT_EQ(tabneph[2], &term_resu);
    release_neqt(2);
    EXPECT_EQ(find_terminal_neqt(), 2);
    EXPECT_EQ(find_terminal_neqt(), 4);
    EXPECT_EQ(find_neqt_free(first_phantom_neqt(), last_phantom_neqt()), currMaxEqt + 2);
    // A search from 3 replaces the remembered run from 1, so the next one walks over 1 to 4 again
    // and still finds 5.
    EXPECT_EQ(find_neqt_free(3, 4), -1);
    EXPECT_EQ(find_terminal_neqt(), 5);

    systemOption[option_large_equipment_capacity] = 50;
    EXPECT_EQ(find_terminal_neqt(), 200);
    // 4 * 20001 = 80004 lies above the highest start of 80000, so the search begins at 1 again.
    systemOption[option_large_equipment_capacity] = 20001;
    EXPECT_EQ(find_terminal_neqt(), 6);
}

TEST_F(equipment, links_and_accesses_run_out) {
    for (int link = 0; link <= currMaxJQLink; ++link) EXPECT_EQ(find_tabjq_bloc(), link);
    EXPECT_EQ(find_tabjq_bloc(), -1);
    for (const int link : {7, 5}) tab_jq_libre[link] = true;
    for (const int link : {5, 7, -1}) EXPECT_EQ(find_tabjq_bloc(), link);
    for (int access = 0; access < 1678; ++access) EXPECT_EQ(find_itspyd_free(), access);
    EXPECT_EQ(find_itspyd_free(), -1);
}

TEST(jq_positions, have_three_time_slots) {
    const struct {
        int position, first, second, signalling;
    } cases[] = {{0, 120, 124, 4}, {1, 8, 12, 20}, {2, 24, 28, 36}, {8, 121, 125, 5}, {9, 9, 13, 21}};
    for (const auto &c : cases) {
        EXPECT_EQ(get_itb1_jq(c.position), c.first);
        EXPECT_EQ(get_itb2_jq(c.position), c.second);
        EXPECT_EQ(get_itb3_jq(c.position), c.signalling);
    }
    // The signalling slots here fit 16 * (position % 8) + 4 + position / 8, which for 31 is 112 +
    // 4 + 3.
    EXPECT_EQ(get_itb3_jq(31), 119);
}
