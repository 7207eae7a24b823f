// Data terminals with their modems, X.25 on the digital accesses, and an ATM switch with its connections.
#include "hardware/board_types.h"
#include "schema/atm.h"
#include "schema/data.h"
#include "schema/groups.h"
#include "schema/stations.h"
#include "schema/x25.h"
#include "support/exchange/site.h"
#include "translator/number_classes.h"

namespace {

constexpr int data_board = 24;

void add_terminals(site &s) {
    const int groups = s.share(15);
    s.rows<tabgtna_table>(groups, [&](auto &row, int n) {
        s.plan(number(data_group_numbers, n), tsl_data, data_group, n);
        row.gtna_id = n;
        row.gtna_mcdu = number(data_group_numbers, n);
    });
    s.rows<assext_table>(s.share(50), [](auto &row, int n) {
        row.assext_id = 1 + n;
        row.numero = outside_number(n);
    });
    s.rows<tabdata_table>(s.data_terminals, [&](auto &row, int n) {
        s.plan(number(data_terminal_numbers, n), tsl_data, data_terminal, n);
        row.nulog = n;
        row.numan = number(data_terminal_numbers, n);
        put_at(row, take_terminal(s, data_board));
        row.mcduadt = number(data_group_numbers, n % groups);
        row.passwd = "7319";
        row.langue = 1;
        row.ass_nulog = n % 2 == 0 ? s.stations[digital_sets].nulog(n) : -1;
    });
    s.rows<tabfmodem_table>(s.share(8), [](auto &row, int n) { row.fmodem_id = 1 + n; });
    s.rows<tabjmodem_table>(s.share(8), [&](auto &row, int n) {
        row.fmodem_id = 1 + n;
        row.jmodem_id = 1;
        row.nuloanal = s.stations[analog_sets].nulog(n);
        row.nulotna = n;
    });
    s.rows<tabdatappli_table>(s.share(20), [](auto &row, int n) {
        row.appli_id = n;
        row.name = formatted("Listing %d", n);
    });
}

// The points of a new database have numbers of their own, below 200 and above 500.
void add_x25(site &s) {
    constexpr int first_point = 200, circuits = 16, on_t2 = 3;
    const int gunners = s.share(250);
    s.row<x25net_table>([](auto &row) {
        row.net_id = row.gunner_id = 1;
        row.net_name = "Public";
    });
    s.rows<tabx25gun_table>(gunners, [&](auto &row, int n) {
        const auto &[group, at] = s.primary_accesses[n];
        row.nugun = 1 + n;
        row.Type = on_t2;
        row.Crystal = at.crystal;
        row.Coupleur = at.coupler;
        row.Terminal_nbr = at.position;
        row.Num_TG = group;
        row.Gunner_activ = 1;
    });
    s.rows<tabx25dtp_table>(gunners, [](auto &row, int n) {
        row.point_id = first_point + n;
        row.gunner_id = 1 + n;
        row.Nupoint = row.Point_activ = row.packet_net = 1;
        row.Number_Of_PVC = circuits;
    });
    s.rows<x25pvc_table>(gunners * circuits, [](auto &row, int n) {
        row.gunner_id = 1 + n / circuits;
        row.Nupoint = 1;
        row.PVC_Number = row.Remote_PVC_Number = 1 + n % circuits;
    });
    s.rows<x25did_table>(s.share(100), [](auto &row, int n) {
        row.external = outside_number(n);
        row.internal = number(data_terminal_numbers, n);
    });
    s.rows<x25paddr_table>(s.share(100), [](auto &row, int n) {
        row.external = outside_number(n);
        row.internal = n;
    });
    s.rows<x25iaddr_table>(s.share(100), [](auto &row, int n) {
        row.external = outside_number(n);
        row.internal = number(data_terminal_numbers, n);
    });
    s.rows<x31desc_table>(s.share(40), [](auto &row, int n) {
        constexpr int switched_gunner = 510;
        row.x31_id = n;
        row.desc_id = 460 + n;
        row.gunner_id = switched_gunner;
        row.distant_address = outside_number(n);
    });
    s.rows<x25cmd_table>(s.share(100), [](auto &row, int n) {
        row.id = n;
        row.command = "(call host)";
    });
}

// The switch has a rack of its own, with the board that joins it to the call server.
void add_atm(site &s) {
    constexpr int joining_board = 90, switch_board = 91, port_board = 87, virtual_channel = 17;
    const int ports = max_port_dfn(port_board), connections = s.share(1000), descriptors = s.share(25);
    const std::pair<const char *, int> sizes[] = {
        {"PORT", 50},         {"PORT_E1", 50},         {"INTERN_CNX", 50}, {"PERM_CNX", connections + 1},
        {"SWITCH_CNX", 200},  {"PERM_TRAFF", 25},      {"PNNI_ADR", 10},   {"BROADCAST_CF", 40},
        {"UNI_ADR_REG", 150}, {"UNI_NET_ADR_REG", 20}, {"API_SAP", 50},    {"LANE_ELAN", 10},
        {"LANE_FILTER", 100}, {"LANE_LEC", 110},       {"LANE_MAC", 100}};
    std::string file;
    for (const auto &[name, size] : sizes) file += formatted("CFG_MAX_ATM.%s (Value) = %d\n", name, size);
    s.write("ATM.cfg", file);

    constexpr int coupler = 8;
    const int crystal = add_atm_rack(s, {{0, joining_board}, {6, switch_board}, {coupler, port_board}});
    s.rows<atm_port_table>(ports, [&](auto &row, int port) {
        row.no_act = crystal;
        row.no_card = coupler;
        row.no_port = port;
        row.max_vpc = 255;
        row.max_vcc = 1023;
        row.band_width = 25'600;
        row.station_address = formatted("0000000000a%d", port);
    });
    s.rows<traff_desc_table>(descriptors - 1, [](auto &row, int n) { row.traffic_desc_index = n; });
    s.rows<pt_to_pt_cnx_table>(connections, [&](auto &row, int n) {
        row.cnx_index = n;
        row.cnx_type = virtual_channel;
        row.no_act_pt_a = row.no_act_pt_b = crystal;
        row.no_card_pt_a = row.no_card_pt_b = coupler;
        row.no_port_pt_a = n % ports;
        row.no_port_pt_b = (n + 1) % ports;
    });
    const auto on_port = [&](auto &row, int port) {
        row.no_act = crystal;
        row.no_card = coupler;
        row.no_port = port;
    };
    s.row<multi_pt_cnx_root_table>([&](auto &row) {
        row.cnx_index = connections;
        row.cnx_type = virtual_channel;
        on_port(row, 0);
    });
    s.rows<multi_pt_cnx_leaf_table>(ports - 1, [&](auto &row, int leaf) {
        row.cnx_index = connections;
        row.leaf_index = leaf;
        on_port(row, 1 + leaf);
    });
    s.rows<atm_pnni_adr_table>(s.share(10), [&](auto &row, int n) {
        row.pnni_address_id = n;
        row.address = formatted("39250f%02d", n);
        row.add_length = 32;
        on_port(row, n % ports);
    });
    s.rows<ATM_address_table>(s.share(256), [](auto &row, int n) {
        row.atm_id = n;
        row.atm_address = formatted("39250f%034d", n);
    });
    s.rows<atm_elan_table>(s.share(10), [](auto &row, int n) {
        row.elan_id = n;
        row.elan_name = formatted("lan%d", n);
    });
    s.rows<atm_efilt_table>(s.share(100), [](auto &row, int n) { row.elan_filter_id = n; });
}

}  // namespace

void add_data_network(site &s) {
    add_terminals(s);
    add_x25(s);
    add_atm(s);
}
