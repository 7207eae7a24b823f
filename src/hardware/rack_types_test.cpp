/*
 * Checks the geometry of the racks against worked values, mostly at the edges where a rule
 * changes. Racks and boards appear as plain type numbers, and the expected values include -1 for a
 * place that does not exist and 255 for a rack type without positions.
 */
#include "hardware/rack_types.h"

#include <gtest/gtest.h>

TEST(rack_types, places_of_the_circuits_in_older_racks) {
    // Type 11 appears twice at position 7 because the number of circuits moves the beginning there
    // from 104 to 108.
    const struct {
        RackType rack;
        int position, circuits, first;
    } cases[] = {{11, 7, 8, 104},  {11, 7, 16, 108}, {12, 9, 4, 116},  {14, 9, 8, 160},
                 {14, 13, 4, 248}, {3, 7, 8, 112},   {9, 18, 16, 224}, {10, 23, 4, 252},
                 {25, 14, 1, 6},   {26, 16, 2, 114}, {26, 22, 2, -1},  {0, 1, 8, -1}};
    // The plus sign turns the 8-bit type into an int, which would otherwise be printed as a
    // character.
    for (const auto &c : cases)
        EXPECT_EQ(compute_neq_deb(c.rack, c.position, c.circuits), c.first) << +c.rack << ' ' << c.position;

    EXPECT_EQ(compute_max_nb_cct(9, 11), 8);
    EXPECT_EQ(compute_max_nb_cct(9, 19), 4);  // as in the next rack
    EXPECT_EQ(compute_max_nb_cct(25, 13), 32);
    EXPECT_EQ(compute_max_nb_cct(26, 22), -1);
    EXPECT_EQ(compute_max_nb_cct(3, 1), -1);
}

TEST(rack_types, circuits_of_boards_in_older_racks) {
    // Board 313 has 16 circuits and shows the full loss; 310 at position 7 and 312 at position 13
    // keep their 8. The unknown board 999 has 0.
    const struct {
        RackType rack;
        t_cmip_board board;
        int position, circuits;
    } cases[] = {{3, 313, 7, 16},  {11, 313, 7, 15}, {15, 313, 7, 13}, {16, 303, 11, 1},
                 {11, 310, 10, 7}, {17, 313, 7, 13}, {13, 302, 7, 7},  {13, 310, 7, 8},
                 {13, 302, 13, 6}, {13, 312, 13, 8}, {3, 999, 0, 0}};
    for (const auto &c : cases)
        EXPECT_EQ(compute_nb_cct(c.rack, c.board, c.position), c.circuits) << +c.rack << ' ' << c.board;
}

TEST(rack_types, where_boards_may_stand) {
    EXPECT_FALSE(isgood_atm_pos(90, 0, 6));
    EXPECT_TRUE(isgood_atm_pos(90, 0, 8));
    EXPECT_FALSE(isgood_atm_pos(85, 0, 8));
    EXPECT_TRUE(isgood_atm_pos(91, 0, 8));
    EXPECT_FALSE(isgood_atm_pos(85, 1, 5));
    EXPECT_TRUE(isgood_atm_pos(90, 2, 5));
    EXPECT_FALSE(isgood_atm_pos(90, 2, 20));
    EXPECT_FALSE(isgood_atm_pos(90, 3, 1));

    // Boards 302 and 310 differ at position 8 of type 12 and 13 only through the class of the
    // board, so both kinds are needed here.
    EXPECT_TRUE(right_k7080_pos(14, 302, 12));
    EXPECT_FALSE(right_k7080_pos(13, 302, 12));
    EXPECT_FALSE(right_k7080_pos(13, 302, 2));
    EXPECT_TRUE(right_k7080_pos(12, 302, 2));
    EXPECT_FALSE(right_k7080_pos(12, 302, 7));
    EXPECT_TRUE(right_k7080_pos(12, 310, 8));
    EXPECT_FALSE(right_k7080_pos(12, 310, 9));
    EXPECT_TRUE(right_k7080_pos(11, 309, 6));
    EXPECT_FALSE(right_k7080_pos(11, 310, 6));
    EXPECT_FALSE(right_k7080_pos(11, 302, 12));

    // Types 4 and 27 both end at 0, but only 27 is a known rack and begins at 0.
    const struct {
        RackType rack;
        int first, last;
    } racks[] = {{0, 0, 9},   {2, 0, 27}, {4, 255, 0}, {8, 0, 51},
                 {12, 0, 11}, {27, 0, 0}, {31, 0, 3},  {36, 0, 7}};
    for (const auto &c : racks) {
        EXPECT_EQ(compute_min_pos(c.rack), c.first) << +c.rack;
        EXPECT_EQ(compute_max_pos(c.rack), c.last) << +c.rack;
    }
}
