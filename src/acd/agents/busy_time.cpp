/*
 * Measures how long an operator is busy on each medium and sorts the finished measures into slices
 * by length. A change of calling state enters through ACD_ACRBusyAgentTime, which charges the
 * running period to the current slot and to `busy_accumulated`, then starts it anew. When the work
 * has ended the accumulated time is counted in a slice and cleared. A `busy_start` of 0 means
 * throughout that no period runs. The last functions start the tables of an operator afresh.
 */
#include "acd/agents/busy_time.h"

#include <numeric>

#include "acd/numbers.h"
#include "acd/tables.h"

namespace {

// Media for which the operator has no record are skipped, so the actions need no null test.
template <class Action>
void for_each_record(int nulog, Action action) {
    typ_spe_ag &agent = agent_data(nulog);
    for (int medium = 0; medium < last_medium; ++medium)
        if (typ_AGFwt *record = agent.busy_data[medium]) action(*record, medium);
}

// Leaves `busy_start` as it is. The caller must move or clear it, or the same time is charged
// again.
void charge(typ_AGFwt *record) { record->busy_accumulated += ACD_UpdateBusyTime(record); }

}  // namespace

int ACD_GetBusyTime(const typ_AGFwt *record) {
    return record->busy_start == 0 ? 0 : static_cast<int>(ACD_GetCurrentTime() - record->busy_start);
}

int ACD_UpdateBusyTime(typ_AGFwt *record) {
    const int time = ACD_GetBusyTime(record);
    record->busy.entries[record->busy.current].time += static_cast<std::uint16_t>(time);
    return time;
}

void ACD_UpdateBusyNbCall(typ_AGFwt *record) { ++record->busy.entries[record->busy.current].calls; }

void ACD_UpdateBusyTimeRepartitionTab(typ_AGFwt *record) {
    const auto &table = record->repartition;
    int slice = 0;
    // The limits are quarters of the reference time, and a time equal to a limit stays below it.
    // With reference 100 and 60 accumulated, 60 passes 25 and 50 but not 75, which gives slice 2.
    // The highest slice takes whatever is longer.
    while (slice < table.slices.highest() &&
           record->busy_accumulated > table.reference_time * (slice + 1) / 4)
        ++slice;
    ACD_InitBusyTimeRepartitionTab(record, slice);
}

void ACD_InitBusyTimeRepartitionTab(typ_AGFwt *record, int slice) {
    auto &slices = record->repartition.slices;
    if (slices[slice] < UINT16_MAX - 1) {
        ++slices[slice];
        return;
    }
    // The measure that meets a full count is not added. Counts of 65534, 32767 and 32767 become
    // 50, 25 and 25, so the proportions stay while later measures weigh more. The sum cannot be 0,
    // as one count is full.
    const int sum = std::accumulate(slices.begin(), slices.end(), 0);
    for (std::uint16_t &count : slices) count = static_cast<std::uint16_t>(count * 100 / sum);
}

void ACD_ACRBusyAgentTime(int nulog) {
    typ_spe_ag &agent = agent_data(nulog);
    if (agent.station_state != agent_in_distribution || agent.calling_state == calling_unavailable)
        return ACD_ACRUpdateNbCallForAllTypeCall(nulog);

    typ_AGFwt *record = record_at(agent.busy_data, agent.cur_call_type);
    if (record != nullptr && agent.calling_state != calling_free) {
        // The other media are ended first, so that one period at most runs on. If none ran for the
        // current medium, charging adds 0 and the period starts now.
        ACD_ACRUpdateAfterTypCallTransition(nulog);
        charge(record);
        record->busy_start = ACD_GetCurrentTime();
    }
    // An e-mail still open keeps the measure going after the calls have ended.
    if (agent.calling_state == calling_all_ended && agent.persistent[persistent_email].state == 0)
        ACD_ACRUpdateNbCallForAllTypeCall(nulog);
}

void ACD_ACRUpdateAfterTypCallTransition(int nulog) {
    for_each_record(nulog, [current = agent_data(nulog).cur_call_type](typ_AGFwt &record, int medium) {
        if (medium == current) return;
        charge(&record);
        record.busy_start = 0;
    });
}

void ACD_ACRUpdateNbCallForAllTypeCall(int nulog) {
    constexpr std::uint32_t shortest_measure = 16;
    for_each_record(nulog, [](typ_AGFwt &record, int) {
        // A short measure enters neither the slices nor the number of calls, but the time already
        // charged to the slot stays there.
        if (record.busy_accumulated >= shortest_measure) {
            ACD_UpdateBusyTimeRepartitionTab(&record);
            ACD_UpdateBusyNbCall(&record);
        }
        record.busy_accumulated = record.busy_start = 0;
    });
}

void ACD_Init_AG_TableBusy(int nulog) {
    for_each_record(nulog, [](typ_AGFwt &record, int medium) {
        record.busy = {};
        // The thresholds are found by medium alone, not by operator, so this starts them anew for
        // everybody on that medium.
        if (wait_thresholds *thresholds = pt_tab_FsbWait[medium])
            thresholds->busy.fill(wait_thresholds::initial);
    });
}

void ACD_Init_AG_TableReleaseCall(int nulog) {
    for_each_record(nulog, [](typ_AGFwt &record, int medium) {
        record.release = {};
        if (wait_thresholds *thresholds = pt_tab_FsbWait[medium])
            thresholds->release.fill(wait_thresholds::initial);
    });
}

void ACD_Init_AG_TablePriorityCall(int nulog) {
    for_each_record(nulog, [](typ_AGFwt &record, int) { record.priority = {}; });
}

void ACD_Init_AG_TableRepartition(int nulog) {
    for_each_record(nulog, [](typ_AGFwt &record, int) { record.repartition = {}; });
}

void ACD_Init_AG_TableFWT(int pg, int nulog) {
    if (pg == -1 || ACD_PgGroupType(pg) == pg_ccdn_agents) return;
    ACD_Init_AG_TableBusy(nulog);
    ACD_Init_AG_TableReleaseCall(nulog);
    ACD_Init_AG_TablePriorityCall(nulog);
    ACD_Init_AG_TableRepartition(nulog);
}
