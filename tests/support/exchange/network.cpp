// The private network: the other nodes and networks, a link to each node, and the overflow between them.
#include <algorithm>

#include "hardware/rack.h"
#include "schema/accesses.h"
#include "schema/routing.h"
#include "schema/x25.h"
#include "support/exchange/trunks.h"
#include "translator/number_classes.h"
#include "trunks/digital_access.h"
#include "trunks/network/network_nodes.h"
#include "trunks/network/vpn.h"
#include "trunks/trunk_groups.h"
#include "trunks/x25_area.h"

namespace {

constexpr int hybrid_gunner = 12;

// It leads back to this node, and is the only one that a passive call server loads.
constexpr int local_link = last_link;

// Links count up with the nodes: first_link leads to own_node + 1 and first_link + 3 to own_node +
// 4. The last link is outside that sequence and has to be tested first, or it would get a far node
// instead of this one.
int node_of(int link) { return link == local_link ? own_node : own_node + 1 + link - first_link; }

void add_link(site &s, int link, int kind) {
    s.row<tablink_table>([&](auto &row) {
        row.link_id = link;
        row.nomfais = formatted("Node %d", node_of(link));
        row.typjo = kind;
        row.node = node_of(link);
    });
}

// A link signals through a gunner of X.25.
int add_gunner(site &s, int link, int type, const place &at) {
    // The number is counted up across all links and both accesses of a hybrid link, and
    // add_hybrid_link stores the returned value to tie its row to this one.
    s.row<tabx25gun_table>([&](auto &row) {
        row.nugun = ++s.gunners;
        row.Type = type;
        row.Type_acces = link_access;
        row.Adj_node = node_of(link);
        row.Crystal = at.crystal;
        row.Coupleur = at.coupler;
        row.Terminal_nbr = at.position;
        row.Num_TG = link;
    });
    return s.gunners;
}

void add_primary_link(site &s, int link) {
    const place at = take_terminal(s, primary_board);
    add_link(s, link, typjo_t2);
    add_access(s, link, at);
    add_gunner(s, link, gunner_on_t2, at);
}

void add_basic_link(site &s, int link) {
    const place at = take_terminal(s, basic_board);
    add_link(s, link, typjo_t0);
    add_access(s, link, at, bus_of_link);
    add_gunner(s, link, gunner_on_t0, at);
}

void choose_signalling(site &s, hybridbus_table &row, vpn_signalling signalling) {
    // The node number spreads the links over the primary accesses. The lookup is made for each
    // kind of signalling, even those that leave it unused, so s.primary_accesses must have been
    // filled before or the modulo divides by zero.
    const auto &[group, access] = s.primary_accesses[row.node % s.primary_accesses.size()];
    row.sig_prot = signalling;
    row.called_number =
        signalling == sig_on_ip ? formatted("10.2.%d.1", +row.node) : outside_number(row.node);
    if (signalling == sig_on_d_channel || signalling == sig_on_d_channel_with_prefix) {
        row.main_tg_id = group;
        row.main_sig_d_cris = access.crystal;
        row.main_sig_d_cpl = access.coupler;
        row.main_sig_d_term = access.position;
    } else if (signalling == sig_on_atm) {
        row.atm_main_crys = s.atm_access_board.crystal;
        row.atm_main_cpl = s.atm_access_board.coupler;
        // The links share one ATM board, and adding the node number keeps their terminals and
        // channels apart.
        row.atm_main_ter = row.atm_main_vc = 128 + row.node;
        row.atm_sync_prio = nowhere;
    }
}

// Its trunks are carried by a primary access that belongs to no group, and its signalling goes another way.
// Where that is not IP, a twin access over IP stands by.
void add_hybrid_link(site &s, int link) {
    constexpr vpn_signalling rare[] = {sig_on_d_channel,
                                       sig_on_atm,
                                       sig_on_x25,
                                       sig_on_d_channel_with_prefix,
                                       sig_on_b_channel,
                                       sig_on_dfn2,
                                       sig_on_dialled_connection};
    // The first hybrid link is first_link + 2, where the difference is -1. As an unsigned number
    // that is huge, so the link fails the test against the size of `rare` and signals over IP.
    // Links first_link + 3 to first_link + 9 take the seven rare kinds in order, and later ones IP
    // again.
    const std::size_t n = link - first_link - 3;
    const place at = take_hybrid_access(s), line = take_terminal(s, primary_board);
    add_link(s, link, typjo_hybrid_link);
    s.row<hybridbus_table>([&](auto &row) {
        row.link_id = link;
        row.node = node_of(link);
        row.hybridcpl_id = at.coupler;
        row.hybridbus_id = at.position;
        // The gunner is made while this row is being filled, since its number is needed here.
        row.gunner_id = add_gunner(s, link, hybrid_gunner, at);
        // These defaults must come before choose_signalling, which puts a real group in main_tg_id
        // for the D channel kinds. The twin's gunner is replaced further down, unless the link
        // signals over IP and returns early.
        row.twin_gunner_id = row.main_tg_id = row.twin_tg_id = -1;
        choose_signalling(s, row, n < std::size(rare) ? rare[n] : sig_on_ip);
        if (row.sig_prot == sig_on_ip) return;
        const place twin = take_hybrid_access(s);
        row.twin_acces = 1;
        row.twin_hybridcpl_id = twin.coupler;
        row.twin_hybridbus_id = twin.position;
        row.twin_gunner_id = add_gunner(s, link, hybrid_gunner, twin);
        row.twin_sig_prot = sig_on_ip;
        row.twin_called_number = formatted("10.2.%d.1", +row.node);
    });
    // The access is entered with -1 for its group, while the trunks below use the same terminal
    // but belong to the link.
    add_access(s, -1, line);
    for (int channel = 1; channel <= t2_last_channel; ++channel)
        if (channel != t2_signalling_channel)
            add_trunk(s, link, line, channel, [&](auto &row) { row.pos_jonc_fictif = channel; });
}

// The first nodes are also reached through the tunnel, under one of their numbers.
void add_nodes(site &s) {
    constexpr int tunnel_channels = 32, most_far_nodes = 100;
    std::string addresses, tunnel = formatted("0 %d 10.3.0.1 local\n", own_node);
    const auto add_node = [&](int network, int node, bool has_tunnel) {
        addresses += formatted("%d %d 10.%d.%d.1\n", network, node, network == 0 ? 2 : 5, network + node);
        s.row<netnode_table>([&](auto &row) {
            row.network = network;
            row.node = node;
            row.IP_X25_address = has_tunnel ? specific_addressing : no_tunnel;
            row.IP_address = 1;
        });
    };
    for (int n = 0; n < s.other_nodes; ++n) {
        const int node = own_node + 1 + n;
        add_node(0, node, n < tunnel_channels);
        // This is the condition passed to add_node just above, so a node has a line here exactly
        // when its row says that it has a tunnel.
        if (n < tunnel_channels)
            tunnel += formatted("%d 0 %d 10.3.0.%d tunnel%d %s 10 90 120 0 1 0\n", n, node, node, node,
                                number(numbers_of_other_nodes, n).c_str());
        s.row<vpncanal_table>([&](auto &row) {
            row.node = node;
            row.called_number = outside_number(node);
        });
    }
    for (int network = 1; network <= std::min(s.networks - 1, most_far_nodes); ++network)
        add_node(network, 1, false);
    s.write("IPNodes.mao", addresses);
    s.write("/etc/TunParams.mao", tunnel);
    // Numbers go round the nodes, so number n belongs to node own_node + 1 + n for the first
    // round. The tunnel lines above count on that. The minimum share gives each node a number, as
    // long as there are no more than 5000 nodes.
    for (int n = 0; n < s.share(5000, s.other_nodes); ++n)
        s.plan(number(numbers_of_other_nodes, n), tsl_network, 0, own_node + 1 + n % s.other_nodes);
}

// Each pair of nodes gets one row, with the lower node first. Node own_node + 1 is paired with
// this node alone, own_node + 2 with two nodes, and so on: five other nodes make 1 + 2 + 3 + 4 + 5
// = 15 rows.
void add_overflow(site &s) {
    for (int node = own_node + 1; node <= own_node + s.other_nodes; ++node)
        s.rows<vpnlink_table>(node - own_node, [&](auto &row, int n) {
            row.node_1 = own_node + n;
            row.node_2 = node;
            row.link_id = -1;
        });
}

}  // namespace

void add_network(site &s) {
    add_primary_link(s, first_link);
    add_basic_link(s, first_link + 1);
    // The first two of the other nodes have their links already, so the loop starts at the third.
    for (int n = 2; n < s.other_nodes; ++n) add_hybrid_link(s, first_link + n);
    add_hybrid_link(s, local_link);
    add_nodes(s);
    add_overflow(s);
}
