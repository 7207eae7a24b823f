/*
 * Checks the lookup of texts and languages against data set by hand. `write` puts single records
 * into the block of language 1 at byte offsets that follow from the layout, and the tests read
 * them back by type, index and language. The first two tests allocate `lang` before they write;
 * the last sets the exchange's language tables itself.
 */
#include "texts/display_texts.h"

#include <gtest/gtest.h>

#include "check/general_data.h"
#include "texts/languages.h"

namespace {

// Puts a text into the second language.
void write(int offset, std::string_view text) {
    // Only the low byte of the header is set: the high one must still be 0 and the text shorter
    // than 256.
    lang[1][offset] = static_cast<char>(text.size());
    std::copy(text.begin(), text.end(), lang[1].begin() + offset + 2);
}

TEST(display_texts, stand_in_the_block_of_their_language) {
    ASSERT_TRUE(lang.allocate(0, 2));
    // Type 0 has records of 22 bytes, 2 of header and 20 of text, so index 8 begins at 8 x 22 =
    // 176.
    write(176, "Redial");
    // The header claims 30 characters; the lookup cuts them to the 20 that a record holds.
    write(35832, "a text that is too long for it");
    EXPECT_EQ(get_string_base(0, 8, 1), "Redial");
    EXPECT_EQ(get_string_base(0, 8, 2), "");
    EXPECT_EQ(get_string_base(0, 8, 3), "");  // reads as the first language
    EXPECT_EQ(get_string_base(0, 9, 1), "?");
    EXPECT_EQ(get_string_base(221, 0, 1), "a text that is too l");
    EXPECT_EQ(get_string_base(107, 4, 1), "");
    fault what;
    for (int type : {-1, 39, 125, 217, 641})
        EXPECT_FALSE(run_guarded([type] { get_string_base(type, 0, 0); }, what)) << type;
}

TEST(display_texts, arrays_follow_each_other_in_their_order) {
    ASSERT_TRUE(lang.allocate(0, 1));
    const struct {
        // The order is not that of the type numbers: 228 stands before 80. Type 640 closes the
        // block: 513492 + 17 x 22 = 513866.
        int type, offset, count;
    } arrays[] = {{1, 198, 11},    {2, 352, 130},   {15, 7558, 217},  {79, 35800, 4},     {228, 37428, 14},
                  {80, 37680, 16}, {180, 92918, 6}, {216, 106014, 2}, {229, 106038, 109}, {640, 513492, 17}};
    for (const auto &[type, offset, count] : arrays) {
        write(offset, "here");
        EXPECT_EQ(get_string_base(type, 0, 1), "here") << type;
        EXPECT_EQ(get_string_base(type, count - 1, 1), "") << type;
        EXPECT_EQ(get_string_base(type, count, 1), "?") << type;
    }
    EXPECT_EQ(get_string_base(112, 257, 1), "");
    EXPECT_EQ(get_string_base(112, 258, 1), "?");
}

TEST(display_texts, languages) {
    EXPECT_EQ(uti_get_lang_idx_from_str("GEA"), 0);
    EXPECT_EQ(uti_get_lang_idx_from_str("ES3"), 57);
    EXPECT_EQ(uti_get_lang_idx_from_str("ZZ9"), -1);
    EXPECT_EQ(uti_comp_str_from_app("GEA"), 22);
    EXPECT_EQ(uti_comp_str_from_app("ZZ"), 0);
    EXPECT_EQ(uti_get_lang_intit(57), "Valenciano");
    // 61 is one past the last language and reads as language 0.
    EXPECT_EQ(uti_comp_str_from_idx_vhe(61), "ND");

    displang = {{1, 13, 2, 13}};
    langout = 2;
    usaglang[8] = {5, 3, 0};
    EXPECT_EQ(Lang_of_Country(11), 1);
    EXPECT_EQ(Lang_of_Country(12), 1);
    EXPECT_EQ(Lang_of_Country(9), 0);
    EXPECT_EQ(Langout_to_DispLang(), 2);
    EXPECT_EQ(Lang_to_DispLang(9), 3);
    EXPECT_EQ(Lang_to_DispLang(0), -1);
    EXPECT_EQ(Lang_to_DispLang(10), -1);
}

}  // namespace
