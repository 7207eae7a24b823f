/*
 * Runs the loaders and key functions of the consoles on a small database and checks which
 * distribution files land on which key, and in what order. The fixture fills the global tables and
 * gives console 0 a set of 28 keys; the tests then change priorities, counters and groups in those
 * tables directly. Expected files are written as the start of an owner's block plus an offset, so
 * a change of block size or type order shows as shifted numbers. One test also loads ATT_KEY and
 * follows the marks that keys leave on stations, trunk groups and entities.
 */
#include "attendant/consoles/call_keys.h"

#include <gtest/gtest.h>

#include <vector>

#include "attendant/consoles/cdt_loader.h"
#include "attendant/consoles/console_keys.h"
#include "attendant/consoles/distribution_files.h"
#include "attendant/consoles/group_loader.h"
#include "attendant/entities/entity_loader.h"
#include "attendant/test_numbers.h"
#include "support/printed.h"
#include "support/test_database.h"
#include "terminals/keys/keys.h"
#include "trunks/trunk_groups.h"

namespace {

using numbers = std::vector<int>;
// A group's block holds 34 files and an entity's 14, so group_1 starts at 13284, entity_1 at 14964
// and entity_2 at 14978.
constexpr int group_0 = 13250, group_1 = group_0 + 34, entity_1 = 14950 + 14, entity_2 = entity_1 + 14;
// Overflow blocks count from 1 behind twenty entity blocks: number 5 is block 24 and starts at
// 14950 + 14 * 24 = 15286.
constexpr int overflow_5 = 14950 + 14 * (20 - 1 + 5);

// Console 0 in group 0, and the entities 1 to 3, of which the last two share an overflow block. Every
// priority is 0 until a test says otherwise.
class call_keys : public testing::Test {
  protected:
    call_keys() {
        tb_prio_pcot.allocate(0, 4 * currMaxEntity + 19);
        tabopc = {};
        database.insert("ATT_GRP", "networkId, seuil_next_call", {"0, 1", "1, 0"});
        database.insert("ENTITY", "entity_id, overflowonrtg", {"1, 0", "2, 5", "3, 5"});
        printed_by([] {
            ini_cdt();
            ini_att_grp();
            inientity();
        });
        // Has to come after the loaders: it writes into tb_distri_cdt, which ini_cdt allocates,
        // and into the record of group 0.
        add_console(0);
    }

    void add_console(int number) {
        att_console &made = *(tabopc[number] = newtel<att_console>());
        made.station = &plan.station(100 + number);
        alloc_keys(made.station->zd.pt_rall = newtel<ralpost>(), 28);
        tb_distri_cdt[number].group = 0;
        tb_gpe_ope[0]->consoles.set(number);
        for (int type = 0; type < console_call_types; ++type)
            made.call_type_files[type].files = get_att_files(number, type);
    }

    static bool set(int key, std::uint32_t mask, const std::vector<Key_entity> &entities = {}) {
        return set_button(0, key, mask, entities);
    }

    // The files of a record are counted from 1. A key without record gives an empty list, so a
    // test that must tell the two apart looks at the record itself.
    static numbers files(int key) {
        numbers found;
        const key_record *record = tabopc[0]->keys[key];
        for (int i = 1; record != nullptr && i <= record->count; ++i) found.push_back(record->files[i].file);
        return found;
    }

    small_plan plan;
    test_database database{"CDT",       "ATT_GRP",   "ATT_KEY", "ENTITY",
                           "ENTBASCUL", "ENTBASCU2", "NTTABV",  "NTTSEL"};
};

// Console 9 is the second console made and gets the second block of 53 files, 53 to 105: blocks do
// not follow the console's number.
TEST_F(call_keys, the_files_of_an_owner_fill_its_block_and_late_groups_share_the_last) {
    add_console(9);
    EXPECT_EQ(get_att_files(9, 4), (call_files{-1, -1, 53, 54, -1, -1}));
    // Collects the files of a range of types, leaving out the -1 of unused places, and compares
    // them sorted with an unbroken run. A gap, a file given twice or one outside the block would
    // each break the equality.
    const auto fill_block = [](int first_type, int last_type, int start, int size, const auto &files_of) {
        numbers all, expected;
        for (int type = first_type; type <= last_type; ++type)
            for (const int file : files_of(type))
                if (file != -1) all.push_back(file);
        std::ranges::sort(all);
        for (int i = 0; i < size; ++i) expected.push_back(start + i);
        EXPECT_EQ(all, expected);
    };
    fill_block(0, 18, 53, 53, [](int type) { return get_att_files(9, type); });
    fill_block(0, 12, group_1, 34, [](int type) { return get_att_grp_files(1, type); });
    fill_block(19, 22, entity_2, 14, [](int type) { return get_entity_files(2, type, 0); });
    fill_block(19, 22, 14950 + 14 * (20 + 63), 14, [](int type) { return get_entity_files(2, type, 64); });

    for (int group = 2; group <= 50; ++group) {
        tb_gpe_ope[group] = newtel<att_group>();
        init_att_grp(group);
    }
    EXPECT_EQ(tb_gpe_ope[49]->file_block, 49);
    EXPECT_EQ(tb_gpe_ope[50]->file_block, 49);
}

// The lower priority is taken first. Type 13 has files 19 and 20, type 14 has 21 and 22; with {3,
// 1} and {3, 2} they get 3, 1, 3 and 2, which gives the order 20, 22, 19, 21.
TEST_F(call_keys, files_are_taken_by_priority_and_follow_its_changes) {
    tb_prio_pcot[13] = {{3, 1}};
    tb_prio_pcot[14] = {{3, 2}};
    for (const int type : {13, 14}) update_all_att_files_prio(-1, type);
    ASSERT_TRUE(set(1, 1 << 13 | 1 << 14));
    EXPECT_EQ(files(1), (numbers{20, 22, 19, 21}));
    numbers levels;
    for (const auto &served : tabopc[0]->keys[1]->files) levels.push_back(served.new_level);
    // A file that shares its predecessor's priority starts no new level: 21 follows 19 at priority
    // 3 and has 0.
    EXPECT_EQ(levels, (numbers{1, 1, 1, 0}));

    // Sorting may turn files of one priority round.
    tb_prio_pcot[13] = {{2, 2}};
    tb_prio_pcot[14] = {{1, 3}};
    for (const int type : {13, 14}) update_all_att_files_prio(-1, type);
    ASSERT_TRUE(set(1, 1 << 13 | 1 << 14));
    EXPECT_EQ(files(1), (numbers{21, 20, 19, 22}));

    set_pprg_buttons(0);
    // File 21 moves to -5 and 22 to 9, which keeps the order on key 1 and brings 21 to the front
    // of computed key 119.
    tb_prio_pcot[14] = {{-5, 9}};
    update_all_att_files_prio(-1, 14);
    EXPECT_EQ(files(1), (numbers{21, 20, 19, 22}));
    EXPECT_EQ(files(119).front(), 21);

    set(2, 0, {{2, 2}});
    // Bit 1 of the mask is type 20. Its second file now has priority 6 and its first 7, in the
    // entity's own block and in the overflow block alike, and the existing key is sorted anew
    // without another set_button.
    tb_prio_pcot[priority_row(2, 20)] = {{7, 6}};
    update_all_att_files_prio(2, 20);
    EXPECT_EQ(files(2), (numbers{entity_2 + 5, overflow_5 + 5, entity_2 + 4, overflow_5 + 4}));
}

TEST_F(call_keys, the_computed_keys_follow_from_the_programmed_ones) {
    set_pprg_buttons(0);
    EXPECT_EQ(files(117), (numbers{19, 20, 23, 24, 26, 27, 28, 29, 30, 31}));
    EXPECT_EQ(files(118), (numbers{4, 5, group_0 + 4, group_0 + 5}));
    // Computed key 117 already takes type 13 here, but computed keys do not stand in the way of a
    // programmed one.
    EXPECT_TRUE(test_button_PCOTs(0, 1, 1 << 13, {}, true));  // it may still be programmed

    set(1, 1 << 13, {{1, 2}, {-1, 0}, {2, 15}});
    set_pprg_buttons(0);
    EXPECT_EQ(files(117), (numbers{23, 24, 26, 27, 28, 29, 30, 31}));
    // The entity -1 ends the list, so entity 2 behind it brings no file here although its mask
    // names four types.
    EXPECT_EQ(files(119),
              (numbers{4, 5, group_0 + 4, group_0 + 5, 20, 24, 26, 28, 30, entity_1 + 4, entity_1 + 5}));
    EXPECT_FALSE(test_button_PCOTs(0, 2, 1 << 13, {}, true));
}

TEST_F(call_keys, a_key_is_only_cleared_while_no_call_waits) {
    const Key_entity entity[] = {{1, 1}};
    set(1, 1 << 13, {entity[0]});
    tabopc[0]->keys[1]->call_counters[5] = 1;
    EXPECT_TRUE(entity_call_on_button(1));
    EXPECT_FALSE(entity_call_on_button(2));
    EXPECT_FALSE(clear_button(0, 1));
    // The refused clearing has left the key as it was, so its types are still taken and key 2 may
    // not have them.
    EXPECT_FALSE(test_button_PCOTs(0, 2, 0, entity, true));

    tabopc[0]->keys[1]->call_counters[5] = 0;
    EXPECT_TRUE(clear_button(0, 1));
    EXPECT_EQ(files(1), numbers{});
    EXPECT_FALSE(tabopc[0]->calls_on_keys);
    EXPECT_TRUE(test_button_PCOTs(0, 2, 1 << 13, entity, true));
}

// Type 12 is the miscellaneous calls. Type 11 remains on key 1 after their removal and has the
// last file of each block: 52 of the console and offset 33 of the group.
TEST_F(call_keys, miscellaneous_calls_move_between_keys_and_a_new_group_brings_its_files) {
    set(1, 1 << 12 | 1 << 11);
    EXPECT_FALSE(test_button_PCOTs(0, 2, 1 << 12, {}, true));
    EXPECT_TRUE(test_button_PCOTs(0, 2, 1 << 12, {}, false));
    remove_MISC(0, 1);
    EXPECT_EQ(files(1), (numbers{52, group_0 + 33}));
    set(2, 1 << 12);
    remove_MISC(0, 2);
    // Key 2 served nothing else, so its record goes and the set shows an empty number key.
    EXPECT_EQ(tabopc[0]->keys[2], nullptr);
    EXPECT_EQ(tabopc[0]->station->zd.pt_rall->infotou[2].grp, console_number_key);

    change_att_grp_files(0, 0, 1);
    // The console's own file 52 stays; the group's file moves from 13283 to 13317.
    EXPECT_EQ(files(1), (numbers{52, group_1 + 33}));
    EXPECT_EQ(files(118), (numbers{4, 5, group_1 + 4, group_1 + 5}));
}

TEST_F(call_keys, a_key_is_rebuilt_from_what_it_serves) {
    set(1, 1 << 16, {{1, 2}, {2, 2}});
    set(2, 0, {{1, 1}});
    const numbers before = files(1);
    EXPECT_TRUE(update_entity_button_files(2));
    EXPECT_EQ(files(1), before);  // entity 3, whose name the shared overflow files bear, has not come in

    // Key 1 keeps type 16 and entity 2 with its overflow files, while key 2 served entity 1 alone
    // and ends up empty.
    delete_entity_button_files(1);
    EXPECT_EQ(files(1), (numbers{25, entity_2 + 4, entity_2 + 5, overflow_5 + 4, overflow_5 + 5}));
    EXPECT_EQ(files(2), numbers{});
    for (const int file : files(119)) EXPECT_NE(tb_file_distri[file].owner, 1);

    // Makes memory run out during the rebuild. The limit outlives this test and must be lifted
    // again; EXPECT, unlike ASSERT, goes on after a failure and so reaches that line.
    newtel_grants = 1;
    EXPECT_FALSE(update_entity_button_files(2));
    newtel_grants = LONG_MAX;
}

// Key 3 names entity 2 while trunk group 4 belongs to entity 1, so it is reported and emptied, and
// both counters stay at 1 for key 2.
TEST_F(call_keys, stations_and_trunk_groups_know_that_they_are_on_a_key) {
    const poste_tel &station = plan.station(7);
    faisceaux[4] = newtel<donfais>();
    faisceaux[4]->entity = 1;
    database.insert("ATT_KEY", "att_id, key_id, key_type, info, chiftp, entity1, PCOTs1",
                    {"0, 1, 1, 0, '2007', -1, 0", "0, 2, 11, 4, '9', 1, 2", "0, 3, 11, 4, '9', 2, 2",
                     "0, 4, 2, 700, '', -1, 0", "0, 5, 5, 701, '', -1, 0", "0, 6, 10, 259, '2008', -1, 0",
                     "0, 7, 9, 0, '00331234567', -1, 0"});
    EXPECT_EQ(printed_by(ini_att_key), "ERROR 2656 : DATA INCONSISTENCY ATT_KEY info3=3\n");
    std::string keys;
    for (const int key : {1, 2, 4, 5, 6, 7}) {
        const typ_keyinfo &info = tabopc[0]->station->zd.pt_rall->infotou[key];
        keys +=
            formatted("%d:%d:%s ", info.grp, info.inf_num, NumpackToChar(info.numero, info.nbdig).c_str());
    }
    // Key 1 takes station 7 from the number 2007 and not from its info 0. Key 6 keeps the low byte
    // of 259, which is 3, and a number key leaves its value at -1.
    EXPECT_EQ(keys, "1:7: 11:4:9 2:700: 5:701: 10:3:2008 9:-1:00331234567 ");
    EXPECT_EQ(files(2), (numbers{entity_1 + 4, entity_1 + 5}));
    EXPECT_EQ(faisceaux[4]->attendant_keys, 1);
    EXPECT_EQ(tb_entite[1]->trunk_group_keys, 1);

    EXPECT_TRUE(pai_ok(0, 1, 7));
    // Station 7 is on key 1 already, so it may stay there but not be put on key 5 as well.
    EXPECT_FALSE(pai_ok(0, 5, 7));
    EXPECT_FALSE(pai_ok(0, 5, 8));  // no such station
    // The set has 28 keys; the range up to 116 is cut at its last one.
    del_PAI(0, 1, 116);
    EXPECT_TRUE(station.zd.pt_ope_bits->none());
}

TEST_F(call_keys, only_the_consoles_of_a_small_group_show_the_lists) {
    ini_QDW_lst();
    EXPECT_TRUE(tabopc[0]->qdw_lists[2]);
    // Group 0 grows from one console to two, and the second run has to take back the list that the
    // first one granted.
    add_console(1);
    ini_QDW_lst();
    EXPECT_FALSE(tabopc[0]->qdw_lists[2]);
}

}  // namespace
