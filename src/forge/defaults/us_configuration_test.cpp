/*
 * Runs the configuration against a database under a temporary root and checks row counts, a few
 * rows in detail and the text printed on stderr. Both tests force failures by first putting rows
 * into the tables that collide with those of the configuration. The country is a global that each
 * test sets to the United States and then to France, so that later tests do not inherit it.
 */
#include "forge/defaults/us_configuration.h"

#include <gtest/gtest.h>

#include "forge/countries.h"
#include "forge/filler.h"
#include "schema/keys.h"
#include "schema/stations.h"
#include "sql/sql.h"
#include "support/printed.h"
#include "support/temporary_root.h"

namespace {

// Starts from -1, so a statement that fails without giving a count is not taken for an empty
// table.
int count(const char *statement) {
    std::int32_t rows = -1;
    sql1(statement, {}, &rows);
    return rows;
}

TEST(us_configuration, adds_its_stations_and_goes_on_after_one_that_fails) {
    const temporary_root root;
    ASSERT_EQ(sqlConnect("", "FORCE"), 0);
    // The row with nulog=0 in POSTE collides with the first station, which then gets no row in the
    // other tables.
    const table_defaults tables[] = {
        {"", "RACK", {}, silent},      {"", "ADRFICT", {}, silent}, {"", "POSTE", {"nulog=0"}, silent},
        {"", "TABTRAD", {}, silent},   {"", "PHONEB", {}, silent},  {"", "KEYBOARD", {}, silent},
        {"", "TAB_AGENT", {}, silent}, {"", "RALBIT", {}, silent},  {"", "QEV_PARAM", {}, silent}};
    ASSERT_TRUE(make_tables(tables));
    create_us_configuration();
    EXPECT_EQ(count("SELECT COUNT(*) FROM POSTE;"), 1) << "in another country";

    chosen_country = united_states;
    EXPECT_EQ(printed_by(create_us_configuration, stderr), "Table POSTE, insertion failure (error=-2)\n");
    chosen_country = france;

    EXPECT_EQ(count("SELECT COUNT(*) FROM RACK WHERE rack_type = 27 AND mg_main_rack = -1;"), 1);
    // The row put in beforehand and the 23 stations that went in.
    EXPECT_EQ(count("SELECT COUNT(*) FROM POSTE;"), 24);
    EXPECT_EQ(count("SELECT COUNT(*) FROM TABTRAD WHERE subtype = 1;"), 23);
    EXPECT_EQ(count("SELECT COUNT(*) FROM TAB_AGENT;"), 2);
    // Eight stations have a type of 147 or more, with two bits each.
    EXPECT_EQ(count("SELECT COUNT(*) FROM RALBIT;"), 16);
    EXPECT_EQ(count("SELECT COUNT(*) FROM QEV_PARAM;"), 8);
    EXPECT_EQ(count("SELECT COUNT(*) FROM KEYBOARD;"), 125);
    EXPECT_EQ(count("SELECT COUNT(*) FROM ADRFICT WHERE type = 1 AND position < 50;"), 50);
    EXPECT_EQ(count("SELECT COUNT(*) FROM ADRFICT WHERE type = 0 AND position > 49 AND position < 59;"), 9);

    phoneb_table entry;
    ASSERT_EQ(sql2("SELECT * FROM PHONEB WHERE Mcdu = 'DDBB06';", entry), 0);
    EXPECT_STREQ(entry.S_Name, "SUPERV");
    EXPECT_STREQ(entry.F_Name, "Profil-J");
    EXPECT_STREQ(entry.F_Name_Annu, "Profil-J332");
    EXPECT_STREQ(entry.Phonem, "SUPERF");
    keyboard_table key;
    ASSERT_EQ(sql2("SELECT * FROM KEYBOARD WHERE poste_id = '23' AND key_id = '002';", key), 0);
    EXPECT_EQ(key.key_type, 255);
    EXPECT_EQ(key.key_locked, 1);
    EXPECT_STREQ(key.mcdutou, "DDBA20");
    sqlDisconnect();
}

TEST(us_configuration, stops_an_ip_phone_at_its_failure_and_is_not_complete_then) {
    const temporary_root root;
    ASSERT_EQ(sqlConnect("", "FORCE"), 0);
    // Station 16 fails at its third key, before its settings; station 23 fails at its place, the
    // last step, with its settings already in. That leaves seven QEV_PARAM rows of eight.
    const table_defaults tables[] = {
        {"", "RACK", {}, silent},      {"", "ADRFICT", {"type=0, instance=23, nulog_z_cp=-1"}, silent},
        {"", "POSTE", {}, silent},     {"", "TABTRAD", {}, silent},
        {"", "PHONEB", {}, silent},    {"", "KEYBOARD", {"poste_id='16', key_id='005'"}, silent},
        {"", "TAB_AGENT", {}, silent}, {"", "RALBIT", {}, silent},
        {"", "QEV_PARAM", {}, silent}};
    ASSERT_TRUE(make_tables(tables));
    chosen_country = united_states;
    EXPECT_EQ(printed_by(create_us_configuration, stderr),
              "ERROR inserting into KEYBOARD mcdu=DDBA18 key 5\n"
              "ERROR inserting into ADRFICT nulog=23\nERROR inserting into ADRFICT mcdu=DDBA20\n");
    chosen_country = france;
    EXPECT_EQ(count("SELECT COUNT(*) FROM QEV_PARAM;"), 7);
    EXPECT_FALSE(failed().empty());
    sqlDisconnect();
}

}  // namespace
