// Builds the boards of KRV3 racks in the equipment model, from the values that they are configured with.
#pragma once

#include "hardware/board_config.h"

struct hardconf_table;

// Builds a board at an empty position. True when it stands there, and for a type that makes no coupler.
//
// A board that cannot be had leaves the position empty, or, if it stands there for the most part, as far as
// it was built. What it took stays taken, and `error` says why. With true, `error` may name a setting that
// the board was built without; that is no failure.
bool create_krv3_board(const board_config &board, creation_error &error);

// A board as its row configures it, but for the types of its accesses, which have rows of their own.
board_config configuration_of(const hardconf_table &row);

// An access of a hybrid link on a board that has none yet at this terminal.
bool init_acces_hybride(int crystal, int coupler, int access, int channels, creation_error &error);

// Boards that the serial ports ask for.
inline bool SPB_board_pres, UQ2_pres, UVRA_pres;
