// The groups that a broadcast may call, which only the running exchange reads.
#pragma once

#include <array>
#include <cstdint>

#include "base/digits.h"
#include "base/remanent_table.h"
#include "base/text.h"

// Numbers that a broadcast calls at once.
struct broadcast_group {
    string16 name;
    std::uint8_t nb_mcdu = 0;
    std::array<BTYRQ_abpqmcdu_TA1D, 72> numbers;
};
inline bounded_array<broadcast_group, 0, 11> tb_grp_diffus;

// Step: reads DIFF_GRP and fills tb_grp_diffus. A row whose number lies outside is reported and left out.
void ini_diff_grp();
