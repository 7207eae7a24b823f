// What call handling keeps of a range of auxiliary circuits of a board. A new table has all of them idle.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

struct auxiliary_table {
    struct entry {
        std::int32_t neqt = -1;  // that the circuit works for
        std::uint8_t state = 0;
        std::int16_t second_terminal = -1;  // of a circuit that has two
    };
    bounded_array<entry, 0, 30> circuits{};
};

// Gives the first `count` circuits their second terminals, from `first` on.
inline void number_aux_tab(auxiliary_table &table, int count, int first) {
    for (int i = 0; i < count; ++i) table.circuits[i].second_terminal = static_cast<std::int16_t>(first + i);
}
