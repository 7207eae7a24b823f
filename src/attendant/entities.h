// The entities: departments or companies that share the exchange.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

struct entity_record {
    std::uint8_t Is_Crg;  // 1: calls to it go to stations of its own
};
inline remanent_table<entity_record *> tb_entite;  // null: no such entity
