/*
 * Attaches call distribution records to a trunk and detaches them, and sizes the shared free lists
 * of boxes to match. A record hangs on a pointer in the trunk, null while there is none: creating
 * fills only a null pointer, and freeing sets it back to null, so the two can alternate on one
 * trunk. Creating insists that the trunk exists, while freeing by equipment number passes over a
 * missing one.
 */
#include "trunks/caller_records.h"

#include <utility>

#include "acd/callers.h"
#include "acd/skill_call.h"
#include "base/incidents.h"
#include "base/trace.h"

namespace {

joncteur &existing_trunk_on(int neqt) {
    joncteur *trunk = trunk_on(neqt);
    if (trunk == nullptr) trap();
    return *trunk;
}

// False, reported, without memory.
template <class Pool>
bool add_boxes(Pool *pool, int boxes, const char *lack) {
    // A list that does not exist counts as done, so create_ACR_PoolBox still goes on to the second
    // list.
    if (pool == nullptr || pool->grow(boxes)) return true;
    Trace("NO MORE PLACE %s...........................................", lack);
    report_inconsistent(-1, -1);
    return false;
}

}  // namespace

void create_caller_acdv2(int neqt) {
    // A reference to the trunk's own pointer, so that the new record is attached by the assignment
    // itself.
    acd_caller *&caller = existing_trunk_on(neqt).caller;
    if (caller == nullptr) caller = newtel<acd_caller>();
    if (caller == nullptr) report_inconsistent(-1, -1);
}

void create_caller_ccdn(int neqt) {
    ccdn_caller *&caller = existing_trunk_on(neqt).zd.pt_ccdn;
    if (caller == nullptr) caller = newtel<ccdn_caller>();
    if (caller == nullptr) report_no_memory(-1, -1);
}

void free_caller_acdv2(int neqt) {
    if (joncteur *trunk = trunk_on(neqt)) freetel(std::exchange(trunk->caller, nullptr));
}

bool free_caller_ccdn(zdjonct &trunk) {
    if (trunk.pt_ccdn == nullptr) return false;
    // The trunk's pointer is null before the record goes, so a second call returns false instead
    // of freeing twice.
    freetel(std::exchange(trunk.pt_ccdn, nullptr));
    return true;
}

bool free_caller_ccdn2(int neqt) {
    joncteur *trunk = trunk_on(neqt);
    return trunk != nullptr && free_caller_ccdn(trunk->zd);
}

void create_ACR_PoolBox() {
    if (add_boxes(ptCallProfBoxFreeList, skills_of_a_profile, "1 "))
        add_boxes(ptBoxWithAgentFreeList, agent_boxes_per_trunk, "2");
}

void free_ACR_PoolBox() {
    // The amounts are those that create_ACR_PoolBox adds; a change to one must be made in both.
    if (ptCallProfBoxFreeList != nullptr) ptCallProfBoxFreeList->shrink(skills_of_a_profile);
    if (ptBoxWithAgentFreeList != nullptr) ptBoxWithAgentFreeList->shrink(agent_boxes_per_trunk);
}
