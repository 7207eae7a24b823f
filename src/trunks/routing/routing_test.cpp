/*
 * Checks the loaders of the routing tables from database rows to the records they fill. Each test
 * names the database tables it uses, sizes the global tables where needed, inserts rows, runs the
 * loading steps and compares both the records and the printed reports. An expected output of ""
 * means that no row was refused. The global tables outlive a test, so a test has to set up or
 * clear those whose former content would matter.
 */
#include <gtest/gtest.h>

#include "features/calendar/schedules.h"
#include "support/copied_columns.h"
#include "support/printed.h"
#include "support/test_database.h"
#include "terminals/station.h"
#include "translator/tables/did_ranges.h"
#include "translator/test_plan.h"
#include "translator/translators.h"
#include "trunks/abbreviated_index.h"
#include "trunks/routing/did_loaders.h"
#include "trunks/routing/free_ranges.h"
#include "trunks/routing/npd.h"
#include "trunks/routing/route_lists.h"
#include "trunks/routing/route_schedules.h"
#include "trunks/routing/routing_tables.h"

namespace {

// Uses the upper ends of the ranges: list 9 of a table from 0 to 9, route 10, quality 8 and order
// of choice 8. An index shifted by one would be refused or land elsewhere.
TEST(routing, route_lists_get_their_routes_and_choices) {
    test_database database{"ARSRL", "ARSRLS", "ARSRLQ", "ARSSRLS"};
    // The table needs its size before iniarsrl runs, because load_list refuses numbers outside it.
    pt_rln.allocate(0, 9);
    database.insert("ARSRL", "routelist", {"9"});
    database.insert("ARSRLS", "routelist, route, trunkgroup, insdgt", {"9, 10, 44, '0*#xA9'"});
    database.insert("ARSRLQ", "routelist, route, quality", {"9, 10, 8"});
    database.insert("ARSSRLS", "routelist, subroutelist, number, route", {"9, 8, 2, 10"});
    EXPECT_EQ(printed_by(iniarsrl), "");
    const route_list &list = *pt_rln[9];
    // The x is skipped, and the remaining 25 places hold digit_end, which the comparison shows to
    // be 0.
    EXPECT_EQ(list.routes[10].insdgt.digits, (std::array<std::uint8_t, 30>{10, 11, 12, 13, 9}));
    // Quality 8 alone is bit 8, and 1 shifted left by 8 is 256.
    EXPECT_EQ(list.routes[10].qualities, 256);
    EXPECT_EQ(list.routes[9].trunkgroup, -2);
    EXPECT_EQ(list.sub_route_lists[8][2].route, 10);
    EXPECT_EQ(list.sub_route_lists[8][1].route, 255);

    // Resetting a route must leave the choices that name it alone, and both resets work in place,
    // so the reference list remains valid.
    initOneRoute(9, 10);
    EXPECT_EQ(list.routes[10].trunkgroup, -2);
    EXPECT_EQ(list.sub_route_lists[8][2].route, 10);
    initOneSubRouteList(9, 8);
    EXPECT_EQ(list.sub_route_lists[8][2].route, 255);
}

// The rows arrive as 18, 8 and 12 o'clock. Unless the slices are sorted after loading, a lookup
// could settle on the wrong one.
TEST(routing, slices_are_sorted_whatever_the_order_of_their_rows) {
    test_database database{"ARSCAL", "ARSSCH", "ARSSCHDAY", "ARSTTS"};
    database.insert("ARSSCH", "schedule", {"100"});
    database.insert("ARSTTS", "schedule, timetable, hour, subroutelist",
                    {"100, 5, 18, 3", "100, 5, 8, 2", "100, 5, 12, 8"});
    EXPECT_EQ(printed_by(arsSchedule), "");
    // The time is given in seconds of the day. Each is one hour after the start of a slice: 9
    // o'clock is 32400 and falls in the slice from 8 to 12, which has order 2.
    for (const auto &[hour, list] : {std::pair{9, 2}, {13, 8}, {19, 3}})
        EXPECT_EQ(pt_schedule->schedules[100]->time_tables[5].subRouteList(hour * 3600), list);
}

// Nodes and networks get the same range, 5000 to 5009 with internal numbers from 200, and the same
// unique_number.
TEST(routing, only_the_ranges_of_nodes_have_flags_and_a_table_has_2000) {
    test_database database{"NNPRFX", "DIDNODE", "NETPRFX", "DIDNET"};
    tabnet_tradid.allocate(0, 9);
    for (const char *table : {"NNPRFX", "NETPRFX"}) database.insert(table, "net_nod, prfx_add", {"4, '08'"});
    for (const char *table : {"DIDNODE", "DIDNET"})
        database.insert(table, "id, size, ext_deb, int_deb, unique_number", {"4, 10, '5000', '200', 1"});
    // Together with the row above this makes 2001 ranges for DIDNODE, one more than fit, hence the
    // single report.
    for (int i = 0; i < 2000; ++i) sql1("INSERT INTO DIDNODE (id, size) VALUES (4, 1)");
    sql1("COMMIT");
    EXPECT_EQ(printed_by(ini_didnode), "ERROR 2656 : DATA INCONSISTENCY DIDNODE info3=-4\n");
    ini_didnet();
    // 5003 lies 3 beyond the start of the range. The node's flag unique_number sends every number
    // of the range to 200, while the network ignores the flag and gives 200 + 3 = 203.
    for (const auto &[table, expected] :
         {std::pair{tabtradid[4].table, "200"}, {tabnet_tradid[4].table, "203"}}) {
        BTYRQ_abpqmcdu_TA1D internal;
        bool unique;
        ASSERT_TRUE(trad_did(table, conv_char_en_isdnmcdu("5003"), internal, unique));
        EXPECT_EQ(text_of(internal), expected);
    }
}

// The number 2003 leads through the plan to info 3, and so to the station ptdopost[3]. Both
// loaders have to find it that way. 2004 is in SUBSPN but not in the plan, and is expected to
// cause no report.
TEST(routing, rows_find_their_station_through_the_numbering_plan) {
    test_database database{"SUBSPN", "TABRISO"};
    size_small_exchange();
    Remanent_Translator_Initialization();
    c_Tsl_Global_Status station;
    station.apl = common_plan;
    station.type = tsl_local;
    station.subtype = local_station;
    station.info = 3;
    ASSERT_EQ(Tsl->Create_Number("2003", station).state, tsl_created);
    ptdopost.allocate(9);
    ptdopost[3] = newtel<poste_tel>();
    ptdopost[3]->neqt = 77;
    // enr_id 31 is the last record, number 32 in pt_riso. Its type 249 is a station, and info_riso
    // must not be 0 or the station would not be looked up.
    database.insert("SUBSPN", "number, pnid, npi, pn", {"'2003', 1, 9, '555'", "'2004', 1, 9, '556'"});
    database.insert("TABRISO", "riso_id, enr_id, typ_riso, info_riso, mcdu_riso",
                    {"255, 31, 249, 2, '2003'"});
    // C++ does not fix which operand of + is evaluated first, so the two loaders must work in
    // either order.
    EXPECT_EQ(printed_by(ini_subspn) + printed_by(initriso), "");
    EXPECT_EQ(text_of(ptdopost[3]->zd.pt_private_numbers->numbers[1].number), "555");
    EXPECT_EQ(pt_riso[255][32].neqt, 77);
}

// Names are padded with spaces to 21 characters, here 4 and 17.
TEST(routing, an_abbreviated_number_without_a_name_shows_its_digits) {
    test_database database{"TYPNBAB"};
    tabtrnab = {};
    tchifabr.allocate(0, 9);
    tchifabr_sort.allocate(10);
    database.insert("TYPNBAB", "numab_id, numero, disp_name", {"4, '4711', ''", "5, '12', 'Taxi'"});
    EXPECT_EQ(printed_by(ininuabr), "");
    EXPECT_EQ(tchifabr[4].disp_name, "4711" + std::string(17, ' '));
    EXPECT_EQ(tchifabr[5].disp_name, "Taxi" + std::string(17, ' '));
    EXPECT_EQ(tchifabr[6].deborde, -1);
    // Entry 5 leads the sorted index, although the text "4711" would precede "Taxi" in character
    // order.
    EXPECT_EQ(tchifabr_sort.entries[0], 5);
}

TEST(routing, the_list_of_free_ranges_grows_by_32) {
    // The argument is the highest index, so there is room for 32 ranges, 0 to 31.
    init_freelist(31);
    for (int i = 0; i < 33; ++i) {
        // Checked before each insertion: even with all 32 places taken the list has not grown yet.
        // Only the 33rd insertion, with i = 32, extends it to 63.
        EXPECT_EQ(freeRangeList.highest(), 31);
        ASSERT_EQ(insert_freelist({.name = std::to_string(i)}), freelist_done);
    }
    EXPECT_EQ(freeRangeList.highest(), 63);
    EXPECT_EQ(get_freelist_key("31"), 31);
    EXPECT_TRUE(delete_freelist("7"));
    EXPECT_FALSE(delete_freelist("7"));
    // The new range takes the place that was freed, 7, and not the next one at the end, 33.
    insert_freelist({.name = "again"});
    EXPECT_EQ(get_freelist_key("again"), 7);

    const test_database database{"FREERGL"};
    insert_counted(database, "FREERGL", "name, begin_range, end_range, priority, digit_range, resp_size");
    // The name '1' is already taken by the counted row, so it is refused and 'next' follows
    // directly at index 1.
    database.insert("FREERGL", "name, priority", {"'1', 9", "'next', 9", "'', 9"});
    EXPECT_EQ(printed_by(initfreelist),
              "can not insert free list 1 st -1\ncan not insert free list  st -1\n");
    const free_range &range = freeRangeList[0];
    EXPECT_EQ(values(range.name, range.begin_range, range.end_range, range.priority, range.digit_range,
                     range.resp_size),
              counted(6));
    EXPECT_EQ(get_freelist_key("next"), 1);
    EXPECT_EQ(get_freelist_key(""), 2);
}

TEST(routing, banks_are_runs_of_codes_and_the_default_callback_rule_comes_last) {
    test_database database{"AUTHCODE", "CBTRCNT", "CBTRANS"};
    // Rows 0 and 1 belong to bank 0 and rows 2 to 51 to bank 9. pt_auth ends at 50, so the last
    // row is reported and bank 9 runs from 2 to 50.
    for (int i = 0; i < 52; ++i)
        database.insert("AUTHCODE", "bank_number, authorisation_code", {i < 2 ? "0, '10'" : "9, '20'"});
    EXPECT_EQ(printed_by(initauthcode), "ERROR 2656 : DATA INCONSISTENCY AUTHCODE info3=51\n");
    EXPECT_EQ(pt_bank[9].first, 2);
    EXPECT_EQ(pt_bank[9].last, 50);
    EXPECT_EQ(pt_bank[1].first, -1);

    // inicbtransTab keeps countries that exist already, so the table is cleared first. Of the two
    // rows for index 255 the first, 33, must win.
    tab_country_caback_ext = {};
    database.insert("CBTRCNT", "cb_index, countryCode", {"255, 33", "255, 49"});
    database.insert("CBTRANS", "cb_index, start, num_to_add",
                    {"255, '1', '0'", "255, 'DEF', '00'", "255, '2', ''"});
    inicbtransTab();
    inicbtrans();
    const callback_country &country = *tab_country_caback_ext[255];
    EXPECT_EQ(country.countryCode, 33);
    // The rows come as '1', 'DEF', '2' and have to end up as '1', '2', default.
    ASSERT_EQ(country.count, 3);
    EXPECT_EQ(text_of(country.rules[1].start), "2");
    EXPECT_EQ(country.rules[2].start.digits[0], digit_invalid);
    EXPECT_EQ(text_of(country.rules[2].num_to_add), "00");
}

}  // namespace
