// How many conference circuits each node of the network has to offer.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"
#include "check/dimensions.h"

class CircuitLocalization {
  public:
    // Asked by the running exchange.
    void update(int node, int circuits) { circuits_[node] = static_cast<std::int16_t>(circuits); }
    int get_nb_circuit(int node) const { return circuits_[node]; }

    // The other node in service that has most, of equal ones the first. -1 when none has any, or when
    // circuits of other nodes may not be taken.
    int get_node() const;

  private:
    bounded_array<std::int16_t, 0, last_node> circuits_{};
};
inline CircuitLocalization *circuit_localization;  // null until a step has made it
