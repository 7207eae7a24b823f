// Digital sets by their position on a board.
#pragma once

#include "hardware/equipment_numbers.h"

constexpr int jq_positions = 32;

// Time slots of a position's first, second and signalling channel.
constexpr int get_itb1_jq(int position) {
    return position % 8 == 0 ? 120 + position / 8 : 16 * (position % 8) - 8 + position / 8;
}
constexpr int get_itb2_jq(int position) {
    return position % 8 == 0 ? 124 + position / 8 : 16 * (position % 8) - 4 + position / 8;
}
constexpr int get_itb3_jq(int position) { return 16 * (position % 8) + 4 + position / 8; }
