// The rules of a media gateway applied to a view of its positions.
#include <algorithm>

#include "hardware/gateways/mg_rules.h"
#include "hardware/gateways/mg_view.h"

namespace {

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
    for (const MgVirtualRule &rule : MgBoardRules::virtual_rules) {
        if ((rule.rackRoles & roleBit(rack.rackRole)) == 0 || rule.realBoard != board ||
            (rule.realPosition != MgBoardRules::any_position && rule.realPosition != position))
            continue;
        MgRackView *target = rule.targetRole == 0 ? &rack : view.rack_of(rule.targetRole);
        if (!visit(rule, target)) return;
    }
}

bool similar_boards(t_cmip_board one, t_cmip_board other) { return is_WFS_board(one) && is_WFS_board(other); }

}  // namespace

bool MgBoardRules::isRightPosition(const MgRackView &rack, t_cmip_board board, int position,
                                   bool useFullRange) {
    for (const MgRealRule &rule : real_rules)
        if (rule.isFor(rack.rackType, rack.rackRole, board) && rule.covers(position) &&
            (useFullRange || position <= rule.lastPositionRestricted))
            return true;
    return refuse(std::ranges::count(real_rules, board, &MgRealRule::board) != 0 ? wrong_position
                                                                                 : unknown_board);
}

bool MgBoardRules::put(int rackId, t_cmip_board board, int position) {
    MgRackView *rack = view.rack(rackId);
    const auto rule = std::ranges::find_if(real_rules, [&](const MgRealRule &rule) {
        return rack != nullptr && rule.isFor(rack->rackType, rack->rackRole, board);
    });
    if (rule == real_rules.end()) return refuse(no_rule);
    if (rack->nbBoards(board) >= rule->maxBoards) return refuse(too_many_boards);
    if (position != any_position) {
        if (!isRightPosition(*rack, board, position, true)) return refuse(wrong_position);
        if (rack->positions[position].state != MgPosition::is_free) return refuse(position_taken);
        if (!rule->dynamic) return refuse(wrong_position);
    }
    const MgView before = view;
    if (putRealBoard(*rule, *rack, board, position)) return true;
    view = before;
    return false;
}

bool MgBoardRules::putRealBoard(const MgRealRule &rule, MgRackView &rack, t_cmip_board board, int position) {
    if (position == any_position && rack.nbBoards(rule.board) >= rule.maxBoards)
        return refuse(too_many_boards);
    const int first = position == any_position ? rule.firstPosition : position;
    const int last = position == any_position ? rule.lastPosition : position;
    for (position = first; position <= last; ++position)
        if (rack.setPosition(board, position)) return !rule.hasVirtuals || putVirtuals(rack, board, position);
    return refuse(no_free_position);
}

// The real board is then associated with the last of its virtual ones.
bool MgBoardRules::putVirtuals(MgRackView &rack, t_cmip_board board, int position) {
    bool placed = true;
    for_each_virtual(view, rack, board, position, [&](const MgVirtualRule &rule, MgRackView *target) {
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
    const MgView before = view;
    for (const MgRealRule &rule : real_rules)
        if (!rule.dynamic && rule.isFor(rack->rackType, rack->rackRole) &&
            !putRealBoard(rule, *rack, rule.board, any_position)) {
            view = before;
            return false;
        }
    return true;
}

void MgBoardRules::deleteDefault(int rackId) {
    MgRackView *rack = view.rack(rackId);
    if (rack == nullptr) return;
    for (const MgRealRule &rule : real_rules)
        if (!rule.dynamic && rule.isFor(rack->rackType, rack->rackRole))
            deleteRealBoard(rule, *rack, rule.board);
}

void MgBoardRules::deleteRealBoard(const MgRealRule &rule, MgRackView &rack, t_cmip_board board) {
    for (int position = rule.firstPosition; position <= rule.lastPosition; ++position) {
        const t_cmip_board there = rack.positions[position].board;
        if (there == board || similar_boards(there, board)) rack.deletePosition(position);
        if (rule.hasVirtuals) deleteVirtuals(rack, board, position);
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
               return position.state == MgPosition::used &&
                      isDynamic(rack->rackType, rack->rackRole, position.board);
           });
}

bool MgBoardRules::isRackTypeAllowedToChange(int rackId) {
    const MgRackView *rack = view.rack(rackId);
    if (rack == nullptr || !isRackMG(rack->rackType)) return refuse(no_gateway_type);
    for (int position = rack->positions.lowest(); position <= rack->positions.highest(); ++position)
        if (rack->positions[position].state == MgPosition::used &&
            !isRightPosition(rack->rackType, rack->rackRole, rack->positions[position].board, position))
            return refuse(board_in_the_way);
    return true;
}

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
