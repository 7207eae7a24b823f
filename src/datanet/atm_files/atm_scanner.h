// The words of the three ATM configuration files.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

enum class atm_token {
    end,
    key,           // a letter and more letters, digits, "_" or "."
    boolean_type,  // the markers, exactly so: (Boolean)
    string_type,
    value_type,
    range_type,
    boolean,     // True, TRUE, true, Yes, ..
    integer,     // decimal, or hexadecimal behind 0x
    range,       // ..
    assignment,  // = or :
    text,        // "quoted", or any other run of characters
};

// The words of ATM.cfg. Blanks and comments ("#" to the end of the line) are passed over. Keys and texts keep
// 40 characters.
class atm_scanner {
  public:
    explicit atm_scanner(std::string content) : content_(std::move(content)), rest_(content_) { next(); }

    atm_token next();
    atm_token token() const { return token_; }
    const std::string &text() const { return text_; }  // of a key or text
    std::int64_t number() const { return number_; }    // of an integer or boolean
    int line() const { return line_; }

  private:
    void skip_blanks();
    atm_token scan(std::string_view &word);

    std::string content_, text_;
    std::string_view rest_;
    std::int64_t number_ = 0;
    int line_ = 1;
    atm_token token_ = atm_token::end;
};

constexpr int not_given = 65535;
struct atm_range {
    std::int64_t low = not_given, high = not_given;

    std::int64_t width() const { return high - low; }
};

// The words of the files about crystals, which know only their own keywords: these, integers, ".." and "=" or
// ":". Blanks, commas and comments are passed over; any other character is too, and is copied to standard
// output.
class atm_keyword_scanner {
  public:
    atm_keyword_scanner(std::string content, std::span<const std::string_view> keywords)
        : content_(std::move(content)), rest_(content_), keywords_(keywords) {}

    // Each of these takes its words only if they come next. Where they begin and do not go on as they should,
    // the answer is false as well.
    bool take(std::string_view keyword);
    bool take_integer(std::int64_t &value);
    bool take_assignment(std::string_view keyword, std::int64_t &value);  // CR = 4
    bool take_range(atm_range &range);                                    // 4, 4 .. or 4 .. 7
    // VP = range, and perhaps VC = range. What is left out is not_given.
    bool take_channels(atm_range &vp, atm_range &vc);

    bool comes_next(std::string_view keyword) { return peek() == keyword; }
    bool at_end() { return peek().empty(); }

    int line() const { return taken_line_; }  // of the word taken last
    void report_syntax_error();               // at the next word, on standard error

  private:
    std::string_view peek();

    std::string content_;
    std::string_view rest_, next_;
    std::span<const std::string_view> keywords_;
    int line_ = 1, taken_line_ = 1;
};
