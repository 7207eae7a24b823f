/*
 * Shares out one array, physical_gunner, among the boards: a board gets a run of adjacent entries,
 * and tab_idx_gun holds where it starts. An entry is free, taken without a gunner, or holds a
 * gunner number. A run must be allocated before create_physical_gunner_lap can write to it. Its
 * length is stored nowhere but worked out from the board's types in varcpl_rout, so these must not
 * change while the run exists.
 */
#include "trunks/physical_gunners.h"

#include <algorithm>

#include "base/trace.h"
#include "hardware/board_types.h"
#include "hardware/equipment.h"
#include "hardware/rack.h"

namespace {

// Entries below are taken: a search may begin here.
int first_maybe_free;

// The range check comes first because it guards the indexing after it.
bool has_run(int crystal, int coupler) {
    return params_ok(crystal, coupler) && tab_idx_gun[crystal][coupler] != no_gunner_run;
}

// The kind is a parameter because an allocation is told it by its caller, while later calls take
// type_cpl from the rack. Both must give the same count, or a run would be freed in another length
// than it was taken.
int terminals_of(int crystal, int coupler, int kind) {
    return x25_board_nb_term(kind, varcpl_rout[crystal][coupler].cpl_type);
}

// Null when the board has no such terminal.
std::int16_t *entry_of(int crystal, int coupler, int terminal) {
    if (!has_run(crystal, coupler)) return nullptr;
    const int terminals = terminals_of(crystal, coupler, varcpl_rout[crystal][coupler].type_cpl);
    return terminal >= 0 && terminal < terminals ? &physical_gunner[tab_idx_gun[crystal][coupler] + terminal]
                                                 : nullptr;
}

}  // namespace

bool params_ok(int crystal, int coupler) {
    return tab_idx_gun.contains(crystal) && gunner_runs::contains(coupler);
}

void fill_empty_physical_gunner() {
    std::fill(physical_gunner.begin(), physical_gunner.end(), gunner_entry_free);
    for (gunner_runs &runs : tab_idx_gun) std::fill(runs.begin(), runs.end(), no_gunner_run);
    first_maybe_free = 0;
}

bool alloc_physical_gunner_board(int crystal, int coupler, int kind) {
    if (!params_ok(crystal, coupler) || tab_idx_gun[crystal][coupler] != no_gunner_run) {
        Trace("-- alloc_physical_gunner_board Pb : %d-%d Adresse deja allouee", crystal, coupler);
        return false;
    }
    const int terminals = terminals_of(crystal, coupler, kind);
    // Success without a run: later lookups for this board find no entry and answer no_gunner.
    if (terminals == 0) return true;
    // The last entry is in no run.
    std::int16_t *const begin = physical_gunner.begin(), *const end = physical_gunner.end() - 1;
    std::int16_t *const free = std::find(begin + first_maybe_free, end, gunner_entry_free);
    // Kept even when the search below fails, since the entries before it are taken in either case.
    first_maybe_free = static_cast<int>(free - begin);
    // Gaps that are too short are passed over. With 8 and 9 free, 10 to 13 taken and the rest
    // free, a board of 4 terminals gets 14 to 17, and first_maybe_free stays 8.
    std::int16_t *const run = std::search_n(free, end, terminals, gunner_entry_free);
    if (run == end) return false;
    tab_idx_gun[crystal][coupler] = static_cast<std::uint16_t>(run - begin);
    // From here on the entries no longer count as free, which keeps the next search off them.
    std::fill_n(run, terminals, no_gunner);
    Trace("-- alloc_physical_gunner_board cr-cpl-term = %d-%d-%d", crystal, coupler, terminals);
    return true;
}

void free_physical_gunner_board(int crystal, int coupler) {
    if (!params_ok(crystal, coupler)) return;
    std::uint16_t &run = tab_idx_gun[crystal][coupler];
    if (run == no_gunner_run) return;
    const int terminals = terminals_of(crystal, coupler, varcpl_rout[crystal][coupler].type_cpl);
    for (int i = 0; i < terminals; ++i) physical_gunner[run + i] = gunner_entry_free;
    // The freed run may lie before the place where searches begin: with 14 there and a run at 8,
    // it goes back to 8.
    first_maybe_free = std::min<int>(first_maybe_free, run);
    run = no_gunner_run;
}

bool create_physical_gunner_lap(int crystal, int coupler, int terminal, int gunner) {
    Trace("-- create_physical_gunner_lap cr-cpl-term = %d-%d-%d lap %d", crystal, coupler, terminal, gunner);
    if (has_run(crystal, coupler)) Trace("-- create_physical_gunner_lap params_ok");
    std::int16_t *entry = entry_of(crystal, coupler, terminal);
    // Outside the hybrid crystal a gunner has to be deleted before its terminal can get another.
    const bool written = entry != nullptr && (*entry == no_gunner || crystal == num_crystal_hybrid);
    if (written) *entry = static_cast<std::int16_t>(gunner);
    Trace("-- create_physical_gunner_lap return result = %d", written);
    return written;
}

bool delete_physical_gunner_lap(int crystal, int coupler, int terminal) {
    std::int16_t *entry = entry_of(crystal, coupler, terminal);
    // Set to no_gunner and not to free, because the entry still belongs to the board's run.
    if (entry != nullptr) *entry = no_gunner;
    return entry != nullptr;
}

int get_lap(int crystal, int coupler, int terminal) {
    const std::int16_t *entry = entry_of(crystal, coupler, terminal);
    return entry == nullptr || *entry == gunner_entry_free ? no_gunner : *entry;
}

int recup_nulog_tireur_physique_from_adr(int crystal, int coupler, int terminal) {
    constexpr int last_terminal = 31;
    return terminal > last_terminal ? no_gunner : get_lap(crystal, coupler, terminal);
}
