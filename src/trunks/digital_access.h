// Digital accesses as trunk groups use them.
//
// An access has more equipment numbers than channels. Fictive trunks stand on the others, for calls that have
// no channel yet, and on the channels until real trunks take them. An access is assigned once it has a
// protocol, its itspyd_subkind.
#pragma once

#include <array>
#include <cstdint>

#include "hardware/equipment.h"
#include "trunks/trunk_groups.h"

struct acces_zone;

constexpr int t0_channels = 2, t1_channels = 24, t2_channels = 30, compressed_channels = 16;
constexpr int mini_sip_channels = 4;
constexpr int t2_signalling_channel = 16, t2_last_channel = 31;

int access_at(const access_address &address);  // its index in tab_it_spyd, -1 when there is none
// The equipment number at a place of an access's block, 0 being the access itself; -1 when there is none.
int access_equipment(int access, int place);
acces_zone *zone_of_access(int access);  // null for a bus, and for -1

// Where a channel is among the slots of its access.
inline int slot_of_channel(const donfais &group, int channel) {
    return channel - (group.t1 || channel <= t2_signalling_channel ? 1 : 2);
}

inline auto tb_acces_t0 = all_entries<bounded_array<std::int16_t, 0, t0_buses - 1>>(-1);  // access by T0 bus

// Gives an access the protocol of a group's variant of Q.931.
void update_itspyd(int variante_q931, it_spyd &access);

// How a primary access joins its group.
struct t2_set_up {
    int number = 0;  // of a hybrid link's access
    int node = 0;    // that it leads to
    bool with_call_data = false;
    bool without_fictive_trunks = false;
    bool hybrid = false;  // or shared with a group that has made its fictive trunks
};

// Assign an access to a group that has it in its chain, and make its fictive trunks. It is reported when the
// trunk numbers run out. cre_jonc_t2 traps at a position without an access.
void cre_jonc_t2(int group, const access_address &address, const t2_set_up &how);
void cre_fictif_jonc_t0(int group, int bus, bool with_call_data = false, const access_address &address = {});
void cre_jonc_t0(int group);  // all its buses

// The accesses of a SIP group work in pairs: one is the network's side for the other.
struct sip_lap_pair {
    std::int16_t network_side = -1, user_side = -1;
};
struct sip_group_laps {
    std::int16_t group = -1;  // -1: free
    std::int16_t pair_count = 0;
    bounded_array<sip_lap_pair, 0, 15> pairs{};
};
inline bounded_array<sip_group_laps, 0, 299> tab_LAP_SIP;

// Enters the access `number`, from 1, at its place in the hybrid crystal. Traps when there is no room for it.
void set_lap_link_according_to_sip_acces(int coupler, int position, int number, bool mode_reseau, int group);

void release_it(int first, int last);  // frees the time slots of the equipment in a run of tabeqt

// Assigned accesses by kind.
struct access_counts {
    int t2 = 0, t0 = 0, s0 = 0, virtual_accesses = 0;
    int dpnss = 0;  // those of the data boards
};
access_counts nb_acces_num();
access_counts nb_acces_ktx();  // those with the protocol of the private network

// The `type` of the rows of ADRFICT that are accesses over IP.
constexpr int adrfict_sip_access = 4, adrfict_private_ip_access = 5;
int count_sip(int type, int asso_cr);  // such rows; 0 when they cannot be counted

// Asked by the running exchange.

// Take the group's trunks from an access, which is unassigned again. The numbers of the fictive ones are
// free.
void del_jonc_t2(const access_address &address, int group);
void del_fictif_jonc_t0(int bus);

// The trunks of a group take its cat_signa.
void update_category_t0(int group);
void update_category_t2(int group);

// The equipment of the half call that has a B channel, -1 when there is none.
int FindNeqtCHFromBchannel(const access_address &address, int channel, bool t1);

void clean_tab_LAP_SIP(int group);
void release_it_bus(const access_address &address, int count);  // the time slots of its `count` - 1 channels
void delete_hyb_atm(const access_address &address);             // takes a hybrid access from its terminal
