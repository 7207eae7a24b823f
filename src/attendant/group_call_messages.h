// What group calls send: events to the process that handles an equipment, and frames to other nodes. Each
// sender takes the equipment or node first and answers as base/call_server.h does. Numbers are little-endian;
// a byte that carries nothing is 0.
#pragma once

#include <cstdint>

#include "base/digits.h"

using aux_ton = std::int16_t;  // a tone
constexpr aux_ton no_tone = 28;

// The feature that places a call. Those that logic tells apart have a name.
using CallContext = std::uint8_t;
constexpr CallContext add_on_context = 4, radio_server_context = 6, joined_conference_context = 9;

enum MemberState : std::uint8_t {
    member_free,
    member_selected,  // has its number, and is not called yet
    member_calling,
    member_connected,
    member_released,
    member_aside,    // only marked
    member_private,  // talks with the owner alone
    member_held,
    member_hears_tone,
    member_unavailable,  // its entry of the circuit serves something else
};

using CallStatus = std::uint8_t;  // how the call of a party ended
constexpr CallStatus status_killed = 7;

// When the last entry of a circuit gives its intrusion tone.
enum BipProvidingState : std::uint8_t { bip_none, bip_in_out, bip_conference, bip_both, bip_of_preemption };

// Says that the number of free circuits may have changed, when other nodes may take them.
void conference_circuit_warning();

// Equipment numbers behind those of the terminals, which stand for parts of the call server.
enum fixed_equipment { circuit_watcher = 656, radio_servers_owner = 688, first_virtual_extension = 694 };
int equipment_of(fixed_equipment which);

// Asked by the running exchange.

// Orders for a party, to its entry of the circuit.
enum CallAction : std::uint8_t {
    order_call,
    order_release,
    order_hold,
    order_retrieve,
    order_tone,
    order_talk_aside,
    order_wait,
    order_duplex,
    order_half_duplex,
};
int send_order(int port, CallAction action, std::int32_t value = -1);
int send_order(int port, aux_ton tone);

// How events name a party: by the broadcast and the slot in it.
constexpr std::int32_t party_reference(int object, int slot) {
    return static_cast<std::int32_t>(static_cast<std::uint32_t>(object) << 16 | (slot & 0xFFFF));
}

// Orders to connect, for the owner of a broadcast and for an entry of its circuit.
enum DiffCnxOrder : std::uint8_t {
    connect_speak = 0,
    connect_hear = 1,
    connect_talk = 2,
    connect_tone = 3,
    connect_delay_on = 4,
    connect_delay_off = 5,
    connect_conference_bip = 6,
    connect_in_out_bip = 7,
    connect_nothing = 9,
    connect_preemption_bip = 10,
};
int send_cnx_master(int owner, int entry, DiffCnxOrder order);
int send_cnx_master(int owner, aux_ton tone);
int send_cnx_circuit(int port, int value, DiffCnxOrder order);
int send_cnx_circuit(int port, aux_ton tone);

// Tells an owner that a party has changed; `event` gives the event for the party's context.
int event(CallContext context);
int send_change(int owner, int slot, int object, int change_event);

constexpr int event_call_pack = 6928;  // the time-out after which more parties are called

// To the virtual extension through which a broadcast asks another node for a circuit.
int send_remote_object_request(int extension, int object);
int send_end_remote_object_request(int extension);

enum JccOption : std::uint8_t { dtmf_on, dtmf_off, dtmf_digit };
int send_dtmf_order(int port, JccOption option, std::uint8_t digit);

// Frames between a broadcast and its copy on another node. Without X.25 they are dropped.
constexpr int frame_dropped = 4;
enum VirtualDiffAction : std::uint8_t {
    virtual_call,
    virtual_release,
    virtual_state,
    virtual_talk,
    virtual_speak,
    virtual_hear,
    virtual_tone,
    virtual_bip,
    virtual_hold,
    virtual_take_back,
    virtual_talk_aside,
    virtual_keep_waiting,
    virtual_retrieve,
    virtual_put_aside,
    virtual_guide_info,
};
int send_virtual_call(int node, int object, int slot, const BTYRQ_numunpack_TA1D &number);
int send_virtual_action(int node, int object, VirtualDiffAction action, std::uint8_t value);
int send_virtual_cnx(int node, int object, VirtualDiffAction action, aux_ton tone);
int send_virtual_bip(int node, int object, VirtualDiffAction action, BipProvidingState state);
int send_virtual_state(int node, int object, int slot, MemberState state, CallStatus status);
int send_virtual_vg_info(int node, int object, VirtualDiffAction action, std::int32_t value);

// Radio conferences.
enum YrdRadioChannelOrder : std::uint8_t {
    radio_transmit = 0,
    radio_stop = 1,
    radio_select = 2,
    radio_lock = 3,
    radio_information = 5,
};
enum YrdRadioChannelAnswer : std::uint8_t {
    radio_granted = 1,
    radio_refused = 2,
    radio_selected = 3,
    radio_acknowledged = 5,  // as information: nobody has locked the channel
    radio_locked = 6,
};
constexpr std::uint8_t no_radio_channel = 255;

int send_yrd_order(int radio, YrdRadioChannelOrder order, std::uint8_t channel);
int send_yrd_answer(int user, YrdRadioChannelOrder order, YrdRadioChannelAnswer answer, std::uint8_t channel);
int free_user(int user);
int send_activity_to_yrd_user(const BTYRQ_abpqmcdu_TA1D &server, int user, std::uint8_t activity);

// What a radio user hears. The values are the call handling's.
int send_cnx_yrd_audio_listen(int user, int first, int second);
int send_cnx_yrd_audio_tone(int user, int value, aux_ton tone);
int send_cnx_yrd_audio_end(int user);
int send_cnx_yrd_audio_flux_talk(int user, int value);
int send_cnx_yrd_audio_flux_hear(int user, int value);
int send_cnx_yrd_audio_flux_tone(int user, int value, aux_ton tone);

// Frames between a radio server and a user on another node; they carry eight digits of his number.
int send_order_to_remote_yrd_server(int node, const BTYRQ_abpqmcdu_TA1D &server,
                                    const BTYRQ_abpqmcdu_TA1D &user, YrdRadioChannelOrder order, int value);
int send_answer_to_remote_yrd_user(int node, const BTYRQ_abpqmcdu_TA1D &server,
                                   const BTYRQ_abpqmcdu_TA1D &user, YrdRadioChannelOrder order,
                                   YrdRadioChannelAnswer answer, int value);
int send_activity_to_remote_yrd_user(int node, const BTYRQ_abpqmcdu_TA1D &server,
                                     const BTYRQ_numunpack_TA1D &user, std::uint8_t activity);
