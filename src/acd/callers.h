// What call distribution keeps with the equipment on which a call comes in. Every trunk has both records from
// its creation on; the handling of calls fills them.
#pragma once

#include <cstdint>

#include "acd/skill_call.h"
#include "base/remanent_table.h"
#include "hardware/equipment.h"

// Where a call stands in its distribution. Further phases are named by their sets in
// distribution/call_queues.cpp.
enum call_phase : std::uint8_t { not_distributed = 9, on_synchronised_guide = 51, on_guide = 52 };

// What a call, or the work of an agent, is. The other values up to 12 have no name.
enum call_medium : std::uint8_t {
    medium_voice = 0,
    medium_email = 1,
    medium_fax = 3,
    medium_campaign = 5,
    medium_chat = 7,
    medium_callback_ip = 10,
    medium_callback_audio = 11,
    medium_cobrowsing = 12,
};

// One of the six steps of guides that a waiting call hears, as far as it differs from the pilot's rule.
struct call_guide_step {
    std::int32_t specific;  // not 0: the step is the call's own, and that of the rule does not count
    std::int16_t wtd;       // waiting-time descriptor, -1 none
    bool cut;               // an agent who becomes free may cut the guide
};

// The `caller` of a zone in tabneph: its dynamic block.
struct acd_caller {
    std::uint8_t phase = not_distributed;
    std::uint8_t medium = medium_voice;
    std::int16_t pilot = 0;

    // Where it waits.
    std::int16_t rg = 0;
    bool priority = false;        // in the priority queue of that group
    std::int32_t rg_next = 0;     // the call behind it there
    std::int32_t pilot_next = 0;  // and in the queue of the pilot

    // What it hears.
    std::uint8_t guide_step = 0;   // 1 to 6
    std::int16_t repetitions = 0;  // of that step
    bounded_array<call_guide_step, 1, 6> steps{};

    // Routing by skills.
    bounded_array<std::int16_t, 0, 19> rg_table{};  // the groups that it may try
    std::uint8_t rg_index = 0;                      // and the one that it tries now
    std::uint8_t remote_result = 0;                 // whether the agent of another node can take it
    DynamicAgentGroup agents;                       // who may take it
    call_profiles profiles;
};

// The record of an equipment; null when it has none, or the number is no equipment.
inline acd_caller *caller_of(int neqt) {
    const terminaison *zone = record_at(tabneph, neqt);
    return zone == nullptr ? nullptr : zone->caller;
}

// A call of networked distribution on a trunk.
struct ccdn_caller {
    std::int16_t ccdn = 0;       // entry of pt_tab_ccdn
    bool is_ccdn_call = false;   // the trunk carries such a call
    bool in_list = false;        // it waits in the queue of the entry
    std::int32_t NextNeqt = -1;  // the call behind it there, -1 none
};
