// The bus between the couplers of the hybrid crystal: which hybrid accesses its positions carry.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

inline bounded_array<bounded_array<std::int16_t, 0, 31>, 0, 27> tabhybridbus;  // [coupler][place]

// Makes the board that carries hybrid accesses at a position of the hybrid crystal. A failure is reported.
bool ok_create_one_hybrid_board(int crystal, int coupler);

// Step: with X.25, empties tabhybridbus and makes the board at position 0 of the hybrid crystal if that is
// empty. Needs the racks and the boards.
void inihybrbus_condition();
