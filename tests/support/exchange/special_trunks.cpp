// The trunks that a site has few of: on every other kind of line and access board, and on a split access.
#include "hardware/board_config.h"
#include "hardware/board_types.h"
#include "support/exchange/trunks.h"
#include "trunks/digital_access.h"
#include "trunks/trunk_groups.h"

namespace {

void add_lines(site &s) {
    constexpr int line_boards[] = {15, 17, 21, 28, 29, 39, 57, 66, 67, 71, 113};
    for (const int board : line_boards)
        add_trunk(s, add_trunk_group(s, typjo_network), add_board(s, board), 0);
}

// Each channel signals by itself, and is a terminal of the board.
void add_channel_associated(site &s) {
    constexpr int board = 11;
    const int group = add_trunk_group(s, typjo_network);
    place at = add_board(s, board);
    for (at.position = 1; at.position <= t2_last_channel; ++at.position)
        if (at.position != t2_signalling_channel) add_trunk(s, group, at, 0);
}

// The first access has a common channel for its signalling, the second has none.
void add_t1(site &s) {
    place at = add_board(s, double_dpt1_board);
    for (const t_acces_type type : {acces_ccs, acces_cas}) {
        const bool is_common = type == acces_ccs;
        const int group = add_trunk_group(s, is_common ? typjo_t1 : typjo_network);
        add_access(s, group, at, -1, type);
        for (int channel = 1; channel <= t1_channels - is_common; ++channel) add_trunk(s, group, at, channel);
        ++at.position;
    }
}

void add_dpnss(site &s) {
    constexpr int with_two_ranges = 25, with_one_range = 26;
    add_primary_access(s, add_trunk_group(s, typjo_two_ranges), add_board(s, with_two_ranges));
    add_primary_access(s, add_trunk_group(s, typjo_with_call_data), add_board(s, with_one_range));
}

void add_split_access(site &s) {
    constexpr int split = -3;
    const place at = take_terminal(s, primary_board);
    const int groups[] = {add_trunk_group(s, typjo_t2), add_trunk_group(s, typjo_t2)};
    add_access(s, split, at);
    for (int channel = 1; channel < t2_signalling_channel; ++channel)
        add_trunk(s, groups[channel % 2], at, channel);
}

}  // namespace

void add_special_trunks(site &s) {
    add_lines(s);
    add_channel_associated(s);
    add_t1(s);
    add_dpnss(s);
    add_split_access(s);
}
