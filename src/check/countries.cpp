/*
 * Builds tableCountry at compile time from the rows of countries.def, and stops the build when a
 * row stands in the wrong place or has a malformed symbol. That check lets row_of_country use a
 * code directly as an index. Codes outside the table get a shared row of usual values instead.
 */
#include "check/countries.h"

#include <algorithm>
#include <iterator>

namespace {

// Timers that several countries share.
constexpr std::initializer_list<timer_value> czech_timers = {{3, 150},  {13, 70}, {16, 30},   {17, 6},
                                                             {18, 60},  {42, 10}, {53, 300},  {62, 1},
                                                             {71, 400}, {80, 30}, {132, 300}, {316, 100}};
constexpr std::initializer_list<timer_value> australian_timers = {
    {9, 600}, {11, 800}, {18, 80},  {20, 60}, {24, 20},   {28, 150},  {31, 50},
    {32, 0},  {33, 5},   {36, 150}, {37, 10}, {38, 2200}, {42, 10},   {43, 200},
    {54, 10}, {71, 400}, {83, 50},  {86, 50}, {88, 20},   {108, 100}, {132, 300}};
constexpr std::initializer_list<timer_value> eastern_timers = {{13, 70}, {16, 4}, {17, 6}, {53, 300}};

}  // namespace

// The first argument is dropped and the second becomes the code. __VA_OPT__ adds the comma only
// when a row has more fields to set.
constexpr country_row tableCountry[number_of_countries] = {
#define COUNTRY(number, in_sources, letters, text, ...) \
    {.code = in_sources, .symbol = letters, .name = text __VA_OPT__(, ) __VA_ARGS__},
#include "check/countries.def"
#undef COUNTRY
};

// Whether the row of countries.def can be found by its code and, as operators and default rows write it, by
// its symbol.
constexpr bool can_be_found(const country_row &country) {
    const auto is_capital = [](char c) { return c >= 'A' && c <= 'Z'; };
    const auto is_digit = [](char c) { return c >= '0' && c <= '9'; };
    const std::string_view symbol = country.symbol;
    // The distance from the start of the table is the row's index, so the row must come by
    // reference; a copy would have none.
    return &country - tableCountry == country.code &&
           (symbol.empty() ||
            (symbol.size() == 2 && is_capital(symbol[0]) && (is_capital(symbol[1]) || is_digit(symbol[1]))));
}
static_assert(std::ranges::all_of(tableCountry, can_be_found),
              "a row of countries.def has a wrong code, or a symbol that is not two capitals");

const country_row &row_of_country(int code) {
    // Static, because the caller receives a reference that must outlive the call.
    static constexpr country_row unknown = {};
    return code >= 0 && code < number_of_countries ? tableCountry[code] : unknown;
}
