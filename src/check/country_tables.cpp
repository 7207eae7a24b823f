/*
 * Derives the names in ct from tableCountry once, when the program starts, and answers from them
 * which countries are served. An empty name means that a country is not implemented, and
 * get_tone_table relies on that test. init_multi_country is separate: it resets the guides of one
 * country in the shared pt_param_country.
 */
#include "check/country_tables.h"

#include <algorithm>
#include <cctype>
#include <type_traits>

const decltype(TableMngr::ct) TableMngr::ct = [] {
    std::remove_const_t<decltype(TableMngr::ct)> names{};
    for (const country_row &country : tableCountry) {
        // Skipped countries keep an empty name and so count as not implemented.
        if (country.symbol.empty() || country.code == generic) continue;
        std::string name(country.name);
        // "New Land" would become "New_Land". The character is taken as unsigned because isalnum
        // is undefined for negative values.
        std::ranges::replace_if(
            name, [](unsigned char c) { return !std::isalnum(c); }, '_');
        names[country.code] =
            country.tone_name != nullptr ? country.tone_name : std::string(country.symbol) + ' ' + name;
    }
    return names;
}();

// clang-format off
const bounded_array<const char *, 0, 59> TableMngr::lg{{
    "French", "English UK", "German", "Spanish", "Portuguese", "Flemish", "Danish", "Italian", "Austrian",
    "Swedish", "Norwegian", "Swiss", "Czech", "Polish", "Hungarian", "Finnish", "Brazilian", "Holland",
    "Russian", "Rumanian", "Slovak", "Generic English", "Catalonian",
}};

namespace {

// Every country is served with the tones of the standard one.
constexpr tone_struct standard_tones[] = {
    {1, 101, 0}, {2, 85, 20}, {0, 0, 20}, {0, 85, 20}, {0, 0, 500}, {19, 89, 0},
    {20, 85, 0}, {21, 93, 0}, {22, 85, 50}, {0, 0, 50}, {23, 85, 30}, {0, 0, 2000},
};
// clang-format on

}  // namespace

// The range is tested first, so that ct is not indexed with a number outside it.
bool TableMngr::is_country_implemented(int country) { return ct.contains(country) && !ct[country].empty(); }

bool TableMngr::is_language_implemented(int language) {
    return lg.contains(language) && lg[language] != nullptr;
}

std::span<const tone_struct> TableMngr::get_tone_table(int country) {
    if (!is_country_implemented(country)) return {};
    return standard_tones;
}

// Allocates nothing, and leaves the country's timers as they are.
void init_multi_country(int country) {
    for (guide_entry &guide : pt_param_country[country].tones) init_default_guide(guide);
    for (guide_entry &guide : pt_param_country[country].links) init_default_guide(guide);
}
