// Racks and media gateways with their boards, and the base stations of the cordless system. The call server's
// own racks, 0 and 19, are left to the first check, as on a real site.
#include <algorithm>

#include "hardware/board_types.h"
#include "hardware/boards/clock_sources.h"
#include "hardware/rack.h"
#include "schema/accesses.h"
#include "schema/audio.h"
#include "schema/boards.h"
#include "schema/dect.h"
#include "schema/ip.h"
#include "support/exchange/site.h"

namespace {

constexpr int first_gateway = 1, most_gateways = 15;
constexpr int atm_crystal = 16, crystal_of_ip_sets = 17;
constexpr int first_crystal = hybrid_crystal + 1;
constexpr int large_rack = 2, small_gateway = 31, large_gateway = 33;

// Boards that have no name in the model.
constexpr int rack_ip_board = 163, analog_board = 3, dect_board = 76, gateway_voice_board = 645,
              gateway_digital_board = 634, gateway_analog_board = 637, auxiliary_board = 23,
              board_without_coupler = 30;

void add_rack(site &s, int crystal, int type, bool is_reference = false) {
    s.row<class_rack_table>([&](auto &row) {
        row.rack_id = crystal;
        row.rack_type = type;
        row.rack_role = 2;
        row.sig_mode = 1;
        row.mg_rack_role = mg_main;
        row.mg_main_rack = -1;
        row.mg_law = law_of_system;
        row.mg_reference = is_reference;
        row.name = formatted("Building %d", crystal);
    });
}

void add_board_at(site &s, const place &at, int type, int associated_coupler = nowhere) {
    s.row<hardconf_table>([&](auto &row) {
        row.crystal = at.crystal;
        row.cpl_nb = at.coupler;
        row.cpl_type = type;
        row.sync_prio = no_clock_source;
        row.asso_cryst = associated_coupler == nowhere ? nowhere : at.crystal;
        row.asso_cpl = associated_coupler;
        row.par_by_def = 1;
        row.radio_cpl_nb = type == dect_board ? s.boards % 64 : 0;
    });
    ++s.boards;
    if (!exist_ethernet_param(type, 0)) return;
    s.row<etherpar_table>([&](auto &row) {
        row.crystal = at.crystal;
        row.coupler = at.coupler;
        row.board_IP_addr = formatted("10.1.%d.%d", at.crystal, at.coupler + 1);
        row.netmask_IP = "255.255.0.0";
        row.g_way_IP_addr = "10.1.0.254";
        row.lst164gk_number = -1;
    });
}

void offer_terminals(site &s, place at, int type, int as_type) {
    for (at.position = 0; at.position <= type_of_board(type).last_term; ++at.position)
        s.free_terminals[as_type].push_back(at);
}

// A gateway has sets of its own, voice guides, and a modem by which it is reached when the network is down.
void add_gateway(site &s, int gateway) {
    constexpr int modem_of_gateway = 2;
    const int crystal = first_gateway + gateway;
    add_rack(s, crystal, large_gateway, gateway == 0);
    add_board_at(s, {crystal, 0}, peldu3_board);
    add_board_at(s, {crystal, last_board_position}, gateway_voice_board, 0);
    add_board_at(s, {crystal, 1}, gateway_digital_board);
    offer_terminals(s, {crystal, 1}, gateway_digital_board, jq32_board);
    add_board_at(s, {crystal, 2}, gateway_analog_board);
    offer_terminals(s, {crystal, 2}, gateway_analog_board, analog_board);
    s.row<adrfict_table>([&](auto &row) {
        row.type = modem_of_gateway;
        row.instance = gateway;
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
        row.coupler = last_board_position;
    });
    s.rows<mgvgidlg_table>(4, [&](auto &row, int n) {
        row.crystal = crystal;
        row.instance = n + 1;
        row.vg_index = n + 1;
    });
}

void add_base_stations(site &s) {
    s.row<pari_table>([](auto &row) { row.octal_value = "10042000014"; });
    s.rows<campus_dect>(s.share(8), [](auto &row, int n) { row.node = own_node + 1 + n; });
    for (int board = 0; board < s.share(64, 1); ++board) {
        const place at = add_board(s, dect_board);
        s.rows<rfp_table>(number_of_rfps(dect_board), [&](auto &row, int n) {
            row.crystal = at.crystal;
            row.cpl_nb = at.coupler;
            row.rfp_num = n;
            row.loc_base = formatted("Floor %d", n);
        });
    }
}

void add_signal_processors(site &s) {
    for (int board = 0; board < s.share(8, 1); ++board) {
        const place at = add_board(s, hvk_board_type);
        s.rows<mod_conf_table>(3, [&](auto &row, int dsp) {
            row.rack = at.crystal;
            row.board = at.coupler;
            row.dsp = dsp;
        });
    }
}

// A board of the exchange's own racks carries each of them.
void add_older_racks(site &s) {
    constexpr int first_rack = 256, rack_type = 5, carrier = 27, line_configuration = 6;
    constexpr int positions = 52, older_board = 420, circuits = 4;
    for (int rack = first_rack, left = s.share(10 * positions); left > 0; ++rack, left -= positions) {
        const place at = add_board(s, carrier);
        s.run("UPDATE HARDCONF SET asso_cryst = ?, us_type = ? WHERE crystal = ? AND cpl_nb = ?",
              {rack, line_configuration, at.crystal, at.coupler});
        add_rack(s, rack, rack_type);
        const int boards = std::min(left, positions);
        s.rows<usconfig_table>(boards, [&](auto &row, int position) {
            row.rack = rack;
            row.position = position;
            row.board_type = older_board;
            row.nb_cct = circuits;
        });
        s.boards += boards;
    }
}

}  // namespace

place add_board(site &s, int type) {
    place &at = s.last_board;
    if (at.coupler >= last_board_position) {
        at = {at.crystal == nowhere ? first_crystal : at.crystal + 1, 0, 0};
        add_rack(s, at.crystal, large_rack);
        add_board_at(s, at, rack_ip_board);
    }
    ++at.coupler;
    add_board_at(s, at, type);
    return at;
}

int add_atm_rack(site &s, std::initializer_list<std::pair<int, int>> boards) {
    add_rack(s, atm_crystal, large_rack);
    for (const auto &[coupler, type] : boards) add_board_at(s, {atm_crystal, coupler}, type);
    return atm_crystal;
}

place take_terminal(site &s, int board_type) {
    std::deque<place> &free = s.free_terminals[board_type];
    if (free.empty()) offer_terminals(s, add_board(s, board_type), board_type, board_type);
    const place at = free.front();
    free.pop_front();
    return at;
}

void add_fictive_address(site &s, int nulog, int companion) {
    const int terminals = type_of_board(fictive_JQ_board).last_term + 1;
    const place at{crystal_of_ip_sets, 1 + s.ip_addresses / terminals, s.ip_addresses % terminals};
    ++s.ip_addresses;
    if (at.position == 0) add_board_at(s, at, fictive_JQ_board);
    s.row<adrfict_table>([&](auto &row) {
        row.instance = nulog;
        put_at(row, at);
        row.nulog_z_cp = companion;
    });
}

void add_hardware(site &s) {
    for (int gateway = 0; gateway < s.share(most_gateways); ++gateway) add_gateway(s, gateway);
    add_rack(s, crystal_of_ip_sets, ip_phone_rack);
    add_rack(s, voice_mail_crystal, small_gateway);
    add_board_at(s, {voice_mail_crystal, 1}, owu_board);
    add_older_racks(s);
    add_base_stations(s);
    add_signal_processors(s);
}

// An exchange has equipment numbers for 2,857 couplers. The boards beyond them are of a type that makes none.
void add_spare_boards(site &s) {
    while (s.boards < s.share(2500)) add_board(s, auxiliary_board);
    while (s.boards < s.share(7000)) add_board(s, board_without_coupler);
}
