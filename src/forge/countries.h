// The country variant: which of the countries' defaults the run writes.
#pragma once

#include <cstdint>
#include <string_view>

// Code of the run's country, 0 to 96; set before anything is created.
extern std::int16_t country_code;

struct country {
    std::string_view symbol;  // two characters; none for a code out of use
    std::string_view name;
};

// By code.
extern const country tableCountry[97];

// Code of a symbol written exactly so; false when no country has it.
bool find_country_symbol(std::string_view symbol, int &code);
