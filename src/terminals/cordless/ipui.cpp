/*
 * Keeps which equipment number has which radio identity, and turns an identity of type O into a
 * directory number. Two multimaps hold the same pairs, one sorted by identity for lookup and one
 * by equipment number for removal. Insertion, removal and clearing must change both together.
 */
#include "terminals/cordless/ipui.h"

#include <map>

#include "base/incidents.h"
#include "base/text.h"
#include "check/maxima.h"

namespace {

constexpr int type_o = 1, number_digits = 15;

std::multimap<t_ipui, int> sets;  // equipment number by identity
std::multimap<int, t_ipui> identities;

// Place 1 is the low half of byte 0, place 2 the high half of byte 1, and place 15 the low half of
// byte 7.
int half_byte(const t_ipui &ipui, int place) {  // from 1, after the type
    const int byte = ipui.bytes[place / 2];
    return place % 2 == 0 ? byte >> 4 : byte & 0x0F;
}

// What an incident names an identity by: its directory number, or its last digits as they are written.
std::string name_of(const t_ipui &ipui) {
    BTYRQ_abpqmcdu_TA1D number;
    if (ipuio2na(ipui, &number)) return conv_mcdu_en_char(number);
    std::string digits;
    for (int place = number_digits - 7; place <= number_digits; ++place)
        digits += formatted("%X", half_byte(ipui, place));
    return digits;
}

}  // namespace

bool ipuio2na(const t_ipui &ipui, BTYRQ_abpqmcdu_TA1D *number) {
    if (ipui.type() != type_o) return false;
    int first = 1;
    while (first <= number_digits && half_byte(ipui, first) == 0) ++first;
    // With zeros up to place 11, first is 12 and the length 4. An identity of zeros alone leaves
    // first at 16, hence length 0 and no number.
    const int length = number_digits + 1 - first;
    if (length == 0 || length > static_cast<int>(number->digits.size())) return false;
    *number = {};
    for (int i = 0; i < length; ++i) {
        const int digit = half_byte(ipui, first + i);
        number->digits[i] = static_cast<std::uint8_t>(digit == 0 ? digit_0 : digit);
    }
    return true;
}

void ini_tab_trad_ipui_in_mao() {
    sets.clear();
    identities.clear();
}

bool insert_ipui_neqt_in_mao(const t_ipui &ipui, int neqt) {
    constexpr int identities_of_a_handset = 2;
    if (ipui.missing() || static_cast<int>(sets.size()) >= identities_of_a_handset * currMaxDECT)
        return false;
    const auto [first, last] = sets.equal_range(ipui);
    for (auto known = first; known != last; ++known)
        if (known->second == neqt) return true;
    // A second set with the same identity is reported but still entered; for an IPUI N the report
    // is left out.
    if (first != last && !ipui.is_an_ipui_n()) {
        const std::string name = name_of(ipui);
        sgnalinc(2, incident_duplicate_ipui, t_infos_inc((name + ' ' + name).c_str()));
    }
    sets.emplace_hint(last, ipui, neqt);
    identities.emplace(neqt, ipui);
    return true;
}

void remove_ipui_neqt_in_mao(int neqt) {
    const auto [first, last] = identities.equal_range(neqt);
    for (auto own = first; own != last; ++own) {
        // Several sets may share the identity, so the search steps on to the entry of this one. It
        // has no end test and relies on both maps holding the pair.
        auto entry = sets.lower_bound(own->second);
        while (entry->second != neqt) ++entry;
        sets.erase(entry);
    }
    identities.erase(first, last);
}

int get_neqt_from_ipui_in_mao(const t_ipui &ipui) {
    // When sets share an identity, find may return any one of them.
    const auto known = sets.find(ipui);
    return known == sets.end() ? -1 : known->second;
}
