/*
 * Fills the gain table from DYNAGAIN. A row passes the check of its two classes, its four dB
 * values become board codes, and the entry is stored under an index that ignores the order of the
 * classes.
 */
#include "hardware/audio/gains.h"

#include <algorithm>

#include "base/incidents.h"
#include "base/is_one_of.h"
#include "check/row_loop.h"
#include "schema/audio.h"

namespace {
constexpr int highest_class = 12;
}

trimmer_gain_value conv_dB_hexa_gain(int dB) {
    // A 0 also stands for 0 dB, so callers cannot tell the two apart.
    if (std::abs(dB) > 6 && !is_one_of(dB, {-42, -36, -20, -12, -10})) return 0;
    constexpr int loss = 0x80;
    return dB < 0 ? loss | -dB : dB;
}

// The pairs stand class by class, each with the classes from itself on.
int indice_tabgaind(std::uint8_t a, std::uint8_t b) {
    if (std::max(a, b) > highest_class) return no_gain_entry;
    const auto [low, high] = std::minmax({int{a}, int{b}});
    // The product is even for any low. Classes 2 and 12 give 12 + 2 * 23 / 2 = 35.
    return high + low * (2 * highest_class + 1 - low) / 2;
}

void ini_dynagain() {
    constexpr int lowest_class = 2;  // the classes below are the exchange's own
    dynagain_table row;
    load_rows(row, "DYNAGAIN", [&] {
        for (const int port_class : {int{row.port_class_A}, int{row.port_class_B}})
            if (port_class < lowest_class || port_class > highest_class)
                return report_inconsistent("DYNAGAIN", port_class);
        w_tabgaind(row.port_class_A, row.port_class_B,
                   {conv_dB_hexa_gain(row.output_A), conv_dB_hexa_gain(row.input_A),
                    conv_dB_hexa_gain(row.output_B), conv_dB_hexa_gain(row.input_B)});
    });
}
