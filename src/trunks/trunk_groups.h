// Trunk groups by their number, the links of the private network among them.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

struct donfais {
    std::uint8_t node;  // that it belongs to
};
inline bounded_array<donfais *, 0, 2099> faisceaux;  // null: no such group
