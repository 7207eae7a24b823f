// Variables of the running exchange that no table fills. Steps of the check give them their start.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

inline remanent_table<std::int8_t> vter_enfi;  // by equipment number
inline remanent_table<std::int16_t> pttabit;
inline remanent_table<bool> pt_der_chk;
