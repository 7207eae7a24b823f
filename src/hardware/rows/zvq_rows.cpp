#include "hardware/rows/zvq_rows.h"

#include "hardware/coupler.h"
#include "hardware/equipment.h"
#include "hardware/rack.h"
#include "hardware/rows/board_defaults.h"
#include "hardware/rows/board_rows.h"
#include "hardware/virtual_couplers.h"

namespace {

constexpr int refused = 10;

const zdmg_cpl *gateway_part(int crystal, int coupler) {
    return OK_index_varcpl(crystal, coupler) ? varcpl[crystal][coupler].pt_assoc : nullptr;
}

// False for a type that is no virtual board of a ZVQ board.
bool take_common_values(hardconf_table &board, const hardconf_table &zvq) {
    board.teleserv_incid = zvq.teleserv_incid;
    board.short_one = zvq.short_one;
    switch (ZVQ_kind_of_virtual(board.cpl_type)) {
        case CPL_JQ:
            return true;
        case cpl_z:
            board.send_dyn_msg = zvq.send_dyn_msg;
            board.par_by_def = zvq.par_by_def;
            board.clock_mode = zvq.clock_mode;
            return true;
        case cpl_bra:
            board.t200 = zvq.t200;
            board.t201 = zvq.t201;
            board.t203 = zvq.t203;
            board.n200 = zvq.n200;
            board.n201 = zvq.n201;
            board.ks_s0t0 = zvq.ks_s0t0;
            board.kp_s0t0 = zvq.kp_s0t0;
            return true;
        default:
            return false;
    }
}

}  // namespace

int ZVQ_update_cql_virtual(int type, int crystal, int coupler, const hardconf_table &zvq, row_change change) {
    board_rec board(crystal, coupler, type);
    board.asso_cryst = zvq.crystal;
    board.asso_cpl = zvq.cpl_nb;
    if (change == row_change::remove) {
        const int code = delete_krv_board(board);
        return code != 0 ? code : DeleteCplDyn(crystal, coupler);
    }
    if (!take_common_values(board, zvq)) return refused;
    return change == row_change::update ? update_krv_board(board) : insert_krv_board(board, false);
}

int ZVQ_update_cql_all_virtuals(const hardconf_table &zvq, row_change change) {
    const int crystal = zvq.crystal, coupler = zvq.cpl_nb;
    const zdmg_cpl *part = gateway_part(crystal, coupler);
    if (change == row_change::insert || part == nullptr) return refused;
    const std::uint8_t positions[] = {part->bra_virtual_cpl, part->jq_virtual_cpl, part->z_virtual_cpl};
    const bool other_board = change == row_change::update && is_ZVQ_board(zvq.cpl_type) &&
                             zvq.cpl_type != varcpl_rout[crystal][coupler].cpl_type;
    for (int kind = 0; kind < 3; ++kind) {
        const int position = positions[kind];
        if (position == nowhere) continue;
        const zdmg_cpl *virtual_part = gateway_part(crystal, position);
        if (virtual_part == nullptr || virtual_part->associated_coupler != coupler) return refused;
        int type = varcpl_rout[crystal][position].cpl_type;
        for (const ZVQ_board &known : ZVQ_boards)
            if (other_board && known.board == zvq.cpl_type) type = known.virtual_boards[kind];
        if (const int code = ZVQ_update_cql_virtual(type, crystal, position, zvq, change)) return code;
    }
    return 0;
}

int ZVQ_get_virtual_position_from_database(int crystal, int coupler, int type) {
    std::int16_t position;
    if (!rack_in_memory(crystal) || !isRackMG(rack_table[crystal].rack_type)) return nowhere;
    const int code =
        sql2("SELECT cpl_nb INTO FROM HARDCONF WHERE crystal = ? AND asso_cpl = ? AND cpl_type = ?;",
             {position}, {crystal, coupler, type});
    return code == 0 && position >= first_virtual_position ? position : nowhere;
}
