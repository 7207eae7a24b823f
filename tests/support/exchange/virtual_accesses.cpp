// Accesses that are carried by ISDN, frame relay or ATM: to other sites, and to a rack of this one.
#include "datanet/atm/atm_boards.h"
#include "hardware/board_types.h"
#include "schema/accesses.h"
#include "schema/atm.h"
#include "support/exchange/trunks.h"
#include "trunks/digital_access.h"
#include "trunks/trunk_groups.h"

namespace {

// The values run 2, 3, 4, 5 without a gap, and add_compressing_board relies on that when it counts
// down from the last one.
enum virtual_type { over_isdn = 2, over_atm, over_both, over_frame_relay };

void add_fixed_access(site &s, const place &at) {
    s.row<tfixacc_table>([&](auto &row) {
        put_at(row, at);
        row.acc_ident = outside_number(at.crystal);
        row.acc_rate = 64;
        row.maxi_info_field_size = 1600;
    });
}

// The board has a fixed access, and the virtual ones behind it.
void add_compressing_board(site &s) {
    const int group = add_trunk_group(s, typjo_t2, compressed_accesses);
    place at = add_board(s, rxve_board);
    add_fixed_access(s, at);
    for (at.position = 1; at.position <= s.share(compute_nb_virtual_acc(rxve_board, 0), 1); ++at.position) {
        add_primary_access(s, group, at, compressed_channels / 2);
        s.row<virtacc_table>([&](auto &row) {
            put_at(row, at);
            // Positions 1, 2, 3, 4 give 5, 4, 3, 2, which is frame relay, both, ATM and ISDN, and
            // position 5 starts again at 5. A board with a single virtual access thus has frame
            // relay.
            row.virtual_type = over_frame_relay - (at.position - 1) % 4;
            row.dlci_or_cr = 16 + at.position;
            row.cir_or_co = 8;
            row.isdn_comp_num = outside_number(at.position);
        });
    }
}

void add_rack_over_frame_relay(site &s) {
    constexpr int frame_relay = 1, fixed_access = 4;
    const place remote{take_crystal(s), 1};
    add_rack(s, remote.crystal, small_act_rack);
    // The two boards name each other. The remote place is fixed before either is made, so the main
    // board can refer to it, and the remote one then refers to the place that add_board answered.
    const place main = add_board(s, rxv_a_side_board, associated_with(remote));
    add_board_at(s, remote, rxv_b_side_board, associated_with(main));
    for (const place &end : {main, remote}) add_fixed_access(s, {end.crystal, end.coupler, fixed_access});
    s.row<intact_table>([&](auto &row) {
        row.crystal = remote.crystal;
        row.coupler = remote.coupler;
        row.a_rack_address = main.crystal;
        row.a_board_address = main.coupler;
        row.a_support_type = row.b_support_type = frame_relay;
        row.dlci = 16;
        row.back_up_number = outside_number(remote.crystal);
    });
}

void add_accesses_on_channels(site &s) {
    const int group = add_trunk_group(s, typjo_t2, accesses_without_fictive_trunks);
    s.atm_access_board = add_board(s, zqv155_board);
    // The copy moves while s.atm_access_board keeps the board itself. The position is raised
    // before it is compared, so the board's own place is left out, and s.accesses counts each
    // access made.
    for (place at = s.atm_access_board; ++at.position <= s.share(8, 1); ++s.accesses) {
        add_primary_access(s, group, at);
        s.row<atmacc_table>([&](auto &row) {
            put_at(row, at);
            row.pcm_number = 1;
            row.ts_used = t2_channels;
            row.vc_value = 32 + at.position;
        });
    }
}

void add_signalled_access(site &s) {
    const place at = add_board(s, dfn_access_board);
    add_primary_access(s, add_trunk_group(s, typjo_t2), at);
    s.row<dfnacc_table>([&](auto &row) {
        put_at(row, at);
        // Six characters and a number padded with zeros to 34 make 40 in all, whatever the
        // crystal.
        row.atm_adress = formatted("39250f%034d", at.crystal);
        row.nb_comm_vcc = 3;
    });
}

}  // namespace

void add_virtual_accesses(site &s) {
    for (int n = 0; n < s.share(2, 1); ++n) {
        add_compressing_board(s);
        add_rack_over_frame_relay(s);
        add_signalled_access(s);
    }
    // Called once, outside the loop, because s.atm_access_board holds a single board and a second
    // call would replace it.
    add_accesses_on_channels(s);
}
