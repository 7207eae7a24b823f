// Overflows: their records, and the link between two nodes that each belongs to. Then the ways of signalling,
// local parts and virtual channels: when one is changed or freed, its connection is cleared, its process told
// and its waiting packets dropped.
#include "trunks/network/vpn.h"

#include <algorithm>
#include <utility>

#include "base/byte.h"
#include "base/call_server.h"
#include "base/fixed_file.h"
#include "base/is_one_of.h"
#include "check/general_data.h"
#include "translator/plan/numbering_plan.h"
#include "trunks/network/packet_engine.h"

namespace {

constexpr int way_freed = 474, way_modified = 476;  // events

void tell_process(const signalling_way &way, int event) {
    constexpr int by_management = 216, head_bytes = 4, cause_bytes = 2;
    if (way.process == -1) return;
    fixed_record message(head_bytes + cause_bytes);
    message.put<std::int16_t>(0, cause_bytes);
    message.put<std::int16_t>(head_bytes, by_management);
    sendlgevt(way.process, event, message.bytes());
}

void send_clear_request(const signalling_way &way, way_kind kind) {
    constexpr int packet_bytes = 11, first_point = 100, modulo_8 = 0x10, clear_request = 19;
    constexpr std::uint8_t nobody = 255;
    fixed_record packet(packet_bytes);
    packet.put<std::int16_t>(0, packet_bytes);
    packet.put<std::uint8_t>(4, {byte(kind - first_point), 0, byte(modulo_8 + (way.virtual_link >> 8 & 3)),
                                 byte(way.virtual_link), clear_request});
    fv_update_vl_table(way.virtual_link, {nobody, nobody, 1}, kind);
    shoot_packet(packet.bytes());
}

// A connection over X.25 is cleared by a packet; a process holds the others, if `has_process`.
void release(signalling_way &way, way_kind kind, bool has_process, int node, int access) {
    if (way.connected && way.signalling == sig_on_x25) send_clear_request(way, kind);
    if (way.connected && has_process) tell_process(way, way_modified);
    way.connected = false;
    way.state = 0;
    fv_lib_all_sig_pack(way, node, access);
}

bool channel_has_process(int signalling) {
    return is_one_of(signalling, {sig_on_b_channel, sig_on_ip, sig_on_dialled_connection});
}

// False when it was free already.
template <class Pool>
bool free_packet(Pool &pool, int index) {
    waiting_packet &packet = pool.packets[index];
    if (packet.message != nullptr) libmessage(std::exchange(packet.message, nullptr));
    if (std::exchange(packet.free, true)) return false;
    packet.next = std::exchange(pool.first_free, static_cast<std::int16_t>(index));
    return true;
}

template <class Pool>
void free_chain(Pool &pool, int packet, void (*free_one)(int)) {
    while (packet != -1 && !pool.packets[packet].free)
        free_one(std::exchange(packet, pool.packets[packet].next));
}

void fv_purge_sig_pack(int node, int access) {
    while (void *message = get_sig(node, access)) libmessage(message);
    while (void *message = get_vir(node)) libmessage(message);
}

bool is_active(way_kind kind) {
    const l2_link *point = find_acces_point(kind);
    return point != nullptr && point->active;
}

bool uses_ip(const signalling_way *way) {
    return way != nullptr && !way->free && way->signalling == sig_on_ip;
}

bool some_local_part_uses_ip() {
    for (int node = 0; node < network_nodes; ++node)
        for (const HybridAcces &access : as_HybridSigDesc[node])
            if (node != site_noeud_x25 && (uses_ip(access.main) || uses_ip(access.twin))) return true;
    return false;
}

GateDesc *gate_of(int node, int network) {
    GateDesc *gate = fp_find_acces_node(network, *ap_nd_tab[node]);
    if (trunk_descriptor *trunk = fp_trnk_find(network);
        trunk != nullptr && gate != nullptr && node == site_noeud_x25)
        trunk->vpn_overflow = true;
    return gate;
}

}  // namespace

void fv_OVpnItem_tab_init() { as_OVpnTab = {}; }

OVpnItem *fp_OVpnItem_alloc(int a, int b) {
    if (a >= b) return nullptr;
    OVpnItem &item = as_OVpnTab[a][b];
    if (item.descr == nullptr) item.descr = fb_malloc<OVpnDescr>();
    return item.descr == nullptr ? nullptr : &item;
}

void fv_OVpnItem_free(OVpnItem &item) {
    if (item.descr != nullptr) fv_OVpnDescr_free(*item.descr);
    fv_OVpnItem_init(item);
}

void fv_OVpnDescr_free(OVpnDescr &descr) {
    fv_OVpnDescr_init(descr);
    descr.free = true;
}

OVpnDescr *fp_get_OvpnDescr(int a, int b) {
    const bool known = as_OVpnTab.contains(a) && as_OVpnTab.contains(b);
    return known ? as_OVpnTab[std::min(a, b)][std::max(a, b)].descr : nullptr;
}

void fv_OVpnDescr_create_link(OVpnItem &item) {
    if (item.descr == nullptr) return;
    const OVpnDescr &descr = *item.descr;
    fv_topo_add_node(descr.node_1);
    fv_topo_add_node(descr.node_2);
    LinkDesc *link = fp_topo_link(descr.node_1, descr.node_2);
    if (link == nullptr) return;
    link->overflow = {&item, gate_of(descr.node_1, descr.net_1), gate_of(descr.node_2, descr.net_2)};
    if (link->overflow.lower_gate != nullptr && link->overflow.higher_gate != nullptr)
        ++b_OVpn_is_enabled;
    else
        link->overflow = {};
}

void fv_OVpnDescr_delete_link(const OVpnItem &item) {
    if (item.descr == nullptr) return;
    if (LinkDesc *link = fp_topo_link(item.descr->node_1, item.descr->node_2)) link->overflow = {};
}

void fv_free_sig_paq(int packet) { free_packet(as_Sig_Pack, packet); }

void fv_free_ip_paq(int packet) {
    if (free_packet(as_Ip_Pack, packet)) --NbIpPackAlloc;
}

void fv_init_HybridSigDesc() {
    for (hybrid_accesses &accesses : as_HybridSigDesc)
        for (HybridAcces &access : accesses) access.main = access.twin = nullptr;
}

void fv_OVpnLocPart_create(OVpnLocPart &part) {
    part.free = false;
    fv_init_tempo_ctrl_flux_ip();
}

void fv_OVpnLocPart_free(OVpnLocPart &part) {
    tell_process(part, way_freed);
    part.free = true;
    part.called_number = {};
    fv_init_tempo_ctrl_flux_ip();
}

void fv_CanalVirtuel_create(CanalVirtuel &channel) {
    channel.free = false;
    fv_init_tempo_ctrl_flux_ip();
}

void fv_CanalVirtuel_free(CanalVirtuel &channel) {
    channel.free = true;
    channel.signalling = 0;
    channel.called_number = {};
    channel.called_digits = {};
    fv_init_tempo_ctrl_flux_ip();
}

void fv_OVpnLocPart_modif(OVpnLocPart &part, int node, int access) {
    const bool on_bus_or_atm =
        part.signalling >= sig_on_d_channel_with_prefix && part.signalling <= sig_on_switched_atm;
    release(part, way_of_local_part, channel_has_process(part.signalling) || on_bus_or_atm, node, access);
}

void fv_CanalVirtuel_modif(CanalVirtuel &channel, int node) {
    release(channel, way_of_virtual_channel, channel_has_process(channel.signalling), node, 0);
    channel.counters = {};
}

void fv_lib_all_sig_pack(signalling_way &way, int node, int access) {
    for (const signalling_way::packet_chain &chain : way.chains) {
        if (way.signalling == sig_on_x25) free_chain(as_Sig_Pack, chain.head, fv_free_sig_paq);
        if (way.signalling == sig_on_ip) free_chain(as_Ip_Pack, chain.head, fv_free_ip_paq);
    }
    way.chains = {};
    if (b_X25_is_started) fv_purge_sig_pack(node, access);
}

void fv_update_vl_table(int virtual_link, virtual_link_owner owner, way_kind kind) {
    if (kind == way_of_virtual_channel)
        as_vpn_vl_tab[virtual_link].channel = {owner.node, owner.access, 1};
    else
        as_vpn_vl_tab[virtual_link].local_part = owner;
}

void fv_init_tempo_ctrl_flux_ip() {
    constexpr int at_rest = 60000, unit = 100, usual_base = 3;
    const bool over_ip = (is_active(way_of_local_part) && some_local_part_uses_ip()) ||
                         (is_active(way_of_virtual_channel) &&
                          std::ranges::any_of(RemaCanalVirtuel,
                                              [](const CanalVirtuel &channel) { return uses_ip(&channel); }));
    const int base = s_syst_x25.flow_control_base();
    tempo_ctrl_flux_ip = over_ip ? unit * (base == 0 ? usual_base : base) : at_rest;
}

void ini_tab_vpn() {
    for (local_vpn &vpn : Local_VPN_Table) {
        vpn.defined = !vpn.number.empty();
        if (!vpn.defined) vpn.info = 0;
        vpn.neqt = -1;
    }
}

void ini_tab_trans_isvpn() {
    iden_trans_isvpn = 1;
    tab_trans_isvpn = {};
}
