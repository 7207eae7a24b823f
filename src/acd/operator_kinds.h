// What a station is to call distribution. An operator is an agent or a supervisor; a professional set is one
// at which operators log on.
//
// Every question takes any number, a logical one with or without the tag of stations, and is false for one
// that names no station.
#pragma once

#include <array>
#include <cstdint>

#include "acd/agent_data.h"
#include "terminals/station.h"

poste_tel *set_on(int neqt);  // an analog or digital station; null when there is none

// By logical number.
int operator_kind(std::int32_t nulog);  // typ_ACDTyp
inline bool ACD_IsProACD(int nulog) { return operator_kind(nulog) == acd_professional; }
inline bool ACD_IsAgent(int nulog) { return operator_kind(nulog) == acd_agent; }
inline bool ACD_IsSuperv(int nulog) { return operator_kind(nulog) == acd_supervisor; }
inline bool ACD_IsOperateur(std::int32_t nulog) { return ACD_IsAgent(nulog) || ACD_IsSuperv(nulog); }

bool ACD_IsLogged(int nulog);    // has an equipment
bool ACD_IsAffected(int nulog);  // and a processing group
inline bool ACD_IsAffOperateur(int nulog) { return ACD_IsOperateur(nulog) && ACD_IsAffected(nulog); }

bool ACD_IsOperatorZJQ(int nulog);  // logged on at a digital set that has an analog companion
bool ACD_IsOperatorISM(int nulog);  // an operator with skills
bool ACD_IsOperatorACR(int nulog);  // of which one is activated
// Serves a group of local agents; a supervisor is attached to one.
bool ACD_Is_Not_Only_CCDn(int nulog);

// Skills that stand for a medium, or for a way of routing.
enum pseudo_skill {
    skill_email = 81,
    skill_email_too = 82,
    skill_by_default = 87,  // who does not list it has it
    skill_chat = 88,
    skill_callback_voip = 89,
    skill_callback_audio = 90,
    skill_cobrowsing = 91,
};

// Whether routing may use a skill of an operator. False for one without skills. Those of media need the
// medium enabled, those of call-backs a group that calls out too; an agent with several lines has none of
// them.
bool ACD_ACRIsSkillActivated(int nulog, int skill);
// The two rules; `nulog` must have agent data.
bool ACD_ACRIsSkillActivatedForMono(int nulog, int skill);
bool ACD_ACRIsSkillActivatedForMmcdu(int nulog, int skill);

// The options of the group to which a station is assigned; null when there is none.
struct typ_pgag;
const typ_pgag *assigned_group_options(int nulog);

bool calls_out_through_pilot(int nulog);  // an assigned operator, by these options

// Neither withdrawn, nor in a calling state that keeps calls away.
bool is_available(int nulog);

// Asked by the running exchange.
inline bool ACD_IsIVR_Access(int nulog) { return operator_kind(nulog) == acd_voice_server; }
inline bool ACD_NulogOperator(int nulog) { return find_station(nulog) != nullptr; }

bool ACD_IsACDSet(int nulog);  // an analog or digital station of any of these kinds
inline bool ACD_IsNotACD(int nulog) { return !ACD_IsACDSet(nulog); }

bool ACD_IsAssocie(int nulog);   // a professional set that an operator has taken
bool ACD_IsHSLogged(int nulog);  // that, or an operator who has no set

// Available, and in distribution.
bool is_present(int nulog);

// By equipment number.
bool ACD_IsIVRAccess(int neqt);
bool ACD_IsCTIVirtualZ(int neqt);  // a ghost line that an application drives
inline bool ACD_IsCTIAllowed(int neqt) { return ACD_IsIVRAccess(neqt) || ACD_IsCTIVirtualZ(neqt); }
bool ACD_IsConvDirCall(int neqt);  // an operator whose group makes its outgoing calls through a pilot
bool ACD_IsOpera_en_retrait_total(int neqt);  // withdrawn, in a group that then gives him no direct calls

// By the station of a data communication, which call handling holds. False for null.
struct data_communication {
    std::int32_t neqt;
};
bool ACD_IsACDSet(const data_communication *dcom);
inline bool ACD_IsNotACD(const data_communication *dcom) { return !ACD_IsACDSet(dcom); }

// An operator's skills as management shows them: in their order, then empty places.
struct skill_parameter {
    std::int16_t skill = -1, level = 0;
    std::uint8_t activity = 0;
};
std::array<skill_parameter, 50> SauvSkill(const typ_spe_ag &agent);
