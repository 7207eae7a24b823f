// The lines on which the exchange's attendants are called.
#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "base/remanent_table.h"

constexpr int no_line = -1, free_line = -2;

struct attendant_line {
    std::int16_t gtna_state = no_line;
    std::string gtna_text;  // its name, 16 characters
};
struct attendant_channel {
    std::int16_t nlg_tn = -1;  // logical number
    std::uint8_t tip_voie = 0;
};
struct attendant_lines {
    bounded_array<attendant_line, 0, 15> entries{};
    std::int16_t gacc_gtna = -1;  // the line of the group's call distribution
    std::string gacc_gtna_mcdu;
    bounded_array<attendant_channel, 0, 173> gtna_channels{};
};
inline attendant_lines tab_gtna;
