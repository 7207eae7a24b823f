// Equipment numbers that stand for no position: those of sets on the IP network, by their logical number.
#pragma once

#include <array>
#include <cstdint>

#include "base/remanent_table.h"

template <class Table>
constexpr Table without_entries() {
    Table table{};
    for (auto &entry : table) entry = -1;
    return table;
}

using fictive_equipments = bounded_array<std::int32_t, 0, 31902>;
inline auto tab_eqt_fict = without_entries<fictive_equipments>();
// The companion that stands for the analog port of such a set.
inline auto tab_nulog_z_cp = without_entries<bounded_array<std::int16_t, 0, 31902>>();
// IP phones that register by themselves.
inline auto tab_eqt_term_reg = without_entries<bounded_array<std::int32_t, 0, 49>>();
