/*
 * Answers questions about E1 ports by walking from boards to their ports. Two helpers collect the
 * ports of one board and the boards that have a NURB board; nothing is kept between calls, so each
 * answer follows the tables as they stand. Of the functions here, only clearE1Synchro changes port
 * records.
 */
#include "datanet/atm/E1_links.h"

#include <vector>

#include "base/call_server.h"
#include "check/maxima.h"
#include "datanet/atm/atm_ports.h"
#include "hardware/rack.h"

namespace {

// A null board gives an empty list, so callers pass on the answer of atm_board_of untested. The E1
// ports are numbered after the other ports: with 1 of those and 8 E1 ports they are 1 to 8.
// Positions without a port record are left out.
std::vector<s_term_atm_port_E1 *> E1_ports_of(const atm_board *board) {
    std::vector<s_term_atm_port_E1 *> ports;
    for (int i = 0; board != nullptr && i < board->E1_ports; ++i) {
        const physical_address &place = tabadrphy[board->neqt];
        if (s_term_atm_port_E1 *port = AtmPortE1FindByNeqt(
                AtmPortFindNeqtByActPosition(place.crystal, place.coupler, board->ports + i)))
            ports.push_back(port);
    }
    return ports;
}

std::vector<const atm_board *> boards_with_nurb() {
    std::vector<const atm_board *> boards;
    for (int crystal = 0; crystal <= currMaxNbCrist; ++crystal)
        for (int coupler = 0; !rack_table[crystal].empty && coupler <= last_coupler; ++coupler)
            if (const atm_board *board = atm_board_at(crystal, coupler);
                board != nullptr && board->E1_ports > 0 && board->nurb_board != no_nurb_board)
                boards.push_back(board);
    return boards;
}

}  // namespace

bool isAccessConnectAtmE1(int neqt) {
    constexpr int accesses = 4;
    const s_term_atm_port_E1 *port = AtmPortE1FindByNeqt(neqt);
    if (port == nullptr || !OK_index_varcpl(port->access_rack, port->access_board)) return false;
    const coupleur_rout &board = varcpl_rout[port->access_rack][port->access_board];
    // Has to be decided before access_nb serves as an offset into tabeqt. For a single access, 0
    // to 3, the board needs a start in tabeqt and an entry other than -1 there.
    if (port->access_nb == whole_board) return board.neqt_fantome != -1;
    return port->access_nb < accesses && board.ind_eqt_cpl >= 0 &&
           tabeqt[board.ind_eqt_cpl + port->access_nb] != -1;
}

int isAtmE1ConnectAccess(int crystal, int coupler, int access) {
    if (access == whole_board) return -1;
    for (const atm_board *board : boards_with_nurb())
        for (const s_term_atm_port_E1 *port : E1_ports_of(board))
            if (!board->marked_out && port->access_rack == crystal && port->access_board == coupler &&
                port->access_nb == access)
                return port->neqt;
    return -1;
}

int atmGetNurbBoard(int board_neqt) {
    const atm_board *board = atm_board_of(board_neqt);
    return board == nullptr ? no_nurb_board : board->nurb_board;
}

bool searchNurb() { return !boards_with_nurb().empty(); }

void clearE1Synchro(int board_neqt) {
    constexpr int E1_port_changed = 3;
    for (s_term_atm_port_E1 *port : E1_ports_of(atm_board_of(board_neqt))) {
        port->synchro = 0;
        atm_maj_dup(E1_port_changed, port->neqt);
    }
}

int getE1Synchro(int board_neqt, bool forced) {
    // The first port with a synchro decides alone: if `forced` is asked and that port is not
    // forced, the answer is -1 and later ports are not looked at.
    for (const s_term_atm_port_E1 *port : E1_ports_of(atm_board_of(board_neqt)))
        if (port->synchro != 0) return !forced || port->synchro_forced ? port->neqt : -1;
    return -1;
}
