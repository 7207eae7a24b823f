// The way between two ATM ports. From both ends it climbs the tree of the boards until the two climbs meet.
#pragma once

#include <array>
#include <cstdint>

#include "datanet/atm/atm_channels.h"

constexpr std::uint8_t unknown_level = 255;

// A port or a board on the way.
struct atm_hop {
    std::int32_t neqt = -1;
    hop_direction direction = towards_root;
    segment_mark kind = segment_plain;
    std::uint8_t level = unknown_level;
};
using s_atm_route = std::array<atm_hop, 26>;

// Fills the route from the root's port to the leaf's and answers its number of hops; -1 when there is no way,
// or none so short. The board or switch in which the route turns stands in it once.
int AtmBuildRoute(int root, int leaf, s_atm_route &route);

// Whether a board of this type joins two of its own ports without the switch of its crystal.
bool AtmLocalSwitchingExpected(int board_type, int crystal);
