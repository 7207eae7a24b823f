/*
 * Records in a board's parameters which board is at the other end of its link, gives the signaling
 * backup its starting values, and answers questions about board types and MAC addresses. The
 * functions that set a link write through `pt_param` unchecked, so the board must have its
 * parameters by then. `nowhere` stands for an end that is not known.
 */
#include "hardware/boards/board_links.h"

#include "base/byte.h"
#include "check/node_descriptor.h"
#include "hardware/coupler_kinds.h"
#include "hardware/equipment.h"
#include "hardware/equipment_numbers.h"

namespace {

constexpr std::uint8_t link_set_up = 3;

board_link new_link(int asso_cryst, int asso_cpl, bool volume_sys, int loc_volume, int remote_node = 0) {
    return {.crystal = byte(asso_cryst),
            .coupler = byte(asso_cpl),
            .state = link_set_up,
            .volume_sys = volume_sys,
            .loc_volume = byte(loc_volume),
            .remote_node = byte(remote_node)};
}

// All UQ2 links of crystal 0 share one phantom behind its couplers.
bool create_uq2_phantom(creation_error &error) {
    constexpr int coupler = 30;
    terminaison *phantom = newtel<terminaison>();
    if (phantom == nullptr) return error.no_memory();
    // Both bounds are the same, so there is one number to be had. The caller therefore checks
    // `neqt_uq2` before it asks for a phantom.
    const int neqt = find_neqt_free(uq2_phantom_neqt(), uq2_phantom_neqt());
    if (neqt < 0) return error.no_neqt();
    data_for_monitel.neqt_uq2 = neqt;
    phantom->typterm = phantom_terminal;
    enter_terminal(neqt, *phantom);
    fill_adrphy(neqt, 0, coupler, 0, coupler_terminal);
    return true;
}

}  // namespace

void link_set_association(int crystal, int coupler, int asso_cryst, int asso_cpl, bool volume_sys,
                          int loc_volume) {
    varcpl[crystal][coupler].pt_param->link = new_link(asso_cryst, asso_cpl, volume_sys, loc_volume);
}

void link_set_double_association(int crystal, int coupler, int asso_cryst, int asso_cpl, bool volume_sys,
                                 int loc_volume) {
    cpl_param &board = *varcpl[crystal][coupler].pt_param;
    // Both links start as equal copies.
    board.link = board.second_link = new_link(asso_cryst, asso_cpl, volume_sys, loc_volume);
}

void link_set_defaults(int crystal, int coupler, bool volume_sys, int loc_volume, int remote_node) {
    varcpl[crystal][coupler].pt_param->link = new_link(nowhere, nowhere, volume_sys, loc_volume, remote_node);
}

bool uq2_link_init(int crystal, int coupler, int asso_cryst, int asso_cpl, creation_error &error) {
    const bool linked = asso_cryst != nowhere;
    // The other end has to be the coupler just before, in the same crystal: coupler 5 goes with
    // `asso_cpl` 4. Otherwise the position is emptied and the error names the table.
    if (linked && (asso_cryst != crystal || asso_cpl + 1 != coupler)) {
        fill_empty_krv3_board(crystal, coupler);
        return error.set(incident_inconsistent, table_number("HARDCONF"));
    }
    // -1 means that there is no phantom yet, so the first link creates it and later ones share it.
    // On failure the link is left as it was.
    if (linked && crystal == 0 && data_for_monitel.neqt_uq2 == -1 && !create_uq2_phantom(error)) return false;
    board_link &link = varcpl[crystal][coupler].pt_param->link;
    link.associated = linked;
    link.crystal = byte(asso_cryst);
    link.coupler = byte(asso_cpl);
    return true;
}

bool board_type_differs(int type, int crystal, int coupler) {
    // The index is checked before the table is read; a position that does not exist counts as
    // different.
    return !OK_index_varcpl(crystal, coupler) || varcpl_rout[crystal][coupler].cpl_type != type;
}

bool ini_signaling_backup(int crystal, int coupler) {
    zdmg_cpl *part = varcpl[crystal][coupler].pt_assoc;
    if (part == nullptr) return false;
    part->backup_numbered = false;
    part->backup_crystal = part->backup_cpl = part->backup_term = nowhere;
    part->call_attempts = 3;
    part->nb_waited_digits = 4;
    part->delay_between_calls = 120;
    part->delay_tftp_req = part->delay_resurection = 60;
    part->backup_type = 0;
    part->first_retrans = part->retransmission = 10;
    part->keep_alive = 5;
    part->upd_lost = 15;
    return true;
}

bool board_with_MAC_address(int crystal, int coupler) {
    if (!OK_index_varcpl(crystal, coupler)) return false;
    const coupleur_rout &board = varcpl_rout[crystal][coupler];
    return has_mac_address(board.type_cpl) || board.cpl_type == small_gateway_main_board;
}

bool MacAddressFilled() {
    for (int coupler = 0; coupler <= last_coupler; ++coupler) {
        const zdip_cpl *part = varcpl[0][coupler].pt_ip;
        // A board without its IP part counts as one without an address. If crystal 0 has no board
        // of this kind, the answer is true.
        if (varcpl_rout[0][coupler].type_cpl == cpl_korvu_of_pc && (part == nullptr || !part->mac_present))
            return false;
    }
    return true;
}
