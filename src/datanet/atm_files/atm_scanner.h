// The words of an ATM configuration file.
#pragma once

#include <cstdint>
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

// Blanks and comments ("#" to the end of the line) are passed over. Keys and texts keep 40 characters.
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
