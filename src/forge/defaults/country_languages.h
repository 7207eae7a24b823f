// Languages by country, as numbers: 1 French, 2 English, 3 German, 4 Spanish ...
#pragma once

#include <array>

struct station_languages {
    std::array<int, 8> usage;    // that stations may be set to, and voice guides speak; the rest is 0
    std::array<int, 8> display;  // that stations display
};
station_languages languages_of_country(int country);
