#pragma once

#include <algorithm>
#include <initializer_list>

// For the many codes that mean something in common: is_one_of(type, {127, 162}).
constexpr bool is_one_of(int value, std::initializer_list<int> values) {
    return std::find(values.begin(), values.end(), value) != values.end();
}
