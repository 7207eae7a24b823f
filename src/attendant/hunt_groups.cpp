#include "attendant/hunt_groups.h"

#include "base/trace.h"
#include "check/general_data.h"

void init_empty_pbx(typgpbx *group) {
    if (MAO_trace) Trace(" init_empty_pbx");
    *group = {};
    group->ref_subnetwork = static_cast<std::uint8_t>(site_reseau);
    group->ref_node = static_cast<std::uint8_t>(site_noeud);
}
