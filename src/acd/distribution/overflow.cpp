/*
 * Finds waiting calls that would be left without an agent when a group closes or an agent leaves,
 * and either reports this or asks for their overflow. Waiting queues are judged by their open
 * directions, calls in rooms routed by skills by the agents they name. The tests read the current
 * state, so an agent who is about to leave has to be hidden while they run.
 */
#include "acd/distribution/overflow.h"

#include <algorithm>
#include <vector>

#include "acd/agents/agent_visibility.h"
#include "acd/agents/assignment.h"
#include "acd/callers.h"
#include "acd/distribution/call_queues.h"
#include "acd/distribution/skill_routing.h"
#include "acd/events.h"
#include "acd/numbers.h"
#include "acd/operator_kinds.h"
#include "base/call_events.h"

namespace {

// The waiting rooms, virtual ones too, from which the rule in force has a direction to a group.
std::vector<int> rooms_served_by(int pg) {
    std::vector<int> rooms;
    // Asks whether the direction is in the rule, not whether it is open, so the rooms are still
    // found after the group has closed.
    for (const DirBox &direction : processing_group(pg).rg_dir_list)
        if (ACD_DirRgPgExist(direction.sec_dir) && routes_by_skills(direction.key))
            rooms.push_back(direction.key);
    return rooms;
}

bool is_stranded(int room, int call) {
    return (is_waiting_room(room) ? ACD_WRAtLeastOneAgentOK(call) : ACD_VWRAtLeastOneAgentOK(call)) ==
           agent_not_eligible;
}

void request_overflow_of(int room, int call) { send_evt(resource_group(room).neqt, wake_up_event, call, 0); }

bool names_agent(int room, int call, int agent) {
    const DynamicAgentGroup &agents =
        is_waiting_room(room) ? caller_of(call)->agents : pt_tabVirtualTrunk[call]->agents;
    return agents.Get(ptdopost[agent]->zd.numan) != nullptr;
}

bool handle_stranded_calls(int agent, int pg, bool request_overflow) {
    for (const int room : rooms_served_by(pg))
        for (const int call : waiting_calls(room)) {
            // A call that does not name the agent is passed over even when stranded, since his
            // leaving is not the cause.
            if (!names_agent(room, call, agent) || !is_stranded(room, call)) continue;
            if (!request_overflow) return false;
            request_overflow_of(room, call);
        }
    return true;
}

// Agents who are not local or not eligible do not count. Eligible agents in groups 3 and 5 make
// the answer false for both; in 3 alone, true for 3. With none eligible it is false, as the call
// loses nothing when the group closes.
bool depends_on_group(int call, int pg) {
    bool served_by_it = false;
    for (const BoxWithAgent &entry : caller_of(call)->agents) {
        if (!entry.IsLocalAgent() || ACD_ACRIsAgentOK(call, entry.station) == agent_not_eligible) continue;
        if (ACD_AffPg(entry.station) != pg) return false;
        served_by_it = true;
    }
    return served_by_it;
}

}  // namespace

bool ACD_DirRgPgExist(int sec_dir) {
    const sec_rule_entry *entry = current_sec_entry(sec_dir);
    return entry != nullptr && entry->in_rule;
}

bool ACD_DirRgPgOpen(int sec_dir) { return !ACD_DirRgPgClose(sec_dir); }

bool ACD_IsOpen_direc_Exists(int pg, int rg) {
    const auto &directions = resource_group(rg).pg_dir_list;
    return std::none_of(directions.begin(), directions.end(),
                        [pg](const DirBox &to) { return to.key != pg && ACD_DirRgPgOpen(to.sec_dir); });
}

bool ACD_IsWaitQueueEmpty(int rg) {
    int call;
    return ACD_GetHeadCall(rg, &call) == queue_empty;
}

bool ACD_AtLeastOneRemotePGOpen(int rg) {
    const auto &directions = resource_group(rg).pg_dir_list;
    return std::any_of(directions.begin(), directions.end(), [](const DirBox &to) {
        return ACD_TypeProcGroup(to.key, pg_remote) && ACD_RgCanAccessPg(&to);
    });
}

bool ACD_Test_Close_Pg(int pg) {
    const auto &directions = processing_group(pg).rg_dir_list;
    // A direction forbids the closing when it is in use and open, calls wait in its queue, and
    // these have no other open direction.
    return std::none_of(directions.begin(), directions.end(), [pg](const DirBox &from) {
        return ACD_DirRgPgExist(from.sec_dir) && ACD_DirRgPgOpen(from.sec_dir) &&
               !routes_by_skills(from.key) && !ACD_IsWaitQueueEmpty(from.key) &&
               ACD_IsOpen_direc_Exists(pg, from.key);
    });
}

bool ACD_PgCloseTest_ACR(int pg) {
    for (const int room : rooms_served_by(pg))
        if (is_waiting_room(room))
            for (const int call : waiting_calls(room))
                if (depends_on_group(call, pg)) return false;
    return true;
}

bool ACD_CallOverflowRequest_or_PgCloseTest_ACR(int agent, int pg, bool request_overflow, bool hide) {
    if (!hide) return handle_stranded_calls(agent, pg, request_overflow);
    const typ_AgCallingState state = ACD_GetCallingState(agent);
    // Changed for the search alone, and put back below whatever the answer. For an agent whom
    // ACD_IsOperatorACR refuses nothing is searched and the test passes.
    ACD_SetCallingState(agent, calling_unavailable);
    const bool passed = !ACD_IsOperatorACR(agent) || handle_stranded_calls(agent, pg, request_overflow);
    ACD_SetCallingState(agent, state);
    return passed;
}

void ACD_Close_RG_PG_CallOverflowRequest_ACR(int rg) {
    if (!routes_by_skills(rg)) return;
    // No agent is given, so stranded calls are taken whomever they name, unlike in
    // handle_stranded_calls.
    for (const int call : waiting_calls(rg))
        if (is_stranded(rg, call)) request_overflow_of(rg, call);
}

void ACD_Close_PG_RG_CallOverflowRequest_ACR(int pg) {
    for (const int room : rooms_served_by(pg)) ACD_Close_RG_PG_CallOverflowRequest_ACR(room);
}
