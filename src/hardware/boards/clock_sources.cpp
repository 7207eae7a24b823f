/*
 * Keeps the clock sources in lists sorted by priority, one for the exchange and one for each
 * crystal. The priority decides which list a source enters; release_tab_cpl_sync tries the
 * exchange's list first and then that of the crystal. The lists have a fixed length, and entries
 * move up or down so that their order is kept.
 */
#include "hardware/boards/clock_sources.h"

#include <algorithm>

#include "base/byte.h"
#include "hardware/board_types.h"
#include "hardware/equipment.h"

namespace {

template <class List>
void enter(List &list, const clock_source_entry &source) {
    const auto place = std::ranges::find_if(
        list, [&](const clock_source_entry &entry) { return entry.priority >= source.priority; });
    // Every entry is preferred to the new one, which is dropped.
    if (place == list.end()) return;
    // Entering 20 into 10, 20, 30 puts it at index 1 and moves the old 20 and 30 back.
    std::move_backward(place, list.end() - 1, list.end());
    *place = source;
}

template <class List>
auto find(List &list, int crystal, int coupler, int access) {
    return std::ranges::find_if(list, [&](const clock_source_entry &entry) {
        return entry.crystal == crystal && entry.coupler == coupler && entry.access == access;
    });
}

template <class List>
bool take_out(List &list, int crystal, int coupler, int access, int &state) {
    const auto place = find(list, crystal, coupler, access);
    if (place == list.end()) return false;
    state = place->state;
    std::move(place + 1, list.end(), place);
    // After the move the last entry would stand twice.
    list.end()[-1] = {};
    return true;
}

}  // namespace

void fill_empty_cpl_sync() {
    tab_cpl_sync = {};
    tab_dom_sync = {};
    sync_phase = {};
}

void ini_tab_cpl_sync(int crystal, int coupler, int priority, int access, int state) {
    if (priority == no_clock_source || varcpl_rout[crystal][coupler].cpl_type == dect_board_without_clock)
        return;
    const clock_source_entry source{byte(crystal), byte(coupler), byte(access), byte(state), byte(priority)};
    if (source.priority < first_own_priority)
        enter(tab_cpl_sync, source);
    else
        enter(tab_dom_sync[crystal], source);
}

int release_tab_cpl_sync(int crystal, int coupler, int access) {
    int state = 0;
    if (!take_out(tab_cpl_sync, crystal, coupler, access, state))
        take_out(tab_dom_sync[crystal], crystal, coupler, access, state);
    return state;
}

const clock_source_entry *find_clock_source(int crystal, int coupler, int access) {
    const auto place = find(tab_cpl_sync, crystal, coupler, access);
    return place == tab_cpl_sync.end() ? nullptr : place;
}
