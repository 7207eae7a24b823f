#pragma once

#include <cstdint>

// The low eight bits of a value: what a field of one byte keeps of a wider column.
constexpr std::uint8_t byte(int value) { return static_cast<std::uint8_t>(value); }
