/*
 * Runs the loading steps against small test databases and checks both the tables they fill and the
 * text they print. The rows are chosen at the edges: the last valid number beside the first
 * invalid one, and values whose low byte, low bit and whole differ. The steps write global tables
 * and options, so a test that runs a step repeatedly sets up its input before each run.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cstring>
#include <utility>
#include <vector>

#include "base/byte.h"
#include "base/text.h"
#include "check/general_data.h"
#include "check/system_options.h"
#include "schema/trunk_categories.h"
#include "support/printed.h"
#include "support/test_database.h"
#include "trunks/categories/access_categories.h"
#include "trunks/categories/connection_matrix.h"
#include "trunks/categories/trunk_categories.h"
#include "trunks/class_of_service.h"

namespace {

TEST(categories, rows_grant_public_categories_and_take_the_others_away) {
    test_database database{"CATACC", "CATPUB", "CATBUS", "CATPRIV", "CATTRKG", "CATNET2", "CATSIO"};
    // Right 20 is the last of the 21 and 21 is ignored. At night 256 has a low byte of 0 and
    // refuses, while type 1002 keeps 300 whole.
    database.insert("CATACC", "id, type, night, day, mode1, mode2",
                    {"31, 20, 256, 1, 0, 0", "31, 21, 1, 1, 1, 1", "31, 1000, 1, 2, 3, 4",
                     "31, 1001, 5, 6, 7, 8", "31, 1002, 9, 10, 11, 300", "0, 0, 0, 0, 1, 0"});
    for (const char *table : {"CATPUB", "CATPRIV", "CATSIO"})
        database.insert(table, "id, type, mode", {"31, 64, 1", "31, 65, 1", "31, 1, 4"});
    database.insert("CATTRKG", "id, type, mode", {"31, 1999, 1", "31, 2000, 1"});
    // This row is for the night, so it sets nfsio without disturbing the day's categories compared
    // below.
    database.insert("CATSIO", "id, type, mode", {"-1, 3, 0"});
    EXPECT_EQ(printed_by(inicaptt) + printed_by(ini_cat_sio), "");
    const access_rights &day = tabcataccptt[31][day_mode];
    EXPECT_EQ(day.rights, 1 << 20);
    EXPECT_EQ(tabcataccptt[31][night_mode].rights, 0);
    std::string read;
    for (const operating_mode mode : {night_mode, day_mode, mode_1, mode_2}) {
        const access_rights &of = tabcataccptt[31][mode];
        read += formatted("%d/%d/%d ", of.value_a, of.value_b, of.value_c);
    }
    EXPECT_EQ(read, "1/5/9 2/6/10 3/7/11 4/8/300 ");
    EXPECT_TRUE(tabcataccptt[0][mode_1].rights[0]);
    EXPECT_EQ(day.public_categories, 1ULL << 63);
    EXPECT_EQ(day.private_categories, ~day.public_categories);
    // One member is gone: 1999 is taken away, and 2000 must be ignored.
    EXPECT_EQ(day.trunk_groups.count(), 1999u);
    EXPECT_EQ(sioAuthAccess[day_mode], day.public_categories);
    EXPECT_EQ(nfsio, 3);
}

TEST(categories, connections_are_granted_in_whole_slices_unless_a_row_refuses) {
    test_database database;
    // 70 categories make two whole slices, columns 0 to 63; columns 64 to 69 belong to the
    // incomplete one.
    systemOption[option_connection_categories] = 70;
    EXPECT_EQ(printed_by(inicattrf), "ERROR 2651 : ERROR READING TABCATCON info3=0\n");
    // The table does not exist yet, so nothing may be granted, not even by default.
    EXPECT_FALSE(tab_conex.allows(0, 0));

    database.create({"TABCATCON"});
    // -2147483647 has only its highest and lowest bits set. In slice 1 these are columns 32 and
    // 63, so 33 is refused; slice 0 has no row and stays granted.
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
    // The value 2 is the last bit but one of slice 1, hence column 62.
    EXPECT_TRUE(tab_trf.allows(69, 62));

    // One value is below the accepted range of 1 to 4096 and the other above it; both are reported
    // as a lack of memory.
    for (const std::int16_t categories : {0, 32767}) {
        systemOption[option_connection_categories] = categories;
        EXPECT_EQ(printed_by(inicattrf), "ERROR 2657 : MEMORY ALLOCATION FAILURE TABCATCON info3=-1\n");
        EXPECT_EQ(tab_privc.categories(), 0);
    }
}

// Every column is 259. A type takes of it the low byte, the whole, the low bit or nothing.
TEST(categories, the_type_of_trunk_says_what_is_kept_of_each_column) {
    // The counts leave out the columns that every type takes. Flags read by comparison with 1 are
    // not counted, as 259 makes them false.
    struct {
        std::vector<int> types;
        std::ptrdiff_t bytes, numbers, bits;
        bool exists = true;
    } const cases[] = {
        {{0, 1, 2, 3, 14, 26}, 17, 15, 0},
        {{4, 5, 6, 8, 13, 16, 17, 18, 23, 24, 36, 39}, 14, 8, 1},
        {{7, 38}, 9, 1, 0},
        {{9, 10, 11}, 15, 18, 0},
        {{15, 19, 20, 25, 28, 32}, 0, 24, 0},
        {{21, 22}, 0, 4, 0},
        {{27}, 1, 9, 0},
        {{29}, 0, 14, 0},
        {{30, 31, 33}, 9, 9, 0},
        {{34}, 2, 0, 0},
        {{37}, 2, 1, 3},
        {{40}, 0, 0, 0},
        {{-1, 12, 35, 41}, 0, 0, 0, false},
    };
    const test_database database{"TABCATJR"};
    const tabcatjr_table form;
    std::string columns, row;
    for (const column_definition &column : form.definition().columns) {
        columns += (columns.empty() ? "" : ", ") + column.column_name;
        row += row.empty() ? "259" : ", 259";
    }
    database.insert("TABCATJR", columns, {row});
    // The insert gave the key 259 like the other columns; the category is read back at 31.
    database.run("UPDATE TABCATJR SET catjr_id = 31");
    for (const auto &[types, bytes, numbers, bits, exists] : cases) {
        for (const int type : types) {
            SCOPED_TRACE(type);
            database.run("UPDATE TABCATJR SET typjonc = ?", {type});
            // A category is not cleared by loading, so fields of the type before would otherwise
            // be counted too.
            tabcatjr = {};
            EXPECT_EQ(printed_by(inicatjr),
                      (exists ? "" : formatted("ERROR 2656 : DATA INCONSISTENCY TABCATJR info3=%d\n", type)) +
                          "ERROR 2656 : DATA INCONSISTENCY TABCATJR info3=1\n");
            trunk_category &category = tabcatjr[31];
            EXPECT_EQ(category.typjonc, byte(type));
            // Types 1 and 3 would otherwise be counted among the bits or the low bytes.
            category.typjonc = 0;
            std::int16_t fields[sizeof category / sizeof(std::int16_t)];
            std::memcpy(fields, &category, sizeof fields);
            // Each type has three bytes, two numbers and a bit.
            EXPECT_EQ(std::ranges::count(fields, 3), 3 + bytes);
            EXPECT_EQ(std::ranges::count(fields, 259), 2 + numbers);
            EXPECT_EQ(std::ranges::count(fields, 1), 1 + bits);
        }
    }
}

TEST(categories, a_trunk_category_has_a_bit_for_each_digit_that_is_authorised) {
    const test_database database{"TABCATJR"};
    // The first number has bits 31 and 21, digits 0 and 10, and the tenth is not kept. The second
    // has bits 30 and 22, digits 1 and 9.
    database.insert("TABCATJR", "catjr_id, chif_autor", {"0, -2145386496", "1, 1077936128"});
    printed_by(inicatjr);
    EXPECT_EQ(tabcatjr[0].chif_autor, 0b1);
    EXPECT_EQ(tabcatjr[1].chif_autor, 0b1000000010);
}

TEST(categories, an_operating_class_has_a_bit_for_each_character) {
    test_database database{"CLASEXP"};
    database.insert("CLASEXP", "catexpl_id, exright, exgene, dload_start, ip_qual_prof",
                    {"255, '1000000000101', '0x0', 125, 7"});
    // Character 10 of exright is dropped for country 5 and kept for 6; characters 0 and 12 count
    // in both.
    for (const int code : {5, 6}) {
        country = code;
        printed_by(iniclexp);
        EXPECT_EQ(tacexp[255].exright, code == 6 ? 0b1010000000001 : 0b1000000000001);
    }
    // The x sets its bit: a character need not be 1 to count.
    EXPECT_EQ(tacexp[255].exgene, 0b010);
    // 125 minutes are two hours and five minutes.
    EXPECT_EQ(tacexp[255].dload_start.minute, 5);
    EXPECT_EQ(tacexp[255].ip_qual_prof, 1);
    EXPECT_TRUE(tacexp[remote_add_on_conference_class].remote_add_on_conference);
}

}  // namespace
