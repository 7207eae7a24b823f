#include "base/digits.h"

#include <algorithm>
#include <cstdio>
#include <string_view>

namespace {

// The dial character of each code.
constexpr std::string_view dial_characters = " 1234567890*#ABCDTEFG";

constexpr auto digit_codes = [] {
    std::array<e_Digit_Enum, 256> codes{};
    codes.fill(digit_invalid);
    codes['\0'] = digit_end;
    for (std::size_t code = 0; code < dial_characters.size(); ++code)
        codes[dial_characters[code]] = codes[code] = static_cast<e_Digit_Enum>(code);
    return codes;
}();

// Up to this many digits take a byte each, longer numbers half a byte each: the code less one.
constexpr int whole_bytes = 15, longest_number = 30;

bool fits_half_byte(int code) { return code >= digit_1 && code <= digit_D; }

template <int capacity>
void to_decimal(digit_record<capacity> &number) {
    auto &digits = number.digits;
    const int length = number.length();
    std::replace(digits.begin(), digits.begin() + length, std::uint8_t{digit_0}, std::uint8_t{0});
    std::move_backward(digits.begin(), digits.begin() + length, digits.end());
    std::fill(digits.begin(), digits.end() - length, unused_decimal);
}

template <int capacity>
void from_decimal(digit_record<capacity> &number) {
    auto &digits = number.digits;
    const auto first = std::find_if(digits.begin(), digits.end(), [](int d) { return d != unused_decimal; });
    std::replace(first, digits.end(), std::uint8_t{0}, std::uint8_t{digit_0});
    std::fill(std::move(first, digits.end(), digits.begin()), digits.end(), std::uint8_t{digit_end});
}

int decimal_digit(int digit) { return digit == unused_decimal ? 0 : digit; }

template <int capacity>
digit_record<capacity> plus(digit_record<capacity> number, int delta) {
    for (int i = capacity - 1; i >= 0 && delta > 0; --i) {
        delta += decimal_digit(number.digits[i]);
        number.digits[i] = static_cast<std::uint8_t>(delta % 10);
        delta /= 10;
    }
    return number;
}

// The difference of the last eight digits.
template <int capacity>
int last_digits_minus(const digit_record<capacity> &a, const digit_record<capacity> &b) {
    int difference = 0;
    for (int i = capacity - 8; i < capacity; ++i)
        difference = difference * 10 + decimal_digit(a.digits[i]) - decimal_digit(b.digits[i]);
    return difference;
}

}  // namespace

e_Digit_Enum Cvt_Char_To_Digit_Type(char character) {
    return digit_codes[static_cast<unsigned char>(character)];
}

char Cvt_Digit_Type_To_Char(int digit) {
    return digit >= 0 && digit < static_cast<int>(dial_characters.size()) ? dial_characters[digit] : ' ';
}

std::int32_t conv_char_en_4digit(const char *text) {
    const auto code = digits_of<4>(text).digits;
    return code[0] | code[1] << 8 | code[2] << 16 | code[3] << 24;
}

std::array<std::uint8_t, 15> conv_char_en_tab_gr_b_state(const char *text) {
    std::array<std::uint8_t, 15> values{};
    for (auto value = values.begin(); value != values.end() && *text != '\0'; ++value, ++text)
        *value = static_cast<std::uint8_t>(*text - '0');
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
    if (!std::all_of(first, last, fits_half_byte)) return 0;
    for (int i = 0; i < length; ++i)
        packed.bytes[i / 2] |= static_cast<std::uint8_t>((number.digits[i] - 1) << (i % 2 == 0 ? 4 : 0));
    return length;
}

int compact(const char *text, BTYRQ_numpack_TA1D &packed) {
    const BTYRQ_numunpack_TA1D number = ToNumunpack(text);
    return compact(number, packed, number.length());
}

BTYRQ_numunpack_TA1D depact(const BTYRQ_numpack_TA1D &packed, int length) {
    BTYRQ_numunpack_TA1D number;
    length = std::clamp(length, 0, longest_number);
    for (int i = 0; i < length; ++i)
        number.digits[i] =
            length <= whole_bytes ? packed.bytes[i] : (packed.bytes[i / 2] >> (i % 2 == 0 ? 4 : 0) & 0xF) + 1;
    return number;
}

std::string NumpackToChar(const BTYRQ_numpack_TA1D &packed, int length) {
    if (length > longest_number) {
        std::puts("Accessing st_number in out of the limits");
        return "";
    }
    return text_of(depact(packed, length));
}

bool equal_numpack(const BTYRQ_numpack_TA1D &a, int length_a, const BTYRQ_numpack_TA1D &b, int length_b) {
    return length_a == length_b && depact(a, length_a) == depact(b, length_b);
}

void mcdu_to_dec(BTYRQ_abpqmcdu_TA1D &number) { to_decimal(number); }
void dec_to_mcdu(BTYRQ_abpqmcdu_TA1D &number) { from_decimal(number); }
void isdnmcdu_to_dec(BTYRQ_isdnmcdu_TA1D &number) { to_decimal(number); }
void dec_to_isdnmcdu(BTYRQ_isdnmcdu_TA1D &number) { from_decimal(number); }

BTYRQ_abpqmcdu_TA1D add_delta_to_dec(BTYRQ_abpqmcdu_TA1D first, int delta) { return plus(first, delta); }
BTYRQ_isdnmcdu_TA1D add_delta_to_isdnmcdu_dec(BTYRQ_isdnmcdu_TA1D first, int delta) {
    return plus(first, delta);
}

int soustrait_abpqmcdu(const BTYRQ_abpqmcdu_TA1D &a, const BTYRQ_abpqmcdu_TA1D &b) {
    return std::max(last_digits_minus(a, b), -1);
}

int soustrait_isdnmcdu(const BTYRQ_isdnmcdu_TA1D &a, const BTYRQ_isdnmcdu_TA1D &b) {
    constexpr int far_apart = 99999, leading = 22;
    for (int i = 0; i < leading; ++i) {
        const int difference = decimal_digit(a.digits[i]) - decimal_digit(b.digits[i]);
        if (difference != 0) return difference > 0 ? far_apart : -far_apart;
    }
    return last_digits_minus(a, b);
}
