/*
 * Checks the bounded strings, formatting, code conversions, script detection and display names,
 * mostly with accented or malformed bytes given as escapes.
 */
#include "base/text.h"

#include <gtest/gtest.h>

namespace {

TEST(text, records_hold_what_fits) {
    struct column {
        // The conversion to a C string alone has to satisfy the constructor of base_string.
        operator const char *() const { return "from a column"; }
    };
    base_string<6> name = column();
    EXPECT_EQ(name, "from a");
    name = "abc";
    name += std::string("de");
    EXPECT_EQ(name.size(), 5);
    // Five of six bytes are taken, so only the f still fits.
    name += "fgh";
    EXPECT_STREQ(name.c_str(), "abcdef");
    const string8 longer = name;
    EXPECT_TRUE(longer == name);
    name = {};
    EXPECT_TRUE(name.empty());
}

TEST(text, formatted_and_trimmed) {
    const std::string long_text(5000, 'x');
    EXPECT_EQ(formatted("%s-%02d", long_text.c_str(), 7), long_text + "-07");
    EXPECT_EQ(sup_blank(" a b \t\r\n"), " a b");
    EXPECT_EQ(sup_blank("caf\xe9  "), "caf\xe9");
    EXPECT_EQ(sup_blank("   "), "");
    EXPECT_TRUE(is_digital_str("") && is_digital_str("0129"));
    EXPECT_FALSE(is_digital_str("12a") || is_digital_str("1 "));
}

TEST(text, codes_become_utf8) {
    // A lone C3 is a cut sequence and C0 can never begin one, so both texts are read as Latin-1.
    const struct {
        const char *latin, *utf8;
    } latin[] = {{"Andr\xe9", "André"}, {"André", "André"}, {"\xc3", "Ã"}, {"\xe9\xc0\x80", "éÀ\xc2\x80"}};
    for (const auto &c : latin) EXPECT_EQ(translate_latin_string_into_utf8(c.latin), c.utf8);

    // 0x0A and 0x19 are letters here, not control codes. The last code has no character and
    // becomes a blank; the full stop shows that conversion went on.
    EXPECT_EQ(translate_jq_qev_string_into_utf8("\x82t\x82 \x0a \xd4\x19 \xa4 \xff."), "été À Γς ¢  .");
    EXPECT_EQ(ascii_jq("\xe9t\xe9 \xc0 \xae."), "\x82t\x82 \x0a  .");
}

TEST(text, names_and_their_script) {
    EXPECT_EQ(get_UTF8_language("Zoé"), 0);
    // The malformed last byte must not be taken for another script.
    EXPECT_EQ(get_UTF8_language("Jos\xe9"), 0);
    EXPECT_NE(get_UTF8_language("Mr Ελένη"), 0);
    EXPECT_NE(get_UTF8_language("李"), get_UTF8_language("Иван"));
    EXPECT_EQ(buildDisplayNameUTF8("李", "明", "Li", "Ming"), "李 明");
    EXPECT_EQ(buildDisplayNameUTF8("", "", "Andr\xe9", "Zo\xe9"), "André Zoé");
    EXPECT_EQ(buildDisplayNameUTF8("", "", "Li", ""), "Li");
    EXPECT_EQ(buildDisplayNameUTF8("", "", "", ""), "");
}

// Escaped output has to show each byte, so C2 9B appears as two escapes, while accented letters
// pass in both codes.
TEST(text, control_characters_neither_work_nor_forge_lines) {
    const struct {
        const char *text, *printed;
    } cases[] = {
        {"plain 'text' \\", "plain 'text' \\"},
        {"\x1b[2J\x7f", "\\x1b[2J\\x7f"},
        {"a\nERROR\r\t", "a\\x0aERROR\\x0d\\x09"},
        {"\x9b"
         "2J \xc2\x9b"
         "2J",
         "\\x9b"
         "2J \\xc2\\x9b"
         "2J"},  // the same sequence in Latin-1 and in UTF-8
        {"Ren\xe9 Ren\xc3\xa9 \xc3\x80 \xe2\x82\xac", "Ren\xe9 Ren\xc3\xa9 \xc3\x80 \xe2\x82\xac"},
    };
    for (const auto &each : cases) EXPECT_EQ(printable(each.text), each.printed);
}

}  // namespace
