#include "forge/default_text.h"

#include <cctype>
#include <charconv>

#include "forge/countries.h"

void default_text::skip_blanks() {
    rest_.remove_prefix(std::min(rest_.find_first_not_of(' '), rest_.size()));
}

bool default_text::at_end() {
    skip_blanks();
    return rest_.empty();
}

bool default_text::accept(std::string_view characters) {
    skip_blanks();
    if (!rest_.starts_with(characters)) return false;
    rest_.remove_prefix(characters.size());
    return true;
}

bool default_text::for_country(int code) {
    const std::string_view whole = rest_;
    const bool others = accept("!");
    bool named = false;
    std::string_view symbol;
    int any;
    while (read_name(symbol) && find_country_symbol(symbol, any)) {
        named |= any == code;
        if (accept(":")) return named != others;
    }
    rest_ = whole;
    return true;
}

bool default_text::read_integer(std::int64_t &value) {
    skip_blanks();
    const char *first = rest_.data(), *last = first + rest_.size();
    const int base = rest_.starts_with("0x") ? 16 : 10;
    const auto [end, error] = std::from_chars(base == 16 ? first + 2 : first, last, value, base);
    if (error != std::errc()) return false;
    rest_.remove_prefix(end - first);
    return true;
}

bool default_text::read_real(double &value) {
    skip_blanks();
    const std::size_t end = std::min(rest_.find_first_not_of("-0123456789."), rest_.size());
    const std::size_t point = rest_.substr(0, end).find('.');
    if (point == std::string_view::npos || rest_.substr(point).starts_with("..")) return false;
    if (std::from_chars(rest_.data(), rest_.data() + end, value).ec != std::errc()) return false;
    rest_.remove_prefix(end);
    return true;
}

bool default_text::read_text(std::string &value) {
    if (!accept("'")) return false;
    value.clear();
    for (std::size_t i = 0; i < rest_.size(); ++i) {
        if (rest_[i] == '\'' && !rest_.substr(i + 1).starts_with('\'')) {
            rest_.remove_prefix(i + 1);
            return true;
        }
        if (rest_[i] == '\'') ++i;
        value += rest_[i];
    }
    return false;
}

bool default_text::read_name(std::string_view &name) {
    skip_blanks();
    std::size_t length = 0;
    while (length < rest_.size() &&
           (std::isalnum(static_cast<unsigned char>(rest_[length])) || rest_[length] == '_'))
        ++length;
    if (length == 0 || std::isdigit(static_cast<unsigned char>(rest_[0]))) return false;
    name = rest_.substr(0, length);
    rest_.remove_prefix(length);
    return true;
}
