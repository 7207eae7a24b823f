// What the running exchange knows of the other nodes of its network. No step sets it.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

constexpr std::uint8_t node_in_service = 1;
inline bounded_array<std::uint8_t, 0, 99> state_node;  // by node; 6 is a state of service too
