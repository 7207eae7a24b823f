/*
 * Hands out and takes back logical port numbers from three pools, and records where the traffic of
 * a signalling port goes. The lp_ functions test the kind of connection, VP first, then internal,
 * and pass the call to the pool concerned. Destinations shared by several applications are linked
 * rows in atm_api_broadcast_lp_table, which the broadcast functions and the signalling pool both
 * change. tab_lp_sig must have its size before lp_init runs, because the VC numbers start where
 * its numbers end.
 */
#include "datanet/atm/logical_ports.h"

#include <algorithm>
#include <utility>

#include "base/byte.h"
#include "datanet/atm/atm_kinds.h"

namespace {

const auto &sizes = atm_resources.CFG_MAX_ATM;

bool is_vp(int cnx_type) { return byte(cnx_type) == vp_permanent_cnx; }
bool is_internal(int cnx_type) { return has_all(cnx_type, cnx_internal); }

// 0 marks a free row.
bool is_application(int app_id) { return app_id > 0 && app_id <= INT16_MAX; }

// -1 when no row is free.
int take_broadcast_row(int app_id) {
    // Links between rows are 16-bit, so a row beyond INT16_MAX could not be pointed at and is left
    // unused.
    for (int index = 0; index < 2 * sizes.INTERN_CNX && index <= INT16_MAX; ++index)
        if (broadcast_row &row = atm_api_broadcast_lp_table[index]; row.app_id == 0) {
            row = {static_cast<std::int16_t>(app_id), -1};
            return index;
        }
    return -1;
}

// The rows of a chain that ends here are free again.
void replace_destination(lp_destination &destination, const lp_destination &wanted) {
    // Each row is read and cleared in one exchange, so its link is still known once the row is
    // free. Without a chain the loop does nothing.
    int row = destination.kind == lp_destination::chain ? destination.value : -1;
    while (row != -1) row = std::exchange(atm_api_broadcast_lp_table[row], {}).next;
    destination = wanted;
}

lp_destination *broadcast_destination(int lp) {
    if (lp < 0 || lp >= tab_lp_sig.capacity()) return nullptr;
    lp_destination &destination = tab_lp_sig[lp].destination;
    return destination.kind == lp_destination::equipment ? nullptr : &destination;
}

}  // namespace

bool pool_lp_sig::init() {
    if (!atm_pool::init(2 * sizes.INTERN_CNX + 4 * sizes.PORT)) return false;
    alloc(0);
    return true;
}

int pool_lp_sig::alloc(int lp) {
    if (lp == -1)
        lp = ctx::alloc();
    else if (has(lp) && !is_allocated(lp))
        ctx::alloc(lp, lp);
    // An exhausted pool and a number out of range both end here; a port already in use goes on and
    // counts one more user.
    if (!has(lp)) return -1;
    ++(*this)[lp].uses;
    return lp;
}

void pool_lp_sig::desalloc(int lp) {
    if (lp == 0 || !has(lp) || !is_allocated(lp) || --(*this)[lp].uses > 0) return;
    // Must come before the release, as it gives the rows of a chain back to the table.
    replace_destination((*this)[lp].destination, {});
    release(get(lp));
}

void pool_lp_sig::update(int lp, int neqt) {
    if (lp == 0 || !has(lp) || !is_allocated(lp)) return;
    replace_destination((*this)[lp].destination,
                        {neqt > 0 ? lp_destination::equipment : lp_destination::none, neqt});
}

bool pool_lp_vc::init() {
    first_ = tab_lp_sig.capacity();
    return places_.init(2 * (sizes.PERM_CNX + sizes.SWITCH_CNX));
}

int pool_lp_vc::alloc(int place) {
    // Places below 2 * PERM_CNX can be asked for by number: with 100 signalling ports, place 3
    // becomes logical port 103.
    const bool exact = place >= 0 && place < 2 * sizes.PERM_CNX;
    place = exact ? places_.alloc(place, place) : places_.alloc();
    return place < 0 ? -1 : first_ + place;
}

int pool_lp_vc::alloc_last() {
    for (int place = places_.capacity() - 1; place >= 0; --place)
        if (!places_.is_allocated(place)) return first_ + places_.alloc(place, place);
    return -1;
}

void pool_lp_vc::desalloc(int lp) {
    if (has(lp)) places_.desalloc(lp - first_);
}

bool pool_lp_vc::get(int lp) const { return has(lp) && places_.is_allocated(lp - first_); }

int pool_lp_vc::find_first(int from) const {
    from = std::max(from, first_);
    const int place = has(from) ? places_.find_first(from - first_) : -1;
    return place < 0 ? -1 : first_ + place;
}

int lp_alloc(int cnx_type, int lp) {
    if (is_vp(cnx_type)) return tab_lp_pvp.alloc();
    if (is_internal(cnx_type)) return tab_lp_sig.alloc(lp);
    // For the VC pool `lp` is a place counted from 0, while lp_desalloc expects the full number
    // returned here.
    return lp == -1 && has_all(cnx_type, cnx_link) ? tab_lp_vc.alloc_last() : tab_lp_vc.alloc(lp);
}

void lp_desalloc(int cnx_type, int lp) {
    if (is_vp(cnx_type)) return tab_lp_pvp.desalloc(lp);
    return is_internal(cnx_type) ? tab_lp_sig.desalloc(lp) : tab_lp_vc.desalloc(lp);
}

int lp_find_first(int cnx_type, int from) {
    if (is_vp(cnx_type)) return tab_lp_pvp.find_first(from);
    return is_internal(cnx_type) ? tab_lp_sig.find_first(from) : tab_lp_vc.find_first(from);
}

void lp_update(int cnx_type, int lp, int neqt) {
    if (is_internal(cnx_type)) tab_lp_sig.update(lp, neqt);
}

int lp_resource(int cnx_type) {
    if (is_vp(cnx_type)) return atm_vp_lp;
    return is_internal(cnx_type) ? atm_signalling_lp : atm_vc_lp;
}

bool create_broadcast_lp_table() { return atm_api_broadcast_lp_table.allocate(0, 2 * sizes.INTERN_CNX); }

bool lp_broadcast_add(int lp, int app_id) {
    lp_destination *destination = broadcast_destination(lp);
    if (destination == nullptr || !is_application(app_id)) return false;
    if (destination->kind == lp_destination::none) {
        *destination = {lp_destination::application, app_id};
        return true;
    }
    // The newcomer takes a row first, then a sole application moves from the destination into a
    // second one. With 7 there and 9 added to an empty table, row 0 holds 9 and links to row 1,
    // which holds 7.
    const int row = take_broadcast_row(app_id);
    if (row < 0) return false;
    const int rest = destination->kind == lp_destination::chain ? destination->value
                                                                : take_broadcast_row(destination->value);
    if (rest < 0) {
        // Without a second row the first is given back, and the old destination stays as it was.
        atm_api_broadcast_lp_table[row] = {};
        return false;
    }
    atm_api_broadcast_lp_table[row].next = static_cast<std::int16_t>(rest);
    *destination = {lp_destination::chain, row};
    return true;
}

bool lp_broadcast_remove(int lp, int app_id) {
    lp_destination *destination = broadcast_destination(lp);
    if (destination == nullptr || destination->kind == lp_destination::none) return false;
    if (destination->kind == lp_destination::application) {
        *destination = {};
        return true;
    }
    broadcast_row *previous = nullptr;
    for (int index = destination->value; index != -1; index = previous->next) {
        broadcast_row &row = atm_api_broadcast_lp_table[index];
        if (row.app_id != app_id) {
            previous = &row;
            continue;
        }
        // Unlink before clearing, since the row's own link is needed here. A chain reduced to one
        // application stays a chain.
        if (previous != nullptr)
            previous->next = row.next;
        else
            *destination = {row.next == -1 ? lp_destination::none : lp_destination::chain, row.next};
        row = {};
        return true;
    }
    return false;
}

void lp_init() {
    // A failure ends the step at once, leaving the later pool and the table untouched.
    if (!tab_lp_pvp.init(2 * sizes.PERM_CNX)) return sgnalinc_newtel_function("tab_lp_pvp.init()");
    if (!tab_lp_vc.init()) return sgnalinc_newtel_function("tab_lp_vc.init()");
    std::ranges::fill(atm_api_broadcast_lp_table, broadcast_row{});
}
