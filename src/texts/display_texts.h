// The texts that sets show: labels of keys, prompts, lines of menus. Each is known by a message type and an
// index within it, and exists once for each display language.
//
// The blocks of texts are made outside the exchange. A block holds one array for each message type, of
// records of equal width: a 16-bit header whose bits 0-13 are the length, and the text.
#pragma once

#include <array>

#include "base/remanent_table.h"
#include "base/text.h"

using language_block = std::array<char, 513866>;
inline remanent_table<language_block> lang;  // by display language; empty blocks in a check

// "?" for an index beyond the texts of the type. A language that the exchange does not have reads as the
// first one; a type without texts is an error of the caller and traps.
string40 get_string_base(int type, int index, int language);

// The index in displang of a language that stations are set to (1 to 9), -1 for any other number.
int Lang_to_DispLang(int usage_language);
// The index in displang of the output language (Langout_to_DispLang) or of a country's language
// (Lang_of_Country); that of the first display language when it is not among them.
int Langout_to_DispLang();
int Lang_of_Country(int country);
