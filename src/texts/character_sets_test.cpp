/*
 * Checks the conversion of texts and single codes between character sets: escapes in a text, whole
 * transcoding tables, and the replaceable default character. The tests start from the shared
 * tables but change only local copies, so their order doesn't matter.
 */
#include "texts/character_sets.h"

#include <gtest/gtest.h>

#include "base/text.h"

namespace {

TEST(character_sets, escapes_become_the_codes_of_a_set) {
    // A malformed or unknown escape costs one "?" and reading goes on behind it: \a'z. gives "?.".
    // An unknown letter such as \q leaves just the backslash.
    const struct {
        const char *text;
        int set;
        const char *filtered;
    } cases[] = {
        {"\\a'e", set_latin1, "\xe9"},
        {"\\a'e", set_jq_qev, "\x82"},
        {"caf\\a'e!", set_ascii, "cafe!"},
        {"\\a'z.", set_vt, "?."},
        {"\\a'", set_vt, "?"},
        {"\\LBETA", set_vt, "\xdf"},
        {"\\LNONE.", set_vt, "?."},
        {"\\LBE", set_vt, "?"},
        {"\\H82\\H41", set_latin1,
         "\xe9"
         "A"},
        {"\\H82", set_jq_qev, "\x82"},
        {"\\H4z.", set_ascii, "?."},
        {"\\x07\\x00\\x0a", set_ascii, "\x07?"},
        {"a\\nb\n", set_ascii, "a\nb"},
        {"\\*a\\?\\qb\\", set_ascii, "a\\b\\"},
    };
    for (const auto &[text, set, filtered] : cases) EXPECT_EQ(str_common_filter(text, set), filtered) << text;
    EXPECT_EQ(str_filter_length(std::string(200, 'x')), 128);
}

TEST(character_sets, transcoding_takes_the_first_row_of_a_code) {
    EXPECT_EQ(kst_jq_qev_to_ascii.translate(0xa4), 'C');
    EXPECT_EQ(kst_jq_qev_to_latin1.translate(0x07), 0xc1);
    EXPECT_EQ(kst_jq_qev_to_vt.translate(0xff), ' ');
    EXPECT_EQ(kst_jq_qev_to_vt.translate(3), 3);
    for (int latin = 0xe0; latin <= 0xef; ++latin)
        EXPECT_EQ(
            kst_jq_qev_to_latin1.translate(ascii_jq(std::string(1, static_cast<char>(latin)).c_str())[0]),
            latin);

    // Starts from a filled table, so that the refused load can be seen to leave it untouched.
    t_transcod_table table = kst_jq_qev_to_vt;
    EXPECT_FALSE(tab_keyset.load_transcod(table, set_ascii, set_vt));
    EXPECT_EQ(table.codes, kst_jq_qev_to_vt.codes);
    ASSERT_TRUE(tab_keyset.load_transcod(table, set_latin1, set_jq_qev));
    EXPECT_EQ(table.translate(0xe9), 0x82);
}

TEST(character_sets, a_default_character_replaces_only_ascii_codes) {
    t_keyset_table table = tab_keyset;
    table.change_default_char(77, '#');
    EXPECT_EQ(table.specif_char("GAMM", set_vt), '#');
    EXPECT_EQ(table.specif_char("GAMM", set_jq_qev), 0xd4);
    // Set 9 doesn't exist and reads as set_ascii, which change_default_char has altered too.
    EXPECT_EQ(table.code(77, 9), '#');
    table.init();
    EXPECT_EQ(table.code(77, set_vt), 'G');
}

}  // namespace
