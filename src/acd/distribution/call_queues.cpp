/*
 * Walks the calls that wait in a group and judges what a waiting caller hears. The functions for
 * any group choose by its type between the two queues of a normal group and the single queue of a
 * virtual one, then hand over to those for a known type. A walk keeps no state: the call returned
 * last is its place and is looked up again at each step. The search for an interruptible call
 * combines such a walk with the phase and guide step in the caller's record.
 */
#include "acd/distribution/call_queues.h"

#include <algorithm>

#include "acd/callers.h"
#include "acd/events.h"
#include "acd/numbers.h"
#include "base/is_one_of.h"
#include "trunks/trunk.h"

namespace {

// A number without a caller record counts as not distributed, which lets the tests below take such
// numbers.
int phase_of(int neqt) {
    const acd_caller *caller = caller_of(neqt);
    return caller == nullptr ? +not_distributed : caller->phase;
}

queue_status head_of(const WaitQueue &queue, int *call) {
    if (queue.empty()) return queue_empty;
    *call = queue.head();
    return queue_walked;
}

// The tail is tested first, so that a walk ends with -1 and Next is not asked for a call behind
// the last.
int behind(const WaitQueue &queue, int call) { return call == queue.tail() ? -1 : queue.Next(call); }

}  // namespace

bool CallerACDV2(int neqt) {
    // The phase comes first: a number without a caller record stops there and is not used as an
    // index of tabneph.
    return phase_of(neqt) != not_distributed &&
           (tabneph[neqt]->typterm == trunk_terminal || neqt == spare_rg_neqt());
}

bool ACD_CallProceedingByRemote(int neqt) {
    return CallerACDV2(neqt) && is_one_of(phase_of(neqt), {18, 42, 62, 63, 65, 75});
}

int ACD_GetPositionNeqt(int rg, int call) {
    if (ACD_IsRgGroupTypeVirtual(rg)) return ACD_VirWQ(rg).GetCallPosition(call);
    if (!ACD_IsRgGroupTypeNormal(rg)) return 0;
    if (const int position = ACD_PrioWQ(rg).GetCallPosition(call)) return position;
    const int position = ACD_NonPrioWQ(rg).GetCallPosition(call);
    // With two calls in the priority queue, the first of the others is at 2 + 1 = 3. Zero must be
    // kept apart, or a call that waits nowhere would get the place of the last priority call.
    return position == 0 ? 0 : ACD_PrioWQ(rg).count() + position;
}

int ACD_GetPositionNeqt(int neqt) {
    return CallerACDV2(neqt) ? ACD_GetPositionNeqt(caller_of(neqt)->rg, neqt) : 0;
}

queue_status ACD_WQGetHeadCall(int rg, int *call) {
    return head_of(ACD_PrioWQ(rg).empty() ? ACD_NonPrioWQ(rg) : ACD_PrioWQ(rg), call);
}

queue_status ACD_VWQGetHeadCall(int rg, int *call) { return head_of(ACD_VirWQ(rg), call); }

queue_status ACD_WQGetNextCall(int rg, int call, int *next) {
    const WaitQueue &first = ACD_PrioWQ(rg), &second = ACD_NonPrioWQ(rg);
    // A call found in neither queue restarts the walk at the front. For the others the priority
    // mark in the record chooses the queue, so it must agree with the queue that holds the call.
    if (ACD_GetPositionNeqt(rg, call) == 0)
        *next = first.empty() ? second.head() : first.head();
    else if (caller_of(call)->priority)
        *next = call == first.tail() ? second.head() : first.Next(call);
    else
        *next = behind(second, call);
    return queue_walked;
}

queue_status ACD_VWQGetNextCall(int rg, int call, int *next) {
    const WaitQueue &queue = ACD_VirWQ(rg);
    *next = queue.GetCallPosition(call) == 0 ? queue.head() : behind(queue, call);
    return queue_walked;
}

queue_status ACD_GetHeadCall(int rg, int *call) {
    *call = -1;
    if (!ACD_ReceGroupNum(rg)) return no_such_queue;
    if (ACD_IsRgGroupTypeNormal(rg)) return ACD_WQGetHeadCall(rg, call);
    return ACD_IsRgGroupTypeVirtual(rg) ? ACD_VWQGetHeadCall(rg, call) : queue_empty;
}

queue_status ACD_GetNextCall(int rg, int call, int *next) {
    *next = -1;
    if (ACD_IsRgGroupTypeNormal(rg)) return ACD_WQGetNextCall(rg, call, next);
    return ACD_IsRgGroupTypeVirtual(rg) ? ACD_VWQGetNextCall(rg, call, next) : no_such_queue;
}

std::vector<int> waiting_calls(int rg) {
    std::vector<int> calls;
    const auto take = [&calls](const WaitQueue &queue) {
        // The head of an empty queue must be -1, since the loop has no other test for it.
        for (int call = queue.head(); call != -1; call = behind(queue, call)) calls.push_back(call);
    };
    if (ACD_IsRgGroupTypeVirtual(rg)) take(ACD_VirWQ(rg));
    if (ACD_IsRgGroupTypeNormal(rg)) {
        take(ACD_PrioWQ(rg));
        take(ACD_NonPrioWQ(rg));
    }
    return calls;
}

int ACD_GetFirstInterruptible(int rg, int after) {
    const auto must_be_left = [rg](int call) {
        return ACD_IsRgGroupTypeNormal(rg) && (ACD_CallOnNotCutGuide(call) || ACD_CallOnNotCutAddress(call) ||
                                               ACD_CallProceedingByRemote(call));
    };
    // The call is passed by value, so the same variable can take the result. A group without
    // queues gives -1 and ends the loop at once.
    int call = after;
    do ACD_GetNextCall(rg, call, &call);
    while (call != -1 && must_be_left(call));
    return call;
}

bool ACD_CallOnGuideSync(int neqt) { return phase_of(neqt) == on_synchronised_guide; }
bool ACD_CallOnNotCutAddress(int neqt) { return is_one_of(phase_of(neqt), {56, 59}); }

bool ACD_CallOnNotCutGuide(int neqt) {
    bool by_descriptor;
    return phase_of(neqt) == on_guide && !ACD_ParkGuideAutCut(&by_descriptor, neqt);
}

bool ACD_ParkGuideAutCut(bool *by_descriptor, int neqt) {
    *by_descriptor = false;
    const acd_caller *caller = caller_of(neqt);
    const typ_pil *pilot = caller == nullptr ? nullptr : record_at(pt_tab_pil, caller->pilot);
    if (pilot == nullptr || pilot->cur_dir == nullptr || !caller->steps.contains(caller->guide_step))
        return true;
    const call_guide_step &own = caller->steps[caller->guide_step];
    const guide_step &of_rule = pilot->cur_dir->steps[caller->guide_step];
    // Before the first repetition the last step may be cut whatever its marks say; in an earlier
    // one the caller's own mark counts if the step is specific, else that of the rule.
    if (caller->repetitions <= 0)
        return caller->guide_step == guide_steps || (own.specific != 0 ? own.cut : of_rule.cut);

    // The rule's descriptor is used only when the caller's step is not specific and names none
    // itself. A specific step with -1 therefore finds no descriptor and may be cut.
    const wait_descriptor *descriptor =
        record_at(pt_tab_wtd, own.wtd == -1 && own.specific == 0 ? of_rule.wtd : own.wtd);
    if (descriptor == nullptr) return true;
    *by_descriptor = true;
    return (*descriptor)[std::min<int>(caller->repetitions, guide_steps)].cut;
}
