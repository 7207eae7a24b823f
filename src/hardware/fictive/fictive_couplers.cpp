/*
 * Creates couplers that have no board and hands out their equipment numbers to terminals of the
 * network. findNEQTonCrystalCouplerIPPhone creates a coupler on an empty position and takes its
 * first number, or searches the one that is there. Both ways look into tabneph, where a number is
 * free as long as its entry points to the shared term_resu.
 */
#include "hardware/fictive/fictive_couplers.h"

#include "hardware/boards/board_creation.h"
#include "hardware/coupler.h"
#include "hardware/fictive/fictive_addresses.h"
#include "hardware/rack.h"
#include "hardware/virtual_couplers.h"

namespace {

bool is_free(int neqt) { return record_at(tabneph, neqt) == &term_resu; }

int create_fictive_coupler(int crystal, int coupler, t_cmip_board type) {
    board_config board;
    board.crystal = crystal;
    board.coupler = coupler;
    board.cpl_type = type;
    creation_error error;
    if (!create_krv3_board(board, error)) return -1;
    const int neqt = TradAdrPhysNeqt(crystal, coupler, 0, 0);
    // A coupler that was made still answers -1 if its terminal 0 is in use.
    return is_free(neqt) ? neqt : -1;
}

}  // namespace

int CreateCouplerJQfictive(int crystal, int coupler) {
    return create_fictive_coupler(crystal, coupler, fictive_JQ_board);
}

int creation_coupleur_fictif(t_cmip_board type, int coupler) {
    return create_fictive_coupler(num_crystal_hybrid, coupler, type);
}

int jq_fictive_get_free_position(int crystal, int coupler) {
    if (varcpl[crystal][coupler].pt_param == nullptr) return -1;
    cpl_param &board = *varcpl[crystal][coupler].pt_param;
    const bool is_fictive = varcpl_rout[crystal][coupler].cpl_type == fictive_JQ_board;
    int first = -1;
    for (int terminal = 0; is_fictive && terminal <= board.last_term; ++terminal) {
        const int neqt = TradAdrPhysNeqt(crystal, coupler, 0, terminal);
        if (!is_free(neqt) || is_promised(neqt)) continue;
        // A second free number shows that the coupler is not full once the first is handed out.
        // With 2 and 3 free, 2 is returned here; with only 3 free the loop ends, and the coupler
        // is marked full before 3 is taken.
        if (first != -1) return first;
        first = neqt;
    }
    board.full = true;
    return first;
}

short findNEQTonCrystalCouplerIPPhone(int crystal, int coupler, int &neqt, bool &created, int &phantom) {
    constexpr short no_equipment = 145;
    created = false;
    neqt = phantom = -1;
    if (freeCouplerJQfictive(crystal, coupler)) {
        neqt = CreateCouplerJQfictive(crystal, coupler);
        created = neqt != -1;
        if (created) phantom = varcpl_rout[crystal][coupler].neqt_fantome;
    } else if (existeCouplerJQfictive(crystal, coupler)) {
        neqt = jq_fictive_get_free_position(crystal, coupler);
    }
    return neqt != -1 ? 0 : no_equipment;
}
