/*
 * Clears the connections and the time slots of the primary-rate boards, then assigns the slots
 * that SS7PRG names. The clearing must come first, as it would wipe the assignments.
 */
#include "trunks/signalling/ss7.h"

#include <cstdio>

#include "base/incidents.h"
#include "check/row_loop.h"
#include "hardware/boards/pra_channels.h"
#include "schema/trunk_categories.h"

void ini_tab_SS7() {
    for (signalling_connections *connections : {&tab_cnx_sig_isdn, &tab_cnx_sig_ss7})
        for (auto &connection : *connections) connection.fill(0xFF);
    for (int board = 0; board <= map_pra_mute.highest(); ++board) {
        for (int time_slot = 1; time_slot <= map_pra_mute[board].highest(); ++time_slot)
            clear_it(board, time_slot);
        clear_idx(board);
    }

    SS7_prg_table row;
    // Starts as true so that an empty SS7PRG is no error; the first refusal makes it false and
    // stops the reading.
    bool assigned = true;
    const int rows = load_rows(row, "SS7PRG", [&] {
        assigned = affecte_tab_ss7(row.rack_PRA2, row.board_PRA2, row.IT_PRA2, row.rack_PRA7, row.board_PRA7);
        return assigned;
    });
    if (rows >= 0 && assigned) return;
    std::printf("Error: iniSS7 \n");
    if (!assigned) report_unreadable("SS7PRG");
}
