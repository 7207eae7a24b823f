// Texts as they stand between the quotes of a statement that a person or a script writes. The programs' own
// statements take their values apart from their text, and need none of this.
#pragma once

#include <string>
#include <string_view>

// Writes each quote twice. A text that does not fit into `size` characters is cut, but never between the two
// halves of a quote: a single one would end the text in the statement.
std::string conv_quotes(std::string_view text, std::size_t size = std::string::npos);

// Writes each pair of quotes as one. A single quote stays.
std::string Un_double_quotes(std::string_view text);
