// Builds connections in two stages. The first makes the records: connection, extremities, parties,
// descriptors, logical ports. The second lays the route and takes a channel on each of its ports. What fails
// undoes all of it.
#include "datanet/atm/connection_setup.h"

#include <algorithm>

#include "base/byte.h"
#include "datanet/atm/atm_kinds.h"
#include "datanet/atm/logical_ports.h"
#include "datanet/atm_files/crystal_map.h"

namespace {

// Who asks when a set-up works for itself: for a connection's own descriptors, and to undo a connection.
constexpr int appli_of_setup = 14;

// How a stage of a set-up went, and which pool was exhausted.
struct outcome {
    atm_result result = atm_done;
    int resource = 0;

    bool failed() const { return result != atm_done; }
    // The default outcome is success, so this is asked for failures alone. A drained pool is named
    // by its resource, any other failure by the table concerned.
    release_reason reason(reported_table table) const {
        if (result == atm_no_resource) return {incident_no_resource, resource};
        return {incident_inconsistent, table.number};
    }
};
constexpr outcome lacking(int resource) { return {atm_no_resource, resource}; }

bool has_board(const atm_port_position &at) {
    return OK_index_varcpl(at.crystal, at.coupler) && varcpl_rout[at.crystal][at.coupler].neqt_fantome != -1;
}

// A number that is already given is taken as it is, without a check. A position without a board
// gives atm_no_way, one with a board but no such port atm_failed; uti_inimpcxl treats the two
// differently.
atm_result find_port(t_ini_end &end) {
    if (end.neqt != -1) return atm_done;
    if (!has_board(end.position)) return atm_no_way;
    end.neqt = AtmPortFindNeqtByActPosition(end.position.crystal, end.position.coupler, end.position.port);
    return AtmPortBaseFindByNeqt(end.neqt) != nullptr ? atm_done : atm_failed;
}

void forget_records(t_ini_end &end) {
    end.extremity = nullptr;
    end.party = nullptr;
}

s_atm_cnx *new_connection(const t_ini_cnx &setup, bool multipoint) {
    s_atm_cnx *cnx = tab_atm_cnx.record(tab_atm_cnx.alloc(setup.cnx_index));
    if (cnx == nullptr) return nullptr;
    cnx->cnx_type = static_cast<std::uint16_t>(setup.cnx_type);
    cnx->multipoint = multipoint;
    cnx->admin_status = byte(setup.admin_status);
    cnx->aal_type = byte(setup.aal_type);
    cnx->qos_forward = byte(setup.forward.qos_class);
    cnx->qos_backward = byte(setup.backward.qos_class);
    return cnx;
}

bool add_extremity(t_ini_end &end, s_atm_cnx &cnx, bool as_root) {
    end.extremity = tab_atm_extrem.record(tab_atm_extrem.alloc(-1));
    if (end.extremity == nullptr) return false;
    end.extremity->address = end.address;
    // Tied to the connection at once, because undo is handed nothing but the connection to free.
    tab_atm_extrem.cnx_insert(*end.extremity, cnx, as_root);
    return true;
}

// A reference of -1 stands for the party's own index. Null when there is none, or the reference is taken.
s_atm_party *add_party(s_atm_extrem &extremity, int reference, int appli) {
    const int index = tab_atm_party.alloc();
    s_atm_party *party = tab_atm_party.record(index);
    if (party == nullptr) return nullptr;
    party->end_point_ref = static_cast<std::uint16_t>(reference == -1 ? index : reference);
    if (tab_atm_party.extrem_insert(*party, extremity, appli)) return party;
    // A party that was refused belongs to no extremity, so nothing else would give its place back.
    tab_atm_party.release(party);
    return nullptr;
}

void pair_up(s_atm_party &one, s_atm_party &other) {
    one.peer = &other;
    other.peer = &one;
}

// take_descriptor and free_ptpcx both ask this, so that a descriptor made for the connection is
// freed with it and one shared by index is not. A connection that is not switched must be both
// internal and permanent to have its own.
bool has_own_descriptors(int cnx_type) {
    return is_switched(cnx_type) || has_all(cnx_type, cnx_internal | cnx_permanent);
}

outcome take_descriptor(s_atm_traff_desc *&descriptor, t_ini_traffic &traffic, int cnx_type) {
    // Internal ILMI and signalling connections go without a descriptor: the pointer stays as it
    // was and the outcome is success.
    if (has_all(cnx_type, ilmi_intern_cnx) || has_all(cnx_type, sig_intern_cnx)) return {};
    if (has_own_descriptors(cnx_type)) {
        if (uti_initdesc(traffic.own, appli_of_setup) != atm_done) return lacking(atm_traffic_descriptor);
        descriptor = traffic.own.descriptor;
    } else {
        descriptor = tab_atm_traff_desc.get(traffic.index == default_descriptor ? default_descriptor_index()
                                                                                : traffic.index);
        if (descriptor == nullptr) return {atm_failed};
    }
    // Counts this direction as a user. uti_initdesc starts its descriptor at 0, so one of the
    // connection's own stands at 1 after this; a shared one that serves both directions goes up by
    // 2.
    ++descriptor->uses;
    return {};
}

outcome take_lp(s_atm_extrem &extremity, int wanted) {
    const int cnx_type = extremity.cnx->cnx_type;
    extremity.lp = lp_alloc(cnx_type, wanted);
    return extremity.lp < 0 ? lacking(lp_resource(cnx_type)) : outcome{};
}

// The call server sees one flow only where an E1 port is joined to the SDH port of its own board.
bool share_their_lp(const sdatmport_base &a, const sdatmport_base &b) {
    // A port has one kind, so both tests can hold only when one port is E1 and the other SDH, in
    // either order.
    const auto is_one = [&](atm_port_kind kind) { return a.kind == kind || b.kind == kind; };
    return a.board == b.board && is_one(port_E1) && is_one(port_sdh);
}

// A failure returns with the records made so far still standing; ini_ptpcx clears them through
// undo. End a becomes the root and b the leaf.
outcome fill_point_to_point(t_ini_ptpcx &setup, int appli) {
    s_atm_cnx &cnx = *setup.cnx;
    t_ini_end &a = setup.a, &b = setup.b;
    if (!add_extremity(a, cnx, true) || !add_extremity(b, cnx, false)) return lacking(atm_extremity);
    for (t_ini_end *end : {&a, &b}) {
        end->party = add_party(*end->extremity, 0, appli);
        if (end->party == nullptr) return lacking(atm_party);
    }
    pair_up(*a.party, *b.party);
    if (const outcome got = take_descriptor(cnx.forward, setup.forward, cnx.cnx_type); got.failed())
        return got;
    if (const outcome got = take_descriptor(cnx.backward, setup.backward, cnx.cnx_type); got.failed())
        return got;

    if (!tab_atm_extrem.port_insert(*a.extremity, a.neqt)) return {atm_failed};
    if (const outcome got = take_lp(*a.extremity, a.lp); got.failed()) return got;
    if (!tab_atm_extrem.port_insert(*b.extremity, b.neqt)) return {atm_failed};
    const bool within_call_server = a.neqt == atm_system.peww_port && b.neqt == a.neqt;
    // An internal connection takes a logical port at end a alone, unless both ends are on
    // atm_system.peww_port.
    if (has_all(cnx.cnx_type, cnx_internal) && !within_call_server) return {};
    // Both lookups are dereferenced, so a.neqt and b.neqt must name ports by now. uti_iniptpcx
    // fills them from positions with find_port; whoever calls ini_ptpcx directly must have set
    // them.
    if (!share_their_lp(*AtmPortBaseFindByNeqt(a.neqt), *AtmPortBaseFindByNeqt(b.neqt)))
        return take_lp(*b.extremity, b.lp);
    b.extremity->lp = a.extremity->lp;
    return {};
}

void undo(t_ini_cnx &setup, int appli, const release_reason &reason) {
    free_ptpcx(setup.cnx, appli, reason);
    setup.cnx = nullptr;
    setup.reported = reason.code != no_incident;
    // free_ptpcx has released the connection's own descriptors. uti_initdesc fills a descriptor
    // that is not null instead of taking a new one, so a second try with this setup would write
    // into a record that it no longer holds.
    setup.forward.own.descriptor = setup.backward.own.descriptor = nullptr;
}

// The route of a pair of parties while its channels are taken.
class laid_route {
  public:
    // Finds the way between the ports of the two and gives them its segments, without channels.
    bool lay(s_atm_party &root, s_atm_party &leaf) {
        length = AtmBuildRoute(root.extremity->neqt, leaf.extremity->neqt, hops_);
        // AtmBuildRoute answers -1 for no way; the pool is then not asked, and neither party is
        // touched.
        segments = length < 0 ? nullptr : tab_segment_info.alloc(length);
        if (segments == nullptr) return false;
        for (int hop = 0; hop < length; ++hop)
            segments[hop] = {hops_[hop].neqt, hops_[hop].kind, hops_[hop].direction};
        // Both parties point to the same segments, so a channel or mark set through one shows at
        // the other.
        root.route = leaf.route = segments;
        root.segments = leaf.segments = length;
        cnx_type_ = root.extremity->cnx->cnx_type;
        return true;
    }

    sdatmport_base *port(int hop) const { return AtmPortFindByNeqt(segments[hop].neqt); }
    // Answers `length` when no port is left, which callers notice as a hop beyond the last.
    int next_port(int hop) const {
        while (hop < length && port(hop) == nullptr) ++hop;
        return hop;
    }

    bool take_channel(int hop, const channel_request &request, const channel_range &range = {}) {
        // The hop must be a port, as its record is dereferenced. A failed request leaves its
        // negative answer in the segment.
        segments[hop].channel = tab_atm_channel.alloc(*port(hop), cnx_type_, request, range);
        return segments[hop].channel >= 0;
    }
    // Any channel of those that the link between two hops may have.
    bool take_link_channel(int hop, int from, int to) {
        channel_range range;
        vpi_bound(hops_, from, to, range);
        vci_bound(hops_, from, to, range);
        return take_channel(hop, {}, range);
    }
    void share_channel(int hop, const s_segment_info &owner) {
        segments[hop].channel = owner.channel;
        if (owner.channel != -1) tab_atm_channel.use(owner.channel);
    }

    s_segment_info *segments = nullptr;
    int length = 0;

  private:
    s_atm_route hops_;
    int cnx_type_ = 0;
};

// The ports of a route come in pairs: where it enters a crystal, and where it leaves it.
atm_result route_point_to_point(const t_ini_ptpcx &setup) {
    laid_route route;
    if (!route.lay(*setup.a.party, *setup.b.party)) return atm_no_way;
    const int last = route.length - 1;
    for (int hop = 0; setup.mark_boards && hop <= last; ++hop)
        if (route.port(hop) == nullptr) route.segments[hop].mark = segment_held_between_two;

    const bool on_E1 =
        AtmPortE1FindByNeqt(setup.a.neqt) != nullptr || AtmPortE1FindByNeqt(setup.b.neqt) != nullptr;
    // Take a route of 7 hops with ports at 0, 3, 4 and 6. The first turn takes end a's channel on
    // 0 and a link channel on 3, with the range from hop 3 to 4. The second takes a link channel
    // on 4, with the range from 4 to 3, and leaves hop 6, the last, to the code behind the loop.
    for (int from = 0; from <= last;) {
        const int in = route.next_port(from), out = route.next_port(in + 1);
        if (out > last) return atm_no_way;
        if (!(from == 0 ? route.take_channel(in, setup.a.channel) : route.take_link_channel(in, in, in - 1)))
            return atm_no_channel;
        if (out < last && !route.take_link_channel(out, out, out + 1)) return atm_no_channel;
        from = out + 1;
    }
    // With an E1 port at either end, both ends hold the one channel taken at hop 0, and
    // setup.b.channel is not looked at.
    if (on_E1)
        route.share_channel(last, route.segments[0]);
    else if (setup.channel_at_b && !route.take_channel(last, setup.b.channel))
        return atm_no_channel;
    return atm_done;
}

// Makes no party: ini_mpcxl adds one to the root for each leaf.
outcome fill_root(t_ini_mpcxr &setup) {
    s_atm_cnx &cnx = *setup.cnx;
    t_ini_end &root = setup.root;
    if (!add_extremity(root, cnx, true)) return lacking(atm_extremity);
    if (const outcome got = take_descriptor(cnx.forward, setup.forward, cnx.cnx_type); got.failed())
        return got;
    if (const outcome got = take_lp(*root.extremity, -1); got.failed()) return got;
    if (const atm_result result = find_port(root); result != atm_done) return {result};
    if (!tab_atm_extrem.port_insert(*root.extremity, root.neqt)) return {atm_failed};
    // Kept for route_leaf, which asks for it at hop 0 when no earlier leaf has a channel there to
    // share.
    cnx.root_channel = root.channel;
    return {};
}

// Null when the leaf needs an extremity of its own.
s_atm_extrem *existing_leaf(const t_ini_mpcxl &setup) {
    if (!is_switched(setup.cnx->cnx_type)) return nullptr;
    if (setup.leaf.extremity != nullptr) return setup.leaf.extremity;
    // A given index settles the matter: if that place is empty or another connection's, no search
    // by port follows, and place_of_leaf decides which place the new extremity asks for.
    if (setup.extremity_index != -1) {
        s_atm_extrem *there = tab_atm_extrem.get(setup.extremity_index);
        return there != nullptr && there->cnx == setup.cnx ? there : nullptr;
    }
    // On the port of a PEWW board the address, not the port, identifies a leaf.
    if (AtmPortGetType(setup.leaf.neqt) == port_of_peww)
        return AtmCnxFindLeafExtremityByAddress(*setup.cnx, setup.leaf.address);
    return AtmCnxFindLeafExtremityByPort(*setup.cnx, setup.leaf.neqt);
}

// A leaf asks for a place in the pool by its number, which is its connection's own: where another connection
// has that place, the leaf takes any.
int place_of_leaf(const t_ini_mpcxl &setup) {
    const int wanted = setup.extremity_index;
    const bool is_taken = wanted >= 0 && wanted < tab_atm_extrem.capacity() &&
                          tab_atm_extrem.is_allocated(wanted) && tab_atm_extrem[wanted].cnx != setup.cnx;
    return is_taken ? -1 : wanted;
}

void undo_leaf(t_ini_mpcxl &setup, int appli, const release_reason &reason) {
    for (s_atm_party *party : {setup.root_party, setup.leaf.party})
        if (party != nullptr) tab_atm_party.desalloc(party, false, appli);
    if (setup.is_new_extremity) tab_atm_extrem.desalloc(setup.leaf.extremity, false, appli);
    sgnalinc(2, reason.code, appli, reason.info2, reason.info3);
    setup.reported = true;
    setup.root_party = nullptr;
    forget_records(setup.leaf);
}

// Lets the first hops of a new route share the channels of the leaf whose route goes furthest with it.
// Answers how many hops these are.
int share_common_part(const t_ini_mpcxl &setup, laid_route &route) {
    const s_atm_party *longest = nullptr;
    int common = 0;
    for (const s_atm_extrem *leaf = setup.cnx->first_leaf; leaf != nullptr && common < route.length;
         leaf = leaf->among_leaves.next) {
        const s_atm_party *party = leaf->first_party;
        // The new party may already hang on this leaf; it has just been given its route and would
        // match itself all the way.
        if (party == setup.leaf.party) party = party->next;
        if (party == nullptr) continue;
        // `common` goes on from the leaf before and does not restart, so this counts on routes
        // from one root not meeting again once they have parted. If one leaf agrees on 3 hops and
        // the next on 5, hops 0 to 4 are shared with the second.
        for (; common < std::min(route.length, party->segments) &&
               party->route[common].neqt == route.segments[common].neqt;
             ++common)
            longest = party;
    }
    // A new extremity has a channel of its own on its port, even beside another leaf.
    if (setup.is_new_extremity) common = std::min(common, route.length - 1);
    for (int hop = 0; hop < common; ++hop) route.share_channel(hop, longest->route[hop]);
    return common;
}

atm_result route_leaf(const t_ini_mpcxl &setup) {
    laid_route route;
    if (!route.lay(*setup.root_party, *setup.leaf.party)) return atm_no_way;
    const int last = route.length - 1;
    // Shared hops have their channels, so the search for ports starts behind them.
    for (int hop = route.next_port(share_common_part(setup, route)); hop <= last;
         hop = route.next_port(hop + 1)) {
        // Between the ends, a board before the port means that the port leaves its crystal, over
        // the link to the next hop; a port before it means that it enters one. Both ends of a link
        // thus ask for the range in the direction from root to leaf.
        bool taken = false;
        if (hop == 0)
            taken = route.take_channel(hop, setup.cnx->root_channel);
        else if (hop == last)
            taken = !setup.channel_at_leaf || route.take_channel(hop, setup.leaf.channel);
        else if (route.port(hop - 1) == nullptr)
            taken = route.take_link_channel(hop, hop, hop + 1);
        else
            taken = route.take_link_channel(hop, hop - 1, hop);
        if (!taken) return atm_no_channel;
    }
    return atm_done;
}

vp_vc_range reserved_between(const s_atm_route &route, int from, int to) {
    const int origin = tabadrphy[route[from].neqt].crystal, destination = tabadrphy[route[to].neqt].crystal;
    const auto &map = atm_inter_cr_vp_vc_map;
    return map.contains(origin) && map.contains(destination) ? map[origin][destination] : vp_vc_range{};
}

}  // namespace

atm_result uti_initdesc(t_ini_tdesc &setup, int appli) {
    // A descriptor handed in is filled again in place; the pool is asked only when there is none.
    if (setup.descriptor == nullptr)
        setup.descriptor = tab_atm_traff_desc.record(tab_atm_traff_desc.alloc(setup.index, appli));
    if (setup.descriptor == nullptr) {
        report_atm_exhausted(appli, atm_traffic_descriptor);
        return atm_no_resource;
    }
    s_atm_traff_desc &descriptor = *setup.descriptor;
    const int type = setup.traffic_desc_type;
    descriptor.uses = 0;
    descriptor.traffic_desc_type = byte(type);

    // Every type has a peak rate for all cells. Some have one for those of high priority (CLP 0) as well, or
    // a sustained rate for these or for all.
    constexpr int last_type = 6, sustained_for_all = 3;
    // Type 4, for example, sets pcr_clp01, then scr from scr_clp0 and max_burst_size from
    // max_burst_siz_clp0. Types 0 and 6 set the peak for all cells alone, and a type outside 0 to
    // 6 sets no rate.
    const bool peak_for_high = is_one_of(type, {1, 2}), sustained_for_high = is_one_of(type, {4, 5});
    if (type >= 0 && type <= last_type) descriptor.pcr_clp01 = setup.pcr_clp01;
    if (peak_for_high) descriptor.pcr_clp0 = setup.pcr_clp0;
    if (sustained_for_high || type == sustained_for_all) {
        descriptor.scr = sustained_for_high ? setup.scr_clp0 : setup.scr_clp01;
        descriptor.max_burst_size = sustained_for_high ? setup.max_burst_siz_clp0 : setup.max_burst_siz_clp01;
    }
    return atm_done;
}

void free_ptpcx(s_atm_cnx *cnx, int appli, const release_reason &reason) {
    // Copied first, because the type and the pointers to the descriptors are needed after the
    // connection's record has gone back. A null connection gives an empty copy.
    const s_atm_cnx former = cnx != nullptr ? *cnx : s_atm_cnx{};
    tab_atm_cnx.desalloc(cnx, appli, reason);
    if (!has_own_descriptors(former.cnx_type)) return;
    tab_atm_traff_desc.desalloc(former.forward);
    tab_atm_traff_desc.desalloc(former.backward);
}

atm_result ini_ptpcx(t_ini_ptpcx &setup, int appli) {
    setup.cnx = new_connection(setup, false);
    if (setup.cnx == nullptr) {
        report_atm_exhausted(appli, atm_connection);
        setup.reported = true;
        return atm_no_resource;
    }
    const outcome got = fill_point_to_point(setup, appli);
    if (got.failed()) {
        undo(setup, appli, got.reason("ATMPPCX"));
        forget_records(setup.a);
        forget_records(setup.b);
    }
    return got.result;
}

atm_result uti_iniptpcx(t_ini_ptpcx &setup, int appli) {
    for (t_ini_end *end : {&setup.a, &setup.b})
        if (const atm_result result = find_port(*end); result != atm_done) return result;
    if (const atm_result result = ini_ptpcx(setup, appli); result != atm_done) return result;

    const atm_result result = route_point_to_point(setup);
    if (result != atm_done) {
        // The marks are those of a connection that stands.
        for (int hop = 0; hop < setup.a.party->segments; ++hop)
            setup.a.party->route[hop].mark = segment_plain;
        undo(setup, appli_of_setup, {});
        forget_records(setup.a);
        forget_records(setup.b);
    }
    return result;
}

atm_result uti_inimpcxr(t_ini_mpcxr &setup, int appli) {
    setup.cnx = new_connection(setup, true);
    if (setup.cnx == nullptr) {
        report_atm_exhausted(appli, atm_multipoint_connection);
        setup.reported = true;
        return atm_no_resource;
    }
    const outcome got = fill_root(setup);
    if (got.failed()) {
        undo(setup, appli, got.reason("ATMRCNX"));
        forget_records(setup.root);
    }
    return got.result;
}

atm_result ini_mpcxl(t_ini_mpcxl &setup, int appli) {
    if (setup.cnx == nullptr) setup.cnx = tab_atm_cnx.get(setup.cnx_index);
    if (setup.cnx == nullptr) return atm_no_resource;
    t_ini_end &leaf = setup.leaf;
    leaf.extremity = existing_leaf(setup);
    if (leaf.extremity == nullptr) {
        leaf.extremity = tab_atm_extrem.record(tab_atm_extrem.alloc(place_of_leaf(setup)));
        if (leaf.extremity == nullptr) {
            undo_leaf(setup, appli, {incident_no_resource, atm_extremity});
            return atm_no_resource;
        }
        leaf.extremity->address = leaf.address;
        // Set as soon as the extremity exists: undo_leaf frees it by this flag, and
        // share_common_part keeps its last hop apart.
        setup.is_new_extremity = true;
    }

    setup.root_party = add_party(*setup.cnx->root, setup.end_point_ref, appli);
    // The leaf's party takes the reference that the root's party ended up with, also when -1 was
    // asked for. The one test below then covers both failures, provided that leaf.party came in as
    // null.
    if (setup.root_party != nullptr)
        leaf.party = add_party(*leaf.extremity, setup.root_party->end_point_ref, appli);
    if (leaf.party == nullptr) {
        undo_leaf(setup, appli, {incident_no_resource, atm_party});
        return atm_no_resource;
    }
    pair_up(*setup.root_party, *leaf.party);
    if (!setup.is_new_extremity) return atm_done;

    if (!tab_atm_extrem.port_insert(*leaf.extremity, leaf.neqt)) {
        undo_leaf(setup, appli, {incident_inconsistent, table_number("ATMLCNX")});
        return leaf.channel.vpi_vci_fixed == VPI_VCI_FIXED ? atm_fixed_channel_refused : atm_channel_refused;
    }
    tab_atm_extrem.cnx_insert(*leaf.extremity, *setup.cnx, false);
    return atm_done;
}

atm_result uti_inimpcxl(t_ini_mpcxl &setup, int appli) {
    if (setup.cnx == nullptr) setup.cnx = tab_atm_cnx.get(setup.cnx_index);
    // An unknown connection is answered with atm_done, as is a board without the port asked for,
    // and nothing is made. So atm_done alone does not show that there is a leaf.
    if (setup.cnx == nullptr) return atm_done;
    if (const atm_result result = find_port(setup.leaf); result != atm_done)
        return result == atm_no_way ? atm_no_way : atm_done;
    if (ini_mpcxl(setup, appli) != atm_done) return atm_failed;

    const atm_result result = route_leaf(setup);
    // Takes away this leaf alone; the connection, its root and the other leaves stay.
    if (result != atm_done) undo_leaf(setup, appli, {incident_inconsistent, table_number("ATMLCNX")});
    return result;
}

void vpi_bound(const s_atm_route &route, int from, int to, channel_range &range) {
    const vp_vc_range reserved = reserved_between(route, from, to);
    // vp_min alone decides: without it the range keeps the limits that it came with.
    if (reserved.vp_min == not_given) return;
    range.vpi_min = byte(reserved.vp_min);
    range.vpi_max = byte(reserved.vp_max);
}

void vci_bound(const s_atm_route &route, int from, int to, channel_range &range) {
    const vp_vc_range reserved = reserved_between(route, from, to);
    // Tested apart from the VP limits, so a pair of crystals may reserve one and not the other.
    if (reserved.vc_min == not_given) return;
    range.vci_min = reserved.vc_min;
    range.vci_max = reserved.vc_max;
}
