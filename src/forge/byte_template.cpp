#include "forge/byte_template.h"

#include <bit>
#include <cstdint>
#include <vector>

#include "forge/default_text.h"

namespace {

std::string little_endian(std::uint64_t value, int width) {
    std::string bytes;
    for (; width > 0; --width) {
        bytes += static_cast<char>(value);
        value >>= 8;
    }
    return bytes;
}

bool read_value(default_text &text, std::string_view kind, std::string &value) {
    std::int64_t number;
    double real;
    const int width = kind == "byte" ? 1 : kind == "int16" ? 2 : kind == "int32" ? 4 : 0;
    if (width > 0) {
        const std::int64_t limit = std::int64_t(1) << 8 * width;
        if (!text.read_integer(number) || number >= limit || number < -limit / 2) return false;
        value = little_endian(number, width);
        return true;
    }
    if (kind == "float" || kind == "double") {
        double divisor = 1;
        if (!text.read_real(real) || (text.accept("/") && !text.read_real(divisor))) return false;
        real /= divisor;
        value = kind == "double" ? little_endian(std::bit_cast<std::uint64_t>(real), 8)
                                 : little_endian(std::bit_cast<std::uint32_t>(static_cast<float>(real)), 4);
        return true;
    }
    if (!text.read_text(value)) return false;
    if (kind == "string") value.insert(0, little_endian(value.size(), 2));
    return kind == "string" || kind == "text";
}

}  // namespace

std::string write_bytes(std::string_view text, int country, std::string &bytes) {
    default_text rest(text);
    const bool wanted = rest.for_country(country);
    std::vector<std::int64_t> places;
    std::int64_t offset;
    std::string_view kind;
    while (rest.read_integer(offset)) places.push_back(offset);
    if (places.empty() || !rest.accept(":") || !rest.read_name(kind)) return "no place or kind";
    std::string values;
    do {
        std::string value;
        if (!read_value(rest, kind, value)) return "no value of its kind: " + std::string(rest.rest());
        values += value;
    } while (rest.accept(","));
    if (!rest.at_end()) return "not understood: " + std::string(rest.rest());
    for (const std::int64_t place : places) {
        if (place < 0 || place + values.size() > bytes.size()) return "outside the file";
        if (wanted) bytes.replace(place, values.size(), values);
    }
    return "";
}
