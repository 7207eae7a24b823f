/*
 * Builds the trunk group records in faisceaux from database tables. The overview rows come first,
 * because the NPDSEL rows are matched to the records that they create, and ini_local_faisc then
 * takes over the groups of this node. Counts from the first pass are what the later stages are
 * measured against. A row that does not fit is reported and skipped, while a failed read of the
 * overview ends the load.
 */
#include "trunks/groups/group_loader.h"

#include <algorithm>

#include "base/byte.h"
#include "base/incident_payload.h"
#include "base/incidents.h"
#include "base/trace.h"
#include "check/row_loop.h"
#include "check/trace_switches.h"
#include "datanet/number_kinds.h"
#include "trunks/digital_access.h"
#include "trunks/groups/group_columns.h"
#include "trunks/routing/npd.h"
#include "trunks/trunk.h"

// The arguments are evaluated only while the switch is on, so they must have no side effects that
// the loader needs.
#define TRACE(...) static_cast<void>(loader_trace.inifais && Trace(__VA_ARGS__))

namespace {

constexpr int usual_public_npd = 0, usual_private_npd = 2;

// Groups stored by load_overview; local is the part of them that goes to ini_local_faisc as its
// expected number.
struct group_counts {
    int all = 0, local = 0;
};

std::uint8_t general_npd(const donfais &group, int kind) {
    return NPI_TON_PMap[kind] != 0 ? group.public_npd : group.private_npd;
}

// Runs when the record is made and again once NPDSEL has set the two general descriptors, so a
// group without such a row has a filled table too.
void take_general_npds(donfais &group) {
    for (int kind = 0; kind < kinds_of_numbering; ++kind) group.npd[kind] = general_npd(group, kind);
}

void load_overview(const trk_grp_ovw_table &row, group_counts &counts) {
    const int number = row.trunkgrp_id;
    TRACE("inifaisc supervision n.%d  \n", number);
    // Number 0 alone does not make a row empty: group 0 is loaded as soon as one of the other
    // three columns is not zero.
    const bool empty = number == 0 && row.fais_suiv == 0 && row.lignpriv == 0 && row.traduire == 0;
    if (empty || is_link(number)) return sgnalinc_data_inconsistent("TRK_GRP_OVW", "empty line", number);
    const auto lacks = [&](const char *what) {
        sgnalinc_newtel("TRK_GRP_OVW", "pointer", what, {{"trunkgrp_id", number}});
    };
    // Without memory the group is neither stored nor counted, and loading goes on with the next
    // row.
    donfais *group = newtel<donfais>();
    if (group == nullptr) return lacks("WITH_donfais");
    take_overview_columns(*group, row);
    take_general_npds(*group);
    // The first group accepted in a load makes the queues for all. A queue that could not be made
    // is reported, but the group is still stored.
    if (!QueueDTO.created) {
        create_trunk_group_queues();
        if (QueueDTO.Prio == nullptr) lacks("QueueDTO.Prio");
        if (QueueDTO.NonPrio == nullptr) lacks("QueueDTO.NonPrio");
    }
    TRACE("FAISCEAU : %d, -> %d", number, group->homo_net_rtp);
    faisceaux[number] = group;
    ++counts.all;
    if (group->is_local()) ++counts.local;
}

std::int16_t word(int value) { return static_cast<std::int16_t>(value); }

// False when the row names no group.
bool load_selectors(const npdsel_table &row) {
    // Negative, so that in an incident they cannot be confused with a kind, which counts from 0.
    constexpr int public_selector = -1, private_selector = -2;  // beside the kinds of numbering
    donfais *group = record_at(faisceaux, row.id);
    if (group == nullptr) {
        sgnalinc_data_inconsistent("TRK_GRP", "npdsel : no TG", row.id);
        return false;
    }
    // A descriptor that cannot exist is replaced, one that does not exist is kept.
    const auto checked = [&](int selector, int npd, int replacement) {
        const int taken = NPD_List.contains(npd) ? npd : replacement;
        // A public number of 0 to replace one out of range is reported, and so is a number in
        // range without a descriptor. For the private selector the second case passes silently.
        if (taken != npd || (selector != private_selector && NPD_List[npd] == nullptr))
            sgnalinc(2, incident_bad_npd_selector,
                     payload_of<std::int16_t>({row.id, word(selector), word(npd), word(taken)}));
        return byte(taken);
    };
    group->public_npd = checked(public_selector, row.public_npd, usual_public_npd);
    group->private_npd = checked(private_selector, row.private_npd, usual_private_npd);
    group->expert = row.expert != 0;
    take_general_npds(*group);
    if (!group->expert) return true;
    // Indexed by kind of numbering, so the columns must stay in the order of the kinds.
    const int by_kind[kinds_of_numbering] = {
        row.uno,      row.data,      row.telex,     row.isdn_uno,  row.isdn_int, row.isdn_nat,  row.isdn_res1,
        row.isdn_sub, row.isdn_res2, row.isdn_res3, row.isdn_res4, row.priv_uno, row.priv_lev2, row.priv_lev1,
        row.priv_spe, row.priv_lev0, row.priv_res1, row.priv_abbv, row.priv_res2};
    // npd[kind] still holds the general descriptor here, which therefore replaces a number out of
    // range.
    for (int kind = 0; kind < kinds_of_numbering; ++kind)
        group->npd[kind] = checked(kind, by_kind[kind], group->npd[kind]);
    return true;
}

void ini_trk_grp_npd(int groups) {
    TRACE("ini_trk_grp_npd");
    npdsel_table row;
    int loaded = 0;
    const int rows = load_rows(
        row, "NPDSEL", [&] { loaded += load_selectors(row); },
        [&] { sgnalinc_longjmp("NPDSEL", "npdsel", row.id); });
    // load_selectors adds 1 for a row whose group exists and 0 otherwise, so the sum should equal
    // the groups stored.
    if (rows >= 0 && loaded != groups)
        sgnalinc_data_inconsistent("TRK_GRP", "npdsel : too few global TG", loaded, groups, -1);
}

}  // namespace

void inifaisc() {
    TRACE("\nDEBUG Enter inifaisc \n");
    // A load can be repeated, so what the last one left is reset before a row is read; clearing
    // created makes the first group build new queues.
    inireseaux();
    init_new_ocupjonc();
    init_new_acces();
    std::ranges::fill(tab_LAP_SIP, sip_group_laps{});
    QueueDTO.created = false;

    trk_grp_ovw_table row;
    group_counts counts;
    const int rows = load_rows(
        row, "TRK_GRP_OVW", [&] { load_overview(row, counts); },
        [&] { sgnalinc_longjmp("TRK_GRP_OVW", "TG ovw", row.trunkgrp_id); });
    if (rows < 0) return;
    TRACE("inifaisc fin supervision : init locale de n*%d tg\n", counts.local);
    ini_trk_grp_npd(counts.all);
    const int loaded = ini_local_faisc(counts.local);
    TRACE("inifaisc fin init locale de n.%d  tg\n", loaded);
}
