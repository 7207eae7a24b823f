// Racks with their boards. The call server's own racks, 0 and 19, are left to the first
// check, as on a real site; only an exchange on CPU boards is given its rack 0 here.
#include <algorithm>

#include "check/dimensions.h"
#include "hardware/board_types.h"
#include "hardware/boards/board_parameters.h"
#include "hardware/boards/clock_sources.h"
#include "hardware/rack.h"
#include "schema/accesses.h"
#include "schema/ip.h"
#include "support/exchange/racks.h"

namespace {

constexpr int most_boards = 7000;
constexpr int auxiliary_board = 23;

// A board takes the records of all its accesses, used or not. Some kinds have more than their type tells.
int accesses_of(int type) {
    const board_type &board = type_of_board(type);
    return value_of(board.kind, {{{21, 22}, 1}, {{3, 29}, 4}, {{66}, 6}}, board.accesses);
}

// It is reached over IP from the first of the call server's IP boards.
place add_large_rack(site &s) {
    const place at{take_crystal(s), 0, 0};
    add_rack(s, at.crystal, large_act_rack, [&](auto &row) { row.pari_number = pari_of(s, at.crystal); });
    add_board_at(s, at, rack_ip_board);
    s.row<intact_table>([&](auto &row) {
        row.crystal = at.crystal;
        row.a_rack_address = hybrid_crystal;
        row.a_board_address = 1;
    });
    return at;
}

// Twin CPUs, each with a voice mail and a board for its guides.
void add_cpu_rack(site &s) {
    constexpr int main_rack = 1;
    add_rack(s, 0, large_act_rack, [](auto &row) { row.rack_role = main_rack; });
    for (const int coupler : {6, 20})
        add_board_at(s, {0, coupler}, cpu6_board, [](auto &row) { row.vmu = row.bool_one = 1; });
}

}  // namespace

int take_crystal(site &s) {
    if (++s.last_crystal == atm_crystal) s.last_crystal = first_remote_atm_crystal + remote_atm_crystals;
    s.expect(s.last_crystal > last_crystal, "A further rack");
    return s.last_crystal;
}

void add_rack(site &s, int crystal, int type, const std::function<void(class_rack_table &)> &columns) {
    s.row<class_rack_table>([&](auto &row) {
        row.rack_id = crystal;
        row.rack_type = type;
        row.rack_role = 2;
        row.sig_mode = 1;
        row.mg_rack_role = mg_main;
        row.mg_main_rack = -1;
        row.mg_law = law_of_system;
        row.name = formatted("Building %d", crystal);
        if (columns) columns(row);
    });
}

// Of the boards that are sent parameters, those at every fourth position have their own.
void add_board_at(site &s, const place &at, int type, const board_columns &columns) {
    const bool has_own_parameters = IsCplDyn(type) && at.coupler % 4 == 2;
    s.row<hardconf_table>([&](auto &row) {
        row.crystal = at.crystal;
        row.cpl_nb = at.coupler;
        row.cpl_type = type;
        row.sync_prio = no_clock_source;
        row.asso_cryst = row.asso_cpl = nowhere;
        row.par_by_def = !has_own_parameters;
        if (columns) columns(row);
    });
    ++s.boards;
    s.accesses += gets_accesses_one_by_one(type) ? 0 : accesses_of(type);
    s.rows<cpl_dyn_table>(has_own_parameters ? MaxDynParam(type) : 0, [&](auto &row, int n) {
        row.rack = at.crystal;
        row.board = at.coupler;
        row.idx = n;
        row.val = n % 16;
    });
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

place add_board(site &s, int type, const board_columns &columns) {
    place &at = s.last_board;
    if (at.coupler >= last_board_position) at = add_large_rack(s);
    ++at.coupler;
    add_board_at(s, at, type, columns);
    return at;
}

place add_board(site &s, int type) { return add_board(s, type, {}); }

board_columns associated_with(const place &other) {
    return [other](hardconf_table &row) {
        row.asso_cryst = other.crystal;
        row.asso_cpl = other.coupler;
    };
}

void add_link_boards(site &s, const place &main, const place &remote, int main_type) {
    add_board_at(s, main, main_type, associated_with(remote));
    add_board_at(s, remote, main_type + 1, associated_with(main));
}

int free_accesses(const site &s) {
    constexpr int records = 1678, of_call_server = 4;
    return records - of_call_server - s.accesses;
}

void offer_terminals(site &s, place at, int type, int as_type) {
    for (at.position = 0; at.position <= type_of_board(type).last_term; ++at.position)
        s.free_terminals[as_type].push_back(at);
}

place take_terminal(site &s, int board_type) {
    std::deque<place> &free = s.free_terminals[board_type];
    if (free.empty()) offer_terminals(s, add_board(s, board_type), board_type, board_type);
    const place at = free.front();
    free.pop_front();
    return at;
}

static void add_fictive_address(site &s, int type, int instance, int companion) {
    const int terminals = type_of_board(fictive_JQ_board).last_term + 1;
    const place at{crystal_of_ip_sets, 1 + s.ip_addresses / terminals, s.ip_addresses % terminals};
    ++s.ip_addresses;
    if (at.position == 0) add_board_at(s, at, fictive_JQ_board);
    s.row<adrfict_table>([&](auto &row) {
        row.type = type;
        row.instance = instance;
        put_at(row, at);
        row.nulog_z_cp = companion;
    });
}

void add_fictive_address(site &s, int nulog, int companion) { add_fictive_address(s, 0, nulog, companion); }

void add_registration_addresses(site &s) {
    constexpr int registered_terminal = 1, terminals = 50;
    for (int n = 0; n < terminals; ++n) add_fictive_address(s, registered_terminal, n, -1);
}

void add_hardware(site &s) {
    if (s.runs_on_cpu_boards()) add_cpu_rack(s);
    add_older_racks(s);
    add_gateways(s);
    add_rack(s, crystal_of_ip_sets, ip_phone_rack);
    add_base_stations(s);
    add_audio(s);
}

// They stand in pairs of racks, which take the crystals that are left. Most join the two racks: link boards
// need none of the ranges of equipment, of which the others leave few.
void add_spare_boards(site &s) {
    const int boards = s.share(most_boards);
    while (s.boards < boards) {
        const int pairs = std::max((s.share(last_crystal) - s.last_crystal) / 2, 1);
        const int end = s.boards + std::min((boards - s.boards) / pairs, 2 * last_board_position);
        place main = add_large_rack(s), remote{take_crystal(s), 0};
        add_rack(s, remote.crystal, large_act_rack);
        for (; s.boards + 2 <= end; ++remote.coupler) {
            ++main.coupler;
            add_link_boards(s, main, remote);
        }
        if (s.boards < end) add_board_at(s, remote, auxiliary_board);
    }
}
