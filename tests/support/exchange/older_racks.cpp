// Racks of the older families, each carried by a board of the exchange's own racks. They have the boards for
// which there is no coupler: of these an exchange has 2,857, and a carrier takes two.
#include <algorithm>
#include <climits>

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
    {330, 21, 50, 24, 460, 2, 30 * 24, unused},      {360, 14, 51, 14, 305, 2, 39 * 14, line_board},
    {399, 14, 51, 14, 312, 8, 14, analog_board},     {400, 3, 4, 8, 305, 2, 5 * 8, line_board},
    {405, 3, 4, 8, 313, 16, 7, analog_board},
};

// Offers at most `wanted` of them, and counts that down.
void offer_circuits(site &s, int as_type, const usconfig_table &board, int &wanted) {
    // These two families count their circuits through the rack, the others board by board.
    const int first = k651RackNb(board.rack) || k7080RackNb(board.rack) ? +board.neq_deb : 0;
    for (int n = 0; as_type != unused && n < board.nb_cct && wanted > 0; ++n, --wanted)
        s.free_terminals[as_type].push_back({board.rack, board.position, first + n});
}

}  // namespace

void add_older_racks(site &s) {
    for (const auto &family : families) {
        // Each family has few enough analog lines for the stations, which ask first, to take them all.
        int wanted = family.serves_as == analog_board ? s.share(100, 1) : INT_MAX;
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
                offer_circuits(s, family.serves_as, row, wanted);
            });
            s.boards += boards;
            left -= boards;
        }
    }
}
