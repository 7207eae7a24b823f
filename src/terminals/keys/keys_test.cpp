/*
 * Checks the keys of sets from their loading to the searches among them. The fixture puts stations
 * into ptdopost, rows go into the tables, a loader then fills the ralpost of each station, and the
 * expectations read that record. So stations come first, then their numbers and rows, then the
 * load; a reference got from add is taken before the load and read after it. Stations, tables and
 * counters are global, and several cases put back at their end what they have changed.
 */
#include <gtest/gtest.h>

#include "acd/agent_data.h"
#include "attendant/hunt_groups.h"
#include "base/byte.h"
#include "base/remanent_memory.h"
#include "check/countries.h"
#include "check/general_data.h"
#include "schema/dect.h"
#include "schema/keys.h"
#include "support/copied_columns.h"
#include "support/printed.h"
#include "terminals/cordless/cordless_loader.h"
#include "terminals/cordless/dect.h"
#include "terminals/handset.h"
#include "terminals/ip_phone.h"
#include "terminals/keys/cei_keys.h"
#include "terminals/keys/default_keys.h"
#include "terminals/keys/key_labels.h"
#include "terminals/keys/key_loader.h"
#include "terminals/keys/key_profiles.h"
#include "terminals/keys/key_search.h"
#include "terminals/keys/keys.h"
#include "terminals/keys/multi_keys.h"
#include "terminals/keys/test_keys.h"
#include "terminals/ralpost.h"
#include "terminals/set_access.h"
#include "terminals/stations/extension_loader.h"
#include "terminals/stations/profiles.h"
#include "terminals/stations/repertory.h"
#include "terminals/stations/sub_devices.h"
#include "texts/display_texts.h"
#include "translator/number_classes.h"
#include "translator/plan/numbering_plan.h"
#include "translator/translators.h"

namespace {

TEST_F(keys, a_set_has_those_of_its_family) {
    const struct {
        typterm type, model;
        std::uint8_t station_class;
        int module, keys, soft_keys;
        const char *programmed;
    } sets[] = {
        {32, 32, 13, 0, 10, 0, ""},
        {73, 122, 13, 0, 8, 0, ""},
        {74, 123, 13, aom_16_keys, 30, 0, ""},
        {77, 125, 13, aom_40_keys, 68, 5, ""},
        {78, 78, 13, 0, 32, 5, ""},
        {95, 112, 13, 0, 18, 0,
         "2:4/12 3:4/13 4:4/22 11:132/20 12:132/24 13:132/6 14:132/9 15:132/29 16:132/132 17:132/21 "
         "18:132/33"},
        {102, 102, 13, 0, 15, 6, "9:132/132"},
        {106, 106, 13, 0, 28, 0, "18:128/*41 19:132/29"},
        {145, 145, 13, 0, 10, 0, ""},
        {151, 153, 13, aom_electronic_labels, 88, 4, "73:128/*17 74:132/24"},
        {159, 159, 13, 0, 10, 4, ""},
    };
    country = united_states;
    int nulog = 0;
    for (const auto &set : sets) {
        ralpost &record = add(nulog++, set.type, set.model, set.station_class);
        // A set without a place for modules has no pt_subdev. Where there is one, it must be
        // filled before the load, which adds the module's keys: type 77 gets its own 28 and 40
        // more, 68 in all.
        if (record.pt_subdev != nullptr) (*record.pt_subdev)[device_aom_1] = {0, byte(set.module), 1};
    }
    ralpost &console = add(nulog, 131, 131, attendant_position);
    // A number without a station follows the last one, and the load has to get past it.
    ptdopost[nulog + 1] = nullptr;
    ini_all_ralkey();

    // All sets are loaded together, so a second pass from 0 meets them in the order in which they
    // were added.
    nulog = 0;
    for (const auto &set : sets) {
        const ralpost &record = *ptdopost[nulog++]->zd.pt_rall;
        EXPECT_EQ(record.infotou.highest(), set.keys) << int{set.type};
        EXPECT_EQ(record.pt_softkey == nullptr ? 0 : record.pt_softkey->sfk_kind, set.soft_keys)
            << int{set.type};
        EXPECT_EQ(programmed_keys(record), set.programmed) << int{set.type};
    }
    EXPECT_EQ(console.typtou[29], attendant_key);
    EXPECT_EQ(console.typtou[39], special_key + locked_key);
}

// Module codes count differently behind these sets. Type 106 has 28 keys alone, as the case above
// shows; aom_20_keys brings it to 44, which is 16 more, and aom_16_keys to 60, which is 32 more.
TEST_F(keys, older_sets_have_those_of_their_modules) {
    const struct {
        typterm type;
        int module, keys;
    } sets[] = {{32, 1, 30}, {90, 1, 54}, {106, aom_20_keys, 44}, {106, aom_16_keys, 60}};
    int nulog = 0;
    for (const auto &set : sets) Ini_subdev_PN(&add(nulog++, set.type, set.type), set.type, set.module);
    ini_all_ralkey();
    nulog = 0;
    for (const auto &set : sets) EXPECT_EQ(ptdopost[nulog++]->zd.pt_rall->infotou.highest(), set.keys);
}

TEST_F(keys, of_a_set_behind_a_radio_base_count_the_modules_there) {
    tab_jq.allocate(0, 0);
    tab_jq_typ.allocate(0, devices_per_link - 1);
    // All places of the link are marked empty first, so that only the one filled next adds keys.
    for (jq_device &device : tab_jq_typ) device.neqt = no_device;
    tab_jq_typ[device_aom_1] = {0, aom_20_keys, 28};
    const ralpost &record = add(1, 77, 130);
    // This link leads from the set to the modules in tab_jq_typ: 28 keys of the set and 20 of the
    // module there make 48.
    record.pt_ral_cordless->jq_link = 0;
    ini_all_ralkey();
    EXPECT_EQ(record.infotou.highest(), 48);
    EXPECT_TRUE(record.ralbit[0] && record.ralbit[1]);
}

TEST_F(keys, of_an_agent_keep_their_calls_when_their_number_changes) {
    alloc_keys(&add(1, 77, 77), 4);
    // A reference to the table in the station's own data, so it shows each new size without being
    // fetched again.
    const typ_tab_mult_key &calls = (ptdopost[1]->zd.pt_acd = newtel<typ_spe_ag>())->multikeys;
    ASSERT_TRUE(ACD_Resize_MultiKeys(1, 1, 4));
    calls[2].calling_state = calls[4].calling_state = calling_ringing;
    // Going down to 3 drops key 4, so after growth to 6 it is a new, free one, while key 2 still
    // rings.
    ASSERT_TRUE(ACD_Resize_MultiKeys(1, 1, 3) && ACD_Resize_MultiKeys(1, 1, 6));
    EXPECT_EQ(calls.count, 6);
    EXPECT_EQ(calls[2].calling_state, calling_ringing);
    EXPECT_EQ(calls[4].calling_state, calling_free);
    // No memory is granted for this call. The change must fail and leave the old table whole, with
    // its 6 keys. The limit is global and is lifted right after.
    newtel_grants = 0;
    EXPECT_FALSE(ACD_Resize_MultiKeys(1, 1, 2));
    newtel_grants = LONG_MAX;
    EXPECT_EQ(calls.highest(), 6);
}

TEST_F(keys, of_the_repertory_have_their_row_and_let_an_agent_log_on) {
    repert_table row;
    row.create_table();
    row.clear_row();
    row.poste_id = "1";
    row.key_id = "45";
    row.reptype = 3;
    row.numero = "0123";
    row.mnemo = "Anne";
    ASSERT_EQ(row.insert_row(), 0);
    lang.allocate(0, 0);
    lang[0].fill('A');  // every text is of this letter
    tab_local_prefx[13] = conv_char_en_mcdu("*13");
    add(1, 77, 77);
    ptdopost[1]->zd.typ_acd = acd_professional;
    inirepert();
    const repertory_entry &last = ptdopost[1]->zd.repertory[45];
    EXPECT_EQ(last.tab_typrep, 3);
    EXPECT_EQ(NumpackToChar(last.tab_numrep, last.nbdig), "0123");
    EXPECT_EQ(last.tab_mnemorep, "Anne");
    // No row was inserted for entry 5: the load itself gives it the prefix *13 followed by 6, and
    // a name of 15 letters.
    const repertory_entry &entry = ptdopost[1]->zd.repertory[5];
    EXPECT_EQ(NumpackToChar(entry.tab_numrep, entry.nbdig), "*136");
    EXPECT_EQ(entry.tab_mnemorep, std::string(15, 'A'));
}

// Rows of the tables of keys, with what they do not say left empty.
class key_rows : public keys {
  protected:
    // A case that loads must find its tables even if it adds no row to them, since a KEYBOARD that
    // cannot be opened is reported as an error.
    void SetUp() override {
        keys::SetUp();
        keyboard_table().create_table();
        tabral_table().create_table();
        ralbit_table().create_table();
    }
    template <class Fill>
    void add_key(int nulog, int key, int type, Fill fill) {
        keyboard_table row;
        // Every column starts empty, and fill runs last, so it may also overwrite the three
        // columns set here.
        row.clear_row();
        row.poste_id = std::to_string(nulog);
        row.key_id = std::to_string(key);
        row.key_type = static_cast<std::int16_t>(type);
        fill(row);
        // A failed ASSERT leaves only this helper: the case is marked as failed but goes on.
        ASSERT_EQ(row.insert_row(), 0);
    }
    void add_number_key(int nulog, int key, const char *number, int type = number_key) {
        add_key(nulog, key, type, [number](keyboard_table &row) { row.chiftp = number; });
    }
    // What the octets mean depends on the function: octet1 can arrive as the group, octet2 as the
    // watched line. inf_num is 5 in each row, so a value that the load puts in its place can be
    // told from it.
    void add_function_key(int nulog, int key, int function, const char *number = "", int octet1 = 0,
                          int octet2 = 0, int type = function_key) {
        add_key(nulog, key, type, [&](keyboard_table &row) {
            row.genrtou = static_cast<std::int16_t>(function);
            row.mcdutou = number;
            row.octet1 = static_cast<std::int16_t>(octet1);
            row.octet2 = static_cast<std::int16_t>(octet2);
            row.inf_num = 5;
        });
    }
    // The station must have been added before. Both directions are set: the plan leads from the
    // number to the station, numan from the station to its number.
    void number_station(int nulog, const char *number) {
        c_Tsl_Global_Status station;
        station.apl = common_plan;
        station.type = tsl_local;
        station.subtype = local_station;
        station.info = static_cast<std::int16_t>(nulog);
        ASSERT_EQ(Tsl->Create_Number(number, station).state, tsl_created);
        ptdopost[nulog]->zd.numan = conv_char_en_mcdu(number);
    }
};

TEST_F(key_rows, say_what_each_key_does) {
    ralpost &set = add(1, 77, 77), &partner = add(2, 74, 74), &handset = add(3, 95, 95);
    number_station(1, "4001");
    number_station(2, "4002");
    // tabneph and neqt must refer to each other. Key 9 below designates this station and gets 40
    // as its inf_num, in place of the 5 of its row.
    tabneph[40] = ptdopost[2];
    ptdopost[2]->neqt = 40;

    add_number_key(1, 1, "0123456789012345");
    add_key(1, 2, number_key, [](keyboard_table &row) {
        row.chiftp = "*2055";
        row.key_locked = 1;
    });
    // The text of a data key is split at the star: 12*345 gives the number 12 and 345 in inf_num,
    // 12* leaves inf_num at -1, and a text without digits gives the number 0.
    add_number_key(1, 3, "12*345", data_key);
    add_number_key(1, 4, "12*", data_key);
    add_number_key(1, 5, "none", data_key);
    // Functions 62, 29 and 57 of the table all load as 11, the multi-line key; 29 also makes it a
    // second line.
    add_function_key(1, 6, 62, "4002", 7, 3);
    add_function_key(1, 7, 29, "4001", 7, 4);
    // The row names no number, so the key gets the station's own. Its octet1 is 125, which as
    // tou_b23 would refer to a CEI entry, so a line key must not take it over.
    add_function_key(1, 8, 57, "", 125, 5);
    add_function_key(1, 9, 24, "4002", 0, 14);
    // Function 10 also leaves its mark at the other station, which gets the number of station 1
    // and key 10 as its owner.
    add_function_key(1, 10, 10, "4002", 0, 14);
    add_function_key(1, 11, 26, "", 9, 0);
    // Special function 49 ends as a number key that dials *30, while function 6 stays a special
    // key.
    add_function_key(2, 1, 49, "", 0, 0, special_key);
    add_function_key(2, 2, 6, "", 0, 0, special_key);
    add_number_key(3, 4, "77");
    iniextension();

    EXPECT_EQ(
        programmed_keys(set),
        "1:0/0123456789012345 2:128/*2055 3:2/0 4:2/0 5:2/0 6:255/11 7:255/11 8:255/11 9:255/24 10:255/10 "
        "11:255/26");
    // Key 2 is still a locked number key in the text above, yet it also serves voice mail because
    // of its number.
    EXPECT_EQ(set.ext_info[feature_voice_mail].tou, 2);
    const auto &key = set.infotou;
    EXPECT_EQ(key[3].data_num, 12);
    EXPECT_EQ(key[3].data_mode, calls_number);
    EXPECT_EQ(key[3].inf_num, 345);
    EXPECT_EQ(key[4].inf_num, -1);
    EXPECT_EQ(key[5].data_num, 0);
    EXPECT_EQ(key[6].line, 3);
    EXPECT_FALSE(key[6].second_line);
    EXPECT_TRUE(key[7].second_line);
    EXPECT_EQ(key[8].mcdutou(), conv_char_en_mcdu("4001"));  // its own
    EXPECT_EQ(key[8].tou_b23, 0);                            // refers to no CEI entry
    EXPECT_EQ(key[9].inf_num, 40);
    EXPECT_EQ(partner.mcdu_keyowner, conv_char_en_mcdu("4001"));
    EXPECT_EQ(partner.key_keyowner, 10);
    EXPECT_EQ(key[11].grp, 9);
    EXPECT_TRUE(key[11].sonsurson);
    EXPECT_EQ(programmed_keys(partner), "1:0/*30 2:4/6");
    EXPECT_EQ(handset.typtou[4], number_key);  // a handset gives up the function that the key had
}

TEST_F(key_rows, between_boss_and_secretary_are_counted) {
    ralpost &set = add(1, 77, 77);
    add(2, 77, 77);
    number_station(1, "4001");
    number_station(2, "4002");
    std::int16_t called = -1;
    EXPECT_EQ(get_nb_boss_sec_key(3, &called), -1) << "there is no such station";
    ini_all_ralkey();
    EXPECT_EQ(get_nb_boss_sec_key(1, &called), 0);
    // The steps build on each other: 9 leads to no station, which gives -1; key 5 is then
    // overwritten with a good number, which gives 1; key 6 comes in addition, which gives 2.
    for (const auto &[key, function, number, count] :
         {std::tuple{5, boss_key, "9", -1}, {5, secretary_key, "4002", 1}, {6, boss_key, "4002", 2}}) {
        set_key_number(&set, key, number, false);
        // Must follow set_key_number, which writes the type of a number key.
        set.typtou[key] = function_key;
        set.infotou[key].genrtou = static_cast<std::uint8_t>(function);
        EXPECT_EQ(get_nb_boss_sec_key(1, &called), count) << number;
    }
    EXPECT_EQ(called, 2);
}

TEST_F(key_rows, link_the_lines_of_secretaries_to_the_keys_of_bosses_elsewhere) {
    ralpost &set = add(1, 77, 77);
    ptdopost[1]->zd.postmultil = true;
    number_station(1, "4001");
    // 61 and 62 are known as numbers of the network. 63 is not created, so the line key that names
    // it finds no record.
    for (const char *number : {"61", "62"}) {
        c_Tsl_Global_Status remote;
        remote.apl = common_plan;
        remote.type = tsl_network;
        remote.info = 9;
        ASSERT_EQ(Tsl->Create_Number(number, remote).state, tsl_created);
    }
    // Leaves two records, 498 and 499. Keys 1 and 2 take them; key 3 meets 500, which is past the
    // end, so it is reported and its index stays -1.
    idx_remote_boss_sec = 498;
    add_function_key(1, 1, boss_key, "61");
    add_function_key(1, 2, boss_key, "62");
    add_function_key(1, 3, boss_key, "62");
    add_function_key(1, 4, boss_line_key, "62");
    add_function_key(1, 5, boss_line_key, "63");
    EXPECT_EQ(printed_by(iniextension),
              "ERROR 4351 : DATA INCONSISTENCY, Table KEYBOARD, nulog=1 key=3 idx_remote_boss_sec=500 \n");
    EXPECT_EQ(boss_sec_remote[499].bs_key, 2);
    EXPECT_EQ(set.infotou[3].remote_boss_index, -1);
    EXPECT_EQ(Find_Remote_Boss_Sec_Idx(), 0);
    // Record 499 was made by key 2 for the number 62, so the line key for 62 leads there.
    EXPECT_EQ(set.infotou[4].remote_boss_index, 499);
    EXPECT_EQ(set.infotou[5].remote_boss_index, -1);
    EXPECT_EQ(set.numdest_sec, conv_char_en_mcdu("4001"));  // it has one line only
    // The index is global and would otherwise go on from the end of the array in later cases.
    idx_remote_boss_sec = 0;
}

TEST_F(key_rows, give_sets_their_features) {
    p_tagpbx.allocate(0, 499);
    ptacc.allocate(0, 31);
    // Group 7 leads to entry 3 of ptacc, and that entry to station 2 as the supervisor.
    p_tagpbx[7].idx_acc = 3;
    ptacc[3].supervisor = 2;
    ralpost &agent = add(1, 77, 77), &supervisor = add(2, 77, 77), &older = add(3, 102, 102);
    ptdopost[1]->zd.hunt_group = 7;
    // The three stations get the same row, so what differs below comes from their group, their
    // type and key 9 of station 1.
    for (int nulog = 1; nulog <= 3; ++nulog) {
        ptdopost[nulog]->zd.repertory.allocate(1, 12);
        tabral_table row;
        row.clear_row();
        row.poste_id = static_cast<std::int16_t>(nulog);
        row.niv_son = 5;
        row.exsorgro_tou = 6;
        row.exvolrin_act = row.exvolrin_rep = 8;
        ASSERT_EQ(row.insert_row(), 0);
    }
    // A phone without a repertory has no place for the functions of the group.
    add(4, 151, 151);
    ptdopost[4]->zd.hunt_group = 7;
    tabral_table phone;
    phone.clear_row();
    phone.poste_id = 4;
    ASSERT_EQ(phone.insert_row(), 0);
    // A hotel guest has none either, but his features may name the entries that his set would have.
    add(5, 77, 77);
    ptdopost[5]->zd.func_moc = hotel_guest;
    phone.poste_id = 5;
    // Entry 45 passes without a message and 46 is refused. Entry 1 is refused too, and its feature
    // is active.
    phone.exrenvoi_rep = 45;
    phone.exvolrin_rep = 46;
    phone.exsecret_act = phone.exsecret_rep = 1;
    ASSERT_EQ(phone.insert_row(), 0);
    // The number of a key wins over the column: exsorgro_tou says 6, yet station 1 ends with key
    // 9. Station 2 has no such key and keeps 6.
    add_number_key(1, 9, "*38");
    const auto refused = [](int nulog, int entry) {
        return formatted(
            "ERROR 4351 : DATA INCONSISTENCY, Table TABRAL, function=mark_reptype nulog=%d invalid "
            "ext_info=%d \n",
            nulog, entry);
    };
    // The whole output is compared, so a further message or another order of stations fails as
    // well.
    EXPECT_EQ(printed_by(iniextension), refused(4, 1) + refused(5, 1) + refused(5, 46));

    const auto types = [](int nulog) {
        std::string text;
        for (const repertory_entry &entry : ptdopost[nulog]->zd.repertory)
            text += formatted("%d ", entry.tab_typrep);
        return text;
    };
    // Types are listed from entry 1 on. The row asks for entry 8, which shows 1 at stations 2 and
    // 3 but stays 0 for the agent.
    EXPECT_EQ(types(1), "1 0 255 255 0 0 0 0 0 0 0 0 ");  // agents have the functions of their group
    EXPECT_EQ(types(2), "0 0 0 255 0 0 0 1 0 0 0 0 ");
    EXPECT_EQ(types(3), "0 0 0 0 0 0 0 1 0 0 0 0 ");
    EXPECT_EQ(agent.ext_info[feature_group_exit].tou, 9);
    EXPECT_EQ(supervisor.ext_info[feature_group_exit].tou, 6);
    EXPECT_EQ(agent.niv_son, 5);
    // The row says 5 here too, but this type of set ends with 2.
    EXPECT_EQ(older.niv_son, 2);
    // Both tables are global and shrink to one entry, so that later cases do not meet group 7.
    p_tagpbx.allocate(0, 0);
    ptacc.allocate(0, 0);
}

TEST_F(key_rows, say_which_keys_and_entries_serve_each_feature) {
    const ralpost &set = add(1, 77, 77);
    remanent_table<repertory_entry> &repertory = ptdopost[1]->zd.repertory;
    // The load marks entries here, so there must be room for the nine that the rows below name.
    repertory.allocate(1, 12);
    with_patterned_rows<tabral_table>(
        [](auto &row) {
            row.poste_id = 1;
            row.exfutur1_act = 0;
            row.numdest_sec = "61";
        },
        [&set](const auto &row) {
            iniextension();
            expect_copied(set, row, [](const auto &of) {
                return values(of.finterph, of.nivaudio, of.contrast, of.num_son, of.niv_son, of.renvoi_sec,
                              of.typdest_sec);
            });
        });
    EXPECT_EQ(text_of(set.numdest_sec), "61");

    tabral_table row;
    row.clear_row();
    row.poste_id = 1;

    // These point into row itself, so writing through them changes what the next insert stores.
    cql_smallint *const features[][3] = {// in the order of expartou
                                         {&row.exrenvoi_act, &row.exrenvoi_tou, &row.exrenvoi_rep},
                                         {&row.exrv_sec_act, &row.exrv_sec_tou, &row.exrv_sec_rep},
                                         {&row.exsorgro_act, &row.exsorgro_tou, &row.exsorgro_rep},
                                         {&row.exdondis_act, &row.exdondis_tou, &row.exdondis_rep},
                                         {&row.excadena_act, &row.excadena_tou, &row.excadena_rep},
                                         {&row.exsecret_act, &row.exsecret_tou, &row.exsecret_rep},
                                         {&row.excampon_act, &row.excampon_tou, &row.excampon_rep},
                                         {&row.exfutur2_act, &row.exfutur2_tou, &row.exfutur2_rep},
                                         {&row.exvolrin_act, &row.exvolrin_tou, &row.exvolrin_rep}};
    // One round for each feature, with that one alone active, so that two columns mixed up would
    // show.
    for (int active = 0; active < 9; ++active) {
        // The last assignment raises the counter, so keys count from 21 and entries from 1: the
        // first feature has key 21 and entry 1, the ninth key 29 and entry 9.
        for (std::int16_t feature = 0; const auto &[act, key, entry] : features) {
            *act = feature == active;
            *key = static_cast<std::int16_t>(21 + feature);
            *entry = ++feature;
        }
        // Clears the marks of the round before, so that the types read below come from this load.
        std::ranges::fill(repertory, repertory_entry{});
        // The old row goes first, so the station has one row when the load reads the table.
        sql1("DELETE FROM TABRAL");
        EXPECT_EQ(row.insert_row(), 0);
        sql1("COMMIT WORK");
        iniextension();
        for (int feature = 0; feature < 9; ++feature) {
            const extension_feature &loaded = set.ext_info[feature];
            // The entry's type repeats the state of its feature: 1 for the active one, 0 for the
            // other eight.
            EXPECT_TRUE(loaded.act == (feature == active) && loaded.tou == 21 + feature &&
                        loaded.rep == feature + 1 && repertory[feature + 1].tab_typrep == loaded.act)
                << feature;
        }
    }
}

TEST_F(key_rows, give_a_line_key_each_of_their_columns) {
    const ralpost &set = add(1, 77, 77);
    with_patterned_rows<keyboard_table>(
        [](auto &row) {
            row.poste_id = "1";
            row.key_id = "3";
            row.key_type = function_key;
            row.genrtou = 57;
            row.octet2 = 6;
        },
        [&set](const auto &row) {
            iniextension();
            expect_copied(set.infotou[3], row, [](const auto &of) {
                return values(of.sec_abs, of.tou_acti, of.sonsurson, of.sans_sonnerie, of.sonnerie_courte,
                              of.no_call, of.differed_ring, of.order_mla, of.key_mla);
            });
        });
    const typ_keyinfo &key = set.infotou[3];
    EXPECT_TRUE(key.genrtou == multi_line_key && key.line == 6 && !key.second_line);
}

TEST_F(key_rows, leave_keys_to_call_distribution_where_an_agent_works) {
    add(1, 77, 77);
    add(2, 77, 77);
    zdpost_tel &agent = ptdopost[1]->zd;
    agent.typ_acd = acd_agent;
    agent.postmultil = true;
    // Names station 2 as the set where the agent of station 1 works.
    agent.nulog_logag = 2;
    agent.pt_acd = newtel<typ_spe_ag>();
    ptdopost[1]->neqt = 40;
    add_number_key(1, 19, "12");
    add_number_key(1, 24, "13");
    iniextension();
    // Call distribution takes key 24 for function 2, and the number 13 that was there is kept in
    // key_save. Key 19 is not taken and still dials 12.
    EXPECT_EQ(programmed_keys(*agent.pt_rall), "19:0/12 21:132/22 24:132/2");
    EXPECT_EQ(agent.pt_acd->key_save[1].record.numero.bytes[1], 3);
    // One call state for each of the 28 keys that a set of type 77 has without modules.
    EXPECT_EQ(agent.pt_acd->multikeys.highest(), 28);
}

TEST_F(keys, have_names_where_the_set_shows_them) {
    ralpost &phone = add(1, 151, 151);
    add(2, 78, 78);
    ini_all_ralkey();
    // The last key with a name and the one after it are both tried: 72 for type 151, 32 for type
    // 78.
    EXPECT_TRUE(okMnemoKey(ptdopost[1], 72));
    EXPECT_FALSE(okMnemoKey(ptdopost[1], 73));
    EXPECT_TRUE(okMnemoKey(ptdopost[2], 32));
    EXPECT_FALSE(okMnemoKey(ptdopost[2], 33));
    EXPECT_TRUE(isValidMnemoKey(155, 8) && !isValidMnemoKey(155, 9) && !isValidMnemoKey(78, 17));
    EXPECT_EQ(sizeMnemoKey(ptdopost[1], 72), 14);
    EXPECT_EQ(sizeMnemoKey(ptdopost[1], 74), 0);
    // The module with labels adds 32 names to the 72 of the set, 104 in all; the other module adds
    // none.
    EXPECT_EQ(infoMnemoKeyQEV(151, {aom_electronic_labels, aom_16_keys}), 104);
    EXPECT_EQ(infoMnemoKeyQEV(151, {aom_16_keys}), 72);
    phone.typtou[5] = function_key;
    phone.infotou[5].genrtou = boss_key;
    EXPECT_TRUE(isValidMnemo2Key(ptdopost[1], 5) && !isValidMnemo2Key(ptdopost[1], 6));
    // 40 quotes come back as 62, which is 31 doubled ones, so the text is cut without leaving half
    // a pair at its end.
    EXPECT_EQ(buildMnemo(std::string(40, '\'')), std::string(62, '\''));
    ASSERT_TRUE(ok_ini_zone_poste(3, 12));  // has no keys
    // Each call must answer no for a station that has no keys, instead of following a record that
    // is not there.
    EXPECT_FALSE(updateMemMnemo(ptdopost[3], 5, "Reception") || isAOMELKey(ptdopost[3], 80) ||
                 HasHeadsetKey(3));
    ASSERT_TRUE(updateMemMnemo(ptdopost[1], 5, "Reception"));
    EXPECT_EQ(phone.pt_ral_qev->key_labels[5].text, "Reception");
}

TEST_F(keys, may_follow_a_profile) {
    add(1, 77, 77);
    zdpost_tel &profile = ptdopost[1]->zd;
    c_Tsl_Global_Status station;
    station.apl = common_plan;
    station.type = tsl_local;
    station.subtype = local_station;
    station.info = 1;
    Tsl->Create_Number("4001", station);
    profile.numan = conv_char_en_mcdu("4001");
    // eraseMemoryProfilKey and isMemSetOnProfilKey go by this type, so it must name the same table
    // as the calls below.
    profile.typterm_mao = 77;
    std::int16_t nulog = -1;
    // Each step removes one reason for refusal, in the order in which validProfKeyFunc tests them:
    // function 9 is out of range, then the table has no number, then the station lacks the role.
    EXPECT_EQ(validProfKeyFunc(9, 77, &nulog), no_profile);
    EXPECT_EQ(validProfKeyFunc(2, 77, &nulog), no_number_for_function);
    (*function_keys_of(77))[2] = profile.numan;
    EXPECT_EQ(validProfKeyFunc(2, 77, &nulog), no_profile_station);
    profile.role = 3;
    EXPECT_EQ(validProfKeyFunc(2, 77, &nulog), profile_accepted);
    EXPECT_TRUE(isMemProfilKey(profile.numan, 77) && isMemProfilFuncKey(profile.numan, 77, 2));
    EXPECT_FALSE(isMemProfilFuncKey(profile.numan, 77, 0));
    // prof_key_func is 0 here as well as two lines on; the number set in between is what turns the
    // answer.
    EXPECT_FALSE(isMemSetOnProfilKey(1, 77, 0));
    profile.prof_set_mcdu = profile.numan;
    EXPECT_TRUE(isMemSetOnProfilKey(1, 77, 0));
    EXPECT_TRUE(isMemProfilRight(1) && !isMemSetOnProfilRight(1, profile.numan)) << "it follows nobody";
    profile.prof_set_mcdu = conv_char_en_mcdu("4002");
    EXPECT_TRUE(!isMemProfilRight(1) && isMemSetOnProfilRight(1, profile.prof_set_mcdu));
    // The number and the role are still those of the profile; without them nothing would be
    // erased.
    eraseMemoryProfilKey(&profile);
    EXPECT_FALSE(isMemProfilKey(profile.numan, 77));
}

TEST_F(keys, have_the_feature_of_a_prefix_only_with_a_whole_number) {
    add(1, 77, 77);
    c_Tsl_Global_Status designates;
    designates.apl = common_plan;
    designates.type = tsl_prefix;
    designates.subtype = poste_prefx_group;
    designates.info = 34;
    ASSERT_EQ(Tsl->Create_Number("53", designates).state, tsl_created);
    designates.type = tsl_service;
    designates.subtype = service_equivalent;
    designates.target = "53";
    ASSERT_EQ(Tsl->Create_Number("77", designates).state, tsl_created);
    // Digits are translated until they designate something. 5 stops half way; 53 is enough by
    // itself, but 77, which stands for it, needs a further digit, as in 771.
    for (const auto &[number, whole] : {std::pair{"53", true}, {"5", false}, {"771", true}, {"77", false}})
        EXPECT_EQ(is_key_pfx(ptdopost[1], 1, number), whole) << number;
}

TEST_F(key_rows, are_found_by_what_they_do) {
    ralpost &set = add(1, 77, 77);
    number_station(1, "4001");
    add_function_key(1, 1, headset_key);
    add_function_key(1, 2, multi_line_key, "4001", 0, 7);
    add_function_key(1, 3, multi_line_key, "4002", 0, 8);
    // Has the number 4002 but no watched line, so it counts as a key and never as a line.
    add_function_key(1, 4, multi_line_key, "4002", 0, 0);
    // Function 29 makes a second line, which mmcdu_exist_deja leaves out: 2 keys for 4002, not 3.
    add_function_key(1, 5, 29, "4002", 0, 9);
    add_function_key(1, 6, group_entry_key, "", 3);
    add_function_key(1, 7, group_entry_key, "", 4);
    iniextension();
    EXPECT_TRUE(HasHeadsetKey(1));
    // The key exists, but its state is not active.
    EXPECT_EQ(HeadsetKeyActiv(1), -1);
    EXPECT_EQ(rectouc(1, group_entry_key, 4), 7);
    EXPECT_EQ(rectouc(1, 21), -1);
    // Key 6 keeps group 3 and changes its function. A supervisor finds it for group 3 and not for
    // 4, while an agent finds it for 4 too.
    set.infotou[6].genrtou = group_withdrawal_key;
    for (const auto &[role, group, key, flag] :
         {std::tuple{acd_supervisor, 3, 6, true}, {acd_supervisor, 4, -1, false}, {acd_agent, 4, 6, false}}) {
        ptdopost[1]->zd.typ_acd = role;
        // Starts as the opposite of what is expected, so a flag that is not written fails.
        bool of_supervisor = !flag;
        EXPECT_EQ(rectouc(1, group_withdrawal_key, group, &of_supervisor), key);
        EXPECT_EQ(of_supervisor, flag);
    }
    EXPECT_FALSE(mmcdu_unique(set));
    const lines_for_number lines = mmcdu_exist_deja(set, "4002");
    EXPECT_EQ(lines.keys, 2);
    EXPECT_EQ(lines.last_line, 8);
    EXPECT_EQ(lines.last_key, 4);
    EXPECT_EQ(get_tab_sp_postmultil(1), 7);
    EXPECT_EQ(get_notab_for_mcdu_spvise(1, "4002"), 8);
    EXPECT_TRUE(check_other_spvise_in_poste(1, 7));
    ptdopost[1]->zd.n_supmcdu = 32000;
    EXPECT_EQ(mcdu_supervised("4001"), 7);
    std::int16_t owner = -1;
    EXPECT_TRUE(isMainMultilineMcdu("4001", &owner) && owner == 1 && !isMainMultilineMcdu("4002", &owner));
    EXPECT_EQ(find_key_spviseur(set, "4002", multi_line_key), 3);
    EXPECT_EQ(find_key_spviseur(set, "4002", boss_key), 0);
    // The type decides and the lock does not: keys 8 and 9 count, while key 10 has the same number
    // but is a plain number key.
    set_key_number(&set, 8, "77", true, data_terminal_key);
    set_key_number(&set, 9, "77", false, data_terminal_key);
    set_key_number(&set, 10, "77", false);
    EXPECT_EQ(count_data_key(set, "77"), 2);
    // Key 5 and entry 6 serve the feature. It stays on when the key goes, as the entry is left,
    // and goes off with the entry.
    set.ext_info[feature_camp_on] = {5, 6, true};
    EXPECT_EQ(feature_of_key(set, 5), feature_camp_on);
    EXPECT_EQ(feature_of_key(set, 6), -1);
    cleanKeyInExTourep(&set, feature_camp_on);
    EXPECT_TRUE(set.ext_info[feature_camp_on].act);
    EXPECT_EQ(feature_of_entry(set, 6), feature_camp_on);
    cleanRepInExTourep(&set, feature_camp_on);
    EXPECT_FALSE(set.ext_info[feature_camp_on].act);
}

TEST(managed_keys, are_read_both_ways) {
    // Several keys share a code: a locked number key and a prefix key both give 1. So only the way
    // from a code to its key and back is exact, as the loop checks for 1 to 45.
    EXPECT_EQ(codMaoKeyType(locked_key, 0), 1);
    EXPECT_EQ(codMaoKeyType(prefix_key, 0), 1);
    EXPECT_EQ(codMaoKeyType(function_key, 11), 14);
    EXPECT_EQ(codMaoKeyType(function_key, 99), no_managed_key);
    EXPECT_EQ(convKeyType(26), (managed_key{special_key, 49}));
    EXPECT_EQ(convKeyType(63), managed_key{});
    for (typ_key code = 1; code <= 45; ++code) {
        const managed_key key = convKeyType(code);
        EXPECT_EQ(codMaoKeyType(key.type, key.function), code);
    }
}

TEST_F(keys, of_emergency_numbers_stop_at_a_bad_entry) {
    ralpost &set = add(1, 77, 77);
    ini_all_ralkey();
    tabcei_table row;
    row.create_table();
    // 61 is past the last entry and stands between two good ones: 60 is loaded, while 1 comes
    // after it and is not.
    for (const int entry : {60, 61, 1}) {
        row.clear_row();
        row.numlog = 1;
        row.no_touche = static_cast<std::int16_t>(entry);
        row.numan = "112";
        row.nom_cei = "Fire";
        // More than a byte holds, so a narrower field would lose part of it.
        row.gfu_pref = 300;
        row.priorite = 4;
        row.alerte = 5;
        ASSERT_EQ(row.insert_row(), 0);
    }
    ini_tabcei();
    const cei_key &last = (*set.pt_keycei)[60];
    EXPECT_EQ(NumpackToChar(last.numan, last.nbdig), "112");
    EXPECT_EQ(last.nom_cei, "Fire");
    EXPECT_TRUE(last.no_touche == 60 && last.gfu_pref == 300 && last.priorite == 4 && last.alerte == 5);
    EXPECT_EQ((*set.pt_keycei)[1].no_touche, 0);
    int entry = 0;
    // The codes 125 to 184 stand for entries 1 to 60, so 184 gives 184 - 124 = 60, and the codes
    // on either side are refused.
    EXPECT_TRUE(is_keycei(184, entry) && entry == 60 && !is_keycei(124, entry) && !is_keycei(185, entry));

    ASSERT_EQ(ini_keycei(1, 1, "15", "", 0, 0, 0), 0);
    EXPECT_TRUE(get_free_keycei(1, entry) && entry == 2);
    set.infotou[1].tou_b23 = 125;
    set.infotou[2].tou_b23 = 184;
    // Key 1 refers to entry 1, which becomes free again. Key 3 refers to none, and entry 60 of key
    // 2 must stay, so the set still counts as one with a list.
    for (const int key : {1, 3}) erase_keycei(1, key);
    EXPECT_TRUE(get_free_keycei(1, entry) && entry == 1);
    EXPECT_EQ(SetWithCEI_Cnt, 1);
    erase_keycei(1, 2);
    EXPECT_FALSE(set_with_keycei(1) || empty_tab_keycei(1)) << "the list goes with its last entry";
    EXPECT_EQ(SetWithCEI_Cnt, 0);
    // Takes every entry, so that the search for a free one has to fail.
    for (entry = 1; entry <= cei_entries; ++entry) ini_keycei(1, entry, "15", "", 0, 0, 0);
    EXPECT_FALSE(get_free_keycei(1, entry));
}

TEST_F(keys, of_a_handset_follow_its_registration) {
    cordless_table row;
    row.create_table();
    const struct {
        typterm model;
        // Reference 13 gives maker 53 in one row and 17 in another, so the reference alone does
        // not decide.
        int reference, shell, registered, maker;
    } handsets[] = {{138, 7, 0, 1, 34}, {138, 13, 1, 0, 53}, {115, 13, 0, 1, 17}, {115, 6, 0, 1, 0}};
    int nulog = 0;
    for (const auto &handset : handsets) {
        add(nulog, 115, handset.model);
        ptdopost[nulog]->neqt = 40 + nulog;
        tabneph[40 + nulog] = ptdopost[nulog];
        row.clear_row();
        // The number is raised here already, so the comparison with 1 below means the first
        // handset.
        row.poste_id = std::to_string(nulog++);
        row.terminal_reference = static_cast<std::int16_t>(handset.reference);
        row.shell = static_cast<std::int16_t>(handset.shell);
        row.registered = static_cast<std::int16_t>(handset.registered);
        row.uak = "0aFf";
        // Six numbers are given and five are kept: the sixth place is expected to be 0.
        row.ipui_n = "1 2 3 4 5 6";
        row.ipui = nulog == 1 ? "9 8 7 6 5 4 3 2" : "1";
        ASSERT_EQ(row.insert_row(), 0);
    }
    inicordless();
    ini_all_ralkey();
    // Needs the keys that ini_all_ralkey has just allocated.
    create_all_default_GAP_keys();
    nulog = 0;
    for (const auto &handset : handsets)
        EXPECT_EQ(ptdopost[nulog++]->zd.pt_rall->pt_ral_cordless->manufacturer_code, handset.maker);
    const ralpost &first = *ptdopost[0]->zd.pt_rall, &second = *ptdopost[1]->zd.pt_rall;
    // The text is read as pairs of hexadecimal digits in either case: 0a is 10, Ff is 255, and the
    // other 14 bytes are 0.
    EXPECT_EQ(first.pt_ral_cordless->uak, (std::array<std::uint8_t, 16>{10, 255}));
    EXPECT_EQ(first.pt_ral_cordless->ipui_n.bytes[5], 0);
    EXPECT_EQ(second.pt_ral_cordless->ipui.bytes[1], 0);  // nothing of the row before
    EXPECT_EQ(second.pt_ral_cordless->shell_reg_time.year, 100);
    EXPECT_EQ(second.pt_ral_cordless->install_pli, 255);
    EXPECT_EQ(first.infotou[13].genrtou, 132);
    EXPECT_EQ(second.infotou[13].genrtou, 0);  // a shell has no handset yet
}

}  // namespace
