// Names of tables, columns and cursors: case does not count in them.
#pragma once

#include <algorithm>
#include <string>
#include <string_view>

constexpr char upper_case(char c) { return c >= 'a' && c <= 'z' ? static_cast<char>(c - 'a' + 'A') : c; }

inline std::string upper_case(std::string_view name) {
    std::string result(name);
    for (char &c : result) c = upper_case(c);
    return result;
}

inline bool same_name(std::string_view a, std::string_view b) {
    // Mostly the name is written as it was before.
    return a == b || std::equal(a.begin(), a.end(), b.begin(), b.end(),
                                [](char x, char y) { return upper_case(x) == upper_case(y); });
}
