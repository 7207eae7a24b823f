// What call distribution knows of a station that takes part in it. An operator is named by the logical number
// of his station. The states change only through agents/agent_states.h, `shown` through
// agents/agent_visibility.h, the group through agents/assignment.h.
#pragma once

#include <array>
#include <bitset>
#include <cstdint>

#include "acd/boxes.h"
#include "acd/callers.h"
#include "acd/dimensions.h"
#include "base/remanent_table.h"
#include "terminals/key_record.h"
#include "terminals/station.h"

inline bounded_array<std::int16_t, 0, acd_agents - 1> corresp_table;  // an agent's station, -1 none

enum typ_AgStationState : std::uint8_t {
    agent_logged_off,
    agent_in_distribution,
    agent_withdrawn,
    agent_without_group,  // logged on, and serves no group
};

// Call handling has more states, up to 43.
enum typ_AgCallingState : std::uint8_t {
    calling_logged_off = 0,
    calling_unavailable = 1,
    calling_free = 3,
    calling_free_on_main_cpu = 4,
    calling_ringing = 6,  // two states of a distributed call that rings
    calling_ringing_too = 7,
    calling_excluded = 27,  // from routing by skills
    calling_all_ended = 28,
};

// For whom a call is handled: a pilot, an entry of networked distribution, or nobody.
struct typed_ACDLogNum {
    enum number_type { no_number = 0, pilot = 1, ccdn = 2 };

    static constexpr typed_ACDLogNum of(number_type type, int number) {
        return {static_cast<std::uint16_t>((number < 0 ? 0x8000 : 0) | type << 12 | (number & 0x0FFF))};
    }
    constexpr int type() const { return bits >> 12 & 7; }
    constexpr int number() const { return (bits & 0x0FFF) - (bits & 0x8000 ? 0x1000 : 0); }
    bool operator==(const typed_ACDLogNum &) const = default;

    std::uint16_t bits = 0x8FFF;  // the sign, three bits of type, the low twelve bits of the number
};

// The distributed call on a key of an agent with several lines. A new one is no call.
struct key_call {
    typ_AgCallingState calling_state = calling_free;
    typed_ACDLogNum number;
};
struct typ_tab_mult_key : remanent_table<key_call> {
    int count = 0;  // keys in use, from 1
};

struct saved_key {
    std::uint8_t status;  // its type; 0: none is saved
    typ_keyinfo record;
};

// A skill of an agent. The key is the skill.
struct SkillAgBox : Box {
    std::int16_t level = 0;
    std::uint8_t activation = 0;  // 0: not active
};

constexpr int last_medium = 13;
// Busy times are measured for these.
constexpr std::uint8_t measured_media[] = {medium_voice, medium_email, medium_chat, 9, medium_callback_audio};

// What an agent goes on doing until he ends it himself.
enum persistent_state_kind : std::uint8_t {
    persistent_none,
    persistent_wrapup,
    persistent_email,
    persistent_campaign,
    persistent_chat,
    persistent_callback,
};
struct persistent_state {
    std::uint8_t state = 0;
    bool active = false;
    std::int32_t value = 0;
};
constexpr std::uint8_t email_pending = 1, email_interrupted = 2;  // `state` of persistent_email

// How long an agent is busy with the calls of one medium. Times are those of ACD_GetCurrentTime.
struct typ_AGFwt {
    static constexpr int slots = 10;  // of the window over which is measured
    struct slot {
        std::uint16_t time = 0;
        std::uint8_t calls = 0;
    };
    struct busy_table {
        bounded_array<slot, 0, slots - 1> entries{};
        std::uint8_t current = 0;
        std::int32_t extra = 0;
    } busy;
    struct release_table {
        bounded_array<slot, 0, slots - 1> entries{};
        std::uint8_t current = 0;
        std::array<std::int32_t, 2> values{};
        std::array<std::uint8_t, slots> flags{};
    } release;
    struct priority_table {
        std::array<std::array<std::uint8_t, slots>, slots> entries{};
        std::uint8_t current = 0;
        std::array<std::uint16_t, slots> counters{};
    } priority;
    std::uint32_t busy_start = 0;        // of the period that runs; 0: none does
    std::uint32_t busy_accumulated = 0;  // since the last measure was closed
    // Measures by their length, in slices of a quarter of the reference time.
    struct repartition_table {
        std::uint32_t reference_time = 60;
        bounded_array<std::uint16_t, 0, 7> slices{};
    } repartition;
};

// The part of a voice server, for call handling.
struct typ_spe_ivr {
    std::array<std::uint8_t, 2> bytes;
};

constexpr std::int16_t pending_leave = -2;  // `pending_pg` of who is to leave his group
constexpr std::uint8_t no_line_key = 0xFF;

// Numbers are -1 where there is none.
struct typ_spe_ag {
    typ_AgStationState station_state = agent_logged_off;
    typ_AgCallingState calling_state = calling_logged_off;
    bool shown = false;               // to distribution
    std::int16_t superv_lognum = -1;  // who is told of changes of state

    // Processing groups.
    std::int16_t aff_pg = -1;                       // to which he is assigned
    std::int16_t aff_position = -1, aff_next = -1;  // in its AffAgAnchor
    std::int16_t pref_pg = -1;
    std::int16_t pending_pg = -1;                  // to which he changes when idle, or pending_leave
    std::bitset<processing_groups> att_pg_bitmap;  // to which he is attached

    // From TAB_AGENT.
    bool completed = false;  // by a row
    bool pg_choice = false, compcs = false, act_forw = false, newcanwith = false, modskill = false;
    bool OutCallOnACDKey = false;
    std::int16_t with_type = 0;
    std::int16_t private_index = -1;  // the station of his business calls
    bool act_gpres = false;           // a guide presents him
    std::int16_t mes_gpres = -1, vgf_gpres = -1;

    bool multiline = false;    // his station is managed as one with several lines
    bool mao_ongoing = false;  // management is changing him

    // The call of an agent with one line, and those of one with several.
    std::int16_t pil_lognum = -1, ccdn_lognum = -1;
    typ_tab_mult_key multikeys;
    std::uint8_t current_key = no_line_key, previous_key = no_line_key;

    // Routing by skills.
    BasicList<SkillAgBox> skills{50};
    bool acr_media1 = false, acr_media2 = false;
    bool skill_87_blocked = false;  // he takes no call for which that skill alone is asked
    std::uint32_t last_call_date = 0;
    std::uint8_t cur_call_type = medium_voice;
    bounded_array<typ_AGFwt *, 0, last_medium> busy_data{};  // by medium
    std::int16_t time_next = -1;                             // in a TimeAgentList
    std::uint32_t time_before_free = 0xFFFF;

    bounded_array<persistent_state, persistent_wrapup, persistent_callback> persistent{};
    std::uint8_t persistent_kind = persistent_none;  // the one he is in

    bounded_array<saved_key, 1, 8> key_save{};  // what the set had where an agent at work has keys of his own
    typ_spe_ivr *spe_ivr = nullptr;
};

// The data of an operator. Traps for a station that has none.
inline typ_spe_ag &agent_data(int nulog) {
    const poste_tel *station = ptdopost[nulog];
    if (station == nullptr || station->zd.pt_acd == nullptr) trap();
    return *station->zd.pt_acd;
}
// Null for such a station, and for a number that is none.
inline typ_spe_ag *find_agent_data(int nulog) {
    const poste_tel *station = find_station(nulog);
    return station == nullptr ? nullptr : station->zd.pt_acd;
}

// Gives an agent the table of the calls on each key. False when memory is exhausted.
inline bool ACD_Alloc_MultiKeys(typ_spe_ag *agent, int keys) {
    const bool allocated = agent->multikeys.allocate(1, keys);
    agent->multikeys.count = allocated ? keys : 0;
    return allocated;
}
inline void ACD_Free_MultiKeys(typ_spe_ag *agent) {
    if (agent == nullptr) return;
    freetel(agent->multikeys.begin());
    agent->multikeys = {};
}
