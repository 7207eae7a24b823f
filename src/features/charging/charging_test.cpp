#include "features/charging/charging.h"

#include <gtest/gtest.h>

#include "acd/reception_groups.h"
#include "attendant/hunt_groups.h"
#include "check/maxima.h"
#include "features/traffic_observation.h"
#include "support/printed.h"
#include "support/test_database.h"
#include "terminals/pseudo_station.h"

namespace {

TEST(charging, a_scale_has_no_rates_behind_its_last_stage) {
    test_database database{"DACHGSC", "DACHGSCT"};
    currMaxDAChargeScales = 3;
    pbareme.allocate(0, currMaxDAChargeScales);
    database.insert("DACHGSC", "chargescale_id, stage1, stage2", {"1, 0, 9", "2, 5, 0", "3, 5, 9"});
    for (int scale = 1; scale <= 3; ++scale)
        for (int stage = 1; stage <= 3; ++stage)
            database.insert("DACHGSCT", "chargescale_id, stage_id, tariff_id, duration",
                            {formatted("%d, %d, 5, 60", scale, stage)});
    inidachgsc();
    for (int scale = 1; scale <= 3; ++scale)
        for (int stage = 1; stage <= 3; ++stage)
            EXPECT_EQ(pbareme[scale].stages[stage][5].duration, stage <= scale ? 60 : -1) << scale << stage;
}

TEST(charging, areas_are_sorted_with_a_short_number_behind_those_that_begin_with_it) {
    test_database database{"DAAREAS"};
    currMaxDAAareas = 3;
    currMaxDAChargeScales = 3;
    ptz.tr_num.allocate(0, currMaxDAAareas);
    database.insert("DAAREAS", "minimumnumber, chargescale_number",
                    {"'3', 3", "'02', 2", "'029', 1", "'0', 0"});
    EXPECT_EQ(printed_by(inidaareas), "ERROR 2656 : DATA INCONSISTENCY DAAREAS info3=-1\n");
    ASSERT_EQ(ptz.count, 3);
    for (int area = 0; area < ptz.count; ++area) EXPECT_EQ(ptz.tr_num[area].chargescale, area + 1);
}

TEST(traffic_observation, those_who_serve_a_group_are_stamped_while_there_are_zones) {
    currMaxUser = 9;
    ptdopost.allocate(currMaxUser);
    p_tagpbx.allocate(0, hunt_groups - 1);
    ptacc.allocate(0, reception_groups - 1);
    for (std::uint8_t group = 0; group < 7; ++group) {
        p_tagpbx[group].mcduapp = conv_char_en_mcdu("70");
        p_tagpbx[group].idx_acc = group;
        ptacc[group].nbposacc = 40;
    }
    p_tagpbx[0].nb_members = 3;
    p_tagpbx[0].set_active(1, true);
    ptacc[0].stn_base = ptacc[0].stn_deb = 1;
    for (std::int16_t station = 1; station <= 3; ++station) {
        ok_ini_zone_poste(station, 12);
        ptdopost[station]->zd.hunt_group = 0;
        p_tagpbx[0].members[station].station = ptacc[0].positions[station] = station;
    }

    EXPECT_EQ(printed_by(initobstr), "ERROR 2656 : DATA INCONSISTENCY GACC info3=6\n");
    const auto stamps = [](int station) {
        const t_dosuposte &of = ptzetrgposte(station)->current.supervision;
        return std::pair(of.entry.day != 0, of.withdrawal.day != 0);
    };
    EXPECT_EQ(stamps(1), std::pair(true, false));
    EXPECT_EQ(stamps(2), std::pair(true, true));
    EXPECT_EQ(stamps(3), std::pair(false, false));
}

}  // namespace
