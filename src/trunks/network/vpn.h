// Calls between two nodes that leave the private network's own lines.
//
// They may overflow onto an external network, a virtual private network (VPN): an OVpnDescr says how. Their
// signalling then takes a virtual channel, or a hybrid access, whose end at this node is a local part: a main
// one and perhaps a twin that stands by.
#pragma once

#include <array>
#include <cstdint>

#include "base/digits.h"
#include "base/remanent_table.h"
#include "base/text.h"
#include "trunks/network/topology.h"

// Fields have the names of their columns in VPNLINK.
struct OVpnDescr {
    static constexpr int area_bytes = 20;
    static constexpr topology_record area_kind = TS_OVPN_DESCR;
    static constexpr std::uint8_t no_node = last_node + 1, no_network = last_x25_network + 1;

    std::uint8_t node_1 = no_node, net_1 = no_network, node_2 = no_node, net_2 = no_network;
    bool vpn_right_q0 = true, vpn_right_q1 = true, volume_sys = false;
    std::uint8_t vpn_tax = 30, ip_comp_type = 0, loc_volume = 0;
    std::int16_t ip_max_calls = 0, ip_calls = 0, other_max_calls = 0, other_calls = 0;
    bool free = false;
};

struct OVpnItem {
    OVpnDescr *descr;  // null: calls between the two do not overflow
};
template <class T>
using by_node = bounded_array<T, 0, network_nodes - 1>;
inline by_node<by_node<OVpnItem>> as_OVpnTab;  // [lower node][higher node]
inline std::uint8_t b_OVpn_is_enabled;         // links whose overflow is complete

inline void fv_OVpnItem_init(OVpnItem &item) { item = {}; }
inline void fv_OVpnDescr_init(OVpnDescr &descr) { descr = {}; }
void fv_OVpnItem_tab_init();
// The item of two nodes, with a descriptor. Null unless a is the lower one, and when the X.25 area is full.
OVpnItem *fp_OVpnItem_alloc(int a, int b);

// How signalling reaches the other node: the `sig_mode` of a virtual channel, the `sig_prot` of a local part.
enum vpn_signalling : std::uint8_t {
    sig_on_b_channel = 1,
    sig_on_x25 = 2,
    sig_on_ip = 3,
    sig_on_dialled_connection = 5,
    sig_on_d_channel = 6,
    sig_on_d_channel_with_prefix = 7,  // this and the three that follow are on a bus
    sig_on_last_bus_kind = 10,
    sig_on_atm = 11,
    sig_on_switched_atm = 12,
    sig_on_dfn2 = 13,  // in rows only: stored as sig_on_dialled_connection
};
constexpr bool is_atm_signalling(int kind) { return kind == sig_on_atm || kind == sig_on_switched_atm; }

// Packets that wait to be sent, chained by their index; -1 ends a chain.
struct waiting_packet {
    void *message = nullptr;
    std::int16_t next = -1;
    bool free = false;
};
template <int count>
struct packet_pool {
    bounded_array<waiting_packet, 0, count - 1> packets{};
    std::int16_t first_free = -1;
};
inline packet_pool<200> as_Sig_Pack;
inline packet_pool<1000> as_Ip_Pack;
inline int NbIpPackAlloc;

// What virtual channels and local parts have in common.
struct signalling_way {
    struct packet_chain {
        std::int16_t head = -1, end = -1;
    };

    bool free = true;
    bool master = false;  // this node is, of the two
    std::uint8_t signalling = 0;
    std::uint8_t rate_x25 = 0;
    base_string<31> called_number;
    std::uint32_t ip_address = 0;  // in network order

    // While the exchange runs.
    bool connected = false;
    std::uint8_t state = 0;
    std::array<std::uint8_t, 3> counters{};
    std::int16_t virtual_link = 0;  // in as_vpn_vl_tab
    std::int32_t process = -1;      // that is told when it ends; -1 none
    std::array<packet_chain, 3> chains{};
};

struct CanalVirtuel : signalling_way {
    bool sig_prot = false;
    BTYRQ_numunpack_TA1D called_digits;  // in place of `called_number`, below sig_on_x25
};
inline by_node<CanalVirtuel> RemaCanalVirtuel;

// Most fields have the names of their columns in HYBRIDBUS.
struct OVpnLocPart : signalling_way {
    static constexpr int area_bytes = 100;
    static constexpr topology_record area_kind = TS_OVPN_LOC_PART;

    std::int16_t gunner_id = 0, link_id = 0;
    bool deborde_it = false;  // of the link
    std::uint8_t hybridcpl_id = 0, hybridbus_id = 0, tempo_sig = 0, acces_sig = 0;

    access_address d_channel;
    std::int16_t d_channel_group = -1;  // none
    std::int32_t atm_neqt = -1;
    std::uint8_t dfn2_rate = 0;
    std::int16_t dfn2_address_id = 0;
    std::uint32_t second_ip_address = 0;
    bool encryption = false;
};

struct HybridAcces {
    OVpnLocPart *main = nullptr, *twin = nullptr;
    bool deborde_it = false;  // of the link
    bool twin_alw_etab = false;
    std::uint8_t tempo_etab_twin = 0, tempo_to_twin = 0, tempo_to_main = 0;

    // While the exchange runs.
    std::uint8_t state = 5;
    std::array<std::int16_t, 6> indexes{-1, -1, -1, -1, -1, -1};
};
using hybrid_accesses = bounded_array<HybridAcces, 0, 24>;
inline by_node<hybrid_accesses> as_HybridSigDesc;

inline OVpnLocPart *fp_OVpnLocPart_alloc() { return fb_malloc<OVpnLocPart>(); }  // null: the area is full
inline void fv_OVpnLocPart_init(OVpnLocPart &part) { part = {}; }
inline void fv_CanalVirtuel_init(CanalVirtuel &channel) { channel = {}; }
inline void fv_HybridAcces_init(HybridAcces &access) { access = {}; }
void fv_init_HybridSigDesc();  // no access has a local part

// Put a way in use.
void fv_OVpnLocPart_create(OVpnLocPart &part);
void fv_CanalVirtuel_create(CanalVirtuel &channel);

// The two kinds of ways, by the number of their access point in the packet engine.
enum way_kind { way_of_local_part = 183, way_of_virtual_channel = 184 };

// Who has each virtual link.
struct virtual_link_owner {
    std::uint8_t node, access, state;
};
struct virtual_link_owners {
    virtual_link_owner channel, local_part;
};
inline bounded_array<virtual_link_owners, 0, 127> as_vpn_vl_tab;

// The period of flow control, which is short while a way over IP is in use.
inline std::int32_t tempo_ctrl_flux_ip;
void fv_init_tempo_ctrl_flux_ip();

// Step: marks the entries of Local_VPN_Table that have a prefix, and that no call uses any. Needs the
// numbering plan.
void ini_tab_vpn();

// Calls that cross this node between two VPNs; -1 where there is none.
struct vpn_transit {
    std::array<std::int8_t, 2> nodes{-1, -1};
    std::array<std::int32_t, 2> equipments{-1, -1};
};
inline std::array<vpn_transit, 15> tab_trans_isvpn;
inline std::int16_t iden_trans_isvpn;

// Step: empties tab_trans_isvpn.
void ini_tab_trans_isvpn();

// Asked by the running exchange.

void fv_OVpnItem_free(OVpnItem &item);
void fv_OVpnDescr_free(OVpnDescr &descr);
OVpnDescr *fp_get_OvpnDescr(int a, int b);  // in either order; null when there is none

// Enters the overflow in the topology, with its nodes, their link and their gates; and takes it from the
// link.
void fv_OVpnDescr_create_link(OVpnItem &item);
void fv_OVpnDescr_delete_link(const OVpnItem &item);

// Put a way out of use. A local part tells its process.
void fv_OVpnLocPart_free(OVpnLocPart &part);
void fv_CanalVirtuel_free(CanalVirtuel &channel);

// The management has changed a way: its connection is released and what waits for it is dropped.
void fv_OVpnLocPart_modif(OVpnLocPart &part, int node, int access);
void fv_CanalVirtuel_modif(CanalVirtuel &channel, int node);

// These free the packet's message and the packet; one that is free already stays where it is.
void fv_free_sig_paq(int packet);
void fv_free_ip_paq(int packet);

// Frees the packets in the chains of a way, and the messages that wait in the packet engine: the signalling
// ones of the access and the virtual ones of the node.
void fv_lib_all_sig_pack(signalling_way &way, int node, int access);

void fv_update_vl_table(int virtual_link, virtual_link_owner owner, way_kind kind);  // a channel's state is 1
