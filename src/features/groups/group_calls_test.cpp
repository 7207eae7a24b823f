/*
 * Loads small tables for radio servers, closed user groups, broadcast lists and radio profiles
 * from a test database and compares the objects in memory with the rows. Messages are part of the
 * result: printed_by returns what a step printed, and an empty text means that it had nothing to
 * report. The last test fills tables of objects directly, once with enough memory and once with
 * too little.
 */
#include <gtest/gtest.h>

#include "attendant/conferences/joined_conference.h"
#include "attendant/radio/radio_registry.h"
#include "base/byte.h"
#include "check/maxima.h"
#include "features/group_call_sizes.h"
#include "features/group_calls.h"
#include "features/groups/closed_user_groups.h"
#include "features/groups/group_call_objects.h"
#include "features/groups/radio_conference.h"
#include "support/printed.h"
#include "support/test_database.h"

namespace {

TEST(group_calls, subscribers_are_loaded_up_to_the_first_without_server) {
    test_database database{"YRDSERV", "YRDSERVL"};
    max_init_custom();
    // Server 29 has a different value in nearly each column, so that swapped columns would show.
    // Server 28 has only its own number and the one for records.
    database.insert("YRDSERV",
                    "yrd_server_index, yrd_server_mcdu, yrd_server_name, radio_channel_mcdu, detection_mcdu, "
                    "activity_mcdu, record_mcdu, modulo, operational, cat_robinet, Implicit_Mode, "
                    "Implicit_Level, gfu_no_list, gfu_acc_entr, yrd_server_type",
                    {"29, '7100', 'Port', '7101', '7102', '7103', '', 2, 1, 3, 4, 5, 6, 7, 1",
                     "28, '7200', '', '', '', '', '7204', 0, 0, 0, 0, 0, 0, 0, 0"});
    // Server 7 has no row in YRDSERV. Its subscriber stands between the two of server 29, so the
    // second of these is the one that gets lost.
    database.insert("YRDSERVL", "yrd_server_index, subscriber_index, subscriber_number",
                    {"29, 0, '3100'", "7, 0, '3101'", "29, 1, '3102'"});
    // The first message comes from the step, which finds no server 7; the second tells from which
    // row on the loading was given up.
    EXPECT_EQ(printed_by(ini_yrd_server),
              "ERROR 2651 : ERROR READING YRDSERVL info3=1\n"
              "ERROR 4351 : DATA INCONSISTENCY, Table YRDSERVL, cause=Rows Not Loaded From Here On "
              "yrd_server_index=7 subscriber_index=0 \n");
    const YRDServer &server = *get_yrd_server(29), &recorder = *get_yrd_server(28);
    const auto numbers = [](const YRDServer &of) {
        std::string all;
        for (const BTYRQ_abpqmcdu_TA1D &number :
             {of.get_number(), of.get_radio_number(), of.get_detection_number(), of.get_activity_number(),
              of.get_record_number()})
            all += conv_mcdu_en_char(number) + " ";
        return all;
    };
    // Each number is followed by a space, so the missing record number leaves two spaces at the
    // end.
    EXPECT_EQ(numbers(server), "7100 7101 7102 7103  ");
    EXPECT_EQ(numbers(recorder), "7200    7204 ");
    EXPECT_STREQ(server.get_name(), "Port");
    // 0x45 joins mode 4 and level 5 in one byte.
    EXPECT_EQ(std::vector<int>({server.get_mod(), server.cat_robinet(), server.implicit_prio(),
                                server.get_gfu().gfu_no_list, server.get_gfu().gfu_entr, server.get_type()}),
              std::vector<int>({2, 3, 0x45, 6, 7, 1}));
    EXPECT_TRUE(server.operational() && !recorder.operational());
    ASSERT_GE(server.get_nb_subscribers(), 2);
    EXPECT_EQ(NumunpackToChar(server.get_subscriber_number(0)), "3100");
    // '3102' stood behind the row that ended the loading.
    EXPECT_TRUE(server.get_subscriber_number(1).empty());
}

TEST(closed_user_groups, a_list_has_twelve_groups) {
    test_database database{"TABGFU"};
    std::string columns = "gfu_nb, gfu_nom", values = "2199, 'SALES'";
    // Each group gets its own number and value. The flags follow k % 2 and k % 3, so that they
    // repeat in different patterns.
    for (int k = 0; k < 12; ++k) {
        columns += formatted(", gfu_type_%d, gfu_abs_%d, gfu_dep_%d, gfu_arr_%d", k, k, k, k);
        values += formatted(", %d, %d, %d, %d", k + 1, 100 + k, k % 2, k % 3);
    }
    database.insert("TABGFU", columns, {values});
    EXPECT_EQ(printed_by(ini_listgfu), "");
    EXPECT_EQ(tab_gfu[2199]->name, "SALES");
    for (int k = 0; k < 12; ++k) {
        const tGfu_List::entry &entry = tab_gfu[2199]->groups[k];
        EXPECT_EQ(entry.group, (typGfuAbs{byte(k + 1), 100 + k}));
        // The flags are inverted: 0 in gfu_dep or gfu_arr means that the calls are allowed. For k
        // = 3 the row has 1 and 0, so calls_out is false and is_called true.
        EXPECT_EQ(std::pair(entry.calls_out, entry.is_called), std::pair(k % 2 == 0, k % 3 == 0)) << k;
    }
}

TEST(group_calls, lists_have_their_numbers_at_their_places) {
    test_database database{"CFNGROUP", "CFNLIST", "YRDLIST", "YRDPROFIL"};
    // The rows use the highest numbers and places, such as list 255 with place 27, to test the
    // upper ends of the tables.
    database.insert("CFNGROUP", "group_id, indice_of_list, list_id", {"255, 11, 7"});
    database.insert("CFNLIST", "list_id, indice_in_list, no_member", {"255, 27, '3100'", "255, 0, '31'"});
    database.insert("YRDLIST", "list_id, indice_of_profile, profile_id", {"31, 11, 8"});
    database.insert("YRDPROFIL", "profile_id, indice_in_profile, no_member", {"383, 27, '3200'"});
    EXPECT_EQ(printed_by(ini_diffusion_group) + printed_by(ini_yrd_user_list), "");
    // The place beside the loaded one shows the -1 set before the rows were read.
    EXPECT_EQ(std::tuple(table_diffusion_group[255][11], table_diffusion_group[255][10]), std::tuple(7, -1));
    EXPECT_EQ(std::tuple(table_yrd_user_list[31][11], table_yrd_user_list[31][10]), std::tuple(8, -1));
    // Unpacks the number with its stored length, the reverse of what enter_number did.
    const auto number_in = [](const DiffusionList &list, int place) {
        return NumunpackToChar(depact(list.get_number(place), list.get_number_length(place)));
    };
    // Counts the places in use, 0 and 27, not those up to the highest.
    EXPECT_EQ(table_diffusion_list[255]->nb_members_in_list(), 2);
    EXPECT_EQ(number_in(*table_diffusion_list[255], 27), "3100");
    EXPECT_EQ(number_in(*table_yrd_user_profile[383], 27), "3200");
}

TEST(group_calls, a_table_of_objects_has_a_spare_one) {
    // A maximum of 20 gives objects 0 to 20, which is 21 of them.
    currMaxJccObjects = 20;
    ini_join_call_conference();
    EXPECT_NE(table_jcc[20], nullptr);
    EXPECT_FALSE(table_jcc.contains(21));

    max_init_custom();
    // Limits the allocations so that the step runs out of memory on its way. The limit is lifted
    // before the check, so that later code can allocate again.
    newtel_grants = 5;
    const std::string printed = printed_by(ini_diffusion);
    newtel_grants = LONG_MAX;
    EXPECT_EQ(printed, "ERROR 2657 : MEMORY ALLOCATION FAILURE table_diffusion info3=0\n");
}

}  // namespace
