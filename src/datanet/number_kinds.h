// The kinds of numbers. In a signalling message a number comes with its numbering byte ("byte 3"): the
// numbering plan in bits 0 to 3, the type of number in bits 4 to 6 (ITU-T Q.931). Inside the exchange it is
// of one of 19 kinds. Three maps lead from one to the other; they begin with the defaults below.
#pragma once

#include <cstdint>
#include <iterator>

#include "base/remanent_table.h"

struct number_kind {
    int b3_val;
    const char *name, *prefix;  // the prefix stands for it in the names of numbering plan descriptors
};
inline constexpr number_kind number_kinds[] = {
    {0, "unknown-unknwon", "U_"},
    {3, "data", "D_"},
    {4, "telex", "T_"},
    {1, "isdn-unknown", "IU_"},
    {17, "isdn-international", "II_"},
    {33, "isdn-national", "IN_"},
    {49, "isdn-reserved1", "IR1_"},
    {65, "isdn-subscriber", "IS_"},
    {81, "isdn-reserved2", "IR2_"},
    {97, "isdn-reserved3", "IR3_"},
    {113, "isdn-reserved4", "IR4_"},
    {9, "private-unknown", "PU_"},
    {25, "private-level2", "PL2_"},
    {41, "private-level1", "PL1_"},
    {57, "private-specific", "PS_"},
    {73, "private-local", "PL0_"},
    {89, "private-reserved1", "PR1_"},
    {105, "private-abbreviated", "PA_"},
    {121, "private-reserved2", "PR2_"},
};
constexpr int number_kind_count = std::size(number_kinds), numbering_bytes = 128;

constexpr bool is_public_by_default(int kind) { return kind <= 10; }

// The kind that a numbering byte has unless B3MAP says otherwise.
constexpr int default_number_kind(int b3_val) {
    constexpr int unknown = 0, data = 1, telex = 2;
    for (int kind = 0; kind < number_kind_count; ++kind) {
        // Data and telex numbers have no types of their own: their plan alone tells the kind.
        const int compared = kind == data || kind == telex ? b3_val & 0x0F : b3_val;
        if (number_kinds[kind].b3_val == compared) return kind;
    }
    return unknown;
}

using by_number_kind = bounded_array<std::uint8_t, 0, number_kind_count - 1>;
extern bounded_array<std::uint8_t, 0, numbering_bytes - 1> NPI_TON_IValue;  // the kind of each byte
extern by_number_kind NPI_TON_RealValue;                                    // the byte of each kind
extern by_number_kind NPI_TON_PMap;                                         // 1 for a public kind

// Each of these gives its map the defaults and then the rows of its table. A row that changes the map is
// announced by an incident; one that repeats a default is not.
void ini_b3pub();   // B3PUB: NPI_TON_PMap
void ini_b3map();   // B3MAP: NPI_TON_IValue
void ini_b3mapi();  // B3MAPI: NPI_TON_RealValue

// Step: reads B3PUB, B3MAP and B3MAPI and fills the three maps.
void ini_b3data();
