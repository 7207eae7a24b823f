// Trunk groups with their accesses and trunks, and the links to the other nodes of the network.
#include "schema/trunks.h"
#include "hardware/board_types.h"
#include "hardware/boards/clock_sources.h"
#include "hardware/rack.h"
#include "schema/accesses.h"
#include "schema/routing.h"
#include "schema/x25.h"
#include "support/exchange/site.h"
#include "translator/number_classes.h"
#include "trunks/digital_access.h"
#include "trunks/trunk_groups.h"

namespace {

constexpr int primary_board = 148, basic_board = 12, line_board = 19;
constexpr int basic_access = 2, accesses_of_a_group = 5;

class trunk_writer {
  public:
    explicit trunk_writer(site &s) : s(s) {}

    // Group 0 has basic accesses and group 1 is SIP. Those that follow have primary accesses, or one analog
    // line, while there are any; the last ones belong to other nodes.
    void add_groups() {
        add_basic_accesses(add_group(typjo_t0));
        add_sip_accesses(add_group(typjo_t2, sip_accesses));
        for (int access = 0, group = 0; access < s.share(480); ++access) {
            if (access % accesses_of_a_group == 0) group = add_group(typjo_t2);
            add_primary_access(group);
        }
        int group = 0;
        for (int line = 0; line == 0 || trunks_ < s.share(16'000); ++line) {
            if (line % 2 == 0 && groups_ < s.trunk_groups) group = add_group(typjo_analog);
            add_trunk(group, take_terminal(s, line_board), 0);
        }
        while (groups_ < s.trunk_groups) add_group(typjo_t2, 0, own_node + 1 + groups_ % s.other_nodes);
    }

    // One link on a primary access of its own, the others hybrid. Each signals through a gunner of X.25.
    void add_links() {
        constexpr int first_gunner = 400, on_t2 = 3, hybrid_over_ip = 12, of_a_link = 2;
        for (int n = 0; n < s.share(6); ++n) {
            const int link = first_link + n, node = own_node + 1 + n;
            s.row<tablink_table>([&](auto &row) {
                row.link_id = link;
                row.nomfais = formatted("Node %d", node);
                row.typjo = n == 0 ? typjo_t2 : typjo_hybrid_link;
                row.node = node;
            });
            const place at = n == 0 ? take_terminal(s, primary_board)
                                    : place{hybrid_crystal, first_coupler_of_links + n - 1, 0};
            s.row<tabx25gun_table>([&](auto &row) {
                row.nugun = first_gunner + n;
                row.Type = n == 0 ? on_t2 : hybrid_over_ip;
                row.Type_acces = of_a_link;
                row.Adj_node = node;
                row.Crystal = at.crystal;
                row.Coupleur = at.coupler;
                row.Terminal_nbr = at.position;
                row.Num_TG = link;
            });
            if (n == 0)
                add_access(link, at);
            else
                add_hybrid_access(link, node, at, first_gunner + n);
        }
    }

  private:
    int add_group(int kind, int accesses = 0, int node = nowhere) {
        const int group = groups_++;
        s.plan(number(trunk_group_prefixes, group), tsl_route, 0, group);
        s.row<trk_grp_ovw_table>([&](auto &row) {
            row.trunkgrp_id = group;
            row.typjo = kind;
            row.is_comp = accesses;
            row.node = node;
            row.nomfais = formatted("Group %d", group);
            row.fais_suiv = row.asso_sipextgw = -1;
        });
        s.row<npdsel_table>([&](auto &row) {
            row.id = group;
            row.public_npd = 1;
            row.private_npd = 2;
        });
        if (node != nowhere) return group;
        s.row<trunkgrp_table>([&](auto &row) {
            row.trunkgrp_id = group;
            row.entity = group % s.entities;
            row.codesecret = "7319";
        });
        return group;
    }

    void add_access(int group, const place &at, int bus = -1) {
        s.row<acces_table>([&](auto &row) {
            put_at(row, at);
            row.numfais = group;
            row.sync_prio = no_clock_source;
            row.typ_acces = bus == -1 ? 0 : basic_access;
            row.t0bus_id = bus;
            row.b_used_comp = std::string(31, '1');
        });
    }

    void add_trunk(int group, const place &at, int channel) {
        s.row<tabjonc_table>([&](auto &row) {
            row.nulog = trunks_++;
            row.numfais = group;
            put_at(row, at);
            row.pos_jonc = channel;
            row.nomjonct = formatted("T%d", +row.nulog);
        });
    }

    void add_primary_access(int group) {
        const place at = take_terminal(s, primary_board);
        add_access(group, at);
        s.primary_accesses.emplace_back(group, at);
        for (int channel = 1; channel <= t2_last_channel; ++channel)
            if (channel != t2_signalling_channel) add_trunk(group, at, channel);
    }

    void add_basic_accesses(int group) {
        for (int bus = 0; bus < s.share(64); ++bus) {
            const place at = take_terminal(s, basic_board);
            add_access(group, at, bus);
            for (int channel = 1; channel <= t0_channels; ++channel) add_trunk(group, at, channel);
        }
    }

    // They come in pairs.
    void add_sip_accesses(int group) {
        constexpr int sip_access = 4;
        s.rows<adrfict_table>(2, [&](auto &row, int n) {
            row.type = sip_access;
            row.instance = group;
            put_at(row, {hybrid_crystal, coupler_of_sip_trunks, n});
            row.nulog_z_cp = n;
            row.asso_cr = -1;
        });
    }

    void add_hybrid_access(int link, int node, const place &at, int gunner) {
        constexpr int signals_over_ip = 3;
        s.row<hybridbus_table>([&](auto &row) {
            row.link_id = link;
            row.node = node;
            row.hybridcpl_id = at.coupler;
            row.sig_prot = signals_over_ip;
            row.gunner_id = gunner;
            row.twin_gunner_id = row.main_tg_id = row.twin_tg_id = -1;
        });
    }

    site &s;
    int groups_ = 0, trunks_ = 0;
};

void add_other_nodes(site &s) {
    std::string addresses;
    for (int node = own_node + 1; node <= own_node + s.other_nodes; ++node) {
        addresses += formatted("0 %d 10.2.%d.1\n", node, node);
        s.row<netnode_table>([&](auto &row) {
            row.node = node;
            row.IP_address = 1;
        });
        s.row<vpnlink_table>([&](auto &row) {
            row.node_1 = own_node;
            row.node_2 = node;
            row.link_id = -1;
        });
        s.row<vpncanal_table>([&](auto &row) {
            row.node = node;
            row.called_number = outside_number(node);
        });
    }
    s.write("IPNodes.mao", addresses);
    s.write("/etc/TunParams.mao", formatted("0 %d 10.3.0.1 local\n", own_node));
    for (int n = 0; n < s.share(5000); ++n)
        s.plan(number(numbers_of_other_nodes, n), tsl_network, 0, own_node + 1 + n % s.other_nodes);
}

}  // namespace

void add_trunks(site &s) {
    trunk_writer trunks(s);
    trunks.add_groups();
    trunks.add_links();
    add_other_nodes(s);
}
