// Trunk groups with their accesses and trunks.
#include "support/exchange/trunks.h"

#include <algorithm>

#include "hardware/board_types.h"
#include "hardware/boards/clock_sources.h"
#include "hardware/rack.h"
#include "schema/accesses.h"
#include "schema/routing.h"
#include "schema/trunk_categories.h"
#include "translator/number_classes.h"
#include "trunks/digital_access.h"
#include "trunks/trunk_groups.h"

namespace {

constexpr int most_trunks = 16'000, accesses_of_a_group = 5;

void add_ip_accesses(site &s, int group, int type, int count, bool is_small = false) {
    s.rows<adrfict_table>(count, [&](auto &row, int n) {
        row.type = type;
        row.instance = group;
        put_at(row, take_hybrid_access(s));
        row.nulog_z_cp = n;
        row.asso_cr = is_small ? 0 : -1;
    });
}

// The accesses of SIP come in pairs.
void add_ip_groups(site &s) {
    // The group has to get the number sip_trunk_group, which is 1. It does as long as just one
    // group, that of the basic accesses, is made before it. The comparison gives 0 when the number
    // is right, as expect wants it.
    s.expect(add_trunk_group(s, typjo_t2, sip_accesses) != sip_trunk_group, "The number of the SIP group");
    add_ip_accesses(s, sip_trunk_group, adrfict_sip_access, 2);
    for (int n = 0; n < s.share(16, 1); ++n)
        add_ip_accesses(s, add_trunk_group(s, typjo_t2, mini_sip_accesses), adrfict_sip_access, 2, true);
    // Other rows are added while this one is being filled. That works because they belong to other
    // tables: a site keeps one row object for each table, so a nested row of the same table would
    // clear this one.
    s.rows<vipacc_table>(s.share(30, 1), [&](auto &row, int n) {
        row.trunkgrp_id = add_trunk_group(s, typjo_t2, private_ip_accesses);
        row.access_nb = row.sig_link_enable = 1;
        row.rem_cpu1_ipaddr = formatted("10.4.%d.1", n);
        row.rem_cpu2_ipaddr = formatted("10.4.%d.2", n);
        add_ip_accesses(s, row.trunkgrp_id, adrfict_private_ip_access, 1);
    });
}

// A mute board has its time slots taken by the signalling of others: the first all of them, the others one.
void add_ss7_groups(site &s) {
    for (int n = 0; n < s.share(6, 1); ++n) {
        const int group = add_trunk_group(s, typjo_t2);
        const place mute = add_board(s, pra2_board, [](auto &row) { row.tbl_pramute = row.tbl_sigSS7 = 1; });
        // Each time slot brings a signalling board of its own, whose access and trunks join the
        // group. The mute board gets no access here.
        s.rows<SS7_prg_table>(n == 0 ? s.share(t2_last_channel, 1) : 1, [&](auto &row, int slot) {
            const place at = add_board(s, pra7_board, [](auto &board) { board.tbl_sigSS7 = 1; });
            add_primary_access(s, group, at);
            row.rack_PRA2 = mute.crystal;
            row.board_PRA2 = mute.coupler;
            row.IT_PRA2 = 1 + slot;
            row.rack_PRA7 = at.crystal;
            row.board_PRA7 = at.coupler;
        });
    }
}

void add_primary_groups(site &s) {
    for (int access = 0, group = 0; access < s.share(308); ++access) {
        // The group is kept from one access to the next until it has five: 12 accesses make groups
        // of 5, 5 and 2.
        if (access % accesses_of_a_group == 0) group = add_trunk_group(s, typjo_t2);
        const place at = take_terminal(s, primary_board);
        add_primary_access(s, group, at);
        s.primary_accesses.emplace_back(group, at);
    }
}

// They have the records that the other accesses leave.
void add_basic_accesses(site &s, int group) {
    constexpr int of_atm_ports = 3;  // which come later
    const int of_a_board = type_of_board(basic_board).accesses;
    for (int bus = bus_of_link + 1; bus < s.share(t0_buses, 3); ++bus) {
        // With no free terminal, the next one would need a new board, and that uses records for
        // all its accesses at once. So it stops when the records, less the three kept back, do not
        // cover a board: with 8 accesses to a board, 11 free records are enough and 10 are not.
        // Boards already there are still filled.
        if (s.free_terminals[basic_board].empty() && free_accesses(s) - of_atm_ports < of_a_board) break;
        const place at = take_terminal(s, basic_board);
        add_access(s, group, at, bus);
        for (int channel = 1; channel <= t0_channels; ++channel) add_trunk(s, group, at, channel);
        s.basic_accesses.emplace_back(group, at);
    }
}

void add_analog_groups(site &s) {
    int group = 0;
    for (int line = 0; line == 0 || s.trunks < s.share(most_trunks); ++line) {
        if (line == 0 || (line % 2 == 0 && s.groups < s.trunk_groups))
            group = add_trunk_group(s, typjo_analog);
        add_trunk(s, group, take_terminal(s, line_board), 0);
    }
}

}  // namespace

int add_trunk_group(site &s, int kind, int accesses, int node) {
    const int group = s.groups++;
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
    // A group that belongs to one other node ends here, without the row that gives it an entity.
    if (node != every_node) return group;
    s.row<trunkgrp_table>([&](auto &row) {
        row.trunkgrp_id = group;
        row.entity = group % s.entities;
        row.codesecret = "7319";
    });
    return group;
}

// The first access of a board gives its rack the clock.
void add_access(site &s, int group, const place &at, int bus, int type) {
    constexpr int basic_access = 2;
    s.row<acces_table>([&](auto &row) {
        put_at(row, at);
        row.numfais = group;
        // Boards of one rack differ in their coupler, and so in their priority as its clock.
        row.sync_prio = at.position == 0 ? first_own_priority + at.coupler : no_clock_source;
        // A bus makes this a basic access, whatever type was passed.
        row.typ_acces = bus == -1 ? type : basic_access;
        row.t0bus_id = bus;
        row.mu_law = s.has_mu_law();
        row.b_used_comp =
            "01111111111111110111111111111111";  // as new rows have it: a character for each time slot
    });
}

void add_trunk(site &s, int group, const place &at, int channel,
               const std::function<void(tabjonc_table &)> &columns) {
    s.row<tabjonc_table>([&](auto &row) {
        row.nulog = s.trunks++;
        row.numfais = group;
        put_at(row, at);
        row.pos_jonc = channel;
        row.nomjonct = formatted("T%d", +row.nulog);
        // This runs last, so the caller can replace what has been filled in above.
        if (columns) columns(row);
    });
}

void add_primary_access(site &s, int group, const place &at, int last_channel) {
    add_access(s, group, at);
    for (int channel = 1; channel <= last_channel; ++channel)
        if (channel != t2_signalling_channel) add_trunk(s, group, at, channel);
}

place take_hybrid_access(site &s) {
    constexpr int of_a_coupler = 32;
    // The couplers fill up one after the other, 32 accesses each: access 70 is at coupler 4 + 2,
    // position 6.
    const int n = s.hybrid_accesses++;
    ++s.accesses;
    return {hybrid_crystal, first_coupler_of_accesses + n / of_a_coupler, n % of_a_coupler};
}

// Group 0 has the basic accesses. The groups that this node leaves belong to the others.
void add_trunks(site &s) {
    // The order matters. This group must come first to be number 0, and the SIP group next. The
    // basic accesses wait until the others have taken their records, and the analog lines come
    // after them because they fill up the total of trunks.
    const int basic_group = add_trunk_group(s, typjo_t0);
    add_ip_groups(s);
    add_ss7_groups(s);
    add_primary_groups(s);
    add_special_trunks(s);
    add_virtual_accesses(s);
    add_network(s);
    add_basic_accesses(s, basic_group);
    add_analog_groups(s);
    // The number of the new group chooses its node: with 3 other nodes, group 10 belongs to node
    // 3.
    while (s.groups < s.trunk_groups)
        add_trunk_group(s, typjo_t2, 0, own_node + 1 + s.groups % s.other_nodes);
}
