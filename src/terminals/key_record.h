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

// The `genrtou` of function keys and of special keys.
enum key_function : std::uint8_t {
    boss_key = 8,
    secretary_key = 9,
    owner_key = 10,  // designates a station, which then knows whose key it is
    multi_line_key = 11,
    group_withdrawal_key = 13,  // of call distribution
    group_entry_key = 14,
    group_supervision_key = 17,
    headset_key = 20,
    terminal_key = 23,  // calls a data terminal
    boss_line_key = 24,
    attendant_supervision_key = 27,
};

// `etat_tou` of most functions.
constexpr std::uint8_t key_active = 44, key_inactive = 45;

constexpr std::uint8_t no_key_group = 255;

struct typ_keyinfo {
    // What the key dials. A number that begins with certain prefixes makes it a key of that feature.
    std::int16_t nbdig;
    BTYRQ_numpack_TA1D numero;
    std::uint8_t prefix_kind, prefix_digits;

    // What a special key or a function key does.
    std::uint8_t genrtou;         // key_function
    BTYRQ_abpqmcdu_TA1D mcdutou;  // directory number that the key designates
    std::int32_t inf_num;         // the function's parameter; an equipment number for some
    std::uint8_t grp;             // group, or no_key_group
    std::uint8_t etat_tou;
    std::uint8_t tou_b23;            // of a multi-line key; 125 and up: an entry of pt_keycei
    std::uint8_t order_mla;          // order in which multi-line keys are taken
    std::uint8_t key_mla;            // 0 for a plain multi-line key
    std::int16_t line;               // line number of a multi-line key
    std::int16_t remote_boss_index;  // in boss_sec_remote, -1 none
    bool sec_abs : 1, tou_acti : 1, no_call : 1;
    bool sonsurson : 1, sans_sonnerie : 1, sonnerie_courte : 1, differed_ring : 1;  // how its calls ring
    bool second_line : 1;  // a multi-line key that was programmed as function 29
    bool with_headset : 1;

    // A data key calls `data_num`, with a number behind it or as a data terminal.
    std::int8_t data_mode;  // 0 a number, 1 a data terminal's equipment number, -1 nothing
    std::int16_t data_num;
    std::int32_t data_val;
};
