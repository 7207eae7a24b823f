// The ATM network of the exchange as a whole, its LAN emulation server, and the addresses of other systems.
#pragma once

#include <array>
#include <cstdint>

#include "base/remanent_table.h"
#include "check/dimensions.h"

// The address of an end system: the prefix that the network gives, then the user part, which is an
// identifier of six bytes and a selector.
using atm_address = std::array<std::uint8_t, 20>;
using atm_prefix = std::array<std::uint8_t, 13>;
using atm_user_part = std::array<std::uint8_t, 7>;

// The `admin_status` of whatever is in service, and the usual one of what is not.
constexpr std::uint8_t atm_enabled = 0, atm_disabled = 1;

// Cells a second for a bandwidth in kbit/s.
constexpr std::uint16_t cell_rate_of(std::int64_t bandwidth) {
    return static_cast<std::uint16_t>(bandwidth * 125 / 848);
}

struct t_atm_system {
    std::uint8_t admin_status = atm_enabled;
    atm_prefix network_address{};
    atm_address lan_server_address{};
    std::uint8_t ilmi_polling_timer = 0, hec_control = 0;
    std::uint16_t cell_rate = 0;  // inside the exchange

    // Equipment numbers, -1 for none: the one that stands for the system itself, the board that leads to the
    // call server with its port, and the switch of each crystal.
    std::int32_t neqt = -1, peww_board = -1, peww_port = -1;
    using by_crystal = bounded_array<std::int32_t, 0, last_crystal>;
    by_crystal switches = all_entries<by_crystal>(-1);
};
inline t_atm_system atm_system;

struct t_atm_lecs {
    std::uint8_t admin_status;
    bool configured, local;
    atm_address network_address;
};
inline t_atm_lecs atm_lane_lecs;

inline bounded_array<atm_address, 0, 255> atm_addr_dist;  // by the atm_id of ATMADDR
