// Numbers as the exchange stores them: one digit code a position, left-aligned, an empty position at the end.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

enum e_Digit_Enum : std::uint8_t {
    digit_end = 0,  // end of the number, empty position
    digit_1 = 1,    // 1 to 9 are themselves
    digit_9 = 9,
    digit_0 = 10,
    digit_star,
    digit_hash,
    digit_A,
    digit_B,
    digit_C,
    digit_D,
    digit_T,
    digit_E,
    digit_F,
    digit_G,
    digit_invalid = 30
};

// The dial character of each code.
inline constexpr std::string_view dial_characters = " 1234567890*#ABCDTEFG";

inline constexpr auto digit_codes = [] {
    std::array<e_Digit_Enum, 256> codes{};
    codes.fill(digit_invalid);
    codes['\0'] = digit_end;
    for (std::size_t code = 0; code < dial_characters.size(); ++code)
        codes[dial_characters[code]] = codes[code] = static_cast<e_Digit_Enum>(code);
    return codes;
}();

// A character that already is a code stays as it is; a blank ends the number.
inline e_Digit_Enum Cvt_Char_To_Digit_Type(char character) {
    return digit_codes[static_cast<unsigned char>(character)];
}
char Cvt_Digit_Type_To_Char(int digit);  // a blank for what has no character

template <int capacity>
struct digit_record {
    std::array<std::uint8_t, capacity> digits{};

    bool empty() const { return digits[0] == digit_end; }
    int length() const {
        int count = 0;
        while (count < capacity && digits[count] != digit_end) ++count;
        return count;
    }
};

using BTYRQ_abpqmcdu_TA1D = digit_record<8>;     // directory number
using BTYRQ_nfszpqmcdu_TA1D = digit_record<10>;  // directory number behind a node's prefix
using BTYRQ_tynumaf_TA1D = digit_record<12>;     // account code
using pabx_call_number = digit_record<14>;
using BTYRQ_numunpack_TA1D = digit_record<30>;
using BTYRQ_isdnmcdu_TA1D = digit_record<30>;  // public number

// 0 when the numbers are equal, else the position, from 1, of their first difference.
template <int capacity>
int cmp_mcdu(const digit_record<capacity> &a, const digit_record<capacity> &b) {
    for (int i = 0; i < capacity; ++i) {
        if (a.digits[i] != b.digits[i]) return i + 1;
        if (a.digits[i] == digit_end) break;
    }
    return 0;
}

template <int capacity>
bool operator==(const digit_record<capacity> &a, const digit_record<capacity> &b) {
    return cmp_mcdu(a, b) == 0;
}

inline int numunpack_len(const BTYRQ_numunpack_TA1D &number) { return number.length(); }

// Text to record: up to the first blank, at most what the record holds, and no more than `length` characters.
template <int capacity>
digit_record<capacity> digits_of(const char *text, int length = capacity) {
    digit_record<capacity> number;
    for (int i = 0; i < capacity && i < length; ++i) {
        number.digits[i] = Cvt_Char_To_Digit_Type(text[i]);
        if (number.digits[i] == digit_end) break;
    }
    return number;
}
inline auto conv_char_en_mcdu(const char *text) { return digits_of<8>(text); }
inline auto conv_char_en_numdest(const char *text) { return digits_of<8>(text); }
inline auto conv_char_en_nfszpqmcdu(const char *text) { return digits_of<10>(text); }
inline auto conv_char_en_pabx_call_nb(const char *text) { return digits_of<14>(text); }
inline auto conv_char_en_isdnmcdu(const char *text) { return digits_of<30>(text); }
inline auto ToNumunpack(const char *text, int length = 30) { return digits_of<30>(text, length); }

// A secret code: its four digits, the first in the lowest byte.
std::int32_t conv_char_en_4digit(const char *text);

// The characters of a table of fifteen digits less '0'.
std::array<std::uint8_t, 15> conv_char_en_tab_gr_b_state(const char *text);
inline auto conv_char_en_tab_gr_2_rout(const char *text) { return conv_char_en_tab_gr_b_state(text); }

// Record to text.
template <int capacity>
std::string text_of(const digit_record<capacity> &number, int length = capacity) {
    std::string text;
    for (int i = 0; i < capacity && i < length && number.digits[i] != digit_end; ++i)
        text += Cvt_Digit_Type_To_Char(number.digits[i]);
    return text;
}
inline std::string conv_mcdu_en_char(const BTYRQ_abpqmcdu_TA1D &number) { return text_of(number); }
inline std::string conv_isdnmcdu_en_char(const BTYRQ_isdnmcdu_TA1D &number) { return text_of(number); }
inline std::string NumunpackToChar(const BTYRQ_numunpack_TA1D &number, int length = 30) {
    return text_of(number, length);
}

// Up to 30 digits in 15 bytes; the count is kept beside it by its owner.
struct BTYRQ_numpack_TA1D {
    std::array<std::uint8_t, 15> bytes{};
};

// Packs the first `length` digits and answers their count. A number that the packed form cannot hold (from 16
// digits on: the digits T, E, F and G, an invalid character) leaves it empty and answers 0.
int compact(const BTYRQ_numunpack_TA1D &number, BTYRQ_numpack_TA1D &packed, int length);
int compact(const char *text, BTYRQ_numpack_TA1D &packed);
BTYRQ_numunpack_TA1D depact(const BTYRQ_numpack_TA1D &packed, int length);
std::string NumpackToChar(const BTYRQ_numpack_TA1D &packed, int length);  // refuses more than 30 digits
bool equal_numpack(const BTYRQ_numpack_TA1D &a, int length_a, const BTYRQ_numpack_TA1D &b, int length_b);
