#include <gtest/gtest.h>

#include <algorithm>

#include "base/text.h"
#include "check/general_data.h"
#include "check/system_options.h"
#include "support/copied_columns.h"
#include "support/printed.h"
#include "support/test_database.h"
#include "trunks/categories/access_categories.h"
#include "trunks/categories/connection_matrix.h"
#include "trunks/categories/trunk_categories.h"
#include "trunks/class_of_service.h"

namespace {

TEST(categories, rows_grant_public_categories_and_take_the_others_away) {
    test_database database{"CATACC", "CATPUB", "CATBUS", "CATPRIV", "CATTRKG", "CATNET2", "CATSIO"};
    database.insert("CATACC", "id, type, night, day, mode2",
                    {"31, 20, 256, 1, 0", "31, 1002, 0, 0, 300", "31, 21, 1, 1, 1"});
    for (const char *table : {"CATPUB", "CATPRIV", "CATSIO"})
        database.insert(table, "id, type, mode", {"31, 64, 1", "31, 65, 1", "31, 1, 4"});
    database.insert("CATTRKG", "id, type, mode", {"31, 1999, 1", "31, 2000, 1"});
    database.insert("CATSIO", "id, type, mode", {"-1, 3, 0"});
    EXPECT_EQ(printed_by(inicaptt) + printed_by(ini_cat_sio), "");
    const access_rights &day = tabcataccptt[31][day_mode];
    EXPECT_EQ(day.rights, 1 << 20);
    EXPECT_EQ(tabcataccptt[31][night_mode].rights, 0);
    EXPECT_EQ(tabcataccptt[31][mode_2].value_c, 300);
    EXPECT_EQ(day.public_categories, 1ULL << 63);
    EXPECT_EQ(day.private_categories, ~day.public_categories);
    EXPECT_EQ(day.trunk_groups.count(), 1999u);
    EXPECT_EQ(sioAuthAccess[day_mode], day.public_categories);
    EXPECT_EQ(nfsio, 3);
}

TEST(categories, connections_are_granted_in_whole_slices_unless_a_row_refuses) {
    test_database database;
    systemOption[option_connection_categories] = 70;
    EXPECT_EQ(printed_by(inicattrf), "ERROR 2651 : ERROR READING TABCATCON info3=0\n");
    EXPECT_FALSE(tab_conex.allows(0, 0));

    database.create({"TABCATCON"});
    database.insert("TABCATCON", "catcon_id, catcon_set, cat_connexion, cat_transfer",
                    {"69, 1, -2147483647, 2"});
    EXPECT_EQ(printed_by(inicattrf), "");
    for (const auto &[from, to, allowed] : {std::tuple{69, 32, true},
                                            {69, 33, false},
                                            {69, 63, true},
                                            {69, 31, true},
                                            {0, 64, false},
                                            {70, 0, false}})
        EXPECT_EQ(tab_conex.allows(from, to), allowed) << from << ' ' << to;
    EXPECT_TRUE(tab_trf.allows(69, 62));

    for (const std::int16_t categories : {0, 32767}) {
        systemOption[option_connection_categories] = categories;
        EXPECT_EQ(printed_by(inicattrf), "ERROR 2657 : MEMORY ALLOCATION FAILURE TABCATCON info3=-1\n");
        EXPECT_EQ(tab_privc.categories(), 0);
    }
}

TEST(categories, the_type_of_trunk_says_what_is_kept_of_a_column) {
    test_database database{"TABCATJR"};
    tabcatjr = {};
    for (const auto &[id, type] : {std::pair{0, 0}, {1, 27}, {2, 37}, {3, 4}})
        database.insert("TABCATJR", "catjr_id, typjonc, DigitMake, arrq23, chif_autor",
                        {formatted("%d, %d, 300, 3, 1077936128", id, type)});
    printed_by(inicatjr);
    EXPECT_EQ(tabcatjr[0].DigitMake, 44);
    EXPECT_EQ(tabcatjr[1].DigitMake, 300);
    EXPECT_EQ(tabcatjr[2].DigitMake, 0);
    EXPECT_EQ(tabcatjr[2].arrq23, 1);
    EXPECT_EQ(tabcatjr[3].arrq23, 0);
    EXPECT_EQ(tabcatjr[0].chif_autor, 0b1000000010);
    EXPECT_EQ(tabcatjr[1].chif_autor, 0);
}

// Each letter is a family of types, which have the same columns; a point is a type that there is not.
TEST(categories, every_type_of_trunk_has_the_columns_of_its_family) {
    const test_database database{"TABCATJR"};
    database.insert("TABCATJR",
                    "catjr_id, parol2_4fils, line_length, emi_defaut, tempo_t303, tempo_dis, xy_collision, "
                    "duree_lib, arrq23",
                    {"1, 1, 1, 1, 1, 1, 1, 1, 1"});
    std::vector<std::string> columns;
    std::string families;
    for (int type = 0; type <= 41; ++type) {
        tabcatjr = {};
        database.run("UPDATE TABCATJR SET typjonc = ?", {type});
        const bool unknown = std::ranges::count(printed_by(inicatjr), '\n') > 1;  // beside the number of rows
        const trunk_category &c = tabcatjr[1];
        const std::string taken = values(c.parol2_4fils, c.line_length, c.emi_defaut, c.tempo_t303,
                                         c.tempo_dis, c.xy_collision, c.duree_lib, c.arrq23);
        const auto family = std::ranges::find(columns, taken);
        families += unknown ? '.' : static_cast<char>('a' + (family - columns.begin()));
        if (!unknown && family == columns.end()) columns.push_back(taken);
    }
    EXPECT_EQ(families, "aaaabbbcbddd.baebbbeeffbbeagehiieij.bkcbl.");
}

TEST(categories, an_operating_class_has_a_bit_for_each_character) {
    test_database database{"CLASEXP"};
    database.insert("CLASEXP", "catexpl_id, exright, exgene, dload_start, ip_qual_prof",
                    {"255, '1000000000101', '0x0', 125, 7"});
    for (const int code : {5, 6}) {
        country = code;
        printed_by(iniclexp);
        EXPECT_EQ(tacexp[255].exright, code == 6 ? 0b1010000000001 : 0b1000000000001);
    }
    EXPECT_EQ(tacexp[255].exgene, 0b010);
    EXPECT_EQ(tacexp[255].dload_start.minute, 5);
    EXPECT_EQ(tacexp[255].ip_qual_prof, 1);
    EXPECT_TRUE(tacexp[remote_add_on_conference_class].remote_add_on_conference);
}

}  // namespace
