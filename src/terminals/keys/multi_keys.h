// The table in which an agent with several lines has the call on each key of his set. It follows the keys
// when the set changes. A station without agent's data or without keys traps.
#pragma once

#include "acd/agent_data.h"
#include "terminals/ralpost.h"

inline int ACD_Count_Multikeys(const ralpost &record) {
    return record.infotou.highest() - record.infotou.lowest() + 1;
}

// Asked by the running exchange.

// A new table for all keys of the station's set. False when memory is exhausted.
bool ACD_Alloc_MultiKeys(int nulog);

// Copies from the first entry of one table to the first of the other, as far as both and `count` go.
void ACD_Copy_MultiKeys(typ_tab_mult_key *to, const typ_tab_mult_key *from, int count);

// Gives the table other bounds, making it first if need be. The calls that fit stay, in their order. False
// when memory is exhausted; the table is then as it was.
bool ACD_Resize_MultiKeys(int nulog, int first, int last);
