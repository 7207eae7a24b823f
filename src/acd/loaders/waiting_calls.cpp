/*
 * Prepares what calls need while they wait: a stock of virtual trunks, the thresholds of the
 * measured media, and two lists of groups for each normal or virtual resource group. When memory
 * runs out the step is reported and ends there, so what was made before stays and the rest is left
 * out.
 */
#include "acd/loaders/waiting_calls.h"

#include <bitset>

#include "acd/distribution/priorities.h"
#include "acd/numbers.h"
#include "acd/tables.h"
#include "base/crash_guard.h"
#include "base/incidents.h"
#include "check/maxima.h"

namespace {

void initListFWT() {
    std::bitset<resource_groups> without_room;
    for (int rg = 0; rg < resource_groups; ++rg) {
        if (!ACD_ReceGroup(rg)) continue;
        honour_interrupt();  // with many groups this lasts, and no other step needs it
        if (ACD_IsRgGroupTypeNormal(rg) || ACD_IsRgGroupTypeVirtual(rg)) {
            typ_rg &group = resource_group(rg);
            group.fwt_rg_list.emplace(resource_groups);
            group.fwt_pg_list.emplace(processing_groups);
            // A bit set by initListFWTForMyRgLogNum on an earlier turn spares this group the walk;
            // its two lists then exist but stay empty.
            if (!without_room[rg]) {
                if (!group.fwt_rg_list->Insert(new_box(rg))) return report_no_memory("TAB_RG", 15000);
                if (!initListFWTForMyRgLogNum(rg, &without_room)) return report_no_memory("TAB_RG", 16000);
            }
        }
        // Done for groups of the other types as well, which get no lists.
        ACD_ACRUpdateUpDirPriority(rg);
    }
}

}  // namespace

void ini_tabVirtualTrunk() {
    pt_WaitQueueVIRFreeList = newtel<WaitQueue>();
    if (pt_WaitQueueVIRFreeList == nullptr) return report_no_memory("TAB_RG", 1000);
    *pt_WaitQueueVIRFreeList = {currMaxRealTrunk, linked_by_virtual_trunk};
    for (int index = 0; index < currMaxRealTrunk; ++index) {
        pt_tabVirtualTrunk[index] = new_box<BoxWithTrunk>(index);
        if (pt_tabVirtualTrunk[index] == nullptr) return report_no_memory("TAB_RG", 2000);
        pt_WaitQueueVIRFreeList->InsertCall(index);
    }
}

void initFsbWaitData() {
    pt_tab_FsbWait = {};
    auto *thresholds = newtel<wait_thresholds>(std::size(measured_media));
    if (thresholds == nullptr) return report_no_memory("TAB_RG", 12000);
    // One block serves all measured media, each taking the next record, so no record can be freed
    // by itself.
    for (const int medium : measured_media) pt_tab_FsbWait[medium] = thresholds++;
    initListFWT();
}
