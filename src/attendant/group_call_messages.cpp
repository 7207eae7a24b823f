// How a message is written, the events and frames that there are, and then a function for each message, in
// the order of the header.
#include "attendant/group_call_messages.h"

#include <algorithm>
#include <initializer_list>
#include <string>

#include "base/call_events.h"
#include "base/call_server.h"
#include "base/fixed_file.h"
#include "check/maxima.h"
#include "check/option_names.h"

namespace {

// A message is written as the list of its fields, one behind the other.
using field = std::string;
using fields = std::initializer_list<field>;

// The type gives the width on the wire. A value too wide loses its high bytes: 258 as one byte
// leaves 02.
template <class Number>
field number(int value) {
    fixed_record record(sizeof(Number));
    record.put<Number>(0, static_cast<Number>(value));
    return field(record.bytes());
}
constexpr auto one_byte = number<std::uint8_t>, two_bytes = number<std::int16_t>,
               four_bytes = number<std::int32_t>;

// Writes the whole capacity, one byte a digit, so a short number takes as much room as a long one
// and the fields behind it keep their place.
template <int capacity>
field digits(const digit_record<capacity> &number) {
    return field(number.digits.begin(), number.digits.end());
}

// What the fields leave of the size is 0.
std::string joined(std::string message, fields more, std::size_t size) {
    // The order of the list is the order on the wire. The resize that follows also cuts what is
    // too long, silently, so the size given for a message must have room for all its fields.
    for (const field &next : more) message += next;
    message.resize(size);
    return message;
}

struct long_event {
    int number;
    int length;  // of the data
};
// Eight bytes of data are an order of four and a value of four.
constexpr long_event party_order{6913, 8}, owner_order{6916, 8}, circuit_order{6918, 8};
constexpr long_event object_request{6923, 8}, end_of_object_request{6927, 8};
// Nine bytes are the activity and eight digits; twelve are an order and two values.
constexpr long_event radio_activity{7042, 9}, radio_audio{7171, 12}, radio_stream{7172, 12};

constexpr int event_circuit_warning = 6926, event_free_user = 7040, event_radio_order = 7044;
constexpr int event_radio_answer = 7045, event_dtmf = 7300;

// Two bytes that differ, the length for an event and the kind for a frame, then two of 0.
constexpr int head_size = 4;  // of a long event, and of a frame

// The length written in the head leaves out the head itself: a party order says 8 and is 12 bytes
// long.
int send(int equipment, long_event event, fields data) {
    return sendlgevt(equipment, event.number,
                     joined(two_bytes(event.length) + two_bytes(0), data, head_size + event.length));
}

// Most long events begin with an order, which takes four bytes.
field order_field(std::uint8_t order) { return four_bytes(order); }

// Unlike the length of a long event, the size here includes the head. A call frame of 40 has 4 for
// the head, 4 for object and action, 2 for the slot and 30 for the number.
struct frame {
    int service, kind, size;
};
constexpr int broadcasts = 41, radio_conferences = 42;
constexpr frame t_diff_virtual_call_msg{broadcasts, 0, 40}, t_diff_virtual_action_msg{broadcasts, 1, 10};
constexpr frame t_diff_virtual_cnx_msg{broadcasts, 2, 10}, t_diff_virtual_bip_msg{broadcasts, 3, 10};
constexpr frame t_diff_virtual_state_msg{broadcasts, 4, 14}, t_diff_virtual_vg_info_msg{broadcasts, 5, 12};
constexpr frame t_yrd_virtual_order_msg{radio_conferences, 0, 24},
    t_yrd_virtual_answer_msg{radio_conferences, 1, 24};
// The head, two numbers of eight digits and the activity make 21; the last byte is padding.
constexpr frame t_yrd_virtual_activity_msg{radio_conferences, 2, 22};

int send(int node, frame form, fields data) {
    if (!Presence_X25) return frame_dropped;
    const std::string bytes = joined(two_bytes(form.kind) + two_bytes(0), data, form.size);
    return send_virtual(form.service, form.size, bytes.data(), node, 0);
}

// What every frame of a broadcast begins with.
field addressed(int object, VirtualDiffAction action) { return two_bytes(object) + two_bytes(action); }

// Keeps the leading digits and drops the rest: 123456789123 becomes 12345678.
BTYRQ_abpqmcdu_TA1D convert_number(const BTYRQ_numunpack_TA1D &number) {
    BTYRQ_abpqmcdu_TA1D cut;
    std::copy_n(number.digits.begin(), cut.digits.size(), cut.digits.begin());
    return cut;
}

}  // namespace

// The result moves with the configured maxima, so it is computed at each call. With currMaxEqt
// 1000 and currMaxNbCrist 20, circuit_watcher is 1000 + 200 + 656 = 1856.
int equipment_of(fixed_equipment which) { return currMaxEqt + 10 * currMaxNbCrist + which; }

int send_order(int port, CallAction action, std::int32_t value) {
    return send(port, party_order, {order_field(action), four_bytes(value)});
}
// The tone fills only two of the four bytes of the value and the rest is 0, so a negative tone is
// not extended: -2 goes out as feff0000.
int send_order(int port, aux_ton tone) {
    return send(port, party_order, {order_field(order_tone), two_bytes(tone)});
}

// On the wire the order comes before the entry, the reverse of the parameters.
int send_cnx_master(int owner, int entry, DiffCnxOrder order) {
    return send(owner, owner_order, {order_field(order), four_bytes(entry)});
}
int send_cnx_master(int owner, aux_ton tone) {
    return send(owner, owner_order, {order_field(connect_tone), two_bytes(tone)});
}
int send_cnx_circuit(int port, int value, DiffCnxOrder order) {
    return send(port, circuit_order, {order_field(order), four_bytes(value)});
}
int send_cnx_circuit(int port, aux_ton tone) {
    return send(port, circuit_order, {order_field(connect_tone), two_bytes(tone)});
}

// A context that the table does not list, such as add_on_context, gets the event of broadcasts.
int event(CallContext context) {
    constexpr int of_broadcasts = 6914;
    constexpr struct {
        CallContext context;
        int event;
    } own_events[] = {{radio_server_context, 7043}, {7, 7168}, {8, 7168}, {joined_conference_context, 7298}};
    for (const auto &own : own_events)
        if (own.context == context) return own.event;
    return of_broadcasts;
}

// Object and slot share one number, the object in the upper half: object 17 and slot 3 give 17 *
// 65536 + 3 = 1114115.
int send_change(int owner, int slot, int object, int change_event) {
    return sendlevt(owner, change_event, party_reference(object, slot));
}

int send_remote_object_request(int extension, int object) {
    return send(extension, object_request, {order_field(0), four_bytes(object)});
}
// With no fields, the eight bytes of data are all 0.
int send_end_remote_object_request(int extension) { return send(extension, end_of_object_request, {}); }

void conference_circuit_warning() {
    if (remote_add_on_conference_circuit() != 0)
        sendlevt(equipment_of(circuit_watcher), event_circuit_warning, 0);
}

// The option is the low byte and the digit the next one: dtmf_digit with 5 is 2 + 5 * 256 = 1282.
int send_dtmf_order(int port, JccOption option, std::uint8_t digit) {
    return sendlevt(port, event_dtmf, option | digit << 8);
}

int send_virtual_call(int node, int object, int slot, const BTYRQ_numunpack_TA1D &number) {
    return send(node, t_diff_virtual_call_msg,
                {addressed(object, virtual_call), two_bytes(slot), digits(number)});
}
// The value is widened to two bytes without a sign, so 255 arrives as ff00 and not as -1.
int send_virtual_action(int node, int object, VirtualDiffAction action, std::uint8_t value) {
    return send(node, t_diff_virtual_action_msg, {addressed(object, action), two_bytes(value)});
}
int send_virtual_cnx(int node, int object, VirtualDiffAction action, aux_ton tone) {
    return send(node, t_diff_virtual_cnx_msg, {addressed(object, action), two_bytes(tone)});
}
// The state takes one byte, unlike the value of the other ten-byte frames; the tenth byte is
// padding.
int send_virtual_bip(int node, int object, VirtualDiffAction action, BipProvidingState state) {
    return send(node, t_diff_virtual_bip_msg, {addressed(object, action), one_byte(state)});
}
int send_virtual_state(int node, int object, int slot, MemberState state, CallStatus status) {
    return send(node, t_diff_virtual_state_msg,
                {addressed(object, virtual_state), two_bytes(slot), two_bytes(state), two_bytes(status)});
}
int send_virtual_vg_info(int node, int object, VirtualDiffAction action, std::int32_t value) {
    return send(node, t_diff_virtual_vg_info_msg, {addressed(object, action), four_bytes(value)});
}

int send_yrd_order(int radio, YrdRadioChannelOrder order, std::uint8_t channel) {
    return sendlevt(radio, event_radio_order, order | channel << 16);
}
// The answer has the second byte, which an order leaves at 0, so the channel is in the third byte
// in both. Order 3, answer 6 and channel 255 give 0x00FF0603.
int send_yrd_answer(int user, YrdRadioChannelOrder order, YrdRadioChannelAnswer answer,
                    std::uint8_t channel) {
    return sendlevt(user, event_radio_answer, order | answer << 8 | channel << 16);
}
int free_user(int user) { return sendlevt(user, event_free_user, 0); }
int send_activity_to_yrd_user(const BTYRQ_abpqmcdu_TA1D &server, int user, std::uint8_t activity) {
    return send(user, radio_activity, {one_byte(activity), digits(server)});
}

int send_cnx_yrd_audio_listen(int user, int first, int second) {
    return send(user, radio_audio, {order_field(connect_hear), four_bytes(first), four_bytes(second)});
}
int send_cnx_yrd_audio_tone(int user, int value, aux_ton tone) {
    return send(user, radio_audio, {order_field(connect_tone), four_bytes(value), two_bytes(tone)});
}
int send_cnx_yrd_audio_end(int user) { return send(user, radio_audio, {order_field(connect_nothing)}); }
// The value goes in the second place, behind a -1. The tone variant below has its value in the
// first place and the tone in the second.
int send_cnx_yrd_audio_flux_talk(int user, int value) {
    return send(user, radio_stream, {order_field(connect_talk), four_bytes(-1), four_bytes(value)});
}
int send_cnx_yrd_audio_flux_hear(int user, int value) {
    return send(user, radio_stream, {order_field(connect_hear), four_bytes(-1), four_bytes(value)});
}
int send_cnx_yrd_audio_flux_tone(int user, int value, aux_ton tone) {
    return send(user, radio_stream, {order_field(connect_tone), four_bytes(value), two_bytes(tone)});
}

// The frame has the user before the server, while the parameters have the server first. Both are
// of one type, so the compiler does not notice an exchange. The value is cut to two bytes.
int send_order_to_remote_yrd_server(int node, const BTYRQ_abpqmcdu_TA1D &server,
                                    const BTYRQ_abpqmcdu_TA1D &user, YrdRadioChannelOrder order, int value) {
    return send(node, t_yrd_virtual_order_msg,
                {digits(user), digits(server), two_bytes(order), two_bytes(value)});
}
// Order and answer take one byte each where the order frame spends two on the order, so the value
// is at offset 22 in both frames.
int send_answer_to_remote_yrd_user(int node, const BTYRQ_abpqmcdu_TA1D &server,
                                   const BTYRQ_abpqmcdu_TA1D &user, YrdRadioChannelOrder order,
                                   YrdRadioChannelAnswer answer, int value) {
    return send(node, t_yrd_virtual_answer_msg,
                {digits(user), digits(server), one_byte(order), one_byte(answer), two_bytes(value)});
}
// The user's number comes in the long form and is cut to its first eight digits, so that it takes
// the same room as in the other two frames.
int send_activity_to_remote_yrd_user(int node, const BTYRQ_abpqmcdu_TA1D &server,
                                     const BTYRQ_numunpack_TA1D &user, std::uint8_t activity) {
    return send(node, t_yrd_virtual_activity_msg,
                {digits(convert_number(user)), digits(server), one_byte(activity)});
}
