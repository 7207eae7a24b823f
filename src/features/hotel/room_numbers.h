// Numbers and texts as the hotel's staff and computer have them: the short numbers of rooms, without the
// prefix that the exchange puts in front, and texts in their character set.
#pragma once

#include <string>
#include <string_view>

#include "base/digits.h"

constexpr int prefix_is_kept = 3;  // the `prefix_filter_mode` in which numbers stay whole

// Asked by the running exchange.

// Takes the prefix off a number that begins with it.
void Suppress_Pfx_Filter(BTYRQ_abpqmcdu_TA1D *number, const BTYRQ_abpqmcdu_TA1D &filter);

// The last digits of a number, as many as a room's number has, filled with blanks to 8 characters. With
// `filter` the hotel's prefix is taken off first.
std::string conv_8Dig_5Dig_h(BTYRQ_abpqmcdu_TA1D number, bool filter);
int room_number_length();  // 8 without a hotel

// The first 8 characters of what an operator typed, with the prefix in front when that is `enable`d, not to
// be kept, no station's number already, and leaves room for it.
std::string Trait_Pfx_Filter(std::string_view typed, const BTYRQ_abpqmcdu_TA1D &filter, int mode, bool keep,
                             bool enable);

// Between the sets' own code and Latin-1 or ASCII. A letter of Latin-1 that the sets lack stays as it is.
std::string hot_jq_to_latin(std::string text);
std::string hot_latin_to_jq(std::string text);
std::string hot_jq_to_ascii_str(std::string text);
