// The international country codes that the exchange knows. None begins another one.
#pragma once

#include <functional>
#include <set>
#include <string>

#include "base/digits.h"

class t_countcode_tree {
  public:
    void init() { codes_.clear(); }

    // False for a code that is known or begins a known one. A code that it begins with gives way to it: ask
    // get_pfx first.
    bool insert(const char *code);
    bool del(const char *code) { return codes_.erase(code) != 0; }

    // How many digits of the number are its country code: 0 when it has none that is known, -1 when it ends
    // within one.
    int get_pfx(const std::string &number) const;
    int get_country_pfx(const BTYRQ_isdnmcdu_TA1D &number) const { return get_pfx(text_of(number)); }

    // Asked by the running exchange.
    int get_country_pfx(const char *digits, int count) const;  // digit codes, of which 8 count at most
    bool search(const char *code) const { return codes_.contains(code); }
    void print() const;

  private:
    std::set<std::string, std::less<>> codes_;
};
inline t_countcode_tree country_code;
