/*
 * Finds the board of a carried rack that has a given terminal, and reads how a board detects the
 * calling line. The equipment number leads through tabadrphy to a container and a terminal number,
 * and the line configuration of the rack there (us_type) chooses one of three ways: a fixed table,
 * plain arithmetic on the terminal number, or a search through the boards' terminal ranges. A
 * terminal that no way can place keeps the defaults of terminal_group. The calling-line functions
 * build on one another, from the position of a board to the equipment number and then to the
 * suspended state.
 */
#include "hardware/terminal_groups.h"

#include "hardware/coupler.h"

namespace {

constexpr int groups_of_a_rack = 14;
constexpr int double_board = 5;  // from so many circuits on, a board takes more than its own four terminals

// Racks whose line configuration fixes the terminals of each group.
struct fixed_range {
    int us_type, first, last, group;
    bool lent = false;  // to the group before, when that has a double board
};
// Ranges of one us_type must not overlap, as the loop that reads them does not stop at a match.
// Numbers between them, such as 24 to 32 of us_type 14, belong to no group.
constexpr fixed_range fixed_ranges[] = {
    {13, 0, 7, 0},   {13, 8, 15, 1},  {13, 16, 23, 2},       {13, 33, 63, 3},

    {14, 0, 7, 0},   {14, 8, 11, 1},  {14, 12, 15, 2, true}, {14, 16, 19, 3}, {14, 20, 23, 4, true},
    {14, 33, 39, 5}, {14, 40, 47, 6}, {14, 48, 55, 7},       {14, 56, 63, 8},

    {15, 0, 23, 0},  {15, 33, 63, 1},
};
constexpr bool has_fixed_ranges(int us_type) { return is_one_of(us_type, {13, 14, 15}); }
constexpr int groups_of_four = 18;  // the line configuration without boards of its own

// The groups in which a double board leaves a gap behind its first four terminals, one bit each.
constexpr int groups_with_gap(int us_type) {
    // Bit 0 stands for group 0: 0b1'0011'1001 marks the groups 0, 3, 4, 5 and 8, and ~0 marks
    // every group.
    return value_of(us_type, {{{7}, 0b1'0011'1001},
                              {{8, 10, 11, 19, 23, 26}, 0b0111'1111},
                              {{2, 6, 9, 20, 24, 27}, 0b1111'1111},
                              {{21, 22, 25, 28}, ~0}});
}
constexpr bool leaves_gap(int board_code) { return is_one_of(board_code, {0, 1, 2, 3, 20}); }

void take_fixed_group(const carried_rack &rack, int terminal, terminal_group &place) {
    for (const fixed_range &range : fixed_ranges) {
        if (range.us_type != rack.us_type || terminal < range.first || terminal > range.last) continue;
        // The comparison counts as 0 or 1. Terminal 13 of us_type 14 lies in group 2, but goes to
        // group 1 when the board there has 5 circuits or more. The type is then read from that
        // board.
        place.group = range.group - (range.lent && rack.boards[range.group - 1].circuits >= double_board);
        place.type = rack.boards[place.group].code;
    }
}

void take_group_of_four(int terminal, terminal_group &place) {
    constexpr int rest = 6;
    place.group = rest;
    // Terminals 4 to 15 give the groups 0 to 2, and 20 to 31 the groups 3 to 5; the others stay in
    // group 6. Terminal 22 is in group 22 / 4 - 2 = 3 with rank 2. The type is left at none.
    if (terminal >= 4 && terminal <= 15) place.group = terminal / 4 - 1;
    if (terminal >= 20 && terminal <= 31) place.group = terminal / 4 - 2;
    place.rank = terminal % 4;
}

int rank_on_board(const carried_rack &rack, int group, int terminal) {
    constexpr int behind_signalling = 33;  // such a board lacks its first terminal
    const carried_board &board = rack.boards[group];
    const int rank = terminal - board.first + (board.first == behind_signalling);
    if (!leaves_gap(board.code) || board.circuits < double_board ||
        (groups_with_gap(rack.us_type) >> group & 1) == 0)
        return rank;
    // The gap takes the ranks 4 to 7, which count as the first four terminals again. Behind it 8
    // to 11 become 4 to 7, so rank 9 is 9 % 4 + 4 = 5; 12 to 15 give 4 to 7 as well.
    if (rank >= 4 && rank <= 7) return rank - 4;
    return rank >= 8 && rank <= 15 ? rank % 4 + 4 : rank;
}

void search_group(const carried_rack &rack, int neqt, terminal_group &place) {
    const int range = varcpl_rout[place.crystal][place.coupler].ind_eqt_sub;
    for (int group = 0; group < groups_of_a_rack; ++group) {
        const carried_board &board = rack.boards[group];
        // A negative `first` keeps a board out of the search altogether.
        for (int terminal = board.first; terminal >= 0 && terminal <= board.last; ++terminal) {
            if (tabeqt[range + terminal] != neqt) continue;
            place.type = board.code;
            place.group = group;
            place.rank = rank_on_board(rack, group, terminal);
            return;
        }
    }
}

}  // namespace

terminal_group autorisation(int neqt) {
    const physical_address address = tabadrphy[neqt];
    terminal_group place{address.crystal, address.coupler};
    const carried_rack *rack = OK_index_varcpl(place.crystal, place.coupler)
                                   ? varcpl[place.crystal][place.coupler].pt_rack
                                   : nullptr;
    if (rack == nullptr) return place;
    if (has_fixed_ranges(rack->us_type))
        take_fixed_group(*rack, address.terminal, place);
    else if (rack->us_type == groups_of_four)
        take_group_of_four(address.terminal, place);
    else
        search_group(*rack, neqt, place);
    return place;
}

int clip_active_on_board(int crystal, int coupler) {
    const cpl_param *board = OK_index_varcpl(crystal, coupler) ? varcpl[crystal][coupler].pt_param : nullptr;
    return board != nullptr ? board->clip_signal : 0;
}

int clip_on_board(int neqt) {
    return tabadrphy.contains(neqt) ? clip_active_on_board(tabadrphy[neqt].crystal, tabadrphy[neqt].coupler)
                                    : 0;
}

int clip_active_on_board(int neqt) {
    // An answer other than 0 also proves that the equipment number and its position are in the
    // tables, so that the lines below can index them without a check of their own.
    const int detection = clip_on_board(neqt);
    if (detection == 0) return 0;
    const physical_address address = tabadrphy[neqt];
    const zdmg_cpl *gateway_part = varcpl[address.crystal][address.coupler].pt_assoc;
    const bool suspended = has_plain_gateway_part(varcpl_rout[address.crystal][address.coupler].cpl_type) &&
                           gateway_part != nullptr && gateway_part->clip_suspended;
    return suspended ? 0 : detection;
}
