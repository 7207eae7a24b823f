#include "terminals/services/assistant_supervision.h"

#include "attendant/attendant_groups.h"
#include "base/byte.h"
#include "terminals/key_record.h"
#include "terminals/services/supervision_slots.h"

int find_ind_assistant(int group) {
    const att_group *watched = record_at(tb_gpe_ope, group);
    if (watched == nullptr) return no_assistant;
    if (watched->assistant != no_assistant) return watched->assistant;
    for (int record = 0; record < tab_supopeassist.highest(); ++record)  // the last one is none for a group
        if (watches_nothing(tab_supopeassist[record])) return record;
    return no_assistant;
}

bool supervise_attendant_group(int group, int nulog) {
    const int index = find_ind_assistant(group);
    const int slot = index == no_assistant ? no_slot : find_viseur_spope(index, nulog);
    if (slot == no_slot) return false;
    assistant_supervision &record = tab_supopeassist[index];
    record.supervisors[slot] = static_cast<std::int16_t>(nulog);
    record.typ_vise = attendant_supervision_key;
    record.n_vise = static_cast<std::int16_t>(group);
    tb_gpe_ope[group]->assistant = byte(index);
    return true;
}
