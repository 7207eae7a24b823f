#include "trunks/network/topology.h"

#include <gtest/gtest.h>

#include "check/general_data.h"
#include "trunks/network/packet_engine.h"

namespace {

struct topology : testing::Test {
    topology() {
        reset_x25_area();
        fv_nd_tab_self_init();
        fv_init_list_of_free_gate();
        init_x25_sys_param();
        as_net__tab = {};
        s_netw_service = {};
        site_noeud_x25 = 1;
        for (const int node : {1, 4, 6, 9}) fv_topo_add_node(node);
    }
    static NodeDesc &node(int number) { return *ap_nd_tab[number]; }
};

TEST_F(topology, links_stand_in_order_at_both_ends) {
    EXPECT_EQ(fv_topo_add_node(9), node_known);
    EXPECT_EQ(fv_topo_add_node(100), node_refused);
    EXPECT_EQ(fp_topo_link(1, 2), nullptr);
    for (const auto &[a, b] : {std::pair{1, 9}, {4, 1}, {1, 6}, {6, 9}, {9, 4}, {9, 1}})
        ASSERT_NE(fp_topo_link(a, b), nullptr);
    std::vector<int> up, down;
    for (const LinkDesc *link = node(1).links_up; link != nullptr; link = link->next_up)
        up.push_back(link->higher->number);
    for (const LinkDesc *link = node(9).links_down; link != nullptr; link = link->next_down)
        down.push_back(link->lower->number);
    EXPECT_EQ(up, (std::vector{4, 6, 9}));
    EXPECT_EQ(down, (std::vector{6, 4, 1}));
    EXPECT_EQ(node(9).link_count, 3);
    EXPECT_EQ(x25_area_used(), 4 * 1660 + 5 * 124);
}

TEST_F(topology, a_deleted_gate_is_used_again) {
    GateDesc *first = fp_find_acces_node(7, node(4)), *second = fp_find_acces_node(7, node(6));
    EXPECT_EQ(fp_find_acces_node(7, node(4)), first);
    EXPECT_EQ(fp_find_acces_node(250, node(4)), nullptr);
    fv_NetDesc_delete_GateDesc(as_net__tab[7], first);
    EXPECT_EQ(second->next, nullptr);
    EXPECT_EQ(fp_find_acces_node(8, node(9)), first);
    first->cost = {};
    fv_ResetGateDescOnUnreachedNode(node(9));
    EXPECT_EQ(first->cost, path_cost::unreachable());
}

TEST_F(topology, exactly_one_of_two_nodes_is_master) {
    for (int a = 0; a < network_nodes; ++a)
        for (int b = 0; b < a; ++b) ASSERT_NE(fb_decid_master(a, b), fb_decid_master(b, a));
    for (const auto &[master, other] : {std::pair{2, 5}, {7, 1}, {5, 3}})
        EXPECT_TRUE(fb_decid_master(master, other));
    security_object.remote_pabxs = {2};
    EXPECT_TRUE(fb_determ_master_mode(5, 2, 3, 2));
    EXPECT_FALSE(fb_determ_master_mode(5, 2, 0, 0));
    s_syst_x25.bytes[7] |= 1;
    EXPECT_TRUE(fb_determ_master_mode(5, 2, 0, 9));
}

TEST_F(topology, costs_fall_into_classes) {
    as_tab_esc1 = {{10, 20, 30}};
    for (const auto &[cost, reachable, expected] :
         {std::tuple{9U, false, 1}, {20, true, 3}, {30, true, 0}, {65529, false, 4}, {65530, true, 5}})
        EXPECT_EQ(fb_CostToIndex(cost, reachable), expected) << cost;
}

TEST_F(topology, the_network_has_a_service_until_the_last_node_withdraws_it) {
    const std::uint8_t offer[] = {0, 0, 19, 1, 20, 1, 17, 1}, withdrawal[] = {0, 0, 19, 0, 20, 0, 21};
    for (const int number : {4, 6}) fv_get_info_from_serv_msg(offer, node(number));
    fv_get_info_from_serv_msg(withdrawal, node(4));
    EXPECT_EQ(s_netw_service, 0b11000);
    fv_get_info_from_serv_msg(withdrawal, node(6));
    EXPECT_EQ(s_netw_service, 0);

    fv_service_init_from_x25_sys_param();
    EXPECT_EQ(node(1).services, 0b101000);
    EXPECT_FALSE(fb_service_diff(node(1).services));
    EXPECT_EQ(fb_put_serv_flag_into_updt(),
              (std::array<std::uint8_t, 10>{16, 0, 19, 1, 20, 0, 21, 1, 17, 1}));
    fv_NewGetInfoFromServ(std::array<std::uint8_t, 4>{0, 0, 0, 0x88}, 4);
    EXPECT_EQ(node(1).services, 1);
    EXPECT_TRUE(fb_service_diff(node(1).services));
}

TEST(packet_engine, a_cluster_sends_on_an_established_link_if_it_has_one) {
    nulog_gunner = {};
    const cluster_link off{1, false, true, true}, down{2, true, false, false}, idle{3, true, true, false},
        busy{4, true, true, true};
    const struct {
        std::vector<cluster_link> links;
        int gunner;
        bool found;
    } cases[] = {{{off, down}, 2, false}, {{idle, down}, 3, true}, {{idle, busy}, 4, true}};
    for (const auto &[links, gunner, expected] : cases) {
        s_node_desc.clusters = {{7, link_cluster::virtual_kind, links}};
        bool found;
        EXPECT_EQ(fp_ExtX25d_get_activ_lap(s_node_desc.clusters[0], found)->gunner, gunner);
        EXPECT_EQ(found, expected);
    }
    EXPECT_EQ(fp_out_find(7, false), nullptr);
    std::vector<std::int16_t> gunners;
    EXPECT_TRUE(fb_ListAllLinkCluster(7, gunners));
    EXPECT_EQ(gunners, (std::vector<std::int16_t>{3, 4, no_gunner}));
}

TEST(packet_engine, links_of_layer_2_are_found_by_their_number_and_by_their_tei) {
    const l2_link *link = &l2_buckets[2][3];
    for (const auto &[number, found] :
         {std::pair{35, true}, {36, false}, {19, false}, {48, false}, {-13, false}})
        EXPECT_EQ(fp_FindL2InBucket(number) == link, found) << number;

    frame_relay_table table{.in_service = true, .key = 5, .by_tei = {{1, {}}, {129, {}}}};
    ap_FR_Quelvo_Tab[9] = &table;
    for (const auto &[key, tei, found] :
         {std::tuple(5, 129, true), {5, 1, false}, {5, 130, false}, {4, 129, false}})
        EXPECT_EQ(fp_GetTeiInfo(key, tei) != nullptr, found) << key << ' ' << tei;
    table.in_service = false;
    EXPECT_EQ(fp_GetTeiInfo(5, 129), nullptr);
    ap_FR_Quelvo_Tab[9] = nullptr;
}

}  // namespace
