// The loaders of the data points: the subscribers and services behind the gunners, with their further
// addresses and their permanent circuits. A point that its gunner refuses is none, and one that a second row
// claims stays as the first has it. All need the gunners.
#pragma once

#include <bitset>
#include <cstdint>

#include "datanet/x25_networks.h"
#include "trunks/x25_area.h"

// What a point has subscribed to. The fields without a comment are the columns of TABDATAPT and X31DESC.
struct x25_subscription {
    bool X25_format, Fast_select, Flow_cont_neg, Classdebit_neg, Removed_by_netw, Keep_dest_addr,
        In_Call_Addr;
    bool CUG_Right, Call_Rout_Right, Call_Bypass_Right, Systematic_ReRout, Ext_ReRout_Transit,
        Rev_charg_accept;
    bool nmc_pres, add_list, Gateway;
    std::int16_t nmc_ident, packet_net;
    std::uint8_t Lg_max_call_addr, Lg_max_X_call_addr, Cat_TiR;
    x25_priorities priorities;
    base_string<15> substitute_address;  // that its calls are rerouted to
    base_string<15> Subs_num_val;
    const x25_network *network;  // that of packet_net; null when there is none
    std::bitset<32> addresses;   // its entries in x25_netw_access_tab
    std::int16_t Adj_node;       // of its gunner; `circuit_net` of an X.31 point

    // Of TABDATAPT alone.
    bool Barring_in, Barring_out, Call_Addr_Mod_Right, Dce_mode, Keep_Network_Prefix, Charged_network;
    bool Subs_num_ins, Dr_Recfg_Auto, Recfg_Auto_Syst, Typ_Milit, Droit_Prio;
    std::uint8_t Specific_Network;
    base_string<10> PNIA_Addr;

    // Of X31DESC alone.
    bool Full_duplex, default_acces;
    std::int16_t num_channel = -1;
};

// The address of a point in another packet network, by x25add_id.
struct x25_network_access {
    std::int16_t packet_net = -1;
    base_string<8> address;
};
inline bounded_array<x25_network_access, 0, 31> x25_netw_access_tab;

// Points that the packet handler knows by their role.
enum special_point {
    application_point_108,
    application_point_134,
    management_point,
    identified_management_point,
    x31_management_point,
    identified_x31_management_point,
    application_point_194,
};
constexpr std::int16_t no_special_point = 255;
inline bounded_array<std::int16_t, 0, 11> physNulogTab;

inline bool global_cvp_update;  // there are permanent circuits to open

// Reads TABDATAPT and X25ADD, and fills nulog_point gunner by gunner; rows of a gunner that does not exist
// are not looked at. Needs the networks, the stations and the numbering plan.
void ini_x25datapoint();

// Reads X31DESC and X25ADD; fills tab_x31_desc_ptr and gives each descriptor its point. An identifier that is
// too high ends the table. Comes behind the other points.
void ini_x31desc();

// Reads X25PVC and gives the points of TABDATAPT their permanent circuits. A row that names two points ends
// it.
void inix25pvc();
