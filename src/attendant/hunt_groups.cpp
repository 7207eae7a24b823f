/*
 * Answers questions about hunt groups and the stations in them. A group leads through idx_acc to
 * its reception record in ptacc, which names the supervisor and divides the positions; a group
 * without one is a plain hunt group. Membership is read either from the member list of the group
 * or from the data of the station, depending on the question.
 */
#include "attendant/hunt_groups.h"

#include <algorithm>

#include "base/byte.h"
#include "base/trace.h"
#include "check/general_data.h"
#include "terminals/station.h"

// Positions count from 1, which leaves 0 free to mean that the station is not there. A net member
// with the same number is passed over.
int typgpbx::position_of(int nulog) const {
    for (int position = 1; position <= nb_members; ++position)
        if (members[position].station == untagged(nulog) && !members[position].net_member) return position;
    return 0;
}

void init_empty_pbx(typgpbx *group) {
    if (MAO_trace) Trace(" init_empty_pbx");
    *group = {};
    // Has to follow the clearing of the whole group, which would wipe both references.
    group->ref_subnetwork = byte(site_reseau);
    group->ref_node = byte(site_noeud);
}

tm_accueil *reception_of(int group) {
    if (!p_tagpbx.contains(group)) return nullptr;
    const int record = p_tagpbx[group].idx_acc;
    return ptacc.contains(record) ? &ptacc[record] : nullptr;
}

int pbx_acc_idx(int group) {
    return p_tagpbx.contains(group) && p_tagpbx[group].idx_acc < reception_groups ? p_tagpbx[group].idx_acc
                                                                                  : -1;
}

bool superv(int nulog) {
    return std::any_of(ptacc.begin(), ptacc.end(),
                       [nulog](const tm_accueil &record) { return record.supervisor == untagged(nulog); });
}

// Counts groups and not records, so two groups that share a record count twice. The first test
// spares the walk for a station that supervises nothing.
int get_acd_supervisions(int nulog) {
    if (!superv(nulog)) return 0;
    int groups = 0;
    for (int group = p_tagpbx.lowest(); group <= p_tagpbx.highest(); ++group) {
        const tm_accueil *record = reception_of(group);
        groups += record != nullptr && record->supervisor == untagged(nulog);
    }
    return groups;
}

bool is_affected_agent(int nulog) {
    const poste_tel *station = find_station(nulog);
    return station != nullptr && pbx_acc_idx(station->zd.hunt_group) != -1;
}

bool is_preaffected_agent(int nulog) {
    const poste_tel *station = find_station(nulog);
    return station != nullptr && station->zd.hunt_group == future_agent;
}

bool is_acd_agent(int nulog) {
    const poste_tel *station = find_station(nulog);
    return station != nullptr &&
           (station->zd.reception_agent || is_affected_agent(nulog) || is_preaffected_agent(nulog));
}

// Plain hunt groups do not count, nor does the group that is given.
bool station_in_other_group(int nulog, int group) {
    for (int other = p_tagpbx.lowest(); other <= p_tagpbx.highest(); ++other)
        if (other != group && pbx_acc_idx(other) != -1 && p_tagpbx[other].position_of(nulog) != 0)
            return true;
    return false;
}

bool belong_acd_v2(int nulog) {
    const poste_tel *station = find_station(nulog);
    return station != nullptr && station->zd.typ_acd != acd_none;
}

bool ok_acd_state(int nulog) {
    constexpr int examined = 0x103, unfit = 1;
    const poste_tel *station = find_station(nulog);
    if (station == nullptr) return false;
    // The sub-state lies above the state, so the mask looks at the two low bits of the state and
    // the lowest of the sub-state. State 1 with sub-state 0 is unfit; state 1 with sub-state 1
    // gives 0x101 and passes.
    const int state = station->etat | station->sous_etat << 8;
    return (state & examined) != unfit && station->neqt >= 0;
}

// The group must exist and have a reception record, as both are indexed directly. With stn_base 3
// and stn_deb 2, positions 1 to 3 are base, 4 and 5 overflow, and those from 6 on assigned.
agent_position agent_group(int nulog, int group) {
    const tm_accueil &reception = ptacc[p_tagpbx[group].idx_acc];
    const int position = p_tagpbx[group].position_of(nulog);
    if (position == 0) return no_agent_position;
    if (position <= reception.stn_base) return base_position;
    return position <= reception.stn_base + reception.stn_deb ? overflow_position : assigned_position;
}

bool is_gpbx_RSVP(int group, std::int16_t *kind) {
    constexpr struct {
        typterm type;
        std::int16_t kind;
    } ports[] = {{voice_mail_port_38, 2}, {voice_mail_port_30, 3}};
    *kind = 0;
    // The member at the head alone decides for the group; a net member there has no station to
    // look up and gives false.
    const hunt_group_member &first = p_tagpbx[group].members[p_tagpbx[group].head];
    const poste_tel *station = first.net_member ? nullptr : find_station(first.station);
    if (station == nullptr || station->typterm != voice_mail_port) return false;
    for (const auto &port : ports)
        if (port.type == station->zd.typterm) *kind = port.kind;
    return *kind != 0;
}

// The group is unsigned, so future_agent is cast alike before they are compared. For a plain hunt
// group the index is written although the answer is false; for an unknown group it is left alone.
bool lecidxacc(std::uint16_t group, std::uint8_t *index) {
    if (group == static_cast<std::uint16_t>(future_agent)) {
        *index = byte(future_agent);
        return true;
    }
    if (!p_tagpbx.contains(group)) return false;
    *index = p_tagpbx[group].idx_acc;
    return *index != plain_hunt_group;
}

bool present_nelgr(const typgpbx *group, int nulog, int *position) {
    *position = group == nullptr ? 0 : group->position_of(nulog);
    return *position != 0;
}
