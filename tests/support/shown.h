// A field or a column as a text, whatever its type, so that two of them can be compared.
#pragma once

#include <sstream>
#include <string>
#include <string_view>
#include <type_traits>

#include "base/digits.h"

template <class Value>
std::string shown(const Value &value) {
    if constexpr (std::is_convertible_v<const Value &, std::string_view>)
        return std::string(std::string_view(value));
    else if constexpr (requires { value.c_str(); })
        return value.c_str();
    else if constexpr (requires { text_of(value); })
        return text_of(value);
    else
        return (std::ostringstream() << +value).str();
}
