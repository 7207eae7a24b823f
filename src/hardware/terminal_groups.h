// What the place of a terminal says of it: the board of an older rack that has it, and whether its board
// detects the calling line.
#pragma once

#include "hardware/carried_racks.h"

// How a board detects the calling line; 0 when it does not, or is not there.
int clip_active_on_board(int crystal, int coupler);
int clip_on_board(int neqt);

// Asked by the running exchange.

// A terminal behind a container. Each board of the carried rack has a group of the container's terminals.
struct terminal_group {
    int crystal = 0, coupler = 0;    // of the container
    int type = carried_board::none;  // code of the board
    int group = 0;                   // position of the board
    int rank = 0;                    // of the terminal on it; 0 in racks whose groups are fixed
};
terminal_group autorisation(int neqt);
int clip_active_on_board(int neqt);  // 0 too while the board has suspended it
