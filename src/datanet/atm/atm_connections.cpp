// The pools of connections, extremities, parties and descriptors. Each pool releases what hangs on its
// record: a connection its extremities, an extremity its parties, a party its route. The finders follow.
#include "datanet/atm/atm_connections.h"

#include <algorithm>
#include <cstdio>
#include <span>

#include "datanet/atm/atm_kinds.h"
#include "datanet/atm/logical_ports.h"

namespace {

const auto &sizes = atm_resources.CFG_MAX_ATM;

using extremity_list = extremity_links s_atm_extrem::*;

// Overwrites both links of the extremity, so it must not stand in this list already.
void push_front(s_atm_extrem *&head, s_atm_extrem &extremity, extremity_list list) {
    extremity.*list = {head, nullptr};
    if (head != nullptr) (head->*list).previous = &extremity;
    head = &extremity;
}

// Needs no search. An extremity that is in no list has no previous either and would set the head
// to null, losing the list, so the callers first make sure of its connection or port.
void unlink(s_atm_extrem *&head, s_atm_extrem &extremity, extremity_list list) {
    const auto [next, previous] = extremity.*list;
    (previous == nullptr ? head : (previous->*list).next) = next;
    if (next != nullptr) (next->*list).previous = previous;
    extremity.*list = {};
}

template <class Extremity, class Test>
Extremity *find_in(Extremity *first, extremity_list list, Test test) {
    while (first != nullptr && !test(*first)) first = (first->*list).next;
    return first;
}

// The link that leads to the party of this reference, or to where it would stand.
template <class Extremity>
auto *link_to(Extremity &extremity, int reference) {
    // Stops at the first party whose reference is not smaller. With 5 and 9 in the list, both 7
    // and 9 give the `next` of 5: for 7 the place to put it in, for 9 the link to the party
    // itself.
    auto *link = &extremity.first_party;
    while (*link != nullptr && (*link)->end_point_ref < reference) link = &(*link)->next;
    return link;
}

std::span<const s_segment_info> route_of(const s_atm_party &party) {
    return {party.route, static_cast<std::size_t>(party.segments)};
}

bool broken(int appli, atm_resource resource, int check) {
    report_atm_fault(appli, resource, check);
    return false;
}

// The incident is raised whether or not the record was freed, and the answer passes through
// unchanged.
bool finish(bool released, int appli, const release_reason &reason) {
    if (reason.code != no_incident) sgnalinc(2, reason.code, appli, reason.info2, reason.info3);
    return released;
}

void drop_route(s_atm_party &party) {
    party.route = nullptr;
    party.segments = 0;
}

// An extremity with a logical port of its own is judged by that alone: with 3 here and 7 at the
// other end, 7 does not fit. Without one, -1 fits whatever the other end has.
bool has_lp(const s_atm_extrem &extremity, int lp) {
    if (extremity.lp != -1) return extremity.lp == lp;
    const s_atm_extrem *remote = AtmFindRemoteExtrem(&extremity);
    return lp == -1 || (remote != nullptr && remote->lp == lp);
}

s_channel own_channel(const s_atm_extrem *extremity, const char *asked) {
    const char *missing = nullptr;
    if (extremity == nullptr)
        missing = "extrem";
    else if (extremity->first_party == nullptr)
        missing = "party";
    else if (extremity->first_party->route == nullptr)
        missing = "route";
    if (missing != nullptr) {
        std::printf("!!! %s_output_extrem() - p_%s=Nil\n", asked, missing);
        __CHECK__();
    }
    // The route runs from the root to the leaf, so a root has its own port in the first segment
    // and a leaf in the last.
    const auto route = route_of(*extremity->first_party);
    const int channel = (extremity->is_root ? route.front() : route.back()).channel;
    return channel == -1 ? s_channel{} : tab_atm_channel[channel];
}

}  // namespace

bool pool_atm_cnx::init() { return atm_pool::init(2 * atm_connection_count()); }

// With PERM_CNX at 10, index 4 tries record 4 alone, -1 searches from 10 to the end, and 10 is
// refused without a report.
int pool_atm_cnx::alloc(int index) {
    if (index == -1) return ctx::alloc(sizes.PERM_CNX, capacity() - 1);
    return index >= 0 && index < sizes.PERM_CNX ? ctx::alloc(index, index) : -1;
}

bool pool_atm_cnx::desalloc(s_atm_cnx *cnx, int appli, const release_reason &reason) {
    if (cnx == nullptr) {
        report_atm_fault(appli, atm_connection, 297);
        return finish(true, appli, reason);
    }
    // The root goes first, without its peers: its parties cut their pairs and leave the routes to
    // the parties at the leaves. The loop below then frees those routes with their channels, so
    // none is freed twice.
    if (cnx->root != nullptr) tab_atm_extrem.desalloc(cnx->root, false, appli);
    while (cnx->first_leaf != nullptr && tab_atm_extrem.desalloc(cnx->first_leaf, false, appli)) {
    }

    if (cnx->root != nullptr) report_atm_fault(appli, atm_connection, 272);
    if (cnx->first_leaf != nullptr) report_atm_fault(appli, atm_connection, 282);
    // An extremity that is still linked points to this connection, so the record must not be given
    // out again.
    const bool is_bare = cnx->root == nullptr && cnx->first_leaf == nullptr;
    if (is_bare) release(cnx);
    return finish(is_bare, appli, reason);
}

bool pool_atm_extrem::init() {
    return atm_pool::init((2 * atm_leaves_per_connection() + 2) * atm_connection_count());
}

int pool_atm_extrem::alloc(int index) {
    const int fixed = sizes.PERM_CNX * atm_leaves_per_connection();
    // With 10 permanent connections of 4 leaves, 0 to 39 each name one record. Another index, such
    // as -1 or 40, is not refused but searches from 40 on.
    return index >= 0 && index < fixed ? ctx::alloc(index, index) : ctx::alloc(fixed, capacity() - 1);
}

// The order matters. The descriptor, the logical port and the parties are released with the help
// of the connection, its type and whether it is multipoint, so the extremity leaves its connection
// last.
bool pool_atm_extrem::desalloc(s_atm_extrem *extremity, bool with_peers, int appli,
                               const release_reason &reason) {
    if (extremity == nullptr) return finish(broken(appli, atm_extremity, 373), appli, reason);
    if (const s_atm_cnx *cnx = extremity->cnx) {
        // The root is a use of the forward descriptor, a leaf one of the backward descriptor. Only
        // the count drops here; the descriptor stays in its pool.
        if (s_atm_traff_desc *descriptor = extremity->is_root ? cnx->forward : cnx->backward)
            --descriptor->uses;
        if (extremity->lp != -1) lp_desalloc(cnx->cnx_type, extremity->lp);
        extremity->lp = -1;
    } else if (extremity->lp != -1) {
        report_atm_fault(appli, atm_extremity, 293);
    }
    // A released party has left the list, so first_party is then the next one. An answer of false
    // ends the loop, which could otherwise try the same party forever. A held party answers false
    // too but has left the list; if it was the last, the extremity is still freed.
    while (extremity->first_party != nullptr &&
           tab_atm_party.desalloc(extremity->first_party, with_peers, appli)) {
    }
    if (extremity->neqt != -1) port_delete(extremity, appli);
    if (extremity->cnx != nullptr) cnx_delete(extremity, appli);

    // The link to the connection is gone by now. A port that could not be found leaves neqt set,
    // and the record is then kept.
    if (extremity->first_party != nullptr || extremity->neqt != -1)
        return finish(broken(appli, atm_extremity, 358), appli, reason);
    release(extremity);
    return finish(true, appli, reason);
}

void pool_atm_extrem::cnx_insert(s_atm_extrem &extremity, s_atm_cnx &cnx, bool as_root) {
    if (as_root)
        cnx.root = &extremity;
    else
        push_front(cnx.first_leaf, extremity, &s_atm_extrem::among_leaves);
    extremity.cnx = &cnx;
    extremity.is_root = as_root;
}

void pool_atm_extrem::cnx_delete(s_atm_extrem *extremity, int appli) {
    if (extremity == nullptr) return report_atm_fault(appli, atm_extremity, 544);
    if (extremity->cnx == nullptr) return report_atm_fault(appli, atm_extremity, 529);
    if (extremity->is_root)
        extremity->cnx->root = nullptr;
    else
        unlink(extremity->cnx->first_leaf, *extremity, &s_atm_extrem::among_leaves);
    extremity->cnx = nullptr;
}

bool pool_atm_extrem::port_insert(s_atm_extrem &extremity, int neqt) {
    sdatmport_base *port = AtmPortBaseFindByNeqt(neqt);
    if (port == nullptr) return false;
    extremity.neqt = neqt;
    push_front(port->first_extremity, extremity, &s_atm_extrem::on_port);
    return true;
}

// An extremity knows its port by neqt alone, so the port is looked up anew. If there is none, neqt
// stays as it is, which makes desalloc keep the record.
void pool_atm_extrem::port_delete(s_atm_extrem *extremity, int appli) {
    if (extremity == nullptr) return report_atm_fault(appli, atm_extremity, 723);
    sdatmport_base *port = AtmPortBaseFindByNeqt(extremity->neqt);
    if (port == nullptr) return report_atm_fault(appli, atm_extremity, 708);
    unlink(port->first_extremity, *extremity, &s_atm_extrem::on_port);
    extremity->neqt = -1;
}

bool pool_atm_party::init() {
    // Twice the counted connections, as in their own pool, and for each leaf a pair of parties: 2
    // * 2.
    return atm_pool::init(4 * atm_leaves_per_connection() * atm_connection_count());
}

// The answer can be false although the record was freed: a held segment is reported, and the work
// goes on.
bool pool_atm_party::desalloc(s_atm_party *party, bool with_peer, int appli, const release_reason &reason) {
    if (party == nullptr) return finish(broken(appli, atm_party, 348), appli, reason);
    // Has to be read before extrem_delete, which cuts the way to the connection.
    const s_atm_cnx *cnx = party->extremity != nullptr ? party->extremity->cnx : nullptr;
    const bool between_two = cnx != nullptr && !cnx->multipoint;
    bool in_order = true;
    if (std::ranges::any_of(route_of(*party), [&](const s_segment_info &segment) {
            return segment.mark == segment_held || (segment.mark == segment_held_between_two && between_two);
        }))
        in_order = broken(appli, atm_party, 228);

    // A peer that does not point back may belong to another pair, so neither the link nor the
    // route is touched. As `peer` stays set, the check at the end keeps the record.
    if (s_atm_party *peer = party->peer; peer != nullptr && peer->peer != party) {
        in_order = broken(appli, atm_party, 274);
    } else if (peer != nullptr && !with_peer) {
        // The peer lives on and still needs the route and its channels; this party only lets go of
        // them.
        party->peer = peer->peer = nullptr;
        drop_route(*party);
    } else {
        // The peer takes the branch above: it cuts the pair and leaves the route here, so this
        // party is the last one and frees it.
        if (peer != nullptr) desalloc(peer, false, appli);
        tab_segment_info.desalloc(party->route, party->segments, cnx != nullptr ? cnx->cnx_type : 0);
        drop_route(*party);
    }
    if (party->extremity != nullptr) extrem_delete(party, appli);

    if (party->peer != nullptr || party->extremity != nullptr || party->next != nullptr)
        return finish(broken(appli, atm_party, 338), appli, reason);
    release(party);
    return finish(in_order, appli, reason);
}

bool pool_atm_party::extrem_insert(s_atm_party &party, s_atm_extrem &extremity, int appli) {
    // A reference to the pointer in the list itself, so that writing it serves the head, the
    // middle and the end alike. With 5 and 9 there, 7 gets 9 as its next, and 5 then leads to 7.
    s_atm_party *&link = *link_to(extremity, party.end_point_ref);
    if (link != nullptr && link->end_point_ref == party.end_point_ref) return broken(appli, atm_party, 411);
    party.next = link;
    party.extremity = &extremity;
    link = &party;
    return true;
}

void pool_atm_party::extrem_delete(s_atm_party *party, int appli) {
    if (party == nullptr) return report_atm_fault(appli, atm_party, 574);
    if (party->extremity == nullptr) return report_atm_fault(appli, atm_party, 559);
    // The search goes by reference, so a reference that was changed in the list can lead to
    // another link. The party is then reported and stays where it is.
    s_atm_party *&link = *link_to(*party->extremity, party->end_point_ref);
    if (link != party) return report_atm_fault(appli, atm_party, 542);
    link = party->next;
    party->next = nullptr;
    party->extremity = nullptr;
}

// With PERM_TRAFF at 10 the default descriptor is 11, and those of single connections begin at 12.
int default_descriptor_index() { return sizes.PERM_TRAFF + 1; }

bool pool_atm_traff_desc::init() {
    return atm_pool::init(2 * sizes.INTERN_CNX + sizes.PERM_TRAFF + 2 * sizes.SWITCH_CNX + 1);
}

int pool_atm_traff_desc::alloc(int index, int appli) {
    if (index == -1) return ctx::alloc(default_descriptor_index() + 1, capacity() - 1);
    if (index >= 0 && index <= default_descriptor_index()) return ctx::alloc(index, index);
    report_atm_fault(appli, atm_traffic_descriptor, 162);
    return -1;
}

bool pool_atm_traff_desc::desalloc(s_atm_traff_desc *descriptor) {
    if (descriptor == nullptr || descriptor->uses != 0) return false;
    release(descriptor);
    return true;
}

s_atm_party *AtmExtremityFindPartyByEPRef(const s_atm_extrem *extremity, int reference) {
    s_atm_party *party = extremity != nullptr ? *link_to(*extremity, reference) : nullptr;
    // The link may also lead to a larger reference, or to nothing.
    return party != nullptr && party->end_point_ref == reference ? party : nullptr;
}

s_atm_party *AtmExtremityListFindPartyByEPRef(const s_atm_extrem *first_leaf, int reference) {
    const auto has_party = [&](const s_atm_extrem &leaf) {
        return AtmExtremityFindPartyByEPRef(&leaf, reference);
    };
    return AtmExtremityFindPartyByEPRef(find_in(first_leaf, &s_atm_extrem::among_leaves, has_party),
                                        reference);
}

s_atm_party *AtmCnxFindRootPartyByEPRef(const s_atm_cnx &cnx, int reference) {
    return AtmExtremityFindPartyByEPRef(cnx.root, reference);
}

s_atm_party *AtmCnxFindLeafPartyByEPRef(const s_atm_cnx &cnx, int reference) {
    return AtmExtremityListFindPartyByEPRef(cnx.first_leaf, reference);
}

s_atm_extrem *AtmCnxFindLeafExtremityByPort(const s_atm_cnx &cnx, int neqt) {
    return find_in(cnx.first_leaf, &s_atm_extrem::among_leaves,
                   [&](const s_atm_extrem &leaf) { return leaf.neqt == neqt; });
}

s_atm_extrem *AtmCnxFindLeafExtremityByAddress(const s_atm_cnx &cnx, const s_uni_adr *address) {
    // Compares pointers: an equal address in another record does not fit.
    return find_in(cnx.first_leaf, &s_atm_extrem::among_leaves,
                   [&](const s_atm_extrem &leaf) { return leaf.address == address; });
}

s_atm_extrem *AtmFindRemoteExtrem(const s_atm_extrem *extremity) {
    // Only the party with the lowest reference is asked, so for a root with several leaves this
    // answers one of them.
    const s_atm_party *party = extremity != nullptr ? extremity->first_party : nullptr;
    return party != nullptr && party->peer != nullptr ? party->peer->extremity : nullptr;
}

s_atm_extrem *AtmExtremCnxListFindByLp(s_atm_extrem *first_leaf, int lp) {
    return find_in(first_leaf, &s_atm_extrem::among_leaves,
                   [&](const s_atm_extrem &leaf) { return has_lp(leaf, lp); });
}

s_atm_extrem *AtmExtremPortListFindByLp(s_atm_extrem *first_on_port, int lp) {
    // Without the test for -1, has_lp would accept the first extremity that has no logical port.
    return find_in(first_on_port, &s_atm_extrem::on_port,
                   [&](const s_atm_extrem &extremity) { return lp != -1 && has_lp(extremity, lp); });
}

s_atm_extrem *AtmPortFindExtremityByLp(const sdatmport_base *port, int lp) {
    return port != nullptr ? AtmExtremPortListFindByLp(port->first_extremity, lp) : nullptr;
}

s_atm_extrem *AtmPortFindExtremityByVpVc(const sdatmport_base *port, int vpi, int vci) {
    if (port == nullptr) return nullptr;
    // A route crosses several ports and a pair is unique only within one, so the port has to agree
    // as well. The channel is tested first because -1 is no index.
    const auto is_wanted = [&](const s_segment_info &segment) {
        return segment.channel != -1 && AtmPortFindByNeqt(segment.neqt) == port &&
               tab_atm_channel[segment.channel].vpi == vpi && tab_atm_channel[segment.channel].vci == vci;
    };
    return find_in(port->first_extremity, &s_atm_extrem::on_port, [&](const s_atm_extrem &extremity) {
        for (const s_atm_party *party = extremity.first_party; party != nullptr; party = party->next)
            if (std::ranges::any_of(route_of(*party), is_wanted)) return true;
        return false;
    });
}

int AtmCnxCountLeafExtremity(const s_atm_cnx &cnx) {
    int count = 0;
    for (const s_atm_extrem *leaf = cnx.first_leaf; leaf != nullptr; leaf = leaf->among_leaves.next) ++count;
    return count;
}

int AtmExtremityCountParties(const s_atm_extrem &extremity) {
    int count = 0;
    for (const s_atm_party *party = extremity.first_party; party != nullptr; party = party->next) ++count;
    return count;
}

int AtmExtremityCountNotDroppingParties(const s_atm_extrem &extremity) {
    constexpr int add_initiated = 1, add_received = 6, active = 10;
    int count = 0;
    for (const s_atm_party *party = extremity.first_party; party != nullptr; party = party->next)
        count += is_one_of(party->state, {add_initiated, add_received, active});
    return count;
}

int atmGetE1Port(const s_atm_cnx &cnx) {
    for (const s_atm_extrem *end : {cnx.root, cnx.first_leaf})
        if (const sdatmport_base *port = end != nullptr ? AtmPortE1FindByNeqt(end->neqt) : nullptr)
            return port->number;
    return 0;
}

int vpi_output_extrem(const s_atm_extrem *extremity) { return own_channel(extremity, "vpi").vpi; }
int vci_output_extrem(const s_atm_extrem *extremity) { return own_channel(extremity, "vci").vci; }
