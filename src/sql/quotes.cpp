/*
 * Doubles the quotes of a text and makes single ones of them again; the size limit counts the
 * doubled text, so a quote goes in with both halves or ends the result.
 */
#include "sql/quotes.h"

std::string conv_quotes(std::string_view text, std::size_t size) {
    std::string quoted;
    for (const char letter : text) {
        const std::size_t times = letter == '\'' ? 2 : 1;
        if (quoted.size() + times > size) break;
        quoted.append(times, letter);
    }
    return quoted;
}

std::string Un_double_quotes(std::string_view text) {
    std::string plain;
    while (!text.empty()) {
        plain += text.front();
        text.remove_prefix(text.starts_with("''") ? 2 : 1);
    }
    return plain;
}
