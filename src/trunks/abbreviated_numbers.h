// Abbreviated numbers (speed dialling) and their zones.
#pragma once

#include <cstdint>

#include "base/digits.h"
#include "base/remanent_table.h"
#include "base/text.h"

class t_IP_Address;

struct abbreviated_number {
    BTYRQ_numpack_TA1D numero;  // the number that is called
    std::uint8_t length;        // its digits; 0: the entry is not used
    BTYRQ_abpqmcdu_TA1D mcdu_disa;
    std::uint8_t discrim;  // four bits of its column
    std::uint8_t autd_att;
    std::int8_t area_comp;
    std::int16_t deborde;  // the entry that it overflows to, -1 none
    std::int16_t pub_nb_plan;
    base_string<43> disp_name;   // else its number; filled up with blanks
    base_string<63> name;        // UTF-8, from the phone book
    std::uint8_t name_language;  // get_UTF8_language
    t_IP_Address *ip_address;    // of one that is called over IP, else null
};
inline remanent_table<abbreviated_number> tchifabr;

// A block of entries behind one prefix. The digits that follow the prefix choose the entry.
struct abbreviated_zone {
    std::int16_t index_deb;  // its first entry
    std::int16_t nbr_noab;   // the highest entry, counted from the first; of the directory area their number
    std::uint8_t nbch_anum;  // digits that choose an entry
    std::uint8_t scope = 0;
};
constexpr int directory_area = -1;  // the zone of the entries that are called by name
inline bounded_array<abbreviated_zone, directory_area, 399> tabtrnab;

// Step: reads TBZONOAB into tabtrnab.
void ininabzon();

// Step: reads TYPNBAB into tchifabr and sorts its index. Needs the zones and the numbering plan.
void ininuabr();
