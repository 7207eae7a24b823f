// What a terminal type is.
#pragma once

#include <cstdint>

using typterm = std::uint8_t;

constexpr typterm gap_handset_behind_ip = 138;

constexpr bool isExternStation(typterm type) { return type == 142; }
constexpr bool isSIPExtension(typterm type) { return type == 159; }
