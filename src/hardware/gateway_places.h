// Where a board may stand in a media gateway, and which virtual boards it brings along: positions without a
// board that stand for a part of it. The table of the boards says it of each type.
#pragma once

#include <cstdint>

#include "hardware/rack_types.h"

// Racks are chosen by two sets of bits: rackTypeBit(type) and roleBit(role).
constexpr std::uint32_t rackTypeBit(RackType type) { return 1u << ((type - 30u) % 32u); }
constexpr std::uint32_t roleBit(MGRackRole role) { return 1u << (role % 32u); }

// Positions in some racks that take a board.
struct MgRealRule {
    std::uint32_t rackTypes, rackRoles;
    int firstPosition, lastPosition;
    int maxBoards;  // of the type in one rack
    int lastPositionRestricted = lastPosition;

    bool isFor(RackType type, MGRackRole role) const {
        return (rackTypes & rackTypeBit(type)) != 0 && (rackRoles & roleBit(role)) != 0;
    }
    bool covers(int position) const { return firstPosition <= position && position <= lastPosition; }
};

// A virtual board that comes with a real one.
struct MgVirtualRule {
    static constexpr int any_position = -1;

    std::uint32_t rackRoles;  // of the real board's rack
    int realPosition;
    t_cmip_board virtualBoard;
    MGRackRole targetRole;  // whose rack gets it; 0: the real board's
    bool dynamic;           // it comes and goes with a board of the user's
    int firstPosition, lastPosition;

    // Whether it may put a virtual board into a rack of that role.
    bool brings(MGRackRole role, t_cmip_board board) const {
        const bool there = targetRole == 0 ? (rackRoles & roleBit(role)) != 0 : targetRole == role;
        return there && virtualBoard == board;
    }
    bool covers(int position) const { return firstPosition <= position && position <= lastPosition; }
};
