// Processing groups: those who answer distributed calls.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

struct typ_pg {
    std::uint8_t kind;  // 0, 4, 5, 7 agents; 1 rerouting; 2 forwarding; 3 voice guide; 6 remote
    bool man_closed;    // closed by hand
};
inline bounded_array<typ_pg *, 0, 149> pt_tab_pg;  // null: no such group
