#include "translator/tables/country_codes.h"

#include <algorithm>
#include <cstdio>
#include <iterator>

int t_countcode_tree::get_pfx(const std::string &number) const {
    // The codes in order: the one that the number begins with stands right before it, those that begin with
    // the number right after it.
    const auto next = codes_.upper_bound(number);
    if (next != codes_.begin() && number.starts_with(*std::prev(next)))
        return static_cast<int>(std::prev(next)->size());
    return !number.empty() && next != codes_.end() && next->starts_with(number) ? -1 : 0;
}

bool t_countcode_tree::insert(const char *code) {
    const int known = get_pfx(code);
    if (*code == '\0' || known < 0 || search(code)) return false;
    if (known > 0) codes_.erase(std::string(code, known));
    return codes_.insert(code).second;
}

int t_countcode_tree::get_country_pfx(const char *digits, int count) const {
    std::string number;
    for (int i = 0; i < std::min(count, 8) && digits[i] != digit_end; ++i)
        number += Cvt_Digit_Type_To_Char(digits[i]);
    return get_pfx(number);
}

void t_countcode_tree::print() const {
    for (const std::string &code : codes_) std::printf("%s\n", code.c_str());
}
