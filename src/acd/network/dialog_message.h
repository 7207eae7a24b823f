// The messages between the call distributions of two nodes. Other programs read their bytes:
//
//     0  type (1)               28  reference (4)         47  search type (1)
//     4  target equipment (4)   32  reference (2)         48  values (4, 2, 2)
//     8  reference (2)          34  resource group (2)    56  remote reference (2)
//    10  receiver's context (2) 36  counter (2)           58  count of call numbers (2)
//    12  calling number (8)     40  reference (4)         60  30 call numbers (4 each)
//    20  called number (8)      44  pilot state, 2 flags  180 the tail, by the type
//
// The getters give what a message holds, untested: who uses a number as an index tests it first.
#pragma once

#include <cstdint>
#include <string_view>

#include "acd/dialog_contexts.h"
#include "base/fixed_file.h"

// Types run from 1 to 33. Those that change a context have a name here.
enum MessageType : std::uint8_t {
    no_dialog_message = 0,
    connection_ack = 2,
    disconnection_ack = 4,
    call_to_destination = 5,
    call_to_source = 8,
    call_to_either_side = 11,
    not_ready_ack = 21,
    ready_ack = 23,
    pilot_state_report = 24,
    pilot_state_ack = 25,
    awaited_echo = 28,
    remote_reference_report = 29,
    message_with_list = 30,  // has the long tail
    last_dialog_message = 33,
};

class InfoBuffer {
  public:
    // Where the fields stand.
    enum offset : std::size_t {
        type_at = 0,
        target_at = 4,
        context_at = 10,
        rg_at = 34,
        pilot_state_at = 44,
        search_type_at = 47,
        remote_reference_at = 56,
        call_number_count_at = 58,
        call_numbers_at = 60,
        tail_at = 180,
    };
    static constexpr std::size_t common_size = 300, size_with_list = 588;

    // Asked by the running exchange.
    InfoBuffer() = default;
    // A received message. What it lacks has the initial values, what goes beyond the longest is dropped.
    explicit InfoBuffer(std::string_view received);

    int type() const { return record.get<std::uint8_t>(type_at); }
    int target() const { return record.get<std::int32_t>(target_at); }
    int context() const { return record.get<std::int16_t>(context_at); }
    int rg() const { return record.get<std::int16_t>(rg_at); }
    std::uint8_t pilot_state() const { return record.get<std::uint8_t>(pilot_state_at); }
    std::int16_t remote_reference() const { return record.get<std::int16_t>(remote_reference_at); }
    std::int16_t call_number_count() const { return record.get<std::int16_t>(call_number_count_at); }
    call_number call_number_at(int place) const;  // from 0
    bool asks_for_waiting_room() const;

    std::string_view bytes() const;  // as many as its type has

    fixed_record record{size_with_list};
};

// Asked by the running exchange.

// Gives the fields their initial values and leaves the reserved bytes as they are. `type` only chooses the
// tail: the message has no type afterwards.
void ACD_InitDataBuffer(InfoBuffer *buffer, int type = no_dialog_message);

// The equipment that must handle a received message; -1 for a type that does not exist.
int ACD_Aiguillage(const InfoBuffer &buffer);
// The virtual group of the pilot whose context the message names: its queue, or its waiting room when it has
// no queue or the message asks for that. The distributor when there is neither.
int ACD_GetNeqtFromDstCtx(const InfoBuffer &buffer);
// The queue or waiting room that the message names, else the distributor.
int ACD_GetNeqtFromSrcCtx(const InfoBuffer &buffer);
