// An ATM switch with its ports and connections, and the racks that hang on it over the backbone.
#include "schema/atm.h"

#include "datanet/atm/atm_boards.h"
#include "datanet/atm/atm_kinds.h"
#include "hardware/board_types.h"
#include "support/exchange/data_network.h"
#include "support/exchange/racks.h"

namespace {

// The couplers are handed out by hand, so boards added here must keep out of each other's way. The
// main rack has a board at 0, E1 boards from 2 on, the switch at 4, line boards at 12 and 13 and
// link boards from 14 on.
constexpr int coupler_of_switch = 4, first_link_coupler = 14, E1_ports = 8;
// The switches and ports of an exchange share 99 equipment numbers, and the other boards leave these 25
// ports.
constexpr int most_line_ports = 25;
constexpr int most_connections = 1000, most_descriptors = 25;
constexpr int multipoint_connections = 2, leaves = 4;  // of each

template <class Row>
void put_on(Row &row, const place &port) {
    row.no_act = port.crystal;
    row.no_card = port.coupler;
    row.no_port = port.position;
}

// The entry for PERM_CNX counts the point-to-point connections and the multipoint roots together,
// because add_connections numbers both in one sequence. Whoever adds rows there has to raise the
// size here.
void add_sizes(site &s) {
    const std::pair<const char *, int> sizes[] = {
        {"PORT", 50},         {"PORT_E1", 50},
        {"INTERN_CNX", 100},  {"PERM_CNX", s.share(most_connections) + multipoint_connections},
        {"SWITCH_CNX", 200},  {"PERM_TRAFF", most_descriptors},
        {"PNNI_ADR", 10},     {"BROADCAST_CF", 10 * leaves},
        {"UNI_ADR_REG", 150}, {"UNI_NET_ADR_REG", 20},
        {"API_SAP", 50},      {"LANE_ELAN", 10},
        {"LANE_FILTER", 100}, {"LANE_LEC", 110},
        {"LANE_MAC", 100}};
    std::string file;
    for (const auto &[name, size] : sizes) file += formatted("CFG_MAX_ATM.%s (Value) = %d\n", name, size);
    s.write("ATM.cfg", file);
    s.write("pnni/pnnid.conf", "# Sizes of the routing tables\nnode : 100\naddr : 256\nlink : 40\n");
}

// The address ends in two hexadecimal digits each for rack, coupler and position, which keeps it
// different for each port while all three stay below 256. Rack 1, coupler 12, position 3 gives
// 000000010c03.
void add_port(site &s, const place &port, int board_type) {
    s.row<atm_port_table>([&](auto &row) {
        put_on(row, port);
        row.max_vpc = 255;
        row.max_vcc = 1023;
        row.band_width = atm_band_width(board_type);
        row.station_address = formatted("000000%02x%02x%02x", port.crystal, port.coupler, port.position);
    });
}

void add_switch(site &s, int crystal) {
    add_rack(s, crystal, large_act_rack);
    add_board_at(s, {crystal, coupler_of_switch}, jkf8_board);
}

// The board gets one ATM port at the position in `at`, and eight E1 rows whose positions run from
// 0 to 7 whatever that position is.
void add_E1_board(site &s, const place &at) {
    add_board_at(s, at, E1_board);
    add_port(s, at, E1_board);
    s.rows<atm_portE1_table>(E1_ports, [&](auto &row, int n) {
        put_on(row, {at.crystal, at.coupler, n});
        row.access_rack = row.access_board = row.access_nb = nowhere;
    });
}

// Each remote rack has a pair of link boards whose lines go over four E1 ports, and a path for connections.
void add_remote_racks(site &s, int racks) {
    // On the main rack the nth remote rack takes coupler 2 + n for E1 and 14 + n for the links, so
    // two remote racks fill couplers 2 and 3, just below the switch. On its own rack each uses 2
    // and 14.
    constexpr int first_E1_coupler = 2;
    std::string links, paths;
    for (int n = 0; n < racks; ++n) {
        const int crystal = first_remote_atm_crystal + n;
        const place main{atm_crystal, first_E1_coupler + n, 0}, remote{crystal, first_E1_coupler, 0};
        add_switch(s, crystal);
        add_E1_board(s, main);
        add_E1_board(s, remote);
        add_link_boards(s, {atm_crystal, first_link_coupler + n}, {crystal, first_link_coupler});
        const auto on = [](const place &at) { return formatted("CR=%d CPL=%d", at.crystal, at.coupler); };
        // An entry goes from the link board of the main rack through its E1 ports to the backbone,
        // and then in reverse order to the link board of the remote rack. The four ports 0..3 are
        // matched by the four channels 32..35 on both sides.
        links += "INTa " + on({atm_crystal, first_link_coupler + n}) + " Port_E1 0..3 " + on(main) +
                 " Port_SDH " + on(main) + " VP=1 VC=32..35\nATM_Backbone\nPort_SDH " + on(remote) +
                 " VP=1 VC=32..35 Port_E1 0..3 " + on(remote) + " INTb " + on({crystal, first_link_coupler}) +
                 "\n";
        paths += formatted("CR=%d, VP=1, VC=32 .. 1000 | CR=%d\n", atm_crystal, crystal);
    }
    s.write("ATM_ICL.cfg", links);
    s.write("ATM_Icr.cfg", paths);
}

// Their boards go round the racks.
std::vector<place> add_line_ports(site &s, int racks) {
    constexpr int couplers[] = {12, 13};
    const int of_a_board = max_port_dfn(dfn25_board);
    std::vector<place> ports;
    // Boards fill the first coupler of all racks before the second. With two racks, boards 0 to 3
    // come to main 12, remote 12, main 13 and remote 13. As there are two couplers, there must be
    // no more than twice as many boards as racks.
    for (int n = 0; n < s.share(most_line_ports, of_a_board + 1); ++n) {
        const int board = n / of_a_board, rack = board % racks;
        ports.push_back({rack == 0 ? atm_crystal : first_remote_atm_crystal + rack - 1,
                         couplers[board / racks], n % of_a_board});
        // Position 0 is the first one met of each board, so the board is added once and ahead of
        // its ports.
        if (n % of_a_board == 0) add_board_at(s, ports.back(), dfn25_board);
        add_port(s, ports.back(), dfn25_board);
    }
    return ports;
}

void add_connections(site &s, const std::vector<place> &ports) {
    const int connections = s.share(most_connections), descriptors = s.share(most_descriptors);
    s.rows<traff_desc_table>(descriptors, [](auto &row, int n) { row.traffic_desc_index = n; });
    s.rows<pt_to_pt_cnx_table>(connections, [&](auto &row, int n) {
        // The connections form a ring in which each port is joined to the one before it. With five
        // ports, connection 0 joins ports 0 and 4, and connection 1 joins 1 and 0. Adding the size
        // before taking one away keeps the index from going below zero; an empty list would divide
        // by zero.
        const place &a = ports[n % ports.size()], &b = ports[(n + ports.size() - 1) % ports.size()];
        row.cnx_index = n;
        row.cnx_type = vc_permanent_cnx;
        row.no_act_pt_a = a.crystal;
        row.no_card_pt_a = a.coupler;
        row.no_port_pt_a = a.position;
        row.no_act_pt_b = b.crystal;
        row.no_card_pt_b = b.coupler;
        row.no_port_pt_b = b.position;
        row.t_descr_idx_atob = row.t_descr_idx_btoa = n % descriptors;
    });
    s.rows<multi_pt_cnx_root_table>(multipoint_connections, [&](auto &row, int n) {
        // The indexes go on behind those of the point-to-point connections, so that no index is
        // used twice.
        row.cnx_index = connections + n;
        row.cnx_type = vc_permanent_cnx;
        put_on(row, ports[0]);
    });
    s.rows<multi_pt_cnx_leaf_table>(multipoint_connections * leaves, [&](auto &row, int n) {
        row.cnx_index = connections + n / leaves;
        row.leaf_index = n % leaves;
        // Leaves take ports from the end of the list while the root has the first. Five ports put
        // the leaves on 4, 3, 2 and 1, and with fewer than four the index would wrap round below
        // zero.
        put_on(row, ports[ports.size() - 1 - n % leaves]);
    });
}

void add_addresses(site &s, const std::vector<place> &ports) {
    s.rows<atm_pnni_adr_table>(s.share(10), [&](auto &row, int n) {
        row.pnni_address_id = n;
        row.address = formatted("39250f%02d", n);
        row.add_length = 32;
        put_on(row, ports[n % ports.size()]);
    });
    // Six fixed digits and 34 counted ones make the 40 hexadecimal digits of a 20-byte ATM
    // address.
    s.rows<ATM_address_table>(s.share(256), [](auto &row, int n) {
        row.atm_id = n;
        row.atm_address = formatted("39250f%034d", n);
    });
    const int lans = s.share(10);
    s.rows<atm_elan_table>(lans, [](auto &row, int n) {
        row.elan_id = n;
        row.elan_name = formatted("lan%d", n);
    });
    s.rows<atm_efilt_table>(s.share(100), [&](auto &row, int n) {
        row.elan_filter_id = n;
        row.elan_id = n % lans;
    });
}

}  // namespace

void add_atm(site &s) {
    const int remote_racks = s.share(remote_atm_crystals, 1);
    add_sizes(s);
    add_switch(s, atm_crystal);
    add_board_at(s, {atm_crystal, 0}, peww_board);
    add_port(s, s.atm_access_board, zqv155_board);
    add_remote_racks(s, remote_racks);
    // The remote racks must exist by now, since the line boards are spread over them and the main
    // rack. The ports that come back are the only ones that connections and addresses use.
    const std::vector<place> ports = add_line_ports(s, 1 + remote_racks);
    add_connections(s, ports);
    add_addresses(s, ports);
}
