/*
 * Puts a hybrid_bus_board at position 0 of the hybrid crystal during start-up, and lets the same
 * creation be asked for at other positions.
 */
#include "hardware/boards/hybrid_bus.h"

#include "base/incidents.h"
#include "base/trace.h"
#include "check/maxima.h"
#include "hardware/board_types.h"
#include "hardware/boards/board_creation.h"
#include "hardware/rack.h"

bool ok_create_one_hybrid_board(int crystal, int coupler) {
    board_config board;
    board.crystal = crystal;
    board.coupler = coupler;
    board.cpl_type = hybrid_bus_board;
    board.asso_cryst = board.asso_cpl = 0;
    board.tbl_itsig = 1;
    creation_error error;
    if (create_krv3_board(board, error)) return true;
    sgnalinc(2, error.code, 0, error.info, -1);
    report_inconsistent(num_crystal_hybrid, coupler);
    return false;
}

// The bus serves packet data only.
void inihybrbus_condition() {
    if (!Presence_X25) return;
    Trace("DEBUG_SIP inihybrbus inihybrbus init de tabhybridbus");
    tabhybridbus = {};
    // The no_crystal test must stand first, because the number is then used as an index in
    // varcpl_rout. A position that already has a board is left as it is.
    if (num_crystal_hybrid != no_crystal && varcpl_rout[num_crystal_hybrid][0].type_cpl == CPL_LIBRE)
        ok_create_one_hybrid_board(num_crystal_hybrid, 0);
}
