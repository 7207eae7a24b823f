// All tables of call distribution: those of the headers below, and the smaller ones. A table of pointers has
// null for a number that names nothing.
//
//   caller -> pilot -> (primary rule) -> resource group -> (secondary rule) -> processing group -> agent
#pragma once

#include <array>
#include <cstdint>

#include "acd/agent_data.h"
#include "acd/pilots.h"
#include "acd/processing_groups.h"
#include "acd/resource_groups.h"
#include "acd/skill_call.h"

// Skills.

struct skill_domain {
    base_string<16> name;
    std::int16_t hierarchy;
};
inline bounded_array<skill_domain *, 0, 19> pt_tab_skilldom;

struct skill_record {
    std::int16_t domain;
    base_string<16> name;
    base_string<4> abvname;
};
inline bounded_array<skill_record *, 0, 999> pt_tab_skill;

struct call_profile {
    base_string<16> name;
    BasicListOrderForPositionInCallProfile skills;
};
inline bounded_array<call_profile *, 0, 999> pt_tab_call_profile;

inline int SkillOpeNumber;       // skills of all agents
inline bool ACD_IsALBInService;  // the server that lists the agents for the calls of waiting rooms

// Statistics pilots and filters. Their tables are empty until their loaders have run.

// A number that leads to a pilot and is counted apart.
struct statistics_pilot {
    BTYRQ_abpqmcdu_TA1D numan;
    string16 name;
    bounded_array<played_guide, 0, 2> guides{};  // by state of the pilot
    BTYRQ_abpqmcdu_TA1D pil_ovfl;
    base_string<32> call_tag;
    std::int16_t call_prio = 0, call_profile = 0, centfrais = 0;  // the profile is -1 for none
    std::uint8_t cattax = 0;
};
inline remanent_table<statistics_pilot *> pt_tab_pilStat;

// Where a filter sends a call. The key of a called filter's box is ten times the teleservice and the state,
// that of a caller filter's the filter index.
struct filter_box : Box {
    std::int16_t index_filt = 0;
    BTYRQ_abpqmcdu_TA1D number;
};
struct called_filter {
    BTYRQ_abpqmcdu_TA1D numan;
    std::int16_t entity = 0;
    bool public_rerout = false;
    BasicList<filter_box> boxes{20};
};
inline remanent_table<called_filter *> pt_FiltCalled;

struct caller_filter {
    BasicList<filter_box> boxes{2000};
};
inline remanent_table<caller_filter *> pt_FiltCaller;  // by index of the caller's abbreviated number
inline int DCalledEltNb, DCallerEltNb;                 // boxes of all filters

// Virtual trunks: each stands for a call that waits at another node. The key is its index.

struct BoxWithTrunk : Box {
    std::int32_t next_call = -1;  // in its WaitQueue
    std::int32_t remote_trunk = -1;
    std::int16_t node = -1;
    std::int16_t rg = -1;
    std::uint8_t medium = medium_voice;
    DynamicAgentGroup agents;
    call_profiles profiles;
};
inline remanent_table<BoxWithTrunk *> pt_tabVirtualTrunk;
inline WaitQueue *pt_WaitQueueVIRFreeList;

// What is common to all of call distribution.

struct ccd_common {
    std::int16_t appli_id;
    std::int32_t last_key_id, last_cnx_id;
};
inline ccd_common *pt_tab_ccdcom;

// Thresholds of the free wait time for one medium.
struct wait_thresholds {
    static constexpr float initial = 150;
    std::array<float, 2> busy{initial, initial}, release{initial, initial};
};
inline bounded_array<wait_thresholds *, 0, last_medium> pt_tab_FsbWait;

// The parameters of reception stations, from SITACC.dat.
struct reception_parameters {
    base_string<4> text;
    bool text_is_utf8;
    std::array<std::int16_t, 5> values;
    std::uint8_t flag;
};
inline reception_parameters rsitacc;

// What a reception station has reached of its thresholds.
struct station_threshold {
    std::int32_t reached;
};
inline remanent_table<station_threshold> pttseuil;
