// Default bytes of a data file, written as text: where, of what kind, and the values that stand there in a
// row.
//
//   43: byte 24, 0xFF, 0xFF
//   96: int16 9, 25, 3              little-endian, as everything here
//   4: int32 0, 1, 30
//   56: float -1.0
//   24 36: double 0.74/6.55957      a quotient, at two places
//   6: text 'abc'                   the characters alone
//   14: string 'VOICE MAIL '        a 16-bit length, then the characters
//   GE LX: 0: int16 40, 4           only for these countries; "!US:" for all but these
#pragma once

#include <string>
#include <string_view>

// Writes the values into the bytes. Answers why it can't, or an empty text.
std::string write_bytes(std::string_view text, int country, std::string &bytes);
