// A full call distribution: the free-wait-time lists of all resource groups, and the contexts of all that can
// send calls to another node.
#include <algorithm>
#include <cstdio>

#include "acd/dialog_contexts.h"
#include "acd/distribution/priorities.h"
#include "acd/resource_groups.h"
#include "milliseconds.h"

namespace {

template <class Work>
void report(const char *what, double wanted, Work work) {
    double best = 1e9;
    for (int i = 0; i < 5; ++i) best = std::min(best, milliseconds(work));
    std::printf("%-46s %8.2f ms  (%g wanted)%s\n", what, best, wanted, best <= wanted ? "" : "   (missed)");
}

// Each resource group has ten directions, and all groups are connected.
void build_groups() {
    for (typ_pg *&group : pt_tab_pg) group = newtel<typ_pg>();
    for (int rg = 0; rg < resource_groups; ++rg) {
        pt_tab_rg[rg] = newtel<typ_rg>();
        resource_group(rg).rg_type = rg == 0 ? rg_waiting_room : rg_waiting_queue;
        for (int direction = 0; direction < 10; ++direction) {
            const int pg = (rg + direction) % processing_groups;
            resource_group(rg).pg_dir_list.Insert(new_box<DirBox>(pg));
            processing_group(pg).rg_dir_list.Insert(new_box<DirBox>(rg));
        }
    }
}

void make_lists() {
    for (int rg = 0; rg < resource_groups; ++rg) {
        resource_group(rg).fwt_rg_list.emplace(resource_groups).Insert(new_box(rg));
        resource_group(rg).fwt_pg_list.emplace(processing_groups);
        initListFWTForMyRgLogNum(rg);
    }
}

void make_contexts() {
    ini_context_dialog();
    for (int i = 0; i < 1250; ++i) ptCtxManager->MAO_GetFreeSrcCtx();
    while (ptCtxManager->CanAllocateDesCtx()) ptCtxManager->AllocateNewDesCtx();
}

}  // namespace

int main() {
    build_groups();
    report("free-wait-time lists of 200 groups", 3, make_lists);
    report("1,450 dialog contexts", 3, make_contexts);
    return resource_group(1).fwt_rg_list->full() ? 0 : 1;
}
