// Who is a member of a hunt group, as the running exchange changes it. Positions count from 1. Adding to a
// group that has all its 40 members traps, and changes nothing.
#pragma once

#include <cstdint>

#include "attendant/hunt_groups.h"

// The first active one of `count` positions from `first` on; `first` when there is none.
int deftete(int first, int count, const typgpbx &group);

// Allocates p_netsetpbx. A failure is reported with `caller`.
bool create_tabnetset(int caller);
// Only these two change its entries. The first takes a free one, for a number that none holds.
void fill_netset(std::int16_t entry, const gpbx_network &member);
void init_empty_netsetpbx(std::int16_t entry);

// Gives the entry that holds the number, -1 when none does. False when there is no table.
bool find_nulog_netset(const char *number, std::int16_t *entry);
// Gives a free entry for the number, -1 when the table is full; creates the table when it is missing. False
// with the entry that holds the number already, and with -1 when the table cannot be had.
bool find_idx_netset(std::int16_t *entry, const char *number, int caller);

// Asked by the running exchange.

// The station takes the position behind the last in the group that it claims; nothing when it claims none.
// One without equipment is never active.
void affect_in_pbx(int nulog, bool active);
// The same for an entry of p_netsetpbx. It counts in `nb_active` whether it is active or not.
void affect_net_in_pbx(int entry, int group, bool active);

// The member leaves a plain group and those behind it move up; a reception group stays as it is.
void desaffect_in_pbx(int nulog);
void desaffect_net_in_pbx(int entry, int group);

// Whether the number is that of a local station that may become an agent of a reception group. The station is
// given even when it may not.
bool ok_acd_mcdu(const char *number, std::int16_t *nulog, bool allow_analog);

void autrtete(typgpbx *group);  // hunting starts at the first active position

// Erases, on both sides, the requests to be called back that reachable stations have left on the group.
void ote_rasgo(int group);
