/*
 * Decides which agents a group's search may find and keeps `current` of its chain on the one to
 * take next. Showing and hiding check the assignment first, then search around the ring, then
 * bring the shown count, the group's presence and the agent's own flag into line. When the first
 * free agent changes, open virtual resource groups with an empty queue are told. For agents with
 * several lines, being shown also decides whether they count as steady free. The last functions
 * find resource groups through a pilot's current table.
 */
#include "acd/agents/agent_visibility.h"

#include <algorithm>

#include "acd/agents/assignment.h"
#include "acd/agents/business_keys.h"
#include "acd/distribution/skill_routing.h"
#include "acd/events.h"
#include "acd/numbers.h"
#include "base/call_events.h"

namespace {

constexpr std::int16_t nobody = -1;

bool has_several_lines(int nulog) { return ptdopost[nulog]->zd.postmultil; }

// With several lines and without `force`, `key` must be an ACD line: if that is key 3, key 2 gets
// acd_not_assigned. With one line the key is not looked at.
acd_result may_change_visibility(int nulog, bool force, int key) {
    const int pg = ACD_AffPg(nulog), neqt = ptdopost[nulog]->neqt;
    if (!AffAgentACDV2(neqt) || (has_several_lines(nulog) && !force && !ACD_IsMultiAgAcdLine(neqt, key)))
        return acd_not_assigned;
    return ACD_AffList(pg) == nullptr ? acd_no_group : acd_done;
}

// Null for who is not an assigned operator.
const typ_pg *assigned_group(int nulog) {
    const typ_spe_ag *agent = find_agent_data(nulog);
    return agent != nullptr && AffAgentACDV2(ptdopost[nulog]->neqt) ? record_at(pt_tab_pg, agent->aff_pg)
                                                                    : nullptr;
}

// An agent with one line passes the second test whatever his flag says, so his availability alone
// decides.
bool is_candidate(int agent) { return ACD_IsAgentOK(agent) == agent_can_take && ACD_IsMmcduShowed(agent); }

// The agent to take in a round that begins at `start` and leaves out `except`.
int first_free(int start, int except = nobody) {
    int at_email = nobody;
    for (const int agent : AffAgAnchor::from(start)) {
        if (agent == except || !is_candidate(agent)) continue;
        // Just the first candidate at an e-mail is held back; the next candidate is returned even
        // if he is at an e-mail too. With 1 and 2 both at one, a round from 1 gives 2.
        if (at_email != nobody || !ACD_IsAgentInEmailCom(ptdopost[agent]->neqt)) return agent;
        at_email = agent;
    }
    return at_email;
}

}  // namespace

bool SetHeadFirstFree(AffAgAnchor *anchor) {
    const int agent = first_free(anchor->head);
    // If the chain has agents but no candidate, `current` keeps its value, so a refused
    // ACD_ShowAgent does not disturb it.
    if (agent != nobody || anchor->count == 0) anchor->current = static_cast<std::int16_t>(agent);
    return agent != nobody;
}

bool SetHeadNextFree(AffAgAnchor *anchor) {
    const int agent = anchor->count == 0 ? nobody : first_free(anchor->current, anchor->current);
    // Written even if nobody was found: -1 then stands for a group without a free agent.
    anchor->current = static_cast<std::int16_t>(agent);
    return agent != nobody;
}

int GetNextFree(const AffAgAnchor &anchor, int agent) {
    const int next = anchor.count == 0 ? nobody : first_free(agent, agent);
    // The agent asked about comes back if there is no other, so the result cannot tell whether a
    // successor exists.
    return next == nobody ? agent : next;
}

acd_result ACD_HideAgent(int nulog, bool force, int key) {
    if (const acd_result result = may_change_visibility(nulog, force, key); result != acd_done) return result;
    typ_spe_ag &agent = agent_data(nulog);
    // A repeated call ends here, which keeps the count from going down twice.
    if (!agent.shown) return acd_done;

    AffAgAnchor &anchor = *ACD_AffList(agent.aff_pg);
    if (anchor.current == nulog) {
        // The successor has to be found before the virtual groups are told and before the presence
        // is derived from `current`.
        SetHeadNextFree(&anchor);
        ACD_ComputePLTROnHideAgent(agent.aff_pg);
    }
    if (anchor.shown_count > 0) --anchor.shown_count;
    if (anchor.current == -1) processing_group(agent.aff_pg).presence = no_agent_free;
    agent.shown = false;
    // The steady count of agents with one line follows their states instead.
    if (has_several_lines(nulog)) ACD_SupSteadyAgent(nulog);
    return acd_done;
}

acd_result ACD_ShowAgent(int nulog, bool force, int key) {
    if (const acd_result result = may_change_visibility(nulog, force, key); result != acd_done) return result;
    typ_spe_ag &agent = agent_data(nulog);
    if (agent.shown) return acd_done;
    if (agent.station_state != agent_in_distribution) return acd_refused;

    AffAgAnchor &anchor = *ACD_AffList(agent.aff_pg);
    agent.shown = true;  // or the search would pass him over
    // Refuses when nobody in the chain can take a call. A busy agent is therefore shown if a
    // colleague is free.
    if (!SetHeadFirstFree(&anchor)) {
        agent.shown = false;
        return acd_refused;
    }
    ++anchor.shown_count;
    // Nothing is told when another agent stands before him in the search.
    if (anchor.current == nulog) ACD_ComputePLTROnShowAgent(agent.aff_pg);
    processing_group(agent.aff_pg).presence = agents_free;
    if (has_several_lines(nulog)) ACD_AddSteadyAgent(nulog);
    return acd_done;
}

bool ACD_HideAutorise(int nulog) {
    const typ_pg *group = assigned_group(nulog);
    // The opposite of ACD_ShowAutorise for an assigned agent with a group; for others both answer
    // false.
    return group != nullptr && !group->agents.AcdCallOnBusyAg;
}

bool ACD_ShowAutorise(int nulog) {
    const typ_pg *group = assigned_group(nulog);
    return group != nullptr && group->agents.AcdCallOnBusyAg;
}

bool ACD_IsMmcduShowed(int nulog) { return agent_data(nulog).shown || !has_several_lines(nulog); }

void ACD_ComputePLTROnShowAgent(int pg) {
    if (!ACD_ProcGroup(pg) || !ACD_PgIsOpen(pg)) return;
    for (const DirBox &direction : processing_group(pg).rg_dir_list) {
        const int rg = direction.key;
        // The group's own openness was tested above; here the direction and the resource group
        // must be open too. A queue that already holds calls is not told.
        if (!ACD_DirRgPgClose(direction.sec_dir) && ACD_RgIsOpen(rg) && ACD_IsRgGroupTypeVirtual(rg) &&
            resource_group(rg).virtual_queue.empty() && ACD_AtLeastOnePilotOnPLTRMode(rg))
            send_evt(resource_group(rg).neqt, free_agents_event, first_agent_changed, 0);
    }
}

bool ACD_AtLeastOnePilotOnPLTRMode(int rg) {
    for (const Box &listed : resource_group(rg).pilot_list) {
        const typ_pil *pilot = record_at(pt_tab_pil, listed.key);
        // The list may name a pilot that has no record.
        if (pilot == nullptr) continue;
        for (const DialogContext *context : pilot->destinations)
            if (context->searchType == search_pltr) return true;
    }
    return false;
}

int ACD_GetVirtualQueue(int pilot, typ_RgTyp type, bool all) {
    const typ_pil &record = pilot_record(pilot);
    if (record.cur_dir == nullptr || record.emergency) return -1;
    // The first match in the order of the table wins. `all` drops the tests for being open, but
    // not the type, nor the need for a current table and no emergency.
    for (const PiRgBox &direction : record.cur_dir->rg_list)
        if (ACD_RgGroupType(direction.key) == type &&
            (all || (ACD_PiRgIsOpen(direction) && ACD_RgIsOpen(direction.key))))
            return direction.key;
    return -1;
}

void ACD_SendPilotState(int pilot) {
    constexpr int pilot_state_changed = 7;
    const typ_pil *record = record_at(pt_tab_pil, pilot);
    // Without a record or a destination nothing is sent; otherwise the id of the first destination
    // goes along.
    if (const DialogContext *first = record == nullptr ? nullptr : record->destinations.getFirst())
        send_evt(distributor_neqt(), dialog_request_event, pilot_state_changed, 1, first->id);
}

bool ACD_PgCanAccessPilot(int pg, int pilot) {
    const typ_PiRule *table = pilot_record(pilot).cur_dir;
    // Whether the directions are open is not asked: a pilot whose queue is closed still counts as
    // reachable.
    return table != nullptr &&
           std::any_of(table->rg_list.begin(), table->rg_list.end(), [pg](const PiRgBox &direction) {
               return resource_group(direction.key).pg_dir_list.Get(pg) != nullptr;
           });
}
