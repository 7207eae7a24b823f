/*
 * Packs events and their values into bytes and passes them to the functions of base/call_server.h.
 * Apart from send_bc, each sender first brings its values into one 32-bit word. For equipments and
 * stations that word goes into a 12-byte block for tstpasm or tstpasm_lowprio, for the ATM part
 * and applications into an 8-byte payload for xmon or xmon_appli, and the answer comes back
 * unchanged. send_bc writes to a mailbox instead and reports a failure itself, since it returns
 * nothing.
 */
#include "base/call_events.h"

#include "base/byte.h"
#include "base/call_server.h"
#include "base/fixed_file.h"
#include "base/incidents.h"

namespace {

// The values of every event fit into 32 bits, the first in the lowest ones.
std::uint32_t words(int first, int second) { return (first & 0xFFFFu) | (second & 0xFFFFu) << 16; }

fixed_record event_block(int addressee, int event, std::uint32_t values) {
    fixed_record block(12);
    block.put<std::uint16_t>(0, static_cast<std::uint16_t>(event));
    block.put<std::int32_t>(4, addressee);
    block.put<std::uint32_t>(8, values);
    return block;
}

int post(int addressee, int event, std::uint32_t values) {
    return tstpasm(event_block(addressee, event, values).bytes(), 1);
}

fixed_record payload(std::uint32_t values) {
    fixed_record bytes(8);
    bytes.put<std::uint32_t>(0, values);
    return bytes;
}

int post_to_application(int instance, int application, int event, std::uint32_t values) {
    // xmon_appli takes the application first and the instance second, the other way round than the
    // senders here.
    return xmon_appli(application, instance, event, payload(values).bytes());
}

}  // namespace

int sendlevt(int addressee, int event, std::int32_t value) { return post(addressee, event, value); }

int send_evt(int addressee, int event, int first_word, int second_word) {
    return post(addressee, event, words(first_word, second_word));
}

int send_evt(int addressee, int event, int first_byte, int second_byte, int word) {
    // Bytes 0x12 and 0x34 with the word 0x5678 make 0x56783412. Each byte is cut to eight bits
    // first, so that it cannot spill into its neighbour.
    return post(addressee, event, words(byte(first_byte) | byte(second_byte) << 8, word));
}

int send_evt_lowprio(int addressee, int event, int word) {
    return tstpasm_lowprio(event_block(addressee, event, words(word, 0)).bytes(), 1);
}

int sendlevt_atm(int addressee, int event, std::int32_t value) {
    return xmon(addressee, event, payload(value).bytes());
}

int send_evt_atm(int addressee, int event, int one_byte) {
    return sendlevt_atm(addressee, event, byte(one_byte));
}

int sendlevt_appli(int instance, int application, int event, std::int32_t value) {
    return post_to_application(instance, application, event, value);
}

int sendssevt_appli(int instance, int application, int event, int first_word, int second_word) {
    return post_to_application(instance, application, event, words(first_word, second_word));
}

int sendsevt_appli(int instance, int application, int event, int word) {
    return post_to_application(instance, application, event, words(word, 0));
}

int send_evt_appli(int instance, int application, int event, int one_byte) {
    return post_to_application(instance, application, event, byte(one_byte));
}

void send_bc(int first, int second) {
    constexpr int mailbox = 20;
    if (ex_bc == 0) return;
    fixed_record message(10);
    message.put<std::int16_t>(0, {45, 66, 1});
    message.put<std::uint8_t>(8, {byte(first), byte(second)});
    short status = 0;
    sendboit(mailbox, message.bytes(), &status);
    // The report joins both values in decimal, so 3 and 7 show as 307. They are not cut to a byte
    // here, unlike in the message.
    if (status != 0) sgnalinc(2, incident_mailbox_failed, 4, first * 100 + second, status);
}
