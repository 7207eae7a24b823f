// Racks of the older families, each carried by a board of the exchange's own racks. They have the boards for
// which there is no coupler: of these an exchange has 2,857, and a carrier takes two.
#include <algorithm>

#include "hardware/rack_types.h"
#include "support/exchange/racks.h"

namespace {

constexpr int unused = -1;

constexpr struct {
    int first_rack, rack_type, carrier;
    int positions, board, circuits;
    int boards;     // of the largest exchange
    int serves_as;  // the board of the exchange's own racks whose terminals these are like
} families[] = {
    {256, 7, 27, 52, 420, 4, 44 * 52, analog_board}, {300, 10, 49, 24, 454, 2, 30 * 24, line_board},
    {330, 21, 50, 24, 460, 2, 30 * 24, unused},      {360, 14, 51, 14, 305, 2, 40 * 14, line_board},
    {400, 3, 4, 8, 305, 2, 6 * 8, line_board},
};

// They take half of the analog sets, which ask first: a voice guide cannot stand in an older rack.
void offer_circuits(site &s, int as_type, const usconfig_table &board) {
    // These two families count their circuits through the rack, the others board by board.
    const int first = k651RackNb(board.rack) || k7080RackNb(board.rack) ? +board.neq_deb : 0;
    for (int n = 0; as_type != unused && n < board.nb_cct; ++n) {
        std::deque<place> &free = s.free_terminals[as_type];
        if (as_type == analog_board && std::ssize(free) >= s.stations[analog_sets].count / 2) return;
        free.push_back({board.rack, board.position, first + n});
    }
}

}  // namespace

void add_older_racks(site &s) {
    for (const auto &family : families) {
        for (int rack = family.first_rack, left = s.share(family.boards); left > 0; ++rack) {
            add_board(s, family.carrier, [&](auto &row) {
                row.asso_cryst = rack;
                row.us_type = rackType_to_usType(family.rack_type);
            });
            add_rack(s, rack, family.rack_type);
            const int boards = std::min(left, family.positions);
            s.rows<usconfig_table>(boards, [&](auto &row, int position) {
                row.rack = rack;
                row.position = position;
                row.board_type = family.board;
                row.nb_cct = family.circuits;
                row.neq_deb = compute_neq_deb(family.rack_type, position, family.circuits);
                offer_circuits(s, family.serves_as, row);
            });
            s.boards += boards;
            left -= boards;
        }
    }
}
