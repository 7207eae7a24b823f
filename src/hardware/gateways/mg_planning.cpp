// The rules of a media gateway applied to a view of its positions.
#include <algorithm>

#include "hardware/gateways/mg_rules.h"
#include "hardware/gateways/mg_view.h"

namespace {

// The codes that a refusal leaves in errorCode, or in the error argument of UpdateMGRackType.
enum refusal {
    wrong_position = 82,
    position_taken = 83,
    no_rule = 1137,
    no_gateway_type = 2703,
    no_rack_role = 2706,
    unknown_board = 2707,
    too_many_boards = 2708,
    no_free_position = 2709,
    board_in_the_way = 2714,
};

// The virtual rules of a real board, with the rack in which each puts its board.
void for_each_virtual(MgView &view, MgRackView &rack, t_cmip_board board, int position, const auto &visit) {
    for (const MgVirtualRule &rule : type_of_board(board).brings) {
        // A rule applies when its mask holds the role of the real board's rack and its real
        // position is either any_position or the one given.
        if ((rule.rackRoles & roleBit(rack.rackRole)) == 0 ||
            (rule.realPosition != MgBoardRules::any_position && rule.realPosition != position))
            continue;
        // Target role 0 means the rack of the real board itself. Another role may name a rack that
        // this gateway lacks; the visit then gets null and must cope with it.
        MgRackView *target = rule.targetRole == 0 ? &rack : view.rack_of(rule.targetRole);
        if (!visit(rule, target)) return;
    }
}

// Visits the boards that belong to a rack, each with its rule, until one visit answers false. A main board
// comes before the others, which have lower types.
bool for_each_default(const MgRackView &rack, const auto &visit) {
    const std::span<const board_type> types = all_board_types();
    for (auto board = types.rbegin(); board != types.rend(); ++board) {
        if (!has_trait(board->type, board_trait::of_the_rack)) continue;
        // Each matching rule is visited, not just the first as in put(), so a board type with two
        // matching rules is handled twice.
        for (const MgRealRule &rule : board->places)
            if (rule.isFor(rack.rackType, rack.rackRole) && !visit(rule, board->type)) return false;
    }
    return true;
}

bool similar_boards(t_cmip_board one, t_cmip_board other) { return is_WFS_board(one) && is_WFS_board(other); }

}  // namespace

// The rules are tried in turn until one covers the position. Without useFullRange the range ends
// at lastPositionRestricted: under a rule 5..8 (7), position 8 passes with the full range and is
// refused without it.
bool MgBoardRules::isRightPosition(const MgRackView &rack, t_cmip_board board, int position,
                                   bool useFullRange) {
    for (const MgRealRule &rule : real_rules(board))
        if (rule.isFor(rack.rackType, rack.rackRole) && rule.covers(position) &&
            (useFullRange || position <= rule.lastPositionRestricted))
            return true;
    return refuse(type_of_board(board).places.empty() ? unknown_board : wrong_position);
}

bool MgBoardRules::put(int rackId, t_cmip_board board, int position) {
    MgRackView *rack = view.rack(rackId);
    const std::span<const MgRealRule> rules = real_rules(board);
    // The null check sits inside the search: an unknown rack matches no rule and ends in no_rule,
    // so the lines below may dereference rack.
    const auto rule = std::ranges::find_if(rules, [&](const MgRealRule &rule) {
        return rack != nullptr && rule.isFor(rack->rackType, rack->rackRole);
    });
    if (rule == rules.end()) return refuse(no_rule);
    if (rack->nbBoards(board) >= rule->maxBoards) return refuse(too_many_boards);
    // The order decides the code: a position outside the rules gives wrong_position even when it
    // is occupied as well. The last test keeps boards that belong to the rack from being put at a
    // chosen position, even a free and fitting one; they come through putDefault.
    if (position != any_position) {
        if (!isRightPosition(*rack, board, position, true)) return refuse(wrong_position);
        if (rack->positions[position].state != MgPosition::is_free) return refuse(position_taken);
        if (has_trait(board, board_trait::of_the_rack)) return refuse(wrong_position);
    }
    // The whole view is saved, not just this rack, because virtual boards may go into another one.
    // The racks lie inside the view, so the rack pointer stays good when the copy is assigned
    // back, and errorCode lies outside it and survives.
    const MgView before = view;
    if (putRealBoard(*rule, *rack, board, position)) return true;
    view = before;
    return false;
}

bool MgBoardRules::putRealBoard(const MgRealRule &rule, MgRackView &rack, t_cmip_board board, int position) {
    // putDefault comes here without the checks of put(), so the limit has to be tested here too.
    if (position == any_position && rack.nbBoards(ruleBoardType(board)) >= rule.maxBoards)
        return refuse(too_many_boards);
    const int first = position == any_position ? rule.firstPosition : position;
    const int last = position == any_position ? rule.lastPosition : position;
    // The first free position settles the matter: if the virtual boards then find no room, no
    // further position is tried. The caller has to restore the view after a failure.
    for (position = first; position <= last; ++position)
        if (rack.setPosition(board, position)) return putVirtuals(rack, board, position);
    return refuse(no_free_position);
}

// The real board is then associated with the last of its virtual ones.
bool MgBoardRules::putVirtuals(MgRackView &rack, t_cmip_board board, int position) {
    // Starts as true so that a board without virtual rules succeeds.
    bool placed = true;
    for_each_virtual(view, rack, board, position, [&](const MgVirtualRule &rule, MgRackView *target) {
        // The virtual board takes the first free position of its range and is linked back to the
        // real one as it is placed. setAssociated then links the real board forward, each rule
        // overwriting the link of the one before: 649 at position 3 with virtual boards at 9, 10
        // and 11 ends up linked to 11.
        int free = rule.firstPosition;
        while (free <= rule.lastPosition && target != nullptr &&
               !target->setPosition(rule.virtualBoard, free, position, rack.rackId))
            ++free;
        placed = target != nullptr && free <= rule.lastPosition;
        if (placed) rack.setAssociated(position, free, target->rackId);
        return placed;
    });
    return placed || refuse(no_free_position);
}

bool MgBoardRules::putDefault(int rackId) {
    MgRackView *rack = view.rack(rackId);
    if (rack == nullptr) return true;
    // Either the full set of the rack's boards is placed or the view goes back to this copy.
    const MgView before = view;
    const bool placed = for_each_default(*rack, [&](const MgRealRule &rule, t_cmip_board board) {
        return putRealBoard(rule, *rack, board, any_position);
    });
    if (!placed) view = before;
    return placed;
}

void MgBoardRules::deleteDefault(int rackId) {
    MgRackView *rack = view.rack(rackId);
    if (rack == nullptr) return;
    for_each_default(*rack, [&](const MgRealRule &rule, t_cmip_board board) {
        deleteRealBoard(rule, *rack, board);
        return true;
    });
}

// A main board also goes when another WFS type stands in its place. The virtual boards are looked
// for at each position of the range, whether or not the real board was found there, so that rules
// tied to one real position get their turn.
void MgBoardRules::deleteRealBoard(const MgRealRule &rule, MgRackView &rack, t_cmip_board board) {
    for (int position = rule.firstPosition; position <= rule.lastPosition; ++position) {
        const t_cmip_board there = rack.positions[position].board;
        if (there == board || similar_boards(there, board)) rack.deletePosition(position);
        deleteVirtuals(rack, board, position);
    }
}

void MgBoardRules::deleteVirtuals(MgRackView &rack, t_cmip_board board, int position) {
    for_each_virtual(view, rack, board, position, [](const MgVirtualRule &rule, MgRackView *target) {
        for (int place = rule.firstPosition; target != nullptr && place <= rule.lastPosition; ++place)
            if (target->positions[place].board == rule.virtualBoard) target->deletePosition(place);
        return true;
    });
}

bool MgBoardRules::isThereDynamicBoard(int rackId) {
    const MgRackView *rack = view.rack(rackId);
    return rack != nullptr && std::ranges::any_of(rack->positions, [rack](const MgPosition &position) {
               // Boards that are merely planned do not count, nor do those already marked for
               // deletion.
               return position.state == MgPosition::used &&
                      isDynamic(rack->rackType, rack->rackRole, position.board);
           });
}

bool MgBoardRules::isRackTypeAllowedToChange(int rackId) {
    const MgRackView *rack = view.rack(rackId);
    if (rack == nullptr || !isRackMG(rack->rackType)) return refuse(no_gateway_type);
    // The boards that stand are tested against the rack type held in the view, which is how
    // UpdateMGRackType asks about a type not yet in force. Virtual boards pass if some virtual
    // rule covers their position.
    for (int position = rack->positions.lowest(); position <= rack->positions.highest(); ++position)
        if (rack->positions[position].state == MgPosition::used &&
            !isRightPosition(rack->rackType, rack->rackRole, rack->positions[position].board, position))
            return refuse(board_in_the_way);
    return true;
}

// Decides on the change without writing it to rack_table. The caller's view is filled anew on the
// way, and error is set only on refusal.
bool MgBoardRules::UpdateMGRackType(MgView &view, RackType newType, int rackId, int &error) {
    const MGRackRole role = rack_table[rackId].mg_rack_role;
    if (role != mg_main && !isRackMGSecondary(role)) {
        error = no_rack_role;
        return false;
    }
    int racks[3];
    if (getMGRacks(rackId, racks) == 0 || !rack_table.contains(racks[0])) {
        error = no_gateway_type;
        return false;
    }
    const int second = getMGExpansion(racks, mg_first_expansion);
    const int third = getMGExpansion(racks, mg_second_expansion);
    // Only the rack in question gets the new type; the others keep theirs, and -1 stands for an
    // absent expansion rack.
    const auto type_of = [&](int rack) -> RackType {
        if (rack == -1) return no_rack_type;
        return rack == rackId ? newType : rack_table[rack].rack_type;
    };
    view.init(racks[0], type_of(racks[0]), second, type_of(second), third, type_of(third));
    MgBoardRules rules(view);
    if (rules.isRackTypeAllowedToChange(rackId)) return true;
    error = rules.errorCode;
    return false;
}
