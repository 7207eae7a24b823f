// Holds a long text in a test that compares it with no other copy of itself.
#pragma once

#include <cstdint>
#include <string_view>

constexpr std::uint64_t checksum(std::string_view text) {  // FNV-1a
    std::uint64_t hash = 0xcbf29ce484222325;
    for (const char character : text) hash = (hash ^ static_cast<std::uint8_t>(character)) * 0x100000001b3;
    return hash;
}
