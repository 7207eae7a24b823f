/*
 * Answers where a gateway board may stand and what may be done with it, from the rules in the
 * table of board types. A board is looked up first by its own placement rules and then as a
 * virtual board that another one brings along. None of this keeps state or looks at the boards
 * actually present. The rough position test at the top works from board kinds and rack types
 * instead of the rules.
 */
#include "hardware/gateways/mg_rules.h"

#include <algorithm>
#include <utility>

#include "hardware/board_types.h"

namespace {

// The first rule by which some board puts such a virtual board into a rack of that role, null for none.
const MgVirtualRule *find_virtual_rule(MGRackRole role, t_cmip_board board, auto fits) {
    // The role is that of the rack which receives the virtual board, not of the rack where the
    // real one stands.
    for (const board_type &real : all_board_types())
        for (const MgVirtualRule &rule : real.brings)
            if (rule.brings(role, board) && fits(rule)) return &rule;
    return nullptr;
}

// Whether one of the boards that belong to such a rack may stand there.
bool has_board_of_the_rack(RackType type, MGRackRole role, int position) {
    for (const board_type &board : all_board_types()) {
        if (!has_trait(board.type, board_trait::of_the_rack)) continue;
        for (const MgRealRule &rule : board.places)
            if (rule.isFor(type, role) && rule.covers(position)) return true;
    }
    return false;
}

}  // namespace

bool isRightPosForMGBoard(t_cmip_board board, RackType type, int position, MGRackRole role) {
    const bool in_gateway = isRackMG(type);
    if (is_WFS_board(board)) return in_gateway && position == 0 && role == mg_main;
    if (board == small_gateway_main_board)
        return in_gateway && position == 0 && (type == gateway_by_itself || role == mg_main);
    if (is_WFT_board(board) || is_WFTCONF_board(board)) {
        // The last position depends on the rack type: 670 at position 4 fails in a long rack,
        // which ends at 3, while a medium one goes up to 5. A gateway by itself accepts these
        // boards at any position.
        const int last =
            value_of(type, {{{short_gateway_rack}, 2}, {{medium_gateway_rack}, 5}, {{long_gateway_rack}, 3}});
        return type == gateway_by_itself || (position >= 1 && position <= last);
    }
    // Only positions 4 to 8 of a long rack are closed to this board: 634 at 4 is refused there and
    // accepted in a medium rack.
    if (board == short_gateway_board)
        return in_gateway && !(type == long_gateway_rack && position >= 4 && position <= 8);
    return in_gateway || !has_trait(board, board_trait::gateway_only);
}

std::span<const MgRealRule> MgBoardRules::real_rules(t_cmip_board board) {
    return type_of_board(ruleBoardType(board)).places;
}

bool MgBoardRules::isRightPosition(RackType type, MGRackRole role, t_cmip_board board, int position) {
    for (const MgRealRule &rule : real_rules(board))
        if (rule.isFor(type, role) && rule.covers(position)) return true;
    // A position outside the board's own rules can still be right for it as a virtual board. In a
    // main rack of type 33 a 632 is right at 9 in this way, although put() refuses it there.
    return find_virtual_rule(role, board, [position](const auto &rule) { return rule.covers(position); }) !=
           nullptr;
}

bool MgBoardRules::isDynamic(RackType type, MGRackRole role, t_cmip_board board) {
    // This type is judged by the rules of peldu3_board.
    if (board == peldu_board) board = peldu3_board;
    for (const MgRealRule &rule : real_rules(board))
        if (rule.isFor(type, role)) return !has_trait(board, board_trait::of_the_rack);
    // For a virtual board the first rule that brings it into such a rack decides. Without one the
    // answer is true.
    const MgVirtualRule *virtual_rule = find_virtual_rule(role, board, [](const auto &) { return true; });
    return virtual_rule == nullptr || virtual_rule->dynamic;
}

bool MgBoardRules::canMove(t_cmip_board board) { return is_movable_in_gateway(board); }

bool MgBoardRules::canChangeType(t_cmip_board from, t_cmip_board to) {
    // The pairs are read as from and to: 632 may become 633 but not the reverse. Only 631 with
    // 669, 630 with 668 and 666 with 670 are listed both ways, and a type paired with itself is
    // not listed.
    constexpr std::pair<t_cmip_board, t_cmip_board> changes[] = {
        {632, 633}, {632, 634}, {633, 634}, {635, 636}, {635, 637}, {636, 637}, {635, 672}, {637, 674},
        {636, 673}, {672, 673}, {673, 674}, {672, 674}, {641, 642}, {641, 643}, {642, 643}, {638, 639},
        {638, 640}, {639, 640}, {654, 652}, {654, 653}, {651, 649}, {651, 650}, {657, 658}, {659, 660},
        {631, 669}, {630, 668}, {666, 670}, {669, 631}, {668, 630}, {670, 666}};
    return std::ranges::count(changes, std::pair(from, to)) != 0;
}

bool MgBoardRules::isOperationAllowed(RackType type, MGRackRole role, int position, int operation) {
    constexpr int allowed_on_every_board = 5;  // also on one that belongs to the rack
    // Passing this test is not enough: operation 5 too is refused from first_virtual_position on.
    if (has_board_of_the_rack(type, role, position) && operation != allowed_on_every_board) return false;
    return position < first_virtual_position;
}
