// The time zones that IP domains lie in, and when the local time of each changes next. A domain names its
// zone by the slot in managed_timezone_tab.
#pragma once

#include <cstdint>
#include <ctime>
#include <string>
#include <string_view>

#include "base/remanent_table.h"

struct state_light;

constexpr int max_time_zones = 85;
constexpr int system_zone_slot = 0;
inline bounded_array<state_light *, 0, max_time_zones - 1> managed_timezone_tab;  // null: free
inline std::string system_time_zone_name;

// The name of the zone that the database stores as `id`; 0 is the system's own. False, and the name as it
// was, for an id that is none.
bool convertTimezoneName(int id, std::string &name);

// Forgets all zones and updates, and learns system_time_zone_name.
void reset_managed_zones();

// Puts a zone into a slot; false without memory. One whose file cannot be read keeps its name and is like
// UTC.
bool load_managed_zone(int slot, const std::string &name);

int findUsedIndex(std::string_view name);  // the slot of a zone, -1 when it has none
int findFirstFreeId();                     // max_time_zones when no slot is free

struct MTZUpdate {
    bool isDST;            // the change to or from summer time; else midnight
    std::int16_t TZIndex;  // slot of the zone
    std::time_t updateTime;
};
inline bounded_array<MTZUpdate *, 0, 2 * max_time_zones> mtz_update_tab;  // null: free
inline int nb_of_updates_stored;

int getFreeUpdateIndex();  // the last entry, a spare one, when all before it are used
bool alreay_in_mtz_tab(int zone_slot, bool summer_time);

// Stores the zone's next change of summer time, if that is asked for and not yet known, else its next
// midnight, if that is not yet known. False only when memory is exhausted.
bool addUpdateForIndex(int update_index, int zone_slot, bool summer_time);

// Asked by the running exchange.
bool onlyUsedByOneDomain(int slot);  // or by none
