// The groups of attendants.
#pragma once

#include <bitset>
#include <cstdint>

#include "attendant/call_distribution.h"
#include "base/text.h"

constexpr std::uint8_t no_assistant = 255;

// Nodes of the network: bit n - 1 is node n.
using node_set = std::bitset<112>;

struct att_group {
    string16 grpName;
    BTYRQ_abpqmcdu_TA1D nightOvf, dayOvf, forward1Ovf, forward2Ovf;  // where its calls overflow to
    std::uint8_t overload_prg = 0;
    std::int16_t maxCalls = 0;
    std::uint8_t seuil_next_call = 0;  // up to so many consoles, each shows the lists of waiting calls
    std::uint8_t start_ring = 0, stop_ring = 0;
    std::uint8_t assistant = no_assistant;  // the record in tab_supopeassist of who watches the group

    std::bitset<max_consoles> consoles;
    remanent_table<bool> entities;  // by their number

    std::int16_t file_block = -1;  // in tb_file_distri, -1 until it has one
    bounded_array<call_files, 0, group_call_types - 1> files{};
};
inline bounded_array<att_group *, 0, max_attendant_groups - 1> tb_gpe_ope;  // null: no such group
inline bounded_array<node_set, 0, max_attendant_groups - 1> tab_netw_grpt;  // the nodes that know each

inline int nb_ope_pres_in_grp(int group) {  // its consoles
    return tb_gpe_ope[group] == nullptr ? 0 : static_cast<int>(tb_gpe_ope[group]->consoles.count());
}
