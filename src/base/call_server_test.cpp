/*
 * Checks the exchange's services with and without a receiver. While a call_server_recorder exists,
 * it takes the requests made here and answers from the tables that a test fills. Once it is
 * destroyed, requests succeed without effect and questions find nothing. Each test makes its own
 * recorder, so statuses and recorded requests do not carry over to the next.
 */
#include "base/call_server.h"

#include <gtest/gtest.h>

#include "support/call_server_recorder.h"

namespace {

TEST(call_server, is_inert_again_when_its_receiver_is_gone) {
    {
        call_server_recorder exchange;
        // The failure and the answer 2 set here differ from the 0 and -1 expected after the block,
        // so a recorder that still answered would show.
        exchange.status["grpAllocate"] = -1;
        exchange.data_communications[5] = 2;
        EXPECT_TRUE(call_server_listens());
    }
    EXPECT_FALSE(call_server_listens());
    port_address group;
    EXPECT_EQ(grpAllocate(2, &group, 512), 0);
    EXPECT_FALSE(group.is_set());
    short status = 1;
    sendboit(20, "message", &status);
    EXPECT_EQ(status, 0);
    EXPECT_EQ(dcom_number(5), -1);
    EXPECT_EQ(get_sig(1, 2), nullptr);
}

TEST(call_server, a_receiver_gets_sender_numbers_and_a_copy_of_the_bytes) {
    call_server_recorder exchange;
    fixed_record event(6);
    event.put<std::int16_t>(4, 216);
    sendlgevt(70, 474, event.bytes());
    // Changed after the sending: the recorded bytes must still hold 216, which is D8 00 with the
    // low byte first.
    event.put<std::int16_t>(4, 0);
    send_virtual(41, 3, "a\0cdef", 7, 0);
    SendSwitchIncident(1278, {9, -1});
    port_address group, target;
    // The group becomes {2, 512} and the target takes it over, so both numbers turn up again in
    // ipcTarget and ipcSend.
    grpAllocate(2, &group, 512);
    ipcTarget(&target, group, 1);
    ipcSend({0, "body"}, ipc_default_source, target);

    const std::vector<call_server_request> expected = {
        {"sendlgevt", {70, 474}, std::string("\0\0\0\0\xD8\0", 6)},
        {"send_virtual", {41, 3, 7, 0}, std::string("a\0c", 3)},
        {"SendSwitchIncident", {1278, 9, -1}, ""},
        {"grpAllocate", {2, 512}, ""},
        {"ipcTarget", {2, 512, 1}, ""},
        {"ipcSend", {0, 0xDEF0, 2, 512}, "body"}};
    EXPECT_EQ(exchange.requests, expected);
    EXPECT_EQ(record_of(exchange.sent("sendlgevt").at(0)).get<std::int16_t>(4), 216);
}

TEST(call_server, each_sender_can_be_made_to_fail) {
    call_server_recorder exchange;
    exchange.status = {{"portCreate", -4}, {"sendboit", 3}};
    port_address port;
    EXPECT_EQ(portCreate(-1, &port), -4);
    EXPECT_FALSE(port.is_set());
    short status = 0;
    sendboit(20, "message", &status);
    EXPECT_EQ(status, 3);
    EXPECT_EQ(u_portCreate(&port), 0);
    EXPECT_TRUE(port.is_set());
}

TEST(call_server, a_receiver_answers_questions) {
    call_server_recorder exchange;
    int zone = 0;
    exchange.signalling_messages[{4, 1}] = 2;
    exchange.data_communications[5] = 0;
    exchange.zones[5] = &zone;

    EXPECT_EQ(get_sig(4, 2), nullptr);
    while (void *message = get_sig(4, 1)) libmessage(message);
    EXPECT_EQ(exchange.sent("libmessage").size(), 2u);
    // 0 is a real answer here; an equipment without data communication gives -1.
    EXPECT_EQ(dcom_number(5), 0);
    EXPECT_EQ(dcom_number(6), -1);
    void *found = nullptr;
    interro_neqt(6, &found);
    EXPECT_EQ(found, nullptr);
    interro_neqt(5, &found);
    EXPECT_EQ(found, &zone);
}

}  // namespace
