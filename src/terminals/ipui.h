// The identities by which cordless handsets are known (IPUI), and the set that each of them belongs to.
#pragma once

#include <array>
#include <cstdint>

#include "base/digits.h"

// Its first half byte is its type: 0 type N, 1 type O. One of type O is a national number of up to fifteen
// decimal digits, a half byte each, right-aligned.
struct t_ipui {
    std::array<std::uint8_t, 8> bytes{};

    auto operator<=>(const t_ipui &) const = default;
    int type() const { return bytes[0] >> 4; }
    bool missing() const { return *this == t_ipui{}; }
    bool is_an_ipui_n() const { return type() == 0; }
};

// False when it is not of type O, has no number, or one that is no directory number.
bool ipuio2na(const t_ipui &ipui, BTYRQ_abpqmcdu_TA1D *number);

// Makes the table, with two identities for each handset. False when memory is exhausted.
bool allocate_tab_trad_ipui(int handsets);
void ini_tab_trad_ipui_in_mao();  // none is known

// False when the identity is missing or the table is full. Two sets with the same identity are both entered;
// unless it is of type N, this is reported.
bool insert_ipui_neqt_in_mao(const t_ipui &ipui, int neqt);
void remove_ipui_neqt_in_mao(int neqt);             // all identities of the set
int get_neqt_from_ipui_in_mao(const t_ipui &ipui);  // -1: unknown
