// Supervision of attendants' groups by their assistants: up to 100 stations watch a group.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

struct assistant_supervision {
    std::uint8_t typ_vise = 0;  // 27, the function of the assistants' keys; 0: the record is free
    std::int16_t n_vise = 255;  // the group that is watched
    bounded_array<std::int16_t, 1, 100> supervisors;  // logical numbers, -1: a free place

    assistant_supervision() {
        for (std::int16_t &station : supervisors) station = -1;
    }
};
inline bounded_array<assistant_supervision, 0, 50> tab_supopeassist;

// The record of a group, or else the first free one. no_assistant without the group, or without room.
int find_ind_assistant(int group);

// Lets a station watch a group. False when there is no such group, or no place.
bool supervise_attendant_group(int group, int nulog);
