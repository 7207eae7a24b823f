// Keeps the states of pilots in step with their rules, and with the resource groups that open and close.
//
// A pilot follows one of the three tables of its primary rule: the normal one while a main direction of it is
// open, else the blocking one; the forwarding one while it is forwarded. To rock is to put a table, or a
// secondary rule, in force.
//
// Each new state of a pilot is told to the other nodes and to the statistics: as an entry of `message`, which
// is of the type afe_pilots and sent by the caller, or without one in a message of its own. A pilot without
// record is passed over.
#pragma once

#include <bitset>
#include <set>
#include <utility>

#include "acd/pilots.h"
#include "acd/resource_groups.h"
#include "acd/rules/afe_messages.h"

enum typ_PrimRule { RULE_NORMAL, RULE_CLOSING, RULE_FORWARD };
typ_PrimRule Current_Rule(int state);

// Groups and directions are closed for two reasons, each with a flag of its own.
enum closing_reason {
    closed_automatically = 0,  // rg_closed, sec_closed, pg_closed, auto_closed
    closed_by_management = 1,  // dir_closed, man_closed
};

// Setting such a flag, and nothing else. The form with numbers takes the table in force, and does nothing
// when it lacks the direction.
void PI_RG_Updating(PiRgBox *direction, closing_reason reason, bool closed);
void PI_RG_Updating(int pilot, int rg, closing_reason reason, bool closed);

// Whether some direction is open: a main one, or one of the others.
bool Prim_Dir_Open(const typ_PiRule &table, bool main);
// A main one, by the groups as the closing rule knows them and the directions of the normal table.
bool Main_Dir_Open_On_Closed_Rule(const typ_PiRule &current, const typ_PiRule &normal);
// A main one, by the groups as they are.
bool Main_Dir_Open_On_Closed_Pilot(const typ_PiRule &table);
// A secondary one, under the rule in force.
bool Sec_Dir_Open(const typ_rg &group);

// A resource group has got an open direction, or lost its last. Both answer whether `sec_closed` has changed,
// and tell neither pilots nor statistics. A waiting room stays closed until the ALB is in service; the calls
// of a group that closes are told to overflow.
bool open_for_direction(int rg);
bool close_for_want_of_directions(int rg);

// One pilot.

// Takes the pilot's `cur_dir` as the table of that kind and gives it the state that follows. Without an open
// main direction a normal pilot closes; a closed one that could be open opens, once at most.
void Prim_Rule_Rocking(int pilot, typ_PrimRule kind, AcdAfeMess *message = nullptr);
// It follows no rule any more: closed or forwarded, with nothing open.
void Prim_Rule_Removal(int pilot, AcdAfeMess *message = nullptr);
void PI_Apply_Cur_Rule(int pilot, AcdAfeMess *message = nullptr);  // rocks it to the kind of its state
void PI_Auto_Opening(int pilot, AcdAfeMess *message = nullptr);
void PI_Auto_Closing(int pilot, AcdAfeMess *message = nullptr);

// Directions of its table have opened or closed, and their flags say so already.
void PI_State_Updating(int pilot, bool opening, AcdAfeMess *message = nullptr);

// Many pilots: a change first records those of each resource group that it opens or closes, then updates all.

using changed_directions = std::set<std::pair<int, int>>;  // resource group, pilot
void PDIR_Recording_Loop(int rg, changed_directions *changed);
void PDIR_Updating_Loop(const changed_directions &changed, bool opening);  // all opened, or all closed

// Asked by the running exchange.

// Set a flag of a resource group, or of a secondary direction, and nothing else. The last takes the rule in
// force, and does nothing when it lacks the direction.
void RG_Updating(typ_rg *group, closing_reason reason, bool closed);
void RG_PG_Updating(sec_rule_entry *direction, closing_reason reason, bool closed);
void RG_PG_Updating(int rg, int pg, closing_reason reason, bool closed);

// As PI_Auto_Opening, if the normal table does not close the direction to that group.
void Test_PI_Auto_Opening(int pilot, int rg, AcdAfeMess *message = nullptr);

// The pilot's direction to one group has opened or closed, and its flag says so already.
void PI_RG_Opening(int pilot, int rg, closing_reason reason, AcdAfeMess *message = nullptr);
void PI_RG_Closing(int pilot, int rg, closing_reason reason, AcdAfeMess *message = nullptr);

// Many pilots, without their directions: those of a group are recorded, then all are updated.
using pilot_set = std::bitset<pilots>;
void PI_Recording_Loop(int rg, pilot_set *changed);
void PI_Updating_Loop(const pilot_set &changed);  // applies the rule of each anew

// SecondaryRuleNumber has been set to another rule, or to none. Directions, resource groups and pilots
// follow.
void Sec_Rule_Rocking();
void Sec_Rule_Removal();
