#include "terminals/services/assistant_supervision.h"

#include <algorithm>

#include "attendant/attendant_groups.h"
#include "terminals/key_record.h"

namespace {

// The record of a group, or else the first free one. The last record is none for a group.
assistant_supervision *record_of(const att_group &group) {
    if (group.assistant != no_assistant) return &tab_supopeassist[group.assistant];
    assistant_supervision *end = tab_supopeassist.end() - 1;
    assistant_supervision *free = std::find_if(
        tab_supopeassist.begin(), end,
        [](const assistant_supervision &record) { return record.typ_vise == 0 && record.n_vise == 255; });
    return free == end ? nullptr : free;
}

}  // namespace

bool supervise_attendant_group(int group, int nulog) {
    if (!tb_gpe_ope.contains(group) || tb_gpe_ope[group] == nullptr) return false;
    assistant_supervision *record = record_of(*tb_gpe_ope[group]);
    if (record == nullptr) return false;
    auto &stations = record->supervisors;
    auto *place = std::find(stations.begin(), stations.end(), nulog);
    if (place == stations.end()) place = std::find(stations.begin(), stations.end(), -1);
    if (place == stations.end()) return false;
    *place = static_cast<std::int16_t>(nulog);
    record->typ_vise = attendant_supervision_key;
    record->n_vise = static_cast<std::int16_t>(group);
    tb_gpe_ope[group]->assistant = static_cast<std::uint8_t>(record - tab_supopeassist.begin());
    return true;
}
