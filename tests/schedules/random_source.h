/*
 * Adds a constant to a counter and scrambles the sum, so any seed will do, also zero, and equal
 * seeds give equal sequences.
 */
#pragma once

#include <cstdint>

// Numbers that a seed decides, the same everywhere.
struct random_source {
    std::uint64_t state = 0;

    std::uint64_t next() {
        std::uint64_t z = state += 0x9E3779B97F4A7C15;
        z = (z ^ z >> 30) * 0xBF58476D1CE4E5B9;
        z = (z ^ z >> 27) * 0x94D049BB133111EB;
        return z ^ z >> 31;
    }
    // The end must be above zero; one_in(1) is always true.
    int below(int end) { return static_cast<int>(next() % static_cast<unsigned>(end)); }
    bool one_in(int count) { return below(count) == 0; }
};
