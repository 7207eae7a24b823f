// Questions about a group and its stations, the counts of its calls and the icons that follow from them, then
// the alarms: whether there is a cause, raising and ending, and what brings them up to date.
#include "acd/reception/reception_alarms.h"

#include <algorithm>
#include <array>
#include <utility>

#include "acd/events.h"
#include "acd/operator_kinds.h"
#include "base/byte.h"
#include "base/call_events.h"
#include "base/is_one_of.h"
#include "check/system_variables.h"
#include "terminals/keys/key_search.h"
#include "terminals/service_state.h"
#include "trunks/trunk.h"

namespace {

// What is added to the index in the event.
constexpr int alarm_raised = 100, alarm_ended = 132;

// The call counter of a trunk's state; -1 for one that is not counted.
int counter_of(int trunk_state) {
    // States 4, 5 and 6 share counter 2, while state 3 is not counted.
    return value_of(trunk_state,
                    {{{1}, 0}, {{2}, 1}, {{4, 5, 6}, 2}, {{7}, 3}, {{8, 9}, 4}, {{10, 11}, 5}, {{28, 29}, 6}},
                    -1);
}

// The worst first.
struct queue_level {
    int counter;
    queue_icon icon;
    int lamp;
};
// The order matters: both searches stop at the first level that matches. The counters are those of
// `counter_of`, so a trunk in state 8 or 9 feeds the first row.
constexpr queue_level queue_levels[] = {
    {4, full_queue_icon, 1}, {3, long_queue_icon, 6}, {2, short_queue_icon, 4}};

// Pairs the guide of a team with the flag that it failed, so that one loop can treat all four.
struct guide_alarm {
    std::int16_t tm_accueil::*guide;
    bool tm_accueil::*failed;
};
constexpr guide_alarm guide_alarms[] = {{&tm_accueil::nugpacc, &tm_accueil::alarm_nugpacc},
                                        {&tm_accueil::nugpdissu, &tm_accueil::alarm_nugpdissu},
                                        {&tm_accueil::nugprg, &tm_accueil::alarm_nugprg},
                                        {&tm_accueil::nugpexc, &tm_accueil::alarm_nugpexc}};

ralpost *keys_of(int station) {
    const poste_tel *record = find_station(station);
    return record == nullptr ? nullptr : record->zd.pt_rall;
}

// The team with index 3 sends 103 when raised and 135 when ended. The two ranges stay apart only
// for indexes below 32. Callers have already found the keys of the supervisor, so his record
// exists.
void tell_supervisor(int index, int change) {
    if (role_cpu == role_main)
        sendlevt(ptdopost[ptacc[index].supervisor]->neqt, reception_alarm_event, index + change);
}

// A cause of alarm has come or gone.
void follow_cause(int index, bool has_come) {
    // A failed guide need not be a cause of alarm in the present state of the team, so the team is
    // asked again. The supervisor has one alarm for all his teams, and it ends only when none of
    // them has a cause left.
    if (has_come && AlarmOnTeam(index)) SendAlarmToSuperv(index);
    if (!has_come && !AlarmOnSuperv(ptacc[index].supervisor)) ResetAlarmOnSuperv(index);
}

}  // namespace

int nulog_superv(int group) {
    const tm_accueil *record = reception_of(group);
    return record == nullptr ? -1 : record->supervisor;
}

bool rvpaff(int station) {
    const poste_tel *record = find_station(station);
    return record != nullptr && has_option(record->zd.hunt_group, &tm_accueil::rvpaff);
}

bool acdtrk(int group, int neqt) {
    const tm_accueil *record = reception_of(group);
    const joncteur *trunk = trunk_on(neqt);
    return record != nullptr && trunk != nullptr && (trunk->parts & has_trunk_data) != 0 &&
           trunk->zd.numfais == record->numfaisac;
}

bool help_is_possible(int group, int state) {
    return supervised_team(group) &&
           (state == on_incoming_call || (state == on_outgoing_call && helpextcall(group)));
}

bool effacdstat(int station, bool *is_base, int *group) {
    const poste_tel *record = find_station(station);
    const int own_group = record == nullptr ? -1 : record->zd.hunt_group;
    const tm_accueil *reception = reception_of(own_group);
    // Both results are written before the early return, so a caller may read them even when the
    // answer is false; the group may then be -1.
    if (group != nullptr) *group = own_group;
    if (is_base != nullptr) *is_base = false;
    if (reception == nullptr) return false;
    const auto &members = p_tagpbx[own_group].members;
    // Only the first `stn_base` positions count, limited to the size of the table, and members of
    // the network never match.
    if (is_base != nullptr)
        *is_base =
            std::any_of(members.begin(), members.begin() + std::min<int>(reception->stn_base, hunt_positions),
                        [=](const auto &member) { return !member.net_member && member.station == station; });
    return record->zd.acd_statistics;
}

bool acdbasestat(int station) {
    bool is_base;
    int group;
    // The group is used only once `is_base` is true, which proves that it has a reception.
    return effacdstat(station, &is_base, &group) && is_base && !forw_act(group);
}

// A lower count is stored and gives `bit`; a higher one gives the bit eight places up and leaves
// the stored value alone. With bit 4, a stored 5 and a count of 3 store 3 and return 4; a stored 3
// and a count of 5 return 1024.
int CheckCounter(int bit, int count, std::uint8_t *stored) {
    if (*stored <= count) return *stored == count ? 0 : bit << 8;
    *stored = byte(count);
    return bit;
}

int AcdTrkCounters(int index) {
    auto &stored = ptacc[index].call_counters;
    std::array<int, 7> counted{};
    // The trunks are counted afresh each time, up to the first number that either table lacks. Two
    // trunks in states 8 and 9 give counter 4 the value 2; against a stored 0 this sets bit 12 of
    // the result.
    for (int trunk = 0; ptddyjon.contains(trunk) && reseaux.contains(trunk); ++trunk) {
        const int counter = ptddyjon[trunk].reception == index ? counter_of(reseaux[trunk].zd.state) : -1;
        if (counter != -1) ++counted[counter];
    }
    int differences = 0;
    for (int i = 0; i <= stored.highest(); ++i) differences |= CheckCounter(1 << i, counted[i], &stored[i]);
    return differences;
}

int StateOfWaitingQueueIcon(int index) {
    // One call in counter 4 outweighs any number in counters 3 and 2.
    if (ptacc.contains(index))
        for (const queue_level &level : queue_levels)
            if (ptacc[index].call_counters[level.counter] != 0) return level.icon;
    return no_call_icon;
}

int WorstStateLedOnSuperv(int station) {
    if (const ralpost *keys = keys_of(station))
        for (const queue_level &level : queue_levels) {
            // Reads the icons that `mjdio` left in the keys. As the levels form the outer loop,
            // the worst icon wins wherever its key is.
            const auto shows_it = [&level](const typ_keyinfo &key) { return key.etat_tou == level.icon; };
            if (find_key(*keys, group_supervision_key, shows_it) != -1) return level.lamp;
        }
    return 0;
}

void mjdio(int station, int key, int icon) {
    ralpost *keys = keys_of(station);
    if (keys == nullptr) return;
    const poste_tel &set = *ptdopost[station];
    // For a set that is out of service, not digital or without equipment, the key keeps its former
    // icon.
    if (set.typterm == digital_station && (set.etat & horserv) == 0 && set.neqt != -1)
        keys->infotou[key].etat_tou = byte(icon);
}

bool AlarmOnTeam(int index) {
    const tm_accueil &team = ptacc[index];
    // While the team is forwarded, only these two guides count, each with its own option; a lack
    // of live positions is then no cause.
    if (forw_act(team)) return (team.rggract && team.alarm_nugprg) || (team.rexact && team.alarm_nugpexc);
    return (team.alarm_nugpacc && team.tpacmac >= 1) || (team.alarm_nugpdissu && team.dissuasion) ||
           team.no_live_position;
}

bool AlarmOnSuperv(int station) {
    // A negative station, such as `nulog_superv` gives for a group without reception, has no
    // alarm.
    for (int index = 0; station >= 0 && ptacc.contains(index); ++index)
        if (ptacc[index].supervisor == station && AlarmOnTeam(index)) return true;
    return false;
}

bool UpdateAlarmVgOnTeam(int guide, int index, bool failed) {
    tm_accueil &team = ptacc[index];
    bool changed = false;
    for (const guide_alarm &alarm : guide_alarms)
        if (team.*alarm.guide == guide) changed |= std::exchange(team.*alarm.failed, failed) != failed;
    return changed;
}

void SendAlarmToSuperv(int index) {
    ralpost *set = keys_of(ptacc[index].supervisor);
    // The state belongs to the supervisor, not to the team: a second team with a cause sends no
    // further event.
    if (set == nullptr || set->reception_state == reception_alarm) return;
    set->reception_state = reception_alarm;
    tell_supervisor(index, alarm_raised);
}

void ResetAlarmOnSuperv(int index) {
    ralpost *set = keys_of(ptacc[index].supervisor);
    if (set == nullptr || set->reception_state != reception_alarm) return;
    // The lamp returns to what the icons of his keys call for, 1, 6, 4 or 0. Whether another team
    // still has a cause must be checked before the call.
    set->reception_state = byte(WorstStateLedOnSuperv(ptacc[index].supervisor));
    tell_supervisor(index, alarm_ended);
}

void SetAlarmSupervVgOs(int guide, bool failed) {
    for (int index = 0; ptacc.contains(index); ++index)
        if (UpdateAlarmVgOnTeam(guide, index, failed)) follow_cause(index, failed);
}

void SetAlarmSupervNoAgent(int group) {
    tm_accueil *team = reception_of(group);
    if (team == nullptr) return;
    const bool no_agent = p_tagpbx[group].nb_active + team->nb_live_overflow == 0;
    // The flag is stored first because `AlarmOnTeam` reads it. It is kept up to date even while
    // forwarding makes it irrelevant.
    if (std::exchange(team->no_live_position, no_agent) != no_agent)
        follow_cause(pbx_acc_idx(group), no_agent);
}

void SetAlarmOnSuperv(int group) {
    if (!supervised_team(group)) return;
    (AlarmOnSuperv(nulog_superv(group)) ? SendAlarmToSuperv : ResetAlarmOnSuperv)(pbx_acc_idx(group));
}
