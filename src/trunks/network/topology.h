// The private network as the X.25 packet engine routes over it: nodes, the links between them, and for each
// external network its gates, the nodes that give access to it. The records come from the X.25 area; an
// operation that finds it full answers null. The engine computes the costs, which begin as unreachable.
#pragma once

#include <array>
#include <bitset>
#include <cstdint>
#include <span>

#include "base/remanent_table.h"
#include "check/dimensions.h"
#include "trunks/x25_area.h"

constexpr int network_nodes = last_node + 1;

struct path_cost {
    static constexpr std::uint8_t most_hops = 31, longest_delay = 127;
    std::array<std::uint32_t, 8> costs{};
    std::uint8_t hops = 0, delay = 0;

    static path_cost unreachable();
    bool operator==(const path_cost &) const = default;
};

// What nodes offer to the network. Bit n is service n; there are the services 0, 3, 4 and 5.
using node_services = std::bitset<8>;

struct LinkDesc;
struct OVpnItem;

struct NodeDesc {
    static constexpr int area_bytes = 1660;
    static constexpr topology_record area_kind = TS_NODE_DESCR;
    static constexpr std::uint8_t unknown_version = 15;

    std::uint8_t number = 0, version = unknown_version;
    std::uint8_t link_count = 0;
    std::uint8_t state = 128;
    std::uint8_t routing_mark = 100;  // service 5 changes it, unless it is fixed
    bool routing_mark_fixed = false;
    node_services services;
    std::array<std::uint32_t, 8> counters{};
    std::array<path_cost, 3> paths{};
    std::array<std::array<std::array<path_cost, 5>, 3>, 2> variant_paths{};

    // Its links to higher nodes, by rising number, and to lower nodes, by falling number.
    LinkDesc *links_up = nullptr, *links_down = nullptr;
};

struct GateDesc {
    static constexpr int area_bytes = 96;
    static constexpr topology_record area_kind = TS_GATE_DESCR;

    GateDesc *next = nullptr;  // of its network
    NodeDesc *node = nullptr;
    std::uint8_t network = 0;
    bool master_mode = false;
    path_cost cost;
};

struct LinkDesc {
    static constexpr int area_bytes = 124;
    static constexpr topology_record area_kind = TS_LK_DESCR;

    NodeDesc *lower = nullptr, *higher = nullptr;
    LinkDesc *next_up = nullptr, *next_down = nullptr;  // of the lower end, and of the higher one
    LinkDesc *next = nullptr, *previous = nullptr;      // of all links
    path_cost cost;
    std::array<std::uint32_t, 5> counters{};
    std::uint8_t link_kind = 4, gunner_type = gunner_unusable;  // until the engine knows them

    // How calls between the two overflow; all null unless it is complete.
    struct vpn_overflow {
        OVpnItem *item = nullptr;
        GateDesc *lower_gate = nullptr, *higher_gate = nullptr;
    } overflow;
};

// Whether `a` is the master of the two.
bool fb_decid_master(int a, int b);

// Asked by the running exchange.

// Nodes.

inline bounded_array<NodeDesc *, 0, network_nodes - 1> ap_nd_tab;
inline std::uint8_t b_NumberOfNodes, d_NodeNumbSup;  // how many, and the highest
NodeDesc *ps_root();                                 // this node; null until it is entered

void fv_nd_tab_self_init();  // forgets them all
enum node_answer { node_refused, node_entered, node_known };
node_answer fv_topo_add_node(int node);
int fb_get_node_version(int node);  // of one that exists

// Links.

inline LinkDesc *all_links;  // the newest first

LinkDesc *fp_topo_link(int a, int b);  // made when it is missing; null when one of the nodes is
LinkDesc *fp_LinkDesc_new();
void fv_add_list(LinkDesc &link, LinkDesc *&head);
void fv_rem_list(LinkDesc &link, LinkDesc *&head);

int fb_CostToIndex(std::uint32_t cost, bool reachable);  // its class, 0 to 5

// Gates.

inline bounded_array<GateDesc *, 0, last_x25_network> as_net__tab;  // by network, the newest first
inline GateDesc *ps_free_GateDesc_list;
inline bool b_net_status;  // a gate has been asked for

GateDesc **fp_find_network(int network);                    // null for what is no network
GateDesc *fp_find_acces_node(int network, NodeDesc &node);  // made when it is missing
GateDesc *fp_find_GateDesc_by_node(GateDesc *gates, const NodeDesc &node);
GateDesc *fp_NetDesc_create_GateDesc(int network, NodeDesc &node);
void fv_NetDesc_delete_GateDesc(GateDesc *&gates, GateDesc *gate);
GateDesc *fp_GateDesc_new();  // a freed one first
void fv_GateDesc_init(GateDesc &gate);
void fv_GateDesc_free(GateDesc &gate);
void fv_init_list_of_free_gate();
void fv_GateDescSetCostToInfinite(GateDesc &gate);
void fv_ResetGateDescOnUnreachedNode(const NodeDesc &node);

// As fb_decid_master, but the higher priority wins, and a remote PABX may have to yield first.

bool fb_determ_master_mode(int a, int b, int priority_a, int priority_b);
bool fb_is_PABX_deporte(int node);

// Services. The network has one as soon as a node offers it, and loses it when the last node withdraws it in
// a message.

inline node_services s_netw_service;

void fv_serv_desc_set(node_services &services, int service, bool on);
int fb_get_serv_info(int service, bool on,
                     NodeDesc &node);  // applies it; the bytes of its entry in a message
// Answers once for each entry of a message that is read, and false at any other time.
bool fb_other_node_gets_same_serv(const NodeDesc &node, int service);
void fv_serv_desc_calc_after_nd_init(NodeDesc &node);  // it keeps only what this node has too

// A message has two bytes of header, then entries of a service and whether it is on.
void fv_get_info_from_serv_msg(std::span<const std::uint8_t> message, NodeDesc &sender);
// This node takes the services of the fourth byte, if that has any and the sender is known.
void fv_NewGetInfoFromServ(std::span<const std::uint8_t, 4> data, int sender);

// The services of the system parameters: given to this node, as entries of a message, compared with others.
void fv_service_init_from_x25_sys_param();
std::array<std::uint8_t, 10> fb_put_serv_flag_into_updt();
bool fb_service_diff(node_services services);
