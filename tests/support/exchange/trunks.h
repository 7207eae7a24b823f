// Trunk groups, accesses and trunks, for the subjects that make some of their own.
#pragma once

#include <functional>

#include "schema/trunks.h"
#include "support/exchange/racks.h"

constexpr int bus_of_link = 0;

// Adds the next group, with its prefix, and answers its number. `accesses` is a group_access_kind.
int add_trunk_group(site &s, int kind, int accesses = 0, int node = 255);
// The row of a digital access. One with a bus is a basic access.
void add_access(site &s, int group, const place &at, int bus = -1, int type = 0);
void add_trunk(site &s, int group, const place &at, int channel,
               const std::function<void(tabjonc_table &)> &columns = {});
// An access with a trunk on each of its first channels but that of the signalling.
void add_primary_access(site &s, int group, const place &at, int last_channel = 31);
// A free place for an access in the hybrid crystal.
place take_hybrid_access(site &s);

// Parts of add_trunks.
void add_special_trunks(site &s);
void add_virtual_accesses(site &s);
void add_network(site &s);
