// Options of processing groups, the nodes that remote groups reach, and what management asks before a change.
#pragma once

#include <cstdint>

#include "terminals/station.h"

// A group of local agents with that option; false for any other number.
bool ACD_HeadsetPg(int pg);

int NodeReachableByRemPg(int pg);  // -1 when it reaches none
// Some remote group beside `except_pg`, to which the resource group has a direction, reaches the node. No
// group reaches -1.
bool IsNodeReachableByWR(int node, int rg, int except_pg);

// Asked by the running exchange.
bool ACD_CCOPg(int pg);  // a group of local agents with that option

// Some waiting room that the group serves reaches the node through another remote group.
bool IsNodeReachableTwice(int node, int pg);

// Another operator is presented by that message; `guide` is then his guide, else -1.
bool IsPresGuideDef(int nulog, int mes_gpres, std::int16_t *guide);

bool UserIsIdleMao(int nulog);  // has an equipment, on which no data communication runs

// The key for the next object that management creates; it stays the next until it is set. Both trap while
// there is no common record.
std::int32_t GetUniqueKey();
void SetUniqueKey(std::int32_t key);

bool CheckGhostFeatVaduse(const zdpost_tel &zd);  // a ghost line that uses voice detection
