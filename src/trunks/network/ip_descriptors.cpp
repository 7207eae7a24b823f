/*
 * Finds the descriptor of a trunk group by a linear search and fills its accesses from the zones
 * of the hybrid crystal.
 */
#include "trunks/network/ip_descriptors.h"

#include <algorithm>

#include "base/trace.h"
#include "hardware/access_zone.h"
#include "hardware/rack.h"
#include "trunks/digital_access.h"

int get_index_Desc(int group) {
    const auto found = std::ranges::find(ktxfIPDesc, group, &ip_descriptor::trunkgrp_id);
    const int index = found == ktxfIPDesc.end() ? -1 : static_cast<int>(found - ktxfIPDesc.begin());
    Trace("get_index_Desc (%d) = %d", group, index);
    return index;
}

// descriptor must be a valid index, as only place is checked: 7 is kept, 8 is ignored.
void set_ktxfIPDesc_tab(int descriptor, int place, int coupler, int position) {
    auto &accesses = ktxfIPDesc[descriptor].accesses;
    if (!accesses.contains(place)) return;
    const acces_zone *zone = zone_of_access(access_at({num_crystal_hybrid, coupler, position}));
    // The -1 pair overwrites what the place held before.
    accesses[place] =
        zone == nullptr ? ip_descriptor::access{-1, -1} : ip_descriptor::access{zone->neqt, zone->lap};
}
