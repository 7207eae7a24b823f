/*
 * Converts numbers between text, digit codes and the packed form of 15 bytes. The packed form has
 * two layouts, and the length alone decides which one applies, so compact and depact must be given
 * matching lengths. Text passes through the unpacked record in both directions.
 */
#include "base/digits.h"

#include <algorithm>
#include <cstdio>

#include "base/byte.h"

namespace {

// Up to this many digits take a byte each, longer numbers half a byte each: the code less one.
constexpr int whole_bytes = 15, longest_number = 30;

// The codes 1 to 16 less one are 0 to 15. An empty position, code 0, does not fit either.
bool fits_half_byte(int code) { return code >= digit_1 && code <= digit_D; }

}  // namespace

char Cvt_Digit_Type_To_Char(int digit) {
    return digit >= 0 && digit < static_cast<int>(dial_characters.size()) ? dial_characters[digit] : ' ';
}

// "1230" gives 0x0A030201, because the digit 0 has the code 10.
std::int32_t conv_char_en_4digit(const char *text) {
    const auto code = digits_of<4>(text).digits;
    return code[0] | code[1] << 8 | code[2] << 16 | code[3] << 24;
}

std::array<std::uint8_t, 15> conv_char_en_tab_gr_b_state(const char *text) {
    std::array<std::uint8_t, 15> values{};
    for (std::size_t i = 0; i < values.size() && text[i] != '\0'; ++i) values[i] = byte(text[i] - '0');
    return values;
}

int compact(const BTYRQ_numunpack_TA1D &number, BTYRQ_numpack_TA1D &packed, int length) {
    packed = {};
    length = std::clamp(length, 0, longest_number);
    const auto first = number.digits.begin(), last = first + length;
    if (length <= whole_bytes) {
        std::copy(first, last, packed.bytes.begin());
        return length;
    }
    // Checked before anything is written, so a refused number leaves the packed form empty.
    if (!std::all_of(first, last, fits_half_byte)) return 0;
    for (int i = 0; i < length; ++i)
        packed.bytes[i / 2] |= byte((number.digits[i] - 1) << (i % 2 == 0 ? 4 : 0));
    return length;
}

int compact(const char *text, BTYRQ_numpack_TA1D &packed) {
    const BTYRQ_numunpack_TA1D number = ToNumunpack(text);
    return compact(number, packed, number.length());
}

// Needs the count that compact answered. A first byte 0x01 is the digit 1 in a number of up to 15
// digits, but 1 and 2 in a longer one.
BTYRQ_numunpack_TA1D depact(const BTYRQ_numpack_TA1D &packed, int length) {
    BTYRQ_numunpack_TA1D number;
    length = std::clamp(length, 0, longest_number);
    for (int i = 0; i < length; ++i)
        number.digits[i] =
            length <= whole_bytes ? packed.bytes[i] : (packed.bytes[i / 2] >> (i % 2 == 0 ? 4 : 0) & 0xF) + 1;
    return number;
}

std::string NumpackToChar(const BTYRQ_numpack_TA1D &packed, int length) {
    // Refused here, since depact would silently cut the length to 30.
    if (length > longest_number) {
        std::puts("Accessing st_number in out of the limits");
        return "";
    }
    return text_of(depact(packed, length));
}

// Compares the unpacked digits, so bytes behind the counted digits make no difference.
bool equal_numpack(const BTYRQ_numpack_TA1D &a, int length_a, const BTYRQ_numpack_TA1D &b, int length_b) {
    return length_a == length_b && depact(a, length_a) == depact(b, length_b);
}
