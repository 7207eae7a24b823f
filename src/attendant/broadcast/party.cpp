/*
 * Takes one party of a broadcast through its states. An operation names the states that accept it,
 * the state that follows and the order; perform checks it, lets state make the change and then
 * sends the order to the port or, when the circuit is on another node, mostly a frame there.
 * Changes of state pass through state, which sounds the bip and tells the owner, and also the
 * other node where this object is the copy.
 */
#include "attendant/broadcast/party.h"

#include <initializer_list>
#include <optional>

#include "attendant/broadcast/broadcast.h"
#include "base/byte.h"
#include "base/is_one_of.h"

namespace {

constexpr unsigned states(std::initializer_list<MemberState> list) {
    unsigned set = 0;
    for (const MemberState state : list) set |= 1U << state;
    return set;
}

// A free party must be selected before it may be calling or released.
bool transition_allowed(MemberState from, MemberState to) {
    return from != member_free || (to != member_calling && to != member_released);
}

// Only connecting from outside the conference counts as joining, so a party that comes back from
// hold sounds no bip; nor does a held party that is released.
bool joins_or_leaves(MemberState from, MemberState to) {
    if (to == member_connected) return is_one_of(from, {member_free, member_calling, member_released});
    return from == member_connected && to == member_released;
}

// The states that an owner on another node is told of.
bool state_ok(MemberState state) { return state >= member_connected && state <= member_held; }

}  // namespace

struct Member::operation {
    unsigned accepted;                // states
    std::optional<MemberState> next;  // none: it stays
    CallAction order;

    // What is sent when the circuit is on another node.
    enum { same_order, frame, nothing } elsewhere = same_order;
    VirtualDiffAction action = {};  // of the frame
};

call_result Member::perform(const operation &what, std::int32_t value) {
    if (!has_bit(what.accepted, state_)) return call_refused;
    // The state changes first, so a refusal here stops the order too, and bip and notices go out
    // before it.
    if (what.next && state(*what.next) == call_refused) return call_refused;

    const RemoteContext &remote = broadcast_->remote_context();
    if (!remote.is_virtual || what.elsewhere == operation::same_order) {
        if (what.order == order_tone)
            send_order(port, static_cast<aux_ton>(value));
        else
            send_order(port, what.order, value);
    } else if (what.elsewhere == operation::frame) {
        if (what.action == virtual_call)
            send_virtual_call(remote.node, remote.object, index_, data.number);
        else
            send_virtual_action(remote.node, remote.object, what.action, byte(index_));
    }
    return call_done;
}

// The operations: states that accept it, state that follows, order, what another node is sent.

call_result Member::call() {
    return perform({states({member_selected}), member_calling, order_call, operation::frame, virtual_call},
                   party_reference(broadcast_->object(), index_));
}
call_result Member::retrieve() {
    if (state_ == member_aside) return state(member_connected);  // it has never left the conference
    return perform({states({member_private, member_held, member_hears_tone}), member_connected,
                    order_retrieve, operation::frame, virtual_retrieve});
}
call_result Member::hold() {
    return perform({states({member_connected}), member_held, order_hold, operation::nothing});
}
call_result Member::disconnect() {
    return perform({states({member_calling, member_connected, member_aside, member_private, member_held,
                            member_hears_tone}),
                    member_released, order_release, operation::frame, virtual_release});
}
call_result Member::tone(aux_ton tone) {
    return perform({states({member_connected}), member_hears_tone, order_tone}, tone);
}
call_result Member::talk_aside() {
    return perform({states({member_private}), {}, order_talk_aside}, data.owner);
}
call_result Member::wait() { return perform({states({member_private}), {}, order_wait}); }
call_result Member::connect_duplex() { return perform({states({member_connected}), {}, order_duplex}); }
call_result Member::connect_half_duplex() {
    return perform({states({member_connected}), {}, order_half_duplex});
}

// The same state again is refused, so a repeated answer sounds no second bip. The bip is asked for
// while state_ still holds the old state.
call_result Member::state(MemberState next) {
    if (next == state_ || !data.check() || !transition_allowed(state_, next)) return call_refused;
    if (joins_or_leaves(state_, next)) broadcast_->in_out_bip_connection();
    state_ = next;
    if (data.owner == -1) return call_done;
    refresh();
    // The test on next goes by the order of MemberState: connected to held are sent, selected and
    // calling are not.
    const RemoteContext &remote = broadcast_->remote_context();
    if (remote.serves_other_node() && state_ok(next))
        send_virtual_state(remote.node, remote.object, index_, next, status);
    return call_done;
}

call_result Member::select(const DataCall &call) {
    if (!call.check() || state_ == member_unavailable) return call_refused;
    // Stored first, because state refuses a party whose data do not check. The answer of state is
    // dropped: a party already selected takes the new data, and that counts as done.
    data = call;
    state(member_selected);
    return call_done;
}

// A party that was selected but not called is refused by disconnect; the second step then releases
// it without an order. After a successful disconnect that step changes nothing.
call_result Member::kill() {
    disconnect();
    state(member_released);
    status = status_killed;
    return call_done;
}

// The disconnect comes first: it refuses a free party, so the release order would otherwise be
// lost.
call_result Member::clear() {
    disconnect();
    state(member_free);
    status = 0;
    return call_done;
}

void Member::selectable_by_key(bool selectable) {
    if (selectable == selectable_by_key_) return;
    selectable_by_key_ = selectable;
    refresh();
}

void Member::refresh() const {
    if (data.owner != -1) send_change(data.owner, index_, broadcast_->object(), event(data.context));
}

void Member::update_identity(int equipment) const { broadcast_->update_member_identity(index_, equipment); }
