// The texts that sets show: labels of keys, prompts, lines of menus. Each is known by a message type and an
// index within it, and exists once for each display language.
//
// The blocks of texts are made outside the exchange. A block holds one array for each message type, of
// records of equal width: a 16-bit header whose bits 0-13 are the length, and the text.
#pragma once

#include <array>
#include <cstdint>

#include "base/remanent_table.h"
#include "base/text.h"

using language_block = std::array<char, 513866>;
inline remanent_table<language_block> lang;  // by display language; empty blocks in a check

// "?" for an index beyond the texts of the type. A language that the exchange does not have reads as the
// first one; a type without texts is an error of the caller and traps.
string40 get_string_base(int type, int index, int language);

// Two values for each message type; they stay 0 in a check.
inline bounded_array<bounded_array<std::int32_t, 0, 1>, 0, 640> position;
inline std::int32_t get_position(int type, int which) { return position[type][which]; }

// The messages that the management programs: nine for each type (display language x 4 + kind) and variant,
// empty at first. They stand apart from the blocks. A negative type traps.
using display_context = bounded_array<base_string<40>, 0, 8>;
display_context &get_context(int message_type, int variant);

// The index in displang of a language that stations are set to (1 to 9), -1 for any other number.
int Lang_to_DispLang(int usage_language);

// Asked by the running exchange.

// The index in displang of the output language (Langout_to_DispLang) or of a country's language
// (Lang_of_Country); that of the first display language when it is not among them.
int Langout_to_DispLang();
int Lang_of_Country(int country);
