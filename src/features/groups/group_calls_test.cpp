#include <gtest/gtest.h>

#include "attendant/conferences/joined_conference.h"
#include "attendant/radio/radio_registry.h"
#include "check/maxima.h"
#include "features/group_call_sizes.h"
#include "features/groups/group_call_objects.h"
#include "features/groups/radio_conference.h"
#include "support/printed.h"
#include "support/test_database.h"

namespace {

TEST(group_calls, subscribers_are_loaded_up_to_the_first_without_server) {
    test_database database{"YRDSERV", "YRDSERVL"};
    max_init_custom();
    database.insert("YRDSERV", "yrd_server_index, yrd_server_mcdu, radio_channel_mcdu, modulo, operational",
                    {"29, '7100', '7101', 2, 1"});
    database.insert("YRDSERVL", "yrd_server_index, subscriber_index, subscriber_number",
                    {"29, 0, '3100'", "7, 0, '3101'", "29, 1, '3102'"});
    EXPECT_EQ(printed_by(ini_yrd_server), "ERROR 2651 : ERROR READING YRDSERVL info3=1\n");
    const YRDServer &server = *get_yrd_server(29);
    EXPECT_TRUE(server.operational() && server.radio() && !server.record());
    ASSERT_GE(server.get_nb_subscribers(), 2);
    EXPECT_EQ(NumunpackToChar(server.get_subscriber_number(0)), "3100");
    EXPECT_TRUE(server.get_subscriber_number(1).empty());
}

TEST(group_calls, a_table_of_objects_has_a_spare_one) {
    currMaxJccObjects = 20;
    ini_join_call_conference();
    EXPECT_NE(table_jcc[20], nullptr);
    EXPECT_FALSE(table_jcc.contains(21));

    max_init_custom();
    newtel_grants = 5;
    const std::string printed = printed_by(ini_diffusion);
    newtel_grants = LONG_MAX;
    EXPECT_EQ(printed, "ERROR 2657 : MEMORY ALLOCATION FAILURE table_diffusion info3=0\n");
}

}  // namespace
