/*
 * Runs the loading steps of the guides against test databases and temporary directories, then
 * compares the filled tables, the printed error lines and the files left on disk. The menu walk is
 * also compared with an exhaustive search over random menus. For the sound files, unlink, rename,
 * flock and usleep are replaced for the whole program, so that a second process can step in just
 * before a file changes and locks can be made to fail. The variables that steer these replacements
 * are global, so a test that sets them must put them back.
 */
#include <fcntl.h>
#include <gtest/gtest.h>
#include <poll.h>
#include <sys/socket.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>
#include <random>
#include <set>
#include <utility>

#include "base/byte.h"
#include "check/guide_table.h"
#include "check/maxima.h"
#include "features/guides/automated_attendant.h"
#include "features/guides/display_messages.h"
#include "features/guides/sub_messages.h"
#include "features/guides/voice_guides.h"
#include "hardware/audio/voice_guide_memory.h"
#include "hardware/boards/board_creation.h"
#include "hardware/test_exchange.h"
#include "support/printed.h"
#include "support/test_database.h"
#include "texts/display_texts.h"
#include "texts/voice_directory.h"
#include "texts/wav_file.h"

namespace {

// Leads to another process, which makes a check of its own before this one deletes or renames a file.
int another_check = -1;

// Works once per setting: the exchange clears another_check first, so later deletions and renames
// go straight through. The byte wakes the child that waits in read, and poll returns when the
// child ends and its side of the socket closes. The limit of 200 ms prevents a deadlock if the
// child is itself waiting for a lock that this process holds.
void let_another_check() {
    if (another_check == -1) return;
    pollfd end{std::exchange(another_check, -1), POLLIN, 0};
    EXPECT_EQ(write(end.fd, "", 1), 1);
    poll(&end, 1, 200);  // it may have to wait for this one
    close(end.fd);
}

int fault_of_locks = 0;  // what becomes of each attempt to lock a file
int waited = 0;          // microseconds

}  // namespace

// Take the place of the C library's in this test program.
extern "C" int unlink(const char *path) noexcept {
    let_another_check();
    // With AT_FDCWD and no flags this does what unlink does; calling unlink here would only call
    // this function again.
    return unlinkat(AT_FDCWD, path, 0);
}
extern "C" int rename(const char *from, const char *to) noexcept {
    let_another_check();
    return renameat(AT_FDCWD, from, AT_FDCWD, to);
}
extern "C" int flock(int file, int operation) noexcept {
    // The direct system call reaches the kernel's flock without coming back to this replacement.
    if (fault_of_locks == 0) return static_cast<int>(syscall(SYS_flock, file, operation));
    errno = fault_of_locks;
    return -1;
}
extern "C" int usleep(useconds_t length) {
    // Added up even when no time passes, so that a test can check the length of the waits without
    // sitting through them.
    waited += static_cast<int>(length);
    // A poll without descriptors is a plain sleep in whole milliseconds: 1500 microseconds become
    // 1 ms, and less than 1000 returns at once. While locks are made to fail it does not sleep at
    // all.
    return fault_of_locks == 0 ? poll(nullptr, 0, static_cast<int>(length / 1000)) : 0;
}

namespace {

// Both rows also fill columns that their types do not use, and these must not reach the table. In
// leaf 1, action 17 keeps its digits, but the 6 in follow_2 becomes leaf 0. Leaf 2 has type 5, and
// its key action 12 to leaf 5 is dropped altogether.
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
    // One key of each kind: '#' becomes 12, '10' is already a code in decimal, '17' lies above the
    // highest code 16 and becomes bad_menu_key, and '-' becomes 0.
    EXPECT_EQ(std::vector<int>({menu.keys[1].key, menu.keys[2].key, menu.keys[3].key, menu.keys[4].key}),
              std::vector<int>({12, 10, bad_menu_key, 0}));
    EXPECT_EQ(plain.time_out.leaf, 0);
    EXPECT_EQ(plain.keys[1].action.type, 0);
}

TEST(automated_attendant, a_leaf_takes_each_column) {
    test_database database{"OAILEAVE"};
    // Leaf 128 is the last one the table has. The destinations and digits all differ, so a value
    // read from a neighbouring column would show. Actions 12 lead to a leaf, while 8 and 13 carry
    // digits.
    database.insert(
        "OAILEAVE",
        "lea_num, lea_type, aux_ton, time, diff_nb, time_out_act, leave, q23_1, act_type_1, "
        "follow_1, q23_2, act_type_2, mcdu_2, q23_3, act_type_3, follow_3, q23_4, act_type_4, mcdu_4",
        {"128, 2, 300, 41, 42, 12, 43, '1', 12, 51, '2', 8, '62', '3', 12, 53, '4', 13, '64'"});
    inioaileave();
    const menu_leaf &leaf = ptab_feuille_OAI[128];
    const auto text = [](const typeaction &action) {
        // Gives type, leaf and digits in one text; an action without digits therefore ends in a
        // blank, as in "12 43 ".
        return formatted("%d %d %s", action.type, action.leaf, conv_mcdu_en_char(action.mcdu).c_str());
    };
    EXPECT_EQ(std::tuple(leaf.lea_type, leaf.aux_ton, leaf.time, leaf.diff_nb), std::tuple(2, 300, 41, 42));
    EXPECT_EQ(text(leaf.time_out), "12 43 ");
    const char *wanted[] = {"12 51 ", "8 0 62", "12 53 ", "13 0 64"};
    for (int key = 1; key <= 4; ++key) {
        EXPECT_EQ(leaf.keys[key].key, key);
        EXPECT_EQ(text(leaf.keys[key].action), wanted[key - 1]);
    }
}

TEST(automated_attendant, each_right_has_its_guides) {
    test_database database{"OAIAAGM", "OAIPREDEC", "OAIATTRIB", "OAITREE", "OAIRIGHT", "OAIACCESS"};
    // Both helpers start each item with a comma, so their results can be appended to a first
    // column or value: numbered("Right", 0, 1) gives ", Right0, Right1", and values(5, 2) gives ",
    // 5, 6".
    const auto numbered = [](const char *name, int first, int last) {
        std::string columns;
        for (int i = first; i <= last; ++i) columns += formatted(", %s%d", name, i);
        return columns;
    };
    const auto values = [](int from, int count) {
        std::string all;
        for (int i = 0; i < count; ++i) all += formatted(", %d", from + i);
        return all;
    };
    // The two rows use different ranges, so that exchanged indices are noticed: right 3 must give
    // 4 for state 1 and party 0, but 104 for state 0 and party 1.
    database.insert("OAIAAGM", "instal_state_id, called_party" + numbered("Right", 0, 15),
                    {"1, 0" + values(1, 16), "0, 1" + values(101, 16)});
    // The remaining two combinations of state and party, without any guides, complete the four.
    database.insert("OAIAAGM", "instal_state_id, called_party", {"0, 0", "1, 1"});
    EXPECT_EQ(printed_by(ini_oai_guide_aagm), "");
    // Profile 8 is the last one. Its night guides take 1 to 32 and its day guides 33 to 64, so
    // right 0 has 1 and 33, and right 31 has 32 and 64.
    database.insert("OAIACCESS",
                    "mcdu, access" + numbered("night_right", 0, 31) + numbered("day_right", 0, 31),
                    {"'7000', 8" + values(1, 64)});
    EXPECT_EQ(printed_by(inioaiaccess), "");
    for (int right = 0; right < 32; ++right) {
        const night_and_day &guides = ptab_affect_arbre_OA[8][right];
        EXPECT_EQ(std::tuple(guides.night, guides.day), std::tuple(right + 1, right + 33));
        // The guides by state and party exist only for rights 0 to 15, so the higher rights must
        // not index that table.
        if (right >= 16) continue;
        EXPECT_EQ(ptab_affect_feuille_AAGM[right][1][0], right + 1);
        EXPECT_EQ(ptab_affect_feuille_AAGM[right][0][1], right + 101);
    }

    std::string columns = "Unique_id";
    // All night columns come before the day columns, so guide 0 gets 1 and 9, and guide 7 gets 8
    // and 16. The second row starts at 31 and would be recognised at once if it were used.
    for (const char *time : {"Night", "Day"})
        for (const char *guide : {"Int1Dir", "Int2Dir", "Pres1", "Pres2", "Pres3", "Pres4", "Pres5", "Pres6"})
            columns += formatted(", %sGuide_%s", guide, time);
    database.insert("OAIPREDEC", columns, {"1" + values(1, 16), "2" + values(31, 16)});
    EXPECT_EQ(printed_by(ini_oai_guide_pre_decroche), "") << "a further row is ignored";
    for (int guide = 0; guide < 8; ++guide)
        EXPECT_EQ(std::tuple(ptab_affect_pre_decroche[guide].night, ptab_affect_pre_decroche[guide].day),
                  std::tuple(guide + 1, guide + 9));
    database.run("DROP TABLE OAIPREDEC");
    EXPECT_EQ(printed_by(ini_oai_guide_pre_decroche), "ERROR 2651 : ERROR READING OAIPREDEC info3=0\n");

    database.insert("OAIATTRIB", "Calling_right_id, Calling_rights", {"31, '0100001'"});
    database.insert("OAIRIGHT", "Called_right_id, Called_rights, Presentation_guide, Directory_guide",
                    {"31, '00100001', 5, 6"});
    database.insert("OAITREE", "tr_id, leave", {"64, 9"});
    EXPECT_EQ(printed_by(ini_oai_calling_attrib), "ERROR 2656 : DATA INCONSISTENCY OAIATTRIB info3=1\n");
    EXPECT_EQ(printed_by(ini_oai_called_rights), "ERROR 2656 : DATA INCONSISTENCY OAIRIGHT info3=1\n");
    EXPECT_EQ(printed_by(initoaitree), "");
    // to_string writes bit 7 first, so bits 6 and 2 are set here. The ones in '0100001' stand
    // second and seventh, which matches neither reading direction: the order of the characters is
    // not the order of the bits. The same holds for the called rights below.
    EXPECT_EQ(ptab_attribut_OAI[31].to_string(), "01000100");
    const called_right &right = ptab_categorie_droit_OAI[31];
    EXPECT_EQ(right.rights.to_string(), "10000010");
    EXPECT_EQ(std::tuple(right.presentation_guide, right.directory_guide), std::tuple(5, 6));
    EXPECT_EQ(ptab_affect_feuille_OA[64], 9);
}

// Tries every path, which only small menus allow.
struct exhaustive_walk {
    // path holds the leaves of the current path without its start. reached outlives a single
    // start: it is what lets a later start know that a lower one has come to it.
    std::set<int> reached, too_deep, path;

    // Searches depth first and takes each leaf off the path again on the way back, so that other
    // paths may use it. A start never enters reached during its own walk, because links back to it
    // are skipped; finding it there means that a lower start came to it.
    void follow(int start, int leaf) {
        for (const menu_leaf::key_action &key : ptab_feuille_OAI[leaf].keys) {
            const int next = key.action.leaf;
            // The order of the conditions matters: no link and the start itself are ruled out
            // before the insertion, and a leaf already on the path is not inserted twice, so
            // skipping needs no erase.
            if (next == 0 || next == start || !path.insert(next).second) continue;
            reached.insert(next);
            // The path has more than five leaves once the sixth link is taken: in the chain
            // 1-2-3-4-5-6-7, start 1 is named on arriving at 7. A start that was reached before is
            // not named, but its walk goes on, so that the leaves further down are marked as
            // reached too.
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
    // The fixed seed gives the same menus in each run, so a failure can be repeated with the menu
    // number that the assertion prints.
    std::mt19937 random(1);
    std::size_t named = 0;
    for (int menu = 0; menu < 300; ++menu) {
        ptab_feuille_OAI.allocate(1, menu_leaves);
        for (int link = 0; link < 24; ++link) {
            menu_leaf &from = ptab_feuille_OAI[static_cast<int>(random() % leaves + 1)];
            // Links are dealt to keys 1 to 4 in turn. A later one may overwrite an earlier one of
            // the same leaf, so a menu has at most 24 links.
            from.keys[link % 4 + 1].action = {go_to_leaf, byte(random() % leaves + 1), {}};
        }
        exhaustive_walk walk;
        // Starts must go upwards, since reached has to hold what the lower leaves came to.
        for (int start = 1; start <= leaves; ++start) walk.follow(start, start);
        // The set iterates in ascending order, so too_deep_menus has to return its leaves in that
        // order as well.
        ASSERT_EQ(too_deep_menus(), std::vector<int>(walk.too_deep.begin(), walk.too_deep.end())) << menu;
        named += walk.too_deep.size();
    }
    // Without enough deep menus, the comparisons above would mostly set empty lists against each
    // other and prove little.
    EXPECT_GT(named, 100u);
}

TEST(voice_guides, a_guide_gets_its_messages_its_levels_or_a_terminal_of_its_own_board) {
    test_database database{"V_GUIDE", "LANGGUIDE", "VGMESPOS", "VG_DIGIT", "FLSHVGLNG", "WTD_GUIDE", "SMLOC"};
    empty_exchange exchange;
    creation_error error;
    for (const int coupler : {1, 2, 3})
        ASSERT_TRUE(
            create_krv3_board({.crystal = 1, .coupler = coupler, .cpl_type = coupler < 3 ? 2 : 122}, error));
    // Counted from coupler 1, this terminal number falls on the first equipment of coupler 2.
    // Guide 3 uses it with coupler 1 and must therefore end without equipment, as -1.
    const int to_neighbour = varcpl_rout[1][2].ind_eqt_cpl - varcpl_rout[1][1].ind_eqt_cpl;
    database.insert("V_GUIDE", "number, type, crystal, coupler, term, dyn_guide, nb_loop, vg_class2",
                    {"2, 1, 1, 1, 3, 0, 0, 0", formatted("3, 1, 1, 1, %d, 0, 0, 0", to_neighbour),
                     "4, 2, 0, 0, 0, 2, 7, 0", "518, 2, 0, 0, 0, 4, 0, 0", "520, 2, 0, 0, 0, 5, 0, 0"});
    database.insert(
        "V_GUIDE",
        "number, type, start_at_beg, backup_tone, flash_msg1, flash_msg2, flash_msg3, flash_msg4, "
        "flash_msg5, flash_msg6, flash_msg7, flash_msg8, vg_class0, vg_class2, vg_class7",
        {"1, 6, 21, 22, 71, 72, 73, 74, 75, 76, 77, 78, 1, 9, 1",
         "6, 4, 0, 0, 71, 72, 73, 74, 75, 76, 77, 78, 0, 0, 0"});
    database.insert("V_GUIDE", "number, type", {"5, 5"});
    database.insert("LANGGUIDE", "number, lang_nb, mess_nb", {"5, 3, 44"});
    database.insert("VGMESPOS", "lg_nb, lang, order, def_lang, max_pos", {"1, 2, 3, 4, 5"});
    database.insert("FLSHVGLNG", "zvg_index, zvg_language, zvg_fl_vg_file", {"200, 9, 'fifteen_letters'"});
    database.insert("WTD_GUIDE", "guide_id, level, lowerAP, vg",
                    {"4, 30, 0, 0", "4, 10, 0, 0", "4, 20, 8, 9"});
    database.insert("VG_DIGIT", "lg_nb, lang", {"1, 7", "2, 8", "0, 2"});
    // One call fills the guides and their lists, so the rows of all the tables above must be in
    // place before it.
    EXPECT_EQ(printed_by(ini_v_guide), "");

    const guide_entry &plain = guide_tbl[1];
    // Type 6 is kept only in type_as_read, while type becomes 0. Classes 0, 2 and 7 set bits 0, 2
    // and 7, which is 0x85; the 9 in vg_class2 counts as a single set bit.
    EXPECT_EQ(
        std::tuple(plain.type, plain.type_as_read, plain.start_at_beg, plain.backup_tone, plain.vg_classes),
        std::tuple(0, 6, 21, 22, 0x85));
    for (int message = 1; message <= 8; ++message) {
        EXPECT_EQ(plain.flash_msg[message], 70 + message);
        // Guide 6 has the same eight messages in its row as guide 1, but with type 4 only the
        // first two are kept.
        EXPECT_EQ(guide_tbl[6].flash_msg[message], message <= 2 ? 70 + message : 0);
    }
    EXPECT_EQ(guide_tbl[2].neqt, TradAdrPhysNeqt(1, 1, 0, 3));
    EXPECT_EQ(tabneph[guide_tbl[2].neqt]->typterm, 26);
    EXPECT_EQ(guide_tbl[3].neqt, -1);
    const WaitLevelBox &level = *guide_tbl[4].list->waiting_levels.GetByPosition(2);
    EXPECT_EQ(std::tuple(guide_tbl[4].nb_loop, level.key, level.lowerAP, level.vg), std::tuple(7, 20, 8, 9));
    const auto languages = SauvLang(guide_tbl[5].list->languages);
    // The guide has one language, and -1 marks the entry behind it as free.
    EXPECT_EQ(std::tuple(languages[0].language, languages[0].message, languages[1].language),
              std::tuple(3, 44, -1));
    // Get looks up by language: 2 is the lang column of the row, whose lg_nb is 1.
    const MessagePositionBox &position = *guide_tbl[518].list->positions.Get(2);
    EXPECT_EQ(std::tuple(position.lg_nb, position.order, position.def_lang, position.max_pos),
              std::tuple(1, 3, 4, 5));
    const CCDnDigitStructBox &digits = *guide_tbl[520].list->digit_languages.Get(8);
    // The row with lg_nb 0 names the default by its lg_nb: its 2 points to the row "2, 8", so
    // language 8 is the default and 7 is not.
    EXPECT_EQ(std::tuple(digits.lg_nb, digits.is_default), std::tuple(2, true));
    EXPECT_FALSE(guide_tbl[520].list->digit_languages.Get(7)->is_default);
    EXPECT_EQ(flash_zvg_sys_data[200].language, 9);
    // The name in the row has 15 characters, and 14 of them are kept.
    EXPECT_EQ(flash_zvg_sys_data[200].file, "fifteen_letter");

    database.insert("SMLOC", "submsg_id, crystal, coupler", {"12, 1, 3"});
    EXPECT_EQ(printed_by(inismloc), "");
    EXPECT_TRUE(varcpl[1][3].pt_param->vg_tab->is_msg_in_config(12));
}

TEST(display_messages, a_programmed_text_keeps_the_former_one) {
    test_database database{"PPRG_MSG"};
    currMaxDispLang = 2;
    get_context(8, 1)[7] = "before";
    database.insert("PPRG_MSG", "msg_type, msg_num, complete, message",
                    {"8, 7, 1, 'Lunch'", "9, 7, 1, 'Late'"});
    EXPECT_EQ(printed_by(ini_pprg_msg), "ERROR 2684 : 2 1 1\n");
    EXPECT_EQ(get_context(8, 1)[7], "Lunch");
    // The null next shows that the refused row of type 9 saved nothing.
    EXPECT_EQ(std::tuple(r_msgdef->msg_type, r_msgdef->msg_num, r_msgdef->complete, r_msgdef->next),
              std::tuple(8, 7, 1, nullptr));
    EXPECT_EQ(r_msgdef->text, "before");
}

TEST(sub_messages, sound_files_are_entered_and_two_current_ones_lose_their_mark) {
    temporary_root root;
    const std::string directory = voice_database_directory;
    std::filesystem::create_directories(root.path(directory));
    // A trailing ^ in the name marks the recording as the current one of its message. The number
    // before the underscore is the message.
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

    // The third and fourth numbers are the message with its low byte first: 300 is 44 + 1 * 256,
    // hence 44 1. After one more number come the characters of the name without the mark, so 97 is
    // "a" and 116 104 105 110 is "thin".
    EXPECT_EQ(printed_by(inisubmsg),
              "ERROR 4117 : 0 0 2 0 97 0 0 0 0 0 0 0\n"
              "ERROR 4117 : 0 0 2 0 98 0 0 0 0 0 0 0\n"
              "ERROR 4116 : 0 0 4 0 116 101 120 116 0 0 0 0\n"
              "ERROR 4116 : 0 0 44 1 116 104 105 110 0 0 0 0\n");
    EXPECT_TRUE(smfile_tbl.is_current_file(1, "new"));
    EXPECT_EQ(smfile_tbl.get_current_file(1)->data_length, 5u);
    EXPECT_EQ(smfile_tbl.getSize(1), 2);
    EXPECT_EQ(smfile_tbl.get_current_file(2), nullptr);
    // Losing the mark means a rename on disk, not just an entry without it in the table.
    EXPECT_TRUE(file_exist(directory + "2_a") && file_exist(directory + "2_b"));

    // A recording is not replaced by one that cannot be played, whether that is the only current one or not.
    for (const char *name : {"7_a", "8_a", "8_b^"}) record(name);
    // Taking the mark off these would give them the names of the playable recordings, which a
    // rename would replace.
    for (const char *name : {"7_a^", "8_a^"}) record(name, wav_four_bits);
    const std::string sound = root.read(directory + "7_a");
    EXPECT_NE(printed_by(inisubmsg).find("ERROR 4116 : 0 0 8 0 97 "), std::string::npos);
    for (const char *name : {"7_a", "8_a"}) EXPECT_EQ(root.read(directory + name), sound) << name;

    // The table has room for 15 characters behind the underscore.
    record("9_abcdefghijklmno^");
    // One letter more than in the name before, so it is reported and not entered; the mark itself
    // does not count towards the 15.
    record("10_abcdefghijklmnop^");
    EXPECT_NE(printed_by(inisubmsg).find("ERROR 4115 : 0 0 10 0 97 98 "), std::string::npos);
    EXPECT_TRUE(smfile_tbl.is_current_file(9, "abcdefghijklmno"));
    EXPECT_EQ(smfile_tbl.getSize(10), 0);

    // A directory has the name that the first would get.
    record("5_a^");
    record("5_b^");
    std::filesystem::create_directories(root.path(directory + "5_a/taken"));
    EXPECT_NE(printed_by(inisubmsg).find("ERROR 4119 : 0 0 5 0 97 "), std::string::npos);
    EXPECT_TRUE(file_exist(directory + "5_a^"));
}

TEST(sub_messages, a_recording_stays_when_its_names_are_links_or_two_check_at_once) {
    temporary_root root;
    const std::filesystem::path directory = root.path(voice_database_directory);
    std::filesystem::create_directories(directory);
    const auto record = [](const std::string &name) {
        Wavfile file;
        ASSERT_TRUE(file.create(voice_database_directory + name, wav_a_law) && file.add_data("audio") &&
                    file.close());
    };
    for (const char *name : {"1_a", "2_a", "2_b^", "3_a^", "3_b^", "4_a^", "4_b^"}) record(name);
    std::filesystem::create_symlink("1_a", directory / "1_a^");
    // Message 2 has two current names, so both lose their marks. Renaming this link to 2_a would
    // replace the recording by a link to itself.
    std::filesystem::create_symlink("2_a", directory / "2_a^");
    // Here the plain name is the link and the marked one the recording, so deleting 3_a^ in favour
    // of 3_a would lose the sound.
    std::filesystem::create_symlink("3_a^", directory / "3_a");
    // Renaming one hard link to another of the same file succeeds without doing anything, so 4_a^
    // disappears only if it is removed in another way.
    std::filesystem::create_hard_link(directory / "4_a^", directory / "4_a");
    const auto names = [&] {
        std::set<std::string> found;
        for (const auto &entry : std::filesystem::directory_iterator(directory))
            if (Wavfile().open(voice_database_directory + entry.path().filename().string()))
                found.insert(entry.path().filename());
        return found;
    };
    printed_by(inisubmsg);
    EXPECT_TRUE(smfile_tbl.is_current_file(1, "a"));
    EXPECT_EQ(names(), (std::set<std::string>{"1_a", "1_a^", "2_a", "2_b", "3_a", "3_b", "4_a", "4_b"}));

    std::filesystem::remove_all(directory);
    std::filesystem::create_directory(directory);
    for (const char *name : {"5_a", "5_a^", "5_b^"}) record(name);
    int ends[2];
    ASSERT_EQ(socketpair(AF_UNIX, SOCK_STREAM, 0, ends), 0);
    const pid_t other = fork();
    if (other == 0) {
        char asked;
        // The child waits here until the parent is about to delete or rename a file, then runs the
        // whole check in between.
        if (read(ends[1], &asked, 1) == 1) printed_by(inisubmsg);
        // Leaves at once, so that the child neither goes on with the tests nor runs the exit
        // handlers it shares with the parent.
        _exit(0);
    }
    // If the parent kept this end open, the end of the child would not close the connection, and
    // poll would wait its full 200 ms.
    close(ends[1]);
    // Set only after the fork, so that it stays -1 in the child, whose own deletions and renames
    // signal nobody.
    another_check = ends[0];
    printed_by(inisubmsg);
    // The child holds copies of both ends and would never see the connection close; without a byte
    // it would block for good, and so would waitpid below.
    let_another_check();  // if this one has changed nothing
    EXPECT_EQ(waitpid(other, nullptr, 0), other);
    EXPECT_EQ(names(), (std::set<std::string>{"5_a", "5_b"}));

    // A check that was stopped keeps the lock, and holds this one up once, not for each recording.
    for (const char *name : {"6_a", "6_a^", "7_a", "7_a^", "8_a^", "8_b^"}) record(name);
    waited = 0;
    fault_of_locks = EWOULDBLOCK;
    printed_by(inisubmsg);
    // The limit of one second covers the sum for all messages, so a full wait for each of them
    // would add up against it.
    EXPECT_LE(waited, 1'000'000);
    fault_of_locks = ENOLCK;  // a file system without locks
    printed_by(inisubmsg);
    // Put back so that later locks and sleeps are real again.
    fault_of_locks = 0;
    EXPECT_EQ(names(), (std::set<std::string>{"5_a", "5_b", "6_a^", "7_a^", "8_a", "8_b"}));
}

}  // namespace
