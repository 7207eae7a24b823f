/*
 * Builds numbering plans in which 7401 leads through other objects to 7400, and asks acdv2loop
 * whether it notices. Links are then cut or restored one at a time, so that a changed answer
 * points to that link. The second test shows that a circle elsewhere neither keeps the walk going
 * for ever nor counts as a loop.
 */
#include "acd/distribution/number_loops.h"
#include "base/byte.h"

#include "acd/test_call_centre.h"
#include "attendant/hunt_groups.h"

namespace {

using number_loops = with_call_centre;

TEST_F(number_loops, a_chain_through_every_kind_of_object_is_followed) {
    plan(7401, tsl_local, local_pilot, 1);
    add_pilot(1).on_emergency.number = number(7600);
    plan(7600, tsl_local, local_processing_group, 0);
    group().agents.deb_sup_ring = number(6100);
    plan(6100, tsl_local, local_ccdn, 3);
    pt_tab_ccdn[3] = newtel<typ_ccdn>();
    pt_tab_ccdn[3]->of_addr = number(5000);
    abbreviate(5000, 2, "4000");
    plan(4000, tsl_local, local_hunt_group, 7);
    p_tagpbx.allocate(0, 499);
    p_tagpbx[7].debor = true;
    p_tagpbx[7].mcdudeb = number(2001);
    plan(2001, tsl_local, local_station, 1);
    data_of(1).renvoi = 3;
    data_of(1).numdest = number(7400);

    const auto loops = [] { return acdv2loop(number(7400), number(7401)); };
    EXPECT_TRUE(loops());
    data_of(1).renvoi = 2;
    EXPECT_FALSE(loops());

    // The key by which a boss sends his calls away.
    data_of(1).postmultil = true;
    ralpost &keys = *data_of(1).pt_rall;
    keys.typtou[1] = keys.typtou[2] = function_key;
    keys.infotou[1].genrtou = secretary_key;
    keys.infotou[2].genrtou = 3;
    keys.infotou[2].nbdig = byte(compact("7400", keys.infotou[2].numero));
    EXPECT_FALSE(loops());
    // The key already holds 7400, but it leads there only while it is active.
    keys.infotou[2].tou_acti = true;
    EXPECT_TRUE(loops());
    p_tagpbx[7].debor = false;
    EXPECT_FALSE(loops());
}

TEST_F(number_loops, a_circle_that_leaves_the_target_out_ends) {
    for (const int pilot : {1, 2}) {
        plan(7400 + pilot, tsl_local, local_pilot, pilot);
        // Pilot 1 forwards to 7402 and pilot 2 to 7401, so the two form a circle without 7400.
        add_pilot(pilot).on_forward.number = number(7403 - pilot);
    }
    EXPECT_FALSE(acdv2loop(number(7400), number(7401)));
    pilot_record(2).on_closing.number = number(7400);
    EXPECT_TRUE(acdv2loop(number(7400), number(7401)));
}

}  // namespace
