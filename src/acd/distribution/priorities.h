// What a resource group derives from its directions to groups of agents and of voice servers: the range of
// its priorities, and the groups that count for its free wait time. The group must exist.
#pragma once

#include <bitset>

#include "acd/agent_data.h"
#include "acd/resource_groups.h"

// Widens the range to include a priority.
void ACD_ACRGetMinMaxPriorityByRg(int rg, int priority);
// Computes it anew under the rule in force: the whole part of a group's `ksec1` times the direction's
// `prio_up`, at most 127. Nothing for a type in which no call waits.
void ACD_ACRUpdateUpDirPriority(int rg);

// Completes the two lists, of which that of resource groups begins with the group itself, by all groups that
// directions connect with it, the nearest first. Without a waiting room among them both are emptied, and
// the resource groups that were found are added to `without_room`: their lists would end empty too. False
// when memory is exhausted or the group has no lists.
bool initListFWTForMyRgLogNum(int rg, std::bitset<resource_groups> *without_room = nullptr);
// One round of that: the groups from the mark of one list on bring theirs into the other.
bool UpdateListFWTPgPerRg(int rg);
bool UpdateListFWTRgPerPg(int rg, bool *found_waiting_room);
void ACD_RazListFWT(int rg);

// The agent has no records of busy times.
inline void ACD_Init_Table_PtAGFwt(int agent) { agent_data(agent).busy_data = {}; }

// Asked by the running exchange.
inline void ACD_Init_Data_AGFwt(typ_AGFwt *record) { *record = {}; }  // as a new one is
