// Copies of each pilot's primary rule and of the secondary rule in force, to which management can go back.
// They hold what was configured, no states. Every function does nothing for a rule that does not exist.
//
// Restoring tells nobody and changes no state: the caller rocks the rules afterwards.
#pragma once

#include <array>
#include <cstdint>
#include <optional>

#include "acd/pilots.h"
#include "acd/resource_groups.h"

struct saved_direction {
    std::int16_t rg;
    float weight;
    std::uint8_t priority;
    bool dir_closed, main_dir;
};
struct saved_table {
    played_guide main_guide;
    bounded_array<guide_step, 1, guide_steps> steps;
    std::array<std::optional<saved_direction>, groups_of_a_pilot> directions;
};
struct saved_primary_rule {
    string16 name;
    std::array<saved_table, 3> tables;  // normal, forwarding, blocking
};
inline bounded_array<std::optional<saved_primary_rule>, 0, pilots - 1> TabSvPrimDir;  // by pilot
inline bounded_array<sec_rule_entry, 0, secondary_directions - 1> TabSvSecDir;        // by direction

enum typ_OperationOnDir { DIR_ADD = 1, DIR_MODIFY = 2, DIR_DELETE = 3 };

void ACD_Save_Prim_Rule(int pilot, int rule);

void ACD_Save_Sec_Rule(int rule);
void ACD_Save_Sec_Dir_Rule(int rule, int sec_dir);  // one direction, if it exists

// Asked by the running exchange.

// Nothing for a pilot without a copy. A saved direction that the rule no longer has is passed over.
void ACD_Restore_Prim_Rule(int pilot, int rule);
// Changes the copy as management has changed the pilot's groups: `new_rg` takes a free place, or that of
// `rg`, as a closed main direction; or the place of `rg` becomes free.
void ACD_Modi_Prim_Rule(typ_OperationOnDir operation, int pilot, int rule, int rg, int new_rg);

void ACD_Restore_Sec_Rule(int rule);
// In the copy the direction becomes a new one, closed; outside the rule when it is deleted.
void ACD_Modi_Sec_Rule(typ_OperationOnDir operation, int rule, int sec_dir);
