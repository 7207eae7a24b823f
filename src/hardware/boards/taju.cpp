#include "hardware/boards/taju.h"

#include <algorithm>

#include "base/incidents.h"
#include "base/is_one_of.h"
#include "check/row_loop.h"
#include "hardware/board_types.h"
#include "hardware/equipment.h"
#include "schema/boards.h"

namespace {

constexpr struct {
    int board_type, highest_port;
} analog_boards[] = {{2, 11}, {120, 11}, {3, 23}, {121, 23}, {122, 19}, {139, 31}, {152, 31}};

const coupleur_rout *coupler_at(int rack, int board) {
    if (!varcpl_rout.contains(rack) || !varcpl_rout[rack].contains(board)) return nullptr;
    return &varcpl_rout[rack][board];
}

// A port that no terminal uses: its number is reserved for the board.
bool is_unused_port(const coupleur_rout &coupler, int term) {
    const int entry = coupler.ind_eqt_cpl + term;
    if (coupler.ind_eqt_cpl < 0 || !tabeqt.contains(entry)) return false;
    const terminaison *terminal = record_at(tabneph, tabeqt[entry]);
    return terminal != nullptr && terminal->typterm == term_resu.typterm;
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

bool OK_taju_ana_cnx_ch(int channel, const connection_channel &port) {
    if (!T_Taju_Ana_Cnx_Ch.contains(channel)) return false;
    if (port == connection_channel{}) return true;
    const coupleur_rout *coupler = coupler_at(port.rack, port.board);
    if (coupler == nullptr) return false;
    const bool exists = std::ranges::any_of(analog_boards, [&](const auto &board) {
        return board.board_type == coupler->cpl_type && port.term >= 0 && port.term <= board.highest_port;
    });
    return exists && std::ranges::count(T_Taju_Ana_Cnx_Ch.items, port) == 0 &&
           is_unused_port(*coupler, port.term);
}

void ini_taju_cpl() {
    std::fill(T_Corr_Cpl_Taju.begin(), T_Corr_Cpl_Taju.end(), corresponding_coupler{});
    taju_cpl_table row;
    load_unguarded(
        row, "TAJU_CPL",
        [&] {
            const int index = row.CorrCplTAJU;
            if (!OK_corr_cpl_taju(index, row.taju_rack, row.taju_board))
                return report_inconsistent("TAJU_CPL", index + 1000);
            T_Corr_Cpl_Taju[index] = {row.taju_rack, row.taju_board};
        },
        2000);
}

void ini_taju_chn() {
    std::fill(T_Taju_Ana_Cnx_Ch.begin(), T_Taju_Ana_Cnx_Ch.end(), connection_channel{});
    int channels = 0;
    taju_chn_table row;
    const int rows = load_unguarded(
        row, "TAJU_CHN",
        [&] {
            const int channel = row.chn_nb;
            if (!is_taju_ana_cnx_ch_free(channel))
                return sgnalinc_data_inconsistent("TAJU_CHN", "chn_nb", channel,
                                                  {{"is_taju_ana_cnx_ch_free"}});
            const connection_channel port{row.chn_rack, row.chn_board, row.chn_term};
            if (!OK_taju_ana_cnx_ch(channel, port))
                return sgnalinc_data_inconsistent(
                    "TAJU_CHN", "chn_nb", channel,
                    {{"rack", port.rack}, {"coupler", port.board}, {"position", port.term}});
            T_Taju_Ana_Cnx_Ch[channel] = port;
            ++channels;
        },
        3000);
    const int expected = T_Taju_Ana_Cnx_Ch.highest();
    if (rows >= 0 && channels != expected)
        sgnalinc_data_inconsistent("TAJU_CHN", "invalid number of inst.", channels, {{"expected", expected}});
}
