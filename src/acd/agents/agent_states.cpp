/*
 * Stores an agent's station state and calling state and carries out what follows from a change.
 * Both setters take the same path: they note whether the agent was steady free, store the new
 * state, then tell his supervisor and correct his group's steady count. Since the check reads the
 * stored fields, the old answer has to be taken before the store. When the count reaches 1 or
 * drops to 0, virtual resource groups are told. The remaining functions derive a starting state
 * from the group or the set, test the role on an equipment, and reset persistent states and
 * pending changes of group.
 */
#include "acd/agents/agent_states.h"

#include "acd/agents/agent_visibility.h"
#include "acd/agents/assignment.h"
#include "acd/agents/business_keys.h"
#include "acd/agents/busy_time.h"
#include "acd/events.h"
#include "acd/numbers.h"
#include "acd/operator_kinds.h"
#include "base/call_events.h"
#include "base/is_one_of.h"
#include "check/maxima.h"
#include "check/system_variables.h"

namespace {

// The role of the assigned station on an equipment; acd_none when there is none.
typ_ACDTyp assigned_role(int neqt) {
    // The upper bound is tested before `set_on` is called, so a number past the table gives
    // acd_none.
    const poste_tel *set = neqt < max_nb_eqt() ? set_on(neqt) : nullptr;
    return set != nullptr && ACD_IsAffected(set->nulog) ? static_cast<typ_ACDTyp>(operator_kind(set->nulog))
                                                        : acd_none;
}

// The supervisor is told even if the new state equals the old one. Agents with several lines leave
// before the count is touched, because ACD_ShowAgent and ACD_HideAgent count them.
void after_state_change(int nulog, bool was_steady) {
    if (const poste_tel *supervisor = find_station(ACD_LogNumSup(nulog)))
        send_evt(supervisor->neqt, supervised_agent_event, 0, 0);
    if (ACD_IsSteadyFree(nulog) == was_steady || ACD_IsAgMulti(nulog)) return;
    if (was_steady)
        ACD_SupSteadyAgent(nulog);
    else
        ACD_AddSteadyAgent(nulog);
}

// Tells the virtual resource groups of a group that still have `former` as their `steady_idr`.
void tell_virtual_groups(const typ_pg &group, int former) {
    if (group.man_closed) return;
    for (const DirBox &direction : group.rg_dir_list) {
        const sec_rule_entry *entry = current_sec_entry(direction.sec_dir);
        if (entry == nullptr || entry->dir_closed || !ACD_IsRgGroupTypeVirtual(direction.key)) continue;
        const typ_rg &rg = resource_group(direction.key);
        // `steady_idr` of the resource group is read here but not written, so that group is told
        // again as long as its record keeps the `former` value.
        if (rg.steady_idr == former) send_evt(rg.neqt, free_agents_event, steady_agents_changed, 0);
    }
}

// Reads `ptdopost[nulog]` without a test, so the station must exist.
acd_result assignment_of(int nulog) {
    const int pg = ACD_AffPg(nulog);
    if (!AffAgentACDV2(ptdopost[nulog]->neqt)) return acd_not_assigned;
    return ACD_AffList(pg) == nullptr ? acd_no_group : acd_done;
}

// Calling states at whose end an agent can take the next call.
bool ends_call(int state) { return is_one_of(state, {21, 23, 38, 43}); }
bool ends_wrapup(int state) { return is_one_of(state, {30, 31, 33, 34, 36, 37}); }

// The medium of the calls that are handled in each persistent state.
constexpr int no_medium = -1;
// The entries follow the order of the kinds from persistent_wrapup to persistent_callback. A
// wrap-up belongs to no medium.
constexpr bounded_array<int, persistent_wrapup, persistent_callback> medium_of_state{
    {no_medium, medium_email, medium_campaign, medium_chat, medium_callback_audio}};

void end_if_active(int nulog, persistent_state_kind kind) {
    const persistent_state &state = agent_data(nulog).persistent[kind];
    if (state.state != 0 && state.active) end_persistent_state(nulog, kind);
}

}  // namespace

void ACD_SetStationState(int nulog, typ_AgStationState state) {
    const bool was_steady = ACD_IsSteadyFree(nulog);
    agent_data(nulog).station_state = state;
    after_state_change(nulog, was_steady);
}

void ACD_SetCallingState(int nulog, typ_AgCallingState state) {
    typ_spe_ag &agent = agent_data(nulog);
    const bool was_steady = ACD_IsSteadyFree(nulog);
    const typ_AgCallingState old_state = agent.calling_state;
    std::uint8_t &email = agent.persistent[persistent_email].state;
    // `email` refers into the agent's record, so this changes the stored state. Ringing interrupts
    // a pending e-mail; an e-mail in another state is left as it is.
    if (email == email_pending && (state == calling_ringing || state == calling_ringing_too))
        email = email_interrupted;
    agent.calling_state = state;
    after_state_change(nulog, was_steady);
    ACD_ACRBusyAgentTime(nulog);
    // The record already holds the new state, so the old one has to be handed over.
    if (ptdopost[nulog]->zd.postmultil) ACD_ShowAgentIfFree(nulog, old_state);
}

void SetAgentStationState(int nulog, int pg) {
    ACD_SetStationState(nulog, processing_group(pg).agents.ret_in ? agent_withdrawn : agent_in_distribution);
}

void SetAgentCallingState(int nulog) {
    ACD_SetCallingState(nulog, ACD_Horserv(nulog) ? calling_unavailable : calling_free);
}

bool ACD_IsSteadyFree(int nulog) {
    const typ_spe_ag &agent = agent_data(nulog);
    // The same stored states can give different answers on two CPUs: calling_free_on_main_cpu
    // counts just where `role_cpu` is role_main.
    return agent.station_state == agent_in_distribution &&
           (agent.calling_state == calling_free ||
            (agent.calling_state == calling_free_on_main_cpu && role_cpu == role_main));
}

// Does not check whether the agent is counted already, so it must be called once per change to
// steady free.
acd_result ACD_AddSteadyAgent(int nulog) {
    if (const acd_result result = assignment_of(nulog); result != acd_done) return result;
    typ_pg &group = processing_group(ACD_AffPg(nulog));
    group.agents.steady_idr = agents_free;
    // The step from 0 to 1 is told; a second agent raises the count to 2 silently.
    if (++group.agents.anchor->steady_count == 1) tell_virtual_groups(group, no_agent_free);
    return acd_done;
}

acd_result ACD_SupSteadyAgent(int nulog) {
    if (const acd_result result = assignment_of(nulog); result != acd_done) return result;
    typ_pg &group = processing_group(ACD_AffPg(nulog));
    std::int16_t &count = group.agents.anchor->steady_count;
    // A surplus call leaves the count at 0 but still runs the branch below.
    if (count > 0) --count;
    if (count == 0) {
        group.agents.steady_idr = no_agent_free;
        tell_virtual_groups(group, agents_free);
    }
    return acd_done;
}

void ACD_ShowAgentIfFree(int nulog, typ_AgCallingState old_state) {
    const typ_spe_ag &agent = agent_data(nulog);
    const typ_pg *group = record_at(pt_tab_pg, agent.aff_pg);
    // After state 33 he is shown if `eternel_wrup` is off; after 21 the flag does not matter;
    // after 12 he stays hidden.
    const bool wrapup_over = ends_wrapup(old_state) && group != nullptr && !group->agents.eternel_wrup;
    if (!wrapup_over && !ends_call(old_state)) return;
    if (ACD_IsAgentMultiOK(nulog) != agent_can_take || agent.shown) return;
    // Forced, because no particular line is meant and key -1 would fail the line test.
    ACD_ShowAgent(nulog, true, -1);
    ACD_MultiSendEvtSelectCall(nulog);
}

bool ACD_Horserv(int nulog) {
    // In service means that no bit of `etat` above the lowest is set and neither bit 1 nor bit 2
    // of `sous_etat`. So 1 with 0xF9 is in service, 2 with 0 is not.
    constexpr std::uint8_t in_state = 0xFE, in_substate = 0x06;
    const poste_tel *station = ptdopost[nulog];
    if (station == nullptr) trap();
    return (station->etat & in_state) != 0 || (station->sous_etat & in_substate) != 0;
}

bool AffAgentACDV2(int neqt) {
    const typ_ACDTyp role = assigned_role(neqt);
    return isACDAgentType(role) || role == acd_voice_server;
}

bool AffAgentACDV2_Phys(int neqt) { return isACDAgentType(assigned_role(neqt)); }

void ACD_InitSpeIvr(int nulog) {
    if (typ_spe_ivr *part = agent_data(nulog).spe_ivr) *part = {};
}

void RazNotIdleModification(int nulog) {
    typ_spe_ag &agent = agent_data(nulog);
    // Must come before the reset below, since `pending_pg` is what leads to the group whose count
    // goes down.
    if (typ_pg *group = record_at(pt_tab_pg, agent.pending_pg)) --group->agents.pending_agents;
    agent.pending_pg = -1;
    agent.newcanwith = false;
}

void end_persistent_state(int nulog, int kind) {
    typ_spe_ag &agent = agent_data(nulog);
    if (!agent.persistent.contains(kind)) return;
    agent.persistent[kind] = {};
    // Falls back to voice just when the current call is of the ended medium: ending a campaign
    // during a chat leaves the chat.
    if (agent.cur_call_type == medium_of_state[kind]) agent.cur_call_type = medium_voice;
    if (agent.persistent_kind == kind) agent.persistent_kind = persistent_none;
}

void ACD_Raz_WrapUp_Campaign_Eternel(int nulog) {
    ACD_Raz_WrapUp_Eternel(nulog);
    end_if_active(nulog, persistent_campaign);
}

void ACD_Raz_WrapUp_Campaign_Callback_Eternel(int nulog) {
    ACD_Raz_WrapUp_Campaign_Eternel(nulog);
    end_if_active(nulog, persistent_callback);
}

void ACD_Raz_CCX_States(int nulog) { end_persistent_state(nulog, agent_data(nulog).persistent_kind); }

void ACD_Raz_Etats_Eternel(int nulog) {
    // Inactive states are ended too, unlike in the two functions above that name a campaign.
    for (int kind = persistent_wrapup; kind <= persistent_callback; ++kind) end_persistent_state(nulog, kind);
}
