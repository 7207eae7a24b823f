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
    reception_group_key = 19,  // of the group's supervisor
    headset_key = 20,
    terminal_key = 23,  // calls a data terminal
    boss_line_key = 24,
    attendant_supervision_key = 27,
    voice_mail_supervision_key = 28,
};

constexpr bool is_call_distribution_key(int function) {
    return function == group_withdrawal_key || function == group_entry_key ||
           function == group_supervision_key;
}

// `etat_tou` of most functions.
constexpr std::uint8_t key_active = 44, key_inactive = 45;

constexpr std::uint8_t no_key_group = 255;

// An exchange has hundreds of thousands of keys: what differs by the type of key shares a place.
struct typ_keyinfo {
    // The number that the key dials, or the directory number on which its function works.
    std::uint8_t nbdig;
    BTYRQ_numpack_TA1D numero;

    std::uint8_t genrtou;  // key_function
    std::uint8_t grp;      // group, or no_key_group
    std::uint8_t etat_tou;
    std::uint8_t tou_b23;            // of a multi-line key; 125 and up: an entry of pt_keycei
    std::uint8_t order_mla;          // order in which multi-line keys are taken
    std::uint8_t key_mla;            // 0 for a plain multi-line key
    std::uint8_t prefix_kind;        // the feature of a number that begins with the prefix of one
    std::uint8_t prefix_state;       // of that feature
    std::int8_t data_mode;           // of a data key, data_call
    std::int16_t data_num;           // what it calls
    std::int16_t line;               // line number of a multi-line key
    std::int16_t remote_boss_index;  // in boss_sec_remote, -1 none

    bool sec_abs : 1, tou_acti : 1, no_call : 1;
    bool sonsurson : 1, sans_sonnerie : 1, sonnerie_courte : 1, differed_ring : 1;  // how its calls ring
    bool second_line : 1;  // a multi-line key that was programmed as function 29
    bool with_headset : 1;
    std::uint8_t icon_mode : 4;  // how the set draws `etat_tou` of an agent's headset key

    // The function's parameter, an equipment number for some; the digits of a feature's prefix; what a data
    // key calls behind `data_num`.
    std::int32_t inf_num;

    BTYRQ_abpqmcdu_TA1D mcdutou() const { return conv_char_en_mcdu(NumpackToChar(numero, nbdig).c_str()); }
};

enum data_call : std::int8_t { calls_nothing = -1, calls_number, calls_terminal };  // by its equipment number
