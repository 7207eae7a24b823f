#include "hardware/equipment_numbers.h"

#include <cstring>

#include "check/node_descriptor.h"
#include "check/system_options.h"

namespace {

int lowest_neqt() {
    constexpr int highest_start = 80000;
    const int option = systemOption[option_large_equipment_capacity];
    return option >= 2 && 4 * option <= highest_start ? 4 * option : 1;
}

// Numbers from `first` to `end` - 1 are taken, so that a search from `first` on may begin behind them. There
// is one such run for the terminals and one for the phantoms. It is forgotten when it no longer holds.
struct taken_run {
    int first = 0, end = 0;
};
taken_run taken_runs[2];

taken_run &run_of(int neqt) { return taken_runs[neqt > currMaxEqt ? 1 : 0]; }

}  // namespace

int find_neqt_free(int start, int last) {
    if (start == 0) start = lowest_neqt();
    taken_run &run = run_of(start);
    if (run.first != start || !tabneph.contains(run.end - 1) || tabneph[run.end - 1] == nullptr)
        run = {start, start};
    while (run.end <= last && tabneph[run.end] != nullptr) ++run.end;
    if (run.end > last) return -1;
    tabneph[run.end] = &term_resu;
    return run.end++;
}

void release_neqt(int neqt) {
    tabneph[neqt] = nullptr;
    taken_run &run = run_of(neqt);
    if (neqt >= run.first && neqt < run.end) run.end = neqt;
}

int cpu_phantom_neqt(int kind, int coupler) {
    if (kind != cpl_cpu) return find_neqt_free(first_phantom_neqt(), last_phantom_neqt());
    constexpr int first_coupler_of_second_cpu = 7;
    const bool second = coupler >= first_coupler_of_second_cpu;
    const int own = currMaxEqt + second, other = currMaxEqt + !second;
    if (tabneph[own] != nullptr) return -1;
    if (tabneph[other] != nullptr) data_for_monitel.duplicated_cpu = true;
    return own;
}

void enter_terminal(int neqt, terminaison &terminal) {
    terminal.neqt = neqt;
    tabneph[neqt] = &terminal;
}

// Links are given back by their entry in the table alone, so each search begins at the start. A large
// exchange takes links by the thousand, hence memchr.
int find_tabjq_bloc() {
    bool *const first = tab_jq_libre.begin(), *const end = tab_jq_libre.end();
    void *const free = first == end ? nullptr : std::memchr(first, true, end - first);
    if (free == nullptr) return -1;
    const auto link = static_cast<int>(static_cast<bool *>(free) - first);
    tab_jq_libre[link] = false;
    return link;
}

int find_itspyd_free() {
    for (int access = 0; access <= tab_it_spyd.highest(); ++access) {
        if (tab_it_spyd[access].itspyd_kind != access_free) continue;
        tab_it_spyd[access].itspyd_kind = access_taken;
        return access;
    }
    return -1;
}
