/*
 * Fills and sends messages in a test call centre and compares the bytes that reach ipcSend. The
 * cases cover failure and a missing port, overfull messages, the variable length of average waits,
 * emergency lists and the packed agent lists. The expected strings are little-endian.
 */
#include "acd/rules/afe_messages.h"

#include "acd/test_call_centre.h"
#include "support/printed.h"

namespace {

using namespace std::string_view_literals;
using afe_messages = with_call_centre;

TEST_F(afe_messages, a_failed_message_is_traced_and_counted_and_none_goes_out_without_a_port) {
    // The failed message still uses up an invoke id, taking it from 0 to 1; the sends without a
    // port leave it there.
    exchange.status["ipcSend"] = -3;
    EXPECT_NE(printed_by(SendAFE_AllPg).find("SendAFE error status : -3 \n"), std::string::npos);
    EXPECT_EQ(exchange.requests.at(0).numbers, (request_numbers{0, 0xDEF0, 1, 2}));
    afePort = {};
    SendAFE_ACDV2();
    EXPECT_EQ(exchange.requests.size(), 1U);
    EXPECT_EQ(afe_invoke_id, 1);
}

TEST_F(afe_messages, what_a_type_has_no_room_for_is_left_out) {
    AcdAfeMess message(afe_pilots_of_rgs);
    // 40 entries of 25 elements are offered where 30 of 20 fit.
    for (int rg = 0; rg < 40; ++rg) {
        message.add_entry(number(7300 + rg));
        for (int pilot = 0; pilot < 25; ++pilot) message.ElemStateUpdate(number(12345600 + pilot), 1);
    }
    SendAFE(message);
    const fixed_record sent = messages().at(0);
    EXPECT_EQ(number_at(sent, 4 + 209), "7301");
    // The twentieth element of the thirtieth entry begins at 4 + 6270 - 10 = 6264. Zeros after
    // byte 6273 show that the refused entries left no elements behind.
    EXPECT_EQ(elements_at(sent, 4 + 30 * 209 - 10), "12345619:1 ");
    EXPECT_EQ(sent.bytes().find_first_not_of('\0', 4 + 30 * 209), std::string::npos);
}

TEST_F(afe_messages, average_waits_are_as_long_as_they_need) {
    SendAFE_RgAverageWait();
    add_rg(1, rg_virtual_queue);
    add_rg(2, rg_waiting_room).average_wait = 70000;
    SendAFE_RgAverageWait();
    const auto sent = messages();
    EXPECT_EQ(sent.at(0).bytes(), "\0\0\x16\0\0\0\0\0"sv);
    // The virtual queue is not listed, so the count is 1. The wait of 70000 is 0x11170, hence the
    // bytes 70 11 01 00.
    EXPECT_EQ(sent.at(1).bytes(),
              "\1\0\x16\0\1\0\0\0"
              "7302\0\0\0\0\0\0\0\0\x70\x11\1\0"sv);
}

TEST_F(afe_messages, an_emergency_list_names_the_pilots_that_exist) {
    emergency_list list{.name = "fire", .active = true};
    for (const int pilot : {200, 3, 4}) list.pilot_list.Insert(new_box(pilot));
    add_pilot(4).emergency = true;
    pt_tab_pil_emer_list = {};
    pt_tab_pil_emer_list[2] = &list;
    for (const int index : {1, 2, 10}) SendAFE_EmergList(index);
    // The table points at a local list, so it is emptied before an assertion can leave the test.
    pt_tab_pil_emer_list = {};
    const auto sent = messages();
    ASSERT_EQ(types_of(sent), "23 ");
    EXPECT_EQ(sent[0].bytes().substr(4, 3), "\2\0\1"sv);
    EXPECT_EQ(elements_at(sent[0], 7), "7404:1 ");
}

TEST_F(afe_messages, the_calls_of_an_agent_list_follow_one_another) {
    add_rg(5, rg_waiting_room);
    plan(7305, tsl_local, local_resource_group, 5);
    add_call(100, 5, {1, 2});
    add_call(101, 5, {3}, true);
    add_call(102, 5, {3}).phase = not_distributed;
    SendAFE_AgentList(number(7305));
    SendAFE_AgentList(100);
    SendAFE_AgentList(number(7306));
    const auto sent = messages();
    ASSERT_EQ(types_of(sent), "25 26 25 ");
    constexpr auto call_100 = "\x64\0\0\0\5\0\4\x20\x01\4\x20\x02\0"sv;
    // Call 101 comes first and takes ten bytes from 8, call 100 takes 13 from 18, and call 102,
    // which is not distributed, begins at 31 with group 0.
    EXPECT_EQ(sent[0].bytes().substr(4, 14), "\3\0\0\0\x65\0\0\0\5\0\4\x20\x03\0"sv);
    EXPECT_EQ(sent[0].bytes().substr(18, 13), call_100);
    EXPECT_EQ(sent[0].bytes().substr(31, 8), "\x66\0\0\0\0\0\0\0"sv);
    EXPECT_EQ(sent[1].bytes().substr(8, 13), call_100);
    EXPECT_EQ(sent[2].get<std::int16_t>(4), 0);

    // 400 calls leave each one agent, and need ten bytes each.
    for (int call = 103; call < 500; ++call) add_call(call, 5, {1, 2});
    SendAFE_AgentList(number(7305));
    const fixed_record full = messages().at(0);
    EXPECT_EQ(full.size(), 2412U);
    // Call 102 needs only seven bytes: 8 + 7 + 239 * 10 = 2405, and another ten would pass 2412.
    EXPECT_EQ(full.get<std::int16_t>(4), 240);
}

}  // namespace
