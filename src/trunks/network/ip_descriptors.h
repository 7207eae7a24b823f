// How the trunk groups with private_ip_accesses reach the call server at their other end.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

struct ip_descriptor {
    std::int16_t trunkgrp_id = -1;  // -1: the descriptor is free

    // From the group's row in VIPACC. The addresses are in network order.
    std::uint8_t access_nb = 0, sig_link_enable = 0, encryption = 0;
    std::uint8_t set_up_delay = 0, window_size = 0, retrans_delay = 0, max_retrans_nb = 0;
    std::uint32_t rem_cpu1_ipaddr = 0, rem_cpu2_ipaddr = 0;

    // The group's accesses; -1 for one that does not exist.
    struct access {
        std::int32_t neqt = 0;
        std::int16_t lap = 0;
    };
    bounded_array<access, 0, 7> accesses{};
};
inline bounded_array<ip_descriptor, 0, 29> ktxfIPDesc;

int get_index_Desc(int group);  // -1 when the group has none
inline int find_free_index_Desc() { return get_index_Desc(-1); }

// Notes the access at a place of the hybrid crystal. A descriptor has no room for more than eight.
void set_ktxfIPDesc_tab(int descriptor, int place, int coupler, int position);
