// Couplers that stand for terminals which sit elsewhere.
//
// A ZVQ board of a media gateway carries BRA accesses, digital sets and analog lines together. The model
// gives each kind a virtual coupler of its own at another position of the rack; here a terminal of the board
// and the same terminal on its virtual coupler are told from each other.
//
// The digital sets of IP phones hang on fictive boards in the hybrid crystal.
#pragma once

#include "hardware/board_types.h"

// Positions of a media-gateway rack from here on hold virtual couplers.
constexpr int first_virtual_position = 9;

enum zvq_terminals { zvq_bra, zvq_jq, zvq_z };  // terminals 0 to 31, 32 to 63 and 64 to 95 of the board

// The virtual boards of a ZVQ board, by kind of terminal; 0 where it has none.
struct ZVQ_board {
    t_cmip_board board;
    t_cmip_board virtual_boards[3];
};
inline constexpr ZVQ_board ZVQ_boards[] = {
    {649, {639, 633, 635}}, {650, {639, 632, 636}}, {651, {638, 632, 635}},
    {652, {0, 633, 635}},   {653, {0, 632, 636}},   {654, {0, 632, 635}},
};

constexpr bool is_ZVQ_board(t_cmip_board board) { return board == 644 || (board >= 649 && board <= 654); }
