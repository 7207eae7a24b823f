/*
 * Turns calls for the call server into requests, made of the sender's name, its numbers and its
 * bytes, and hands them to the receiver that is registered at the moment. Without a receiver a
 * request counts as done with 0, and addresses are left unwritten. The name comes from __func__,
 * so renaming a function here changes what receivers see, and they tell the numbers apart by
 * position alone. A few questions that need a pointer or a value back go to a method of the
 * receiver instead.
 */
#include "base/call_server.h"

#include <algorithm>
#include <initializer_list>
#include <utility>

#include "base/trace.h"

namespace {

// Not owned: a call_server_receiver enters itself here when it is made and leaves in its
// destructor.
call_server_receiver *receiver = nullptr;

int request(const char *sender, std::initializer_list<std::int64_t> numbers, std::string_view bytes = {},
            const std::vector<int> &more_numbers = {}) {
    if (receiver == nullptr) return 0;
    // The request gets its own copy of the bytes, so it does not depend on the sender's buffer.
    call_server_request whole{sender, numbers, std::string(bytes)};
    // These follow the fixed numbers without a mark between them.
    for (int number : more_numbers) whole.numbers.push_back(number);
    return receiver->receive(whole);
}

// Passes on the status of a request for an address, and gives the address if a receiver granted it.
int grant(int status, port_address *address, std::uint32_t head, std::uint32_t tail) {
    // The status alone is not enough: without a receiver it is 0 and would look like a grant.
    if (receiver != nullptr && status >= 0) *address = {{head, tail}};
    return status;
}

}  // namespace

// Receivers nest: a new one remembers the former, and the destructor puts that back. They must
// therefore go in the reverse order of their making, or the pointer would come to name one that is
// gone.
call_server_receiver::call_server_receiver() : former_(std::exchange(receiver, this)) {}
call_server_receiver::~call_server_receiver() { receiver = former_; }

bool call_server_listens() { return receiver != nullptr; }

int portCreate(int actor, port_address *port) {
    const int identifier = request(__func__, {actor});
    // The identifier is both the answer and the second word: 7 gives the address {1, 7}.
    return grant(identifier, port, 1, identifier);
}

int u_portCreate(port_address *port) {
    const int identifier = request(__func__, {});
    return grant(identifier, port, 1, identifier);
}

int u_portDelete(const port_address &port) { return request(__func__, {port.words[0], port.words[1]}); }

int grpAllocate(int kind, port_address *group, int key) {
    return grant(request(__func__, {kind, key}), group, kind, key);
}

int u_grpAllocate(int kind, port_address *group, int key) {
    return grant(request(__func__, {kind, key}), group, kind, key);
}

int ipcTarget(port_address *target, const port_address &group, int mode) {
    const auto [head, tail] = group.words;
    // The target repeats the two words of the group; mode goes into the request only.
    return grant(request(__func__, {head, tail, mode}), target, head, tail);
}

int uiSite() { return request(__func__, {}); }

int ipcSend(const ipc_message &message, std::uint32_t source, const port_address &destination) {
    if (receiver == nullptr) return 0;
    // Body and annex arrive as one run of bytes, with nothing to show where the annex begins.
    return request(__func__, {message.flags, source, destination.words[0], destination.words[1]},
                   std::string(message.body).append(message.annex));
}

void route_get_port(int route, std::uint32_t *port_head, std::uint32_t *port_tail) {
    // A refusal leaves both words as they were, just as a missing receiver does. Otherwise route
    // 12 gives 1 and 12.
    if (receiver == nullptr || request(__func__, {route}) < 0) return;
    *port_head = 1;
    *port_tail = route;
}

int tstpasm(std::string_view event_block, int count) { return request(__func__, {count}, event_block); }

int tstpasm_lowprio(std::string_view event_block, int count) {
    return request(__func__, {count}, event_block);
}

int xmon(int addressee, int event, std::string_view payload) {
    return request(__func__, {addressee, event}, payload);
}

int xmon_appli(int first, int second, int event, std::string_view payload) {
    return request(__func__, {first, second, event}, payload);
}

int sendlgevt(int equipment, int event, std::string_view long_event) {
    return request(__func__, {equipment, event}, long_event);
}

int sendlgevt_lowprio(int equipment, int event, std::string_view long_event) {
    return request(__func__, {equipment, event}, long_event);
}

// The answer goes to *status, cut to a short; it is 0 when nobody listens.
void sendboit(int mailbox, std::string_view message, short *status) {
    Trace("sendboit(%d,...)", mailbox);
    *status = static_cast<short>(request(__func__, {mailbox}, message));
}

int send_virtual(int service, int size, const void *frame, int node, int flags) {
    // A negative size would turn into a huge unsigned length, so the view is empty then. The
    // request still carries the size as it was given.
    const std::string_view bytes(static_cast<const char *>(frame), std::max(size, 0));
    return request(__func__, {service, size, node, flags}, bytes);
}

int shoot_packet(std::string_view packet) { return request(__func__, {}, packet); }

void *get_sig(int channel, int kind) {
    return receiver != nullptr ? receiver->get_sig(channel, kind) : nullptr;
}

void *get_vir(int channel) { return receiver != nullptr ? receiver->get_vir(channel) : nullptr; }

// The pointer is not passed on; a receiver learns just that the call was made.
void libmessage(void *) { request(__func__, {}); }

// Without a receiver this answers -1, where a request would answer 0.
int dcom_number(int equipment) { return receiver != nullptr ? receiver->dcom_number(equipment) : -1; }

void interro_neqt(int equipment, void **zone) {
    if (receiver == nullptr) return;
    // When the receiver finds nothing, *zone keeps the caller's value.
    if (void *found = receiver->interro_neqt(equipment)) *zone = found;
}

int InitRemCpl(std::uint16_t couplers, std::uint16_t boards) { return request(__func__, {couplers, boards}); }

int InitRemCnx(std::uint16_t first_size, std::uint16_t second_size, std::uint16_t third_size,
               std::uint16_t fourth_size) {
    return request(__func__, {first_size, second_size, third_size, fourth_size});
}

int AjustInfodescNb() { return request(__func__, {}); }

int InitUQ1Board(int crystal, int coupler) { return request(__func__, {crystal, coupler}); }

int InitVUNQBoard(int crystal, int coupler) { return request(__func__, {crystal, coupler}); }

int InitRXVBoard(int crystal, int coupler, int compressors, int daughter) {
    return request(__func__, {crystal, coupler, compressors, daughter});
}

int InitWKP_RXVEBoard(int crystal, int coupler, int compressors, int daughter) {
    return request(__func__, {crystal, coupler, compressors, daughter});
}

int InitRemRXVBoard(int crystal, int coupler, int far_crystal, int far_coupler, int compressors,
                    int daughter) {
    return request(__func__, {crystal, coupler, far_crystal, far_coupler, compressors, daughter});
}

int InitRemIPBoard(int crystal, int coupler, int far_crystal, int far_coupler, int compressors,
                   int daughter) {
    return request(__func__, {crystal, coupler, far_crystal, far_coupler, compressors, daughter});
}

int UpdateRemIPBoard(int crystal, int coupler, int compressors) {
    return request(__func__, {crystal, coupler, compressors});
}

int InitLinkBoard(int crystal, int coupler, int far_crystal, int far_coupler,
                  std::string_view used_time_slots, int setting) {
    // The setting is the last number, at position 4, because the time slots before it travel as
    // bytes.
    return request(__func__, {crystal, coupler, far_crystal, far_coupler, setting}, used_time_slots);
}

void UpdateRemRXVlink(int crystal, int coupler, int far_crystal, int far_coupler) {
    request(__func__, {crystal, coupler, far_crystal, far_coupler});
}

void atm_maj_dup(int kind, int equipment, const std::vector<int> &values) {
    // The empty braces hold the place of the bytes, which this request does not have; the values
    // begin at position 2, behind kind and equipment.
    request(__func__, {kind, equipment}, {}, values);
}

void SendCpuSec(int kind, std::string_view message) { request(__func__, {kind}, message); }

void SendSwitchIncident(int code, const std::vector<int> &values) { request(__func__, {code}, {}, values); }

void SendCnxAllocIncident(int code, const std::vector<int> &values) { request(__func__, {code}, {}, values); }

void connexion_em(int equipment, int other) { request(__func__, {equipment, other}); }

void cx_tona(int equipment, int tone) { request(__func__, {equipment, tone}); }

void MON_Start_A_Time_Out(int event, int first_value, int second_value, int duration) {
    request(__func__, {event, first_value, second_value, duration});
}

void set_icon_sfkpc(int key, std::string_view icon) { request(__func__, {key}, icon); }

int translate_segment_into_icon_sfkpc(std::string_view icon) {
    // Asks the receiver directly, whereas set_icon_sfkpc() makes a request with the icon as its
    // bytes.
    return receiver != nullptr ? receiver->translate_segment_into_icon_sfkpc(icon) : 0;
}
