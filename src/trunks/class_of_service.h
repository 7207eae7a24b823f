// Operating classes, also called classes of service: what the stations of a class may do.
#pragma once

#include <bitset>
#include <cstdint>

#include "base/remanent_table.h"

// The rights that the programs ask for, by their place in `exright`.
enum operating_right {
    right_in_germany = 10,  // does not exist elsewhere
    right_identity_as_managed = 13,
    right_code_for_identity = 29,
    right_refuses_left_texts = 31,
    right_forwarding_on_overflow = 52,
};
constexpr int exges_pos_forward_on_no_answer = 2;  // in `exges_pos`

struct time_of_day {
    std::uint8_t hour, minute;
};

// Fields have the names of their columns in CLASEXP; bit n of a set is character n.
struct operating_class {
    std::bitset<54> exright;
    std::uint8_t etatdec, vmailaccess, inter_society;
    std::uint8_t typ_rv_def, dest_rv_def;  // default forwarding: when, and to what kind of number
    std::uint8_t dload_policy;
    time_of_day dload_start, dload_stop;
    std::int32_t noreply_timer;
    std::uint8_t ip_qual_prof;
    std::int16_t callpark_timer;

    // The features that may be dialled, by the entry of their prefix.
    std::bitset<45> exges_pos;
    std::bitset<3> exgene;
    std::bitset<44> exlocale;
    std::bitset<18> exexter;
    std::bitset<17> exsuffix;
    std::bitset<400> exabvarea;  // areas of abbreviated numbers; a row gives the first 32

    bool remote_add_on_conference;  // of that service's class alone
};

constexpr int remote_add_on_conference_class = 256;  // has no row
inline remanent_table<operating_class> tacexp;

// Step: reads CLASEXP into tacexp. Needs the country.
void iniclexp();
