// A party of a broadcast: one slot, with its entry of the conference circuit and the state of its call.
#pragma once

#include <cstdint>

#include "attendant/group_call_messages.h"

class Broadcast;

// The answer of an operation on a group call. One that is refused changes nothing and sends nothing.
enum call_result : std::uint8_t { call_done = 0, call_refused = 1 };
constexpr call_result done_if(bool done) { return done ? call_done : call_refused; }

struct DataCall {
    std::int32_t owner = -1;  // equipment that is told of the party's changes, -1 none
    std::uint8_t priority = 0;
    CallContext context = 0;
    BTYRQ_numunpack_TA1D number;

    bool check() const { return !number.empty(); }
};

class Member {
  public:
    Member() = default;
    Member(Broadcast *broadcast, int index)
        : broadcast_(broadcast), index_(static_cast<std::int16_t>(index)) {}

    std::int32_t port = -1;  // equipment number of its entry of the circuit
    CallStatus status = 0;
    DataCall data;
    bool dtmf = false;  // may send digits in a joined conference

    int index() const { return index_; }
    MemberState state() const { return state_; }
    // Changes the state and tells the owner, here or on another node. Refused for the state that it has, for
    // a party without number, and from free to calling or released.
    call_result state(MemberState next);
    void used(bool usable) { state_ = usable ? member_free : member_unavailable; }  // tells nobody

    // Asked by the running exchange.
    bool selectable() const { return state_ == member_free; }

    call_result select(const DataCall &call);  // refused without a number, and while it is unavailable
    call_result kill();                        // released, whatever it was
    call_result clear();                       // free again

    // Each is refused in a state that does not allow it; party.cpp has their table.
    call_result call();
    call_result retrieve();
    call_result hold();
    call_result disconnect();
    call_result tone(aux_ton tone);
    call_result talk_aside();
    call_result wait();
    call_result connect_duplex();
    call_result connect_half_duplex();

    bool selectable_by_key() const { return selectable_by_key_; }
    void selectable_by_key(bool selectable);    // the owner is told of a change
    void refresh() const;                       // tells the owner of the party as it is
    void update_identity(int equipment) const;  // the circuit notes who is on the entry

  private:
    struct operation;
    call_result perform(const operation &what, std::int32_t value = -1);

    Broadcast *broadcast_ = nullptr;
    std::int16_t index_ = 0;
    MemberState state_ = member_free;
    bool selectable_by_key_ = false;
};
