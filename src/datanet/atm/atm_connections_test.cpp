/*
 * Sets up connections on small exchanges of one to seven crystals and compares the outcome as
 * text: the routes with the channels on their ports, and the lines that a fault prints. The first
 * fixture can link two crystals and count what the pools have given out; the multipoint one adds a
 * root on connection 4 and leaves that join it. Several tests take that count after a release, or
 * before and after a refused attempt, to show that nothing is left behind.
 */
#include <gtest/gtest.h>

#include "datanet/atm/atm_kinds.h"
#include "datanet/atm/test_atm.h"
#include "support/printed.h"

struct atm_connections : testing::Test, atm_exchange {
    static t_ini_ptpcx between(atm_port_position a, atm_port_position b, int kind = vc_permanent_cnx) {
        t_ini_ptpcx setup;
        setup.cnx_type = kind;
        setup.forward.index = setup.backward.index = default_descriptor;
        setup.a.position = a;
        setup.b.position = b;
        return setup;
    }
    // Answers the route, or the number of the result when the set-up fails. The connection stays,
    // so the next one on the same port gets another circuit.
    static std::string connect(atm_port_position a, atm_port_position b) {
        t_ini_ptpcx setup = between(a, b);
        const atm_result result = uti_iniptpcx(setup, 0);
        return result == atm_done ? route_of(*setup.a.party) : std::to_string(result);
    }
    // The level is derived from that of the upper board, so a chain has to be linked from the top
    // down.
    static void hang_below(sdatmport_base &upper, sdatmport_base &lower) {
        lower.direction = direction_up;
        lower.opposite = upper.neqt;
        atm_board_of(lower.board)->level = atm_board_of(upper.board)->level + 1;
    }
    // The 1 taken off is the default descriptor, which stays in its pool. Connections that share
    // it show only in its uses, so these are added.
    static int taken() {
        return tab_atm_cnx.count() + tab_atm_extrem.count() + tab_atm_party.count() +
               tab_segment_info.count() + tab_atm_channel.count() + tab_lp_vc.count() +
               tab_atm_traff_desc[default_descriptor_index()].uses + tab_atm_traff_desc.count() - 1;
    }
};

TEST_F(atm_connections, a_route_turns_where_it_first_can) {
    ASSERT_TRUE(build(1, 6, jkf8_board) && build_with_ports(1, 8, dfn25_board) &&
                build_with_ports(1, 2, E3_board));
    ASSERT_TRUE(build_with_ports(2, 4, dfn25_board) && build_with_ports(2, 8, dfn25_board));
    EXPECT_EQ(connect({1, 8, 0}, {1, 8, 1}), "1-8-0:0/32 1-8 1-8-1:0/32");
    EXPECT_EQ(connect({1, 2, 0}, {1, 2, 1}), "1-2-0:0/32 1-2 1-6 1-2 1-2-1:0/32");
    // Circuit 33, because 32 is taken at both ends: on 1-8-0 by the first connection and on 1-2-1
    // by the second.
    EXPECT_EQ(connect({1, 8, 0}, {1, 2, 1}), "1-8-0:0/33 1-8 1-6 1-2 1-2-1:0/33");
    EXPECT_EQ(connect({2, 4, 0}, {2, 8, 0}), "2-4-0:0/32 2-4 2-8 2-8-0:0/32");
    // Nothing links the two crystals here, so there is no route.
    EXPECT_EQ(connect({1, 8, 0}, {2, 8, 0}), "2656");
    EXPECT_EQ(connect({1, 8, 0}, {1, 8, 6}), "41");
    atm_resources.DFN25.LocalSwitching = false;
    // Two ports of one board no longer meet on it; the route goes up to board 6 and back, unlike
    // the first one above.
    EXPECT_EQ(connect({1, 8, 2}, {1, 8, 3}), "1-8-2:0/32 1-8 1-6 1-8 1-8-3:0/32");
}

TEST_F(atm_connections, a_link_between_crystals_has_the_reserved_channels) {
    ASSERT_TRUE(build_with_ports(1, 8, dfn25_board) && build_with_ports(2, 8, dfn25_board));
    hang_below(port(1, 8, 5), port(2, 8, 5));
    // A range of a single pair: path 7 to 7, circuit 100 to 100. The connection takes it on 1-8-5,
    // while 2-8-5 at the other end of the link still gives 0/32.
    atm_inter_cr_vp_vc_map[1][2] = {7, 7, 100, 100};
    EXPECT_EQ(connect({1, 8, 0}, {2, 8, 0}), "1-8-0:0/32 1-8 1-8-5:7/100 2-8-5:0/32 2-8 2-8 2-8-0:0/32");
    const int before = taken();
    // The other way round it crosses the same link, whose one pair is gone. What the attempt had
    // taken has to be given back.
    EXPECT_EQ(printed_by([] { EXPECT_EQ(connect({2, 8, 1}, {1, 8, 1}), "35"); }), "");
    EXPECT_EQ(taken(), before);
}

TEST_F(atm_connections, a_port_that_one_crosses_is_kept_until_its_release) {
    ASSERT_TRUE(build_with_ports(1, 8, dfn25_board) && build_with_ports(2, 8, dfn25_board));
    hang_below(port(1, 8, 5), port(2, 8, 5));
    t_ini_ptpcx setup = between({1, 8, 0}, {2, 8, 0});
    ASSERT_EQ(uti_iniptpcx(setup, 0), atm_done);
    // This port is only a hop of the route and has no extremity of the connection. Its neqt is
    // kept to look it up again after it has been freed.
    const int crossed = port(1, 8, 5).neqt;
    const auto free_it = [&] { port_free(full_port(AtmPortFindByNeqt(crossed))); };
    EXPECT_EQ(printed_by(free_it), "ERROR 4162 : 2 23 553\n");
    free_ptpcx(setup.cnx, 0);
    EXPECT_EQ(printed_by(free_it), "");
    EXPECT_EQ(AtmPortFindByNeqt(crossed), nullptr);
}

TEST_F(atm_connections, a_route_has_at_most_26_hops) {
    for (int crystal = 0; crystal < 7; ++crystal) {
        ASSERT_TRUE(build_with_ports(crystal, 8, dfn25_board));
        if (crystal > 0) hang_below(port(crystal - 1, 8, 4), port(crystal, 8, 5));
    }
    s_atm_route route;
    // The next crystal is 7 hops away, as the route between two crystals above shows, and each
    // further one adds 4. Crystal 5 needs 7 + 4 * 4 = 23; crystal 6 would need 27, one more than a
    // route may have.
    EXPECT_EQ(AtmBuildRoute(port(0, 8, 0).neqt, port(5, 8, 0).neqt, route), 23);
    EXPECT_EQ(route[22].neqt, port(5, 8, 0).neqt);
    EXPECT_EQ(AtmBuildRoute(port(0, 8, 0).neqt, port(6, 8, 0).neqt, route), -1);
}

TEST_F(atm_connections, a_released_connection_leaves_nothing) {
    ASSERT_TRUE(build_with_ports(1, 8, E1_board));
    for (const int kind : {vc_permanent_cnx, vc_switched_cnx}) {
        t_ini_ptpcx setup = between({1, 8, 0}, {1, 8, 3}, kind);
        ASSERT_EQ(uti_iniptpcx(setup, 0), atm_done);
        EXPECT_EQ(setup.a.extremity->lp, setup.b.extremity->lp);
        EXPECT_EQ(tab_atm_channel.count(), 1) << "an E1 port shares the channel of the other end";
        // The root's port 0 is no E1 port, so the answer is the number of the leaf's port.
        EXPECT_EQ(atmGetE1Port(*setup.cnx), 3);
        EXPECT_EQ(AtmPortFindExtremityByVpVc(&port(1, 8, 0), 0, 32), setup.a.extremity);
        EXPECT_EQ(AtmPortFindExtremityByVpVc(&port(1, 8, 0), 0, 33), nullptr);
        EXPECT_EQ(printed_by([] { port_free(full_port(&port(1, 8, 0))); }), "ERROR 4162 : 2 23 553\n");
        EXPECT_EQ(printed_by([&] { free_ptpcx(setup.cnx, 0); }), "");
        EXPECT_EQ(taken(), 0);
        EXPECT_EQ(port(1, 8, 0).first_extremity, nullptr);
    }
}

TEST_F(atm_connections, a_half_built_connection_has_one_line) {
    ASSERT_TRUE(build_with_ports(1, 8, dfn25_board));
    t_ini_ptpcx setup = between({1, 8, 0}, {1, 8, 1});
    // Nothing has made descriptor 3, so the set-up fails. The forward side names the default
    // descriptor, whose uses must be 0 again afterwards.
    setup.backward.index = 3;
    EXPECT_EQ(printed_by([&] { EXPECT_EQ(uti_iniptpcx(setup, 0), atm_failed); }),
              "ERROR 2656 : DATA INCONSISTENCY ATMPPCX info3=-1\n");
    EXPECT_EQ(taken(), 0);

    atm_resources.CFG_MAX_ATM.BROADCAST_CF = 9;
    size_pools();
    // Resource 13 is the party: with the pools sized anew, that is what runs out.
    EXPECT_EQ(printed_by([] {
                  connect({1, 8, 0}, {1, 8, 1});
              }),
              "ERROR 2660 : NO MORE RESSOURCE AVAILABLE 0 13 -1\n");
    EXPECT_EQ(taken(), 0);
}

TEST_F(atm_connections, a_type_of_traffic_has_rates_of_its_own) {
    // The two peak rates, the sustained rate and the burst size, by type. The inputs are 1 to 6,
    // so a number tells the field it came from: type 3 takes 4 and 6, the clp01 values, and type 4
    // takes 3 and 5, the clp0 ones.
    const char *rates[] = {"-1 2 -1 -1", "1 2 -1 -1", "1 2 -1 -1",  "-1 2 4 6",
                           "-1 2 3 5",   "-1 2 3 5",  "-1 2 -1 -1", "-1 -1 -1 -1"};
    for (int type = 0; type < std::ssize(rates); ++type) {
        t_ini_tdesc setup{.traffic_desc_type = type,
                          .pcr_clp0 = 1,
                          .pcr_clp01 = 2,
                          .scr_clp0 = 3,
                          .scr_clp01 = 4,
                          .max_burst_siz_clp0 = 5,
                          .max_burst_siz_clp01 = 6};
        ASSERT_EQ(uti_initdesc(setup, 0), atm_done);
        const s_atm_traff_desc &made = *setup.descriptor;
        EXPECT_EQ(formatted("%d %d %d %d", made.pcr_clp0, made.pcr_clp01, made.scr, made.max_burst_size),
                  rates[type]);
    }
}

TEST_F(atm_connections, broken_links_are_reported) {
    s_atm_extrem extremity;
    s_atm_party *parties[4];
    int made = 0;
    EXPECT_EQ(printed_by([&] {
                  // 7 comes last but one and has to go between 5 and 9. The second 5 is refused,
                  // but its record stays taken and serves below as a peer.
                  for (const std::uint16_t reference : {5, 9, 7, 5}) {
                      s_atm_party *party = parties[made++] = tab_atm_party.record(tab_atm_party.alloc());
                      party->end_point_ref = reference;
                      tab_atm_party.extrem_insert(*party, extremity, 3);
                  }
              }),
              "ERROR 4162 : 3 13 411\n");
    EXPECT_EQ(parties[0]->next, parties[2]);
    EXPECT_EQ(AtmExtremityCountParties(extremity), 3);

    // Of the states of a party, these are not those of one that leaves.
    for (int state = 0; state <= 12; ++state) {
        for (s_atm_party *party = extremity.first_party; party != nullptr; party = party->next)
            party->state = static_cast<std::uint8_t>(state);
        EXPECT_EQ(AtmExtremityCountNotDroppingParties(extremity),
                  state == 1 || state == 6 || state == 10 ? 3 : 0)
            << state;
    }

    // Only one side of the pair is set. The peer does not point back (274), so the link is kept,
    // and a party that still has a link is not freed (338).
    parties[0]->peer = parties[3];
    EXPECT_EQ(printed_by([&] { EXPECT_FALSE(tab_atm_party.desalloc(parties[0], false, 3)); }),
              "ERROR 4162 : 3 13 274\nERROR 4162 : 3 13 338\n");
    EXPECT_EQ(printed_by([] { EXPECT_TRUE(tab_atm_cnx.desalloc(nullptr, 3)); }), "ERROR 4162 : 3 11 297\n");
}

struct atm_multipoint : atm_connections {
    // Returns void because the ASSERT macros leave with a plain return. A failure ends this
    // function, not the test that called it.
    void make_root(int kind) {
        ASSERT_TRUE(build_with_ports(1, 8, dfn25_board) && build_with_ports(2, 8, dfn25_board));
        hang_below(port(1, 8, 5), port(2, 8, 5));
        root.cnx_index = 4;
        root.cnx_type = kind;
        root.forward.index = default_descriptor;
        root.root.position = {1, 8, 0};
        root.root.channel = {VPI_VCI_FIXED, 3, 40};
        ASSERT_EQ(uti_inimpcxr(root, 0), atm_done);
    }
    std::string add_leaf(atm_port_position at, channel_request channel = {}) {
        // Clears the party of an earlier call; a refused leaf would otherwise answer with the old
        // route.
        leaf = {};
        leaf.cnx_index = 4;
        leaf.leaf.position = at;
        leaf.leaf.channel = channel;
        const atm_result result = uti_inimpcxl(leaf, 0);
        return leaf.leaf.party != nullptr ? route_of(*leaf.leaf.party) : std::to_string(result);
    }
    t_ini_mpcxr root;
    t_ini_mpcxl leaf;
};

TEST_F(atm_multipoint, leaves_share_the_channels_of_their_common_way) {
    make_root(vc_permanent_cnx);
    EXPECT_EQ(add_leaf({2, 8, 0}), "1-8-0:3/40 1-8 1-8-5:0/32 2-8-5:0/32 2-8 2-8 2-8-0:0/32");
    EXPECT_EQ(add_leaf({1, 8, 1}), "1-8-0:3/40 1-8 1-8-1:0/32");
    EXPECT_EQ(add_leaf({2, 8, 0}), "1-8-0:3/40 1-8 1-8-5:0/32 2-8-5:0/32 2-8 2-8 2-8-0:0/33");
    // Four ports on the first way, 1-8-1 on the second, and a second pair on 2-8-0 for the third:
    // 4 + 1 + 1. Hops in common count once.
    EXPECT_EQ(tab_atm_channel.count(), 6);
    EXPECT_EQ(vci_output_extrem(leaf.leaf.extremity), 33);
    EXPECT_EQ(vpi_output_extrem(root.root.extremity), 3);
    EXPECT_EQ(AtmCnxFindLeafPartyByEPRef(*root.cnx, leaf.root_party->end_point_ref), leaf.leaf.party);
    // Two leaves sit on this port. The newest stands first in the list and is the one found.
    EXPECT_EQ(AtmPortFindExtremityByLp(&port(2, 8, 0), root.root.extremity->lp), leaf.leaf.extremity);
    EXPECT_EQ(AtmExtremCnxListFindByLp(root.cnx->first_leaf, root.root.extremity->lp), leaf.leaf.extremity);
    EXPECT_EQ(AtmExtremCnxListFindByLp(root.cnx->first_leaf, root.root.extremity->lp + 1), nullptr);

    const int before = taken();
    EXPECT_EQ(add_leaf({2, 8, 9}), "0") << "a port that there is not is passed over";
    EXPECT_EQ(printed_by([&] {
                  // The first leaf has 0/32 on this port, and a request that fixes both numbers
                  // does not move on to the next free pair.
                  EXPECT_EQ(add_leaf({2, 8, 0}, {VPI_VCI_FIXED, 0, 32}), "35");
              }),
              "ERROR 2656 : DATA INCONSISTENCY ATMLCNX info3=-1\n");
    EXPECT_EQ(taken(), before);
    EXPECT_EQ(AtmCnxCountLeafExtremity(*root.cnx), 3);

    EXPECT_EQ(printed_by([&] { free_ptpcx(root.cnx, 0); }), "");
    EXPECT_EQ(taken(), 0);
}

struct atm_numbered_leaves : atm_multipoint, testing::WithParamInterface<cnx_kind> {};
INSTANTIATE_TEST_SUITE_P(kinds, atm_numbered_leaves, testing::Values(vc_permanent_cnx, vc_switched_cnx));

TEST_P(atm_numbered_leaves, each_connection_numbers_them_from_0) {
    make_root(GetParam());
    t_ini_mpcxr second;
    second.cnx_index = 5;
    second.cnx_type = GetParam();
    second.forward.index = default_descriptor;
    second.root.position = {1, 8, 1};
    ASSERT_EQ(uti_inimpcxr(second, 0), atm_done);
    const auto add = [](int cnx_index, int leaf_index) {
        t_ini_mpcxl setup;
        setup.cnx_index = cnx_index;
        setup.extremity_index = leaf_index;
        setup.leaf.position = {2, 8, 0};
        return uti_inimpcxl(setup, 0);
    };
    for (const int cnx_index : {4, 5})
        for (const int leaf_index : {0, 1}) EXPECT_EQ(add(cnx_index, leaf_index), atm_done);
    // The second connection has a leaf 1 as well, yet record 1 still belongs to the first one.
    EXPECT_EQ(tab_atm_extrem[1].cnx, root.cnx);
    EXPECT_EQ(AtmCnxCountLeafExtremity(*second.cnx), 2);

    // The same number again: another party of a switched connection's leaf, and nothing for a permanent one.
    const bool switched = is_switched(GetParam());
    // Resource 12 is the extremity: the permanent connection finds the one of that number taken.
    EXPECT_EQ(printed_by([&] { EXPECT_EQ(add(4, 1), switched ? atm_done : atm_failed); }),
              switched ? "" : "ERROR 2660 : NO MORE RESSOURCE AVAILABLE 0 12 -1\n");
    EXPECT_EQ(AtmCnxCountLeafExtremity(*root.cnx), 2);
}

TEST_F(atm_multipoint, a_switched_connection_has_one_extremity_on_a_port) {
    make_root(vc_switched_cnx);
    const std::string first = add_leaf({1, 8, 1});
    // Even the channel on the leaf's own port is shared, where the permanent connection above got
    // 0/33 for a second leaf.
    EXPECT_EQ(add_leaf({1, 8, 1}), first);
    EXPECT_EQ(AtmCnxCountLeafExtremity(*root.cnx), 1);
    EXPECT_EQ(AtmExtremityCountParties(*root.cnx->first_leaf), 2);
    free_ptpcx(root.cnx, 0);
    EXPECT_EQ(taken(), 0);
}

TEST_F(atm_multipoint, a_leaf_that_cannot_be_had_leaves_the_connection_as_it_was) {
    make_root(vc_permanent_cnx);
    const std::string first = add_leaf({1, 8, 1});
    const auto is_refused = [&](int neqt, atm_result result, const char *line) {
        SCOPED_TRACE(line);
        const int before = taken();
        leaf = {};
        leaf.cnx_index = 4;
        leaf.leaf.neqt = neqt;
        EXPECT_EQ(printed_by([&] { EXPECT_EQ(ini_mpcxl(leaf, 0), result); }), line);
        EXPECT_EQ(taken(), before);
        EXPECT_EQ(AtmCnxCountLeafExtremity(*root.cnx), 1);
        EXPECT_EQ(AtmExtremityCountParties(*root.cnx->root), 1);
        // Equal counts would not show a changed channel or hop, so the route of the remaining leaf
        // is compared too.
        EXPECT_EQ(route_of(*root.cnx->first_leaf->first_party), first);
    };
    is_refused(neqt(1, 8), atm_channel_refused, "ERROR 2656 : DATA INCONSISTENCY ATMLCNX info3=-1\n");

    // One party is left, then none, then no extremity.
    const int free_port = port(1, 8, 2).neqt, last_party = tab_atm_party.alloc();
    while (tab_atm_party.alloc() != -1) continue;
    tab_atm_party.release(tab_atm_party.record(last_party));
    is_refused(free_port, atm_no_resource, "ERROR 2660 : NO MORE RESSOURCE AVAILABLE 0 13 -1\n");
    // A leaf needs a pair of parties and only one was free. This succeeds only if the refused
    // attempt gave that one back; it also takes it, so that none is left for the next attempt.
    ASSERT_NE(tab_atm_party.alloc(), -1);
    is_refused(free_port, atm_no_resource, "ERROR 2660 : NO MORE RESSOURCE AVAILABLE 0 13 -1\n");
    while (tab_atm_extrem.alloc(-1) != -1) continue;
    // Both pools have run out now and the line names 12, so the extremity is asked for before the
    // parties.
    is_refused(free_port, atm_no_resource, "ERROR 2660 : NO MORE RESSOURCE AVAILABLE 0 12 -1\n");
}

TEST_F(atm_connections, a_root_that_cannot_be_had_leaves_nothing) {
    ASSERT_TRUE(build_with_ports(1, 8, dfn25_board));
    for (const int kind : {vc_permanent_cnx, vc_switched_cnx, vc_intern_perm_cnx})
        for (const atm_port_position &at : {atm_port_position{1, 9, 0}, {1, 8, 7}}) {  // no board, no port
            // Made anew in each pass, so that nothing of a refused attempt is carried into the
            // next.
            t_ini_mpcxr setup;
            setup.cnx_type = kind;
            setup.forward.index = default_descriptor;
            setup.root.position = at;
            EXPECT_EQ(printed_by([&] { EXPECT_NE(uti_inimpcxr(setup, 0), atm_done); }),
                      "ERROR 2656 : DATA INCONSISTENCY ATMRCNX info3=-1\n");
            EXPECT_EQ(taken(), 0) << kind << ' ' << at.coupler;
            EXPECT_EQ(setup.forward.own.descriptor, nullptr) << "the next attempt makes a new one";
        }
}
