// Nodes, the links between them and the gates to other networks, each found or made; then who is master of a
// pair, and which services nodes offer.
#include "trunks/network/topology.h"

#include <algorithm>
#include <utility>

#include "base/byte.h"
#include "check/general_data.h"
#include "trunks/network/packet_engine.h"

namespace {

constexpr int known_services[] = {0, 3, 4, 5};
constexpr int entry_bytes = 2;

bool reading_service_message;

bool is_service(int service) { return std::ranges::count(known_services, service) != 0; }

void withdraw_from_network(const NodeDesc &node, int service) {
    if (!fb_other_node_gets_same_serv(node, service)) s_netw_service[service] = false;
}

void fv_lk_adj(LinkDesc &link) {
    LinkDesc **up = &link.lower->links_up;
    while (*up != nullptr && (*up)->higher->number < link.higher->number) up = &(*up)->next_up;
    if (*up != nullptr && (*up)->higher == link.higher) return;
    link.next_up = std::exchange(*up, &link);

    LinkDesc **down = &link.higher->links_down;
    while (*down != nullptr && (*down)->lower->number >= link.lower->number) down = &(*down)->next_down;
    link.next_down = std::exchange(*down, &link);
}

}  // namespace

path_cost path_cost::unreachable() { return {std::to_array(ad_max_cost.items), most_hops, longest_delay}; }

NodeDesc *ps_root() { return record_at(ap_nd_tab, site_noeud_x25); }

void fv_nd_tab_self_init() {
    ap_nd_tab = {};
    b_NumberOfNodes = d_NodeNumbSup = 0;
}

node_answer fv_topo_add_node(int number) {
    if (!ap_nd_tab.contains(number)) return node_refused;
    NodeDesc *&node = ap_nd_tab[number];
    if (node != nullptr && node->number == number) return node_known;
    if (node == nullptr) {
        node = fb_malloc<NodeDesc>();
        if (node == nullptr) return node_refused;
        ++b_NumberOfNodes;
    }
    *node = {.number = byte(number), .services = node->services};
    node->paths.fill(path_cost::unreachable());
    for (auto &variant : node->variant_paths)
        for (auto &paths : variant) paths.fill(path_cost::unreachable());
    fv_serv_desc_calc_after_nd_init(*node);
    d_NodeNumbSup = std::max(d_NodeNumbSup, node->number);
    return node_entered;
}

int fb_get_node_version(int node) {
    if (ap_nd_tab[node] == nullptr) trap();
    return ap_nd_tab[node]->version;
}

LinkDesc *fp_topo_link(int a, int b) {
    NodeDesc *lower = record_at(ap_nd_tab, std::min(a, b)), *higher = record_at(ap_nd_tab, std::max(a, b));
    if (lower == nullptr || higher == nullptr) return nullptr;
    for (LinkDesc *link = lower->links_up; link != nullptr; link = link->next_up)
        if (link->higher == higher) return link;

    LinkDesc *link = fp_LinkDesc_new();
    if (link == nullptr) return nullptr;
    link->lower = lower;
    link->higher = higher;
    fv_lk_adj(*link);
    ++lower->link_count;
    ++higher->link_count;
    return link;
}

LinkDesc *fp_LinkDesc_new() {
    LinkDesc *link = fb_malloc<LinkDesc>();
    if (link == nullptr) return nullptr;
    link->cost = path_cost::unreachable();
    fv_add_list(*link, all_links);
    return link;
}

void fv_add_list(LinkDesc &link, LinkDesc *&head) {
    link.previous = nullptr;
    link.next = std::exchange(head, &link);
    if (link.next != nullptr) link.next->previous = &link;
}

void fv_rem_list(LinkDesc &link, LinkDesc *&head) {
    (link.previous == nullptr ? head : link.previous->next) = link.next;
    if (link.next != nullptr) link.next->previous = link.previous;
    link.next = link.previous = nullptr;
}

int fb_CostToIndex(std::uint32_t cost, bool reachable) {
    constexpr std::uint32_t highest_finite_cost = 0xFFF9;
    constexpr int costly_but_reachable = 0, costly = 4, infinite = 5;
    for (int cost_class = as_tab_esc1.lowest(); cost_class <= as_tab_esc1.highest(); ++cost_class)
        if (cost < as_tab_esc1[cost_class]) return cost_class;
    if (cost > highest_finite_cost) return infinite;
    return reachable ? costly_but_reachable : costly;
}

GateDesc **fp_find_network(int network) {
    return as_net__tab.contains(network) ? &as_net__tab[network] : nullptr;
}

GateDesc *fp_find_acces_node(int network, NodeDesc &node) {
    GateDesc **gates = fp_find_network(network);
    if (gates == nullptr) return nullptr;
    b_net_status = true;
    GateDesc *gate = fp_find_GateDesc_by_node(*gates, node);
    return gate != nullptr ? gate : fp_NetDesc_create_GateDesc(network, node);
}

GateDesc *fp_find_GateDesc_by_node(GateDesc *gates, const NodeDesc &node) {
    while (gates != nullptr && gates->node != &node) gates = gates->next;
    return gates;
}

GateDesc *fp_NetDesc_create_GateDesc(int network, NodeDesc &node) {
    GateDesc *&gates = as_net__tab[network];
    GateDesc *gate = fp_GateDesc_new();
    if (gate == nullptr) return nullptr;
    fv_GateDesc_init(*gate);
    gate->node = &node;
    gate->network = byte(network);
    gate->next = std::exchange(gates, gate);
    return gate;
}

void fv_NetDesc_delete_GateDesc(GateDesc *&gates, GateDesc *gate) {
    GateDesc **place = &gates;
    while (*place != nullptr && *place != gate) place = &(*place)->next;
    if (*place == nullptr) return;
    *place = gate->next;
    fv_GateDesc_free(*gate);
}

GateDesc *fp_GateDesc_new() {
    if (ps_free_GateDesc_list == nullptr) return fb_malloc<GateDesc>();
    return std::exchange(ps_free_GateDesc_list, ps_free_GateDesc_list->next);
}

void fv_GateDesc_init(GateDesc &gate) {
    gate.master_mode = s_syst_x25.remote_pabx_is_slave();
    gate.next = nullptr;
    fv_GateDescSetCostToInfinite(gate);
}

void fv_GateDesc_free(GateDesc &gate) {
    gate.node = nullptr;
    gate.next = std::exchange(ps_free_GateDesc_list, &gate);
}

void fv_init_list_of_free_gate() { ps_free_GateDesc_list = nullptr; }

void fv_GateDescSetCostToInfinite(GateDesc &gate) { gate.cost = path_cost::unreachable(); }

void fv_ResetGateDescOnUnreachedNode(const NodeDesc &node) {
    for (GateDesc *gates : as_net__tab)
        if (GateDesc *gate = fp_find_GateDesc_by_node(gates, node)) fv_GateDescSetCostToInfinite(*gate);
}

bool fb_decid_master(int a, int b) {
    if (a % 2 != b % 2) return a % 2 == 0;
    return a % 3 == b % 3 ? a > b : a % 3 > b % 3;
}

bool fb_determ_master_mode(int a, int b, int priority_a, int priority_b) {
    if (s_syst_x25.remote_pabx_is_slave() && fb_is_PABX_deporte(a) != fb_is_PABX_deporte(b))
        return fb_is_PABX_deporte(b);
    return priority_a == priority_b ? fb_decid_master(a, b) : priority_b < priority_a;
}

bool fb_is_PABX_deporte(int node) { return std::ranges::count(security_object.remote_pabxs, node) != 0; }

void fv_serv_desc_set(node_services &services, int service, bool on) {
    if (is_service(service)) services[service] = on;
}

int fb_get_serv_info(int service, bool on, NodeDesc &node) {
    constexpr int marking_service = 5, its_mark = 32;
    if (!is_service(service)) return entry_bytes;
    const bool had_it = node.services[service];
    fv_serv_desc_set(node.services, service, on);
    if (on) s_netw_service[service] = true;
    if (on && service == marking_service && !node.routing_mark_fixed) node.routing_mark = its_mark;
    if (!on && had_it) withdraw_from_network(node, service);
    return entry_bytes;
}

bool fb_other_node_gets_same_serv(const NodeDesc &node, int service) {
    if (!std::exchange(reading_service_message, false) || !is_service(service)) return false;
    return std::ranges::any_of(ap_nd_tab, [&](const NodeDesc *other) {
        return other != nullptr && other != &node && other->services[service];
    });
}

void fv_serv_desc_calc_after_nd_init(NodeDesc &node) {
    for (const int service : known_services) {
        if (!node.services[service] || (ps_root() != nullptr && ps_root()->services[service])) continue;
        node.services[service] = false;
        withdraw_from_network(node, service);
    }
}

void fv_get_info_from_serv_msg(std::span<const std::uint8_t> message, NodeDesc &sender) {
    constexpr std::size_t header_bytes = 2;
    for (std::size_t at = header_bytes; at + entry_bytes <= message.size();) {
        reading_service_message = true;
        at += fb_get_serv_info(message[at] & 0x0F, message[at + 1] != 0, sender);
    }
    reading_service_message = false;
}

void fv_NewGetInfoFromServ(std::span<const std::uint8_t, 4> data, int sender) {
    constexpr int first_service_bit = 3, has_services = 7;
    const std::bitset<8> bits = data[3];
    if (!bits[has_services] || record_at(ap_nd_tab, sender) == nullptr || ps_root() == nullptr) return;
    for (int bit = first_service_bit; const int service : known_services)
        fb_get_serv_info(service, bits[bit++], *ps_root());
}

void fv_service_init_from_x25_sys_param() {
    if (ps_root() == nullptr) return;
    for (const int service : known_services)
        fb_get_serv_info(service, s_syst_x25.offers(service), *ps_root());
}

std::array<std::uint8_t, 10> fb_put_serv_flag_into_updt() {
    constexpr int code_of_service_0 = 16;
    std::array<std::uint8_t, 10> entries;
    for (std::size_t at = 0; const int service : {0, 3, 4, 5, 1}) {
        entries[at++] = byte(code_of_service_0 + service);
        entries[at++] = s_syst_x25.offers(service);
    }
    return entries;
}

bool fb_service_diff(node_services services) {
    return std::ranges::any_of(known_services,
                               [&](int service) { return services[service] != s_syst_x25.offers(service); });
}
