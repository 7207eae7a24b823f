/*
 * Answers questions about slots and records in the three supervision tables by linear search,
 * without changing them. The tables mark free slots differently: tab_smcdu by a default
 * supervisor, tab_supopeassist by -1, and tab_supfj by a count behind which slots have no meaning.
 * The shared helpers turn positions into slots from 1, with no_slot for a failed search.
 */
#include "terminals/services/supervision_slots.h"

#include <algorithm>
#include <span>

#include "terminals/services/assistant_supervision.h"
#include "terminals/services/supervision.h"

namespace {

constexpr int free_assistant_slot = -1;

template <class Slots, class Value>
int slot_of(const Slots &slots, const Value &value) {
    const auto found = std::find(slots.begin(), slots.end(), value);
    return found == slots.end() ? no_slot : static_cast<int>(found - slots.begin()) + 1;
}

template <class Slots, class Value>
int count_of(const Slots &slots, const Value &value) {
    return static_cast<int>(std::count(slots.begin(), slots.end(), value));
}

// Gives the slots used before the first gap, not the number of supervisors: with slots 1 and 3
// taken, the answer is 1.
int used_before(int free_slot) { return free_slot == no_slot ? supervisors_of_one : free_slot - 1; }

// The kind is part of the comparison, so a remote entry or a server with the same number does not
// match.
supervisor local(int nulog) { return {supervisor::station, static_cast<std::int16_t>(nulog)}; }

}  // namespace

int find_idxnulog_in_tb_sp(int record, int nulog) { return slot_of(tab_smcdu[record], local(nulog)); }
int find_free_idx_tb_sp(int record) { return slot_of(tab_smcdu[record], supervisor{}); }
int find_last_supervi_in_tb_sp(int record) { return used_before(find_free_idx_tb_sp(record)); }

int count_other_nulog_in_tb_sp(int record, int nulog) {
    const supervisors &slots = tab_smcdu[record];
    // Whatever is neither free nor this station is another supervisor: 100 - 98 - 1 = 1.
    return supervisors_of_one - count_of(slots, supervisor{}) - count_of(slots, local(nulog));
}

int find_superv_tab_vid() {
    // Starts at 1 because record 0 is unused, which leaves 0 to mean that none is empty.
    for (int record = 1; record <= tab_smcdu.highest(); ++record)
        if (count_of(tab_smcdu[record], supervisor{}) == supervisors_of_one) return record;
    return 0;
}

// The supervisors of a trunk group stand without gaps.
int count_supfj_viseur(int record) { return tab_supfj[record].count; }
int find_last_sp_in_tb_spfj(int record) { return count_supfj_viseur(record); }

int find_idx_tb_spfj(int record, int nulog) {
    // The search covers the counted slots alone; those behind hold 0 and would match a station 0.
    return slot_of(std::span(tab_supfj[record].stations.begin(), count_supfj_viseur(record)), nulog);
}

int find_free_idx_tb_spfj(int record) {
    const int used = count_supfj_viseur(record);
    return used == supervisors_of_one ? no_slot : used + 1;
}

int find_tab_spfj_free() {
    // Here record 0 is a usable one, so a failed search answers -1 instead of 0.
    for (int record = 0; record <= tab_supfj.highest(); ++record)
        if (watches_nothing(tab_supfj[record])) return record;
    return -1;
}

int find_idx_tb_supope(int record, int nulog) { return slot_of(tab_supopeassist[record].supervisors, nulog); }
int find_free_idx_tb_supope(int record) { return find_idx_tb_supope(record, free_assistant_slot); }
int find_last_sp_in_tb_supope(int record) { return used_before(find_free_idx_tb_supope(record)); }

int count_supopeassist_viseur(int record) {
    return supervisors_of_one - count_of(tab_supopeassist[record].supervisors, free_assistant_slot);
}

int find_viseur_spope(int record, int nulog) {
    const int slot = find_idx_tb_supope(record, nulog);
    // The result is no_slot when the station is missing and all slots are taken.
    return slot != no_slot ? slot : find_free_idx_tb_supope(record);
}
