// A number as the translators hold it: its digit codes from the first on, and how many there are.
#pragma once

#include <algorithm>
#include <array>
#include <cstdint>

#include "base/byte.h"
#include "base/digits.h"

template <int capacity>
class digit_number {
  public:
    digit_number() = default;

    // The digits up to the first blank or invalid character; characters and digit codes may be mixed. The
    // length counts them all, up to 30, even those beyond the capacity, which are not kept: so a caller sees
    // that the text did not fit.
    digit_number(const char *text) {
        constexpr int longest_text = 30;
        for (; length_ < longest_text; ++length_) {
            const e_Digit_Enum digit = Cvt_Char_To_Digit_Type(text[length_]);
            if (digit == digit_end || digit == digit_invalid) break;
            if (length_ < capacity) digits_[length_] = digit;
        }
    }

    // Cut to the capacity.
    template <int other>
    digit_number(const digit_number<other> &number) {
        length_ = byte(std::min({number.Get_Length(), capacity, other}));
        for (int i = 0; i < length_; ++i) digits_[i] = number.Get_Digit(i);
    }

    // From a number record of the database: its digits up to the first empty or invalid position.
    template <class Record>
    requires requires(const Record &record) { record.digits[0]; }
    digit_number(const Record &record) {
        for (const std::uint8_t digit : record.digits) {
            const e_Digit_Enum code = Cvt_Char_To_Digit_Type(static_cast<char>(digit));
            if (code == digit_end || code == digit_invalid || length_ == capacity) break;
            digits_[length_++] = code;
        }
    }

    void Reset() { *this = {}; }
    int Get_Length() const { return length_; }
    e_Digit_Enum Get_Digit(int index) const { return index < capacity ? digits_[index] : digit_end; }

    // An end digit cuts the number there; a digit at its end makes it longer.
    void Set_Digit(int index, e_Digit_Enum digit) {
        if (index < 0 || index >= capacity) return;
        digits_[index] = digit;
        if (digit == digit_end)
            length_ = byte(index);
        else if (index == length_ && ++length_ < capacity)
            digits_[length_] = digit_end;
    }

    // Writes the dial characters and a closing zero: `text` has room for capacity + 1.
    void Copy_Number(char *text) const {
        for (int i = 0; i < capacity && digits_[i] != digit_end; ++i)
            *text++ = Cvt_Digit_Type_To_Char(digits_[i]);
        *text = 0;
    }

  private:
    std::uint8_t length_ = 0;
    std::array<e_Digit_Enum, capacity> digits_{};
};

using c_Tsl_Number = digit_number<30>;       // what the translators are asked for
using c_Tsl_CH_Number = digit_number<10>;    // what their answers carry
using c_Xnc_Number = digit_number<15>;       // X.25
using c_Xnc_Isdn_Number = digit_number<30>;  // X.25 over ISDN

// Asked by the running exchange.

// How many dial digits a text begins with.
inline int Get_Valid_Length(const char *text) { return c_Tsl_Number(text).Get_Length(); }
