// Media gateways: of one rack, with expansion racks, and the small ones that hang on a link.
#include "hardware/board_types.h"
#include "hardware/rack.h"
#include "hardware/virtual_couplers.h"
#include "schema/accesses.h"
#include "schema/audio.h"
#include "support/exchange/racks.h"

namespace {

// Board types as they stand in the rack's configuration. The voice board is used in all three
// kinds of gateway rack below.
constexpr int gateway_voice_board = 645, gateway_digital_board = 634, gateway_analog_board = 637;

// A gateway has sets of its own, voice guides, and a modem by which it is reached when the network is down.
int add_gateway(site &s, int gateway) {
    // Goes into the type of the address row, where hardware.cpp writes 0 for a set and 1 for a
    // registered terminal.
    constexpr int modem_of_gateway = 2;
    const int crystal = take_crystal(s);
    add_rack(s, crystal, long_gateway_rack, [&](auto &row) {
        // A main rack names itself, overriding the -1 that add_rack sets before it calls this.
        // Only the first gateway is the reference.
        row.mg_main_rack = crystal;
        row.mg_reference = gateway == 0;
    });
    // The boards have fixed positions in the gateway's own rack. Hence add_board_at, which leaves
    // s.last_board, the place where ordinary boards go on, unmoved.
    add_board_at(s, {crystal, 0}, peldu3_board);
    add_board_at(s, {crystal, last_board_position}, gateway_voice_board, associated_with({crystal, 0}));
    add_board_at(s, {crystal, 1}, gateway_digital_board);
    // The places join the queue that take_terminal empties before it adds a board, so sets
    // equipped later land on the gateways.
    offer_terminals(s, {crystal, 1}, gateway_digital_board, jq32_board);
    add_board_at(s, {crystal, 2}, gateway_analog_board);
    offer_terminals(s, {crystal, 2}, gateway_analog_board, analog_board);
    s.row<adrfict_table>([&](auto &row) {
        row.type = modem_of_gateway;
        row.instance = gateway;
        // All the modems share one coupler of the hybrid crystal, with the gateway's index as
        // position.
        put_at(row, {hybrid_crystal, coupler_of_modems, gateway});
        row.nulog_z_cp = -1;
        row.asso_cr = crystal;
        row.numan = number(gateway_modem_numbers, gateway);
    });
    s.row<siglbck_table>([&](auto &row) {
        row.crystal = crystal;
        row.call_number = outside_number(crystal);
    });
    s.row<smloc_table>([&](auto &row) {
        row.submsg_id = 1;
        row.crystal = crystal;
        // This is where the voice board was put above; the two must move together.
        row.coupler = last_board_position;
    });
    s.rows<mgvgidlg_table>(4, [&](auto &row, int n) {
        row.crystal = crystal;
        row.instance = n + 1;
        row.vg_index = n + 1;
    });
    return crystal;
}

// It has a further IP board, and a mixed board whose terminals are those of three virtual ones.
void add_expansion_rack(site &s, int main_crystal, MGRackRole role) {
    constexpr int link_board = 40, first_main_link = 23, first_link = 26, links = 2, first_virtual = 9;
    const int crystal = take_crystal(s);
    add_rack(s, crystal, long_gateway_rack, [&](auto &row) {
        row.mg_rack_role = role;
        row.mg_main_rack = main_crystal;
    });
    add_board_at(s, {crystal, 0}, gateway_voice_board);
    // Each expansion takes its own pair of positions in the main rack: the first 23 and 24, a role
    // one higher 25 and 26. In its own rack the links are always at 26 and 27. add_link_boards
    // gives the far end type 41, one above link_board.
    for (int n = 0; n < links; ++n)
        add_link_boards(s, {main_crystal, first_main_link + links * (role - mg_first_expansion) + n},
                        {crystal, first_link + n}, link_board);
    const place ip_board{crystal, 1}, mixed_board{crystal, 2};
    constexpr int type = 649;
    const auto virtual_board = [](int kind) { return ZVQ_board_fictive_type(type, kind); };
    place at{crystal, first_virtual};
    add_board_at(s, ip_board, wft3_board);
    add_board_at(s, at, gateway_voice_board, associated_with(ip_board));
    add_board_at(s, mixed_board, type);
    for (const auto &[board, serves_as] : {std::pair<int, int>{virtual_board(cpl_bra), basic_board},
                                           {virtual_board(CPL_JQ), jq32_board},
                                           {virtual_board(cpl_z), analog_board}}) {
        // Moves on before use, as position 9 already has the voice board of the IP board. The
        // three virtual boards thus stand at 10, 11 and 12. Their terminals are offered under the
        // ordinary board types, so take_terminal hands them out like any others.
        ++at.coupler;
        add_board_at(s, at, board, associated_with(mixed_board));
        offer_terminals(s, at, board, serves_as);
    }
}

void add_small_gateway(site &s) {
    const place at{take_crystal(s), 0};
    add_rack(s, at.crystal, gateway_by_itself, [&](auto &row) { row.mg_main_rack = at.crystal; });
    // The inner add_board runs first and puts the link board in an ordinary rack, pointing to this
    // gateway. The place it returns goes into the main board, so that each names the other.
    add_board_at(s, at, small_gateway_main_board,
                 associated_with(add_board(s, gateway_link_board, associated_with(at))));
    add_board_at(s, {at.crystal, last_board_position}, gateway_voice_board, associated_with(at));
}

}  // namespace

// Crystals are handed out in the order of these calls, and rack names and call numbers derive from
// them. Both expansion racks belong to the last gateway, so at least one must have been added:
// otherwise last would still be 0.
void add_gateways(site &s) {
    int last = 0;
    for (int gateway = 0; gateway < s.share(32); ++gateway) last = add_gateway(s, gateway);
    add_expansion_rack(s, last, mg_first_expansion);
    add_expansion_rack(s, last, mg_second_expansion);
    add_small_gateway(s);
}
