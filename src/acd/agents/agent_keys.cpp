/*
 * Finds the keys on which operators see groups and pilots, and has them refreshed by events sent
 * to the `neqt` of each set; nothing is drawn here. The refreshing functions walk a group's ring
 * of agents and then its supervisors, look up the key with rectouc_jq_v2 and leave out sets that
 * take no events. The others wake an agent or a resource group, or look for another available
 * agent.
 */
#include "acd/agents/agent_keys.h"

#include "acd/agents/assignment.h"
#include "acd/events.h"
#include "acd/numbers.h"
#include "acd/operator_kinds.h"
#include "base/call_events.h"
#include "check/system_variables.h"
#include "terminals/keys/key_search.h"
#include "terminals/keys/keys.h"
#include "terminals/service_state.h"

namespace {

constexpr int any_operators_key = 15;  // a key_function

bool takes_key_events(int station) {
    return ACD_IsLogged(station) && (ptdopost[station]->etat & horserv) == 0;
}

// Takes the -1 of a fruitless search, so callers need not test for it.
void refresh_key(int station, int key) {
    if (key != -1 && takes_key_events(station)) send_evt(ptdopost[station]->neqt, key_icon_event, key, 0);
}

}  // namespace

int rectouc_jq_v2(int station, bool by_group, int function, int value) {
    const poste_tel *set = find_station(station);
    if (set == nullptr || set->zd.pt_rall == nullptr ||
        (set->zd.typterm != xj2_set && set->zd.typterm != jq_qev_c_set))
        return -1;
    // `value` is compared with a pilot or a group, depending on the function; a function not named
    // here fits no key.
    const auto fits = [&](const typ_keyinfo &key) {
        if (function == group_entry_key) return key.grp == value;
        if (function == group_withdrawal_key) return !by_group || key.grp == value || key.grp == no_key_group;
        return function == any_operators_key || (function == reception_group_key && ACD_IsSuperv(station));
    };
    const ralpost &keys = *set->zd.pt_rall;
    // Goes downwards, so the highest key wins: with `by_group` and group 12, key 7 without a group
    // is returned before key 3 that names 12.
    for (int key = last_key(keys); key >= 1; --key)
        if (is_programmed(keys, key, function) && fits(keys.infotou[key])) return key;
    return -1;
}

void ACD_IconGTClose(int station, int pg, int icon, bool is_supervisor) {
    const int key = rectouc_jq_v2(station, is_supervisor, group_withdrawal_key, pg);
    if (key == -1) {
        // Only an agent falls back on his display; a supervisor without a key gets nothing.
        if (!is_supervisor && takes_key_events(station))
            send_evt(ptdopost[station]->neqt, display_event, 0, 0);
        return;
    }
    // The search found a key, so the set and its `pt_rall` are known not to be null.
    poste_tel &set = *ptdopost[station];
    if (icon != icon_as_it_is && set.typterm == digital_station)
        set.zd.pt_rall->infotou[key].etat_tou = icon == key_active ? key_active : key_inactive;
    refresh_key(station, key);
}

void ACD_icone_gt_close(int station, int pg, int icon) {
    // The round starts at `current`, or at the head if there is none, and ends at the first agent
    // who is not logged on, whoever follows him. Supervisors are in no such order, so below each
    // is tested for himself.
    if (const AffAgAnchor *anchor = ACD_AffList(pg))
        for (const int agent : AffAgAnchor::from(anchor->current != -1 ? anchor->current : anchor->head)) {
            if (!ACD_IsLogged(agent)) break;
            if (agent != station) ACD_IconGTClose(agent, pg, icon, false);
        }
    for (const supervisor_place &place : processing_group(pg).agents.supervisors)
        if (place.station != station && ACD_IsLogged(place.station))
            ACD_IconGTClose(place.station, pg, icon, true);
}

// Who supervises several groups is refreshed once for each of them.
void ACD_icone_rvg_pilote(int pilot) {
    const auto refresh = [pilot](int station) {
        refresh_key(station, rectouc_jq_v2(station, false, group_entry_key, pilot));
    };
    for (int pg = 0; pg < processing_groups; ++pg) {
        if (!ACD_TypeProcGroup(pg, pg_agents)) continue;
        if (const AffAgAnchor *anchor = ACD_AffList(pg))
            for (const int agent : *anchor) refresh(agent);
        for (const supervisor_place &place : processing_group(pg).agents.supervisors) refresh(place.station);
    }
}

// One agent alone gets the event, and nobody does if he is not logged on.
void ACD_WakeUpAgOnPgOpen(int pg) {
    const AffAgAnchor *anchor = ACD_AffList(pg);
    if (role_cpu == role_main && anchor != nullptr && ACD_IsLogged(anchor->current))
        send_evt(ptdopost[anchor->current]->neqt, wake_up_event, 0, 0);
}

// Moves no call itself: it sends one event to the group, and none when the queues looked at are
// empty.
void ACD_RGBlock(int rg) {
    const bool holds_calls = ACD_IsRgGroupTypeNormal(rg)
                                 ? !ACD_PrioWQ(rg).empty() || !ACD_NonPrioWQ(rg).empty()
                                 : ACD_IsVirtualWaitingRoom(rg) && !ACD_VirWQ(rg).empty();
    if (holds_calls) send_evt(resource_group(rg).neqt, wake_up_event, -1, 0);
}

// The state of `agent` himself does not count, and a group without a chain answers true.
bool ACD_IsLastAgent(int pg, int agent) {
    if (const AffAgAnchor *anchor = ACD_AffList(pg))
        for (const int other : *anchor)
            if (other != agent && is_available(other)) return false;
    return true;
}
