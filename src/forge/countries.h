// The country variant: which countries' defaults the run writes.
#pragma once

#include <array>
#include <cstdint>
#include <string_view>

#include "check/countries.h"

// Code of the run's country; France until it is set. Everything that is created goes by it.
extern std::int16_t chosen_country;
extern bool country_given;  // by the operator; then no database changes it

// Code of a symbol written exactly so; false when no country has it.
bool find_country_symbol(std::string_view symbol, int &code);

// The symbol that the names of a country's factory files carry; none for a code out of use.
std::string_view country_symbol_of_code(int code);

// The country of the database in the working directory; false when its general data don't tell.
bool country_from_general_data(std::int16_t &code);

// The list of countries for the operator.
void print_countries();

// Shows the list and asks for a symbol until one is known. False when the operator quits.
bool choose_country(std::int16_t &code);

// Languages, numbered as the skills are: 1 French, 2 English, 3 German ...
struct station_languages {
    std::array<int, 8> usage;    // that stations may be set to, and voice guides speak; the rest is 0
    std::array<int, 8> display;  // that stations display
};
station_languages languages_of_country(int code);

// Gains of the country's DECT sets in dB: sent and received by digital sets, sent and received by analog
// ones.
std::array<std::int8_t, 4> country_audio_levels();
