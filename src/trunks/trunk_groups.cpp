/*
 * Finds trunk groups in faisceaux, builds the chain of their accesses and answers questions about
 * it. trunk_group traps at a missing group, while the recup functions answer with zeros or 1. The
 * chain starts in the group's own ocupjonc, and each further access takes the ITs behind the
 * earlier ones, so accesses have to be added in order.
 */
#include "trunks/trunk_groups.h"

#include "acd/wait_queue.h"
#include "check/general_data.h"
#include "check/maxima.h"
#include "check/node_descriptor.h"

bool donfais::is_local() const { return node == site_noeud || node == every_node; }

donfais &trunk_group(int group) {
    if (faisceaux[group] == nullptr) trap();
    return *faisceaux[group];
}

bool is_link_of_other_node(int group) {
    // The range test comes first: an ordinary group would give a negative index.
    return SCSWorking && tb_local_hyb.contains(group - first_link) && !tb_local_hyb[group - first_link];
}

void create_trunk_group_queues() {
    for (WaitQueue **queue : {&QueueDTO.Prio, &QueueDTO.NonPrio}) {
        *queue = newtel<WaitQueue>();
        if (*queue != nullptr) **queue = {currMaxRealTrunk, linked_by_trunk};
    }
    QueueDTO.created = QueueDTO.Prio != nullptr && QueueDTO.NonPrio != nullptr;
}

void enter_t0_bus(donfais &group, int bus) {
    if (bus < 0 || bus >= t0_buses) trap();
    group.t0_bus_map[bus] = true;
}

access_answer add_access(donfais &group, int earlier, int its, const access_identity &access,
                         bool mode_reseau) {
    // With 30 slots each, the third access (earlier = 2) gets ITs 60 to 89.
    const int first = earlier * its, last = first + its - 1;
    c_interface *added = earlier == 0 ? &group.ocupjonc : newtel<c_interface>();
    if (added == nullptr) return no_memory_for_interface;
    slot_table slots;
    // Slots are made before the interface is linked, so a failure leaves the chain as it was.
    if (!slots.allocate(its)) return no_memory_for_slots;
    if (earlier != 0) group.ocupjonc.create_new_interface(first, added, its);
    added->init(earlier == 0, first, last, slots, access);
    added->ecr_mode_reseau(first, mode_reseau);
    group.last_it = last;
    return access_added;
}

slots_by_quality recup_it_max(int group, const access_address &address) {
    slots_by_quality maxima;
    if (const donfais *record = faisceaux[group])
        record->ocupjonc.lect_dep_mix_arr_max_q0_q1(record->ocupjonc.rech_ref_interface(address), maxima);
    return maxima;
}

slots_by_quality recup_it_max_lia(int link) {
    slots_by_quality maxima;
    // Interface 1 of the chain is the first access.
    if (const donfais *record = faisceaux[link]) record->ocupjonc.lect_dep_mix_arr_max_q0_q1(1, maxima);
    return maxima;
}

int recup_acces_number(int group, const access_address &address) {
    const donfais *record = faisceaux[group];
    const c_interface *found = record == nullptr ? nullptr : record->ocupjonc.find(address);
    return found == nullptr ? 1 : found->access.number;
}
