// Whether an agent can take a call is asked in three steps: does he have the skills that the call asks for,
// is he free, and is there an open way from the call's group to his. Then come the searches among all agents
// of a call.
#include "acd/distribution/skill_routing.h"

#include <optional>

#include "acd/agents/agent_visibility.h"
#include "acd/agents/assignment.h"
#include "acd/agents/business_keys.h"
#include "acd/callers.h"
#include "acd/numbers.h"
#include "acd/operator_kinds.h"
#include "base/byte.h"
#include "base/is_one_of.h"
#include "base/trace.h"
#include "features/calls/destination.h"

namespace {

// What real and virtual calls have in common.
struct routed_call {
    int rg, medium;
    // Both references lead into the record of the caller or trunk, so a change to an entry lasts
    // beyond the question, and a routed_call must not outlive that record.
    DynamicAgentGroup &agents;
    const call_profiles &profiles;
};

std::optional<routed_call> find_call(int call, bool is_virtual) {
    if (is_virtual) {
        BoxWithTrunk *trunk = record_at(pt_tabVirtualTrunk, call);
        if (trunk == nullptr) return std::nullopt;
        return routed_call{trunk->rg, trunk->medium, trunk->agents, trunk->profiles};
    }
    acd_caller *caller = caller_of(call);
    if (caller == nullptr) return std::nullopt;
    // The index may lie outside the caller's table. The group is then -1, which ACD_ACRIsAgentOK
    // turns down before it looks up a resource group.
    const int rg = caller->rg_table.contains(caller->rg_index) ? caller->rg_table[caller->rg_index] : -1;
    return routed_call{rg, caller->medium, caller->agents, caller->profiles};
}

// -1 for a medium that needs none.
int skill_of_medium(int medium) {
    return value_of(medium,
                    {{{medium_email}, skill_email},
                     {{medium_chat}, skill_chat},
                     {{medium_callback_ip}, skill_callback_voip},
                     {{medium_callback_audio}, skill_callback_audio},
                     {{medium_cobrowsing}, skill_cobrowsing}},
                    -1);
}

bool has_medium(int agent, int medium) {
    const int skill = skill_of_medium(medium);
    return skill == -1 || ACD_ACRIsSkillActivated(agent, skill);
}

// The rule kind holds flags, and the profile check wins when both are set. With neither flag only
// the medium counts.
bool meets(const routed_call &call, const BoxWithAgent &entry, int agent) {
    if (entry.rule_kind & BoxWithAgent::checks_call_profile) {
        int missing;
        // The remainder keeps the index within the profiles: with three of them, an index of 5
        // reads profile 2.
        return ACD_ACRAgentOKForISM(call.profiles[entry.profile_index % call.profiles.size()], agent,
                                    &missing) &&
               has_medium(agent, call.medium);
    }
    // The medium is not asked for here, so a chat call passes even for an agent without the chat
    // skill.
    if (entry.rule_kind & BoxWithAgent::checks_skill_87)
        return ACD_ACRIsSkillActivated(agent, skill_by_default) && !agent_data(agent).skill_87_blocked;
    return has_medium(agent, call.medium);
}

bool is_skilled_and_available(int agent) { return is_available(agent) && ACD_IsOperatorACR(agent); }

// False also when the group has no list of agents. With -1 as the agent nobody is left out, which
// is how ACD_IsAtLeastOneAgentACR asks for anyone at all.
bool has_skilled_agent_beside(int pg, int agent) {
    if (const AffAgAnchor *anchor = ACD_AffList(pg))
        for (const int other : *anchor)
            if (other != agent && is_skilled_and_available(other)) return true;
    return false;
}

// An agent with several lines must also be shown, a condition that ACD_IsAgentOK does not set.
bool is_free(int agent) {
    if (!ACD_IsAgMulti(agent)) return is_free_state(ACD_GetCallingState(agent));
    return ACD_IsAgentMultiOK(agent) == agent_can_take && agent_data(agent).shown;
}

bool interrupts_email(int medium) { return is_one_of(medium, {medium_voice, 6}); }

// Calling states of an agent with several lines that are an idle wrap-up: by themselves, or while he has one.
bool is_idle_wrap_up(int state) { return is_one_of(state, {32, 34}); }
constexpr int idle_while_in_wrap_up = 33;

// Null unless an assigned agent is on the equipment; the callers take null as a plain no.
const typ_spe_ag *assigned_agent_on(int neqt) {
    return AffAgentACDV2(neqt) ? set_on(neqt)->zd.pt_acd : nullptr;
}

}  // namespace

bool ACD_IsAtLeastOneAgentACR(int pg) {
    return ACD_TypeProcGroup(pg, pg_agents) && has_skilled_agent_beside(pg, -1);
}

// Without the check, an empty or absent list also gives true, whatever the agent and the group
// are.
bool ACD_IsNoAgentACR(int pg, int agent, bool check) {
    if (check && !(ACD_IsOperatorACR(agent) && ACD_TypeProcGroup(pg, pg_agents))) return false;
    return !has_skilled_agent_beside(pg, agent);
}

bool ACD_IsFirstAgentACR(int pg, int agent) {
    return is_available(agent) && ACD_AffPg(agent) == pg && ACD_IsNoAgentACR(pg, agent, true);
}

bool ACD_ACRIsSkillMediaActivated(int call, int agent, int *missing, bool is_virtual) {
    const auto routed = find_call(call, is_virtual);
    // A call without a record counts as served, with -1 as the missing skill. The medium is
    // therefore read below only when there is a call.
    const bool has_it = !routed || has_medium(agent, routed->medium);
    *missing = has_it ? -1 : skill_of_medium(routed->medium);
    return has_it;
}

bool ACD_ACRAgentOKForISM(const BasicList<CallProfileBox> &profile, int agent, int *missing) {
    constexpr int domain_of_alternatives = 0;
    // A profile with more room than a profile may have is not read at all. The stack is dumped and
    // the agent refused, with the missing skill left as it was.
    if (profile.capacity() > skills_of_a_profile) {
        dump_stack();
        return false;
    }
    bool has_alternatives = false, meets_one = false;
    for (const CallProfileBox &skill : profile) {
        if (!skill.mandatory) continue;
        const bool activated = ACD_ACRIsSkillActivated(agent, skill.key);
        // This is written even if the agent passes in the end. When 1 and 2 are alternatives and
        // he has only 2, the result can be true with 1 noted as missing, so read it only after
        // false.
        if (!activated) *missing = skill.key;
        // The skill must be defined before its record is read. An undefined one is no alternative,
        // so lacking it refuses the agent at once.
        if (IsSkillDefined(skill.key) && pt_tab_skill[skill.key]->domain == domain_of_alternatives) {
            has_alternatives = true;
            // Lacking an alternative does not end the loop, since a later one may still be met.
            meets_one |= activated;
        } else if (!activated) {
            return false;
        }
    }
    // A profile without mandatory skills suits everybody.
    return !has_alternatives || meets_one;
}

bool ACD_ACRAllMandatorySkillAreActivatedForAgent(int call, int agent, bool is_virtual) {
    const auto routed = find_call(call, is_virtual);
    const poste_tel *station = find_station(agent);
    // The agents of a call are found by the number of the station, not by its index.
    BoxWithAgent *entry = routed && station != nullptr ? routed->agents.Get(station->zd.numan) : nullptr;
    if (entry == nullptr) return false;
    const std::size_t profiles = routed->profiles.size();
    // One round at most. From index 2 of three profiles the order is 2, 0, 1, and after a round
    // without success the index is back at 2. Without profiles the answer is false.
    for (std::size_t tries = 0; tries < profiles; ++tries) {
        if (meets(*routed, *entry, agent)) return true;
        entry->profile_index = byte((entry->profile_index + 1) % profiles);
    }
    return false;
}

bool ACD_ACRAllMandatorySkillAreActivatedForSVI(int call, int station, bool is_virtual) {
    const auto routed = find_call(call, is_virtual);
    if (!routed || assigned_group_options(station) == nullptr) return false;
    // A voice server is looked up by the number of its processing group, so any server of that
    // group will do. The group options are tested first because they show that it is assigned to
    // one.
    const BoxWithAgent *entry = routed->agents.Get(processing_group(ACD_AffPg(station)).numan);
    return entry != nullptr && (entry->rule_kind & BoxWithAgent::ivr_rule) != 0;
}

bool ACD_ACRAllMandatorySkillAreActivated(int call, int station, bool is_virtual) {
    if (ACD_IsOperatorACR(station))
        return ACD_ACRAllMandatorySkillAreActivatedForAgent(call, station, is_virtual);
    return ACD_IsIVR_Access(station) && ACD_ACRAllMandatorySkillAreActivatedForSVI(call, station, is_virtual);
}

// The order decides the answer: whoever has no agent data or is out of service is not eligible,
// even if he would also be busy.
agent_fitness ACD_IsAgentOK(int agent) {
    if (find_agent_data(agent) == nullptr || ACD_Horserv(agent)) return agent_not_eligible;
    if (ACD_GetStationState(agent) != agent_in_distribution) return agent_busy;
    if (ACD_IsAgMulti(agent)) return ACD_IsAgentMultiOK(agent);
    return is_free_state(ACD_GetCallingState(agent)) ? agent_can_take : agent_busy;
}

// What rules the agent out altogether is asked before whether he is free. Busy thus means that he
// has the skills and an open way, and may take the call later.
agent_fitness ACD_ACRIsAgentOK(int call, int agent, bool is_virtual) {
    const auto routed = find_call(call, is_virtual);
    // The group and the agent's presence must be settled first, as the lines below index the
    // tables with them.
    if (!routed || !ACD_ReceGroup(routed->rg) || !is_present(agent)) return agent_not_eligible;
    const int neqt = ptdopost[agent]->neqt;
    if (!AffAgentACDV2(neqt) || ACD_Horserv(agent) ||
        !ACD_ACRAllMandatorySkillAreActivated(call, agent, is_virtual) ||
        !ACD_RgCanAccessPg(resource_group(routed->rg).pg_dir_list.Get(ACD_AffPg(agent))))
        return agent_not_eligible;
    if (!is_free(agent)) return agent_busy;
    // A group that lets e-mails be interrupted decides here for good: a voice call may interrupt,
    // while a chat or another e-mail finds him busy.
    if (ACD_IsAgentInEmailBreakAllowed(neqt))
        return interrupts_email(routed->medium) ? agent_interruptible : agent_busy;
    // Reached only if his e-mail may not be interrupted by this rule. An interrupted e-mail then
    // bars just another e-mail; a pending one bars nothing.
    const bool has_email = agent_data(agent).persistent[persistent_email].state == email_interrupted;
    return has_email && routed->medium == medium_email ? agent_busy : agent_can_take;
}

agent_fitness ACD_WRAtLeastOneAgentOK(int call, bool continue_on_busy) {
    const acd_caller *caller = caller_of(call);
    if (caller == nullptr || !is_secondary_rule_in_force()) return agent_not_eligible;
    for (const BoxWithAgent &entry : caller->agents) {
        int fitness = agent_not_eligible;
        if (entry.IsLocalAgent() || entry.IsRuleIvr())
            fitness = ACD_ACRIsAgentOK(call, entry.station);
        else if (entry.IsNetworkAgent())
            fitness = caller->remote_result;
        // With agents that are busy and then free, the search gives busy, or with continue_on_busy
        // the free one. If all are busy, continuing ends in not eligible.
        if (fitness == agent_can_take || fitness == agent_interruptible ||
            (fitness == agent_busy && !continue_on_busy))
            return static_cast<agent_fitness>(fitness);
    }
    return agent_not_eligible;
}

agent_fitness ACD_VWRAtLeastOneAgentOK(int call, bool continue_on_busy) {
    const BoxWithTrunk *trunk = record_at(pt_tabVirtualTrunk, call);
    agent_fitness best = agent_not_eligible;
    if (trunk == nullptr || !is_secondary_rule_in_force()) return best;
    for (const BoxWithAgent &entry : trunk->agents) {
        const agent_fitness fitness =
            entry.IsLocalAgent() ? ACD_ACRIsAgentOK(call, entry.station, true) : agent_not_eligible;
        // Skipping here keeps an earlier busy: busy followed by not eligible still gives busy when
        // the search goes on.
        if (fitness == agent_not_eligible) continue;
        best = fitness;
        if (fitness != agent_busy || !continue_on_busy) break;
    }
    return best;
}

bool ACD_MultiAgInIdleWrapUp(int agent) {
    constexpr int in_wrap_up = 1;
    const int state = ACD_GetCallingState(agent);
    if (is_idle_wrap_up(state)) return true;
    const typ_pgag *options = assigned_group_options(agent);
    // State 33 counts only together with a wrap-up. If the group's wrap-up has no end by its
    // option, any calling state will do. The options are null for an agent without a group.
    return agent_data(agent).persistent[persistent_wrapup].state == in_wrap_up &&
           (state == idle_while_in_wrap_up || (options != nullptr && options->eternel_wrup));
}

bool ACD_RgCanAccessPg(const DirBox *direction) {
    // The key must name a processing group before that group is asked whether it is open.
    return direction != nullptr && ACD_ProcGroup(direction->key) && ACD_PgIsOpen(direction->key) &&
           !ACD_DirRgPgClose(direction->sec_dir);
}

bool works_on_medium(int neqt, int medium) {
    const typ_spe_ag *agent = assigned_agent_on(neqt);
    return agent != nullptr && agent->cur_call_type == medium;
}

bool ACD_IsAgentInEmailBreakAllowed(int neqt) {
    const typ_spe_ag *agent = assigned_agent_on(neqt);
    // The e-mail may be pending or already interrupted. The group is checked before its options
    // are read.
    return agent != nullptr &&
           is_one_of(agent->persistent[persistent_email].state, {email_pending, email_interrupted}) &&
           ACD_ProcGroup(agent->aff_pg) && processing_group(agent->aff_pg).agents.email_inter;
}

bool ACD_appel_network_member(const BTYRQ_abpqmcdu_TA1D &number) {
    const c_Tsl_Tsl_Status status = destination_of(number);
    // The status is asked for a network member only once the number has been translated.
    return numero_traduit(status) && appel_network_member(status);
}

bool ACD_appel_poste_local(std::int16_t *station, const BTYRQ_abpqmcdu_TA1D &number) {
    return appel_poste_local(destination_of(number), station);
}
