// Pilots, the numbers that callers dial, and their primary rules, which say to what resource groups the calls
// go. Numbers are -1 where there is none.
#pragma once

#include <cstdint>

#include "acd/boxes.h"
#include "acd/dialog_contexts.h"
#include "acd/dimensions.h"
#include "acd/processing_groups.h"
#include "acd/wait_queue.h"
#include "check/dimensions.h"

constexpr int groups_of_a_pilot = 20, rules_of_a_pilot = 30;

// A primary direction, from a pilot to the resource group that is the key.
struct PiRgBox : Box {
    float weight = 0;
    std::uint8_t priority = 0;
    bool rg_closed = true;
    bool dir_closed = false;  // by the rule
    bool main_dir = false;    // the pilot closes when no such direction is open
};

// What a waiting caller hears next: a guide, or whoever has the number.
struct guide_step : played_guide {
    BTYRQ_abpqmcdu_TA1D number;
    std::int16_t wtd = -1;  // in pt_tab_wtd
    bool cut = false;       // an agent who becomes free interrupts it
};
constexpr int guide_steps = 6;

// Where calls go in one family of states of the pilot.
struct typ_PiRule {
    played_guide main_guide;
    bounded_array<guide_step, 1, guide_steps> steps{};
    BasicList<PiRgBox> rg_list{groups_of_a_pilot};
};

// A primary rule. The key is its number.
struct PiRuleBox : Box {
    string16 name;
    typ_PiRule norm_dir, gfor_dir, bloc_dir;  // open, in general forwarding, blocked
};

enum typ_DynPilState : std::uint8_t {
    PI_OPEN,
    PI_CLOSED,          // without closing rule
    PI_CLOSED_SERVED,   // a direction of the closing rule is open
    PI_CLOSED_BLOCKED,  // none is
    PI_FORWARDED,       // without forwarding rule
    PI_FORWARD_OPEN,    // a main direction of the forwarding rule is open
    PI_FORWARD_CLOSED,  // none is
};

// Where the calls of a pilot go that is forwarded, closed or in an emergency.
struct pilot_diversion : played_guide {
    BTYRQ_abpqmcdu_TA1D number;
    DialogContext *context = nullptr;
};

// The share of the trunk group, the key, that a pilot's calls may take.
struct PiTrkgLim : Box {
    std::int16_t percent = 0;
    bool distributed = false;  // the box is a PiDisTrkgLim
    std::int16_t calls = 0;
};
struct PiDisTrkgLim : PiTrkgLim {
    bounded_array<std::int16_t, 0, last_node> calls_by_node{};
};

constexpr std::uint8_t no_primary_rule = 255;

// Plain names are those of the columns of TAB_PIL.
struct typ_pil {
    using group_slots = bounded_array<std::int16_t, 0, groups_of_a_pilot - 1>;

    string16 name;
    BTYRQ_abpqmcdu_TA1D numan, adr_vm;

    std::uint8_t rule_number = no_primary_rule;
    typ_DynPilState dyn_state = PI_OPEN;
    typ_PiRule *cur_dir = nullptr;  // of that rule, for that state
    bool forward = false, forward_rule = false, closer_rule = false;
    bool rule_closing = false;  // the rules have closed it
    bool emergency = false;     // one of its emergency lists is active
    pilot_diversion on_forward, on_closing, on_emergency;

    group_slots rg_slots = all_entries<group_slots>(std::int16_t{-1});
    WaitQueue queue{WaitQueue::usual_capacity, linked_for_pilot};
    ContextPilotList destinations;  // dialogs over which other nodes send it calls
    BasicList<PiTrkgLim> trunk_limits{first_link};
    BasicList<Box> emergency_lists{10};

    float k1 = 0, k2 = 0;
    bool prio_transf = false, rac_dissua = false, business_code = false, rac_block = false;
    bool autabc_local = false, taxfsda = false, routing_flag = false, trf_all_allowed = false,
         transf_sup = false;
    std::uint8_t catcon = 0, digit_nb = 0, langage = 0, catexpl = 0, catext = 0, cattax = 0;
    std::uint8_t Public_Rerout = 0, cat_robinet = 0;
    std::int16_t inter_gn = 0, hold_on_gn = 0, transac_timer = 0, treposa = 0, twrapup = 0;
    std::int16_t entity = 0, centfrais = 0;
};
inline bounded_array<typ_pil *, 0, pilots - 1> pt_tab_pil;  // null: no such pilot

// Traps when there is no such pilot.
inline typ_pil &pilot_record(int pilot) {
    if (pt_tab_pil[pilot] == nullptr) trap();
    return *pt_tab_pil[pilot];
}

struct primary_rule_list : BasicList<PiRuleBox> {
    primary_rule_list() : BasicList(rules_of_a_pilot) {}
};
inline bounded_array<primary_rule_list *, 0, pilots - 1> pt_tab_pi_rule;  // null: the pilot has no rule
inline int PrimRuleNb;                                                    // of all pilots

// Null when there is no such pilot or it has no such rule.
inline PiRuleBox *primary_rule(int pilot, int rule) {
    const primary_rule_list *rules = record_at(pt_tab_pi_rule, pilot);
    return rules == nullptr ? nullptr : rules->Get(rule);
}

// Pilots that are diverted together. The keys are the pilots, which need not exist.
struct emergency_list {
    string16 name;
    bool active = false;
    BasicList<Box> pilot_list{pilots};
};
inline bounded_array<emergency_list *, 0, 9> pt_tab_pil_emer_list;

// A waiting-time descriptor: what a caller hears, by how long he is expected to wait.
struct wait_step : played_guide {
    BTYRQ_abpqmcdu_TA1D number;
    bool cut = false;
    std::int32_t ewt = 0;  // the threshold
};
using wait_descriptor = bounded_array<wait_step, 1, guide_steps>;
inline bounded_array<wait_descriptor *, 0, 199> pt_tab_wtd;
inline int WtdNb;  // rows that were loaded
