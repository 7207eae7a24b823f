// The life of one dialog comes first, then the manager that numbers the contexts and hands them out, then the
// urgency of the messages.
#include "acd/dialog_contexts.h"

#include <cstdlib>
#include <string>

#include "acd/numbers.h"
#include "acd/pilots.h"
#include "base/incidents.h"
#include "base/trace.h"
#include "check/node_states.h"
#include "check/system_variables.h"
#include "translator/abbreviated_resolution.h"
#include "translator/number_classes.h"

namespace {

// The role of this CPU counts before the node: on standby the state is ctx_standby even for a node
// out of service. Node -1 means that the called number leads to no node, so there is nothing to
// reach and the context is ready at once.
ContextState first_state_of_source(int node) {
    if (role_cpu == role_standby) return ctx_standby;
    if (role_cpu != role_main) return ctx_unreachable;
    if (node == -1) return ctx_ready;
    return is_node_in_service(node) ? ctx_reachable : ctx_unreachable;
}

// A context for a remote group is refused by a virtual pilot, any other kind by an ordinary one. A
// pilot without a group matches neither role and therefore listens.
ContextState first_state_of_destination(int pilot, int kind) {
    const pilot_role role = ACD_PiloGroup(pilot) ? ACD_GetPilotRole(pilot) : pilot_without_group;
    const pilot_role refusing = kind == remote_group_context ? virtual_pilot : ordinary_pilot;
    return role == refusing ? ctx_refusing : ctx_listening;
}

}  // namespace

// Gives -1 for an empty number, for one that does not lead into the network, and for a node
// outside ptCtxNode, so a result other than -1 can index that table.
int ACD_GetNode(const BTYRQ_abpqmcdu_TA1D &number) {
    if (number.empty()) return -1;
    std::string final;
    const c_Tsl_Tsl_Status status = DepackNumAbr(conv_mcdu_en_char(number).c_str(), final);
    return number_Network(status) && ptCtxNode.contains(status.info) ? status.info : -1;
}

void DialogContext::setState(ContextState state) {
    state_ = state;
    // GetFreeSrcCtx() does not look below used_sources_, so a source freed there has to pull the
    // mark back. With the mark at 5, freeing the source at place 2 sets it to 2; otherwise that
    // context would not be found again.
    if (state == ctx_free && isSourceContext() && ptCtxManager != nullptr)
        ptCtxManager->used_sources_ = std::min(ptCtxManager->used_sources_, id - destination_contexts);
}

int DialogContext::getNode() const { return ACD_GetNode(calledNumber); }

bool DialogContext::OriginatorIs(const BTYRQ_abpqmcdu_TA1D &number) const {
    Trace("OriginatorIs : appelant=%s\n", conv_mcdu_en_char(callingNumber).c_str());
    Trace("OriginatorIs : compare=%s\n", conv_mcdu_en_char(number).c_str());
    return callingNumber == number;
}

// Goes by listed_node_, the node whose list took the context, because `node` may have changed
// since. At -1 no list is found and nothing is removed.
void DialogContext::leave_node_list() {
    if (ContextNodeList *list = record_at(ptCtxNode, listed_node_)) list->remove(id);
    listed_node_ = -1;
}

// Leaves the context in no node list; Declare() is what enters it. The numbers are set before the
// state, because a source derives its node from calledNumber. A destination keeps the node it had,
// and its ownerIndex and kind must already be set.
void DialogContext::initialize(const BTYRQ_abpqmcdu_TA1D &calling, const BTYRQ_abpqmcdu_TA1D &called) {
    leave_node_list();
    callingNumber = calling;
    calledNumber = called;
    retryTimer = close_retry;
    retryCounter = -1;
    pilotState = unknown_pilot_state;
    callRef = remoteRef = -1;
    if (isSourceContext()) {
        node = static_cast<std::int16_t>(getNode());
        setState(first_state_of_source(node));
    } else {
        callNumbers = {};
        setState(first_state_of_destination(ownerIndex, kind));
    }
}

void DialogContext::Declare(const BTYRQ_abpqmcdu_TA1D &calling, const BTYRQ_abpqmcdu_TA1D &called) {
    // A source whose called number is no network prefix of a pilot gets an empty one. Its node
    // then becomes -1, so it joins no list, and on the main CPU it starts as ctx_ready.
    const bool no_pilot = isSourceContext() && !ACD_IsAPilotNetworkPfx(called);
    initialize(calling, no_pilot ? BTYRQ_abpqmcdu_TA1D{} : called);
    ContextNodeList *list = record_at(ptCtxNode, node);
    // listed_node_ is set after a successful add, so that leave_node_list() does not remove an id
    // that was refused.
    if (list != nullptr && list->add(this)) listed_node_ = node;
}

// Ends the dialog without offering the context for reuse: a source stays allocated and a
// destination goes back to listening, while the searches for free contexts accept ctx_free alone.
void DialogContext::Release() {
    if (isDestinationContext() && ACD_PiloGroup(ownerIndex)) pilot_record(ownerIndex).destinations.remove(id);
    leave_node_list();
    callingNumber = calledNumber = {};
    node = callRef = -1;
    spacedOutRetry = false;
    setState(isSourceContext() ? ctx_allocated : ctx_listening);
}

// The caller must have checked that there is room, since neither the first guess nor the search
// tests the upper limit. Example: of destinations 0, 1 and 2, number 1 was detached. The count is
// 2, number 2 is in use, and the search from 0 finds 1.
DialogContext *CtxManager::allocate(int first_id, int *count) {
    DialogContext *context = newtel<DialogContext>();
    if (context == nullptr) return nullptr;
    // The number behind the others, unless some were detached and it is in use.
    int id = first_id + *count;
    if (contexts_[id] != nullptr)
        for (id = first_id; contexts_[id] != nullptr;) ++id;
    context->id = static_cast<std::int16_t>(id);
    contexts_[id] = context;
    ++*count;
    return context;
}

// The mark moves past contexts that are in use or detached, so they are not examined again at each
// call. It stays on the context returned, which the next call skips because it is allocated by
// then.
DialogContext *CtxManager::GetFreeSrcCtx() {
    for (; used_sources_ < source_ids_; ++used_sources_) {
        DialogContext *context = contexts_[destination_contexts + used_sources_];
        if (context == nullptr || context->getState() != ctx_free) continue;
        context->SetAllocated();
        return context;
    }
    return nullptr;
}

DialogContext *CtxManager::AllocateNewSrcCtx() {
    DialogContext *context = CanAllocateSrcCtx() ? allocate(destination_contexts, &sources_) : nullptr;
    if (context == nullptr) return nullptr;
    const int place = context->id - destination_contexts;
    // source_ids_ is one more than the highest place ever used, not the number of sources:
    // detaching leaves holes below it. A new context may fill a hole below the search mark, which
    // is then moved back to it.
    source_ids_ = std::max(source_ids_, place + 1);
    used_sources_ = std::min(used_sources_, place);
    return context;
}

DialogContext *CtxManager::MAO_GetFreeSrcCtx() {
    DialogContext *context = GetFreeSrcCtx();
    if (context == nullptr) context = AllocateNewSrcCtx();
    // Needed for a context just created; one from GetFreeSrcCtx() is already marked.
    if (context != nullptr) context->SetAllocated();
    return context;
}

// Unlike the search for a source, this does not mark what it returns. Until the state of that
// context changes, another call gives the same one.
DialogContext *CtxManager::GetFreeDesCtx() const {
    for (int id = 0; id < destination_contexts; ++id)
        if (contexts_[id] != nullptr && contexts_[id]->getState() == ctx_free) return contexts_[id];
    return nullptr;
}

DialogContext *CtxManager::AllocateNewDesCtx() {
    return CanAllocateDesCtx() ? allocate(0, &destinations_) : nullptr;
}

DialogContext *CtxManager::MAO_GetFreeDesCtx() {
    DialogContext *context = GetFreeDesCtx();
    return context != nullptr ? context : AllocateNewDesCtx();
}

void CtxManager::DetachContext(const DialogContext *context) {
    // Comparing the address as well as the number keeps a second call, or a context whose number
    // now belongs to another, from lowering the count wrongly.
    if (context == nullptr || GetCtx(context->id) != context) return;
    contexts_[context->id] = nullptr;
    --(context->isSourceContext() ? sources_ : destinations_);
}

// Release() has to run before the memory is given back, as it takes the id out of the lists of the
// pilot and the node. Detaching leaves the id in the context, so Release() can still use it.
void CtxManager::destroy(DialogContext *context) {
    if (context == nullptr) return;
    DetachContext(context);
    context->Release();
    freetel(context);
}

// The result, and the member, are null when no source is free and none can be created. The manager
// must exist.
DialogContext *BoxWithCtx::AssociateContext() {
    context = ptCtxManager->MAO_GetFreeSrcCtx();
    return context;
}

// clang-format off
const bounded_array<MessageCtx, 0, 32> levelOfMessages{{
    {0, {}},
    {0, {{1, 0}, {2, 0}, {3, 0}, {9, 0}, {11, 1}, {23, 5}}},
    {0, {{1, 0}, {10, 1}, {11, 1}, {23, 5}}},
    {0, {{1, 0}, {8, 2}, {23, 5}}},
    {0, {{1, 0}, {8, 0}, {23, 5}}},
    {0, {{1, 0}, {4, 0}, {5, 0}, {13, 1}, {16, 3}, {18, 4}, {17, 4}, {19, 4}, {20, 4}, {22, 4}, {8, 4}, {23, 5},
         {24, 5}}},
    {0, {{1, 0}, {4, 0}, {6, 0}, {18, 4}, {23, 5}, {24, 5}, {25, 5}}},
    {0, {{1, 0}, {4, 0}, {6, 0}, {8, 4}, {18, 4}, {23, 5}, {24, 5}, {25, 5}}},
    {0, {{1, 0}, {4, 0}, {6, 0}, {18, 4}, {23, 5}, {24, 5}, {25, 5}}},
    {0, {{1, 0}, {4, 0}, {6, 0}, {23, 5}, {24, 5}, {25, 5}}},
    {0, {{1, 0}, {4, 0}, {8, 0}, {23, 5}, {24, 5}}},
    {0, {{1, 0}, {4, 0}, {13, 1}, {16, 3}, {22, 4}, {20, 4}, {23, 5}, {24, 5}}},
    {0, {{1, 0}, {23, 5}}},
    {0, {{1, 0}, {23, 5}}},
    {0, {{1, 0}, {10, 1}, {21, 4}, {23, 5}}},
    {0, {{1, 0}, {23, 5}}},
    {0, {{1, 0}, {23, 5}}},
    {0, {{1, 0}, {23, 5}}},
    {0, {{1, 0}, {10, 1}, {23, 5}}},
    {0, {{1, 0}, {23, 5}}},
    {0, {{1, 0}, {23, 5}}},
    {0, {{1, 0}, {23, 5}}},
    {0, {{1, 0}, {23, 5}}},
    {0, {{1, 0}, {23, 5}}},
    {0, {{1, 0}, {7, 0}, {23, 5}}},
    {0, {{1, 0}, {23, 5}}},
    {0, {{1, 0}, {10, 1}, {23, 5}}},
    {0, {{1, 0}, {23, 5}}},
    {0, {{1, 0}, {23, 5}}},
    {1, {{1, 1}, {12, 1}, {13, 1}, {16, 3}, {22, 4}, {23, 5}}},
    {2, {{1, 1}, {14, 1}, {6, 1}, {8, 1}, {15, 1}, {23, 5}, {25, 5}}},
    {2, {{1, 1}, {14, 1}, {6, 1}, {8, 1}, {23, 5}, {25, 5}}},
    {2, {{1, 1}, {14, 1}, {6, 1}, {23, 5}, {25, 5}}},
}};
// clang-format on

// Nothing of the network's call distribution can be loaded without the manager.
void ini_context_dialog() {
    ptCtxManager = newtel<CtxManager>();
    if (ptCtxManager == nullptr) {
        sgnalinc_newtel_pointer("ptCtxManager");
        std::exit(1);
    }
    for (int node = 0; node <= ptCtxNode.highest(); ++node) {
        ptCtxNode[node] = newtel<ContextNodeList>();
        // A missing list is reported but does not stop the start: Declare() and leave_node_list()
        // test for null, and contexts of that node simply stay unlisted.
        if (ptCtxNode[node] == nullptr) sgnalinc_newtel(-1, "ptCtxNode[i]", node);
    }
}
