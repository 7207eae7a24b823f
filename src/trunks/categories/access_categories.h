// Access categories: what the lines and trunks of a category may reach in each operating mode of the
// exchange.
#pragma once

#include <bitset>
#include <cstdint>

#include "base/remanent_table.h"
#include "check/dimensions.h"

enum operating_mode { night_mode, day_mode, mode_1, mode_2 };
template <class T>
using by_operating_mode = bounded_array<T, night_mode, mode_2>;

// Call categories count from 1: bit n is category n + 1.
using call_categories = std::bitset<64>;

struct access_rights {
    std::bitset<21> rights;
    std::uint8_t value_a = 0, value_b = 0;  // of the types 1000 to 1002 of CATACC
    std::int16_t value_c = -1;

    // Rows grant public and business categories; they take the others away.
    call_categories public_categories, business_categories;
    call_categories private_categories = ~call_categories();
    std::bitset<first_link> trunk_groups = ~std::bitset<first_link>();
    std::bitset<256> networks = ~std::bitset<256>();
};
inline remanent_table<by_operating_mode<access_rights>> tabcataccptt;  // 32 categories

// Step: reads CATACC, CATPUB, CATBUS, CATPRIV, CATTRKG and CATNET2 into tabcataccptt.
void inicaptt();

inline by_operating_mode<call_categories> sioAuthAccess;
inline std::int16_t nfsio = -1;  // the type of the row without a category, -1 when there is none

// Step: reads CATSIO into sioAuthAccess and nfsio.
void ini_cat_sio();
