// What call distribution knows of a station that takes part in it.
#pragma once

#include <algorithm>
#include <bitset>
#include <cstdint>

#include "base/remanent_table.h"
#include "terminals/key_record.h"

// The distributed call on a key: its state, and the pilot or number for which it came. This is none.
constexpr auto no_distributed_call = static_cast<std::int32_t>(0x8FFF0003);

struct saved_key {
    std::uint8_t status;  // its type; 0: none is saved
    typ_keyinfo record;
};

struct typ_spe_ag {
    std::bitset<150> att_pg_bitmap;           // processing groups to which it is attached
    remanent_table<std::int32_t> multikeys;   // by key, of an agent with several lines
    bounded_array<saved_key, 1, 8> key_save;  // what the set had where an agent at work has keys of his own
};

// Gives an agent the table of the calls on each key. False when memory is exhausted.
inline bool ACD_Alloc_MultiKeys(typ_spe_ag *agent, int keys) {
    if (!agent->multikeys.allocate(1, keys)) return false;
    std::fill(agent->multikeys.begin(), agent->multikeys.end(), no_distributed_call);
    return true;
}
