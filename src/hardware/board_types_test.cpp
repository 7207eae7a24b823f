/*
 * Checks the table of board types and the questions that are answered from it. One test writes
 * most columns of the known rows into a text and compares its checksum, so a changed number in
 * them shows without a list of expected values. The others put single types to the functions and
 * compare the answers with fixed ones.
 */
#include "hardware/board_types.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <sstream>
#include <utility>

#include "support/checksum.h"

// Compares the types that exchanges have. A new one stands behind those of its racks, and needs no edit here.
TEST(board_types, keep_their_numbers) {
    // Both ends of a range count: 165 is compared and 166 is not. A row added at a number inside a
    // range changes the checksum, even if that number was free before.
    constexpr std::pair<int, int> known[] = {{0, 165},   {302, 326}, {420, 425},
                                             {450, 462}, {499, 500}, {613, 674}};
    std::ostringstream numbers;
    for (const board_type &each : all_board_types()) {
        const auto has_type = [&](const auto &range) {
            return range.first <= each.type && each.type <= range.second;
        };
        if (std::ranges::none_of(known, has_type)) continue;
        // Traits, daughter boards, `places` and `brings` are not written, so this test does not
        // notice a change to them. `code` becomes an int because a std::uint8_t would print as a
        // character.
        numbers << each.type << ' ' << static_cast<int>(each.home) << ' ' << each.kind << ' '
                << each.cpu_generation << ' ' << each.last_term << ' ' << each.aux1_last << ' '
                << each.aux2_last << ' ' << each.equipments << ' ' << each.range.from << ' ' << each.range.to
                << ' ' << each.accesses << ' ' << each.access_types << ' ' << each.virtual_accesses.first
                << ' ' << each.virtual_accesses.count << ' ' << each.fixed_access << ' ' << each.base_stations
                << ' ' << each.atm_ports << ' ' << each.atm_band_width << ' ' << each.parameters << ' '
                << each.far_end << ' ' << each.circuits << ' ' << int{each.code} << '\n';
    }
    EXPECT_EQ(checksum(numbers.str()), 0x21ddbcffbcc61b7d) << numbers.str();
}

TEST(board_types, the_kind_of_coupler_that_a_board_makes) {
    const struct {
        t_cmip_board type;
        int kind;
    } cases[] = {{0, 6},    {1, 6},    {499, 6},    {645, 36}, {165, 90}, {660, 85}, {9999, no_coupler_kind},
                 {30, 255}, {43, 255}, {9998, 255}, {700, 0},  {-1, 0}};
    for (const auto &[type, kind] : cases) EXPECT_EQ(cmip_krv3_board_type(type), kind) << type;
}

TEST(board_types, accesses) {
    // Type 110 comes three times because its rows depend on the Ethernet setting: 9 accesses with
    // 0, 1 with 1 and none with 2.
    const struct {
        t_cmip_board type;
        int ethernet, real, virtual_ones, transfix;
    } cases[] = {{12, 0, 8, 0, 0},  {102, 0, 9, 4, 1},   {110, 0, 9, 8, 1},   {110, 1, 1, 0, 0},
                 {110, 2, 0, 0, 0}, {111, 5, 252, 0, 0}, {145, 0, 17, 16, 1}, {700, 0, 0, 0, 0}};
    for (const auto &c : cases) {
        EXPECT_EQ(compute_nb_acces(c.type, c.ethernet), c.real) << c.type;
        EXPECT_EQ(compute_nb_virtual_acc(c.type, c.ethernet), c.virtual_ones) << c.type;
        EXPECT_EQ(compute_nb_transfix_acc(c.type, c.ethernet), c.transfix) << c.type;
    }
}

TEST(board_types, terminals) {
    EXPECT_EQ(getMGBoardTermNumber(637), 16);
    EXPECT_EQ(getMGBoardUserTermNumber(637), 16);
    // The two counts differ here: 652 has no terminals by the first and 12 by the second.
    EXPECT_EQ(getMGBoardTermNumber(652), 0);
    EXPECT_EQ(getMGBoardUserTermNumber(652), 12);
    EXPECT_EQ(x25_board_nb_term(2, 639), 4);
    EXPECT_EQ(x25_board_nb_term(63, 646), 1);
    EXPECT_EQ(x25_board_nb_term(6, 499), 0);
    EXPECT_EQ(x25_board_nb_term(7, 0), 0);
}

TEST(board_types, boards_that_go_together) {
    EXPECT_EQ(complementary_board(74), 75);
    EXPECT_EQ(complementary_board(155), 154);
    EXPECT_EQ(complementary_board(40), 9999);
    // Daughter 12 is in the list of isACTKorvuDaughterBoard and 10 in that of
    // isMGKorvuDaughterBoard, so 127 and 630 answer differently. Type 3 takes even the number 99.
    EXPECT_TRUE(OK_daughter_board(127, 12));
    EXPECT_FALSE(OK_daughter_board(127, 10));
    EXPECT_TRUE(OK_daughter_board(630, 10));
    EXPECT_FALSE(OK_daughter_board(668, 10));
    EXPECT_TRUE(OK_daughter_board(3, 99));
    EXPECT_FALSE(cmip_net_board(9999));
}
