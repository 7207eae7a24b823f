// The ATM network of the exchange as a whole, and its LAN emulation server.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

struct t_atm_system {
    std::uint8_t admin_status = 0;  // 0: in service
    // Equipment numbers, -1 for none: the board that leads out, and the switch of each crystal.
    std::int32_t peww_board = -1;
    using by_crystal = bounded_array<std::int32_t, 0, 249>;
    by_crystal switches = all_entries<by_crystal>(-1);
};
inline t_atm_system atm_system;

struct t_atm_lecs {
    std::uint8_t admin_status;
    bool configured, local;
};
inline t_atm_lecs atm_lane_lecs;
