/*
 * Looks up trunks, level 2 links, access points and clusters of links in the tables of the packet
 * network. Most functions return a pointer to the stored record, or null when nothing fits, so
 * callers have to test the result.
 */
#include "trunks/network/packet_engine.h"

#include <algorithm>

trunk_descriptor *fp_trnk_find(int network) {
    trunk_descriptor *found = record_at(ap_trnk__tab, network);
    return found != nullptr && found->network == network ? found : nullptr;
}

l2_link *fp_FindL2InBucket(int l2) {
    // A negative l2 has to be refused: -1 divided by the size rounds to bucket 0, and the
    // remainder would index before its start.
    constexpr int bucket_size = std::tuple_size_v<l2_bucket>;
    const auto bucket = l2_buckets.find(l2 / bucket_size);
    return l2 < 0 || bucket == l2_buckets.end() ? nullptr : &bucket->second[l2 % bucket_size];
}

l2_link *fp_LapSearchL2WithTei(int lap, int tei) {
    const auto links = av_lap_tab.find(lap);
    if (links == av_lap_tab.end()) return nullptr;
    const auto found = std::ranges::find(links->second, tei, &l2_link::tei);
    return found == links->second.end() ? nullptr : *found;
}

l2_link *find_acces_point(int number) {
    // Points count from 100: number 103 is TEI 3 on lap 0.
    constexpr int internal_lap = 0, first_point = 100;
    return fp_LapSearchL2WithTei(internal_lap, number - first_point);
}

DescAcces *fp_GetDefaultAccesPoint(int key) { return point_of_gunner(default_points_gunner, key); }

const std::uint32_t *fp_GetLapProfil(const access_address &terminal) {
    const l2_link *link =
        fp_LapSearchL2WithTei(get_lap(terminal.crystal, terminal.coupler, terminal.position), 0);
    return link != nullptr && as_lapB_prof_tab.contains(link->profile) ? &as_lapB_prof_tab[link->profile]
                                                                       : nullptr;
}

l2_link *fp_GetTeiInfo(int key, int tei) {
    constexpr int frame_relay_mark = 0x80;
    // The mark stays part of the key: 0x85 is looked up as 0x85, while 0x05 is refused at once.
    if ((tei & frame_relay_mark) == 0) return nullptr;
    for (frame_relay_table *table : ap_FR_Quelvo_Tab) {
        if (table == nullptr || !table->in_service || table->key != key) continue;
        if (const auto found = table->by_tei.find(tei); found != table->by_tei.end()) return &found->second;
    }
    return nullptr;
}

void fv_set_lk_cost_changed() { s_node_desc.cost_changed = s_node_desc.update_due = true; }

link_cluster *fp_out_find(int node, bool all) {
    // Searched from the back, so the last of several matching clusters wins.
    for (auto each = s_node_desc.clusters.rbegin(); each != s_node_desc.clusters.rend(); ++each)
        if (each->node == node && (all || each->kind != link_cluster::virtual_kind)) return &*each;
    return nullptr;
}

bool fb_ListAllLinkCluster(int node, std::vector<std::int16_t> &gunners) {
    gunners.clear();
    const link_cluster *cluster = fp_out_find(node, true);
    if (cluster != nullptr)
        for (const cluster_link &link : cluster->links)
            if (link.in_service) gunners.push_back(link.gunner);
    // Ends the list in every case. Without a cluster it is the only entry, and the result tells
    // that from a cluster with no link in service.
    gunners.push_back(no_gunner);
    return cluster != nullptr;
}

// An established link is returned at once, except the first one without traffic, which is kept as
// candidate in case another follows. With none established, found is false and the last link in
// service that is not in standby is returned, or null if there is none.
const cluster_link *fp_ExtX25d_get_activ_lap(const link_cluster &cluster, bool &found) {
    const cluster_link *candidate = nullptr, *fallback = nullptr;
    for (const cluster_link &link : cluster.links) {
        if (!link.in_service || recup_type_tireur(link.gunner).type == gunner_in_standby) continue;
        if (link.established && !link.carries_traffic && candidate == nullptr) {
            candidate = &link;
        } else if (link.established) {
            found = true;
            return &link;
        } else {
            fallback = &link;
        }
    }
    found = candidate != nullptr;
    return found ? candidate : fallback;
}
