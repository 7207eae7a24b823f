// Terminals that a feature has of itself: a guide, a port of the voice mail, the fax server.
#pragma once

#include <cstdint>

#include "base/remanent_memory.h"
#include "hardware/equipment_numbers.h"

constexpr std::uint16_t has_feature_part = 4;  // in `parts` of the header

// Puts a new terminal on an equipment number. False when memory is exhausted.
inline bool create_feature_terminal(int neqt, std::uint8_t typterm, int nulog = 0,
                                    std::uint16_t parts = has_feature_part) {
    terminaison *terminal = newtel<terminaison>();
    if (terminal == nullptr) return false;
    terminal->typterm = typterm;
    terminal->parts = parts;
    terminal->nulog = nulog;
    enter_terminal(neqt, *terminal);
    return true;
}
