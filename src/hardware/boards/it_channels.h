// The time slots (IT) of the terminals on a board's internal highway.
#pragma once

#include <cstdint>
#include <span>

#include "hardware/equipment.h"

// Time slots in equal steps.
struct time_slot_run {
    std::uint8_t first = 0, count = 0;
    std::int8_t step = 0;
};
// The time slots of the terminals from `first_terminal` on.
struct time_slot_plan {
    int first_terminal;
    time_slot_run runs[8];

    constexpr int last_terminal() const {
        int last = first_terminal - 1;
        for (const time_slot_run &run : runs) last += run.count;
        return last;
    }
};

// Main ranges.
inline constexpr time_slot_plan it_anal = {
    0, {{120, 1}, {8, 7, 16}, {121, 1}, {9, 7, 16}, {122, 1}, {10, 7, 16}, {123, 1}, {11, 7, 16}}};
inline constexpr time_slot_plan it_step8_10 = {0, {{10, 6, 8}}};
inline constexpr time_slot_plan it_step4_35 = {0, {{35, 8, 4}, {99, 8, 4}}};
inline constexpr time_slot_plan it_step4_7 = {0, {{7, 8, 4}}};
inline constexpr time_slot_plan it_step4_5_30 = {1, {{5, 15, 4}, {69, 15, 4}}};
inline constexpr time_slot_plan it_cpu_links = {1, {{4, 4, 4}}};
inline constexpr time_slot_plan it_cpu_links_132 = {1, {{30, 8, 4}}};
inline constexpr time_slot_plan it_vg_hvk2 = {0, {{4, 15, 4}, {68, 15, 4}, {5, 15, 4}, {69, 15, 4}}};

// Auxiliary circuits and voice guides.
inline constexpr time_slot_plan it_aux_z = {64, {{3, 4, 8}, {0, 4}}};
inline constexpr time_slot_plan it_step8_3 = {64, {{3, 8, 8}}};
inline constexpr time_slot_plan it_aux_11_27 = {64, {{11, 3, 8}, {0, 1}}};
inline constexpr time_slot_plan it_step4_6 = {64, {{6, 7, 4}}};
inline constexpr time_slot_plan it_54_90 = {64, {{54, 3, 4}, {70, 6, 4}}};
inline constexpr time_slot_plan it_aux_12 = {64, {{6, 6, 4}, {46, 6, 4}}};
inline constexpr time_slot_plan it_aux_cpu9 = {64, {{5, 14, 4}}};
inline constexpr time_slot_plan it_aux_z32 = {64, {{64, 14, 1}}};
inline constexpr time_slot_plan it_one_62 = {64, {{6, 15, 4}}};
inline constexpr time_slot_plan it_step4_7_6 = {64, {{7, 8, 4}, {6, 8, 4}}};
inline constexpr time_slot_plan it_aux_20 = {64, {{7, 15, 4}, {71, 5, 4}}};
inline constexpr time_slot_plan it_aux_country = {64, {{3, 8, 8}, {6, 14, 8}}};
inline constexpr time_slot_plan it_one_61 = {79, {{5, 15, 4}}};
inline constexpr time_slot_plan it_step4_4_68 = {80, {{4, 8, 4}, {68, 8, 4}}};
inline constexpr time_slot_plan it_vg_18 = {96, {{98, 8, 4}, {10, 8, 4}, {50, 2, 4}}};
inline constexpr time_slot_plan it_one_118 = {96, {{70, 13, 4}}};
inline constexpr time_slot_plan it_one_126 = {96, {{62, 1}, {70, 13, 4}, {126, 1}}};

// Gives the terminals of a board their time slots, up to the last one that the plan has or that is wanted. A
// terminal that is not equipped leaves its time slot unused.
void fill_it(int crystal, int coupler, const time_slot_plan &plan, int last_terminal = coupler_terminal);

void fill_it_jq(int crystal, int coupler, int first, int last);

// The channels of the digital accesses whose channels are not given out call by call.
void fill_it_pra_ts(int crystal, int coupler);
void fill_it_dpt1_cas(int terminal, int crystal, int coupler);

// Asked by the running exchange.

// Gives the equipment numbers in tabeqt, from `first_entry` on, these time slots.
void fill_it(int first_entry, std::span<const std::uint8_t> time_slots);
