/*
 * Checks a number of dial digits with a fixed capacity: what it takes from texts and records,
 * which length it reports, and how single digits are set. The helper turns the stored digits back
 * into a string, so the tests compare text and length separately. The two differ only where a text
 * was too long.
 */
#include "translator/digit_number.h"

#include <gtest/gtest.h>

namespace {

template <int capacity>
std::string text(const digit_number<capacity> &number) {
    // One more than the capacity, for the closing zero.
    char text[capacity + 1];
    number.Copy_Number(text);
    return text;
}

}  // namespace

TEST(digit_number, takes_the_digits_that_a_text_begins_with) {
    const struct {
        const char *given, *kept;
    } cases[] = {
        {"01234", "01234"}, {"*#ABCDTEFG", "*#ABCDTEFG"},
        {"12a4", "12"},     {"12 34", "12"},
        {"", ""},           {"12345678901234567890123456789012345", "123456789012345678901234567890"}};
    for (const auto &number : cases) {
        EXPECT_EQ(number.kept, text(c_Tsl_Number(number.given)));
        EXPECT_EQ(std::string(number.kept).size(),
                  static_cast<std::size_t>(c_Tsl_Number(number.given).Get_Length()));
    }
}

TEST(digit_number, shows_that_a_text_was_too_long_but_cuts_a_number) {
    const char *twelve = "123456789012";
    // Twelve digits are reported though only ten are kept, so a length above the capacity shows
    // that the text was too long. Converting from another number type reports the ten that remain.
    EXPECT_EQ(12, c_Tsl_CH_Number(twelve).Get_Length());
    EXPECT_EQ("1234567890", text(c_Tsl_CH_Number(twelve)));
    const c_Tsl_CH_Number cut = c_Tsl_Number(twelve);
    EXPECT_EQ(10, cut.Get_Length());
    EXPECT_EQ(10, c_Tsl_Number(c_Tsl_CH_Number(twelve)).Get_Length());
}

TEST(digit_number, reads_number_records) {
    EXPECT_EQ("123", text(c_Tsl_Number(BTYRQ_abpqmcdu_TA1D{{1, 2, 3}})));
    EXPECT_EQ("4000", text(c_Tsl_Number(BTYRQ_abpqmcdu_TA1D{{'4', '0', '0', '0', ' ', ' ', ' ', ' '}})));
    EXPECT_EQ("12345678", text(c_Tsl_Number(conv_char_en_mcdu("12345678"))));
}

TEST(digit_number, grows_and_is_cut_at_its_end_only) {
    c_Tsl_Number number("12");
    // Index 3 would leave a gap after "12" and is ignored; index 2 is the next place and appends.
    number.Set_Digit(3, digit_9);
    EXPECT_EQ(2, number.Get_Length());
    number.Set_Digit(2, digit_9);
    EXPECT_EQ("129", text(number));
    number.Set_Digit(1, digit_end);
    EXPECT_EQ("1", text(number));
    number.Set_Digit(30, digit_9);
    EXPECT_EQ(digit_end, number.Get_Digit(30));
}
