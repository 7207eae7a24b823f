// Tables whose key is a text name a station by the decimal digits of its logical number.
#pragma once

#include <charconv>
#include <cstdint>
#include <cstring>

// -1 when the text is no such number.
inline int station_id(const char *text) {
    std::uint16_t nulog = 0;
    while (*text == ' ') ++text;
    const char *end = text + std::strlen(text);
    while (end > text && end[-1] == ' ') --end;
    const auto [rest, error] = std::from_chars(text, end, nulog);
    return error == std::errc() && rest == end ? nulog : -1;
}
