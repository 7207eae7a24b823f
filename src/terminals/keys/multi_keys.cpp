/*
 * Makes an agent's call table and rebuilds it under other bounds: the old table is freed only once
 * its successor is allocated and filled, so a failed allocation leaves it in place.
 */
#include "terminals/keys/multi_keys.h"

#include <algorithm>

namespace {

int entries_of(const typ_tab_mult_key &table) { return table.highest() - table.lowest() + 1; }

}  // namespace

bool ACD_Alloc_MultiKeys(int nulog) {
    if (!is_pt_rall_ok(nulog)) trap();
    return ACD_Alloc_MultiKeys(&agent_data(nulog), ACD_Count_Multikeys(*station_of(nulog).zd.pt_rall));
}

void ACD_Copy_MultiKeys(typ_tab_mult_key *to, const typ_tab_mult_key *from, int count) {
    std::copy_n(from->begin(), std::min({count, entries_of(*from), entries_of(*to)}), to->begin());
}

bool ACD_Resize_MultiKeys(int nulog, int first, int last) {
    typ_spe_ag &agent = agent_data(nulog);
    if (entries_of(agent.multikeys) == 0 && !ACD_Alloc_MultiKeys(nulog)) return false;
    if (agent.multikeys.lowest() == first && agent.multikeys.highest() == last) return true;

    typ_tab_mult_key resized;
    if (!resized.allocate(first, last)) return false;
    resized.count = last;
    // Calls move by position, not by key number: from bounds 1 to 10 into 3 to 12, the call at 1
    // lands at 3.
    ACD_Copy_MultiKeys(&resized, &agent.multikeys, entries_of(resized));
    ACD_Free_MultiKeys(&agent);
    agent.multikeys = resized;
    return true;
}
