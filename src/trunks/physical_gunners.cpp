#include "trunks/physical_gunners.h"

#include <algorithm>

#include "hardware/board_types.h"
#include "hardware/equipment.h"

namespace {

// Entries below are taken: a search may begin here.
int first_maybe_free;

bool has_place(int crystal, int coupler) {
    return tab_idx_gun.contains(crystal) && gunner_runs::contains(coupler);
}

int terminals_of(int crystal, int coupler, int kind) {
    return x25_board_nb_term(kind, varcpl_rout[crystal][coupler].cpl_type);
}

}  // namespace

void fill_empty_physical_gunner() {
    std::fill(physical_gunner.begin(), physical_gunner.end(), gunner_entry_free);
    for (gunner_runs &runs : tab_idx_gun) std::fill(runs.begin(), runs.end(), no_gunner_run);
    first_maybe_free = 0;
}

bool alloc_physical_gunner_board(int crystal, int coupler, int kind) {
    if (!has_place(crystal, coupler) || tab_idx_gun[crystal][coupler] != no_gunner_run) return false;
    const int terminals = terminals_of(crystal, coupler, kind);
    if (terminals == 0) return true;
    std::int16_t *const begin = physical_gunner.begin(), *const end = physical_gunner.end();
    std::int16_t *const free = std::find(begin + first_maybe_free, end, gunner_entry_free);
    first_maybe_free = static_cast<int>(free - begin);
    std::int16_t *const run = std::search_n(free, end, terminals, gunner_entry_free);
    if (run == end) return false;
    tab_idx_gun[crystal][coupler] = static_cast<std::uint16_t>(run - begin);
    std::fill_n(run, terminals, no_gunner);
    return true;
}

void free_physical_gunner_board(int crystal, int coupler) {
    if (!has_place(crystal, coupler)) return;
    std::uint16_t &run = tab_idx_gun[crystal][coupler];
    if (run == no_gunner_run) return;
    const int terminals = terminals_of(crystal, coupler, varcpl_rout[crystal][coupler].type_cpl);
    for (int i = 0; i < terminals; ++i) physical_gunner[run + i] = gunner_entry_free;
    first_maybe_free = std::min<int>(first_maybe_free, run);
    run = no_gunner_run;
}

int get_lap(int crystal, int coupler, int terminal) {
    if (!has_place(crystal, coupler) || tab_idx_gun[crystal][coupler] == no_gunner_run) return no_gunner;
    const int gunner = physical_gunner[tab_idx_gun[crystal][coupler] + terminal];
    return gunner == gunner_entry_free ? no_gunner : gunner;
}
