// Hunt groups: up to 40 stations behind one directory number. A group whose calls are distributed has a
// reception record.
#pragma once

#include <bitset>
#include <cstdint>

#include "base/digits.h"
#include "base/records.h"
#include "base/remanent_table.h"
#include "base/text.h"

constexpr int hunt_groups = 500, hunt_positions = 40, reception_groups = 32;
constexpr std::uint8_t plain_hunt_group = 255;  // the `idx_acc` of a group without reception record

struct hunt_group_member {
    std::int16_t station = -1;  // logical number, or entry of the network numbers; -1: free position
    bool net_member = false;
};

constexpr std::uint8_t sequential_hunting =
    0;  // the mode in which hunting always starts at the same position
constexpr std::uint8_t network_hunt_group = 1;  // the `pbx_type` of a group that takes numbers of other nodes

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
    std::bitset<hunt_positions> active_mask;  // bit p - 1: position p takes calls
    bounded_array<hunt_group_member, 1, hunt_positions> members{};
    std::uint8_t grcatptt = 2, grctconx = 0, cat_robinet = 0;
    std::int16_t no_stand = 0;  // entity
    std::uint8_t idx_acc = plain_hunt_group;
    string16 name_pbx;
    std::int16_t gfu_no_list = -1;
    std::uint8_t gfu_entr = 0;

    bool defined() const { return !mcduapp.empty(); }
    int position_of(int nulog) const;  // the first that holds the station, 0 when none does
    bool is_active(int position) const { return active_mask[position - 1]; }
    void set_active(int position, bool active) { active_mask[position - 1] = active; }
};
inline remanent_table<typgpbx> p_tagpbx;  // empty until initgpbx has run

void init_empty_pbx(typgpbx *group);  // of this node

// A member that is a number of another node. No two entries have the same number.
struct gpbx_network {
    BTYRQ_abpqmcdu_TA1D net_number;  // empty: the entry is free
    std::uint8_t net_subnetwork = 255, net_node = 255;
};
inline remanent_table<gpbx_network> p_netsetpbx;  // empty until there is such a member

// What a reception group has beyond its hunt group. Of the hunt group's members the first `stn_base` serve it
// always, the next `stn_deb` when calls overflow, and the others are only assigned to it.
struct tm_accueil {
    std::uint8_t stn_base = 0, stn_deb = 0;
    std::uint8_t nb_live_overflow = 0;
    std::uint8_t overflow_head = 255;  // position at which hunting over the overflow positions starts
    std::uint8_t modcydeb = 0;         // and its mode
    std::uint8_t nbtypap = 0;          // types of call

    bool rggract = false, rexact = false;  // calls are forwarded: to mcdurvg, by exception to mcduexc
    bool rac_sda = false, dissuasion = false, presobs = false, rvpaff = false, spearacc = false;
    bool taxfsda = false, wdrwauth = false, transfac = false, transpos = false, forcasque = false;
    bool helpextcall = false, ktx_acd = false, listendisp = true;
    std::uint8_t catconxaff = 255;
    std::int16_t numfaisac = -1;  // trunk group
    std::int16_t nsurdeux = 50;
    std::uint8_t seuil1 = 0, seuil2 = 0;
    t_Gfu gfu;

    // Where calls go that the group does not take. A number is used while its flag is set.
    BTYRQ_abpqmcdu_TA1D mcdudis, mcdurvg, mcduexc;
    bool has_mcdudis = false, has_mcdurvg = false, has_mcduexc = false;
    bool has_overflow_number = false;  // the hunt group's mcdudeb

    // Voice guides: of reception, re-routing, dissuasion, waiting and exception.
    std::int16_t nugpacc = 71, nugprg = 72, nugpdissu = 73, nugpatt = 2, nugpexc = 0;
    std::int16_t treposa = 0, tdebord = 0, tdebatt = 0, trotation = 0;  // timers
    std::int16_t tpacrg = 0, tpacdis = 0, tpacmac = 0, tctypap = 0, tpacexc = 0;

    // The supervisor's station (-1 none), and what it is shown: the stations at `nbposacc` positions (-1
    // empty), five to a row.
    std::int16_t supervisor = -1;
    std::uint8_t nbposacc = 0;
    using station_list = bounded_array<std::int16_t, 1, hunt_positions>;
    station_list positions = all_entries<station_list>(std::int16_t{-1});
    bounded_array<bounded_array<char, 0, 15>, 0, 7> supervision_rows{};

    // Alarms: no position can take a call; a voice guide is out of service.
    bool no_live_position = false;
    bool alarm_nugpacc = false, alarm_nugpdissu = false, alarm_nugprg = false, alarm_nugpexc = false;

    bounded_array<std::uint8_t, 0, 6> call_counters{};  // calls, by how far they have come
};
using typeacc = tm_accueil;
inline remanent_table<tm_accueil> ptacc;  // empty until initgacc has run

constexpr std::int16_t future_agent = -2;    // the `hunt_group` of a station that is to become an agent
constexpr std::uint8_t reception_alarm = 3;  // the `reception_state` of a supervisor's set

// The reception record of a hunt group, null for a plain group or none.
tm_accueil *reception_of(int group);
int pbx_acc_idx(int group);  // its index, -1 for a plain group or none

inline bool forw_act(const typeacc &record) { return record.rexact || record.rggract; }

// Questions about a station, by its logical number. One that does not exist is nothing of this.
bool superv(int nulog);               // supervises a reception record
int get_acd_supervisions(int nulog);  // hunt groups that it supervises so
bool is_affected_agent(int nulog);    // its hunt group is a reception group
bool is_preaffected_agent(int nulog);
bool is_acd_agent(int nulog);  // either of these, or an agent without equipment

// Asked by the running exchange.

// The `idx_acc` of a hunt group, and true, when it has a reception record. The group that stands for a future
// agent has the index 254.
bool lecidxacc(std::uint16_t group, std::uint8_t *index);

// The position of a station in a group; false when it has none, or the group is null.
bool present_nelgr(const typgpbx *group, int nulog, int *position);

inline int nb_acd_waiting_calls(const tm_accueil &record) {
    return record.call_counters[1] + record.call_counters[2];
}

// Of a station, by its logical number. One that does not exist is nothing of this.
bool station_in_other_group(int nulog, int group);  // member of another reception group
bool belong_acd_v2(int nulog);                      // takes part in the call distribution with pilots
bool ok_acd_state(int nulog);                       // has an equipment, in a state that an agent may have

// How a station serves a reception group. Traps for a group that is none.
enum agent_position { no_agent_position, base_position, overflow_position, assigned_position };
agent_position agent_group(int nulog, int group);

// Whether hunting starts at a port of a voice mail. `kind` is 2 for the terminal type 38, 3 for 30, else 0.
bool is_gpbx_RSVP(int group, std::int16_t *kind);
