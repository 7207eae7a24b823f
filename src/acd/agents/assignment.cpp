/*
 * Puts operators into the chain of the group that they serve and takes them out, and keeps the
 * list of those attached to a group. The chain, the operator's `aff_pg` and `aff_position` and the
 * count of steady agents have to change together. Joining therefore links the operator first and
 * shows him last, while leaving hides him first and unlinks him last. A successful change of an
 * attached list ends by copying the new positions to the operators in the chain.
 */
#include "acd/agents/assignment.h"

#include <optional>

#include "acd/agents/agent_visibility.h"
#include "acd/agents/business_keys.h"
#include "acd/numbers.h"

namespace {

// Where an operator enters the chain of a group; nothing when its way of searching takes nobody.
std::optional<int> rank_in_chain(int pg, int position, bool keep_position) {
    // A group of another kind takes the newcomer in front, whatever position was asked and before
    // its way of searching is looked at.
    if (processing_group(pg).kind != pg_agents) return AffAgAnchor::in_front;
    const int search = ACD_SearchType(pg);
    if (search >= search_none) return std::nullopt;
    return search == search_by_position || keep_position ? position : AffAgAnchor::at_end;
}

// Agents with several lines are counted when they are shown.
bool counts_as_steady(int nulog) { return ACD_IsSteadyFree(nulog) && !ACD_IsAgMulti(nulog); }

// `aff_pg` leads to the chain, so it is cleared only after the agent has left it. When he is in no
// chain nothing changes.
acd_result leave_chain(int nulog) {
    typ_spe_ag &agent = agent_data(nulog);
    AffAgAnchor *anchor = ACD_AffList(agent.aff_pg);
    if (anchor == nullptr || !anchor->SuppressAgent(nulog)) return acd_no_group;
    if (counts_as_steady(nulog)) ACD_SupSteadyAgent(nulog);
    agent.aff_pg = agent.aff_position = -1;
    return acd_done;
}

}  // namespace

acd_result ACD_InsertInAffList(int nulog, int pg, int position, bool keep_position) {
    typ_spe_ag &agent = agent_data(nulog);
    AffAgAnchor *anchor = ACD_AffList(pg);
    // An operator is in one chain at a time. Even to move within his group he must be taken out
    // first.
    if (anchor == nullptr || agent.aff_pg != -1) return acd_no_group;
    if (anchor->count >= anchor->capacity) return acd_chain_full;
    const std::optional<int> rank = rank_in_chain(pg, position, keep_position);
    if (!rank || !anchor->InsertAgent(nulog, *rank)) return acd_refused;

    agent.aff_pg = static_cast<std::int16_t>(pg);
    agent.aff_position = static_cast<std::int16_t>(position);
    if (counts_as_steady(nulog)) ACD_AddSteadyAgent(nulog);
    // Someone unavailable is assigned all the same, only without being shown.
    if (agent.station_state != agent_in_distribution || agent.calling_state == calling_unavailable)
        return acd_done;
    // No line key is known here, hence `force` with -1. Only acd_refused undoes the assignment;
    // after another failure he stays in the chain and the caller gets the result.
    const acd_result shown = ACD_ShowAgent(nulog, true, -1);
    if (shown == acd_refused) leave_chain(nulog);
    return shown;
}

acd_result ACD_SuppressFromAffList(int nulog) {
    // If hiding fails he keeps his place in the chain.
    if (ACD_GetStationState(nulog) == agent_in_distribution)
        if (const acd_result hidden = ACD_HideAgent(nulog, true, -1); hidden != acd_done) return hidden;
    return leave_chain(nulog);
}

acd_result ACD_InsertInAttList(int nulog, int pg, int position) {
    AttachList *list = ACD_AttList(pg);
    if (list == nullptr) return acd_no_group;
    if (!list->Insert(nulog, position)) return acd_not_attached;
    ACD_UpdateAgPosition(pg);
    return acd_done;
}

acd_result ACD_SuppressFromAttList(int nulog, int pg) {
    AttachList *list = ACD_AttList(pg);
    if (list == nullptr || !list->Suppress(nulog)) return acd_no_group;
    ACD_UpdateAgPosition(pg);
    return acd_done;
}

// One insertion or removal can shift the others, so the whole chain is read anew. An agent who is
// assigned but no longer attached gets -1.
void ACD_UpdateAgPosition(int pg) {
    if (const AffAgAnchor *anchor = ACD_AffList(pg))
        for (const int agent : *anchor)
            ACD_AffPosition(agent) = static_cast<std::int16_t>(ACD_AttPos(pg, agent));
}

int ACD_AttPos(int pg, int nulog) {
    const AttachList *list = ACD_AttList(pg);
    return list == nullptr ? -1 : list->GetPosition(nulog);
}

int ACD_SearchType(int pg) {
    switch (ACD_PgGroupType(pg)) {
        case pg_agents:
        case pg_voice_servers:
        case pg_waiting_voice_servers:
            return processing_group(pg).agents.modcycle;
        case pg_remote:
            return processing_group(pg).remote.rech_type;
        default:
            return search_none;
    }
}

int SupLogNum(int pg, int place) {
    const typ_pg *group = record_at(pt_tab_pg, pg);
    return group == nullptr || !group->agents.supervisors.contains(place)
               ? -1
               : group->agents.supervisors[place].station;
}
