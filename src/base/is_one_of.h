#pragma once

#include <algorithm>
#include <initializer_list>

// For the many codes that mean something in common: is_one_of(type, {127, 162}).
constexpr bool is_one_of(int value, std::initializer_list<int> values) {
    return std::find(values.begin(), values.end(), value) != values.end();
}

// What a code stands for: value_of(type, {{{3, 4}, 8}, {{5}, 2}}) is 8 for 3 and 4, 2 for 5.
struct codes_with_value {
    std::initializer_list<int> codes;
    int value;
};
constexpr int value_of(int code, std::initializer_list<codes_with_value> rows, int otherwise = 0) {
    for (const codes_with_value &row : rows)
        if (is_one_of(code, row.codes)) return row.value;
    return otherwise;
}
