// Calls that are distributed between the nodes of a network. Each relation of a pilot or group of this node
// with one of another node is a dialog; its context on either side follows the messages between the two.
//
// A source context belongs to what sends calls to a remote pilot, a destination context to a pilot that gets
// calls from another node. A loader takes a source and declares it:
//
//     DialogContext *context = ptCtxManager->MAO_GetFreeSrcCtx();
//     context->ownerIndex = pilot;
//     context->kind = pilot_closing_context;
//     context->Declare(own_number, remote_number);
#pragma once

#include <algorithm>
#include <cstdint>
#include <initializer_list>

#include "acd/processing_groups.h"
#include "base/digits.h"
#include "base/remanent_table.h"
#include "check/dimensions.h"

constexpr int destination_contexts = 200, source_contexts = 10000;  // the numbers of sources follow

enum ContextState : std::uint8_t {
    ctx_free = 0,
    ctx_ready = 1,  // connected
    ctx_connecting = 2,
    ctx_releasing = 3,  // disconnecting, to be allocated afterwards
    ctx_not_ready = 4,  // connected
    ctx_allocated = 5,
    ctx_standby = 6,  // this CPU is
    ctx_unreachable = 7,
    ctx_reachable = 8,      // the node is in service, and there is no connection yet
    ctx_disconnecting = 9,  // to connect again afterwards
    ctx_disconnected = 10,  // the other side has been told
    ctx_getting_not_ready = 11,
    ctx_getting_ready = 12,
    ctx_listening = 13,  // a destination that waits for a connection request
    ctx_refusing = 14,   // a destination whose pilot does not take this kind of dialog
    ctx_deleting = 15,   // disconnecting, to be free afterwards
    ctx_interrupted = 16,
    ctx_awaiting_echo = 17,
};

// Whose context it is.
enum context_kind : std::uint8_t {
    unowned_context = 0,
    pilot_forwarding_context = 2,
    pilot_closing_context = 3,
    queue_overflow_context = 4,  // of a resource group
    ring_overflow_context = 5,   // of a group of agents
    rerouting_context = 6,
    remote_group_context = 7,
    room_ring_context = 8,  // the second of a waiting room
    pilot_emergency_context = 9,
};

// Why management ends a dialog, named by the state that follows.
enum MAORequestType : std::uint8_t {
    mao_release = 2,
    mao_delete = 3,
    mao_disconnect = 4,
    mao_interrupt = 10
};

constexpr std::uint8_t unknown_pilot_state = 9;

struct call_number {
    std::int16_t reference = -1;  // -1: the place is free
    std::uint8_t first = 0, second = 0;
};
constexpr int call_numbers_per_dialog = 30;

class InfoBuffer;  // a message between the two sides, in network/dialog_message.h

// How a context answers requests and events stands in network/dialog_states.cpp.
class DialogContext {
  public:
    std::int16_t id = 0;
    std::int16_t ownerIndex = -1;  // pilot, resource group or processing group
    std::uint8_t kind = unowned_context;
    std::uint8_t searchType = search_none;          // of a remote processing group
    std::uint8_t pilotState = unknown_pilot_state;  // as the other side reported it last
    BTYRQ_abpqmcdu_TA1D callingNumber;              // of the owner
    BTYRQ_abpqmcdu_TA1D calledNumber;               // of the remote pilot; empty when there is none
    std::int16_t node = -1;                         // of the other side
    std::int16_t callRef = -1, remoteRef = -1;

    // A request is repeated until it is acknowledged.
    static constexpr std::int16_t close_retry = 3, spaced_out_retry = 60, most_retries = 20;
    bool spacedOutRetry = false;
    std::int16_t retryTimer = close_retry;     // ticks until the next retry
    std::int16_t retryCounter = most_retries;  // retries left; negative: nothing is awaited

    // Of a destination.
    bounded_array<call_number, 0, call_numbers_per_dialog - 1> callNumbers{};
    std::int16_t callNumberCount = -1;

    bool isSourceContext() const { return id >= destination_contexts; }
    bool isDestinationContext() const { return !isSourceContext(); }
    ContextState getState() const { return state_; }
    void setState(ContextState state);
    void SetAllocated() { setState(ctx_allocated); }
    int getNode() const;  // that the called number leads to

    // Begins a dialog and enters it in the list of its node. Of a source, a called number that is no remote
    // pilot counts as none. A destination has its owner, kind and node before.
    void Declare(const BTYRQ_abpqmcdu_TA1D &calling, const BTYRQ_abpqmcdu_TA1D &called);
    // The same without that test, and in no node's list.
    void initialize(const BTYRQ_abpqmcdu_TA1D &calling, const BTYRQ_abpqmcdu_TA1D &called);

    // Asked by the running exchange.
    void SetFree() { setState(ctx_free); }
    std::uint8_t getPilotState() const { return pilotState; }
    const BTYRQ_abpqmcdu_TA1D &getCallingNumber() const { return callingNumber; }
    const BTYRQ_abpqmcdu_TA1D &getCalledNumber() const { return calledNumber; }
    bool OriginatorIs(const BTYRQ_abpqmcdu_TA1D &number) const;

    // Ends it: the context leaves the lists of its node and pilot, and is allocated or listening.
    void Release();

    // Requests. True when the state allows it; the caller then sends the message. `acknowledged` says that
    // the other side will answer.
    bool sendCnxReq(bool acknowledged);
    bool sendNotReadyReq(bool acknowledged);
    bool sendReadyReq(bool acknowledged);
    bool sendDcxInd();
    bool sendDcxReq(bool acknowledged);
    // A rerouting context without a call, whose node is none or in state 1, changes its state and sends
    // nothing.
    bool sendDcxReq(MAORequestType request, bool acknowledged);

    // Events.
    void ACD_CtxReceive(const InfoBuffer &buffer);
    void updateCallNumber(const InfoBuffer &buffer);  // nothing for a count that cannot be
    void remoteNodeDown();
    void remoteNodeInService();
    void Active(int role);  // this CPU has taken that role

    bool inWaitForAckState() const;
    bool inWaitForAConnectionRequest() const;
    void setCounterToMaxValue() { retryCounter = most_retries; }
    void setSpacedOutRetry() { spacedOutRetry = true; }
    void setCloseRetry() { spacedOutRetry = false; }
    bool timerStillGreaterThanZeroAfterDecrement() { return --retryTimer > 0; }
    bool weCanRetry();  // counts a retry, and starts the timer when one is left

  private:
    enum class cause : std::uint8_t;
    bool follow(cause what, bool acknowledged = true);
    void leave_node_list();

    ContextState state_ = ctx_free;
    std::int16_t listed_node_ = -1;  // in whose list it is
};

// Contexts in the order of their arrival. The list does not own them.
template <int limit>
class context_list {
  public:
    static constexpr int capacity = limit;

    bool add(DialogContext *context) {  // false for null, and when the list is full
        if (context == nullptr || count_ == limit) return false;
        contexts_[count_++] = context;
        return true;
    }
    bool remove(int id) {
        const int place = place_of(id);
        if (place == count_) return false;
        std::copy(contexts_ + place + 1, contexts_ + count_, contexts_ + place);
        --count_;
        return true;
    }

    // Null when there is none.
    DialogContext *get(int id) const { return at(place_of(id)); }
    DialogContext *getFirst() const { return at(0); }
    DialogContext *getNext(const DialogContext *context) const { return at(place_of(context->id) + 1); }

    int count() const { return count_; }
    DialogContext *const *begin() const { return contexts_; }
    DialogContext *const *end() const { return contexts_ + count_; }

  private:
    int place_of(int id) const {
        const auto has_id = [id](const DialogContext *context) { return context->id == id; };
        return static_cast<int>(std::find_if(begin(), end(), has_id) - begin());
    }
    DialogContext *at(int place) const { return place < count_ ? contexts_[place] : nullptr; }

    int count_ = 0;
    DialogContext *contexts_[limit] = {};
};
using ContextPilotList = context_list<10>;  // the destinations that serve a pilot
using ContextNodeList = context_list<200>;  // the contexts whose other side is one node
inline bounded_array<ContextNodeList *, 0, last_node> ptCtxNode;

// Owns the contexts of this node. One that is no longer used stays, free, and is handed out again. All
// answers are null when there is no such context, no number left or no memory.
class CtxManager {
  public:
    DialogContext *GetFreeSrcCtx();      // the first free one, which is then allocated
    DialogContext *AllocateNewSrcCtx();  // a new one, free
    DialogContext *MAO_GetFreeSrcCtx();  // a free one or else a new one, allocated
    bool CanAllocateSrcCtx() const { return sources_ < source_contexts; }

    // The same for destinations, which stay free.
    DialogContext *AllocateNewDesCtx();
    bool CanAllocateDesCtx() const { return destinations_ < destination_contexts; }

    // Asked by the running exchange.
    DialogContext *GetCtx(int id) const { return record_at(contexts_, id); }

    // As for sources; but a destination stays free.
    DialogContext *GetFreeDesCtx() const;
    DialogContext *MAO_GetFreeDesCtx();

    void DetachContext(const DialogContext *context);  // its number may be given again; nothing for null
    void destroy(DialogContext *context);              // detaches, releases and deletes it

  private:
    friend class DialogContext;
    DialogContext *allocate(int first_id, int *count);

    bounded_array<DialogContext *, 0, destination_contexts + source_contexts - 1> contexts_{};
    int destinations_ = 0, sources_ = 0;
    int source_ids_ = 0;    // so many numbers of sources have been given out
    int used_sources_ = 0;  // so many from the first on are known not to be free
};
inline CtxManager *ptCtxManager;

// The node of a number of another node, abbreviated numbers followed; -1 for any other number, and for a node
// that there cannot be.
int ACD_GetNode(const BTYRQ_abpqmcdu_TA1D &number);

// How urgent a message between nodes is beside others that wait for the same dialog.
struct message_level {
    std::int16_t message, level;
};
struct MessageCtx {
    std::int16_t level;
    std::initializer_list<message_level> others;
};
extern const bounded_array<MessageCtx, 0, 32> levelOfMessages;  // by message type

// Step: makes ptCtxManager and the empty lists of ptCtxNode. Ends the program when there is no memory for the
// manager.
void ini_context_dialog();
