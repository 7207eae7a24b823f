// The supervision of reception groups: their options, the counts of their waiting calls, and the alarm on the
// supervisor's set when a group has no live position or one of its guides is out of service.
//
// A `group` is a hunt group, an `index` a reception record, which must exist unless it is said otherwise.
#pragma once

#include <cstdint>

#include "attendant/hunt_groups.h"

// Asked by the running exchange.

// Options of a group; false for any number that is no reception group.
inline bool has_option(int group, bool tm_accueil::*option) {
    return reception_of(group) != nullptr && reception_of(group)->*option;
}
inline bool helpextcall(int group) { return has_option(group, &tm_accueil::helpextcall); }
inline bool ktx_acd(int group) { return has_option(group, &tm_accueil::ktx_acd); }
inline bool listendisp(int group) { return has_option(group, &tm_accueil::listendisp); }
inline bool rexact(int group) { return has_option(group, &tm_accueil::rexact); }
inline bool wdrwauth(int group) { return has_option(group, &tm_accueil::wdrwauth); }
inline bool forw_act(int group) { return reception_of(group) != nullptr && forw_act(*reception_of(group)); }
int nulog_superv(int group);  // -1 none
inline bool supervised_team(int group) { return nulog_superv(group) != -1; }
bool rvpaff(int station);          // of the station's group
bool acdtrk(int group, int neqt);  // the equipment is a trunk of the group's trunk group

// The states of a station in which it may ask its supervisor for help; the second needs the group's option.
enum zdetatposte : std::uint8_t { on_incoming_call = 2, on_outgoing_call = 3 };
constexpr bool help_out_comp_state(int state) {
    return state == on_incoming_call || state == on_outgoing_call;
}
bool help_is_possible(int group, int state);

// The station counts in the statistics of its reception group. Gives its hunt group, and whether it has one
// of the base positions.
bool effacdstat(int station, bool *is_base = nullptr, int *group = nullptr);
bool acdbasestat(int station);  // it counts, has such a position, and the group is not forwarded

// Compares a counter with the calls that were counted. One that is too high is lowered and answers `bit`; one
// that is too low stays and answers the same bit of the next byte.
int CheckCounter(int bit, int count, std::uint8_t *stored);
// That for the seven call counters, with the bits 0 to 6, by the states of the trunks.
int AcdTrkCounters(int index);

// Icons of a supervision key, and what the supervisor's lamp shows for the worst of his keys.
enum queue_icon : std::uint8_t {
    no_call_icon = 45,
    short_queue_icon = 166,
    long_queue_icon,
    full_queue_icon
};
int StateOfWaitingQueueIcon(int index);  // any number
int WorstStateLedOnSuperv(int station);
void mjdio(int station, int key, int icon);  // sets the icon of a key, on a digital set that is in service

bool AlarmOnTeam(int index);      // something fails that the group needs now
bool AlarmOnSuperv(int station);  // in one of the groups that he supervises
// Notes that a guide has failed, or works again, wherever the group uses it. Answers whether that is news.
bool UpdateAlarmVgOnTeam(int guide, int index, bool failed);

// Raise and end the alarm on the supervisor's set. The main CPU tells the set of each change.
void SendAlarmToSuperv(int index);
void ResetAlarmOnSuperv(int index);

// Bring the alarms up to date: after a guide has failed or come back; after a group's positions have changed;
// for the supervisor of a group. An alarm ends only when none of his groups has one.
void SetAlarmSupervVgOs(int guide, bool failed);
void SetAlarmSupervNoAgent(int group);
void SetAlarmOnSuperv(int group);
