#include "base/digits.h"

#include <gtest/gtest.h>

#include "support/printed.h"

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
    compact("123", a);
    compact("1234", b);
    EXPECT_TRUE(equal_numpack(a, 3, b, 3));
    EXPECT_FALSE(equal_numpack(a, 3, b, 4));
    const std::string printed = printed_by([&] { EXPECT_EQ(NumpackToChar(a, 31), ""); });
    EXPECT_EQ(printed, "Accessing st_number in out of the limits\n");
}

}  // namespace
