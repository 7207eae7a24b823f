// How a DialogContext goes from state to state.
#include <initializer_list>

#include "acd/distribution/openings.h"
#include "acd/network/dialog_message.h"
#include "base/byte.h"
#include "base/is_one_of.h"
#include "check/node_states.h"
#include "check/system_variables.h"

// What can move a context: first the requests of this node, then those of management (mao), then
// the answers of the other node. follow looks each up in its table.
enum class DialogContext::cause : std::uint8_t {
    connect,
    get_not_ready,
    get_ready,
    tell_disconnection,
    disconnect,
    mao_delete,
    mao_release,
    mao_disconnect,
    mao_interrupt,
    mao_other,
    connection_acknowledged,
    disconnection_acknowledged,
    not_ready_acknowledged,
    ready_acknowledged,
    echo_received,
};

namespace {

// A set of states kept as bits, so that the table of transitions can be built at compile time. It
// holds only states below 32.
struct state_set {
    constexpr state_set(std::initializer_list<ContextState> states) {
        for (const ContextState state : states) bits |= 1U << state;
    }
    // The comparison comes first because a larger state has no bit in the word.
    constexpr bool has(ContextState state) const { return state < 32 && has_bit(bits, state); }
    std::uint32_t bits = 0;
};

enum side { source, destination };
// Stands in the table for a target; it is not a state. The cause is then accepted and the context
// stays where it is.
constexpr auto unchanged = static_cast<ContextState>(255);

constexpr state_set connected = {ctx_ready, ctx_not_ready, ctx_getting_not_ready, ctx_getting_ready};
// In which management may end a dialog.
constexpr state_set busy_source = {
    ctx_ready,        ctx_connecting,        ctx_releasing,     ctx_not_ready, ctx_disconnecting,
    ctx_disconnected, ctx_getting_not_ready, ctx_getting_ready, ctx_deleting,  ctx_interrupted};
// A destination that is connecting or not ready is missing here, so a request from management is
// turned down for it.
constexpr state_set busy_destination = {ctx_ready, ctx_releasing, ctx_disconnecting, ctx_deleting};

}  // namespace

// Takes the transition for a cause from the present state. False when there is none.
bool DialogContext::follow(cause what, bool acknowledged) {
    // A row has two targets: `to` when the other node will acknowledge, `unacknowledged` when no
    // answer is expected. A row that names one target uses it for both, which is why the causes
    // that are followed without a second argument do not depend on its default.
    struct transition {
        cause what;
        side of;
        state_set from;
        ContextState to, unacknowledged = to;
    };
    // clang-format off
    static constexpr transition transitions[] = {
        {cause::connect,        source,      {ctx_connecting, ctx_reachable, ctx_interrupted}, ctx_connecting, ctx_ready},
        {cause::connect,        destination, {ctx_connecting, ctx_listening},                  ctx_connecting, ctx_ready},
        {cause::get_not_ready,  source,      {ctx_ready, ctx_getting_not_ready, ctx_getting_ready},
                                                               ctx_getting_not_ready, ctx_not_ready},
        {cause::get_ready,      source,      connected,        ctx_getting_ready,     ctx_ready},

        {cause::tell_disconnection, source,      connected,       ctx_disconnected},
        {cause::tell_disconnection, destination, {ctx_listening}, unchanged},
        {cause::tell_disconnection, destination, {ctx_free, ctx_ready, ctx_connecting, ctx_not_ready, ctx_refusing},
                                                                  ctx_free},
        {cause::disconnect,     destination, {ctx_ready, ctx_connecting, ctx_not_ready, ctx_deleting},
                                                               ctx_deleting,      ctx_listening},

        {cause::mao_delete,     source,      busy_source,      ctx_deleting,      ctx_free},
        {cause::mao_delete,     destination, busy_destination, ctx_deleting,      ctx_free},
        {cause::mao_release,    source,      busy_source,      ctx_releasing,     ctx_allocated},
        {cause::mao_release,    destination, busy_destination, ctx_releasing,     ctx_allocated},
        {cause::mao_disconnect, source,      busy_source,      ctx_disconnecting},
        {cause::mao_disconnect, destination, busy_destination, ctx_disconnecting, ctx_listening},
        {cause::mao_interrupt,  source,      busy_source,      ctx_interrupted},
        {cause::mao_interrupt,  destination, busy_destination, ctx_disconnecting, ctx_listening},
        {cause::mao_other,      source,      busy_source,      unchanged},
        {cause::mao_other,      destination, busy_destination, unchanged},

        {cause::connection_acknowledged,    source,      {ctx_connecting},        ctx_ready},
        {cause::connection_acknowledged,    destination, {ctx_connecting},        ctx_ready},
        {cause::disconnection_acknowledged, source,      {ctx_connecting},        ctx_disconnected},
        {cause::disconnection_acknowledged, source,      {ctx_releasing},         ctx_allocated},
        {cause::disconnection_acknowledged, source,      {ctx_disconnecting},     ctx_reachable},
        {cause::disconnection_acknowledged, source,      {ctx_deleting},          ctx_free},
        {cause::disconnection_acknowledged, source,      {ctx_interrupted},       unchanged},
        {cause::disconnection_acknowledged, destination, busy_destination,        ctx_listening},
        {cause::disconnection_acknowledged, destination, {ctx_refusing},          ctx_listening},
        {cause::not_ready_acknowledged,     source,      {ctx_getting_not_ready}, ctx_not_ready},
        {cause::ready_acknowledged,         source,      {ctx_getting_ready},     ctx_ready},
        {cause::echo_received,              source,      {ctx_awaiting_echo},     unchanged},
        {cause::echo_received,              destination, {ctx_awaiting_echo},     unchanged},
    };
    // clang-format on
    const side own = isSourceContext() ? source : destination;
    // No two rows for the same cause and side share a state, so at most one fits and their order
    // has no meaning.
    for (const transition &row : transitions) {
        if (row.what != what || row.of != own || !row.from.has(state_)) continue;
        // A ready source asked to pause goes to ctx_getting_not_ready when an answer will come,
        // and straight to ctx_not_ready when none will. Where the target is `unchanged` the result
        // is still true.
        if (row.to != unchanged) setState(acknowledged ? row.to : row.unacknowledged);
        return true;
    }
    return false;
}

// True tells the caller that the request fits the present state. With acknowledgement the context
// waits in ctx_connecting until connection_ack makes it ready; without, it is ready at once.
bool DialogContext::sendCnxReq(bool acknowledged) { return follow(cause::connect, acknowledged); }
// Pausing and resuming exist for a source only; the table has no row for a destination, so the
// answer there is false.
bool DialogContext::sendNotReadyReq(bool acknowledged) { return follow(cause::get_not_ready, acknowledged); }
bool DialogContext::sendReadyReq(bool acknowledged) { return follow(cause::get_ready, acknowledged); }
bool DialogContext::sendDcxInd() { return follow(cause::tell_disconnection); }
// This form is for a destination alone, and false for a source. With acknowledgement it goes to
// ctx_deleting, without it back to ctx_listening.
bool DialogContext::sendDcxReq(bool acknowledged) { return follow(cause::disconnect, acknowledged); }

// The form for management. False means that there is nothing to send, either because the state
// does not allow the request or because the change was made silently.
bool DialogContext::sendDcxReq(MAORequestType request, bool acknowledged) {
    cause what = cause::mao_other;
    if (request == mao_delete) what = cause::mao_delete;
    if (request == mao_release) what = cause::mao_release;
    if (request == mao_disconnect) what = cause::mao_disconnect;
    if (request == mao_interrupt) what = cause::mao_interrupt;
    // A rerouting source without a call has no dialog to end, so no message is needed when its
    // node is unknown or in service. Whether the node is known is asked before its state is read.
    const bool silent = isSourceContext() && kind == rerouting_context && callRef == -1 &&
                        (!state_node.contains(node) || state_node[node] == node_in_service);
    // No answer will follow a silent change, so it takes the unacknowledged target: on mao_release
    // a ready source goes to ctx_allocated, not to ctx_releasing, where it would wait.
    if (!follow(what, acknowledged && !silent)) return false;
    if (silent) retryCounter = -1;
    return !silent;
}

// Applies a received message to the context. Only an answer that fits the present state stops the
// retries; one that comes in another state changes neither state nor counter.
void DialogContext::ACD_CtxReceive(const InfoBuffer &buffer) {
    // The other node has been heard, so the next retry comes after the short delay again.
    spacedOutRetry = false;
    bool acknowledges = false;
    switch (buffer.type()) {
        case connection_ack:
            acknowledges = follow(cause::connection_acknowledged);
            break;
        case disconnection_ack:
            acknowledges = follow(cause::disconnection_acknowledged);
            // An interrupted source keeps its state when the disconnection is acknowledged, but
            // its call is over and the reference must go.
            if (acknowledges && state_ == ctx_interrupted) callRef = -1;
            break;
        case not_ready_ack:
            acknowledges = follow(cause::not_ready_acknowledged);
            break;
        case ready_ack:
            acknowledges = follow(cause::ready_acknowledged);
            break;
        case awaited_echo:
            acknowledges = follow(cause::echo_received);
            break;
        case pilot_state_ack:
            // Contexts of these two kinds go on waiting after such an answer; for the others it
            // ends the wait. No state changes.
            acknowledges = kind != rerouting_context && kind != remote_group_context;
            break;
        case pilot_state_report:
            pilotState = buffer.pilot_state();
            break;
        case remote_reference_report:
            remoteRef = buffer.remote_reference();
            // This report carries call numbers as well, so it goes on into the update below.
            [[fallthrough]];
        case call_to_destination:
        case call_to_either_side:
            updateCallNumber(buffer);
            break;
        default:
            // These types are plain answers: they end the wait but move no state.
            acknowledges = is_one_of(buffer.type(), {6, 7, 13, 15, 17, 19});
    }
    // -1 means that no answer is awaited; inWaitForAckState tests for it.
    if (acknowledges) retryCounter = -1;
}

// Takes over the call numbers of a message, for a destination only.
void DialogContext::updateCallNumber(const InfoBuffer &buffer) {
    const std::int16_t count = buffer.call_number_count();
    // A count outside -1 to 30 rejects the numbers as a whole and the old ones stay. With -1, the
    // initial value of a message, the places are still copied.
    if (isSourceContext() || count < -1 || count > call_numbers_per_dialog) return;
    for (int place = 0; place < call_numbers_per_dialog; ++place)
        callNumbers[place] = buffer.call_number_at(place);
    callNumberCount = count;
}

// A destination has no use without its node and is given back from nearly all states. A source was
// declared here and outlasts the failure: it becomes unreachable and waits for the node, unless it
// was already being removed.
void DialogContext::remoteNodeDown() {
    constexpr state_set lost_destination = {ctx_free,      ctx_ready,         ctx_connecting, ctx_releasing,
                                            ctx_not_ready, ctx_disconnecting, ctx_listening,  ctx_refusing,
                                            ctx_deleting,  ctx_interrupted};
    constexpr state_set lost_source = {ctx_free, ctx_deleting};
    // In these states a source has no dialog that could be lost, so nothing changes.
    constexpr state_set idle = {ctx_allocated, ctx_standby, ctx_listening, ctx_refusing};
    if ((isSourceContext() ? lost_source : lost_destination).has(state_)) {
        Release();
        SetFree();
    } else if (isSourceContext() && state_ == ctx_releasing) {
        // The release had been asked for and no answer can come now, so it is completed here; the
        // context stays allocated.
        Release();
    } else if (isSourceContext() && !idle.has(state_)) {
        spacedOutRetry = false;
        // References from before the failure would name a call that the other node no longer
        // serves.
        callRef = remoteRef = -1;
        setState(ctx_unreachable);
    }
}

// Makes a source ready for sendCnxReq, which does not accept ctx_unreachable or ctx_standby. Other
// states stay, so a repeated notice does no harm to a running dialog.
void DialogContext::remoteNodeInService() {
    if (isSourceContext() && (state_ == ctx_standby || state_ == ctx_unreachable)) setState(ctx_reachable);
}

// Gives a declared context the state that fits the role of this processor. Free and allocated
// contexts are not declared and stay as they are; a role other than the three named changes
// nothing.
void DialogContext::Active(int role) {
    if (state_ == ctx_free || state_ == ctx_allocated) return;
    if (role == role_standby) return setState(ctx_standby);
    if (role != role_unknown && role != role_main) return;
    // Without a called number and a node there is nobody to connect to, so the context is ready at
    // once. Otherwise it starts as unreachable until remoteNodeInService is called.
    setState(calledNumber.empty() && node == -1 ? ctx_ready : ctx_unreachable);
    ACD_CtrlARSPfxPresence(ownerIndex);
}

// A state alone does not tell: ctx_ready counts here, since messages are also answered during a
// dialog. Only a counter of 0 or more shows that an answer is due.
bool DialogContext::inWaitForAckState() const {
    constexpr state_set on_both_sides = {ctx_ready, ctx_connecting, ctx_releasing, ctx_disconnecting,
                                         ctx_deleting};
    constexpr state_set of_source = {ctx_getting_not_ready, ctx_getting_ready, ctx_interrupted,
                                     ctx_awaiting_echo};
    return retryCounter >= 0 && (on_both_sides.has(state_) || (isSourceContext() && of_source.has(state_)));
}

// ctx_connecting counts on both sides, as a request may have to be repeated.
bool DialogContext::inWaitForAConnectionRequest() const {
    return state_ == ctx_connecting || state_ == (isSourceContext() ? ctx_reachable : ctx_listening);
}

// A counter of n allows n - 1 retries: from 2 the first call leaves 1 and sets the timer, the
// second leaves 0, returns false and does not touch the timer.
bool DialogContext::weCanRetry() {
    if (--retryCounter <= 0) return false;
    retryTimer = spacedOutRetry ? spaced_out_retry : close_retry;
    return true;
}
