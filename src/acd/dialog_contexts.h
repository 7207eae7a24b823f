// Calls that are distributed between the nodes of a network. Each relation of a pilot or group of this node
// with one of another node is a dialog; its context on either side follows the messages between the two.
#pragma once

#include <cstdint>
#include <initializer_list>

#include "base/remanent_table.h"

struct DialogContext;

// Contexts chained one behind the other, up to a limit.
struct context_list {
    explicit context_list(int capacity) : capacity(static_cast<std::int16_t>(capacity)) {}
    std::int16_t count = 0, capacity;
    DialogContext *head = nullptr, *tail = nullptr;
};

// The contexts of this node: those of its pilots for calls that come from other nodes, and those of its
// pilots and groups for calls that they send there.
struct CtxManager {
    context_list destinations{200}, sources{10000};
};
inline CtxManager *ptCtxManager;

// The contexts over which other nodes send calls to one pilot.
struct ContextPilotList : context_list {
    ContextPilotList() : context_list(10) {}
};

// The contexts whose other side is one node.
struct ContextNodeList : context_list {
    ContextNodeList() : context_list(200) {}
};
inline bounded_array<ContextNodeList *, 0, 99> ptCtxNode;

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
