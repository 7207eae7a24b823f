// What a field of a few bits keeps of a column.
#pragma once

#include <cstdint>

constexpr bool low_bit(int value) { return (value & 1) != 0; }
constexpr std::uint8_t low_bits(int value, int count) {
    return static_cast<std::uint8_t>(value & ((1 << count) - 1));
}
