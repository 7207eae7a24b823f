// Which X.25 gunner (logical access) each terminal of a board is. A board with X.25 terminals has a run of
// entries, one for each of them.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"
#include "check/dimensions.h"

constexpr std::int16_t gunner_entry_free = -1;
constexpr std::int16_t no_gunner = 511;  // the entry belongs to a board and has no gunner yet
constexpr std::uint16_t no_gunner_run = 0xFFFF;

inline auto physical_gunner = all_entries<bounded_array<std::int16_t, 0, 31999>>(gunner_entry_free);
using gunner_runs = bounded_array<std::uint16_t, 0, 27>;
inline auto tab_idx_gun =
    all_entries<bounded_array<gunner_runs, 0, last_crystal>>(all_entries<gunner_runs>(no_gunner_run));

void fill_empty_physical_gunner();

// False when the position has a run already or there is no room for one. A board without X.25 terminals needs
// none.
bool alloc_physical_gunner_board(int crystal, int coupler, int kind);
void free_physical_gunner_board(int crystal, int coupler);

bool params_ok(int crystal, int coupler);  // the position can have a run

// Gives a terminal its gunner. False when the board has no such terminal, or that has one already; in the
// hybrid crystal the new gunner replaces it.
bool create_physical_gunner_lap(int crystal, int coupler, int terminal, int gunner);

// Asked by the running exchange.

bool delete_physical_gunner_lap(int crystal, int coupler, int terminal);  // true when it has none now

// The gunner of a terminal, no_gunner when it has none.
int get_lap(int crystal, int coupler, int terminal);
int recup_nulog_tireur_physique_from_adr(int crystal, int coupler, int terminal);  // terminals 0 to 31 only
