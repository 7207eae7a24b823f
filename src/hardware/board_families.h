// What kinds of boards there are. A board is declared by its type, a number of the management's; the
// equipment model knows the coarser kind of coupler that the board makes of its position.
#pragma once

#include "base/is_one_of.h"

using t_cmip_board = short;

constexpr bool is_KORVUA_board(t_cmip_board type) { return is_one_of(type, {127, 162}); }
constexpr bool is_KORVUB_board(t_cmip_board type) { return is_one_of(type, {128, 163}); }

constexpr int no_coupler_kind = 255;  // the board occupies a position and makes no coupler

// The kind of coupler that a board makes, 0 for what is no board of a KRV3 rack.
int cmip_krv3_board_type(t_cmip_board type);
