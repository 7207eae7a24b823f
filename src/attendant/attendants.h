// The attendants' consoles by their number.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

struct att_console {
    std::int32_t neqt;  // equipment number
};
inline bounded_array<att_console *, 0, 249> tabopc;  // null: no such console
