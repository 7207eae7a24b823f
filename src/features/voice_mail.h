// The voice mail of the exchange.
#pragma once

#include <cstdint>

enum : std::uint8_t { owu_none, owu_here, owu_elsewhere };
inline std::uint8_t owu_status;  // where its portal runs
