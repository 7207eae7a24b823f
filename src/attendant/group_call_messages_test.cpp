/*
 * Fixes the byte layout of the messages: each sender runs against a recorder in place of the call
 * server, and the recorded request is compared as text. A change of a field's width, order or
 * padding shows here as a different string. Presence_X25 is shared by the whole program, so each
 * test sets it before it sends.
 */
#include "attendant/group_call_messages.h"

#include <gtest/gtest.h>

#include <functional>

#include "check/maxima.h"
#include "support/call_server_recorder.h"

namespace {

// The numbers of the one request that is sent, then its bytes in hexadecimal.
std::string sent_by(const std::function<void()> &send) {
    // The recorder has to exist before the sender runs, and a new one for each call keeps the
    // requests apart.
    call_server_recorder exchange;
    send();
    // More than one request also counts as nothing, so a sender that sends twice fails.
    if (exchange.requests.size() != 1) return "nothing";
    std::string text;
    for (const std::int64_t number : exchange.requests[0].numbers) text += std::to_string(number) + " ";
    for (const unsigned char byte : exchange.requests[0].bytes) text += formatted("%02x", byte);
    return text;
}

// The bars in the expected texts only part the fields for the reader; the recorded text has none.
std::string without_bars(std::string text) {
    std::erase(text, '|');
    return text;
}

TEST(group_call_messages, have_their_bytes) {
    Presence_X25 = true;
    // Static, so that the lambdas below can use them without a capture.
    static const auto server = conv_char_en_mcdu("31"), user = conv_char_en_mcdu("42");
    // A long event shows equipment and event number, then its bytes; a frame shows service, size,
    // node and 0 first. Short events have all their numbers in the bytes: 7168 is 0x1c00 and reads
    // 001c0000. In a number the digit 0 is the byte 0a, which tells it from the 00 of an unused
    // place, so "10" begins 010a.
    const std::pair<std::function<void()>, std::string> messages[] = {
        {[] { send_order(7, order_call, party_reference(17, 3)); }, "7 6913 08000000|00000000|03001100"},
        {[] { send_order(7, no_tone); }, "7 6913 08000000|04000000|1c000000"},
        {[] { send_cnx_master(7, 258, connect_nothing); }, "7 6916 08000000|09000000|02010000"},
        {[] { send_cnx_circuit(7, aux_ton{-2}); }, "7 6918 08000000|03000000|feff0000"},
        {[] { send_remote_object_request(7, 5); }, "7 6923 08000000|00000000|05000000"},
        {[] { send_end_remote_object_request(7); }, "7 6927 08000000|00000000|00000000"},
        {[] { send_activity_to_yrd_user(server, 7, 1); }, "7 7042 09000000|01|0301000000000000"},
        {[] { send_cnx_yrd_audio_listen(7, 2, 3); }, "7 7171 0c000000|01000000|02000000|03000000"},
        {[] { send_cnx_yrd_audio_tone(7, 2, 5); }, "7 7171 0c000000|03000000|02000000|05000000"},
        {[] { send_cnx_yrd_audio_end(7); }, "7 7171 0c000000|09000000|00000000|00000000"},
        {[] { send_cnx_yrd_audio_flux_talk(7, 3); }, "7 7172 0c000000|02000000|ffffffff|03000000"},
        {[] { send_cnx_yrd_audio_flux_hear(7, 3); }, "7 7172 0c000000|01000000|ffffffff|03000000"},
        {[] { send_cnx_yrd_audio_flux_tone(7, 2, 5); }, "7 7172 0c000000|03000000|02000000|05000000"},

        {[] { send_change(7, 3, 17, event(8)); }, "1 001c0000|07000000|03001100"},
        {[] { send_yrd_answer(7, radio_lock, radio_locked, 255); }, "1 851b0000|07000000|0306ff00"},

        {[] { send_virtual_call(3, 9, 2, ToNumunpack("10")); },
         "41 40 3 0 00000000|0900|0000|0200|010a" + std::string(56, '0')},
        {[] { send_virtual_action(3, 9, virtual_hold, 255); }, "41 10 3 0 01000000|0900|0800|ff00"},
        {[] { send_virtual_cnx(3, 9, virtual_tone, 28); }, "41 10 3 0 02000000|0900|0600|1c00"},
        {[] { send_virtual_bip(3, 9, virtual_bip, bip_both); }, "41 10 3 0 03000000|0900|0700|0300"},
        {[] { send_virtual_state(3, 9, 2, member_released, 7); },
         "41 14 3 0 04000000|0900|0200|0200|0400|0700"},
        {[] { send_virtual_vg_info(3, 9, virtual_guide_info, -1); }, "41 12 3 0 05000000|0900|0e00|ffffffff"},
        {[] { send_order_to_remote_yrd_server(3, server, user, radio_select, 258); },
         "42 24 3 0 00000000|0402000000000000|0301000000000000|0200|0201"},
        {[] { send_answer_to_remote_yrd_user(3, server, user, radio_select, radio_selected, 4); },
         "42 24 3 0 01000000|0402000000000000|0301000000000000|0203|0400"},
        {[] { send_activity_to_remote_yrd_user(3, server, ToNumunpack("123456789123"), 1); },
         "42 22 3 0 02000000|0102030405060708|0301000000000000|0100"},
    };
    for (const auto &[send, expected] : messages) EXPECT_EQ(sent_by(send), without_bars(expected));
}

TEST(group_call_messages, go_to_no_other_node_without_x25) {
    Presence_X25 = false;
    // The inner check sees the answer of the sender, the outer one that no request reached the
    // recorder.
    EXPECT_EQ(sent_by([] { EXPECT_EQ(send_virtual_action(3, 9, virtual_hold, 0), frame_dropped); }),
              "nothing");
}

}  // namespace
