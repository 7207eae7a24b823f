/*
 * Turns what the management asks for a hunt group into the group's record and into the status that
 * the translator holds for its number. The request is filled with defaults first, then its
 * parameters are merged into the record, whose members stay as they are. The status depends on
 * whether the group belongs to this node: its own number leads straight to the group, that of
 * another node leads to the network, with the group's index carried along. The last functions
 * answer from p_tagpbx which group a number has and which node has that group.
 */
#include "translator/plan/hunt_group_management.h"

#include <cstring>

#include "attendant/voice_mail_servers.h"
#include "base/byte.h"
#include "base/trace.h"
#include "check/general_data.h"
#include "translator/number_classes.h"
#include "translator/translators.h"

namespace {

constexpr int this_node = 255;
constexpr int voice_mail_group = 2;  // a `pbx_type`

node_reference here() { return {site_reseau, site_noeud}; }
node_reference place_of(const typgpbx &group) { return {group.ref_subnetwork, group.ref_node}; }

void trace_status(const c_Tsl_Tsl_Status &status) {
    if (!MAO_trace) return;
    char number[11];
    status.number.Copy_Number(number);
    Trace("init_Tsl_Update_Prefix : %s %d %d %d %d %d %d %d \n", number, status.apl, status.domain,
          status.type, status.subtype, status.info, status.aux5, status.ext3);
}

}  // namespace

// The whole request is cleared before the defaults go in, since clearing it later would wipe them.
// A member's noeud joins both parts of the site: network 2 and node 15 give 215.
void Fill_Default_GPBX(TypeStationGrp *asked) {
    if (MAO_trace) Trace(" Fill_Default_GPBX");
    *asked = {};
    init_empty_pbx(&asked->group);
    for (TypeStationGrp::member &member : asked->members)
        member.noeud = static_cast<std::int16_t>(site_reseau * 100 + site_noeud);
}

// Starts from a copy of the request and puts back what the request must not change. A field added
// to typgpbx therefore comes from the request unless it is restored here too.
void mod_param_pbx(typgpbx *group, const TypeStationGrp *asked) {
    if (MAO_trace) Trace(" mod_param_pbx ");
    typgpbx changed = asked->group;
    // Priority overrules the requested mode.
    if (changed.grp_prio) changed.modcycle = 1;
    if (!changed.debor) changed.mcdudeb = {};
    // The state of the members belongs to the existing record and must be read before that record
    // is overwritten.
    changed.nb_members = group->nb_members;
    changed.nb_active = group->nb_active;
    changed.head = group->head;
    changed.callback_index = group->callback_index;
    changed.active_mask = group->active_mask;
    changed.members = group->members;
    *group = changed;
}

void Trace_Params_GPBX(const TypeStationGrp *asked) {
    if (!MAO_trace) return;
    const typgpbx &group = asked->group;
    Trace("Params_GPBX ::index =%d mode =%d mcduapp=%s mcdudeb=%s reseau =%d noeud =%d pbx_type=%d",
          asked->index, group.modcycle, conv_mcdu_en_char(group.mcduapp).c_str(),
          conv_mcdu_en_char(group.mcdudeb).c_str(), group.ref_subnetwork, group.ref_node, group.pbx_type);
    // The same position is used in the request and in the group's own members, so a line shows
    // both sides of one member.
    for (int i = 1; i <= asked->members.highest(); ++i) {
        const TypeStationGrp::member &member = asked->members[i];
        if (member.Station.empty()) continue;
        Trace("Station =%s noeud =%d nulog =%d loc_net=%d", member.Station.c_str(), member.noeud,
              group.members[i].station, group.members[i].net_member);
    }
}

void Update_mem_TABMEVO(const TypeStationGrp *asked) {
    const typgpbx &group = asked->group;
    // A vm_index outside the table means that there is no server to update, and nothing is
    // changed.
    if (!tab_mevo.contains(group.vm_index)) return;
    voice_mail_server &server = tab_mevo[group.vm_index];
    server.number = group.mcduapp;
    server.type = group.pbx_type;
    server.network_number = 0;
    server.local = false;
    server.name = group.name_pbx;
    server.cataccess = group.grcatptt;
    update_tab_mevo(group.vm_index);
}

// Node 255 counts as this node whatever the network; otherwise network and node must both agree.
// On network 1, node 5, the pairs 1/5 and 9/255 are accepted and 2/5 is not.
bool is_ref_node(const TypeStationGrp *asked) {
    return asked->group.ref_node == this_node || place_of(asked->group) == here();
}

// For number 4500 of group 12 on network 1, node 3, seen from another node: subtype 1, info 3,
// aux4 4 (the digits) and aux5 12. On the group's own node info is 12 and the number is not read.
c_Tsl_Tsl_Status init_Tsl_Create_Prefix(const TypeStationGrp *asked, const char *number) {
    c_Tsl_Tsl_Status status;
    status.apl = common_plan;
    status.domain = byte(asked->domain);
    status.ext3 = asked->group.pbx_type == voice_mail_group ? remote_voice_mail : remote_hunt_group;
    if (is_ref_node(asked)) {
        if (MAO_trace) Trace("Create_GPBX_Hunting_Group no de groupement = %d", asked->index);
        status.type = tsl_local;
        status.subtype = local_hunt_group;
        status.info = asked->index;
    } else {
        if (MAO_trace) Trace("Create_GPBX_Network_Member ");
        status.type = tsl_network;
        status.subtype = asked->group.ref_subnetwork;
        status.info = asked->group.ref_node;
        status.aux4 = static_cast<std::uint16_t>(std::strlen(number));
        status.aux5 = static_cast<std::uint16_t>(asked->index);
    }
    return status;
}

// Begins with what the number designates now, so fields that a case does not set keep their
// values, and an unknown change returns the status as it was.
c_Tsl_Tsl_Status init_Tsl_Update_Prefix(const TypeStationGrp *asked, int change, const char *number) {
    c_Tsl_Tsl_Status status = Tsl->Tsl_CH_Number(number, 1);
    if (MAO_trace) Trace("init_Tsl_Update_Prefix : %d \n", asked->index);
    trace_status(status);
    switch (change) {
        case group_set:
            if (MAO_trace) Trace("Update_GPBX_Prefix_set");
            if (asked->has_domain) status.domain = byte(asked->domain);
            status.info = asked->group.ref_node;
            // For a group of another node the type and subtype stay; only info and a given domain
            // change.
            if (asked->group.ref_node != site_noeud) break;
            status.type = tsl_local;
            status.subtype = local_hunt_group;
            status.info = asked->index;
            break;
        case group_moved:
            if (MAO_trace) Trace("Update_GPBX_Prefix_action");
            status.type = tsl_network;
            // The network comes from the record in p_tagpbx and not from the request, so the index
            // must name an entry there.
            status.subtype = p_tagpbx[asked->index].ref_subnetwork;
            status.info = asked->group.ref_node;
            status.aux4 = static_cast<std::uint16_t>(std::strlen(number));
            [[fallthrough]];
        case group_created:
            if (MAO_trace) Trace("Update_GPBX_Prefix_create no de groupement = %d \n", asked->index);
            status.aux5 = static_cast<std::uint16_t>(asked->index);
            status.ext3 = remote_hunt_group;
            break;
        case group_deleted:
            if (MAO_trace) Trace("Update_GPBX_Prefix_Delete");
            // After a deletion the number no longer carries the index of one group.
            status.aux5 = all_remote_groups;
            status.ext3 = remote_station;
            break;
    }
    trace_status(status);
    return status;
}

// The second search runs only when the first finds nothing. A true answer does not promise a copy:
// it stays untouched when p_tagpbx lacks the group.
bool ok_mcdu_pbx(const char *number, std::int16_t *group, typgpbx *copy) {
    if (!mcdu_pbx(number, group) && !mcdu_pbx_net(number, group)) return false;
    if (MAO_trace) Trace("ok_mcdu_pbx %d", *group);
    if (copy != nullptr && p_tagpbx.contains(*group)) *copy = p_tagpbx[*group];
    return true;
}

bool idem_node_ref(node_reference named, int group) {
    return p_tagpbx.contains(group) && place_of(p_tagpbx[group]) == named;
}

// The record must still show the former node, so this has to be asked before the record is
// changed.
bool move_node_ref(node_reference named, int group, node_reference from) {
    return named == here() && idem_node_ref(from, group);
}
