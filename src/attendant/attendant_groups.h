// The groups of attendants.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

constexpr std::uint8_t no_assistant = 255;

struct att_group {
    std::uint8_t assistant = no_assistant;  // the record in tab_supopeassist of who watches the group
};
inline bounded_array<att_group *, 0, 79> tb_gpe_ope;  // null: no such group
