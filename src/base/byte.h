// What a field of a record keeps of a wider column.
#pragma once

#include <cstdint>

constexpr std::uint8_t byte(int value) { return static_cast<std::uint8_t>(value); }
constexpr bool low_bit(int value) { return (value & 1) != 0; }
constexpr bool has_bit(unsigned value, int position) { return (value >> position & 1) != 0; }
constexpr std::uint8_t low_bits(int value, int count) {
    return static_cast<std::uint8_t>(value & ((1 << count) - 1));
}
