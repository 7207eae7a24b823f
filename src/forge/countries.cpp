#include "forge/countries.h"

#include <algorithm>
#include <cctype>
#include <cstdio>
#include <iterator>
#include <string>
#include <utility>
#include <vector>

#include "base/fixed_file.h"
#include "forge/prompt.h"

std::int16_t chosen_country = france;
bool country_given = false;

namespace {

// The codes with a symbol in the order in which the operator sees them: by name, but for what is listed
// before another. The generic one is not shown.
std::vector<int> tableCountryOrder() {
    const auto place = [](int code) {
        const country_row &country = tableCountry[code];
        return country.listed_before.empty() ? std::pair(country.name, 1)
                                             : std::pair(country.listed_before, 0);
    };
    std::vector<int> codes;
    for (const country_row &country : tableCountry)
        if (!country.symbol.empty() && country.code != generic) codes.push_back(country.code);
    std::ranges::sort(codes, {}, place);
    return codes;
}

}  // namespace

bool find_country_symbol(std::string_view symbol, int &code) {
    if (symbol.empty()) return false;
    const auto found = std::ranges::find(tableCountry, symbol, &country_row::symbol);
    if (found == std::end(tableCountry)) return false;
    code = found->code;
    return true;
}

std::string_view country_symbol_of_code(int code) { return row_of_country(code).symbol; }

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
    for (const int code : tableCountryOrder()) {
        const country_row &each = tableCountry[code];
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

station_languages languages_of_country(int code) {
    constexpr int usual_display[] = {2, 4, 1, 5, 3, 8, 6, 18};
    const country_row &country = row_of_country(code);
    station_languages result;
    for (std::size_t i = 0; i < result.usage.size(); ++i) {
        result.usage[i] = country.languages[i];
        result.display[i] = country.displayed[i] != 0   ? country.displayed[i]
                            : country.languages[i] != 0 ? country.languages[i]
                                                        : usual_display[i];
    }
    return result;
}

std::array<std::int8_t, 4> country_audio_levels() { return row_of_country(chosen_country).dect_gains; }
