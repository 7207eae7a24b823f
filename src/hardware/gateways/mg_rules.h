// Where the boards of a media gateway may stand. A media gateway is a group of one to three racks behind one
// main rack. Its boards sit only where a rule of theirs admits them, in limited numbers, and some of them
// bring virtual boards along. The rules stand in the table of the boards.
#pragma once

#include <cstdint>
#include <span>

#include "hardware/board_types.h"
#include "hardware/virtual_couplers.h"

class MgView;
struct MgRackView;

class MgBoardRules {
  public:
    // In the order in which they are tried: the first that matches counts. The kinds of ZVQ boards share the
    // rules of one.
    static std::span<const MgRealRule> real_rules(t_cmip_board board);
    static t_cmip_board ruleBoardType(t_cmip_board board) {
        return is_ZVQ_board(board) ? generic_ZVQ_board : board;
    }

    static bool isRightPosition(RackType type, MGRackRole role, t_cmip_board board, int position);

    // Asked by the running exchange.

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

    static constexpr int any_position = MgVirtualRule::any_position;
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

// Asked by the running exchange.

// A rough test of a position that does without the rules; a board that it does not know may stand anywhere.
bool isRightPosForMGBoard(t_cmip_board board, RackType type, int position, MGRackRole role);
