#include "hardware/gateways/mg_rules.h"

#include <algorithm>
#include <array>
#include <utility>

#include "hardware/board_types.h"

namespace {

constexpr std::uint32_t rack31 = rackTypeBit(short_gateway_rack), rack32 = rackTypeBit(medium_gateway_rack),
                        rack33 = rackTypeBit(long_gateway_rack), rack36 = rackTypeBit(gateway_by_itself),
                        rack31_33 = rack31 | rack32 | rack33;
constexpr std::uint32_t main_rack = roleBit(mg_main), first_expansion = roleBit(mg_first_expansion),
                        second_expansion = roleBit(mg_second_expansion),
                        expansion = first_expansion | second_expansion, any_rack = main_rack | expansion;

// A range of positions in some racks, and how many boards it takes.
struct room {
    std::uint32_t rack_types, roles;
    int first, last, boards;
    int restricted = last;
};

constexpr room main_slot[] = {{rack31_33, main_rack, 0, 0, 1}};
constexpr room own_slot[] = {{rack36, any_rack, 0, 0, 1}};
constexpr room expansion_slot[] = {{rack31_33 | rack36, expansion, 0, 0, 1}};
constexpr room link_slots[] = {{rack31_33, expansion, 26, 26, 2}, {rack31_33, expansion, 27, 27, 2}};
constexpr room analog_gateway[] = {{rack31, main_rack, 1, 2, 1}, {rack31, expansion, 1, 2, 2},
                                   {rack32, main_rack, 1, 5, 2}, {rack32, expansion, 1, 5, 3},
                                   {rack33, main_rack, 1, 4, 2}, {rack33, expansion, 1, 4, 3}};
constexpr room conference_gateway[] = {
    {rack31, any_rack, 1, 2, 1}, {rack32, any_rack, 1, 5, 2}, {rack33, any_rack, 1, 4, 2}};
constexpr room low_half[] = {
    {rack31, any_rack, 1, 2, 2}, {rack32, any_rack, 1, 5, 5}, {rack33, any_rack, 1, 4, 4}};
constexpr room access_board[] = {
    {rack31, any_rack, 1, 2, 2}, {rack32, any_rack, 1, 5, 5}, {rack33 | rack36, any_rack, 1, 8, 7, 7}};
constexpr room trunk_board[] = {{rack31, any_rack, 1, 2, 2},  {rack32, any_rack, 1, 5, 5},
                                {rack33, main_rack, 1, 1, 4}, {rack33, main_rack, 5, 8, 4, 7},
                                {rack33, expansion, 1, 1, 5}, {rack33, expansion, 5, 8, 5},
                                {rack36, any_rack, 2, 7, 6}};
constexpr room mixed_board[] = {
    {rack31, any_rack, 1, 2, 2}, {rack32, any_rack, 1, 5, 3}, {rack33 | rack36, any_rack, 1, 4, 3}};
constexpr room one_a_rack[] = {
    {rack31, any_rack, 1, 2, 1}, {rack32, any_rack, 1, 5, 1}, {rack33, any_rack, 1, 8, 1}};
constexpr room whole_rack[] = {
    {rack31, any_rack, 1, 2, 2}, {rack32, any_rack, 1, 5, 5}, {rack33, any_rack, 1, 8, 8}};
constexpr room radio_board[] = {{rack31, any_rack, 1, 2, 1},
                                {rack32, any_rack, 1, 5, 3},
                                {rack33, main_rack, 1, 8, 3, 7},
                                {rack33, expansion, 1, 8, 3},
                                {rack36, any_rack, 1, 7, 7}};
constexpr room voice_mail_slot[] = {{rack31, main_rack, 1, 1, 1}};

// Most boards fit anywhere. Some are unknown to the smallest rack, most to the rack that is a gateway alone.
constexpr room anywhere[] = {{rack31, any_rack, 1, 2, 2},
                             {rack32, any_rack, 1, 5, 5},
                             {rack33, main_rack, 1, 8, 7, 7},
                             {rack33, expansion, 1, 8, 8},
                             {rack36, any_rack, 1, 7, 7}};
constexpr std::span<const room> every_rack = anywhere, but_36 = every_rack.first(4),
                                but_31 = every_rack.subspan(1), only_32_33 = every_rack.subspan(1, 3);

struct placement {
    t_cmip_board board;
    std::span<const room> rooms;
    bool has_virtuals = false;
    bool dynamic = true;
};
constexpr bool with_virtuals = true, of_the_rack = false;
constexpr placement placements[] = {
    // clang-format off
    {668, main_slot, with_virtuals, of_the_rack},
    {630, main_slot, with_virtuals},
    {631, analog_gateway, with_virtuals},
    {669, analog_gateway, with_virtuals},
    {667, own_slot, with_virtuals, of_the_rack},
    {666, conference_gateway, with_virtuals},
    {670, conference_gateway, with_virtuals},
    {645, expansion_slot, false, of_the_rack},
    {41, link_slots, with_virtuals, of_the_rack},
    {632, but_36}, {633, but_36}, {634, low_half},
    {635, but_36}, {672, but_36}, {636, but_36}, {673, but_36}, {637, but_36}, {674, but_36},
    {638, access_board}, {639, access_board}, {640, access_board},
    {641, every_rack}, {642, every_rack}, {643, trunk_board},
    {646, every_rack}, {647, but_36}, {662, but_36}, {663, but_36},
    {644, mixed_board, with_virtuals},
    {655, one_a_rack}, {671, one_a_rack}, {656, whole_rack},
    {657, only_32_33}, {658, only_32_33}, {661, radio_board}, {659, but_31}, {660, but_31},
    {648, voice_mail_slot}, {664, but_36}, {665, but_36},
    // clang-format on
};

constexpr auto real_rule_table = [] {
    constexpr std::size_t size = [] {
        std::size_t count = 0;
        for (const placement &placement : placements) count += placement.rooms.size();
        return count;
    }();
    std::array<MgRealRule, size> rules{};
    auto rule = rules.begin();
    for (const placement &placement : placements)
        for (const room &room : placement.rooms)
            *rule++ = {room.rack_types,   room.roles, placement.board, placement.has_virtuals,
                       placement.dynamic, room.first, room.last,       room.boards,
                       room.restricted};
    return rules;
}();

constexpr int any_position = MgBoardRules::any_position;
constexpr MgVirtualRule companions[] = {
    {main_rack, 630, any_position, 645, 0, false, 27, 27},
    {main_rack, 668, any_position, 645, 0, false, 27, 27},
    {main_rack, 631, any_position, 645, 0, true, 9, 22},
    {expansion, 631, any_position, 645, 0, true, 9, 25},
    {main_rack, 669, any_position, 645, 0, true, 9, 22},
    {expansion, 669, any_position, 645, 0, true, 9, 25},
    {main_rack, 666, any_position, 645, 0, true, 9, 22},
    {expansion, 666, any_position, 645, 0, true, 9, 25},
    {main_rack, 670, any_position, 645, 0, true, 9, 22},
    {expansion, 670, any_position, 645, 0, true, 9, 25},
    {any_rack, 667, any_position, 645, 0, true, 27, 27},
    // The near end of the links to the expansion racks.
    {first_expansion, 41, 26, 40, mg_main, false, 23, 23},
    {first_expansion, 41, 27, 40, mg_main, false, 24, 24},
    {second_expansion, 41, 26, 40, mg_main, false, 25, 25},
    {second_expansion, 41, 27, 40, mg_main, false, 26, 26},
};

// The companions, and those of the ZVQ boards: one for each kind of terminal that the board carries.
constexpr auto virtual_rule_table = [] {
    constexpr std::size_t size = [] {
        std::size_t count = std::size(companions);
        for (const ZVQ_board &zvq : ZVQ_boards)
            for (t_cmip_board board : zvq.virtual_boards)
                if (board != 0) count += 2;
        return count;
    }();
    std::array<MgVirtualRule, size> rules{};
    auto rule = std::copy(std::begin(companions), std::end(companions), rules.begin());
    for (const ZVQ_board &zvq : ZVQ_boards)
        for (t_cmip_board board : zvq.virtual_boards) {
            if (board == 0) continue;
            *rule++ = {main_rack, zvq.board, any_position, board, 0, true, 9, 22};
            *rule++ = {expansion, zvq.board, any_position, board, 0, true, 9, 25};
        }
    return rules;
}();

// Boards of which isRightPosForMGBoard asks nothing else.
bool needs_gateway_rack(t_cmip_board board) {
    return is_one_of(board, {632, 633, 635, 636, 637, 638, 639, 640, 646, 664, 672, 673, 674});
}

}  // namespace

constinit const std::span<const MgRealRule> MgBoardRules::real_rules = real_rule_table;
constinit const std::span<const MgVirtualRule> MgBoardRules::virtual_rules = virtual_rule_table;

bool isRightPosForMGBoard(t_cmip_board board, RackType type, int position, MGRackRole role) {
    const bool in_gateway = isRackMG(type);
    if (is_WFS_board(board)) return in_gateway && position == 0 && role == mg_main;
    if (board == small_gateway_main_board)
        return in_gateway && position == 0 && (type == gateway_by_itself || role == mg_main);
    if (is_WFT_board(board) || is_WFTCONF_board(board)) {
        const int last =
            value_of(type, {{{short_gateway_rack}, 2}, {{medium_gateway_rack}, 5}, {{long_gateway_rack}, 3}});
        return type == gateway_by_itself || (position >= 1 && position <= last);
    }
    if (board == short_gateway_board)
        return in_gateway && !(type == long_gateway_rack && position >= 4 && position <= 8);
    return in_gateway || !needs_gateway_rack(board);
}

bool MgBoardRules::isRightPosition(RackType type, MGRackRole role, t_cmip_board board, int position) {
    for (const MgRealRule &rule : real_rules)
        if (rule.isFor(type, role, board) && rule.covers(position)) return true;
    for (const MgVirtualRule &rule : virtual_rules)
        if (rule.brings(role, board) && rule.covers(position)) return true;
    return false;
}

bool MgBoardRules::isDynamic(RackType type, MGRackRole role, t_cmip_board board) {
    if (board == peldu_board) board = peldu3_board;
    for (const MgRealRule &rule : real_rules)
        if (rule.isFor(type, role, board)) return rule.dynamic;
    for (const MgVirtualRule &rule : virtual_rules)
        if (rule.brings(role, board)) return rule.dynamic;
    return true;
}

bool MgBoardRules::canMove(t_cmip_board board) { return is_movable_in_gateway(board); }

bool MgBoardRules::canChangeType(t_cmip_board from, t_cmip_board to) {
    constexpr std::pair<t_cmip_board, t_cmip_board> changes[] = {
        {632, 633}, {632, 634}, {633, 634}, {635, 636}, {635, 637}, {636, 637}, {635, 672}, {637, 674},
        {636, 673}, {672, 673}, {673, 674}, {672, 674}, {641, 642}, {641, 643}, {642, 643}, {638, 639},
        {638, 640}, {639, 640}, {654, 652}, {654, 653}, {651, 649}, {651, 650}, {657, 658}, {659, 660},
        {631, 669}, {630, 668}, {666, 670}, {669, 631}, {668, 630}, {670, 666}};
    return std::ranges::count(changes, std::pair(from, to)) != 0;
}

bool MgBoardRules::isOperationAllowed(RackType type, MGRackRole role, int position, int operation) {
    constexpr int allowed_on_every_board = 5;  // also on one that belongs to the rack
    const bool of_the_rack = std::ranges::any_of(real_rules, [&](const auto &rule) {
        return !rule.dynamic && rule.isFor(type, role) && rule.covers(position);
    });
    if (of_the_rack && operation != allowed_on_every_board) return false;
    return position < first_virtual_position;
}
