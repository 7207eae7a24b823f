// The data terminals by their logical number.
#pragma once

#include <cstdint>

#include "hardware/equipment.h"

constexpr std::uint16_t has_terminal_data = 0x40;  // in `parts` of the header

struct data_device : terminaison {
    std::int32_t station;  // tagged logical number of the station that has a key for the terminal
    std::uint8_t key;      // that key, or the one by which the terminal's own set sends data
};
inline remanent_table<data_device *> ptdata;  // null: no such terminal
