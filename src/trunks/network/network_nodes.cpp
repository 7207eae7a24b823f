/*
 * Builds the records of the nodes in steps and then looks for gaps. load_nodes makes them from
 * NETNODE: those of the own network sit at the index of their node number, the others in the order
 * read. The tunnel file and the file of IP nodes only complete records that find_node finds, so
 * they have to come after it, and a node without a record is passed over. check_addresses then
 * reports the records that still lack an address they need. inilocnode stands apart and finds the
 * addresses of this CPU and its twin.
 */
#include "trunks/network/network_nodes.h"

#include <algorithm>
#include <cstdint>
#include <sstream>
#include <string>
#include <vector>

#include "base/byte.h"
#include "base/host_table.h"
#include "base/incidents.h"
#include "base/settings.h"
#include "check/general_data.h"
#include "check/maxima.h"
#include "check/node_descriptor.h"
#include "check/row_loop.h"
#include "hardware/rack.h"
#include "schema/routing.h"
#include "translator/translators.h"
#include "trunks/network/tunnel_file.h"
#include "trunks/x25_area.h"

namespace {

using lines = std::vector<std::string>;

// Packs both numbers into one: network 3, node 8 gives 308. Each is capped at 32767 first, so the
// largest result, 3309467, fits in an int.
void report_node(const char *text, int network, int node) {
    constexpr int largest = INT16_MAX;  // a file may hold any number
    sgnalinc_data_inconsistent("NETNODE", text, std::min(network, largest) * 100 + std::min(node, largest));
}

// A direct index for the own network, a search for the others, where the first of two equal
// records wins.
network_node *find_node(int network, int node) {
    if (network == site_reseau) return record_at(lupd_tb, node);
    for (network_node *record : netnode_tb)
        if (record != nullptr && record->network == network && record->node == node) return record;
    return nullptr;
}

// False, reported, without memory.
bool enter(const network_node &node) {
    const bool is_near = node.network == site_reseau;
    network_node *record = newtel<network_node>();
    if (record == nullptr) {
        report_no_memory("NETNODE");
        return false;
    }
    *record = node;
    (is_near ? lupd_tb[node.node] : netnode_tb[network_nb]) = record;
    // Counted only now, because the line above uses network_nb as the next free index.
    ++(is_near ? nb_lupd : network_nb);
    if (node.IP_X25_address == specific_addressing || node.IP_address != 0) specifExist = true;
    return true;
}

// False without memory.
bool load_node(const netnode_table &row) {
    constexpr int preference_on_pc = 1;
    // A row that does not fit is reported and still gives true, so that only a lack of memory
    // counts as failure.
    if (row.network == site_reseau && !lupd_tb.contains(row.node)) {
        report_inconsistent("NETNODE", row.node);
        return true;
    }
    if (row.network != site_reseau && !netnode_tb.contains(network_nb)) {
        sgnalinc_data_inconsistent("NETNODE", "overflow table", network_nb,
                                   {{"network", row.network}, {"node", row.node}});
        return true;
    }
    const network_node node{row.network,
                            row.node,
                            row.routing_node,
                            row.parameters,
                            byte(row.IP_X25_address),
                            byte(row.IP_address),
                            byte(row.preferencies)};
    // Only reported: the record is entered all the same.
    if (isSystemNT() && (node.IP_X25_address != no_tunnel || node.preferencies != preference_on_pc))
        sgnalinc_WinNT_error("NETNODE", "", "no IP tunnel on NT", {{"node", row.node}});
    return enter(node);
}

// False when the table cannot be read or held.
bool load_nodes() {
    constexpr std::int16_t not_routed = 127;
    // Starts from nothing, so a second run does not append to the records of the first.
    lupd_tb = netnode_tb = {};
    nb_lupd = network_nb = 0;
    specifExist = false;
    netnode_table row;
    bool has_memory = true;
    const int rows = load_rows(
        row, "NETNODE", [&] { return has_memory = load_node(row); },
        [&] {
            sgnalinc_longjmp("NETNODE", "network", row.network,
                             {{"node", row.node}, {"routing node", row.routing_node}});
        });
    if (rows < 0 || !has_memory) return false;
    if (!lupd_tb.contains(site_noeud)) return true;  // reported with the general data
    // The own node needs no row: without one it gets general addressing, which leaves specifExist
    // as it was.
    return lupd_tb[site_noeud] != nullptr || enter({.network = site_reseau,
                                                    .node = site_noeud,
                                                    .routing_node = not_routed,
                                                    .IP_X25_address = general_addressing});
}

// The X.25 number of the tunnel's end at this node: that of a data point of the first gunner.
std::string own_x25_number() {
    constexpr int tunnel_point = 34;
    const DescAcces *point = Presence_X25 ? point_of_gunner(0, tunnel_point) : nullptr;
    return point == nullptr ? "" : conv_mcdu_en_char(point->Dtp_mcdu);
}

void take_tunnel_end(int network, int node, const host_address &tunnel, const std::string &x25_number) {
    network_node *record = find_node(network, node);
    if (record == nullptr || record->IP_X25_address != specific_addressing) return;
    // Only a number that the translator knows is taken; otherwise the record stays as it was, and
    // check_addresses reports it if its tunnel is incomplete.
    if (Tsl->Tsl_X25_Number(x25_number.c_str()).state != tsl_found) return;
    record->tunnel = tunnel;
    record->x25_address = x25_number;
}

bool is_comment(const std::string &line) { return line.empty() || line[0] == '#'; }

void read_tunnel_file(const lines &file) {
    bool before_local_line = true;
    for (const std::string &line : file) {
        if (is_comment(line) || line[0] == '\t') continue;
        std::istringstream fields(line);
        int channel = 0, network = -1, node = -1;
        std::string address, second, x25_number;
        if (!before_local_line) fields >> channel;
        if (!(fields >> network >> node) || channel < 0 || network < 0 || node < 0) continue;
        fields >> address >> second >> x25_number;
        if (before_local_line) {
            if (network != site_reseau || node != site_noeud)
                return report_node("Bad local Node in TunParams", network, node);
            x25_number = own_x25_number();
            before_local_line = false;
        }
        // The file has the address before the name, host_address the reverse.
        if (x25_number != unused_address) take_tunnel_end(network, node, {second, address}, x25_number);
    }
}

void read_ip_nodes(const lines &file) {
    for (const std::string &line : file) {
        std::istringstream fields(line);
        int network, node;
        std::string host;
        if (is_comment(line) || !(fields >> network >> node >> host) || network < 0 || node < 0) continue;
        network_node *record = find_node(network, node);
        if (record == nullptr || record->IP_address == 0) continue;
        // A dot marks an address. One that the host table lacks gets a made-up name: network 3,
        // node 7 gives xm003007. A name that the table lacks changes nothing, and check_addresses
        // reports the node.
        if (host.find('.') != std::string::npos) {
            const std::string name = name_in_host_table(host);
            record->host = {name.empty() ? formatted("xm%03d%03d", network, node) : name, host};
        } else if (const std::string address = address_in_host_table(host); !address.empty()) {
            record->host = {host, address};
        }
    }
}

void check_addresses(const network_node *record) {
    if (record == nullptr) return;
    // find_node may give null, which then equals no record, as record itself is not null here.
    const bool is_this_server = record == find_node(site_reseau, site_noeud) && Call_Server();
    if (record->IP_X25_address == specific_addressing && !record->tunnel.is_complete() && !is_this_server)
        report_node("Specific addressing IP/X25 without IP/X25 adress", record->network, record->node);
    if (record->IP_address != 0 && !record->host.is_complete())
        report_node("Addressing IP without IP adress", record->network, record->node);
}

t_IP_Address ipv4_address(const std::string &dotted) {
    t_IP_Address address;
    address.assign_str(dotted.c_str());
    return address;
}

}  // namespace

void ininetnodes() {
    if (!load_nodes()) return;
    const auto tunnel_file = read_lines(tunnel_file_path), ip_nodes = read_lines(ip_nodes_path);
    // One report stands for all nodes here. When only one file is missing, or no node needs
    // either, the run goes on and each record is checked.
    if (!tunnel_file && !ip_nodes && specifExist)
        return sgnalinc_data_inconsistent("NETNODE", "Specific Addressing without LCN", -1);
    if (tunnel_file) read_tunnel_file(*tunnel_file);
    if (ip_nodes) read_ip_nodes(*ip_nodes);
    for (const network_node *record : lupd_tb) check_addresses(record);
    for (const network_node *record : netnode_tb) check_addresses(record);

    const t_IP_Address tunnel_end = ipv4_address(address_in_host_table(host_of_tunnel_end.value()));
    radical_IP = tunnel_end.is_set() ? formatted("%d.%d.", tunnel_end.bytes()[0], tunnel_end.bytes()[1]) : "";
}

void inilocnode() {
    const std::string own = address_of_this_cpu(), twin = address_of_twin_cpu();
    if (own.empty()) return sgnalinc_data_inconsistent("NETNODE", "PB gethostbyname", local_host_name());
    node_ip = ipv4_address(own);
    // A twin with the same address as this CPU counts as none.
    cs_rd = ipv4_address(twin.empty() || twin == own ? "0.0.0.0" : twin);
}
