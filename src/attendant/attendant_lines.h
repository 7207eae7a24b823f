// The groups of data terminals, and the channels of the one that serves reception.
#pragma once

#include <cstdint>
#include <string>

#include "base/remanent_table.h"

constexpr int no_line = -1, free_line = -2;

struct attendant_line {
    std::int16_t gtna_state = no_line;  // the terminal at its head; no_line without one, free_line: no group
    std::string gtna_text;              // its name, 16 characters
};
struct attendant_channel {
    std::int16_t nlg_tn = -1;  // logical number
    std::uint8_t tip_voie = 0;
};
struct attendant_lines {
    bounded_array<attendant_line, 0, 15> entries{};
    std::int16_t gacc_gtna = -1;  // the entry that serves reception, -1 none
    std::string gacc_gtna_mcdu;
    bounded_array<attendant_channel, 0, 173> gtna_channels{};
};
inline attendant_lines tab_gtna;

// The first channels, from 1 on, as the reception uses them.
struct reception_channel {
    std::int16_t nlg_tn = 0;
    std::int16_t data_link = 0;  // -1 once the data accesses are loaded
    std::uint8_t tip_voie = 0;
};
inline bounded_array<reception_channel, 0, 10> n_tna;

// Step: reads TABGTNA and, when a group serves reception, TABGACC; fills tab_gtna and n_tna.
void initgtna();
