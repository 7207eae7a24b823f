// Hunt groups: up to 40 stations behind one directory number. A group whose calls are distributed has a
// reception record.
#pragma once

#include <bitset>
#include <cstdint>

#include "base/digits.h"
#include "base/remanent_table.h"
#include "base/text.h"

constexpr std::uint8_t plain_hunt_group = 255;  // the `idx_acc` of a group without reception record

struct hunt_group_member {
    std::int16_t station = -1;  // logical number, or entry of the network numbers; -1: free position
    bool net_member = false;
};

// As it is created, without a number and without members.
struct typgpbx {
    std::uint8_t modcycle = 0;  // hunting mode
    bool traiatt = false, debor = false, autoret = true, routing_flag = false;
    bool pooccgrp = false, grp_prio = false, pickup_call = false;
    bool prio_call = false, pickup_by_ext = false, set_category = false;
    std::uint8_t nb_members = 0, nb_active = 0;
    std::uint8_t head = 1;  // position at which hunting starts
    std::int16_t max_att = 0;
    std::int16_t callback_index = 0;  // from 1; 0 none
    BTYRQ_abpqmcdu_TA1D mcduapp;      // its number; empty: there is no such group
    BTYRQ_abpqmcdu_TA1D mcdudeb;      // where its calls overflow to
    std::uint8_t ref_subnetwork = 0, ref_node = 0;
    std::uint8_t pbx_type = 0;
    std::uint8_t vm_index = 255, vm_language = 1;
    std::int32_t vm_password = 0;
    std::int16_t vm_COS = 0, vm_box_type = 0;
    std::bitset<40> active_mask;  // bit p - 1: position p takes calls
    bounded_array<hunt_group_member, 1, 40> members{};
    std::uint8_t grcatptt = 2, grctconx = 0, cat_robinet = 0;
    std::int16_t no_stand = 0;  // entity
    std::uint8_t idx_acc = plain_hunt_group;
    string16 name_pbx;
    std::int16_t gfu_no_list = -1;
    std::uint8_t gfu_entr = 0;
};
inline remanent_table<typgpbx> p_tagpbx;

void init_empty_pbx(typgpbx *group);  // of this node

// Reception records.
struct tm_accueil {
    bool rvpaff;
    std::uint8_t nbtypap;
    std::int16_t supervisor = -1;  // logical number of a station
};
inline remanent_table<tm_accueil> ptacc;

constexpr std::int16_t future_agent = -2;  // the `hunt_group` of a station that is to become an agent

// The reception record of a hunt group, null for a plain group or none.
tm_accueil *reception_of(int group);
bool superv(int nulog);               // supervises a reception record
int get_acd_supervisions(int nulog);  // hunt groups that it supervises so
