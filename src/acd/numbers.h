// The numbers of the objects of call distribution: their ranges, whether they name something, and the way
// from a directory number to them. Every function takes any number; a negative one is outside every range.
#pragma once

#include <cstdint>

#include "acd/tables.h"
#include "check/maxima.h"
#include "translator/tsl_status.h"

// Ranges: those of the tables.
constexpr bool is_below(int number, int limit) { return number >= 0 && number < limit; }
inline bool ACD_ProcGroupNum(int number) { return pt_tab_pg.contains(number); }
inline bool ACD_ReceGroupNum(int number) { return pt_tab_rg.contains(number); }
inline bool ACD_PiloGroupNum(int number) { return pt_tab_pil.contains(number); }
inline bool ACD_WtdNum(int number) { return pt_tab_wtd.contains(number); }
inline bool ACD_SkillNumber(int number) { return pt_tab_skill.contains(number); }
inline bool ACD_SkillDomainNumber(int number) { return pt_tab_skilldom.contains(number); }
inline bool ACD_CallProfNumber(int number) { return pt_tab_call_profile.contains(number); }
inline bool ACD_PrimRuleNum(int number) { return is_below(number, rules_of_a_pilot); }
inline bool ACD_SecRuleNum(int number) { return is_below(number, secondary_rules); }
inline bool ACD_SecDirNum(int number) { return is_below(number, secondary_directions); }
inline bool ACD_PilStatNum(int number) { return is_below(number, 1000); }
inline bool ACD_CledFiltNum(int number) { return is_below(number, currMaxCledFilt); }
// Of agents; ptdopost ends before.
inline bool ACD_AgenGroupNum(int number) { return is_below(number, currMaxUser + acd_agents - 1); }

// The number names something.
inline bool ACD_ProcGroup(int pg) { return record_at(pt_tab_pg, pg) != nullptr; }
inline bool ACD_ReceGroup(int rg) { return record_at(pt_tab_rg, rg) != nullptr; }
inline bool ACD_PiloGroup(int pilot) { return record_at(pt_tab_pil, pilot) != nullptr; }
inline bool ACD_PilotStatistic(int number) { return record_at(pt_tab_pilStat, number) != nullptr; }
inline bool IsSkillDefined(int skill) { return record_at(pt_tab_skill, skill) != nullptr; }
inline bool IsSkillDomainDefined(int domain) { return record_at(pt_tab_skilldom, domain) != nullptr; }
inline bool IsCallProfDefined(int profile) { return record_at(pt_tab_call_profile, profile) != nullptr; }
inline bool ACD_WtdUsedExist(int wtd) { return record_at(pt_tab_wtd, wtd) != nullptr; }
inline bool ACD_CheckWtdNb(int wtd) { return wtd == -1 || ACD_WtdUsedExist(wtd); }
inline bool ACD_PrimRule(int pilot, int rule) {
    return ACD_PiloGroup(pilot) && primary_rule(pilot, rule) != nullptr;
}
inline bool is_secondary_rule_in_force() { return ACD_SecRuleNum(SecondaryRuleNumber); }

// Kinds of groups: pg_none and rg_none for a number that names none.
inline int ACD_PgGroupType(int pg) { return ACD_ProcGroup(pg) ? pt_tab_pg[pg]->kind : +pg_none; }
inline int ACD_RgGroupType(int rg) { return ACD_ReceGroup(rg) ? pt_tab_rg[rg]->rg_type : +rg_none; }
inline bool ACD_TypeProcGroup(int pg, int kind) { return kind < pg_none && ACD_PgGroupType(pg) == kind; }
inline bool ACD_IsVirtualQueue(int rg) { return ACD_RgGroupType(rg) == rg_virtual_queue; }
inline bool ACD_IsVirtualWaitingRoom(int rg) { return ACD_RgGroupType(rg) == rg_virtual_room; }
inline bool is_waiting_room(int rg) { return ACD_RgGroupType(rg) == rg_waiting_room; }
inline bool ACD_IsRgGroupTypeNormal(int rg) {
    return ACD_RgGroupType(rg) == rg_waiting_queue || is_waiting_room(rg);
}
inline bool ACD_IsRgGroupTypeVirtual(int rg) {
    return ACD_IsVirtualQueue(rg) || ACD_IsVirtualWaitingRoom(rg);
}
inline bool routes_by_skills(int rg) { return is_waiting_room(rg) || ACD_IsVirtualWaitingRoom(rg); }

// The queues of a resource group; these trap when there is no such group.
inline WaitQueue &ACD_PrioWQ(int rg) { return resource_group(rg).prio_queue; }
inline WaitQueue &ACD_NonPrioWQ(int rg) { return resource_group(rg).non_prio_queue; }
inline WaitQueue &ACD_VirWQ(int rg) { return resource_group(rg).virtual_queue; }

// A virtual pilot has a virtual queue, a virtual waiting room or one of each, and nothing else.
enum pilot_role { pilot_without_group, virtual_pilot, ordinary_pilot };
pilot_role ACD_GetPilotRole(int pilot);

// From a directory number to what it designates; -1 for anything else. Blanks behind it are ignored.
int Rg_Number(const char *number);
int Pg_Number(const char *number);
int Pi_Number(const char *number);
int ACD_PgAg(const char *number);  // a processing group of agents that exists
// The station for an operator's private calls: his own, or one that is neither operator nor voice server.
int Private_Number(const char *number, int station);

// Leads to a pilot of another node, abbreviated numbers followed. `network_number` gets the number when that
// is itself one of another node, whatever it designates there.
bool ACD_IsAPilotNetworkPfx(const BTYRQ_abpqmcdu_TA1D &number, BTYRQ_abpqmcdu_TA1D *network_number = nullptr);

inline int ACD_NbDigit_Mcdu(const BTYRQ_abpqmcdu_TA1D &number) { return number.length(); }

// Free places; -1 when there is none.
int ACD_GetFirstRgNeqtFree();            // the equipment number of a resource group, which is then taken
int ACD_LookForPlaceInBitmap(int kind);  // for the number of a forwarding, rerouting or remote group

// The record does not list that group yet. False for null.
bool PgNotYetUse(const typ_rg *record, int pg);
bool RgNotYetUse(const typ_pil *record, int rg);
// All processing groups that resource groups list exist. `bad_pg` is the first that does not, else -1.
bool IsRGDirListOk(std::int16_t *bad_pg);

bool IsADistributedTrunkGroup(int group);

constexpr int lowest_direction_priority = 9;

// Gives a table of a primary rule a direction to a resource group. False when it cannot be added.
bool ACD_AddPrimDirState(int rg, typ_PiRule *table, float weight, int priority, bool dir_closed,
                         bool main_dir);

// Asked by the running exchange.
inline bool ACD_WBListNumber(int number) { return is_below(number, 100); }  // white and black lists
inline bool ACD_CallFilterNumber(int number) { return is_below(number, 200); }

int Superv_Number(const char *number);  // a supervisor's; -1 for anything else

// A processing group's, behind which further digits may follow. `pg` is -1 when the answer is false.
bool appel_processing_group(std::int16_t *pg, const BTYRQ_abpqmcdu_TA1D &number);

// What a translation that was found designates. The index is given only with true.
bool appel_called_filt(std::int16_t *filter, const c_Tsl_Tsl_Status &status);
bool appel_pilot_stat(std::int16_t *number, const c_Tsl_Tsl_Status &status);
bool appel_pilot(std::int16_t *pilot, const c_Tsl_Tsl_Status &status);

// Whether something is in use, and so must not be deleted.
bool UsedForPilotStat(int pilot);  // a statistics pilot leads to it
bool IsCallProfUsed(int profile);  // by a statistics pilot
bool IsSkillDefinedInSkillDom(int domain);
bool IsSkillUsed(int skill);  // by an operator or a call profile

// It is the only secondary rule.
bool First_Secondary_Rule(int rule);
inline bool Last_Secondary_Rule(int rule) { return First_Secondary_Rule(rule); }

// The place, from 0, of the last direction to a processing group among those from the resource groups up to
// `last_rg`; -1 when there is none.
int Look_for_rg_sec_index(int pg, int last_rg);

// Makes a direction closed and outside every rule. False for null.
bool ACD_Init_tabSecondaryDir(typSecRule *rules);

// Takes a direction out of a table of a primary rule. False when it is not there.
bool ACD_SuppPrimDirState(int rg, typ_PiRule *table);

// Add a direction to all tables of all rules of a pilot, as a closed main one, and take it out of all. The
// first failure ends the work and undoes nothing.
bool ACD_AddPrimDir(int pilot, int rg);
bool ACD_SuppPrimDir(int pilot, int rg);
