/*
 * Carries a change of a ZVQ board over to the rows of the virtual boards that stand for its parts.
 * ZVQ_update_cql_all_virtuals finds them through the gateway parts in memory and passes each to
 * ZVQ_update_cql_virtual, which builds a fresh row, copies the shared values and updates, inserts
 * or deletes it. The reverse lookup, from the ZVQ board to a virtual position, goes through
 * HARDCONF instead.
 */
#include "hardware/rows/zvq_rows.h"

#include <utility>

#include "base/trace.h"
#include "hardware/coupler.h"
#include "hardware/equipment.h"
#include "hardware/rack.h"
#include "hardware/rows/board_defaults.h"
#include "hardware/rows/board_rows.h"
#include "hardware/virtual_couplers.h"

namespace {

// Answers 10, which differs from the database's 0, 100 and negative codes, so a caller can tell a
// refusal from a failed statement.
int refuse(const char *why) {
    constexpr int refused = 10;
    Trace("%s", why);
    return refused;
}

// Passes on the result of an operation on a virtual board's rows.
int traced(int code, const char *operation) {
    if (code != 0) Trace("ZVQ_update_cql_virtual : pb %s", operation);
    return code;
}

// False for a type that is no virtual board of a ZVQ board.
bool take_common_values(hardconf_table &board, const hardconf_table &zvq) {
    // These two are shared by each kind; the rest depends on which part of the board the virtual
    // one stands for.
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
    Trace("ZVQ_update_cql_virtual board = %d-%d type = %d operation = %d", crystal, coupler, type,
          static_cast<int>(change));
    board_rec board(crystal, coupler, type);
    board.asso_cryst = zvq.crystal;
    board.asso_cpl = zvq.cpl_nb;
    // A removal needs only the place and type, so it comes before the common values are copied.
    // The downloaded parameters are deleted only once the board's rows are gone.
    if (change == row_change::remove) {
        const int code = traced(delete_krv_board(board), "delete_krv_board");
        return code != 0 ? code : traced(DeleteCplDyn(crystal, coupler), "delete_CplDyn");
    }
    if (!take_common_values(board, zvq)) return refuse("ZVQ_update_cql_virtual : pb virtual type");
    return traced(change == row_change::update ? update_krv_board(board) : insert_krv_board(board, false),
                  "insert_krv_board");
}

int ZVQ_update_cql_all_virtuals(const hardconf_table &zvq, row_change change) {
    const int crystal = zvq.crystal, coupler = zvq.cpl_nb;
    const zdmg_cpl *part = gateway_part(crystal, coupler);
    Trace("ZVQ_update_cql_all_virtuals operation = %d", static_cast<int>(change));
    // Refused because the virtual positions are read from the gateway part in memory; a new
    // virtual board is inserted through ZVQ_update_cql_virtual, with its place given.
    if (change == row_change::insert) return refuse("ZVQ_update_cql_all_virtuals : CM_CREATE");
    if (part == nullptr) return refuse("ZVQ_update_cql_all_virtuals : mg_cpl = NULL !");
    const std::pair<int, int> virtuals[] = {
        {cpl_bra, part->bra_virtual_cpl}, {CPL_JQ, part->jq_virtual_cpl}, {cpl_z, part->z_virtual_cpl}};
    // True when the update turns the board into another specific ZVQ type. The virtual types then
    // follow from the new type; otherwise they stay as they are in memory.
    const bool other_board = change == row_change::update && is_ZVQ_board(zvq.cpl_type) &&
                             zvq.cpl_type != generic_ZVQ_board &&
                             zvq.cpl_type != varcpl_rout[crystal][coupler].cpl_type;
    // Stops at the first code that is not 0. Virtual boards handled before that keep their
    // changes, as nothing is undone here.
    for (const auto &[kind, position] : virtuals) {
        if (position == nowhere) continue;
        const zdmg_cpl *virtual_part = gateway_part(crystal, position);
        if (virtual_part == nullptr)
            return refuse("ZVQ_update_cql_all_virtuals : virtual -> mg_cpl = NULL !");
        // The link has to hold in both directions, or the rows of another board's virtual part
        // would be changed.
        if (virtual_part->associated_coupler != coupler)
            return refuse("ZVQ_update_cql_all_virtuals : virtual -> associated n'est pas la ZVQ !");
        const int type = other_board ? ZVQ_board_fictive_type(zvq.cpl_type, kind)
                                     : varcpl_rout[crystal][position].cpl_type;
        if (const int code = ZVQ_update_cql_virtual(type, crystal, position, zvq, change)) return code;
    }
    return 0;
}

// Answers `nowhere` without asking the database unless the rack is in memory and is a media
// gateway.
int ZVQ_get_virtual_position_from_database(int crystal, int coupler, int type) {
    std::int16_t position;
    if (!rack_in_memory(crystal) || !isRackMG(rack_table[crystal].rack_type)) return nowhere;
    const int code =
        sql2("SELECT cpl_nb INTO FROM HARDCONF WHERE crystal = ? AND asso_cpl = ? AND cpl_type = ?;",
             {position}, {crystal, coupler, type});
    // `position` is read only after a code of 0, as it has no value otherwise. A row below
    // first_virtual_position is a real board and does not count.
    const int found = code == 0 && position >= first_virtual_position ? position : nowhere;
    Trace("ZVQ_get_virtual_position_from_database : position carte fictive = %d", found);
    return found;
}
