#include "iptel/domains/coupler_descriptors.h"

#include <gtest/gtest.h>

#include "hardware/test_exchange.h"
#include "iptel/domains/crystal_tree.h"
#include "support/call_server_recorder.h"

namespace {

// Crystal 2 hangs on crystal 1 by the link from 1-5 to 2-0, crystal 3 by that from 1-6 to 3-0.
struct coupler_descriptors : testing::Test, empty_exchange, call_server_recorder {
    coupler_descriptors() {
        pTCPLDESC = {};
        pTLINKDESC = {};
        pTINFODESC = {};
        pTCRYSTAL = {};
        Ipdomain_Comp_Allowed = {};
        pTLINKDESC.add({.kind = ordinary_link, .next = 2, .first_end = {1, 5}, .second_end = {2, 0}});
        pTLINKDESC.add({.kind = ordinary_link, .first_end = {1, 6}, .second_end = {3, 0}});
        FirstLinkCr[1] = FirstLinkCr[2] = 1;
        pTCPLDESC.add({.kind = CPLIP, .info = 1, .place = {3, 6}});
        FirstIPCpl[3] = 1;
        pTINFODESC.add({.kind = IPINFO, .owner = 1, .counts_for_domain = true});
        for (int crystal : {1, 2, 3}) pTCRYSTAL.new_cr(crystal, 1, 1, true, false);
    }
};

using crystals = std::vector<std::uint8_t>;

TEST_F(coupler_descriptors, a_crystal_follows_the_domain_of_its_coupler) {
    Modify_Coupler_IP_Domain(3, 6, 2, 40);
    EXPECT_EQ(pTINFODESC.objectaddr(1).getdomain(), tip_domain::of(2, 40));
    EXPECT_FALSE(pTCRYSTAL[3].behind_later_link);
    restore_domain_type(3, 1, 40);
    EXPECT_EQ(pTCRYSTAL[3].domain, tip_domain::of(1, 40));
    EXPECT_TRUE(pTCRYSTAL[3].behind_later_link);
    Update_Domain(3, 6, tip_domain::of(1, 1000));
    EXPECT_EQ(pTCRYSTAL[3].domain.number(), 40);

    Update_Domain(2, 0, default_ip_domain);
    EXPECT_EQ(pTCRYSTAL.Root_List(), (crystals{1, 2}));
    EXPECT_EQ(pTCRYSTAL[1].children, crystals{3});
    EXPECT_TRUE(pTCRYSTAL[2].mark);
    pTCRYSTAL.del_cr(2);
    Update_Domain(2, 0, tip_domain::of(1, 7));
    EXPECT_EQ(pTCRYSTAL[2].domain, default_ip_domain);
    EXPECT_TRUE(requests.empty());
}

TEST_F(coupler_descriptors, compressors_count_in_the_domain) {
    Modify_Coupler_IP_Domain(3, 6, 1, 40);
    INFODESC &info = pTINFODESC.objectaddr(1);
    info.setcompallowed(30);
    info.setcompallowed(24);
    EXPECT_EQ(Ipdomain_Comp_Allowed[40], 24);
    pTCPLDESC.objectaddr(1).domchangecompallowed(30, 2);
    EXPECT_EQ(Ipdomain_Comp_Allowed[40], 0);
    info.counts_for_domain = false;
    info.setcompallowed(60);
    EXPECT_EQ(info.compressors, 60);
    EXPECT_EQ(Ipdomain_Comp_Allowed[40], 0);
}

TEST_F(coupler_descriptors, the_far_end_of_a_link) {
    cpl_param board;
    board.link = {.crystal = 1, .coupler = 6};
    varcpl[3][0].pt_param = &board;
    varcpl_rout[3][0].type_cpl = 9;
    coupler_place far;
    ASSERT_EQ(TradOppCrist(3, 0, &far), 2);  // found in the chain of the other crystal
    EXPECT_TRUE(far.is(1, 6));
    EXPECT_EQ(pTLINKDESC.objectaddr(2).getcropp(3, 0), 1);
    varcpl_rout[3][0].type_cpl = cpl_korvua;
    EXPECT_EQ(TradOppCrist(3, 0, &far), no_descriptor);
    EXPECT_TRUE(far.is(nowhere, nowhere));

    pTINFODESC.add({.kind = IRCINFO, .next = 3, .side = 0});
    pTINFODESC.add({.kind = IRCINFO, .side = 1, .covering = {{0, 1}}});
    EXPECT_EQ((LINKDESC{.kind = REMIP, .info = 2, .first_end = {1, 5}}.getcropp(1, 5)), 3);
}

TEST_F(coupler_descriptors, a_broken_chain_ends_the_search) {
    pTLINKDESC.objectaddr(2).next = 1;
    EXPECT_EQ(search_cpl(pTLINKDESC, 1, 9, 9), no_descriptor);
    pTLINKDESC.objectaddr(2).next = 7;
    EXPECT_EQ(search_cpl(pTLINKDESC, 1, 9, 9), no_descriptor);
    ASSERT_EQ(requests.size(), 1u);
    EXPECT_EQ(requests[0].numbers, (request_numbers{1278, 7, free_link}));
}

TEST_F(coupler_descriptors, a_virtual_board_has_the_conferences_of_its_main_board) {
    zdmg_cpl part;
    part.associated_coupler = 4;
    varcpl_rout[1][0].cpl_type = 668;
    varcpl_rout[2][4].cpl_type = 670;
    varcpl_rout[2][0].cpl_type = varcpl_rout[2][27].cpl_type = 645;
    varcpl[2][27].pt_assoc = &part;
    rack_table[2].mg_main_rack = 1;
    EXPECT_EQ(get_nb_ts_conf(2, 0), 24);
    EXPECT_EQ(get_nb_ts_conf(2, 27), 21);
    EXPECT_EQ(get_nb_ts_conf(2, 1), 3);
}

}  // namespace
