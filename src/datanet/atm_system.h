// The ATM network of the exchange as a whole, and its LAN emulation server.
#pragma once

#include <cstdint>

struct t_atm_system {
    std::uint8_t admin_status;  // 0: in service
};
inline t_atm_system atm_system;

struct t_atm_lecs {
    std::uint8_t admin_status;
    bool configured, local;
};
inline t_atm_lecs atm_lane_lecs;
