#include <gtest/gtest.h>

#include <algorithm>

#include "attendant/hunt_groups.h"
#include "check/maxima.h"
#include "check/system_variables.h"
#include "terminals/pseudo_station.h"
#include "terminals/services/assistant_supervision.h"
#include "terminals/services/night_relay.h"
#include "terminals/services/supervision.h"
#include "terminals/services/supervision_slots.h"
#include "terminals/stations/station_management.h"
#include "translator/translators.h"

namespace {

// The stations 1 and 2 have the numbers 4001 and 4002; 61 is a number of another node.
class numbered_stations : public testing::Test {
  protected:
    void SetUp() override {
        currMaxStation = 10;
        currMaxUser = 200;
        currMaxNode = currMaxNetwork = 20;
        ptdopost.allocate(currMaxUser);
        Remanent_Translator_Initialization();
        c_Tsl_Global_Status meaning;
        meaning.apl = common_plan;
        meaning.type = tsl_network;
        meaning.info = 9;
        ASSERT_EQ(Tsl->Create_Number("61", meaning).state, tsl_created);
        meaning.type = tsl_local;
        meaning.subtype = local_station;
        for (meaning.info = 1; meaning.info <= 2; ++meaning.info) {
            ASSERT_TRUE(ok_ini_zone_poste(meaning.info, 77));
            ASSERT_EQ(Tsl->Create_Number(std::to_string(4000 + meaning.info).c_str(), meaning).state,
                      tsl_created);
        }
    }
};

TEST_F(numbered_stations, take_and_give_back_the_relays_of_the_night) {
    constexpr int free = -2, idle = -1;
    std::ranges::fill(relaiposte, idle);
    relaiposte[7] = relainuit[7] = free;
    zdpost_tel &first = ptdopost[1]->zd, &second = ptdopost[2]->zd;
    first.renvoi = forwarded_at_once;

    EXPECT_TRUE(cre_nuit_songen("61")) << "needs no relay";
    EXPECT_FALSE(cre_nuit_songen("9"));
    EXPECT_TRUE(cre_nuit_songen("4001") && cre_nuit_songen("4001")) << "it keeps the one that it has";
    EXPECT_TRUE(first.night_relay == 7 && first.renvoi_nuit && first.renvoi == not_forwarded);
    EXPECT_TRUE(relaiposte[7] == idle && relainuit[7] == idle);

    EXPECT_FALSE(cre_nuit_songen("4002") || second.renvoi_nuit) << "all are taken";
    del_nuit_songen("4002");
    del_nuit_songen("4001");
    EXPECT_TRUE(first.night_relay == -1 && !first.renvoi_nuit && relainuit[7] == free);
    EXPECT_TRUE(cre_nuit_songen("4002") && second.night_relay == 7);
}

TEST_F(numbered_stations, have_a_box_or_stand_for_a_menu) {
    ptdopost[1]->zd.tituvolr = ptdopost[2]->zd.tituvolr = 3;
    ptdopost[1]->zd.VM_Box_Type = ptdopost[2]->zd.VM_Box_Type = 3;
    ptdopost[2]->zd.role = 4;
    EXPECT_TRUE(IsSetTitularofVM("4001", 3) && IsAAMenuSet("4002"));
    EXPECT_FALSE(IsSetTitularofVM("4001", 4) || IsSetTitularofVM("4002", 3) || IsSetTitularofVM("61", 3));
    EXPECT_FALSE(IsAAMenuSet("4001") || IsAAMenuSet("61"));
}

TEST(supervision_slots, of_numbers_tell_stations_from_other_supervisors) {
    tab_smcdu.allocate(0, 2);
    tab_smcdu[1][1] = {supervisor::remote_station, 5};
    tab_smcdu[1][3] = {supervisor::station, 5};
    EXPECT_EQ(find_idxnulog_in_tb_sp(1, 5), 3);
    EXPECT_EQ(find_free_idx_tb_sp(1), 2);
    EXPECT_EQ(find_last_supervi_in_tb_sp(1), 1);
    EXPECT_EQ(count_other_nulog_in_tb_sp(1, 5), 1);
    EXPECT_EQ(find_superv_tab_vid(), 2);
    std::ranges::fill(tab_smcdu[2], supervisor{supervisor::station, 6});
    EXPECT_EQ(find_free_idx_tb_sp(2), no_slot);
    EXPECT_EQ(find_last_supervi_in_tb_sp(2), 100);
    EXPECT_EQ(find_superv_tab_vid(), 0);
}

TEST(supervision_slots, of_trunks_and_of_attendants) {
    tab_supfj.allocate(0, 1);
    tab_supfj[0] = {supervised_trunk, 4, 2, {{8, 9}}};
    EXPECT_EQ(find_idx_tb_spfj(0, 9), 2);
    EXPECT_EQ(find_idx_tb_spfj(0, 0), no_slot) << "free slots hold no station 0";
    EXPECT_EQ(find_free_idx_tb_spfj(0), 3);
    EXPECT_EQ(find_tab_spfj_free(), 1);
    tab_supfj[1] = tab_supfj[0];
    EXPECT_EQ(find_tab_spfj_free(), -1);

    tab_supopeassist[4].supervisors[1] = 8;
    tab_supopeassist[4].supervisors[3] = 9;
    EXPECT_EQ(find_viseur_spope(4, 9), 3);
    EXPECT_EQ(find_viseur_spope(4, 7), 2);
    EXPECT_EQ(find_last_sp_in_tb_supope(4), 1);
    EXPECT_EQ(count_supopeassist_viseur(4), 2);
    tab_supopeassist[4] = {};
}

TEST(hunt_group_lookups, give_the_reception_record) {
    p_tagpbx.allocate(0, hunt_groups - 1);
    p_tagpbx[7].idx_acc = 3;
    for (const auto &[group, index] : {std::pair{7, 3}, {8, -1}, {500, -1}, {65534, 254}, {65535, -1}}) {
        std::uint8_t found = 0;
        EXPECT_EQ(lecidxacc(static_cast<std::uint16_t>(group), &found) ? found : -1, index) << group;
    }
    p_tagpbx.allocate(0, 0);
}

}  // namespace
