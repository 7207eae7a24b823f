// What the running exchange counts of each coupler's signalling. All are 0 when it starts.
#pragma once

#include <array>
#include <cstdint>

#include "hardware/equipment.h"

using signalling_counters = std::array<std::uint32_t, 4>;
inline remanent_table<bounded_array<signalling_counters, 0, last_coupler>> sig_counter;  // [crystal][coupler]
