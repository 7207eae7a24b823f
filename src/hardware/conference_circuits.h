// The circuits that mix the speech of conferences. There are none until a board that has some is loaded.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

struct Circuit {
    std::int32_t neqt;  // equipment number, -1 for a free circuit
};
inline remanent_table<Circuit> pt_tabconfn;
inline remanent_table<bool> pt_ocupconfn;         // taken
inline remanent_table<bool> pt_conf_urg;          // kept for emergency calls
inline remanent_table<std::int32_t> pt_eqtconfn;  // the equipment that took it
