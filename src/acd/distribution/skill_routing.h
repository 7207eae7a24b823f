// Routing by skills (ACR): whether an agent may take a call that waits in a waiting room.
//
// A call is the equipment number of its caller, or with `is_virtual` a virtual trunk. It carries the agents
// who could take it and three profiles of the skills that it needs (skill_call.h). Calls and agents may be
// any number.
#pragma once

#include <cstdint>

#include "acd/agent_data.h"
#include "acd/processing_groups.h"
#include "acd/skill_call.h"
#include "base/digits.h"

enum agent_fitness : std::uint8_t {
    agent_can_take = 0,
    agent_not_eligible = 6,
    agent_busy = 18,
    agent_interruptible = 20,  // works on an e-mail, which this call may interrupt
};

constexpr bool is_free_state(int calling_state) {
    return calling_state == calling_free || calling_state == calling_all_ended;
}

// Available agents with an activated skill, in a group of local agents.
bool ACD_IsAtLeastOneAgentACR(int pg);

agent_fitness ACD_IsAgentOK(int agent);  // for any call, by his states alone

bool ACD_MultiAgInIdleWrapUp(int agent);  // must have agent data

// What the assigned agent on an equipment works on.
bool works_on_medium(int neqt, int medium);
inline bool ACD_IsAgentInEmailCom(int neqt) { return works_on_medium(neqt, medium_email); }

// Asked by the running exchange.

// There is none beside `agent`; with `check`, false too unless he has such a skill and the group is of that
// kind.
bool ACD_IsNoAgentACR(int pg, int agent, bool check);
bool ACD_IsFirstAgentACR(int pg, int agent);  // he is the only one

// The agent has the skill that stands for the call's medium. `missing` is that skill when he has not, else
// -1.
bool ACD_ACRIsSkillMediaActivated(int call, int agent, int *missing, bool is_virtual = false);
// He has the mandatory skills of a profile: one of those of domain 0, and all others. `missing` gets the last
// that he was found to lack.
bool ACD_ACRAgentOKForISM(const BasicList<CallProfileBox> &profile, int agent, int *missing);

// He is among the call's agents and has what is asked of him there. The three profiles are tried in turn,
// from the one that his entry names; the entry keeps the one that he meets.
bool ACD_ACRAllMandatorySkillAreActivatedForAgent(int call, int agent, bool is_virtual);
// The group of a voice server is among them.
bool ACD_ACRAllMandatorySkillAreActivatedForSVI(int call, int station, bool is_virtual);
// One of the two, by what the station is.
bool ACD_ACRAllMandatorySkillAreActivated(int call, int station, bool is_virtual = false);

agent_fitness ACD_ACRIsAgentOK(int call, int agent, bool is_virtual = false);

// The first of the call's agents who can take it or be interrupted. A busy one ends the search, unless
// `continue_on_busy` is set; then he still counts for a virtual call, and for a real one not at all.
agent_fitness ACD_WRAtLeastOneAgentOK(int call, bool continue_on_busy = false);
agent_fitness ACD_VWRAtLeastOneAgentOK(int call, bool continue_on_busy = false);

// A direction of a resource group and its processing group are open. False for null.
bool ACD_RgCanAccessPg(const DirBox *direction);

inline bool ACD_IsAgentInFaxCom(int neqt) { return works_on_medium(neqt, medium_fax); }
inline bool ACD_IsAgentInCampaignCom(int neqt) { return works_on_medium(neqt, medium_campaign); }
inline bool ACD_IsAgentInChatCom(int neqt) { return works_on_medium(neqt, medium_chat); }
inline bool ACD_IsAgentInCallBackVoIPCom(int neqt) { return works_on_medium(neqt, medium_callback_ip); }
inline bool ACD_IsAgentInCallBackAudioCom(int neqt) { return works_on_medium(neqt, medium_callback_audio); }
inline bool ACD_IsAgentInCobrowsingCom(int neqt) { return works_on_medium(neqt, medium_cobrowsing); }
inline bool ACD_IsAgentInICCOTCom(int neqt) {
    return ACD_IsAgentInEmailCom(neqt) || ACD_IsAgentInChatCom(neqt) || ACD_IsAgentInCallBackAudioCom(neqt);
}
bool ACD_IsAgentInEmailBreakAllowed(int neqt);  // has an e-mail, and his group lets calls interrupt it

// What the number of an agent of a call designates. The station is given only with true.
bool ACD_appel_network_member(const BTYRQ_abpqmcdu_TA1D &number);
bool ACD_appel_poste_local(std::int16_t *station, const BTYRQ_abpqmcdu_TA1D &number);
