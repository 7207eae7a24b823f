// An assigned operator is shown to distribution, which may then offer him calls, or hidden. Also the tests
// whether groups and directions are open. Groups and pilots must exist unless it is said otherwise.
#pragma once

#include "acd/agents/agent_states.h"
#include "acd/pilots.h"
#include "acd/resource_groups.h"

// Looks for an agent of a group who is free and shown, from the head; when there is none `current` stays. The
// first such agent who works on an e-mail is taken only when there is no other.
bool SetHeadFirstFree(AffAgAnchor *anchor);

// Keeps the group's anchor and its `presence`. Of an agent with several lines `key` must be the line of
// distributed calls, unless `force` is set. Only who is in distribution can be shown, and only when his group
// then has a free agent.
acd_result ACD_ShowAgent(int nulog, bool force, int key);

// True for every operator with one line.
bool ACD_IsMmcduShowed(int nulog);

// The agent at whom a group starts has changed. Tells the virtual resource groups that it serves, in which
// nobody waits, and for whose pilots another node searches in PLTR mode.
void ACD_ComputePLTROnShowAgent(int pg);
bool ACD_AtLeastOnePilotOnPLTRMode(int rg);

inline bool ACD_PgIsReady(int pg) { return !processing_group(pg).man_closed; }
inline bool ACD_PgIsOpen(int pg) { return ACD_PgIsReady(pg) && !processing_group(pg).auto_closed; }
inline bool ACD_RgIsOpen(int rg) { return !resource_group(rg).man_closed && !resource_group(rg).sec_closed; }
inline bool ACD_PiRgIsOpen(const PiRgBox &direction) { return !direction.rg_closed && !direction.dir_closed; }
// Under the rule in force.
inline bool ACD_DirRgPgClose(int sec_dir) {
    const sec_rule_entry *entry = current_sec_entry(sec_dir);
    return entry == nullptr || entry->pg_closed || entry->dir_closed;
}

// Has the state of a pilot told to the nodes that send it calls. Nothing for a pilot without record.
void ACD_SendPilotState(int pilot);

// Asked by the running exchange.

// As SetHeadFirstFree, but among the others, behind `current`; when there is none `current` is nobody.
bool SetHeadNextFree(AffAgAnchor *anchor);

// As SetHeadNextFree, but behind `agent`; himself when there is none.
int GetNextFree(const AffAgAnchor &anchor, int agent);

// Hides him. `force` and `key` are those of ACD_ShowAgent.
acd_result ACD_HideAgent(int nulog, bool force, int key);

// An assigned operator of a group that offers no calls to busy agents; of one that does. False for -1.
bool ACD_HideAutorise(int nulog);
bool ACD_ShowAutorise(int nulog);

inline void ACD_ComputePLTROnHideAgent(int pg) { ACD_ComputePLTROnShowAgent(pg); }

// The first resource group of a type in the directions that are in force for a pilot: an open one behind an
// open direction, or any with `all`. -1 when there is none, and in an emergency.
int ACD_GetVirtualQueue(int pilot, typ_RgTyp type = rg_virtual_queue, bool all = false);
inline int ACD_GetVirtualQueue(int pilot, bool all) {
    return ACD_GetVirtualQueue(pilot, rg_virtual_queue, all);
}
inline int ACD_GetVirtualWaitingRoom(int pilot, bool all = false) {
    return ACD_GetVirtualQueue(pilot, rg_virtual_room, all);
}

// Some resource group of the directions in force for the pilot has a direction to the group.
bool ACD_PgCanAccessPilot(int pg, int pilot);
