// What the X.25 packet engine of a running exchange keeps, as far as the exchange looks into it. The engine
// fills these records; beside these programs it does not run, and they are empty.
#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <vector>

#include "base/remanent_table.h"
#include "trunks/x25_area.h"

// The costs that mark a path as unreachable, and where the cost classes 1 to 3 end.
inline auto ad_max_cost = all_entries<bounded_array<std::uint32_t, 0, 7>>(0xFFFFU);
inline bounded_array<std::uint32_t, 1, 3> as_tab_esc1;

struct engine_configuration {
    std::vector<int> remote_pabxs;  // nodes
};
inline engine_configuration security_object;

// What leads to an external network.
struct trunk_descriptor {
    std::uint8_t network = 0;
    bool vpn_overflow = false;
};
inline bounded_array<trunk_descriptor *, 0, last_x25_network - 1> ap_trnk__tab;

// A link of layer 2. They are made in buckets, and a LAP lists its own.
struct l2_link {
    std::uint8_t tei = 0, profile = 0;
    bool active = false;
};
using l2_bucket = std::array<l2_link, 16>;
inline std::map<int, l2_bucket> l2_buckets;  // by number
using lap_links = std::vector<l2_link *>;
inline std::map<int, lap_links> av_lap_tab;  // by gunner; 0 is the internal one

// These answer null when there is none.
l2_link *fp_LapSearchL2WithTei(int lap, int tei);
l2_link *find_acces_point(int number);  // in the internal LAP, whose points count from 100

struct frame_relay_table {
    bool in_service = false;
    std::uint16_t key = 0;
    std::map<int, l2_link> by_tei;
};
inline std::array<frame_relay_table *, 10> ap_FR_Quelvo_Tab;

// The links from this node to one other, at most 24.
struct cluster_link {
    std::int16_t gunner = no_gunner;
    bool in_service = false, established = false, carries_traffic = false;
};
struct link_cluster {
    static constexpr int virtual_kind = 3;
    std::uint8_t node = 0, kind = 0;
    std::vector<cluster_link> links;
};
struct outgoing_links {
    std::vector<link_cluster> clusters;
    bool cost_changed = false, update_due = false;
};
inline outgoing_links s_node_desc;

// Asked by the running exchange.

// These answer null when there is none.
trunk_descriptor *fp_trnk_find(int network);
l2_link *fp_FindL2InBucket(int l2);
DescAcces *fp_GetDefaultAccesPoint(int key);
const std::uint32_t *fp_GetLapProfil(const access_address &terminal);  // in as_lapB_prof_tab
l2_link *fp_GetTeiInfo(int key, int tei);                              // of a TEI from 128 on

// The time slots of one quality towards a node.
struct service_slots {
    slot_counts total, used;
};
inline int fb_get_nb_free_mixt_ts(const service_slots &slots) { return slots.total.mixed - slots.used.mixed; }
inline int fb_get_nb_free_outg_ts(const service_slots &slots) {
    return slots.total.outgoing - slots.used.outgoing + fb_get_nb_free_mixt_ts(slots);
}

void fv_set_lk_cost_changed();

// The last cluster towards a node, a virtual one only with `all`; null when there is none.
link_cluster *fp_out_find(int node, bool all);

// The gunners of the links in service towards a node, ended by no_gunner. False when it has no cluster.
bool fb_ListAllLinkCluster(int node, std::vector<std::int16_t> &gunners);

// The link to send on: an established one if there is any, and then `found` is set. Null when none is in
// service.
const cluster_link *fp_ExtX25d_get_activ_lap(const link_cluster &cluster, bool &found);
