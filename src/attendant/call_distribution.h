// How calls reach the attendants. A call has a type; consoles, their groups and the entities each queue the
// calls of their types in distribution files, and each has an entry that says where calls go instead.
#pragma once

#include <array>
#include <cstdint>

#include "base/digits.h"
#include "base/remanent_table.h"
#include "check/dimensions.h"

// Types of call (PCOT). A console has the first 19, of which a group has the first 13; the last four are the
// entities'. In a mask bit n is type n, but an entity's mask begins with its first type at bit 0.
constexpr int group_call_types = 13, console_call_types = 19;
constexpr int first_entity_call_type = 19, last_entity_call_type = 22;

// The files of one type of call, by their index in tb_file_distri: one for each priority slot, -1 none.
using call_files = std::array<std::int32_t, 6>;

struct distribution_file {
    std::int8_t priority;  // the lower, the sooner its calls are offered
    std::int16_t owner;    // entity; -1 for a file of a console or group
    bool overflow_on_routing;
    std::uint8_t call_type;
};
inline remanent_table<distribution_file> tb_file_distri;

// States of a console, group or entity are 0 to 4. In the last an entity follows the group that manages it.
constexpr std::uint8_t state_of_manager = 4;
constexpr bool is_distribution_state(int state) { return state >= 0 && state <= state_of_manager; }

constexpr std::uint8_t no_cdt_row = 2;  // as `ovfOnNight`

struct cdt_entry {
    std::array<BTYRQ_abpqmcdu_TA1D, 12> numbers;  // three each: night, day, first and second forwarding
    std::uint8_t ovfOnNight = no_cdt_row;
    BTYRQ_abpqmcdu_TA1D night_overflow;
    std::uint8_t state = 0;
    std::int32_t group = -1;  // of attendants, -1 none

    bool has_row() const { return ovfOnNight != no_cdt_row; }
};

// The call-distribution table: the consoles, then the groups, then the entities. Empty until ini_cdt has run.
inline remanent_table<cdt_entry> tb_distri_cdt;
constexpr int first_group_cdt = max_consoles, first_entity_cdt = first_group_cdt + max_attendant_groups;
