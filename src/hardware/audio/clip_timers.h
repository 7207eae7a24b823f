// How long the signals last by which an analog line is told the caller's identity.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

inline bounded_array<std::uint8_t, 0, 32> clip_detect_parameters;  // in the order of the table's columns

// Step: reads CLIPTIM and fills clip_detect_parameters.
void ini_cliptim();
