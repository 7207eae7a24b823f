// Parameters of the couplers.
#include <algorithm>
#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "base/byte.h"
#include "forge/byte_template.h"
#include "forge/countries.h"
#include "forge/defaults/domains.h"
#include "hardware/board_types.h"
#include "schema/audio.h"
#include "schema/boards.h"

namespace {

// Coefficients of the line circuit of analog boards. They have tables of their own, and are downloaded among
// the other parameters of the boards.
struct line_circuit {
    std::array<std::uint8_t, 15> gains;  // gr_1, gr_2, gx_1, gx_2 and aisn in each state of the line
    std::array<std::uint8_t, 15> z_filter;
    std::array<std::uint8_t, 14> r_filter;
    std::array<std::uint8_t, 12> x_filter;
    std::array<std::uint8_t, 14> b_fir_filter;
    std::array<std::uint8_t, 2> b_iir_filter;
};
constexpr line_circuit circuit = {
    {170, 177, 170, 0, 12, 170, 177, 170, 0, 12, 1, 17, 0, 0, 0},
    {143, 160, 42, 50, 34, 187, 36, 170, 187, 50, 42, 161, 165, 111, 1},
    {45, 1, 170, 16, 196, 185, 34, 171, 163, 179, 165, 187, 170, 38},
    {163, 160, 91, 162, 59, 163, 187, 38, 34, 165, 202, 151},
    {169, 122, 87, 159, 210, 45, 174, 235, 143, 168, 124, 135, 216, 240},
    {46, 1},
};

int fill_q_rxa() {
    constexpr int states = 3, values = 5;
    q_rxa_table row;
    for (int state = 0; state < states; ++state) {
        const std::uint8_t *gains = &circuit.gains[state * values];
        row.state = state;
        row.gr_1 = gains[0];
        row.gr_2 = gains[1];
        row.gx_1 = gains[2];
        row.gx_2 = gains[3];
        row.aisn = gains[4];
        if (const int code = row.insert_row()) return code;
    }
    return 0;
}

template <class table, auto filter>
int fill_filter() {
    table row;
    row.typ_cpl = analog_board_with_filters;
    int index = 0;
    for (const std::uint8_t value : circuit.*filter) {
        row.idx = ++index;
        row.val = value;
        if (const int code = row.insert_row()) return code;
    }
    return 0;
}

// The same for the boards of several types.
constexpr std::uint8_t line_parameters[] = {1, 10, 1, 10, 10, 40, 40, 12, 20, 40, 10, 29, 6, 249, 80, 80};

// What is downloaded to the boards of some types.
struct board_parameters {
    struct part {
        int offset;
        std::span<const std::uint8_t> values;
    };
    std::vector<int> types;
    int size;
    std::vector<part> parts = {};
    std::vector<const char *> bytes = {};  // written over the parts, see byte_template.h
    std::uint8_t others = 0;               // all that is not listed
    std::string_view country = "";         // the only one that has these boards
};
const board_parameters default_parameters[] = {
    {{2, 3}, 150, {{22, line_parameters}}, {"8: byte 108", "13: byte 160, 51", "FR: 31: byte 80"}},
    {{120, 121, 122},
     150,
     {{8, circuit.r_filter},
      {22, line_parameters},
      {40, circuit.z_filter},
      {55, circuit.b_iir_filter},
      {62, circuit.x_filter},
      {74, circuit.b_fir_filter}},
     {"FR: 31: byte 80"}},
    {{139, 152},
     300,
     {{20, circuit.gains},
      {35, circuit.z_filter},
      {50, circuit.r_filter},
      {64, circuit.x_filter},
      {76, circuit.b_fir_filter},
      {90, circuit.b_iir_filter}}},
    {{164}, 300, {}, {}, 255},
    {{57, 113}, 150},
    {{22}, 150, {}, {"8: byte 65, 190, 31, 0, 63, 1, 43, 65, 190, 31, 0, 63, 1, 43, 10, 30, 10"}, 0, "GE"},
};

int fill_cpldef() {
    cpl_def_table row;
    for (const board_parameters &board : default_parameters) {
        if (!board.country.empty() && board.country != country_symbol_of_code(chosen_country)) continue;
        std::string bytes(board.size, static_cast<char>(board.others));
        for (const auto &[offset, values] : board.parts)
            std::copy(values.begin(), values.end(), bytes.begin() + offset);
        for (const char *text : board.bytes)
            if (!write_bytes(text, chosen_country, bytes).empty()) return sql_unknown_operation;
        for (const int type : board.types)
            for (int i = 0; i < board.size; ++i) {
                row.typ_cpl = type;
                row.idx = i;
                row.val = byte(bytes[i]);
                if (const int code = row.insert_row()) return code;
            }
    }
    return 0;
}

}  // namespace

const domain_defaults coupler_parameters_defaults = {
    .tables =
        {
            {"cpldef", "CPLDEF", {}, row_failure_as_creation, fill_cpldef},
            {"cpldyn", "CPLDYN"},
            {"q_rxa", "Q_RXA", {}, row_failure_as_creation, fill_q_rxa},
            {"q_zf", "Q_ZF", {}, row_failure_as_creation, fill_filter<q_zf_table, &line_circuit::z_filter>},
            {"q_rf", "Q_RF", {}, row_failure_as_creation, fill_filter<q_rf_table, &line_circuit::r_filter>},
            {"q_xf", "Q_XF", {}, row_failure_as_creation, fill_filter<q_xf_table, &line_circuit::x_filter>},
            {"q_bfir",
             "Q_BFIR",
             {},
             row_failure_as_creation,
             fill_filter<q_bfir_table, &line_circuit::b_fir_filter>},
            {"q_biir",
             "Q_BIIR",
             {},
             row_failure_as_creation,
             fill_filter<q_biir_table, &line_circuit::b_iir_filter>},

            // Each board's detectors: gain and levels in dB, accuracy, least duration, then what some need.
            {"dsppar",
             "DSPPAR",
             {
                 "AU DE: 0, 1, 0, -22, 0, -7, 6, 0, 0, 0, 0, 0, 0, 0 | "
                 "BE: 0, 1, 0, -23, 0, -7, 6, 0, 0, 0, 0, 0, 0, 0 | "
                 "UK: 0, 1, 0, -16, 0, -7, 6, 0, 0, 0, 0, 0, 0, 0 | "
                 "PL CY MT BG EE LT LV HR RO SI NL IN: 0, 1, 0, -24, 0, -7, 6, 0, 0, 0, 0, 0, 0, 0 | "
                 "CZ SL: 0, 1, 0, -28, 0, -7, 7, 0, 0, 0, 0, 0, 0, 0 | "
                 "NO CH FI: 0, 1, 0, -29, 0, -3, 9, 0, 0, 0, 0, 0, 0, 0 | "
                 "AS NZ: 0, 1, 0, -28, 0, -9, 7, 0, 0, 0, 0, 0, 0, 0 | "
                 "SU: 0, 1, 0, -30, 0, -7, 6, 0, 0, 0, 0, 0, 0, 0 | "
                 "BR: 0, 1, 0, -37, 0, -8, 7, 0, 0, 0, 0, 0, 0, 0 | "
                 "CN: 0, 1, 0, -27, 0, -7, 6, 0, 0, 0, 0, 0, 0, 0 | "
                 "ZA: 0, 1, 0, -30, 0, -8, 7, 0, 0, 0, 0, 0, 0, 0 | "
                 "US: 0, 1, 0, -26, 0, -9, 5, 0, 0, 0, 0, 0, 0, 0 | "
                 "0, 1, 0, -29, 0, -7, 6, 0, 0, 0, 0, 0, 0, 0",
                 "US: 1, 0, 0, -45, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0",
                 "US: 1, 1, 0, -33, 3, -9, -9, 0, 0, 0, 0, 0, 0, 0",
                 "US: 1, 2, 0, -49, 3, -9, -9, 0, 0, 0, 0, 0, 0, 0",
                 "US: 1, 13, 0, -40, -9, -7, -7, 80, 0, 0, 0, 0, 0, 0",
                 "US: 1, 6, 0, -31, 1, 0, 0, 32, 32, 0, 0, 0, 0, 0",
                 "US: 2, 0, 0, -45, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0",
                 "US: 2, 1, 2, -39, 3, -11, -7, 0, 0, 0, 0, 0, 0, 0",
                 "US: 2, 2, 2, -39, 3, -11, -7, 0, 0, 0, 0, 0, 0, 0",
                 "3, 1, 0, -29, 3, -8, -8, 0, 0, 0, 0, 0, 0, 2",
                 "3, 2, 0, -39, 3, -8, -8, 0, 0, 0, 0, 0, 0, 2",
                 "US: 6, 0, 0, -45, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0",
                 "US: 6, 1, -6, -33, 3, -9, -9, 0, 0, 0, 0, 0, 0, 0",
                 "US: 8, 0, 0, -45, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0",
                 "US: 8, 1, 2, -39, 3, -11, -7, 0, 0, 0, 0, 0, 0, 0",
                 "US: 8, 2, 2, -39, 3, -11, -7, 0, 0, 0, 0, 0, 0, 0",
                 "!US: 8, 0, 0, -39, 2, 0, 0, 0, 0, 0, 0, 0, 0, 0",
                 "!US: 8, 1, 0, -34, -3, -9, -6, 0, 0, 0, 0, 0, 0, 0",
                 "!US: 8, 2, 0, -50, -3, -9, -6, 0, 0, 0, 0, 0, 0, 0",
                 "!US: 8, 3, 0, -50, -13, 0, 0, 0, 0, 0, 0, 0, 0, 0",
                 "!US: 8, 14, 0, 0, 0, 0, 0, 0, 0, 5, 20, 0, 0, 0",
                 "!US: 8, 9, 0, -39, 2, 0, 0, 0, 0, 0, 0, 0, 0, 0",
                 "9, 1, 0, -29, 3, -8, -8, 0, 0, 0, 0, 0, 0, 2",
                 "9, 2, 0, -39, 3, -8, -8, 0, 0, 0, 0, 0, 0, 2",
                 "10, 1, 0, -29, 3, -8, -8, 0, 0, 0, 0, 0, 0, 2",
                 "10, 2, 0, -39, 3, -8, -8, 0, 0, 0, 0, 0, 0, 2",
                 "AS BR CL MX CN HK MY PH SG ZA TW US: 10, 13, 0, -13, -13, 0, 0, 0, 0, 0, 180, 150, 0, 0 | "
                 "10, 13, 0, -13, -13, 0, 0, 0, 0, 1, 180, 150, 0, 0",
                 "US: 11, 0, 0, -40, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0 | "
                 "11, 0, 0, -40, 0, 0, 0, 0, 0, 0, 0, 0, -40, 0",
                 "11, 1, 0, -31, 0, -8, 8, 40, 40, 0, 0, 0, 0, 0",
                 "11, 2, 0, -47, 0, -8, 8, 40, 40, 0, 0, 0, 0, 0",
                 "11, 3, 0, -35, -1, -7, -5, 35, 25, 0, 0, 0, 0, 0",
                 "11, 14, 0, -31, 0, 0, 0, 0, 0, 5, 20, 0, -31, 0",
                 "GE: 11, 16, 0, 0, 0, 0, 0, 16, 0, -34, -24, 0, -3, 0 | "
                 "11, 16, 0, 0, 0, 0, 0, 16, 0, -34, -24, 0, -5, -2",
             }},
        },
};
