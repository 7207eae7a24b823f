// The kinds of keys as the management names them, each with the type and the function that the key has.
#pragma once

#include <cstdint>
#include <iterator>

#include "base/text.h"
#include "terminals/key_record.h"

struct managed_key {
    std::uint8_t type = number_key, function = 0;
    constexpr bool operator==(const managed_key &) const = default;
};

using typ_key = int;
constexpr typ_key first_managed_key = 1, no_managed_key = 0;

// clang-format off
inline constexpr managed_key typKeytable[] = {
    /*  1 */ {0, 0},    {1, 0},    {2, 0},    {255, 22}, {255, 1},  {255, 2},  {255, 3},  {255, 4},  {255, 5},  {255, 6},
    /* 11 */ {255, 7},  {255, 9},  {255, 8},  {255, 11}, {255, 10}, {255, 17}, {255, 19}, {255, 13}, {255, 20}, {32, 0},
    /* 21 */ {3, 0},    {255, 23}, {255, 24}, {4, 13},   {4, 12},   {4, 49},   {4, 20},   {4, 22},   {4, 9},    {4, 24},
    /* 31 */ {4, 21},   {4, 6},    {4, 23},   {4, 11},   {4, 28},   {4, 27},   {4, 90},   {4, 25},   {4, 40},   {4, 31},
    /* 41 */ {4, 32},   {4, 33},   {4, 35},   {4, 37},   {4, 109},  {0, 0},    {255, 8},  {255, 9},  {0, 0},    {0, 0},
    /* 51 */ {255, 14}, {255, 13}, {255, 27}, {255, 15}, {255, 26}, {255, 56}, {255, 57}, {255, 28}, {0, 0},    {0, 0},
    /* 61 */ {255, 29}, {255, 62},
};
// clang-format on

// What a key is to the management, locked or not; 0 when it has no name for it.
constexpr typ_key codMaoKeyType(int type, int function) {
    if (type != function_key) type &= ~locked_key;
    if (type == prefix_key) type = number_key;
    typ_key code = first_managed_key;
    for (const managed_key &key : typKeytable) {
        if (key.type == type && key.function == function) return code;
        ++code;
    }
    return no_managed_key;
}

// The type and function of a kind; an empty number key for a code that is none.
constexpr managed_key convKeyType(typ_key code) {
    const int place = code - first_managed_key;
    return place >= 0 && place < static_cast<int>(std::size(typKeytable)) ? typKeytable[place]
                                                                          : managed_key{};
}

// The key at the other end of one between boss and secretary.
constexpr key_function invtyp(int function) { return function == secretary_key ? boss_key : secretary_key; }

// A key as the management shows it. A new one is the key that a set does not have.
constexpr typ_key absent_key = 63;
struct TypeSubsKey {
    typ_key kind = absent_key;
    BTYRQ_numunpack_TA1D number;  // that it dials
    BTYRQ_abpqmcdu_TA1D mcdutou;  // on which its function works
    string14 mnemo, second_mnemo;
    std::int16_t inf_num = -1;
    bool locked = false;
};
inline void set_KEY_INEX_typesubskey(TypeSubsKey *key) { *key = {}; }
