/*
 * Chains waiting calls through links that stand in the calls' own records. `link_of` finds the
 * link for the queue's method, and everything else goes through it, mostly by way of `Next`.
 * `Link` and `Unlink` change only the chain, while `InsertCall` and `SuppressCall` keep `count_`
 * in step with it. Removal walks from the head and stops at `tail_`. Queues of networked
 * distribution are walked with a test at each step and are reset when the chain proves broken.
 */
#include "acd/wait_queue.h"

#include <utility>

#include "acd/callers.h"
#include "acd/ccdn_trunks.h"
#include "acd/tables.h"
#include "base/trace.h"
#include "trunks/trunk.h"

namespace {

constexpr int no_call = -1;

// Null for a call without the record that holds the link.
std::int32_t *link_of(int call, TypMethod method) {
    switch (method) {
        case linked_for_group:
        case linked_for_pilot: {
            acd_caller *caller = caller_of(call);
            if (caller == nullptr) return nullptr;
            return method == linked_for_group ? &caller->rg_next : &caller->pilot_next;
        }
        case linked_by_virtual_trunk: {
            BoxWithTrunk *trunk = record_at(pt_tabVirtualTrunk, call);
            return trunk == nullptr ? nullptr : &trunk->next_call;
        }
        case linked_for_ccdn: {
            ccdn_caller *caller = ACD_SetCCDnCaller(call);
            return caller == nullptr ? nullptr : &caller->NextNeqt;
        }
        default:
            // An unknown method leaves a stack trace and is then treated as `linked_by_trunk`.
            dump_stack();
            [[fallthrough]];
        case linked_by_trunk: {
            // The equipment number leads to the trunk, and its `nulog` to the entry with the link.
            // Either step can fail.
            const terminaison *trunk = record_at(tabneph, call);
            return trunk == nullptr || !ptddyjon.contains(trunk->nulog) ? nullptr
                                                                        : &ptddyjon[trunk->nulog].next_call;
        }
    }
}

}  // namespace

std::int32_t &WaitQueue::Next(int call) const {
    std::int32_t *link = link_of(call, method_);
    if (link == nullptr) trap();
    return *link;
}

void WaitQueue::Link(int call, int position) {
    // Fetched first, so that a call without a record traps before the queue has changed.
    std::int32_t &own = Next(call);
    std::int32_t *link = &head_;
    if (!empty() && position != 0 && position != 1) {
        const bool inside = position >= 2 && position <= count_;
        // The link to change is that of the call in front. Inserting 4 at position 3 of 3, 1, 2
        // takes the link of 1, which gives 3, 1, 4, 2.
        link = &Next(inside ? (*this)[position - 1] : tail_);
        if (!inside) *link = no_call;
    }
    // The call takes over what the link pointed to. If that is nothing, the call is the new tail;
    // this also covers an empty queue, whose head is -1.
    own = std::exchange(*link, call);
    if (own == no_call) tail_ = call;
}

bool WaitQueue::InsertCall(int call, int position) {
    if (count_ >= capacity_) return false;
    Link(call, position);
    ++count_;
    return true;
}

// `previous` is the call before it, none for the head.
void WaitQueue::cut_out(int previous, int call) {
    // The link of the call is cleared as it leaves. For the tail its old value is ignored, so the
    // chain ends at `previous`, which is -1 if the call was alone.
    const int next = std::exchange(Next(call), no_call);
    (previous == no_call ? head_ : Next(previous)) = call == tail_ ? no_call : next;
    if (call == tail_) tail_ = previous;
}

bool WaitQueue::Unlink(int call) {
    if (method_ == linked_for_ccdn) return Unlink_NEW(call);
    int previous = no_call;
    for (int current = head_; current != no_call; current = Next(current)) {
        if (current == call) {
            cut_out(previous, call);
            return true;
        }
        if (current == tail_) break;
        previous = current;
    }
    return false;
}

// A trunk may be given up while its call waits, so every step of the walk is tested.
bool WaitQueue::Unlink_NEW(int call) {
    if (empty() || !ACD_IsValidCCDnTrunkAndIsInCCDnList(call)) return false;
    int previous = no_call, steps = 0;
    for (int current = head_; current != no_call; current = Next(current)) {
        // More steps than the capacity mean that the chain runs in a circle. Validity is tested
        // before the loop asks for the next link, where `Next` could trap.
        if (++steps > capacity_ || !ACD_IsValidCCDnTrunk(current)) {
            // The report comes before the reset because it prints the fields that the reset
            // clears.
            PrintBadList(previous, current, steps);
            *this = {capacity_, method_};
            return false;
        }
        if (current == call) {
            cut_out(previous, call);
            ACD_CCDnSuppressCallInCCDnList(call);
            return true;
        }
        if (current == tail_) break;
        previous = current;
    }
    return false;
}

// `current` is the last good call and `next` the one at which the walk failed.
void WaitQueue::PrintBadList(int current, int next, int steps) const {
    append_to_call_list_file(
        formatted("\nBad RSI caller's list -> RESET\n"
                  "list's info : \n"
                  "Nb = %d , MaxNb = %d\n"
                  "FirstNum = %d , LastNum = %d\n"
                  "CurNeqt = %d NextNeqt = %d NbIteration = %d\n\n",
                  count_, capacity_, head_, tail_, current, next, steps));
}

bool WaitQueue::SuppressCall(int call) {
    if (!Unlink(call)) return false;
    // Reached only when a call was really taken out. After a reset `Unlink` returns false, and the
    // count stays 0.
    --count_;
    return true;
}

bool WaitQueue::ExtractHeadCall(int *call) {
    *call = head_;
    // An empty queue gives -1 in `*call` and false.
    return SuppressCall(head_);
}

void WaitQueue::SuppressAllCalls() {
    while (SuppressCall(head_)) continue;
    // A head that is no valid call any more cannot be taken out, and would keep the queue for ever.
    *this = {capacity_, method_};
}

int WaitQueue::operator[](int position) const {
    if (position < 1 || position > count_) return no_call;
    int call = head_;
    // Uses `link_of` and not `Next`, so a call that has lost its record ends the search with -1
    // and no trap.
    while (const std::int32_t *link = link_of(call, method_)) {
        if (--position == 0) return call;
        call = *link;
    }
    return no_call;
}

int WaitQueue::GetCallPosition(int call) const {
    int current = head_;
    // The count bounds the walk, so it ends even if the chain were circular.
    for (int position = 1; position <= count_ && current != no_call; ++position) {
        if (current == call) return position;
        current = Next(current);
    }
    return 0;
}

int WaitQueue::ACD_RemoteTrunkInVirtualWQ(int trunk, int node) const {
    for (int call = head_; call != no_call; call = Next(call)) {
        const BoxWithTrunk &box = *pt_tabVirtualTrunk[call];
        // Both must match: a box with the right trunk but another node is passed over.
        if (box.remote_trunk == trunk && box.node == node) return call;
    }
    return no_call;
}
