/*
 * Pins down which index each pool gives, when it refuses and what it prints. The first tests work
 * on a bare ctx, those of the fixture on the tables of an atm_exchange. Most expectations depend
 * on the calls before them in the same test, so a step added or moved changes the numbers that
 * follow.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <vector>

#include "datanet/atm/atm_kinds.h"
#include "datanet/atm/test_atm.h"
#include "datanet/atm_text/address_text.h"
#include "support/printed.h"

TEST(atm_pool, gives_a_range_out_in_rotation) {
    ctx pool;
    ASSERT_TRUE(pool.init(10));
    for (int index = 0; index < 10; ++index) EXPECT_EQ(pool.alloc(), index);
    pool.desalloc(2);
    pool.desalloc(6);
    pool.desalloc(6);
    // Three calls but two elements freed: the second release of 6 must not lower the count.
    EXPECT_EQ(pool.count(), 8);
    // The tenth allocation left the search at 10, past the end, so it starts again from 0 and goes
    // on from 3 afterwards.
    EXPECT_EQ(pool.alloc(), 2);
    pool.desalloc(1);
    EXPECT_EQ(pool.alloc(), 6) << "what was freed behind the search waits";
    // Nothing is free from 7 to 9, so the search wraps and only now meets the 1.
    EXPECT_EQ(pool.alloc(), 1);
    EXPECT_EQ(pool.alloc(), -1);

    pool.desalloc(3, 3);
    EXPECT_EQ(pool.alloc(5, 5), 5);
    EXPECT_EQ(pool.alloc(5, 5), -1);
    EXPECT_EQ(pool.alloc(), 3) << "an exact request does not move the search";
    EXPECT_EQ(pool.find_first(4), 5);
    EXPECT_EQ(pool.find_last(4), 3);
}

TEST(atm_pool, takes_the_first_run_that_fits) {
    // With 8 elements, 5 to 7 are free behind the taken 4; with 7 only 5 and 6 are, so a run of 3
    // fails. The gap at 2 and 3 is left for the run of 2 in both cases.
    for (const auto &[capacity, first] : {std::pair{8, 5}, {7, -1}}) {
        ctx pool;
        pool.init(capacity);
        for (const int taken : {0, 1, 4}) pool.alloc(taken, taken);
        EXPECT_EQ(pool.alloc_run(3), first);
        EXPECT_EQ(pool.alloc_run(2), 2);
    }
}

TEST(atm_pool, tells_of_foreign_indexes_unless_it_is_empty) {
    ctx pool;
    const auto misuse = [&] {
        // Each call goes just one past the last index, 3.
        EXPECT_EQ(pool.alloc(2, 4), -1);
        EXPECT_EQ(pool.find_first(4), -1);
        pool.desalloc(3, 2);
    };
    pool.init(4);
    EXPECT_EQ(printed_by(misuse),
              "!!! ctx::alloc(2, 4) nb_occur: 4 !!!\n!!! ctx::find_first(4) nb_occur: 4 !!!\n"
              "!!! ctx::desalloc(3,2) nb_occur: 4 !!!\n");
    EXPECT_TRUE(pool.init(0));
    EXPECT_EQ(printed_by(misuse), "");
    // The low 32 bits of this number are all 0, so a capacity cut to an int too early would give
    // an empty pool.
    pool.init(std::int64_t{1} << 33);
    EXPECT_EQ(pool.capacity(), 32767);
}

struct atm_pools : testing::Test, atm_exchange {};

TEST_F(atm_pools, logical_ports_come_from_the_pool_of_their_kind) {
    EXPECT_EQ(lp_alloc(vc_permanent_cnx, 4), 304);
    EXPECT_EQ(lp_alloc(vc_permanent_cnx, 4), -1);
    // Switched and permanent channels share a pool whose numbers begin at 300 here; the exact
    // request for 4 gave 304.
    EXPECT_EQ(lp_alloc(vc_switched_cnx, -1), 300);
    EXPECT_EQ(lp_find_first(vc_permanent_cnx, 301), 304);
    EXPECT_EQ(lp_alloc(vp_permanent_cnx, 5), 0);

    // The first one given is 1, because 0 is taken from the start and, as checked below, cannot be
    // freed.
    EXPECT_EQ(lp_alloc(sig_intern_cnx, -1), 1);
    EXPECT_EQ(lp_alloc(cnx_internal | vc_link_perm_cnx, -1), 2) << "from the pool that will take it back";
    // Signalling and ILMI both take 7, so it has two holders: the first release leaves it
    // allocated, and the second frees it.
    lp_alloc(sig_intern_cnx, 7);
    lp_alloc(ilmi_intern_cnx, 7);
    for (const int lp : {0, 7}) lp_desalloc(cnx_internal, lp);
    EXPECT_TRUE(tab_lp_sig.is_allocated(0) && tab_lp_sig.is_allocated(7));
    lp_desalloc(cnx_internal, 7);
    EXPECT_FALSE(tab_lp_sig.is_allocated(7));
}

TEST_F(atm_pools, applications_share_a_port_in_a_chain) {
    const auto chain = [] {
        std::vector<int> applications;
        // The port holds the number of its first row, each row that of the next, and -1 ends the
        // chain.
        for (int row = tab_lp_sig[3].destination.value; row != -1; row = atm_api_broadcast_lp_table[row].next)
            applications.push_back(atm_api_broadcast_lp_table[row].app_id);
        return applications;
    };
    for (const int application : {11, 12, 13}) EXPECT_TRUE(lp_broadcast_add(3, application));
    // A new application goes to the head, so the order is the reverse of the adding.
    EXPECT_EQ(chain(), (std::vector{13, 12, 11}));
    EXPECT_TRUE(lp_broadcast_remove(3, 12));
    EXPECT_FALSE(lp_broadcast_remove(3, 12));
    EXPECT_EQ(chain(), (std::vector{13, 11}));
    EXPECT_TRUE(lp_broadcast_remove(3, 13) && lp_broadcast_remove(3, 11));
    EXPECT_FALSE(lp_broadcast_remove(3, 11));

    // A port that leads to a destination of its own, here 900, takes no applications.
    lp_update(cnx_internal, lp_alloc(cnx_internal, 4), 900);
    EXPECT_FALSE(lp_broadcast_add(4, 11));
    // The number 1 << 16 would become 0 if it were cut to 16 bits before the test.
    for (const int no_application : {0, 1 << 16, -1}) EXPECT_FALSE(lp_broadcast_add(5, no_application));
}

TEST_F(atm_pools, a_port_gives_back_the_rows_of_its_chain) {
    const auto lead_elsewhere = [](int lp) { lp_update(cnx_internal, lp, 900); };
    const auto free_it = [](int lp) { lp_desalloc(cnx_internal, lp); };
    // The unary plus turns both lambdas into plain function pointers, since closures of different
    // types cannot stand in one list.
    for (void (*end)(int) : {+lead_elsewhere, +free_it}) {
        const int lp = lp_alloc(cnx_internal, -1);
        for (const int application : {11, 12, 13}) ASSERT_TRUE(lp_broadcast_add(lp, application));
        end(lp);
        // A free row has app_id 0, so counting the others shows whether any row was lost with its
        // port.
        EXPECT_EQ(std::ranges::count_if(atm_api_broadcast_lp_table, std::identity{}, &broadcast_row::app_id),
                  0);
    }
}

TEST_F(atm_pools, registered_addresses_stand_behind_the_static_ones) {
    // Two ports give the static addresses places 0 and 1; the three registered ones follow at 2 to
    // 4.
    atm_resources.CFG_MAX_ATM.PORT = 2;
    atm_resources.CFG_MAX_ATM.UNI_ADR_REG = 3;
    size_pools();
    tab_uni_adr.update(tab_uni_adr.alloc(0, 1), {9}, 700);
    EXPECT_EQ(AtmUniAddressRegistrate(-1, {1}), -1);
    // Place 2 goes to port 699, 3 to 700 and 4 to 701, which fills the registered part.
    for (const std::uint8_t index : {2, 3, 4})
        EXPECT_EQ(AtmUniAddressRegistrate(697 + index, {index}), index);
    EXPECT_EQ(AtmUniAddressRegistrate(700, {5}), -1);
    EXPECT_TRUE(AtmUniAddressIsStatic({9}));
    EXPECT_FALSE(AtmUniAddressIsStatic({3}));
    EXPECT_EQ(AtmUniAddressFindPort({4, 77}, 0, 1), 701);
    EXPECT_EQ(AtmUniAddressExist(700, {4}, 0), -1);

    // Neither call may touch the static address {9}, which still answers at 0. The reset frees
    // only place 3, the registered one of port 700, so the next registration gets 3.
    AtmUniAddressDeregistrate(atm_user_part{9});
    AtmUniAddressReset(700);
    EXPECT_EQ(AtmUniAddressGet(700, 0), 0);
    EXPECT_EQ(AtmUniAddressRegistrate(702, {6}), 3);
    AtmUniAddressStaReset(700);
    EXPECT_EQ(AtmUniAddressGet(700, 0), -1);
}

TEST_F(atm_pools, the_longest_prefix_of_an_address_is_found) {
    ASSERT_TRUE(build_with_ports(1, 8, dfn25_board));
    ASSERT_TRUE(uti_inipadr({0, "47", 8, 1, 8, 0}, 0, false) &&
                uti_inipadr({1, "4750", 12, 1, 8, 1}, 0, false));
    // Both prefixes match 475F and the one of 12 bits wins; 4760 differs within those bits and
    // falls back to 47.
    EXPECT_EQ(tab_pnni_adr.find(cv_hexchar("475F"))->neqt, port(1, 8, 1).neqt);
    EXPECT_EQ(tab_pnni_adr.find(cv_hexchar("4760"))->neqt, port(1, 8, 0).neqt);
    EXPECT_EQ(tab_pnni_adr.find(cv_hexchar("39")), nullptr);
    EXPECT_EQ(printed_by([] {
                  // There is no board at 9, so the row is refused with a report and leaves the
                  // count at 2.
                  uti_inipadr({2, "39", 8, 1, 9, 0}, 0, false);
              }),
              "ERROR 2656 : DATA INCONSISTENCY ATMPADR info3=-1\n");
    EXPECT_EQ(tab_pnni_adr.count(), 2);
}

TEST_F(atm_pools, a_port_gives_each_pair_once) {
    // The limits allow VPI 0 to 2 and VCI 32 to 35. After five channels VPI 0 is full, so fixing
    // it fails while a free request moves on to VPI 1. A path needs a VPI without channels, which
    // leaves just 2, and a second path finds none.
    const struct {
        int kind;
        channel_request request;
        int vpi, vci;  // -1: refused
    } steps[] = {
        {cnx_vc, {}, 0, 32},
        {cnx_vc, {}, 0, 33},
        {cnx_vc, {VPI_VCI_FIXED, 0, 35}, 0, 35},
        {cnx_vc, {VPI_VCI_FIXED, 0, 35}, -1, -1},
        {cnx_vc, {}, 0, 34},
        {cnx_vc, {VPI_FIXED, 0, 32}, -1, -1},
        {cnx_vc, {}, 1, 35},
        {cnx_vc, {VCI_FIXED, 0, 33}, 1, 33},
        {cnx_vp, {}, 2, 0},
        {cnx_vp, {}, -1, -1},
    };
    s_term_atm_port port;
    for (const auto &step : steps) {
        SCOPED_TRACE(&step - steps);
        const int index = tab_atm_channel.alloc(port, step.kind, step.request, {0, 2, 32, 35});
        EXPECT_EQ(index < 0 ? -1 : tab_atm_channel[index].vpi, step.vpi);
        EXPECT_EQ(index < 0 ? -1 : tab_atm_channel[index].vci, step.vci);
    }
    EXPECT_EQ(tab_atm_channel.find_previous(port, 2), 3);

    // Sets the limit to the present number of channels, so that only a real release makes room.
    port.max_vcc = port.vc_connections;
    // Gives entry 1 a second user. The first release takes away that user and the port stays full;
    // the next one frees the entry, and its VCI 33 is given again.
    tab_atm_channel.use(1);
    tab_atm_channel.desalloc(port, 1, cnx_vc);
    EXPECT_EQ(tab_atm_channel.alloc(port, cnx_vc, {}), -1);
    tab_atm_channel.desalloc(port, 1, cnx_vc);
    EXPECT_EQ(tab_atm_channel[tab_atm_channel.alloc(port, cnx_vc, {})].vci, 33);
}
