// The two states of an operator and what follows from their changes. `nulog` must name a station with agent
// data unless it is said otherwise.
#pragma once

#include "acd/agent_data.h"

// What the operations on agents and groups answer.
enum acd_result : std::uint8_t {
    acd_done = 0,
    acd_no_group = 1,  // also: assigned already, or not found in it
    acd_chain_full = 4,
    acd_not_assigned = 5,
    acd_not_attached = 9,
    acd_refused = 18,
};

inline typ_AgStationState ACD_GetStationState(int nulog) { return agent_data(nulog).station_state; }
inline typ_AgCallingState ACD_GetCallingState(int nulog) { return agent_data(nulog).calling_state; }

// Each tells his supervisor and keeps his group's count of steady free agents. A change of the calling state
// also charges busy time, and may show an agent with several lines again.
void ACD_SetStationState(int nulog, typ_AgStationState state);
void ACD_SetCallingState(int nulog, typ_AgCallingState state);

// Steady free: in distribution and without a call. The first such agent of a group and the loss of the last
// are told to the virtual resource groups that it serves.
bool ACD_IsSteadyFree(int nulog);
acd_result ACD_AddSteadyAgent(int nulog);
acd_result ACD_SupSteadyAgent(int nulog);

// Shows a hidden agent with several lines whose call has ended in `old_state`, if he can take the next.
void ACD_ShowAgentIfFree(int nulog, typ_AgCallingState old_state);

// His set is out of service.
bool ACD_Horserv(int nulog);

// Any number: on that equipment is an assigned operator or voice server.
bool AffAgentACDV2(int neqt);

inline std::int16_t &ACD_LogNumSup(int nulog) { return agent_data(nulog).superv_lognum; }
void ACD_InitSpeIvr(int nulog);

void RazNotIdleModification(int nulog);  // calls a change of group off that waits until he is idle

// Asked by the running exchange.

// The states of who enters a group.
void SetAgentStationState(int nulog, int pg);
void SetAgentCallingState(int nulog);

inline bool ACD_SetIsHorserv(int nulog) { return ACD_Horserv(nulog); }

// Any number: on that equipment is an assigned operator.
bool AffAgentACDV2_Phys(int neqt);

inline bool ACD_EtatBusinesskey(int nulog) { return agent_data(nulog).private_index != -1; }
inline bool IsMaoOnGoing(int nulog) { return agent_data(nulog).mao_ongoing; }

// A change of group that waits until he is idle: any, to another group, out of his group.
inline bool NotIdleModification(int nulog) { return agent_data(nulog).pending_pg != -1; }
inline bool OutNotIdleModification(int nulog) { return agent_data(nulog).pending_pg == pending_leave; }
inline bool NotIdleModificationPg(int nulog) {
    return NotIdleModification(nulog) && !OutNotIdleModification(nulog);
}

// Ends a persistent state; nothing for a kind that is none.
void end_persistent_state(int nulog, int kind);
inline void ACD_Raz_WrapUp_Eternel(int nulog) { end_persistent_state(nulog, persistent_wrapup); }
inline void ACD_Raz_Email_Eternel(int nulog) { end_persistent_state(nulog, persistent_email); }
inline void ACD_Raz_Campaign_Eternel(int nulog) { end_persistent_state(nulog, persistent_campaign); }
inline void ACD_Raz_Chat_Eternel(int nulog) { end_persistent_state(nulog, persistent_chat); }
inline void ACD_Raz_Callback_Eternel(int nulog) { end_persistent_state(nulog, persistent_callback); }

// The wrap-up, and the others that are named if they are active.
void ACD_Raz_WrapUp_Campaign_Eternel(int nulog);
void ACD_Raz_WrapUp_Campaign_Callback_Eternel(int nulog);
void ACD_Raz_CCX_States(int nulog);     // the one he is in
void ACD_Raz_Etats_Eternel(int nulog);  // all
