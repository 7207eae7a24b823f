// Gains between the ports of two classes, as the boards take them.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

using trimmer_gain_value = std::uint8_t;  // dB; bit 7 marks a loss

// The code of a gain, 0 for one that the boards do not have.
trimmer_gain_value conv_dB_hexa_gain(int dB);

// One entry for each pair of port classes 0 to 12, whichever is named first.
struct dynamic_gains {
    trimmer_gain_value output_A, input_A, output_B, input_B;
};
inline bounded_array<dynamic_gains, 0, 90> tabgaind;
constexpr int no_gain_entry = 255;  // for a class that is none
int indice_tabgaind(std::uint8_t a, std::uint8_t b);

inline void w_tabgaind(std::uint8_t a, std::uint8_t b, const dynamic_gains &gains) {
    tabgaind[indice_tabgaind(a, b)] = gains;
}
inline dynamic_gains r_tabgaind(std::uint8_t a, std::uint8_t b) { return tabgaind[indice_tabgaind(a, b)]; }

// Step: reads DYNAGAIN and fills tabgaind.
void ini_dynagain();
