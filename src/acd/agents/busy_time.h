// How long operators are busy, by medium, and how the lengths of their busy periods are spread.
#pragma once

#include <cstdint>

#include "acd/agent_data.h"
#include "base/kernel.h"

inline std::uint32_t ACD_GetCurrentTime() { return static_cast<std::uint32_t>(kernelTimeL()); }
inline std::uint32_t ACD_GetCurrentTime1ms() { return kernelTime(); }

// The length of the period that runs, 0 when none does. The second adds it to the current slot too.
int ACD_GetBusyTime(const typ_AGFwt *record);
int ACD_UpdateBusyTime(typ_AGFwt *record);
void ACD_UpdateBusyNbCall(typ_AGFwt *record);

// Counts the accumulated time in its slice; counts one measure in a slice. When a count would reach 65535 all
// become percentages instead.
void ACD_UpdateBusyTimeRepartitionTab(typ_AGFwt *record);
void ACD_InitBusyTimeRepartitionTab(typ_AGFwt *record, int slice);

// Charges the time up to now, after the operator's calling state has changed.
void ACD_ACRBusyAgentTime(int nulog);
// Ends the periods of all media but the current one.
void ACD_ACRUpdateAfterTypCallTransition(int nulog);
// Closes the measures of all media. One shorter than 16 is dropped.
void ACD_ACRUpdateNbCallForAllTypeCall(int nulog);

// Asked by the running exchange.

// Each starts one table of all his records anew. The first two do so with their thresholds in pt_tab_FsbWait.
void ACD_Init_AG_TableBusy(int nulog);
void ACD_Init_AG_TableReleaseCall(int nulog);
void ACD_Init_AG_TablePriorityCall(int nulog);
void ACD_Init_AG_TableRepartition(int nulog);
// All four, for who enters a group; nothing for -1 and for a group of networked distribution.
void ACD_Init_AG_TableFWT(int pg, int nulog);
