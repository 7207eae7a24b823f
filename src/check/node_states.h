// What the running exchange knows of the other nodes of its network. No table fills it.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

// Two states mean that a node is in service; some features take only the first for it.
constexpr std::uint8_t node_in_service = 1, node_in_service_too = 6;
inline bounded_array<std::uint8_t, 0, 99> state_node;

inline bool is_node_in_service(int node) {
    return state_node.contains(node) &&
           (state_node[node] == node_in_service || state_node[node] == node_in_service_too);
}
