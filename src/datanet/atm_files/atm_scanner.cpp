/*
 * Cuts the text of the ATM configuration files into words, for two scanners that share the
 * character sets and the length functions. A length function answers how many characters at the
 * front of a text form a word of its kind, 0 if none, and consumes nothing. atm_scanner always
 * holds one word read ahead, the longest that scan() finds. atm_keyword_scanner finds its next
 * word in peek(), which keeps it until take() accepts it. Its larger steps are chains of take(),
 * so words accepted before a mismatch are gone even though the answer is false.
 */
#include "datanet/atm_files/atm_scanner.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <iterator>

namespace {

constexpr std::string_view blanks = " \t";
constexpr std::string_view digits = "0123456789", hexadecimal_digits = "0123456789abcdefABCDEF";
constexpr std::string_view letters = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";
constexpr std::string_view key_characters =
    "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_.";

// The number matters for the booleans only, where it is the value that atm_scanner::number()
// gives.
struct fixed_word {
    std::string_view word;
    atm_token token;
    int number = 0;
};
constexpr fixed_word fixed_words[] = {
    {"(Boolean)", atm_token::boolean_type},
    {"(String)", atm_token::string_type},
    {"(Value)", atm_token::value_type},
    {"(Range)", atm_token::range_type},
    {"True", atm_token::boolean, 1},
    {"TRUE", atm_token::boolean, 1},
    {"true", atm_token::boolean, 1},
    {"Yes", atm_token::boolean, 1},
    {"YES", atm_token::boolean, 1},
    {"yes", atm_token::boolean, 1},
    {"False", atm_token::boolean, 0},
    {"FALSE", atm_token::boolean, 0},
    {"false", atm_token::boolean, 0},
    {"No", atm_token::boolean, 0},
    {"NO", atm_token::boolean, 0},
    {"no", atm_token::boolean, 0},
    {"..", atm_token::range},
    {"=", atm_token::assignment},
    {":", atm_token::assignment},
};

// How many characters from `from` on belong to the set.
std::size_t run(std::string_view text, std::string_view set, std::size_t from = 0) {
    // find_first_not_of() answers npos when the rest belongs to the set or `from` lies past the
    // end; the two min() calls turn that into a plain count. "12a" with the digits gives 2, and an
    // empty text with `from` 1 gives 0.
    const std::size_t end = std::min(text.find_first_not_of(set, from), text.size());
    return end - std::min(from, end);
}

std::size_t key_length(std::string_view text) {
    // A key needs a letter in front and at least two characters, so "K" gives 0 and is left to be
    // a text, while "K1" gives 2.
    return run(text, letters) > 0 && run(text, key_characters) > 1 ? run(text, key_characters) : 0;
}

std::size_t integer_length(std::string_view text) {
    // The prefix counts only with a digit behind it: "0x20" has length 4, but "0x" falls through
    // to the decimal case and gives 1, for the 0 alone.
    if (text.starts_with("0x") && run(text, hexadecimal_digits, 2) > 0)
        return 2 + run(text, hexadecimal_digits, 2);
    // A sign without digits is no integer: "-1" gives 2, "-" gives 0.
    const std::size_t sign = text.starts_with('+') || text.starts_with('-') ? 1 : 0;
    return run(text, digits, sign) > 0 ? sign + run(text, digits, sign) : 0;
}

std::int64_t integer_of(std::string_view word) {
    // The copy supplies the terminating zero that strtoll() needs and a view lacks. The base is
    // chosen here rather than left to strtoll(), so that "010" is ten and not octal.
    return std::strtoll(std::string(word).c_str(), nullptr, word.starts_with("0x") ? 16 : 10);
}

// Any other word ends where a marker or an assignment begins, so that an entry needs no blanks.
std::size_t bare_length(std::string_view text) {
    constexpr std::string_view marks = "(=:";
    // A mark in front counts as a word of one character. With length 0 the scanner would stay at a
    // lone "(" for good. The text must not be empty; next() sees to that.
    return marks.find(text.front()) != marks.npos ? 1 : std::min(text.find_first_of(" \t\n(=:"), text.size());
}

}  // namespace

void atm_scanner::skip_blanks() {
    for (;;) {
        rest_.remove_prefix(run(rest_, blanks));
        if (rest_.starts_with('\n')) {
            ++line_;
            rest_.remove_prefix(1);
        } else if (const std::size_t end = rest_.find('\n'); rest_.starts_with('#') && end != rest_.npos) {
            // Stops in front of the line end, so that the next round counts it like any other.
            rest_.remove_prefix(end);
        } else {
            return;
        }
    }
}

// The longest word wins; of two equally long ones the more special.
atm_token atm_scanner::scan(std::string_view &word) {
    // A quoted text must close on its own line; otherwise the quote is treated as an ordinary
    // character. The word keeps its quotes here, because next() moves on by its length before
    // stripping them.
    if (rest_.starts_with('"'))
        if (const std::size_t end = rest_.find_first_of("\"\n", 1); end != rest_.npos && rest_[end] == '"') {
            word = rest_.substr(0, end + 1);
            return atm_token::text;
        }
    std::size_t longest = 0;
    atm_token token = atm_token::text;
    const auto consider = [&](std::size_t length, atm_token kind) {
        if (length > longest) {
            longest = length;
            token = kind;
        }
    };
    // The length is tested here as well as in consider(), so that number_ changes only together
    // with the token.
    for (const fixed_word &fixed : fixed_words)
        if (rest_.starts_with(fixed.word) && fixed.word.size() > longest) {
            consider(fixed.word.size(), fixed.token);
            number_ = fixed.number;
        }
    // consider() wants a strictly longer word, so the order of the calls settles ties: "True" is
    // also a key of four characters but stays a boolean, while "Trunk" is a key. "100x" becomes a
    // text, with 4 characters against 3.
    consider(key_length(rest_), atm_token::key);
    consider(integer_length(rest_), atm_token::integer);
    consider(bare_length(rest_), atm_token::text);
    word = rest_.substr(0, longest);
    return token;
}

atm_token atm_scanner::next() {
    constexpr std::size_t kept = 40;
    skip_blanks();
    if (rest_.empty()) return token_ = atm_token::end;
    std::string_view word;
    token_ = scan(word);
    rest_.remove_prefix(word.size());
    if (token_ == atm_token::text && word.size() > 1 && word.front() == '"' && word.back() == '"')
        word = word.substr(1, word.size() - 2);
    if (token_ == atm_token::integer) number_ = integer_of(word);
    // Only the stored text is cut. The scanner has already moved past the whole word, and the
    // number was taken from all its digits.
    text_ = word.substr(0, kept);
    return token_;
}

std::string_view atm_keyword_scanner::peek() {
    constexpr std::string_view marks[] = {"..", "=", ":"};
    // A word found earlier stays in next_ and is answered again without reading on. rest_ is then
    // already behind it.
    while (next_.empty() && !rest_.empty()) {
        std::size_t length = integer_length(rest_);
        // The longest match wins, and a keyword needs no blank behind it: it is recognised as the
        // front of whatever follows.
        for (const auto &words : {keywords_, std::span<const std::string_view>(marks)})
            for (const std::string_view word : words)
                if (rest_.starts_with(word)) length = std::max(length, word.size());
        next_ = rest_.substr(0, length);

        if (length == 0) {
            const char first = rest_.front();
            // A comment is dropped up to its line end, which the next round counts; any other
            // character that begins no word goes singly.
            length = first == '#' ? std::min(rest_.find('\n'), rest_.size()) : 1;
            line_ += first == '\n';
            if (std::string_view("# \t,\n").find(first) == std::string_view::npos) std::putchar(first);
        }
        rest_.remove_prefix(length);
    }
    return next_;
}

bool atm_keyword_scanner::take(std::string_view keyword) {
    if (!comes_next(keyword)) return false;
    next_ = {};
    // Kept apart from line_, which runs ahead as soon as peek() looks for the following word.
    taken_line_ = line_;
    return true;
}

bool atm_keyword_scanner::take_integer(std::int64_t &value) {
    const std::string_view word = peek();
    if (integer_length(word) == 0) return false;
    // Holds the value within 32 bits, however many digits the file has.
    value = std::clamp<std::int64_t>(integer_of(word), INT32_MIN, INT32_MAX);
    return take(word);
}

bool atm_keyword_scanner::take_assignment(std::string_view keyword, std::int64_t &value) {
    return take(keyword) && (take("=") || take(":")) && take_integer(value);
}

bool atm_keyword_scanner::take_range(atm_range &range) {
    if (!take_integer(range.low)) return false;
    // "4" gives 4 to 4, and "4 .." gives 4 to 65535, the mark for an open end.
    if (!take(".."))
        range.high = range.low;
    else if (!take_integer(range.high))
        range.high = not_given;
    return true;
}

bool atm_keyword_scanner::take_channels(atm_range &vp, atm_range &vc) {
    const auto take_value = [this](atm_range &range) {
        return (take("=") || take(":")) && take_range(range);
    };
    // Clears both first, so that a range the file leaves out does not keep the values of an
    // earlier call. A VC is looked for only behind a VP.
    vp = vc = {};
    return take("VP") && take_value(vp) && (!take("VC") || take_value(vc));
}

void atm_keyword_scanner::report_syntax_error() {
    // Moves line_ on to the line of the offending word, past blank lines and comments.
    peek();
    std::fprintf(stderr, "Parse Error line %d: parse error\n", line_);
}
