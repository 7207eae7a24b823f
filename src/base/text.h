// Texts: the bounded ones that records hold, and the three ways in which they are coded.
#pragma once

#include <algorithm>
#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>
#include <type_traits>

// A text of at most `capacity` bytes inside a record; what is longer is cut. Takes whatever holds characters,
// columns included; all zero it is empty.
template <int capacity>
class base_string {
  public:
    base_string() = default;
    template <class Text>
    requires std::is_constructible_v<std::string_view, const Text &> base_string(const Text &text) {
        *this += std::string_view(text);
    }

    base_string &operator+=(std::string_view text) {
        const auto added = std::min<std::size_t>(text.size(), capacity - length_);
        std::memcpy(text_ + length_, text.data(), added);
        length_ = static_cast<std::uint16_t>(length_ + added);
        text_[length_] = '\0';
        return *this;
    }

    const char *c_str() const { return text_; }
    int size() const { return length_; }
    bool empty() const { return length_ == 0; }
    operator std::string_view() const { return {text_, length_}; }
    bool operator==(std::string_view text) const { return std::string_view(*this) == text; }
    template <int other_capacity>
    bool operator==(const base_string<other_capacity> &other) const {
        return *this == std::string_view(other);
    }

  private:
    std::uint16_t length_ = 0;
    char text_[capacity + 1] = {};
};

using string3 = base_string<9>;  // stringN has room for 2N + 3 characters
using string6 = base_string<15>;
using string8 = base_string<19>;
using string14 = base_string<31>;
using string16 = base_string<35>;
using string18 = base_string<39>;
using string32 = base_string<67>;
using string40 = base_string<83>;

// What printf would print.
[[gnu::format(printf, 1, 2)]] std::string formatted(const char *format, ...);

// The text without the blanks and control characters at its end.
std::string sup_blank(const char *text);

// The text as a terminal may see it: control characters, which would move its cursor or forge a line, stand
// as \x1b. Letters with accents stay, in Latin-1 as in UTF-8.
std::string printable(std::string_view text);

bool is_digital_str(const char *text);  // decimal digits only; true when empty

// Names and labels are Latin-1, UTF-8 or in the sets' own one-byte code, which has Greek letters too and puts
// capitals with accents among the control codes.
std::string translate_latin_string_into_utf8(const char *text);  // one that already is UTF-8 stays
std::string translate_jq_qev_string_into_utf8(const char *text);
std::string ascii_jq(const char *text);  // Latin-1 to the sets' code

// Which script a UTF-8 text needs beside the Latin one: 0 none, else that of its first other letter.
int get_UTF8_language(const char *text);

// Name and first name as shown, in UTF-8: those given in UTF-8, else the Latin-1 ones.
std::string buildDisplayNameUTF8(const char *utf8_name, const char *utf8_first_name, const char *name,
                                 const char *first_name);
