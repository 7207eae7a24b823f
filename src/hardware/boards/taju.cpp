/*
 * Loads two tables that tie numbers to places in the racks: T_Corr_Cpl_Taju to couplers and
 * T_Taju_Ana_Cnx_Ch to single ports. Each loader empties its table, then takes a row only if the
 * number is free and the place passes the tests against varcpl_rout, for ports also against tabeqt
 * and tabneph. Boards and their terminals must therefore have been built before.
 */
#include "hardware/boards/taju.h"

#include <algorithm>

#include "base/incidents.h"
#include "base/is_one_of.h"
#include "check/row_loop.h"
#include "hardware/board_types.h"
#include "hardware/equipment.h"
#include "schema/boards.h"

namespace {

// Both indexes are tested before use, so callers may pass the numbers straight from a table row.
// nullptr means out of range, not an empty position.
const coupleur_rout *coupler_at(int rack, int board) {
    if (!varcpl_rout.contains(rack) || !varcpl_rout[rack].contains(board)) return nullptr;
    return &varcpl_rout[rack][board];
}

// How many ports of a board can be a channel.
int channel_ports(int rack, int board) {
    // 0 stands for a place out of range or a board without the trait. Otherwise the count is
    // last_term + 1, as ports are numbered from 0.
    const coupleur_rout *coupler = coupler_at(rack, board);
    if (coupler == nullptr || !has_trait(coupler->cpl_type, board_trait::taju_channels)) return 0;
    return type_of_board(coupler->cpl_type).last_term + 1;
}

}  // namespace

bool is_corr_cpl_taju_free(int index) {
    return T_Corr_Cpl_Taju.contains(index) && T_Corr_Cpl_Taju[index].rack == nowhere &&
           T_Corr_Cpl_Taju[index].board == nowhere;
}

bool is_taju_ana_cnx_ch_free(int channel) {
    return T_Taju_Ana_Cnx_Ch.contains(channel) && T_Taju_Ana_Cnx_Ch[channel] == connection_channel{};
}

bool OK_corr_cpl_taju(int index, int rack, int board) {
    const coupleur_rout *coupler = coupler_at(rack, board);
    return is_corr_cpl_taju_free(index) && coupler != nullptr && may_face_taju(coupler->cpl_type);
}

bool is_ana_cnx_ch_board(int rack, int board) { return channel_ports(rack, board) != 0; }

// The number of a port that no terminal uses is reserved for the board.
bool taju_ana_cnx_ch_declared(const connection_channel &port) {
    if (!is_ana_cnx_ch_board(port.rack, port.board)) return false;
    // Only a port whose record has the type of term_resu counts as undeclared. A missing equipment
    // range, an index beyond tabeqt and a missing record all count as declared, so that
    // OK_taju_ana_cnx_ch refuses the port.
    const int first = varcpl_rout[port.rack][port.board].ind_eqt_cpl;
    if (first < 0 || !tabeqt.contains(first + port.term)) return true;
    const terminaison *terminal = record_at(tabneph, tabeqt[first + port.term]);
    return terminal == nullptr || terminal->typterm != term_resu.typterm;
}

bool taju_ana_cnx_ch_exist(const connection_channel &port) {
    return std::ranges::count(T_Taju_Ana_Cnx_Ch.items, port) != 0;
}

bool OK_taju_ana_cnx_ch(int channel, const connection_channel &port) {
    if (!T_Taju_Ana_Cnx_Ch.contains(channel)) return false;
    // The default port is accepted without further tests and leaves the channel free.
    if (port == connection_channel{}) return true;
    return port.term >= 0 && port.term < channel_ports(port.rack, port.board) &&
           !taju_ana_cnx_ch_exist(port) && !taju_ana_cnx_ch_declared(port);
}

void ini_taju_cpl() {
    std::fill(T_Corr_Cpl_Taju.begin(), T_Corr_Cpl_Taju.end(), corresponding_coupler{});
    taju_cpl_table row;
    load_rows(row, loaded_table::with_info("TAJU_CPL", 2000), [&] {
        const int index = row.CorrCplTAJU;
        if (!OK_corr_cpl_taju(index, row.taju_rack, row.taju_board))
            return report_inconsistent("TAJU_CPL", index + 1000);
        T_Corr_Cpl_Taju[index] = {row.taju_rack, row.taju_board};
    });
}

void ini_taju_chn() {
    std::fill(T_Taju_Ana_Cnx_Ch.begin(), T_Taju_Ana_Cnx_Ch.end(), connection_channel{});
    int channels = 0;
    taju_chn_table row;
    const int rows = load_rows(row, loaded_table::with_info("TAJU_CHN", 3000), [&] {
        const int channel = row.chn_nb;
        if (!is_taju_ana_cnx_ch_free(channel))
            return sgnalinc_data_inconsistent("TAJU_CHN", "chn_nb", channel, {{"is_taju_ana_cnx_ch_free"}});
        const connection_channel port{row.chn_rack, row.chn_board, row.chn_term};
        if (!OK_taju_ana_cnx_ch(channel, port))
            return sgnalinc_data_inconsistent(
                "TAJU_CHN", "chn_nb", channel,
                {{"rack", port.rack}, {"coupler", port.board}, {"position", port.term}});
        T_Taju_Ana_Cnx_Ch[channel] = port;
        ++channels;
    });
    // The highest channel number serves as the number of channels expected; rows with the default
    // port count too. A negative result of load_rows brings no report here.
    const int expected = T_Taju_Ana_Cnx_Ch.highest();
    if (rows >= 0 && channels != expected)
        sgnalinc_data_inconsistent("TAJU_CHN", "invalid number of inst.", channels, {{"expected", expected}});
}
