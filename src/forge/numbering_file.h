// Numbering plans that the factory installs to replace a country's built-in one,
// /KRV3bin/fab/NP_SYMBOL_00.np.
//
// Each line is a number with what it designates, as words and their values in any order:
//
//   NUMB 5890 TYPE 8 STYP 0 INFO 0      or short: N 5890 T 8 S 0 I 0
//   // a comment
//
// APPL (A) other than 0 is a plan that isn't filled from here, the extensions XT01 to XT11 are passed over
// with their values. Other words mean nothing. A line without a number, type or subtype gives no record.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

struct numbering_record {
    std::int16_t type = 0, subtype = 0, info = 0;
    std::string number;  // eight characters at most
};

// Hands over each record of the country's file. False when there is no such file, or nothing in it.
bool read_numbering_file(int country, const std::function<void(const numbering_record &)> &take);
