#include "base/digits.h"

#include <gtest/gtest.h>

namespace {

TEST(digits, convert_every_character) {
    const std::string dial = "1234567890*#ABCDTEFG";
    for (int code = 1; code <= 20; ++code) {
        EXPECT_EQ(Cvt_Char_To_Digit_Type(dial[code - 1]), code);
        EXPECT_EQ(Cvt_Char_To_Digit_Type(static_cast<char>(code)), code);
        EXPECT_EQ(Cvt_Digit_Type_To_Char(code), dial[code - 1]);
    }
    for (const char end : {'\0', ' '}) EXPECT_EQ(Cvt_Char_To_Digit_Type(end), digit_end);
    for (const char invalid : {'a', 'H', '\x15', '\x1f', '\x7f', '\x80', '\xff'})
        EXPECT_EQ(Cvt_Char_To_Digit_Type(invalid), digit_invalid);
    for (const int other : {0, 21, 30, 255, -1}) EXPECT_EQ(Cvt_Digit_Type_To_Char(other), ' ');
}

TEST(digits, texts_and_records) {
    const std::string long_number(35, '7');
    EXPECT_EQ(conv_mcdu_en_char(conv_char_en_mcdu("1234567890")), "12345678");
    EXPECT_EQ(conv_mcdu_en_char(conv_char_en_mcdu("40 1")), "40");
    EXPECT_TRUE(conv_char_en_mcdu("").empty());
    EXPECT_EQ(ToNumunpack(long_number.c_str()).length(), 30);
    EXPECT_EQ(NumunpackToChar(ToNumunpack("*123#", 4), 3), "*12");
    EXPECT_EQ(ToNumunpack("12", 0).length(), 0);
    EXPECT_EQ(conv_char_en_4digit("120"), 0x000A0201);
    EXPECT_EQ(conv_char_en_tab_gr_b_state("19")[1], 9);

    const auto number = [](const char *text) { return conv_char_en_mcdu(text); };
    EXPECT_EQ(cmp_mcdu(number("1234"), number("1234")), 0);
    EXPECT_EQ(cmp_mcdu(number("1234"), number("1244")), 3);
    EXPECT_EQ(cmp_mcdu(number("123"), number("1234")), 4);
    EXPECT_EQ(cmp_mcdu(number("12345678"), number("12345679")), 8);
}

TEST(digits, packed_numbers_keep_their_digits) {
    for (const char *text : {"", "1", "0*#TEFG", "123456789012345", "1234567890123456", "12345678901234567",
                             "123456789012345678901234567890", "1234567890*#ABCD1"}) {
        BTYRQ_numpack_TA1D packed;
        const int length = compact(text, packed);
        EXPECT_EQ(length, static_cast<int>(std::string(text).size()));
        EXPECT_EQ(NumpackToChar(packed, length), text);
    }
    // Codes above half a byte would spoil the digit beside them.
    for (const char *text : {"123456789012345T", "E234567890123456", "12345678901234567?"}) {
        BTYRQ_numpack_TA1D packed{{1, 2, 3}};
        EXPECT_EQ(compact(text, packed), 0) << text;
        EXPECT_EQ(packed.bytes[0], 0);
    }
    BTYRQ_numpack_TA1D odd, a, b;
    compact("12345678901234567", odd);
    EXPECT_EQ(odd.bytes[0], 0x01);
    EXPECT_EQ(odd.bytes[8], 0x60);
    compact("123", a), compact("1234", b);
    EXPECT_TRUE(equal_numpack(a, 3, b, 3));
    EXPECT_FALSE(equal_numpack(a, 3, b, 4));
    testing::internal::CaptureStdout();
    EXPECT_EQ(NumpackToChar(a, 31), "");
    EXPECT_EQ(testing::internal::GetCapturedStdout(), "Accessing st_number in out of the limits\n");
}

TEST(digits, count_in_decimal_form) {
    auto first = conv_char_en_mcdu("0998"), number = first;
    mcdu_to_dec(first);
    EXPECT_EQ(first.digits, (std::array<std::uint8_t, 8>{30, 30, 30, 30, 0, 9, 9, 8}));
    number = add_delta_to_dec(first, 0);
    dec_to_mcdu(number);
    EXPECT_EQ(conv_mcdu_en_char(number), "0998");

    const auto dec = [](const char *text) {
        auto n = conv_char_en_mcdu(text);
        mcdu_to_dec(n);
        return n;
    };
    const struct {
        const char *first;
        int delta;
        const char *sum;
    } sums[] = {
        {"0998", 5, "1003"}, {"99", 1, "100"}, {"2000", 99, "2099"}, {"10000000", 12345678, "22345678"}};
    for (const auto &[text, delta, sum] : sums) {
        auto result = add_delta_to_dec(dec(text), delta);
        EXPECT_EQ(soustrait_abpqmcdu(result, dec(text)), delta);
        EXPECT_EQ(soustrait_abpqmcdu(dec(text), result), -1);
        dec_to_mcdu(result);
        EXPECT_EQ(conv_mcdu_en_char(result), sum);
    }

    const auto isdn = [](const char *text) {
        auto n = conv_char_en_isdnmcdu(text);
        isdnmcdu_to_dec(n);
        return n;
    };
    EXPECT_EQ(soustrait_isdnmcdu(isdn("0390670150"), isdn("0390670199")), -49);
    EXPECT_EQ(soustrait_isdnmcdu(isdn("0490670150"), isdn("0390670199")), 99999);
    EXPECT_EQ(soustrait_isdnmcdu(isdn("0190670150"), isdn("0390670199")), -99999);
    auto next = add_delta_to_isdnmcdu_dec(isdn("0390699999"), 1);
    dec_to_isdnmcdu(next);
    EXPECT_EQ(conv_isdnmcdu_en_char(next), "0390700000");
    auto none = conv_char_en_isdnmcdu("");
    isdnmcdu_to_dec(none);
    dec_to_isdnmcdu(none);
    EXPECT_TRUE(none.empty());
}

}  // namespace
