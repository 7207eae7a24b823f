/*
 * Converts texts between Latin-1, UTF-8 and the sets' one-byte code, and makes them fit for
 * display. Decoding rests on take_utf8, which shortens the view it is given and reports a bad
 * sequence as not_utf8; is_utf8, printable and get_UTF8_language each loop over it until the view
 * is empty. The sets' code goes through two character tables, read by index in one direction and
 * searched in the other.
 */
#include "base/text.h"

#include <cstdarg>
#include <cstdio>

namespace {

// Takes an unsigned byte, as a signed one from 0x80 up would be negative. Control codes are left
// out because the sets use them for letters.
constexpr bool is_ascii(unsigned char byte) { return byte >= ' ' && byte < 0x80; }

// The sets' characters with the codes from 0 and from 128; a blank stands where there is none.
constexpr std::u16string_view low_characters = u"   φ ÝýÁÍÓÀÈÌÒÂÊÎÔÛËÏÚÙßχς      ",
                              high_characters =
                                  u"ÇüéâäàåçêëèïîìÄÅÉæÆôöòûùÿÖÜñÑªº¿"
                                  u"áíóú¢£¥Rf¡ÃãÕõØø           «»   "
                                  u"                  §¶ΓΔΘΛΞΠΣΥΦΨΩα"
                                  u"βγδεζηθικλµνξπρστυ ψω           ";
// The sizes keep every index in range: codes below 32 index the first table, and 128 to 255, less
// 128, the second.
static_assert(low_characters.size() == 32 && high_characters.size() == 128);

char32_t character_of_set(unsigned char code) {
    if (is_ascii(code)) return code;
    return code < ' ' ? low_characters[code] : high_characters[code - 0x80];
}

// A Latin-1 byte equals its Unicode number, so it can be searched directly: 0xE9 is at 2 of the
// high table and gives 0x82, 0xC0 is at 10 of the low one and gives 0x0A.
char code_for_set(unsigned char latin) {
    if (is_ascii(latin)) return static_cast<char>(latin);
    if (const auto at = high_characters.find(latin); at != std::u16string_view::npos)
        return static_cast<char>(0x80 + at);
    const auto at = low_characters.find(latin);
    return at != std::u16string_view::npos ? static_cast<char>(at) : ' ';
}

void append_utf8(std::string &text, char32_t character) {  // up to U+07FF
    if (character < 0x80) {
        text += static_cast<char>(character);
    } else {
        // For 0xE9, the upper bits give 0xC3 and the lower six 0xA9.
        text += static_cast<char>(0xC0 | character >> 6);
        text += static_cast<char>(0x80 | (character & 0x3F));
    }
}

// Greater than anything four bytes can encode.
constexpr char32_t not_utf8 = 0xFFFFFFFF;

// Takes the first character from the text.
char32_t take_utf8(std::string_view &text) {
    const auto first = static_cast<unsigned char>(text.front());
    // Removed before any check, so that a bad sequence costs one byte and the callers' loops still
    // advance. The text must not be empty.
    text.remove_prefix(1);
    if (first < 0x80) return first;
    const int following = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
    if (first < 0xC2 || first > 0xF4 || text.size() < static_cast<std::size_t>(following)) return not_utf8;
    // Keeps the payload of the first byte: five, four or three bits for one, two or three
    // following bytes.
    char32_t character = first & (0x3F >> following);
    for (int i = 0; i < following; ++i) {
        const auto next = static_cast<unsigned char>(text[i]);
        if ((next & 0xC0) != 0x80) return not_utf8;
        character = character << 6 | (next & 0x3F);
    }
    text.remove_prefix(following);
    // Refuses a character written with more bytes than it needs, such as E0 80 80.
    constexpr char32_t shortest[] = {0, 0x80, 0x800, 0x10000};
    return character < shortest[following] ? not_utf8 : character;
}

bool is_utf8(std::string_view text) {
    while (!text.empty())
        if (take_utf8(text) == not_utf8) return false;
    return true;
}

// The lowest range has to stay first: get_UTF8_language skips whatever lies below it.
constexpr struct {
    char32_t first, last;
    int language;
} scripts[] = {
    {0x370, 0x3FF, 1},    // Greek
    {0x400, 0x52F, 2},    // Cyrillic
    {0x590, 0x5FF, 3},    // Hebrew
    {0x600, 0x6FF, 4},    // Arabic
    {0xE00, 0xE7F, 5},    // Thai
    {0x3040, 0x30FF, 6},  // Japanese
    {0x4E00, 0x9FFF, 7},  // Chinese
    {0xAC00, 0xD7A3, 8},  // Korean
};

std::string joined(std::string name, const std::string &first_name) {
    if (!name.empty() && !first_name.empty()) name += ' ';
    return name + first_name;
}

}  // namespace

std::string formatted(const char *format, ...) {
    va_list arguments, again;
    va_start(arguments, format);
    // The first vsnprintf, which only measures, uses up its arguments; the second needs its own
    // copy.
    va_copy(again, arguments);
    std::string text(std::max(std::vsnprintf(nullptr, 0, format, arguments), 0), '\0');
    std::vsnprintf(text.data(), text.size() + 1, format, again);
    va_end(again);
    va_end(arguments);
    return text;
}

std::string printable(std::string_view text) {
    std::string result;
    while (!text.empty()) {
        const std::string_view from_here = text;
        const char32_t character = take_utf8(text);
        const std::string_view taken = from_here.substr(0, from_here.size() - text.size());
        // A byte that is not UTF-8 is judged as Latin-1, so a lone 0x9B counts as a control
        // character just like C2 9B.
        const char32_t code = character == not_utf8 ? static_cast<unsigned char>(taken.front()) : character;
        const bool is_control = code < ' ' || (code >= 0x7F && code < 0xA0);
        if (is_control)
            for (const char byte : taken) result += formatted("\\x%02x", static_cast<unsigned char>(byte));
        else
            result += taken;
    }
    return result;
}

std::string sup_blank(const char *text) {
    // Without the cast, an accented Latin-1 letter could be negative and be trimmed as a blank.
    std::size_t length = std::strlen(text);
    while (length > 0 && static_cast<unsigned char>(text[length - 1]) <= ' ') --length;
    return std::string(text, length);
}

bool is_digital_str(const char *text) { return text[std::strspn(text, "0123456789")] == '\0'; }

std::string translate_latin_string_into_utf8(const char *text) {
    // Decided for the whole text: one bad sequence makes every byte Latin-1.
    if (is_utf8(text)) return text;
    std::string utf8;
    for (; *text != '\0'; ++text) append_utf8(utf8, static_cast<unsigned char>(*text));
    return utf8;
}

std::string translate_jq_qev_string_into_utf8(const char *text) {
    std::string utf8;
    for (; *text != '\0'; ++text) append_utf8(utf8, character_of_set(static_cast<unsigned char>(*text)));
    return utf8;
}

std::string ascii_jq(const char *text) {
    std::string coded = text;
    for (char &character : coded) character = code_for_set(static_cast<unsigned char>(character));
    return coded;
}

int get_UTF8_language(const char *text) {
    std::string_view rest = text;
    while (!rest.empty()) {
        const char32_t character = take_utf8(rest);
        if (character < scripts[0].first) continue;
        for (const auto &script : scripts)
            if (character >= script.first && character <= script.last) return script.language;
    }
    return 0;
}

std::string buildDisplayNameUTF8(const char *utf8_name, const char *utf8_first_name, const char *name,
                                 const char *first_name) {
    // One UTF-8 part is enough to set both Latin-1 parts aside.
    const std::string given = joined(utf8_name, utf8_first_name);
    return !given.empty() ? given : translate_latin_string_into_utf8(joined(name, first_name).c_str());
}
