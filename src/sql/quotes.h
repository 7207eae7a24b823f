// Texts as they stand between the quotes of a statement that a person or a script writes. The programs' own
// statements take their values apart from their text, and need no quote doubled.
#pragma once

#include <string>
#include <string_view>

// Whether one of the texts, which may be columns, holds a quote. The management refuses such a text, so that
// it stays one value in whatever statement it comes to stand.
template <class... Texts>
bool any_has_quote(const Texts &...texts) {
    return ((std::string_view(texts).find('\'') != std::string_view::npos) || ...);
}

// Asked by the running exchange.

// Writes each quote twice. A text that does not fit into `size` characters is cut, but never between the two
// halves of a quote: a single one would end the text in the statement.
std::string conv_quotes(std::string_view text, std::size_t size = std::string::npos);

// Writes each pair of quotes as one. A single quote stays.
std::string Un_double_quotes(std::string_view text);
