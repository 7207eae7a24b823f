// The countries that an exchange can be made for, and what is known of each.
#pragma once

#include <array>
#include <cstdint>
#include <initializer_list>
#include <string_view>

// The codes, by name: `country == austria`.
enum country_number : std::int32_t {
#define COUNTRY(code, name, ...) name = code,
#include "check/countries.def"
#undef COUNTRY
};

inline constexpr int number_of_countries = 0
#define COUNTRY(...) +1
#include "check/countries.def"
#undef COUNTRY
    ;

struct timer_value {
    std::int16_t timer, value;
};

// What is known of a country. Its row in countries.def leaves out what is as usual, which stands here.
struct country_row {
    country_number code;
    std::string_view symbol;              // two characters; none for a code out of use
    std::string_view name;                // as people see it
    std::string_view listed_before = {};  // the next name in the list of countries, where not in order
    const char *tone_name = nullptr;      // in traces of the tones, where not symbol and name

    // Languages have the numbers of the skills (forge/defaults/call_distribution.cpp): 1 French, 2 English.
    std::int8_t own_language = 0;  // of texts that go by the country alone; 0: none
    std::array<std::int8_t, 8> languages = {2, 4, 1, 5, 3, 8};  // of stations and voice guides
    std::array<std::int8_t, 8> displayed = {};  // what sets show in the place of each of these; 0: the same

    // Of DECT sets, in dB: sent and received by digital sets, sent and received by analog ones.
    std::array<std::int8_t, 4> dect_gains = {0, 0, 0, 5};
    bool own_rights = false;  // each of its factory files of rights counts, also when others are missing
    std::initializer_list<timer_value> timers = {};  // in place of the general ones, or beside them
};

extern const country_row tableCountry[number_of_countries];  // by code

// The row of a code. One that no country has gets a row without a symbol, and with the usual values.
const country_row &row_of_country(int code);
