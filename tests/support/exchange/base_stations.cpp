// The cordless system: its identities, and base stations on DECT boards and on the links of digital sets.
#include "hardware/board_types.h"
#include "schema/dect.h"
#include "support/exchange/racks.h"

namespace {

constexpr int most_paris = 8, dect_board = 76;

// The number is written as four octal digits, so identity 8 gives 10042000104 and identity 3 gives
// 10042000034.
std::string identity(int pari) { return formatted("100420%04o4", pari); }

void add_dect_boards(site &s) {
    std::map<int, int> radio_couplers;  // by identity
    // Only whole boards are made; base stations that would not fill one are dropped.
    for (int board = 0; board < s.share(1000, 4) / number_of_rfps(dect_board); ++board) {
        // Couplers are counted for each identity and not for each rack, from 0 on. With 8
        // identities, racks 2 and 10 share identity 2 and their boards go on in one count. The row
        // must have its rack before this function sees it.
        const place at = add_board(
            s, dect_board, [&](auto &row) { row.radio_cpl_nb = radio_couplers[pari_of(s, row.crystal)]++; });
        s.rows<rfp_table>(number_of_rfps(dect_board), [&](auto &row, int n) {
            row.crystal = at.crystal;
            row.cpl_nb = at.coupler;
            row.rfp_num = n;
            row.loc_base = formatted("Floor %d", n);
        });
    }
}

// Their rack has the identity behind those of the DECT boards.
void add_stations_on_links(site &s) {
    constexpr int links = 2, of_a_board = 32 / links;
    const int crystal = take_crystal(s);
    add_rack(s, crystal, large_act_rack, [](auto &row) { row.pari_number = most_paris; });
    s.run("UPDATE OKW_SYS SET pari_value = ?", {identity(most_paris).c_str()});
    s.rows<OKW_table>(s.share(256), [&](auto &row, int n) {
        row.rack = crystal;
        row.board = n / of_a_board;
        // Each station takes two terminals, so 16 fit on a board. Station 17 is on board 1 at
        // terminal 2, and a board is added with its station at terminal 0.
        row.term = n % of_a_board * links;
        row.rpn = n;
        row.name = formatted("Hall %d", n);
        row.nb_jq_link = links;
        if (row.term == 0) add_board_at(s, {crystal, row.board}, jq32_board);
    });
}

}  // namespace

// The result stays below the count of identities that add_base_stations creates, so a rack never
// points to a missing one.
int pari_of(const site &s, int crystal) { return crystal % s.share(most_paris); }

void add_base_stations(site &s) {
    constexpr int of_both_kinds = 2;
    s.run("UPDATE TAB_DECT SET radio_base = ?", {of_both_kinds});
    s.run("UPDATE OXQ_SYS SET nb_pari = ?", {s.share(most_paris)});
    s.rows<pari_table>(s.share(most_paris), [](auto &row, int n) {
        row.pari_number = n;
        row.octal_value = identity(n);
    });
    s.rows<campus_dect>(s.share(8), [](auto &row, int n) { row.node = own_node + 1 + n; });
    add_dect_boards(s);
    add_stations_on_links(s);
}
