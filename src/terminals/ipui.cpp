#include "terminals/ipui.h"

#include <bit>
#include <utility>

#include "base/incidents.h"
#include "base/remanent_table.h"
#include "base/text.h"

namespace {

constexpr int type_o = 1, number_digits = 15;

// An entry is found by its identity and by its set: it stands in two hash chains, and the entry with the
// index of a hash has the beginning of that chain. Entry 0 holds no identity, so 0 ends a chain.
struct ipui_entry {
    t_ipui ipui;
    int neqt;
    int next_by_identity, next_by_set;  // the latter also chains the free entries
    int first_by_identity, first_by_set;
};
remanent_table<ipui_entry> tab_trad_ipui;
int first_free;

ipui_entry &chain_head(std::uint64_t key) {
    constexpr std::uint64_t scatter = 0x9E37'79B9'7F4A'7C15;
    if (tab_trad_ipui.highest() < 0) trap();
    const std::uint64_t hash = (key ^ key >> 32) * scatter >> 32;
    return tab_trad_ipui[static_cast<int>(hash % (tab_trad_ipui.highest() + 1))];
}

// The link that leads to the first entry of the identity that `wanted` accepts, or the 0 that ends its chain.
template <class Wanted>
int &link_to(const t_ipui &ipui, Wanted wanted) {
    int *link = &chain_head(std::bit_cast<std::uint64_t>(ipui)).first_by_identity;
    while (*link != 0 && !(tab_trad_ipui[*link].ipui == ipui && wanted(tab_trad_ipui[*link].neqt)))
        link = &tab_trad_ipui[*link].next_by_identity;
    return *link;
}
int &link_to(const t_ipui &ipui, int neqt) {
    return link_to(ipui, [neqt](int set) { return set == neqt; });
}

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
    const int length = number_digits + 1 - first;
    if (length == 0 || length > static_cast<int>(number->digits.size())) return false;
    *number = {};
    for (int i = 0; i < length; ++i) {
        const int digit = half_byte(ipui, first + i);
        number->digits[i] = static_cast<std::uint8_t>(digit == 0 ? digit_0 : digit);
    }
    return true;
}

bool allocate_tab_trad_ipui(int handsets) {
    constexpr int identities_of_a_handset = 2;
    const bool allocated = tab_trad_ipui.allocate(0, identities_of_a_handset * handsets);
    first_free = 0;
    return allocated;
}

void ini_tab_trad_ipui_in_mao() {
    first_free = 0;
    for (int index = tab_trad_ipui.highest(); index >= 0; --index) {
        tab_trad_ipui[index] = {};
        if (index > 0) tab_trad_ipui[index].next_by_set = std::exchange(first_free, index);
    }
}

bool insert_ipui_neqt_in_mao(const t_ipui &ipui, int neqt) {
    if (ipui.missing() || first_free == 0) return false;
    int &link = link_to(ipui, neqt);
    if (link != 0) return true;
    if (!ipui.is_an_ipui_n() && get_neqt_from_ipui_in_mao(ipui) != -1) {
        const std::string name = name_of(ipui);
        sgnalinc(2, incident_duplicate_ipui, t_infos_inc((name + ' ' + name).c_str()));
    }
    link = first_free;
    ipui_entry &entry = tab_trad_ipui[link];
    first_free = entry.next_by_set;
    entry.ipui = ipui;
    entry.neqt = neqt;
    entry.next_by_identity = 0;
    entry.next_by_set = std::exchange(chain_head(neqt).first_by_set, link);
    return true;
}

void remove_ipui_neqt_in_mao(int neqt) {
    for (int *link = &chain_head(neqt).first_by_set; *link != 0;) {
        ipui_entry &entry = tab_trad_ipui[*link];
        if (entry.neqt != neqt) {
            link = &entry.next_by_set;
            continue;
        }
        link_to(entry.ipui, neqt) = entry.next_by_identity;
        const int freed = std::exchange(*link, entry.next_by_set);
        entry.next_by_set = std::exchange(first_free, freed);
    }
}

int get_neqt_from_ipui_in_mao(const t_ipui &ipui) {
    const int index = link_to(ipui, [](int) { return true; });
    return index == 0 ? -1 : tab_trad_ipui[index].neqt;
}
