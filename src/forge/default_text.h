// Reads the notation that default rows and bytes share: numbers, 'texts', names, and the countries they are
// for.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

class default_text {
  public:
    explicit default_text(std::string_view text) : rest_(text) {}

    // A beginning such as "FR GE:" or "!US:" names the countries that the rest is for, or not for. False when
    // it is not for the given one.
    bool for_country(int code);

    bool at_end();
    bool accept(std::string_view characters);
    bool read_integer(std::int64_t &value);  // decimal, or hexadecimal after 0x
    bool read_real(double &value);           // only with a decimal point
    bool read_text(std::string &value);      // in single quotes; a quote inside is doubled
    bool read_name(std::string_view &name);

    std::string_view rest() const { return rest_; }

  private:
    void skip_blanks();
    std::string_view rest_;
};
