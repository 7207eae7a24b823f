// Resource groups, where calls wait, and the secondary rules, which say what processing groups serve them.
// Numbers are -1 where there is none.
#pragma once

#include <bitset>
#include <cstdint>
#include <optional>

#include "acd/boxes.h"
#include "acd/dimensions.h"
#include "acd/processing_groups.h"
#include "acd/wait_queue.h"
#include "hardware/equipment.h"

enum typ_RgTyp : std::uint8_t {
    rg_waiting_queue = 0,
    rg_direct_1 = 1,  // two types in which no call waits; any kind of group serves them
    rg_direct_2 = 2,
    rg_virtual_queue = 3,  // virtual: the calls wait at other nodes
    rg_waiting_room = 4,   // room: calls are routed by skills
    rg_virtual_room = 5,
    rg_none = 6,
};

constexpr std::uint8_t resource_group_terminal = 111;  // its `typterm`

// In tabneph too, under an equipment number of its own. `nulog` is its number.
struct typ_rg : terminaison {
    using group_slots = bounded_array<std::int16_t, 0, directions_of_a_group - 1>;

    string16 name;
    BTYRQ_abpqmcdu_TA1D numan;
    std::uint8_t rg_type = rg_waiting_queue;  // typ_RgTyp
    bool man_closed = false;                  // by hand
    bool sec_closed = true;                   // no secondary direction is open
    bool alb_wait = false;                    // a waiting room that would be open if the ALB were in service
    bool ccivr_hoq = false;
    float kprim1 = 0, kprim2 = 0;
    std::int16_t bef_park_timer = 0, pie = 0, am = 0;
    std::uint32_t creation_time = 0;
    std::int32_t average_wait = 0;
    std::int16_t steady_idr = no_agent_free;

    // Overflow of calls that wait too long, and of those that ring too long.
    std::int16_t wq_sup_timer = 0, ring_sup_timer = 0;
    BTYRQ_abpqmcdu_TA1D wq_sup_add, ring_sup_add;
    DialogContext *wq_sup_context = nullptr, *ring_sup_context = nullptr;

    WaitQueue prio_queue{WaitQueue::usual_capacity, linked_for_group};
    WaitQueue non_prio_queue{WaitQueue::usual_capacity, linked_for_group};
    WaitQueue virtual_queue{0, linked_by_virtual_trunk};  // its loader gives it room for all

    // The keys are the pilots that list the group. A pilot that was refused later stays here, without record.
    BasicList<Box> pilot_list{20};
    // The processing groups that it lists, of which some may have no record, and the directions to them.
    group_slots pg_slots = all_entries<group_slots>(std::int16_t{-1});
    BasicList<DirBox> pg_dir_list{directions_of_a_group};

    // For the free wait time: the groups of both kinds that are connected with it through directions.
    std::optional<HeadFloatList<Box>> fwt_rg_list, fwt_pg_list;
    std::int8_t highest_priority = -1, lowest_priority = 9;
};
inline bounded_array<typ_rg *, 0, resource_groups - 1> pt_tab_rg;  // null: no such group
inline std::bitset<resource_groups> tab_rgNeqt;                    // the equipment numbers that are given out

// Traps when there is no such group.
inline typ_rg &resource_group(int rg) {
    if (pt_tab_rg[rg] == nullptr) trap();
    return *pt_tab_rg[rg];
}

constexpr int secondary_rules = 10, secondary_directions = 2000;

// A secondary direction under one rule. A new one is closed and outside the rule.
struct sec_rule_entry {
    float pltrdiff = 0, ardiff = 0;
    std::int16_t armin = 0, apmin = 0;
    std::uint8_t prio_dw = 9, prio_up = 9;
    bool pg_closed = true;   // its processing group is closed, or cannot serve the resource group
    bool dir_closed = true;  // by the rule
    bool in_rule = false;

    bool operator==(const sec_rule_entry &) const = default;
};
using typSecRule = bounded_array<sec_rule_entry, 0, secondary_rules - 1>;

// [resource group][processing group]: the number of their direction.
inline bounded_array<bounded_array<std::int16_t, 0, processing_groups - 1>, 0, resource_groups - 1> tabSecDir;
// By that number; null for a direction that no rule names.
inline bounded_array<typSecRule *, 0, secondary_directions - 1> pt_tabSecondaryDir;
inline bounded_array<string16 *, 0, secondary_rules - 1> pt_tabSecRule;  // names; null: no such rule
inline std::int16_t SecondaryRuleNumber = -1;                            // the rule in force

// A direction under the rule in force. Null when none is in force or no rule names the direction: it then
// counts as closed and outside the rule.
inline sec_rule_entry *current_sec_entry(int sec_dir) {
    typSecRule *rules = record_at(pt_tabSecondaryDir, sec_dir);
    return rules == nullptr || !typSecRule::contains(SecondaryRuleNumber) ? nullptr
                                                                          : &(*rules)[SecondaryRuleNumber];
}
