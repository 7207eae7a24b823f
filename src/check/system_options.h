// The options of the whole system. They are loaded first: nearly every later step reads them.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

// Options that are read by a number alone need no name here.
enum system_option {
    option_mu_law = 11,
    option_proxy = 34,
    option_set_alarm_threshold = 53,
    option_trunk_alarm_threshold = 54,
    option_ipv6 = 57,
    option_connection_categories = 130,     // how many
    option_conference_size = 195,           // parties of a media gateway's conferences
    option_unanswered_calls = 260,          // kept for each station, on average
    option_large_equipment_capacity = 261,  // from 2 on, a quarter of the lowest equipment number
    option_several_countries = 292,         // on the media gateways
};
inline bounded_array<std::int16_t, 0, 999> systemOption{};

// The one option that is a text or number: what its type says, cut to its field.
enum class option_type : std::uint8_t {
    four_digits = 1,
    directory_number,
    isdn_number,
    unpacked_number,
    general_text
};
struct string_option {
    option_type type = option_type::general_text;
    std::int16_t max_len = 0;
    std::int32_t digits = 0;                     // of four_digits
    bounded_array<std::uint8_t, 0, 41> value{};  // digit codes or characters, closed by a zero
};
inline string_option *systemStrOption = nullptr;  // null until the table has it

// Step: reads SYSOPT and fills systemOption; an option without a row is 0.
void sysopt();

// Step: reads SYSSTROPT and fills systemStrOption.
void ini_sysstropt();
