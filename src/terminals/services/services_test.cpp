/*
 * Checks the loading steps and lookups behind station services: night relays, supervision, call
 * profiles, the hotel link, voice mail roles and hunt groups. Tests built on numbered_stations get
 * two stations and a numbering plan from SetUp, while the others fill the global tables they need
 * themselves. Where a database table is involved, a test inserts rows, runs the loading step and
 * compares the global tables, and in places the printed messages, with what those rows should
 * give. The tables are global and outlive a test, so several tests reset them or clear pointers to
 * their own local objects before ending.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "attendant/attendant_groups.h"
#include "attendant/hunt_groups.h"
#include "base/byte.h"
#include "base/network_address.h"
#include "check/general_data.h"
#include "check/maxima.h"
#include "check/system_variables.h"
#include "features/hotel.h"
#include "schema/hotel.h"
#include "support/copied_columns.h"
#include "support/printed.h"
#include "support/test_database.h"
#include "terminals/pseudo_station.h"
#include "terminals/ralpost.h"
#include "terminals/services/assistant_supervision.h"
#include "terminals/services/hotel_links.h"
#include "terminals/services/night_relay.h"
#include "terminals/services/supervision.h"
#include "terminals/services/supervision_slots.h"
#include "terminals/stations/profiles.h"
#include "terminals/stations/remote_extension.h"
#include "terminals/stations/station_lists.h"
#include "terminals/stations/station_management.h"
#include "translator/translators.h"

namespace {

// The stations 1 and 2 have the numbers 4001 and 4002; 61 is a number of another node.
class numbered_stations : public testing::Test {
  protected:
    // The limits come first because ptdopost is sized from currMaxUser. One status record serves
    // all three numbers: 61 is entered as a network number with info 9, which the supervision test
    // later finds as its node. Type and subtype then switch to a local station and info runs over
    // 1 and 2, giving 4000 + 1 = 4001 and 4002.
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
    // Every relay is made unavailable except 7, which is marked free in both tables, so that one
    // station can exhaust the supply.
    std::ranges::fill(relaiposte, idle);
    relaiposte[7] = relainuit[7] = free;
    zdpost_tel &first = ptdopost[1]->zd, &second = ptdopost[2]->zd;
    // An immediate forwarding is set beforehand to show that taking a night relay cancels it.
    first.renvoi = forwarded_at_once;

    EXPECT_TRUE(cre_nuit_songen("61")) << "needs no relay";
    // 9 was not entered in the numbering plan, so there is no station to serve.
    EXPECT_FALSE(cre_nuit_songen("9"));
    EXPECT_TRUE(cre_nuit_songen("4001") && cre_nuit_songen("4001")) << "it keeps the one that it has";
    EXPECT_TRUE(first.night_relay == 7 && first.renvoi_nuit && first.renvoi == not_forwarded);
    EXPECT_TRUE(relaiposte[7] == idle && relainuit[7] == idle);

    EXPECT_FALSE(cre_nuit_songen("4002") || second.renvoi_nuit) << "all are taken";
    // 4002 got no relay above, so this covers giving back when there is nothing to give. The next
    // call releases relay 7, which 4002 can then take.
    del_nuit_songen("4002");
    del_nuit_songen("4001");
    EXPECT_TRUE(first.night_relay == -1 && !first.renvoi_nuit && relainuit[7] == free);
    EXPECT_TRUE(cre_nuit_songen("4002") && second.night_relay == 7);
}

// Supervisors as their kind and number.
std::string supervisors_of(int record) {
    std::string text;
    // Free slots are skipped, so gaps do not show in the text. A station 2 prints as "1:2 " and
    // entry 0 of supervisor_remote as "2:0 ", since the kinds count from none = 0.
    for (const supervisor &each : tab_smcdu[record])
        if (each.kind != supervisor::none) text += formatted("%d:%d ", each.kind, each.number);
    return text;
}

TEST_F(numbered_stations, are_watched_from_here_and_from_elsewhere) {
    const test_database database{"SUPERV"};
    currMaxSupmcdu = 9;
    tab_smcdu.allocate(0, currMaxSupmcdu);
    // Two entries, 0 and 1, so that the third remote supervisor among the rows finds the table
    // full.
    supervisor_remote.allocate(0, 1);
    c_Tsl_Global_Status elsewhere;
    // 62 differs from 61 in its subtype, one above site_reseau, which puts it in another network.
    elsewhere.apl = common_plan;
    elsewhere.type = tsl_network;
    elsewhere.subtype = byte(site_reseau + 1);
    elsewhere.info = 8;
    ASSERT_EQ(Tsl->Create_Number("62", elsewhere).state, tsl_created);
    // The first three rows fill slots 1 to 3 of record 5. The fourth needs a third remote entry
    // and is refused. The fifth and sixth are the same, and the second of them must add nothing.
    // The seventh watches a number of another node, and the last names a supervisor that the plan
    // does not know.
    database.insert("SUPERV", "mcdu_visor, mcdu_vised, num_tab_vised, num_tab_viseur",
                    {"'4001', '', 5, -1", "'61', '', 5, -1", "'62', '', 5, -1", "'61', '', 6, -1",
                     "'4002', '4001', 7, 8", "'4002', '4001', 7, 8", "'4001', '61', 9, 4", "'9', '', 9, -1"});
    // The two values at the end of a message are the watched record and the slot: 62 would be
    // third in record 5, and the second 61 first in record 6.
    EXPECT_EQ(printed_by(inismcdu),
              "ERROR 4351 : DATA INCONSISTENCY, Table SUPERV, remote network=5 3 \n"
              "ERROR 4351 : DATA INCONSISTENCY, Table SUPERV, max remote supors=6 1 \n");
    EXPECT_EQ(supervisors_of(5), "1:1 2:0 2:1 ");
    // The refused remote supervisor leaves its slot free, so the record stays empty.
    EXPECT_EQ(supervisors_of(6), "");
    EXPECT_EQ(supervisors_of(7), "1:2 ");
    EXPECT_EQ(supervisors_of(8), "1:1 ") << "who watches and is watched sees whom he watches";
    EXPECT_EQ(supervisors_of(9), "1:1 ");
    EXPECT_EQ(supervisors_of(4), "") << "a number of another node is no station";
    const remote_supervisor &of_this_network = supervisor_remote[0], &of_another = supervisor_remote[1];
    EXPECT_EQ(text_of(of_this_network.number) + text_of(of_another.number), "6162");
    EXPECT_TRUE(of_this_network.node == 9 && of_this_network.network == site_reseau);
    // The node 8 of 62 is replaced by 255 and its network by this one, yet the entry is kept.
    EXPECT_TRUE(of_another.node == 255 && of_another.network == site_reseau);
}

TEST_F(numbered_stations, have_what_the_small_tables_say) {
    const test_database database{"PRVCLPRF", "FUNCPROF",         "ZENA_LNK",
                                 "INTERPH",  "REMOTE_EXTENSION", "REMOTE_EXT_PARAM"};
    zdpost_tel &first = ptdopost[1]->zd, &second = ptdopost[2]->zd;
    // These records live on the stack and stand in for what station 1 would own; the global
    // station points to them until the end of the test.
    ralpost record{};
    ral_remote remote{};
    first.pt_rall = &record;
    record.pt_ral_remote = &remote;
    remote_sets_tab.allocate(1);
    remote_key_tab.allocate(1, 12);

    // Row 3 is accepted with tax_type 3, row 5 is reported for tax_type 4. Likewise a pttcat of -1
    // passes in row 4, while -2 is reported in row 6. The messages carry the id of the row.
    database.insert("PRVCLPRF", "id, use_pin, use_code, tax_type, call_type, pttcat, res1, res2",
                    {"3, 0, 1, 3, 4, 31, 5, 6", "4, 1, 0, 0, 0, -1, 0, 0", "5, 0, 0, 4, 0, 0, 0, 0",
                     "6, 0, 0, 0, 0, -2, 0, 0"});
    EXPECT_EQ(printed_by(ini_privcallprof),
              "ERROR 2656 : DATA INCONSISTENCY PRVCLPRF info3=5\n"
              "ERROR 2656 : DATA INCONSISTENCY PRVCLPRF info3=6\n");
    const private_call_profile &profile = privCallProfiles[3], &other = privCallProfiles[4];
    EXPECT_TRUE(!profile.use_pin && profile.use_code && other.use_pin && !other.use_code);
    EXPECT_TRUE(profile.tax_type == 3 && profile.call_type == 4 && profile.pttcat == 31 &&
                profile.res1 == 5 && profile.res2 == 6);

    // The keys are given out of order, 8 before 1, to show that each number lands at the index of
    // its key.
    database.insert("FUNCPROF", "set_type, key_func, mcdu", {"77, 8, '4001'", "77, 1, '4002'"});
    inifuncprof();
    const function_key_numbers &numbers = *function_keys_of(77);
    EXPECT_EQ(text_of(numbers[8]) + text_of(numbers[1]), "40014002");

    // One row links both sets: each gets its role and the number of the other as partner. The
    // blanks in 06 12 and 07 13 disappear, so the three texts join to 61 + 0612 + 0713.
    database.insert("ZENA_LNK", "main_set, assist, vmb_tmpl, mobile, contact",
                    {"'4001', '4002', '61', '06 12', '07 13'"});
    ini_zenabolt();
    EXPECT_TRUE(first.role == main_set && first.role_partner == 2);
    EXPECT_TRUE(second.role == assistant_set && second.role_partner == 1);
    EXPECT_EQ(text_of(first.pt_role_link->vmb_tmpl) + text_of(first.pt_role_link->mobile) +
                  text_of(first.pt_role_link->contact),
              "6106120713");

    database.insert("INTERPH",
                    "poste_id, mcdu1, mcdu2, mcdu3, mcdu4, mcdu5, mcdu6, mcdu7, mcdu8, mcdu9, mcdu10",
                    {"1, '1', '2', '3', '4', '5', '6', '7', '8', '9', '0'"});
    iniinterph();
    std::string called;
    for (const auto &number : *record.pt_interph) called += text_of(number);
    EXPECT_EQ(called, "1234567890");

    // The country of the exchange is what a row with country 0 falls back to. The first load takes
    // 4 from the row, the second, after the update, takes 9.
    country = 9;
    database.insert("REMOTE_EXTENSION", "poste_id, remote_ext_number, remote_ext_de, country",
                    {"'1', '0612', 3, 4"});
    ini_remote_extension();
    EXPECT_EQ(text_of(remote.number), "0612");
    EXPECT_TRUE(remote.remote_ext_de == 3 && remote.country == 4 && remote_sets_tab.contains(1));
    database.run("UPDATE REMOTE_EXTENSION SET country = 0");
    ini_remote_extension();
    EXPECT_EQ(remote.country, 9);

    // The twelve functions in the row are translated on loading, not copied: 24 becomes 13 and 25
    // becomes 12, while 59 stays 59. The result keeps the order of the keys.
    database.insert(
        "REMOTE_EXT_PARAM",
        "key_1_function, key_2_function, key_3_function, key_4_function, key_5_function, key_6_function, "
        "key_7_function, key_8_function, key_9_function, key_10_function, key_11_function, "
        "key_12_function, escape_sequence, cli_format, redirect_num_ie",
        {"24, 25, 30, 33, 34, 35, 36, 37, 38, 39, 40, 59, '63', 2, 1"});
    ini_remote_extension_param();
    EXPECT_EQ(std::vector<int>(remote_key_tab.begin(), remote_key_tab.end()),
              (std::vector{13, 12, 24, 23, 11, 28, 27, 90, 25, 40, 31, 59}));
    EXPECT_EQ(text_of(remote_sys_mnt.escape_number), "63");
    EXPECT_TRUE(remote_sys_mnt.cli_format == 2 && remote_sys_mnt.redirect_num_ie);
    // The record is about to go out of scope, and the global station must not keep pointing to it.
    first.pt_rall = nullptr;
}

TEST(hotel_computer, is_linked_as_its_row_says) {
    const test_database database{"HOTFOCL"};
    hotel_data hotel{};
    // The loading step writes through this global pointer, which is cleared again below because
    // the target is local to the test.
    donhotel = &hotel;
    // The first function sets the fields that need a definite value, such as addresses in dotted
    // form. The second loads the row and compares the fields that reach hotel_data unchanged; the
    // rest go to hotel_computer and are checked after the loop.
    with_patterned_rows<hotfocl_table>(
        [](auto &row) {
            row.interf_config = 2;
            row.linf_param = "line";
            row.slave_nr = 3;
            row.ext_appl_add = "10.0.0.4";
            row.master_ip_add = "10.0.0.5";
            row.prefix_filter = "61";
        },
        [&hotel](const auto &row) {
            ini_hotfocl();
            expect_copied(hotel, row, [](const auto &of) {
                return values(of.v24_ordi, of.v_secours, of.justchord, of.justadord, of.etachord,
                              of.arrdepord, of.jusopord, of.mesmevord, of.mesrevord, of.messuitord,
                              of.longjustord, of.all_tickets, of.Nb_Ch_Cli, of.bufsizord, of.ack_time);
            });
        });
    donhotel = nullptr;
    EXPECT_EQ(hotel_computer.geInterfaceConfiguration, 2);
    EXPECT_EQ(hotel_computer.gaLinfParameter, "line");
    EXPECT_EQ(hotel_computer.gsNumberOfSlave, 3);
    EXPECT_EQ(hotel_computer.gsExtAppIPAddr, fill_IP_address_u_long("10.0.0.4"));
    EXPECT_EQ(hotel_computer.gsMasterIPAddr, fill_IP_address_u_long("10.0.0.5"));
    EXPECT_EQ(text_of(hotel_computer.Pfx_Filter), "61");
}

TEST_F(numbered_stations, have_a_box_or_stand_for_a_menu) {
    // Both stations get the same box settings, so the role of 4002 alone decides between owning a
    // box and standing for a menu. The number 61 belongs to another node and is neither.
    ptdopost[1]->zd.tituvolr = ptdopost[2]->zd.tituvolr = 3;
    ptdopost[1]->zd.VM_Box_Type = ptdopost[2]->zd.VM_Box_Type = 3;
    ptdopost[2]->zd.role = 4;
    EXPECT_TRUE(IsSetTitularofVM("4001", 3) && IsAAMenuSet("4002"));
    EXPECT_FALSE(IsSetTitularofVM("4001", 4) || IsSetTitularofVM("4002", 3) || IsSetTitularofVM("61", 3));
    EXPECT_FALSE(IsAAMenuSet("4001") || IsAAMenuSet("61"));
}

TEST(supervision_slots, of_numbers_tell_stations_from_other_supervisors) {
    tab_smcdu.allocate(0, 2);
    // The same number 5 stands in slot 1 as a remote entry and in slot 3 as a station, so a search
    // that ignored the kind would answer 1. Slot 2 stays free as a gap.
    tab_smcdu[1][1] = {supervisor::remote_station, 5};
    tab_smcdu[1][3] = {supervisor::station, 5};
    EXPECT_EQ(find_idxnulog_in_tb_sp(1, 5), 3);
    EXPECT_EQ(find_free_idx_tb_sp(1), 2);
    EXPECT_EQ(find_last_supervi_in_tb_sp(1), 1);
    // 100 slots less 98 free ones less the station itself leaves 1.
    EXPECT_EQ(count_other_nulog_in_tb_sp(1, 5), 1);
    EXPECT_EQ(find_superv_tab_vid(), 2);
    // A full record has no free slot, so its last used one is 100. As record 1 is also in use, no
    // empty record is left and the answer is 0.
    std::ranges::fill(tab_smcdu[2], supervisor{supervisor::station, 6});
    EXPECT_EQ(find_free_idx_tb_sp(2), no_slot);
    EXPECT_EQ(find_last_supervi_in_tb_sp(2), 100);
    EXPECT_EQ(find_superv_tab_vid(), 0);
}

TEST(supervision_slots, of_trunks_and_of_attendants) {
    tab_supfj.allocate(0, 1);
    // The count of 2 limits the search to 8 and 9. The slots behind them hold 0, which must not
    // pass for a station.
    tab_supfj[0] = {supervised_trunk, 4, 2, {{8, 9}}};
    EXPECT_EQ(find_idx_tb_spfj(0, 9), 2);
    EXPECT_EQ(find_idx_tb_spfj(0, 0), no_slot) << "free slots hold no station 0";
    EXPECT_EQ(find_free_idx_tb_spfj(0), 3);
    EXPECT_EQ(find_tab_spfj_free(), 1);
    // The number equals the default n_vise, but the kind does not, so the record counts as used.
    tab_supfj[1] = {supervised_trunk_group, trunk_supervision{}.n_vise, 0, {}};  // a group with this number
    EXPECT_EQ(find_tab_spfj_free(), -1);

    tab_supopeassist[4].supervisors[1] = 8;
    tab_supopeassist[4].supervisors[3] = 9;
    EXPECT_EQ(find_viseur_spope(4, 9), 3);
    // Station 7 is not entered, so the answer is the first free slot, the gap at 2.
    EXPECT_EQ(find_viseur_spope(4, 7), 2);
    EXPECT_EQ(find_last_sp_in_tb_supope(4), 1);
    EXPECT_EQ(count_supopeassist_viseur(4), 2);
    tab_supopeassist[4] = {};
}

TEST(supervision_slots, of_attendants_end_before_the_last_record) {
    att_group group;
    tb_gpe_ope[3] = &group;
    // Records 0 to 48 are taken, so the search has to go as far as 49; once that is taken too, it
    // gives up.
    for (int record = 0; record < 49; ++record) tab_supopeassist[record].typ_vise = 27;
    EXPECT_EQ(find_ind_assistant(3), 49);
    tab_supopeassist[49].typ_vise = 27;
    EXPECT_EQ(find_ind_assistant(3), no_assistant);
    EXPECT_FALSE(supervise_attendant_group(3, 8));
    tab_supopeassist[7] = {};
    // The first call claims the free record 7 for group 3, and the second finds it again through
    // the group and adds station 9 in slot 2.
    EXPECT_TRUE(supervise_attendant_group(3, 8) && supervise_attendant_group(3, 9));
    EXPECT_EQ(group.assistant, 7);
    EXPECT_TRUE(tab_supopeassist[7].n_vise == 3 && tab_supopeassist[7].supervisors[2] == 9);
    EXPECT_EQ(find_ind_assistant(4), no_assistant) << "there is no such group";
    tab_supopeassist = {};
    // The group is a local object, so the global table must let go of it.
    tb_gpe_ope[3] = nullptr;
}

TEST(hunt_group_lookups, give_the_reception_record) {
    p_tagpbx.allocate(0, hunt_groups - 1);
    p_tagpbx[7].idx_acc = 3;
    // An index of -1 stands for a lookup that returns false. Group 8 has a record without an
    // index, and 65534 gives 254 although no record was written for it here.
    for (const auto &[group, index] : {std::pair{7, 3}, {8, -1}, {500, -1}, {65534, 254}, {65535, -1}}) {
        std::uint8_t found = 0;
        EXPECT_EQ(lecidxacc(static_cast<std::uint16_t>(group), &found) ? found : -1, index) << group;
    }
    p_tagpbx.allocate(0, 0);
}

}  // namespace
