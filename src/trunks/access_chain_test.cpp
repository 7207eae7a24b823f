#include "trunks/access_chain.h"

#include <gtest/gtest.h>

#include "check/maxima.h"
#include "hardware/rack.h"
#include "trunks/trunk_groups.h"

namespace {

// Three accesses of 30 ITs on the couplers 1, 2 and 3.
struct access_chain : testing::Test {
    access_chain() {
        for (int i = 0; i < 3; ++i) add_access(group, i, 30, {.address = {0, i + 1, 0}}, false);
    }

    void put_trunk(int it, slot_direction direction, bool transparent = false) {
        *chain.d_ocup(it) = {.nulog = static_cast<std::int16_t>(100 + it),
                             .direction = direction,
                             .transparent = transparent,
                             .busy = false};
        chain.maj_nb_it_reserv(it);
    }

    // "first-last:coupler" of each interface.
    std::string ranges() const {
        std::string text;
        for (const c_interface *each = &chain; each != nullptr; each = each->next) {
            EXPECT_TRUE(each->next == nullptr || each->next->previous == each);
            text += formatted("%d-%d:%d ", each->first_it, each->last_it, each->l_coupleur());
        }
        return text;
    }

    donfais group;
    c_interface &chain = group.ocupjonc;
};

TEST_F(access_chain, calls_beyond_their_reservation_overflow_and_come_back) {
    for (const int it : {30, 31}) put_trunk(it, outgoing_only);
    put_trunk(32, both_way);
    put_trunk(33, incoming_only, true);
    EXPECT_EQ(chain.state_T_64(34, true, false), slot_unchanged) << "a slot without trunk is busy";
    EXPECT_EQ(chain.state_T_64(90, true, false), slot_beyond_reservation);

    EXPECT_EQ(chain.state_T_64(30, true, true), slot_outgoing);
    EXPECT_EQ(chain.state_T_64(30, true, true), slot_unchanged);
    EXPECT_EQ(chain.state_T_64(31, true, false), slot_outgoing);
    EXPECT_EQ(chain.state_T_64(32, true, false), slot_beyond_reservation);
    EXPECT_EQ(chain.state_T_n64(33, false, false), slot_incoming);
    EXPECT_EQ(chain.lect_nbr_dep(59), 3);
    EXPECT_EQ(chain.lect_nbr_mixt(59), 1);
    EXPECT_EQ(chain.lect_nbr_dep(0), 0);
    EXPECT_EQ(chain.lect_nbr_dep(90), -1);
    EXPECT_TRUE(chain.led({0, 2, 0}));
    EXPECT_FALSE(chain.led({0, 1, 0}));

    const slot_summary summary = chain.read_counters(-1, {0, 2, 0});
    EXPECT_EQ(summary.maxima, (slots_by_quality{{0, 0, 1}, {2, 1, 0}}));
    EXPECT_EQ(summary.in_use, summary.maxima);
    EXPECT_EQ(summary.priority, 1);
    EXPECT_EQ(chain.lect_ressource().transparent, 1);
    EXPECT_EQ(chain.lect_ressource_vpn_occ_par_carte(0, 2).total, 4);
    put_trunk(0, both_way);
    chain.ecr_pas_circuit(30, true);
    EXPECT_EQ(chain.lect_ressource_vpn_occ().total, 1);
    const slot_resources all = chain.lect_ressource();
    EXPECT_EQ(all.total, 5);
    EXPECT_EQ(all.used, 3) << "the slots of the access that is out of service, and not those before it";
    EXPECT_EQ(all.transparent, 1);

    EXPECT_EQ(chain.state_False(30), slot_beyond_reservation);
    EXPECT_EQ(chain.lect_nbr_mixt(30), 0);
    EXPECT_EQ(chain.state_False(30), slot_unchanged);
    EXPECT_EQ(chain.state_False(32), slot_outgoing);
    EXPECT_EQ(chain.read_counters(30, {}).priority, 0);
}

TEST_F(access_chain, a_slot_serves_the_calls_that_it_is_kept_for) {
    put_trunk(0, outgoing_only);
    put_trunk(1, both_way, true);
    EXPECT_TRUE(chain.libre_64(0, {true, false}));
    EXPECT_FALSE(chain.libre_64(0, {false, true}));
    EXPECT_FALSE(chain.libre_64(1));
    EXPECT_TRUE(chain.libre_transp(1, {false, true}));
    EXPECT_FALSE(chain.libre_transp(1, {false, false}));
    chain.state_T_n64(1, true, false);
    EXPECT_FALSE(chain.libre_n64(1));
    EXPECT_TRUE(chain.transparent(1));
    EXPECT_TRUE(chain.en_depart(1));
    EXPECT_FALSE(chain.qual_64(2));
    EXPECT_EQ(chain.first_nulog(29), 100);
    EXPECT_EQ(chain.first_nulog(30), -1);
}

TEST_F(access_chain, channel_16_has_no_slot) {
    chain.d_ocup(44)->neqt_ptdemi = 15;
    chain.d_ocup(45)->neqt_ptdemi = 17;
    for (const auto &[channel, neqt] : {std::pair{15, 15}, {16, -1}, {17, 17}, {0, -1}, {32, -1}})
        EXPECT_EQ(chain.rech_neqt_ptdemi({0, 2, 0}, channel), neqt) << channel;
}

TEST_F(access_chain, a_hunt_goes_from_access_to_access) {
    // Asked of which access, for which IT, having got to which: the range, the next boundary, whether it goes
    // on.
    const struct {
        int access, it, current, first, last, next_boundary;
        bool goes_on;
    } steps[] = {{0, 5, 5, 0, 29, 59, true},    {0, 5, 29, 0, 29, 0, false}, {1, 40, 31, 30, 59, 89, true},
                 {2, 70, 70, 60, 89, 29, true}, {0, 40, 5, 30, 59, 0, true}, {2, 90, 70, 60, 89, 0, false}};
    c_interface *const accesses[] = {&chain, chain.next, chain.next->next};
    for (const auto &step : steps) {
        c_interface::hunt_bounds bounds{.chain_end = 29};
        const bool goes_on =
            accesses[step.access]->rech_acces_index(step.it, step.current, bounds) != nullptr;
        EXPECT_EQ(std::tuple(bounds.first, bounds.last, bounds.next_boundary, goes_on),
                  std::tuple(step.first, step.last, step.next_boundary, step.goes_on))
            << step.access << ' ' << step.it << ' ' << step.current;
    }
    for (const auto &[it, count] : {std::pair{0, 1}, {30, 2}, {89, 3}, {90, 4}})
        EXPECT_EQ(chain.nbr_acces(it, 1), count) << it;
}

TEST_F(access_chain, accesses_move_up_when_one_is_deleted) {
    const slot_table first_slots = chain.lect_pocupjonc();
    const c_interface *second = chain.next;
    put_trunk(60, both_way);
    const c_interface::removal head = chain.del_interface(5);
    EXPECT_EQ(ranges(), "0-29:2 30-59:3 ");
    EXPECT_EQ(head.spare, second);
    EXPECT_EQ(head.spare->lect_pocupjonc(), first_slots);
    EXPECT_EQ(head.last_it, 59);
    EXPECT_EQ(chain.first_nulog(30), 160);

    EXPECT_EQ(chain.del_interface(30).removed_last_it, 59);
    put_trunk(0, both_way);
    EXPECT_EQ(chain.del_interface(0).spare, nullptr);
    EXPECT_EQ(ranges(), "0-29:255 ");
    EXPECT_EQ(chain.first_nulog(0), -1);
}

TEST(access_chain_building, a_new_interface_goes_into_the_first_gap) {
    slot_table slots;
    ASSERT_TRUE(slots.allocate(30));
    c_interface head, spares[3];
    head.init(true, 0, 29, slots, {});
    bool needs_interface;
    EXPECT_EQ(head.rech_ind_ocupj_libre(30, needs_interface), 0);
    EXPECT_FALSE(needs_interface);
    EXPECT_FALSE(head.create_new_interface(0, &spares[0], 30));

    head.init(false, 0, 29, slots, {.address = {0, 1, 0}});
    EXPECT_TRUE(head.create_new_interface(60, &spares[0], 30));
    EXPECT_EQ(head.rech_ind_ocupj_libre(30, needs_interface), 30);
    EXPECT_EQ(head.rech_ind_ocupj_libre(31, needs_interface), 90);
    int first, last;
    EXPECT_EQ(head.rech_interface(40, first, last), &spares[0]);
    EXPECT_TRUE(head.create_new_interface(30, &spares[1], 30));
    EXPECT_EQ(head.next, &spares[1]);
    EXPECT_EQ(spares[0].previous, &spares[1]);

    head.first_it = 2;  // room in front: the head's access moves into the spare record
    EXPECT_TRUE(head.create_new_interface(0, &spares[2], 2));
    EXPECT_EQ(head.rech_ref_interface({0, 1, 0}), 2);
    EXPECT_TRUE(head.is_empty());
}

TEST_F(access_chain, the_hybrid_crystal_is_listed_as_crystal_0) {
    currMaxNbCrist = 20;
    num_crystal_hybrid = 19;
    chain.access.address.crystal = 19;
    chain.next->access.address.crystal = chain.next->next->access.address.crystal = 4;
    const c_interface::crystal_list list = chain.l_list_crist();
    EXPECT_EQ(list.crystals, std::vector{4});
    ASSERT_EQ(list.accesses.size(), 3u);
    EXPECT_EQ(list.accesses[0].crystal, 0);
    EXPECT_EQ(list.accesses[2].last_it, 89);
}

TEST_F(access_chain, spare_records_are_kept_32_at_most) {
    init_new_acces();
    init_new_ocupjonc();
    for (int i = 0; i < 32; ++i) ASSERT_TRUE(liberation_acces(chain.next));
    EXPECT_FALSE(liberation_acces(&chain));
    EXPECT_EQ(new_acces(), chain.next);
    EXPECT_TRUE(liberation_ocupjonc(chain.lect_pocupjonc(), 6));
    EXPECT_EQ(new_ocupjonc(8).size(), 0);
    EXPECT_EQ(new_ocupjonc(6), chain.lect_pocupjonc());
    EXPECT_EQ(new_ocupjonc(6).size(), 0);
}

}  // namespace
