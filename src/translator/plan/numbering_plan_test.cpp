/*
 * Loads rows into the numbering tables of a temporary database and checks what is built from them.
 * The fixture sets the global maxima and the place of this node, connects and creates both tables;
 * a test then inserts its rows, runs initradc or initradsuf under printed_by and compares the
 * messages. After that the plan is read in both directions: translators lead from a number to its
 * answer, the other tables from an entry back to its number. All of these are globals, so the rows
 * must be loaded before anything is looked up.
 */
#include "translator/plan/numbering_plan.h"

#include <gtest/gtest.h>

#include <string>

#include "base/text.h"
#include "check/general_data.h"
#include "check/maxima.h"
#include "schema/numbering.h"
#include "sql/sql.h"
#include "support/printed.h"
#include "support/temporary_root.h"
#include "translator/number_classes.h"
#include "translator/plan/tabtrad.h"
#include "translator/translators.h"

namespace {

struct columns {
    const char *number;
    int type, subtype, info;
    int ext1 = 0, ext4 = 0;
    const char *ext6 = "";
};

class numbering_plan : public testing::Test {
  protected:
    // The maxima come first, because the size of Direct_Number is taken from currMaxNetwork.
    numbering_plan() {
        currMaxUser = 999;
        currMaxAbbrev = 100;
        currMaxNetwork = 4;
        currMaxEntity = 20;
        currMaxNbCrist = 19;
        site_reseau = 2;
        site_noeud = 12;
        // The fixture is built anew for each test while Direct_Number outlives it, so only a table
        // without entries is allocated.
        if (Direct_Number.highest() < 0) Direct_Number.allocate(0, currMaxNetwork);
        EXPECT_EQ(0, sqlConnect(".", "FORCE"));
        EXPECT_EQ(0, translator_table().create_table());
        EXPECT_EQ(0, tabsuff_table().create_table());
        Remanent_Translator_Initialization();
    }
    ~numbering_plan() { sqlDisconnect(); }

    // Inserts the rows in the order given, without a commit, and answers what initradc prints; an
    // empty text means that it had nothing to report.
    std::string load(std::initializer_list<columns> rows) {
        for (const columns &given : rows) {
            c_Tsl_Cql_Status row;
            // The default, no_application, would make CVT_CQLVar_To_Status refuse the row.
            row.apl = 0;
            row.type = static_cast<std::int16_t>(given.type);
            row.subtype = static_cast<std::int16_t>(given.subtype);
            row.info = static_cast<std::int16_t>(given.info);
            row.ext1 = static_cast<std::int16_t>(given.ext1);
            row.ext4 = static_cast<std::int16_t>(given.ext4);
            // copy() writes no terminator. At most 10 of the 11 zeroed characters are filled, so
            // the last one still ends the text.
            std::string_view(given.ext6).copy(row.ext6, 10);
            EXPECT_EQ(0, Insert_Into_TABTRAD(given.number, row, false));
        }
        return printed_by(initradc);
    }

    // Members are built before the body of the constructor and destroyed after that of the
    // destructor, so the root exists from before sqlConnect until after sqlDisconnect.
    temporary_root root;
};

}  // namespace

TEST_F(numbering_plan, leads_from_numbers_to_things_and_back) {
    // The prefix *21 keeps the output empty: without it the load reports a missing DPNSS prefix,
    // as the next test shows.
    EXPECT_EQ("", load({{"*21", tsl_prefix, 2, 21},
                        {"3456", tsl_local, 1, 7},
                        {"70", tsl_local, 5, 9},
                        {"71", tsl_local, 6, 3},
                        {"0", tsl_route, 2, 5},
                        {"1", tsl_route, 9, 5},
                        {"8", tsl_service, 2, 0},
                        {"91", tsl_service, 7, 249},
                        {"92", tsl_service, 23, 3},  // found, but its table ends before it
                        {"22", tsl_service, service_equivalent, 0, 0, 0, "3456"},
                        {"40", tsl_network_prefix, 2, 12, 255, 1},
                        {"41", tsl_network_prefix, 3, 5, 6, 1},
                        {"50", tsl_vpn, 3, 33},
                        {"51", tsl_vpn, 4, 33},
                        {"52", tsl_entity, 300, 3}}));  // no kinds of entities, whatever the subtype
    const auto text = [](const BTYRQ_abpqmcdu_TA1D &number) { return conv_mcdu_en_char(number); };
    EXPECT_EQ("*21", text(tab_local_prefx[21]));
    EXPECT_EQ("0", text(ta_prifa[5]));
    EXPECT_EQ("71", text(ta_abvarea[3]));
    EXPECT_EQ("8", text(opgemcdu));
    EXPECT_EQ("91", text(tab_att_pref[249]));
    EXPECT_EQ("92", text(tab_services[23]));
    EXPECT_EQ("40", text(Direct_Number[2]));
    EXPECT_EQ("50", text(Local_VPN_Table[0].number));
    EXPECT_EQ(1, tab_gwip_vpn.highest());

    EXPECT_EQ(7, Tsl->Tsl_CH_Number("3456", 1).info);
    EXPECT_EQ(local_abbreviated_number, Tsl->Tsl_CH_Number("70", 1).subtype);
    // One row answers both calls: Tsl_CH_Number gives the local subtype, Tsl_DC_Number the one for
    // data, with the same info 9.
    EXPECT_EQ(data_abbreviated_number, Tsl->Tsl_DC_Number("70", 1).subtype);
    EXPECT_EQ(9, Tsl->Tsl_DC_Number("70", 1).info);
    EXPECT_EQ(tsl_found, Tsl->Tsl_CH_Number("92", 1).state);
    // Row 40 names the network 2 and node 12 that the fixture sets as its own, row 41 network 3
    // and node 5.
    EXPECT_EQ(tsl_found, Tsl_Rout->Tsl_CH_Number("40", 1).state);
    EXPECT_EQ(tsl_not_found, Tsl_Rout->Tsl_CH_Number("41", 1).state);
    char target[11];
    // The reverse of row 22: its ext6 is 3456, so asking for 3456 leads back to 22.
    Tsl_Inv_LSD->Tsl_CH_Number("3456").target.Copy_Number(target);
    EXPECT_STREQ("22", target);
}

TEST_F(numbering_plan, reports_what_it_cannot_hold) {
    // The messages follow the order of insertion. 34 names the unused prefix entry 38, 35 has an
    // info one above currMaxUser, 3612 goes on from the complete number 36, the second 36 is a
    // duplicate, and 42 differs from 41 in its info alone.
    EXPECT_EQ(
        "ERROR 1006 : DPNSS Prefix Missing. No DPNSS prefix added.\n"
        "ERROR 2671 : TRANSLATOR PROBLEM for mcdu 34 Type=1 SubT=3\n"
        "ERROR 2671 : TRANSLATOR PROBLEM for mcdu 35 st=4\n"
        "ERROR 2671 : TRANSLATOR PROBLEM for mcdu 3612 st=3\n"
        "ERROR 2671 : TRANSLATOR PROBLEM for mcdu 36 st=1\n"
        "ERROR 2671 : TRANSLATOR PROBLEM for mcdu 42\n",
        load({{"34", tsl_prefix, 3, 38},
              {"35", tsl_local, 1, 1000},
              {"36", tsl_local, 1, 7},
              {"3612", tsl_local, 1, 8},
              {"36", tsl_local, 1, 9},
              {"APPL", tsl_service, 2, 0},
              {"APPL", tsl_service, 2, 0},
              {"41", tsl_network_prefix, 3, 5, 6, 1},
              {"42", tsl_network_prefix, 3, 6, 6, 1}}));
    std::int32_t rows = 0;
    EXPECT_EQ(0, sql2("SELECT COUNT(*) INTO FROM TABTRAD", {rows}));
    // Nine rows were inserted, so the load leaves two fewer in the table.
    EXPECT_EQ(7, rows);
}

// The rows come in pairs: the odd number has the last entry that fits, the even one the entry
// after it, such as 1999 and 2000 for routes.
TEST_F(numbering_plan, a_row_behind_the_last_entry_of_its_table_is_faulty) {
    const std::string printed = load({{"*21", tsl_prefix, 2, 21},
                                      {"901", tsl_route, 4, 1999},
                                      {"902", tsl_route, 4, 2000},
                                      {"903", tsl_service, service_logical_attendant, 249},
                                      {"904", tsl_service, service_logical_attendant, 250},
                                      {"905", tsl_service, service_logical_attendant_group, 79},
                                      {"906", tsl_service, service_logical_attendant_group, 80}});
    // Both sides are booleans: an even number must be named in the output, an odd one must not.
    for (int number = 901; number <= 906; ++number)
        EXPECT_EQ(number % 2 == 0, printed.find(formatted("INSTANCE EXCEPTION, Table TABTRAD, Number=%d",
                                                          number)) != std::string::npos)
            << printed;
    EXPECT_EQ("901", conv_mcdu_en_char(ta_prifa[1999]));
    EXPECT_EQ("905", conv_mcdu_en_char(tab_att_grp_pref[79]));
    // A row reported as faulty is still found by its number; only the way back from its entry is
    // missing.
    EXPECT_EQ(tsl_found, Tsl->Tsl_CH_Number("906", 1).state);
}

TEST_F(numbering_plan, has_the_suffixes_in_a_plan_of_their_own) {
    // Inserts number 3 with subtype 3, number 17 with subtype 17, then number 3 once more with
    // subtype 4.
    for (const int subtype : {3, 17, 4})
        EXPECT_EQ(0, sql1("INSERT INTO TABSUFF (number, subtype) VALUES (?, ?)",
                          {std::to_string(subtype == 4 ? 3 : subtype), subtype}));
    EXPECT_EQ(
        "ERROR 2656 : DATA INCONSISTENCY TABSUFF info3=17\n"
        "ERROR 2659 : TRANSLATOR INCONSISTENCY 0 1 -1\n",
        printed_by(initradsuf));
    EXPECT_EQ("3", conv_mcdu_en_char(tab_suffix[3]));
    // Reported as inconsistent, yet found.
    EXPECT_EQ(tsl_found, Tsl_Suf->Tsl_CH_Number("17", 1).state);
    EXPECT_EQ(tsl_not_found, Tsl->Tsl_CH_Number("3").state);
}
