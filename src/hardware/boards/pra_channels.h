// Primary-rate boards in special modes. A mute PRA2 board has only speech channels; its signalling time slots
// serve other boards. A PRA7 board has two more signalling channels on its fourth access.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"
#include "hardware/equipment.h"

bool is_pra2_muette(int crystal, int coupler);
bool coupleur_pra7(int crystal, int coupler);
bool PRAss7(int crystal, int coupler);  // signals in SS7

// Wire the channels of a mute PRA2 board and of a PRA7 board; a board in no such mode stays as it is.
void neqt_pra2_mute_affectation(int crystal, int coupler);
void neqt_pra7_affectation(int crystal, int coupler);

// Which board uses each time slot of up to six mute boards.
struct board_place {
    std::uint8_t crystal = nowhere, coupler = nowhere;
    bool operator==(const board_place &) const = default;
};
inline bounded_array<board_place, 0, 5> tab_idx_pra_mute;
inline bounded_array<bounded_array<board_place, 1, 31>, 0, 5> map_pra_mute;

// False when the mute board cannot serve: there are six others, the board has a time slot of it already, or
// the mute board signals in SS7 and the other does not.
bool affecte_tab_ss7(int pra_crystal, int pra_coupler, int time_slot, int crystal, int coupler);
bool clear_idx(int board);
bool clear_it(int board, int time_slot);
