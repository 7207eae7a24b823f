/*
 * Adds stations and network numbers to hunt groups and takes them out again, keeping the member
 * list, activity bits, active count and head in step. A network member is held indirectly: the
 * group stores an entry of p_netsetpbx, which is found by its number through netset_index, so the
 * table and the index must change together. Such an entry is obtained with find_idx_netset and
 * filled with fill_netset before a group refers to it.
 */
#include "attendant/hunting/group_members.h"

#include <algorithm>
#include <string>
#include <unordered_map>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/is_one_of.h"
#include "check/maxima.h"
#include "features/calls/callbacks.h"
#include "features/calls/reachability.h"
#include "terminals/services/alarm_stations.h"
#include "terminals/station.h"
#include "translator/number_classes.h"

namespace {

// Answers the position of the new member.
int append(typgpbx &group, hunt_group_member member) {
    // The count rises only after the write, so with 40 members the access to position 41 traps
    // while the group is still unchanged.
    group.members[group.nb_members + 1] = member;
    return ++group.nb_members;
}

// False when the group is no plain one or has no such member.
bool remove(typgpbx &group, hunt_group_member member) {
    if (group.idx_acc != plain_hunt_group) return false;
    const auto holds_member = [&](int position) {
        const hunt_group_member &held = group.members[position];
        return held.station == member.station && held.net_member == member.net_member;
    };
    int position = 1;
    while (position <= group.nb_members && !holds_member(position)) ++position;
    if (position > group.nb_members) return false;

    if (group.is_active(position)) --group.nb_active;
    // Members and bits move together. Taking position 2 out of 4 copies 3 to 2 and 4 to 3, and
    // leaves `position` at 4, the one to clear.
    for (; position < group.nb_members; ++position) {
        group.members[position] = group.members[position + 1];
        group.set_active(position, group.is_active(position + 1));
    }
    group.members[position] = {};
    group.set_active(position, false);
    --group.nb_members;
    // `head` is a position, not a member: after the shift it may name another one, and a new head
    // is looked for only if that one is inactive.
    if (!group.is_active(group.head)) autrtete(&group);
    return true;
}

zdpost_tel &data_of(int nulog) { return station_of(nulog).zd; }

// Finds the entries of p_netsetpbx without walking it: the groups may have 20,000 such members.
struct {
    std::unordered_map<std::string, std::int16_t> of_number;
    std::int16_t first_maybe_free = 0;
} netset_index;

// -1 when there is none.
std::int16_t first_free_netset() {
    // `entry` is a reference, so the search moves the start itself and the filled entries before
    // it are not tested again. With currMaxNetsetpbx 2 the table runs from 0 to 2, and entries 0
    // and 1 are given out.
    for (std::int16_t &entry = netset_index.first_maybe_free; entry < p_netsetpbx.highest(); ++entry)
        if (p_netsetpbx[entry].net_number.empty()) return entry;
    return -1;
}

}  // namespace

void affect_in_pbx(int nulog, bool active) {
    zdpost_tel &zd = data_of(nulog);
    if (zd.hunt_group == -1) return;
    typgpbx &group = p_tagpbx[zd.hunt_group];
    const int position = append(group, {static_cast<std::int16_t>(nulog)});
    if (ptdopost[nulog]->neqt == -1) return;
    group.set_active(position, active);
    group.nb_active += active;
    zd.pres_pbx = active;
}

void affect_net_in_pbx(int entry, int number, bool active) {
    typgpbx &group = p_tagpbx[number];
    group.set_active(append(group, {static_cast<std::int16_t>(entry), true}), active);
    ++group.nb_active;
}

void desaffect_in_pbx(int nulog) {
    zdpost_tel &zd = data_of(nulog);
    // A claim of -1 fails the first test. When the group refuses, as a reception group does, the
    // station keeps its claim and its pres_pbx.
    if (!p_tagpbx.contains(zd.hunt_group) ||
        !remove(p_tagpbx[zd.hunt_group], {static_cast<std::int16_t>(nulog)}))
        return;
    zd.hunt_group = -1;
    zd.pres_pbx = false;
}

void desaffect_net_in_pbx(int entry, int group) {
    remove(p_tagpbx[group], {static_cast<std::int16_t>(entry), true});
}

bool ok_acd_mcdu(const char *number, std::int16_t *nulog, bool allow_analog) {
    if (!mcdu_loc_station(number, nulog) || !ok_acd_state(*nulog)) return false;
    const zdpost_tel &zd = ptdopost[*nulog]->zd;
    if (zd.acd_excluded || is_alarm_station(*nulog) || belong_acd_v2(*nulog)) return false;
    return zd.typterm == xj2_set || (allow_analog && is_one_of(zd.typterm, {analog_set, kkwe_set}));
}

int deftete(int first, int count, const typgpbx &group) {
    for (int position = first; position < first + count && position <= hunt_positions; ++position)
        if (group.is_active(position)) return position;
    return first;
}

void autrtete(typgpbx *group) {
    // deftete also answers 1 when it finds nothing, hence the test of the bit below; the old head
    // then stays. nb_active alone does not tell, as it counts inactive network members too.
    const int first = deftete(1, group->nb_members, *group);
    if (group->nb_active == 0)
        group->head = 1;
    else if (group->is_active(first))
        group->head = byte(first);
}

void ote_rasgo(int number) {
    std::int16_t &zone = p_tagpbx[number].callback_index;
    if (!ptzrappel.contains(zone)) return;
    const auto entries = ptzrappel[zone].entries;  // a copy: the zone goes with its last request
    for (const callback_entry &entry : entries) {
        if (!entry.zroccup || entry.by_number || entry.cod_rappel != callback_on_hunt_group) continue;
        poste_tel *requester = find_station(entry.nuloarap);
        if (requester == nullptr || pos_paok(entry.nuloarap)) continue;
        effrap(&zone, callback_on_hunt_group, entry.nuloarap, -1);
        effrap(&requester->zd.callback_index, callback_on_hunt_group, number, -1);
    }
}

// The last entry is never given out; so there is a table even when no member is allowed.
bool create_tabnetset(int caller) {
    // Numbers remembered for the old table would point at entries of the new one.
    netset_index = {};
    if (p_netsetpbx.allocate(0, currMaxNetsetpbx)) return true;
    sgnalinc(2, incident_no_memory, caller, table_number("TABGPBX"), -1);
    return false;
}

void fill_netset(std::int16_t entry, const gpbx_network &member) {
    p_netsetpbx[entry] = member;
    netset_index.of_number[conv_mcdu_en_char(member.net_number)] = entry;
}

void init_empty_netsetpbx(std::int16_t entry) {
    // The number is read from the entry to find its key, so the entry is emptied last.
    netset_index.of_number.erase(conv_mcdu_en_char(p_netsetpbx[entry].net_number));
    netset_index.first_maybe_free = std::min(netset_index.first_maybe_free, entry);
    p_netsetpbx[entry] = {};
}

bool find_nulog_netset(const char *number, std::int16_t *entry) {
    *entry = -1;
    if (!p_netsetpbx.contains(0)) return false;
    const auto held = netset_index.of_number.find(conv_mcdu_en_char(conv_char_en_mcdu(number)));
    if (held != netset_index.of_number.end()) *entry = held->second;
    return true;
}

bool find_idx_netset(std::int16_t *entry, const char *number, int caller) {
    if (!find_nulog_netset(number, entry) && !create_tabnetset(caller)) return false;
    if (*entry != -1) return false;
    *entry = first_free_netset();
    return true;
}
