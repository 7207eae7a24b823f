/*
 * Answers how a processor's thirty places are cut into conferences, and whether a gateway's board
 * can hold the conferences asked for beside its compressed channels. Cuts and capacities come from
 * constant tables, the size of the conferences from a system option. Of the two loading steps, one
 * allocates the circuit lists by size; the other reads MODCONF and leaves the work on the boards
 * to init_hvk_dsp_conf_modular.
 */
#include "hardware/audio/conference_dsp.h"

#include <algorithm>
#include <array>

#include "attendant/conference_circuits.h"
#include "base/incidents.h"
#include "base/trace.h"
#include "check/row_loop.h"
#include "check/system_options.h"
#include "hardware/audio/dsp_programs.h"
#include "hardware/gateways/conference_sizes.h"
#include "schema/boards.h"

namespace {

struct circuits {
    std::int8_t count, size;
};
// The index is the number of the cut, and no cut exceeds thirty parties: index 0 gives 7 * 4 = 28,
// index 1 gives 6 * 5 = 30. The undivided cut has to stay last, since get_dsp_modular falls back
// on it for a size that is not listed.
constexpr circuits modular_circuits[] = {{7, 4}, {6, 5}, {5, 6}, {4, 7}, {3, 10}, {2, 15}, {1, 30}};

// The compressed channels that a daughter board has left, by the code of the conferences.
struct compression {
    int daughter_board;
    std::array<int, std::size(conferences_of_gateways)> channels;
};
// A daughter board that is not listed has no limit of channels. A zero still allows the
// conference, but no compressed channel beside it, which is the case for 11 and 13 throughout.
constexpr compression max_compr_conf_n_table[] = {
    {10, {0, 16, 14, 0, 15, 0, 8, 1}},
    {11, {}},
    {13, {}},
    {14, {0, 16, 14, 0, 15, 0, 8, 1}},
};

}  // namespace

bool get_circuit_modular(int modular, short *circuits, short *parties) {
    if (modular < 0 || modular >= static_cast<int>(std::size(modular_circuits))) return false;
    *circuits = modular_circuits[modular].count;
    *parties = modular_circuits[modular].size;
    return true;
}

int get_dsp_modular(int parties) {
    constexpr int undivided = std::size(modular_circuits) - 1;
    int modular = 0;
    while (modular < undivided && modular_circuits[modular].size != parties) ++modular;
    return modular;
}

int get_conf_N_config(int count) {
    const int size = systemOption[option_conference_size];
    const bool small = size <= 7, large = size > 15;
    const int single = small ? 1 : 2;
    // The index is the count. With size 7, one conference gives 1 and two give 4; with size 9 they
    // give 2 and 5; above 15 a single one gives 3.
    const int by_count[] = {0, large ? 3 : single, small ? 4 : 5, 6, 7};
    const int config = count >= 0 && count < std::ssize(by_count) ? by_count[count] : 0;
    Trace("get_conf_N_config (%d) = %d\n", count, config);
    return config;
}

bool check_max_compr_conf_n_modularity(int conf_n_nb, int compr_ip_nb, int compress_nb, int daughter_board,
                                       t_cmip_board type) {
    Trace(
        "check_max_compr_conf_n_modularity (conf_n_nb=%d compr_ip_nb=%d, compress_nb=%d, daughter_board=%d, "
        "board_typ = %d)",
        conf_n_nb, compr_ip_nb, compress_nb, daughter_board, type);
    // These boards are judged by check_conf_N_on_PJ3_QX3, which in turn lets the others pass, so a
    // caller can ask both.
    if (isPeldu3BoardType(type)) return true;
    constexpr int most_parties = 30;
    const int size = systemOption[option_conference_size];
    if (conf_n_nb * size > most_parties) return false;
    if (conf_n_nb == 0) return true;

    const auto daughter =
        std::ranges::find(max_compr_conf_n_table, daughter_board, &compression::daughter_board);
    if (daughter == std::end(max_compr_conf_n_table)) return true;
    for (std::size_t code = 1; code < std::size(conferences_of_gateways); ++code)
        if (conferences_of_gateways[code].count == conf_n_nb && conferences_of_gateways[code].parties == size)
            return daughter->channels[code] >= compr_ip_nb + compress_nb;
    return false;
}

bool check_conf_N_on_PJ3_QX3(t_cmip_board type, int daughter_board, int compr_ip_nb, int nb_conf_N) {
    Trace("check_conf_N_on_PJ3_QX3 (board_typ = %d daughter_board = %d, compr_ip_nb = %d, nb_conf_N = %d)",
          type, daughter_board, compr_ip_nb, nb_conf_N);
    const bool has_daughter = daughter_board != 0;
    const int most_compressed = has_daughter ? 45 : 15;  // beside any conference
    if (!isPeldu3BoardType(type) || nb_conf_N == 0) return true;
    if (compr_ip_nb > most_compressed) return false;
    if (is_WFS_board(type)) return true;

    const int beside_all = has_daughter ? 30 : 0;
    if (compr_ip_nb <= beside_all) return nb_conf_N >= 0 && nb_conf_N <= 7;
    // Above that threshold fewer codes remain: without a daughter board 1 to 15 channels leave 1,
    // 2, 4 and 6; with one, 31 to 45 channels leave 1, 2 and 4.
    return is_one_of(nb_conf_N, {1, 2, 4}) || (nb_conf_N == 6 && !has_daughter);
}

void ini_modular_structure() {
    for (int size = 1; size <= max_nb_conference_circuits.highest(); ++size) {
        auto &list = table_conference_circuit[size];
        list = {};
        if (max_nb_conference_circuits[size] < 1) continue;
        if (!list.allocate(1, max_nb_conference_circuits[size]))
            return sgnalinc_newtel_pointer("table_conference_circuit");
        std::fill(list.begin(), list.end(), -1);
    }
}

void ini_modular_conference() {
    mod_conf_table row;
    load_rows(row, "MODCONF", [&] {
        creation_error error;
        if (!init_hvk_dsp_conf_modular(row.rack, row.board, row.dsp, row.dsp_modular, row.dsp_mapping, error))
            report_dsp_error(error, row.rack, row.board, row.dsp_modular);
    });
}
