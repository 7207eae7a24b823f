#include "forge/countries.h"

#include <cctype>
#include <cstdio>
#include <iterator>
#include <string>

#include "base/fixed_file.h"
#include "forge/prompt.h"

std::int16_t chosen_country = 5;
bool country_given = false;

namespace {

// In the order in which the operator sees them.
constexpr std::uint8_t tableCountryOrder[] = {
    41, 34, 15, 1,  42, 43, 35, 2,  25, 44, 36, 45, 37, 87, 46, 29, 22, 11, 3,  88, 47, 89, 26, 48,
    82, 83, 84, 85, 86, 33, 5,  49, 6,  24, 50, 9,  51, 52, 94, 18, 53, 7,  96, 54, 95, 55, 56, 92,
    28, 57, 27, 40, 58, 59, 23, 38, 60, 61, 62, 32, 63, 64, 13, 65, 66, 90, 67, 10, 8,  30, 19, 68,
    69, 70, 12, 31, 71, 16, 72, 14, 17, 73, 74, 75, 76, 77, 78, 4,  91, 93, 39, 79, 80, 81};

struct audio_levels {
    std::string_view countries;  // symbols
    std::array<std::int8_t, 4> decibels;
};
constexpr audio_levels usual_levels = {"", {0, 0, 0, 5}};
constexpr audio_levels country_levels[] = {
    {"AU", {0, 5, -5, 5}},                   //
    {"HU FI", {0, 0, 3, 3}},                 //
    {"BE PT CZ SL NO SP ZA", {0, 0, 3, 5}},  //
    {"SV HK", {0, 0, 5, 3}},                 //
    {"DE GE IT LX", {0, 0, 5, 5}},
};

}  // namespace

bool find_country_symbol(std::string_view symbol, int &code) {
    if (symbol.empty()) return false;
    for (int i = 0; i < number_of_countries; ++i)
        if (tableCountry[i].symbol == symbol) {
            code = i;
            return true;
        }
    return false;
}

std::string_view country_symbol_of_code(int code) {
    return code >= 0 && code < number_of_countries ? tableCountry[code].symbol : "";
}

bool country_from_general_data(std::int16_t &code) {
    constexpr int record_size = 1172, country_offset = 816;
    fixed_record general_data(record_size);
    if (read_file("DONGES.dat", general_data) != record_size) return false;
    const auto stored = general_data.get<std::int32_t>(country_offset);
    if (stored < 0 || stored >= number_of_countries) return false;
    code = static_cast<std::int16_t>(stored);
    return true;
}

void print_countries() {
    std::printf("\t\tAVAILABLE COUNTRIES\n\t\t   =============\n\n\n");
    int shown = 0;
    for (const int code : tableCountryOrder) {
        const country &each = tableCountry[code];
        std::printf("%-18.18s(%.2s)\t\t%s", each.name.data(), each.symbol.data(),
                    ++shown % 2 == 0 ? "\n" : "");
    }
    std::printf("\n\n");
}

bool choose_country(std::int16_t &code) {
    print_countries();
    for (;;) {
        std::string symbol;
        const bool answered =
            ask_word("\n\tEnter the country name symbol (0 to Quit).\n\t\tYour choice: ", symbol);
        std::printf("\n\n");
        if (!answered || symbol == "0") return false;
        symbol = symbol.substr(0, 2);
        for (char &c : symbol) c = static_cast<char>(std::toupper(static_cast<unsigned char>(c)));
        if (int found; find_country_symbol(symbol, found)) {
            code = static_cast<std::int16_t>(found);
            return true;
        }
    }
}

std::array<std::int8_t, 4> country_audio_levels() {
    const std::string_view symbol = country_symbol_of_code(chosen_country);
    for (const audio_levels &levels : country_levels)
        if (!symbol.empty() && levels.countries.find(symbol) != std::string_view::npos)
            return levels.decibels;
    return usual_levels.decibels;
}
