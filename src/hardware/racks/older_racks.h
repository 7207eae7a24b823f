// Boards in racks of the older families. Such a rack is no crystal of its own: a board of a KRV3 rack, its
// container, carries it. Its boards have their circuits in the container's second range.
#pragma once

#include <array>

#include "hardware/board_config.h"

struct older_board {
    int rack, position;
    int neq_deb, nb_cct;  // the first circuit, which some families count by themselves, and how many
    int type;
    std::array<int, 4> daughters;
    int container = nowhere;  // when the caller knows the container's coupler: `rack` is its crystal then
};

// Puts a board into its rack, by the rules of the rack's family. One that does not fit leaves its position
// empty. When the rack has no more circuits of a kind, the board does without them.
bool create_older_board(const older_board &board, creation_error &error);

// Step: reads USCONFIG and puts each board into the carried_rack of its container. Needs the racks and the
// boards.
void ini_usconfig();
