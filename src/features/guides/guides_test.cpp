#include <gtest/gtest.h>

#include <filesystem>
#include <random>
#include <set>

#include "base/byte.h"
#include "check/country_tables.h"
#include "features/guides/automated_attendant.h"
#include "features/guides/sub_messages.h"
#include "features/guides/voice_guides.h"
#include "hardware/audio/voice_guide_memory.h"
#include "hardware/boards/board_creation.h"
#include "hardware/test_exchange.h"
#include "support/printed.h"
#include "support/test_database.h"
#include "texts/voice_directory.h"
#include "texts/wav_file.h"

namespace {

TEST(automated_attendant, a_leaf_keeps_what_its_types_use) {
    test_database database{"OAILEAVE"};
    database.insert(
        "OAILEAVE",
        "lea_num, lea_type, time_out_act, leave, mcdu, q23_1, act_type_1, follow_1, mcdu_1, q23_2, "
        "act_type_2, follow_2, q23_3, q23_4",
        {"1, 2, 19, 4, '31', '#', 17, 5, '32', '10', 17, 6, '17', '-'",
         "2, 5, 17, 4, '31', '#', 12, 5, '32', '', 0, 0, '', ''"});
    inioaileave();
    const menu_leaf &menu = ptab_feuille_OAI[1], &plain = ptab_feuille_OAI[2];
    EXPECT_EQ(menu.time_out.leaf, 4);
    EXPECT_EQ(conv_mcdu_en_char(menu.keys[1].action.mcdu), "32");
    EXPECT_EQ(menu.keys[2].action.leaf, 0);
    EXPECT_EQ(std::vector<int>({menu.keys[1].key, menu.keys[2].key, menu.keys[3].key, menu.keys[4].key}),
              std::vector<int>({12, 10, bad_menu_key, 0}));
    EXPECT_EQ(plain.time_out.leaf, 0);
    EXPECT_EQ(plain.keys[1].action.type, 0);
}

// Tries every path, which only small menus allow.
struct exhaustive_walk {
    std::set<int> reached, too_deep, path;

    void follow(int start, int leaf) {
        for (const menu_leaf::key_action &key : ptab_feuille_OAI[leaf].keys) {
            const int next = key.action.leaf;
            if (next == 0 || next == start || !path.insert(next).second) continue;
            reached.insert(next);
            if (path.size() > 5 && !reached.contains(start))
                too_deep.insert(start);
            else
                follow(start, next);
            path.erase(next);
        }
    }
};

TEST(automated_attendant, the_walk_names_the_leaves_that_trying_every_path_names) {
    constexpr int leaves = 16;
    std::mt19937 random(1);
    std::size_t named = 0;
    for (int menu = 0; menu < 300; ++menu) {
        ptab_feuille_OAI.allocate(1, menu_leaves);
        for (int link = 0; link < 24; ++link) {
            menu_leaf &from = ptab_feuille_OAI[static_cast<int>(random() % leaves + 1)];
            from.keys[link % 4 + 1].action = {go_to_leaf, byte(random() % leaves + 1), {}};
        }
        exhaustive_walk walk;
        for (int start = 1; start <= leaves; ++start) walk.follow(start, start);
        ASSERT_EQ(too_deep_menus(), std::vector<int>(walk.too_deep.begin(), walk.too_deep.end())) << menu;
        named += walk.too_deep.size();
    }
    EXPECT_GT(named, 100u);
}

TEST(voice_guides, a_guide_gets_its_messages_its_levels_or_a_terminal_of_its_own_board) {
    test_database database{"V_GUIDE", "LANGGUIDE", "VGMESPOS", "VG_DIGIT", "FLSHVGLNG", "WTD_GUIDE", "SMLOC"};
    empty_exchange exchange;
    creation_error error;
    for (const int coupler : {1, 2, 3})
        ASSERT_TRUE(
            create_krv3_board({.crystal = 1, .coupler = coupler, .cpl_type = coupler < 3 ? 2 : 122}, error));
    const int to_neighbour = varcpl_rout[1][2].ind_eqt_cpl - varcpl_rout[1][1].ind_eqt_cpl;
    database.insert("V_GUIDE", "number, type, crystal, coupler, term, dyn_guide, flash_msg8, vg_class2",
                    {"1, 6, 0, 0, 0, 0, 77, 9", "2, 1, 1, 1, 3, 0, 0, 0",
                     formatted("3, 1, 1, 1, %d, 0, 0, 0", to_neighbour), "4, 2, 0, 0, 0, 2, 0, 0",
                     "520, 2, 0, 0, 0, 5, 0, 0"});
    database.insert("WTD_GUIDE", "guide_id, level", {"4, 30", "4, 10", "4, 20"});
    database.insert("VG_DIGIT", "lg_nb, lang", {"1, 7", "2, 8", "0, 2"});
    EXPECT_EQ(printed_by(ini_v_guide), "");

    EXPECT_EQ(guide_tbl[1].type, 0);
    EXPECT_EQ(guide_tbl[1].flash_msg[8], 77);
    EXPECT_EQ(guide_tbl[1].vg_classes, 4);
    EXPECT_EQ(guide_tbl[2].neqt, TradAdrPhysNeqt(1, 1, 0, 3));
    EXPECT_EQ(tabneph[guide_tbl[2].neqt]->typterm, 26);
    EXPECT_EQ(guide_tbl[3].neqt, -1);
    EXPECT_EQ(guide_tbl[4].list->waiting_levels.GetByPosition(2)->key, 20);
    EXPECT_TRUE(guide_tbl[520].list->digit_languages.Get(8)->is_default);

    database.insert("SMLOC", "submsg_id, crystal, coupler", {"12, 1, 3"});
    EXPECT_EQ(printed_by(inismloc), "");
    EXPECT_TRUE(varcpl[1][3].pt_param->vg_tab->is_msg_in_config(12));
}

TEST(sub_messages, sound_files_are_entered_and_two_current_ones_lose_their_mark) {
    temporary_root root;
    const std::string directory = voice_database_directory;
    std::filesystem::create_directories(root.path(directory));
    const auto record = [&](const char *name, int format = wav_a_law) {
        Wavfile file;
        ASSERT_TRUE(file.create(directory + name, format) && file.add_data("audio") && file.close());
    };
    record("1_new^");
    record("1_old");
    record("2_a^");
    record("2_b^");
    record("300_thin^", wav_four_bits);
    root.write(directory + "4_text", "no audio");

    EXPECT_EQ(printed_by(inisubmsg),
              "ERROR 4117 : 0 0 2 0 97 0 0 0 0 0 0 0\n"
              "ERROR 4117 : 0 0 2 0 98 0 0 0 0 0 0 0\n"
              "ERROR 4116 : 0 0 4 0 116 101 120 116 0 0 0 0\n"
              "ERROR 4116 : 0 0 44 1 116 104 105 110 0 0 0 0\n");
    EXPECT_TRUE(smfile_tbl.is_current_file(1, "new"));
    EXPECT_EQ(smfile_tbl.get_current_file(1)->data_length, 5u);
    EXPECT_EQ(smfile_tbl.getSize(1), 2);
    EXPECT_EQ(smfile_tbl.get_current_file(2), nullptr);
    EXPECT_TRUE(file_exist(directory + "2_a") && file_exist(directory + "2_b"));

    // A directory has the name that the first would get.
    record("5_a^");
    record("5_b^");
    std::filesystem::create_directories(root.path(directory + "5_a/taken"));
    EXPECT_NE(printed_by(inisubmsg).find("ERROR 4119 : 0 0 5 0 97 "), std::string::npos);
    EXPECT_TRUE(file_exist(directory + "5_a^"));
}

}  // namespace
