/*
 * Keeps the loaded time zones in slots and schedules their next changes of local time. After a
 * reset, zones are loaded into free slots, and then updates computed from them go into free
 * entries of mtz_update_tab. A zone has at most two kinds of update, summer time and midnight,
 * hence 2 * 85 = 170 usable entries and a spare one.
 */
#include "iptel/domains/managed_time_zones.h"

#include <algorithm>

#include "features/calendar/time_zones.h"
#include "iptel/ip_domains.h"

void reset_managed_zones() {
    managed_timezone_tab = {};
    mtz_update_tab = {};
    nb_of_updates_stored = 0;
    if (getSystemTimeZoneName(&system_time_zone_name) != 0) system_time_zone_name = "UTC";
}

bool load_managed_zone(int slot, const std::string &name) {
    state_light *&zone = managed_timezone_tab[slot];
    zone = newtel<state_light>();
    if (zone != nullptr) loadTzLight(name.c_str(), zone);
    return zone != nullptr;
}

int findUsedIndex(std::string_view name) {
    for (int slot = 0; slot < max_time_zones; ++slot)
        if (managed_timezone_tab[slot] != nullptr && managed_timezone_tab[slot]->name == name) return slot;
    return -1;
}

int findFirstFreeId() {
    return static_cast<int>(std::ranges::find(managed_timezone_tab, nullptr) - managed_timezone_tab.begin());
}

// The spare domain is left out. Domains without a row keep slot 0 and so count as users of the
// system's zone.
bool onlyUsedByOneDomain(int slot) {
    return std::ranges::count(dom_ip_tab.begin(), &dom_ip_tab[spare_ip_domain], slot,
                              &t_ip_domain::time_zone) < 2;
}

// The search stops before the spare entry, so a full table yields index 170.
int getFreeUpdateIndex() {
    return static_cast<int>(std::find(mtz_update_tab.begin(), mtz_update_tab.end() - 1, nullptr) -
                            mtz_update_tab.begin());
}

bool alreay_in_mtz_tab(int zone_slot, bool summer_time) {
    return std::any_of(mtz_update_tab.begin(), mtz_update_tab.end() - 1, [=](const MTZUpdate *update) {
        return update != nullptr && update->TZIndex == zone_slot && update->isDST == summer_time;
    });
}

bool addUpdateForIndex(int update_index, int zone_slot, bool summer_time) {
    const state_light *zone = managed_timezone_tab[zone_slot];
    MTZUpdate next{summer_time && !alreay_in_mtz_tab(zone_slot, true), static_cast<std::int16_t>(zone_slot),
                   0};
    if (next.isDST)
        next.updateTime = getTimeZoneNextDST(zone);
    else if (!alreay_in_mtz_tab(zone_slot, false))
        next.updateTime = std::time(nullptr) + getTZNextMidnightOffset(zone);
    // The time is still 0 when both updates are known already or no change of summer time lies
    // ahead; there is nothing to store, which is no failure.
    if (next.updateTime == 0) return true;

    MTZUpdate *&stored = mtz_update_tab[update_index];
    stored = newtel<MTZUpdate>();
    if (stored == nullptr) return false;
    *stored = next;
    ++nb_of_updates_stored;
    return true;
}
