// Equipment numbers that stand for no position: those of sets on the IP network, by their logical number.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

inline auto tab_eqt_fict = all_entries<bounded_array<std::int32_t, 0, 31902>>(-1);
// The companion that stands for the analog port of such a set.
inline auto tab_nulog_z_cp = all_entries<bounded_array<std::int16_t, 0, 31902>>(-1);
// IP phones that register by themselves.
inline auto tab_eqt_term_reg = all_entries<bounded_array<std::int32_t, 0, 49>>(-1);

// Whether a row of ADRFICT has given the number to a set, console or phone, which may be yet to be loaded.
bool is_promised(int neqt);

// Step: reads ADRFICT and fills tab_eqt_fict, tab_nulog_z_cp and tab_eqt_term_reg, creating the fictive
// couplers that the rows name. Writes the rows of the IP boards that the hybrid crystal lacks. Needs the
// racks and the boards.
void ini_adrfict();
