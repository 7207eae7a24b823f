// The countries that an exchange can be made for.
#pragma once

#include <string_view>

struct country {
    std::string_view symbol;  // two characters; none for a code out of use
    std::string_view name;
    const char *tone_name;  // as the tones of several countries are listed; empty for one without tones
};

// Indexed by the country's code.
inline constexpr int number_of_countries = 97;
extern const country tableCountry[number_of_countries];
