// Where the boards of a media gateway may stand. A media gateway is a group of one to three racks behind one
// main rack. Its boards sit only where a rule admits them, in limited numbers, and some of them bring virtual
// boards along: positions without a board that stand for a part of it.
#pragma once

#include <cstdint>
#include <span>

#include "hardware/rack_types.h"
#include "hardware/virtual_couplers.h"

class MgView;
struct MgRackView;

// Racks are chosen by two sets of bits: rackTypeBit(type) and roleBit(role).
constexpr std::uint32_t rackTypeBit(RackType type) { return 1u << ((type - 30u) % 32u); }
constexpr std::uint32_t roleBit(MGRackRole role) { return 1u << (role % 32u); }

// A board that may stand in these racks.
struct MgRealRule {
    std::uint32_t rackTypes, rackRoles;
    t_cmip_board board;
    bool hasVirtuals;  // brings virtual boards along
    bool dynamic;      // the user adds and removes it; otherwise it belongs to the rack
    int firstPosition, lastPosition;
    int maxBoards;  // of this type in one rack
    int lastPositionRestricted;

    bool isFor(RackType type, MGRackRole role) const {
        return (rackTypes & rackTypeBit(type)) != 0 && (rackRoles & roleBit(role)) != 0;
    }
    // The kinds of ZVQ boards share the rules of one.
    bool isFor(RackType type, MGRackRole role, t_cmip_board wanted) const {
        return isFor(type, role) && board == (is_ZVQ_board(wanted) ? generic_ZVQ_board : wanted);
    }
    bool covers(int position) const { return firstPosition <= position && position <= lastPosition; }
};

// A virtual board that comes with a real one.
struct MgVirtualRule {
    std::uint32_t rackRoles;  // of the real board's rack
    t_cmip_board realBoard;
    int realPosition;  // -1: any
    t_cmip_board virtualBoard;
    MGRackRole targetRole;  // whose rack gets it; 0: the real board's
    bool dynamic;
    int firstPosition, lastPosition;

    // Whether it may put a virtual board into a rack of that role.
    bool brings(MGRackRole role, t_cmip_board board) const {
        const bool there = targetRole == 0 ? (rackRoles & roleBit(role)) != 0 : targetRole == role;
        return there && virtualBoard == board;
    }
    bool covers(int position) const { return firstPosition <= position && position <= lastPosition; }
};

// A rough test of a position that does without the rules; a board that it does not know may stand anywhere.
bool isRightPosForMGBoard(t_cmip_board board, RackType type, int position, MGRackRole role);

class MgBoardRules {
  public:
    // In the order in which they are tried: the first that matches counts.
    static const std::span<const MgRealRule> real_rules;
    static const std::span<const MgVirtualRule> virtual_rules;

    static bool isRightPosition(RackType type, MGRackRole role, t_cmip_board board, int position);
    // Whether the user may remove it. A board without a rule is his own.
    static bool isDynamic(RackType type, MGRackRole role, t_cmip_board board);
    static bool canMove(t_cmip_board board);
    static bool canChangeType(t_cmip_board from, t_cmip_board to);
    // Whether the management may carry out an operation of that code at the position.
    static bool isOperationAllowed(RackType type, MGRackRole role, int position, int operation);

    // Planning on a view of the gateway, whose racks are named by their number. What is refused leaves the
    // view as it was, and its code in errorCode.
    explicit MgBoardRules(MgView &view) : view(view) {}
    bool put(int rack, t_cmip_board board, int position = any_position);  // with its virtual boards
    bool putDefault(int rack);  // the boards that belong to the rack
    void deleteDefault(int rack);
    // All boards of the type in the rule's range go, and all virtual boards of the types that it brings
    // along, whichever board they belong to.
    void deleteRealBoard(const MgRealRule &rule, MgRackView &rack, t_cmip_board board);
    bool isRightPosition(const MgRackView &rack, t_cmip_board board, int position, bool useFullRange);
    bool isThereDynamicBoard(int rack);
    bool isRackTypeAllowedToChange(int rack);  // to the type that the view gives it
    static bool UpdateMGRackType(MgView &view, RackType newType, int rack, int &error);

    static constexpr int any_position = -1;
    MgView &view;
    int errorCode = -1;

  private:
    bool refuse(int code) {
        errorCode = code;
        return false;
    }
    bool putRealBoard(const MgRealRule &rule, MgRackView &rack, t_cmip_board board, int position);
    bool putVirtuals(MgRackView &rack, t_cmip_board board, int position);
    void deleteVirtuals(MgRackView &rack, t_cmip_board board, int position);
};
