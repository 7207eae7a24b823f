#include "attendant/hunt_groups.h"

#include <algorithm>

#include "base/trace.h"
#include "check/general_data.h"

void init_empty_pbx(typgpbx *group) {
    if (MAO_trace) Trace(" init_empty_pbx");
    *group = {};
    group->ref_subnetwork = static_cast<std::uint8_t>(site_reseau);
    group->ref_node = static_cast<std::uint8_t>(site_noeud);
}

tm_accueil *reception_of(int group) {
    if (!p_tagpbx.contains(group)) return nullptr;
    const int record = p_tagpbx[group].idx_acc;
    return ptacc.contains(record) ? &ptacc[record] : nullptr;
}

bool superv(int nulog) {
    return std::any_of(ptacc.begin(), ptacc.end(),
                       [nulog](const tm_accueil &record) { return record.supervisor == nulog; });
}

int get_acd_supervisions(int nulog) {
    if (!superv(nulog)) return 0;
    int groups = 0;
    for (int group = p_tagpbx.lowest(); group <= p_tagpbx.highest(); ++group) {
        const tm_accueil *record = reception_of(group);
        groups += record != nullptr && record->supervisor == nulog;
    }
    return groups;
}
