// What a key of a set does. A set has a type and a record for each of its keys.
#pragma once

#include <cstdint>

#include "base/digits.h"

// The type of a key. The administrator may lock a key; a programmed function key cannot be told locked.
enum key_type : std::uint8_t {
    number_key = 0,
    data_key = 2,
    special_key = 4,  // a function that the set has by itself
    attendant_key = 5,
    data_terminal_key = 32,
    prefix_key = 36,  // its number is a prefix that the set completes
    locked_key = 128,
    function_key = 255,
};

// What follows `nbdig` and `numero` belongs to function keys only.
struct typ_keyinfo {
    std::int16_t nbdig;  // the digits that the key dials
    BTYRQ_numpack_TA1D numero;

    std::uint8_t genrtou;         // function
    BTYRQ_abpqmcdu_TA1D mcdutou;  // directory number that the key designates
    std::int32_t inf_num;         // the function's parameter
    std::uint8_t grp;             // group or line, 255 none
    std::uint8_t etat_tou;        // 44 active, 45 inactive
};
