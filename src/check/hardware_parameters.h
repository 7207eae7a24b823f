// The dimensions of the hardware, from the lines "PARA_MAO <number> <value>" of hardware.mao. The file's
// other lines belong to the tools that write it.
#pragma once

#include <string>

#include "base/remanent_table.h"

enum hardware_parameter {
    hardware_remanent_size = 1,
    hardware_stations = 2,
    hardware_trunks = 3,
    hardware_half_contexts = 4,
    hardware_stand_alone = 5,
    hardware_blf = 6,
    hardware_display_languages = 16,
    hardware_fictive_clients = 18,
    hardware_crystals = 19,  // ACT shelves
    hardware_casual_conferences = 22,
    hardware_large_capacity = 24,
};
using hardware_parameters = bounded_array<int, 1, 24>;

constexpr int absent = -1;

inline hardware_parameters para_mao;
extern const bounded_array<const char *, 1, 24> string_para_mao;

// All parameters are absent that the file does not give; the last line for a
// parameter counts.
void read_para_mao(hardware_parameters &parameters, const std::string &path);

// Brings the file's parameter lines up to date and keeps the others; a new or empty file receives all 24. A
// failure is printed and leaves the file as it was.
void write_para_mao(const hardware_parameters &parameters, const std::string &path);
