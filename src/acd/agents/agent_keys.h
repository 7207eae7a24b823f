// The keys by which operators see their groups and pilots, and the events that wake agents and groups.
#pragma once

// Has the calls overflow that wait in a resource group; those of a virtual queue stay.
void ACD_RGBlock(int rg);

// Asked by the running exchange.

// The last key of a function of call distribution, on the two types of set that have such keys; -1 when there
// is none. The key of a pilot must name `value`. That of a group must do so only with `by_group`, and may
// name none.
int rectouc_jq_v2(int station, bool by_group, int function, int value);

// Refreshes the key of a group: on one set; on those of all its agents and supervisors but `station`. `icon`
// is key_active for a closed group, key_inactive, or icon_as_it_is. An agent without such a key has his
// display refreshed.
constexpr int icon_as_it_is = 10;
void ACD_IconGTClose(int station, int pg, int icon, bool is_supervisor);
void ACD_icone_gt_close(int station, int pg, int icon);

// Refreshes the keys of a pilot, in all groups of local agents.
void ACD_icone_rvg_pilote(int pilot);

// On the main CPU, wakes the agent at whom a group starts.
void ACD_WakeUpAgOnPgOpen(int pg);

bool ACD_IsLastAgent(int pg, int agent);  // no other agent of the group is available
