// The numbers of networked call distribution, of this node and of others.
#pragma once

#include <cstdint>

#include "base/digits.h"
#include "base/remanent_table.h"

struct ccdn_entry {
    BTYRQ_abpqmcdu_TA1D numan;  // directory number
    std::int16_t node;          // that owns the entry
};
inline bounded_array<ccdn_entry *, 0, 1499> pt_tab_ccdn;  // null: no such entry

// The first entry with this number, -1 when there is none.
int ACD_CCDnGetLogNum(const char *number, std::int16_t *node = nullptr);
