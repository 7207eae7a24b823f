/*
 * Turns time-slot plans, lists and fixed formulas into entries of it1_local, which is indexed by
 * equipment number. The way to that number starts in tabeqt, so the equipment numbers must have
 * been given out before.
 */
#include "hardware/boards/it_channels.h"

#include "base/byte.h"
#include "hardware/jq_positions.h"

namespace {

void give(int entry, int time_slot) {
    if (const int neqt = tabeqt[entry]; neqt != -1) it1_local[neqt] = byte(time_slot);
}

}  // namespace

void fill_it(int crystal, int coupler, const time_slot_plan &plan, int last_terminal) {
    // With it_anal, terminal 0 gets slot 120, terminals 1 to 7 get 8, 24 and so on up to 104, and
    // terminal 8 gets 121.
    const int range = varcpl_rout[crystal][coupler].ind_eqt_cpl;
    int terminal = plan.first_terminal;
    for (const time_slot_run &run : plan.runs)
        for (int i = 0; i < run.count && terminal <= last_terminal; ++i)
            give(range + terminal++, run.first + i * run.step);
}

void fill_it(int first_entry, std::span<const std::uint8_t> time_slots) {
    for (const std::uint8_t time_slot : time_slots) give(first_entry++, time_slot);
}

void fill_it_jq(int crystal, int coupler, int first, int last) {
    constexpr int of_fictive_position = 4;
    for (int terminal = first; terminal <= last; ++terminal) {
        const int link = tabeqt[varcpl_rout[crystal][coupler].ind_eqt_cpl + terminal];
        // The entry of tabeqt serves here as an index into tab_jq, whose first element leads to
        // the set that gets the time slot.
        const int set = tab_jq_typ[tab_jq[link][0]].neqt;
        const int time_slot = terminal < jq_positions ? get_itb3_jq(terminal) : of_fictive_position;
        it1_local[set] = byte(time_slot);
    }
}

void fill_it_pra_ts(int crystal, int coupler) {
    constexpr int channels = 32, signalling = 16;
    const int access = tabeqt[varcpl_rout[crystal][coupler].ind_eqt_cpl];
    for (int channel = 1; channel < channels; ++channel)
        give(tab_it_spyd[access].itspyd_block + channel,
             channel == signalling ? no_time_slot : 4 * channel + 1);
}

void fill_it_dpt1_cas(int terminal, int crystal, int coupler) {
    // Eight runs of three cover 24 terminals: 2 to 25 with slots 4, 8, 12, 20 and so on, or 34 to
    // 57 with 5, 9, 13, 21.
    constexpr int second_access = 34;
    time_slot_plan plan = {
        2, {{4, 3, 4}, {20, 3, 4}, {36, 3, 4}, {52, 3, 4}, {68, 3, 4}, {84, 3, 4}, {100, 3, 4}, {116, 3, 4}}};
    if (terminal != 0) {
        plan.first_terminal = second_access;
        for (time_slot_run &run : plan.runs) ++run.first;
    }
    fill_it(crystal, coupler, plan);
}
