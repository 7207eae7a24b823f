// What follows when a group opens or closes: from a processing group to its directions, from those to
// resource groups, from those to pilots (rules/rule_engine.h). The statistics are told of each.
//
// The caller has set the group's own flag, unless it is said otherwise. Groups must exist. The operations on
// processing groups do nothing while no secondary rule is in force.
#pragma once

#include "acd/rules/rule_engine.h"
#include "base/digits.h"

// Opens the directions from the types of resource group that it can serve; nothing for a group that is still
// closed for the other reason.
void PG_Opening(int pg);

bool ACD_IsAnARSPfx(const BTYRQ_abpqmcdu_TA1D &number);  // begins with a prefix of route selection
// On the main CPU, opens a remote group that dials such a number, and answers whether it did. Takes any
// number.
bool ACD_CtrlARSPfxPresence(int pg);

// Asked by the running exchange.

// These do nothing for a group that is still closed, or was closed already, for the other reason.
void RG_Opening(int rg);
void RG_Closing(int rg, closing_reason reason);
void PG_Closing(int pg, closing_reason reason);

// Open and close the directions from waiting rooms alone: the group has its first agent with skills, or has
// lost its last.
void PG_ACR_Opening(int pg);
void PG_ACR_Closing(int pg, closing_reason reason);
// What a remote group serves has changed. One that would serve nothing serves waiting queues.
void PG_ACR_Rem_Opening(int pg);

// Management has opened or closed directions of the group. The first takes any number.
void RG_SecDir_MAO(int rg);
void PG_SecDir_MAO(int pg);

// An agent has become available (his group may be -1), is about to leave, or has had his skills changed.
// These set the group's flag themselves. Calls that only he could take are told to overflow.
void ACD_Auto_Opening_Pg(int agent, int pg);
void ACD_Auto_Closing_Pg(int agent, int pg);
void ACD_Skill_Auto_Closing_Pg(int agent, int pg, bool has_active_skill);

// ACD_IsALBInService has changed: waiting rooms are open only while it is set.
void ACD_Open_Or_Close_WR_By_ALB();

// Takes a deleted skill out of the profiles of all waiting calls.
void ACD_Delete_Skill_Trunk_ACR(int skill);
