// The access digit table: the dialling commands that lead into other networks.
#pragma once

#include <array>
#include <cstdint>
#include <string_view>

#include "base/remanent_table.h"

// A command is digit codes and these, ended by 0.
enum command_code : std::uint8_t {
    command_a = 16,
    command_d,  // a number follows
    command_i,
    command_w,  // a number follows
    command_f,
    command_t,
    command_c,  // a character follows, '0' as 1
    no_command = 255,
};
using dialling_command = std::array<std::uint8_t, 40>;

// The command that a text spells with digits, '*', '#' and the letters above in either case. Other characters
// are skipped, and what does not fit is cut.
dialling_command adt_command_cql_to_rem(std::string_view text);

struct access_digits {
    std::uint8_t network = 0;
    dialling_command command{no_command};
    std::int16_t sip_gateway = -1;
};
inline remanent_table<access_digits> pt_ad;  // from 0 to 1000

// Step: reads ADT into pt_ad.
void initadt();
