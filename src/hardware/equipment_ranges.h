// The ranges of tabeqt in which the terminals of the couplers stand, given out in whole blocks of 16 entries.
// A range lies within 32 blocks that follow each other; the blocks in it that it does not need stay free.
//
// A function answers the first entry, or -1 when there is no room. Asking for less than one entry or for more
// than 512 traps.
#pragma once

#include <cstdint>

#include "hardware/equipment.h"

// Which blocks of a group belong to a range: bit i is block i.
using block_mask = std::uint32_t;

int find_tabeqt_nb(int count, block_mask *mask = nullptr);
// Entries 0 to count - 1 and `first` to `last`.
int find_tabeqt_rg(int count, int first, int last, block_mask *mask = nullptr);
// Less than a block is taken from one that has been given out in part, if any has room.
int find_tabeqt_nb_in_used_bloc(int count, block_mask *mask = nullptr);

// The free_tabeqt functions give back the blocks of a range whose entries are all empty. A range inside a
// block stays taken.
void free_tabeqt_bitmap(int index, block_mask mask);
void free_tabeqt_nb(int index, int count);

void free_all_ranges();

// Empties entries; with `clear` the equipment numbers in them become free too.
void release_resu(int first, int last, bool clear);

// The equipment number of a terminal in a coupler's main range (sub-address 0) or second range (1). -1 when
// the board has no such terminal, even though tabeqt holds that of a neighbour there.
int equipment_in_range(int crystal, int coupler, int sub_address, int terminal);

// Asked by the running exchange.

void free_tabeqt_rg(int index, int count, int first, int last);
