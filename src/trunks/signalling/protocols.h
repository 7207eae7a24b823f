// The digit protocols of paging systems, and the routing numbers. Fields have the names of their columns.
#pragma once

#include <cstdint>

#include "base/digits.h"
#include "base/remanent_table.h"
#include "base/text.h"

struct paging_message {
    base_string<23> mess_a, mess_b;
    std::uint8_t fon_chi, lg_mesb, modrep, tym_a, tym_b;
};
struct paging_protocol {
    std::uint8_t tyfon_ch, lg_mesa;
    std::int8_t end_of_number;  // the place of its digit in "1234567890*#ABCD", -1 none
    bounded_array<paging_message, 0, 4> messages;
};
inline remanent_table<paging_protocol> pttabpro;  // from 0 to 3

// Step: reads TABPROTO and, if that is complete, PROTOCOLE into pttabpro.
void ini_prot();

struct routing_number {
    std::uint8_t length;
    BTYRQ_numunpack_TA1D digits;
};
inline remanent_table<routing_number> taacdcro;  // from 1 to 255

// Step: reads TABACHDE into taacdcro.
void iniachem();
