// What the questions share, then the questions: stations, groups, other nodes, what may take calls, SIP. Each
// translates its number once and asks classes, and records where the class is not enough.
#include "translator/number_classes.h"

#include <cstring>

#include "attendant/attendants.h"
#include "attendant/entities.h"
#include "attendant/hunt_groups.h"
#include "check/general_data.h"
#include "check/maxima.h"
#include "terminals/station.h"
#include "terminals/type.h"
#include "translator/translators.h"
#include "trunks/abbreviated_numbers.h"
#include "trunks/trunk_groups.h"

namespace {

// The second argument asks for the number as a whole. mcdu_network_achemin and mcdu_eDXO_achemin
// call Tsl themselves in order to leave it out.
c_Tsl_Tsl_Status for_calls_whole(const char *number) { return Tsl->Tsl_CH_Number(number, 1); }
c_Tsl_Tsl_Status for_data_whole(const char *number) { return Tsl->Tsl_DC_Number(number, 1); }

constexpr int role_without_night_calls = 4;

constexpr number_class hunt_group{{tsl_local, {local_hunt_group}}};
constexpr number_class remote_stations{
    {tsl_network, {remote_station, remote_second_station, remote_sip_extension}}};
constexpr number_class remote_sip_extensions{{tsl_network, {remote_sip_extension}}};
// Kept apart from remote_stations because the node of these is read from aux5, not from info.
constexpr number_class remote_external_stations{{tsl_network, {remote_external_station}}};

// A null pointer means that the caller does not want this value, so the questions pass their
// optional results on unchecked.
void give(std::int16_t *where, int value) {
    if (where != nullptr) *where = static_cast<std::int16_t>(value);
}
void give_own_place(std::int16_t *network, std::int16_t *node) {
    give(network, site_reseau);
    give(node, site_noeud);
}
// For a number of another node, subtype holds the network and info the node.
void give_place(const c_Tsl_Tsl_Status &status, std::int16_t *network, std::int16_t *node) {
    give(network, status.subtype);
    give(node, status.info);
}

// Null if the number is no hunt group or p_tagpbx has no such index, so a caller that tests the
// pointer need not check the index again.
const typgpbx *designated_group(const c_Tsl_Tsl_Status &status) {
    return hunt_group(status) && p_tagpbx.contains(status.info) ? &p_tagpbx[status.info] : nullptr;
}

// The numbering plan alone does not decide: the entry must exist in tchifabr and hold a number,
// that is, have a length other than 0.
bool is_used_abbreviated_number(const c_Tsl_Tsl_Status &status) {
    return number_CH_Data(status) && status.subtype == local_abbreviated_number &&
           tchifabr.contains(status.info) && tchifabr[status.info].length != 0;
}

// The station from which an attendant's console works.
bool station_of_console(int console, std::int16_t *station) {
    // Goes from the console to its equipment number neqt, and from there through tabneph to the
    // station number nulog. If either record is absent, `station` is left as it was.
    const att_console *record = record_at(tabopc, console);
    const terminaison *terminal = record == nullptr ? nullptr : record_at(tabneph, record->neqt);
    if (terminal == nullptr) return false;
    give(station, terminal->nulog);
    return true;
}

bool belongs_to_group_kind(const char *number, std::int16_t *group, bool distributed) {
    const c_Tsl_Tsl_Status status = for_calls_whole(number);
    // `group` is handed over before the record is looked up, so callers must go by the return
    // value and not by `group`.
    hunt_group(status, group);
    const typgpbx *record = designated_group(status);
    // A group is plain if idx_acc equals plain_hunt_group and distributed otherwise. A number
    // without a group record is neither, so mcdu_pbx and mcdu_acd can both say no.
    return record != nullptr && (record->idx_acc != plain_hunt_group) == distributed;
}

// Whether the number is that entry of a prefix table, or that instance of a service.
bool is_entry(const c_Tsl_Tsl_Status &status, tsl_type type, int subtype, int entry) {
    // Only the low byte of info names the entry; with info 0x0111 it is 0x11, which is 17. The
    // upper bits are ignored.
    return number_Com_Apl(status) && status.type == type && status.subtype == subtype &&
           (status.info & 0xFF) == entry;
}

// External stations are known by this network's node alone.
bool external_station_elsewhere(const c_Tsl_Tsl_Status &status, std::int16_t *network, std::int16_t *node) {
    if (!remote_external_stations(status)) return false;
    give(network, site_reseau);
    // The node is the low byte of aux5: 0x0203 gives node 3.
    give(node, status.aux5 & 0xFF);
    return true;
}

// Writes the place only when the class fits; otherwise the caller's values stand.
bool has_place(const c_Tsl_Tsl_Status &status, const number_class &these, std::int16_t *network,
               std::int16_t *node) {
    if (!these(status)) return false;
    give_place(status, network, node);
    return true;
}

// `test` is given the station's typterm_set. A number that is local but has no station record
// fails, and the place is then not written.
template <class Test>
bool is_station_here(const c_Tsl_Tsl_Status &status, Test test, std::int16_t *network, std::int16_t *node) {
    const poste_tel *station = designated_station(status);
    if (station == nullptr || !test(station->zd.typterm_set)) return false;
    give_own_place(network, node);
    return true;
}

}  // namespace

// The first type of the class decides whether the number is translated for data or for calls. A
// class must therefore not mix tsl_data with other types, or part of it would be compared with the
// wrong translation; mcdu_nbab uses two classes for this reason.
bool number_class::operator()(const char *number, std::int16_t *index) const {
    return operator()(first_.type == tsl_data ? for_data_whole(number) : for_calls_whole(number), index);
}

// Null also when the number is local but find_station has no record for it, so callers test the
// pointer before they use it.
const poste_tel *designated_station(const c_Tsl_Tsl_Status &status) {
    return mcdu_CH_local(status) ? find_station(status.info) : nullptr;
}

bool mcdu_inex(const char *number) {
    const c_Tsl_Tsl_Status status = for_calls_whole(number);
    if (status.state == tsl_not_found || status.count != 0) return true;
    // A prefix that takes further digits exists when dialled alone, but not with digits it did not
    // use: if it has 2 digits, 12 exists and 1234 does not.
    return number_Com_Apl(status) && takes_further_digits(status) && status.digits < std::strlen(number);
}

bool mcdu_data_inex(const char *number) {
    const c_Tsl_Tsl_Status status = for_data_whole(number);
    // Unlike mcdu_inex this compares no lengths: a prefix that takes further digits counts as not
    // existing even when dialled alone.
    return status.state == tsl_not_found || (number_Com_Apl(status) && takes_further_digits(status));
}

bool mcdu_station(const char *number, std::int16_t *station, c_Tsl_Tsl_Status *status) {
    *status = for_calls_whole(number);
    // Indices up to the sum of both limits pass: with 100 stations and 20 customers 120 is
    // accepted and 121 refused. `status` has been written by then, so callers can read it after a
    // refusal too.
    if (mcdu_CH_local(*status) && status->info > currMaxStation + currMaxCustomer) return false;
    return mcdu_loc_station(*status, station) || mcdu_rsvp(*status, station);
}

bool mcdu_domain_loc_station(const char *number, std::int16_t *station, std::int16_t *domain) {
    const c_Tsl_Tsl_Status status = for_calls_whole(number);
    // Given before the class is tested, so the domain is known even when the answer is no.
    give(domain, status.domain);
    return mcdu_loc_station(status, station);
}

bool mcdu_loc_station_ope(const char *number, std::int16_t *station) {
    return mcdu_domain_loc_station_ope(number, station, nullptr);
}

bool mcdu_domain_loc_station_ope(const char *number, std::int16_t *station, std::int16_t *domain) {
    const c_Tsl_Tsl_Status status = for_calls_whole(number);
    give(domain, status.domain);
    // An attendant's number answers with the station its console works from, and fails if the
    // console has no terminal.
    return mcdu_loc_station(status, station) ||
           (mcdu_ope(status) && station_of_console(status.info, station));
}

bool mcdu_ope_log(const char *number, std::int16_t *console) {
    constexpr number_class logical_attendant{{tsl_service, {service_logical_attendant}}};
    const c_Tsl_Tsl_Status status = for_calls_whole(number);
    // `console` may already be written when the record turns out to be absent; only the return
    // value tells whether it can be used.
    return logical_attendant(status, console) && record_at(tabopc, status.info) != nullptr;
}

bool mcdu_pbx(const char *number, std::int16_t *group) { return belongs_to_group_kind(number, group, false); }
bool mcdu_acd(const char *number, std::int16_t *group) { return belongs_to_group_kind(number, group, true); }

bool cancel_fwd(const char *number, std::int16_t *group) {
    const c_Tsl_Tsl_Status status = for_calls_whole(number);
    hunt_group(status, group);
    const typgpbx *record = designated_group(status);
    // idx_acc is checked against ptacc before it is used as an index; a group without an entry
    // there gives no.
    return record != nullptr && ptacc.contains(record->idx_acc) && ptacc[record->idx_acc].rvpaff;
}

bool mcdu_pbx_net(const char *number, std::int16_t *group) {
    constexpr number_class remote_group{{tsl_network, {remote_hunt_group}}};
    const c_Tsl_Tsl_Status status = for_calls_whole(number);
    if (!remote_group(status)) return false;
    // The group number of a remote group comes from aux5, since info holds the node.
    give(group, status.aux5);
    return true;
}

bool Is_mcdu_pbx_net(const char *number) {
    std::int16_t group;
    // `group` has a value only if mcdu_pbx_net said yes, so the order of the two tests must stay.
    return mcdu_pbx_net(number, &group) && group != all_remote_groups;
}

bool mcdu_mtba_conf_server(const char *number, std::int16_t *server, std::int16_t *node,
                           std::int16_t *network) {
    constexpr number_class conference_server{{tsl_local, {local_conference_server}}};
    // Set before the test, so that after a no the caller still finds -1 and this node's own place.
    give(server, -1);
    give_own_place(network, node);
    return conference_server(number, server);
}

bool mcdu_network_loc_station(const char *number, std::int16_t *station, std::int16_t *node,
                              std::int16_t *network) {
    return mcdu_domain_network_loc_station(number, station, node, network, nullptr);
}

bool mcdu_domain_network_loc_station(const char *number, std::int16_t *station, std::int16_t *node,
                                     std::int16_t *network, std::int16_t *domain) {
    const c_Tsl_Tsl_Status status = for_calls_whole(number);
    give(domain, status.domain);
    give(station, -1);
    give_own_place(network, node);
    // A local number keeps the own place set above. For the rest a number_Network answer is
    // enough, whatever its class, and its place replaces the own one.
    if (mcdu_CH_local(status, station)) return true;
    if (!number_Network(status)) return false;
    give_place(status, network, node);
    return true;
}

// The first test that fails names the refusal, so a multi-line station with an excluded role is
// reported as multi-line. `station` may be written even when the answer is a refusal.
night_overflow_refusal mcduNightOverflow(const char *number, std::int16_t *station) {
    *station = -1;
    const c_Tsl_Tsl_Status status = for_calls_whole(number);
    if (mcdu_CH_local(status, station)) {
        const poste_tel *record = designated_station(status);
        if (record == nullptr) return night_overflow_wrong_number;
        const zdpost_tel &zd = record->zd;
        if (zd.postmultil) return night_overflow_multi_line;
        if (zd.role == role_without_night_calls) return night_overflow_role;
        if (zd.typ_acd != acd_none) return night_overflow_acd;
        const bool over_sip = record->typterm == s0_station || isSIPExtension(zd.typterm_set) ||
                              isExternStation(zd.typterm_set);
        return over_sip ? night_overflow_sip : night_overflow_accepted;
    }
    // Must come before number_Network, which would accept these remote numbers with the others.
    if (remote_external_stations(status) || remote_sip_extensions(status)) return night_overflow_sip;
    return number_Network(status) || mcdu_rsvp(status, station) ? night_overflow_accepted
                                                                : night_overflow_wrong_number;
}

bool mcdu_night_overflow(const char *number, std::int16_t *station) {
    return mcduNightOverflow(number, station) == night_overflow_accepted;
}

bool mcdu_network_achemin(const char *number, bool for_entities) {
    constexpr number_class reachable{
        {tsl_local,
         {local_automated_attendant, local_station, local_attendant, local_hunt_group, local_abbreviated_area,
          local_attendant_group, local_pilot, local_conference_server, local_statistics_pilot, local_ccdn}},
        {tsl_service,
         {service_voice_mail, service_voice_mail_station, 5, service_logical_attendant,
          service_logical_attendant_group, 18, 19, service_mail_access, service_mail_record}}};
    constexpr number_class routes{{tsl_route, {2, 3, 5, 6}}};
    constexpr number_class entities{{tsl_service, {service_entity, 28}}};
    // Translated without asking for the whole number, unlike in mcdu_acd_overflow and
    // mcdu_asso_station.
    const c_Tsl_Tsl_Status status = Tsl->Tsl_CH_Number(number);
    // `for_entities` chooses one of two tests, it does not add one: with it mcdu_opegen is not
    // asked, and without it entities are not accepted through their class.
    return reachable(status) || routes(status) || is_used_abbreviated_number(status) ||
           (for_entities ? entities(status) : mcdu_opegen(status)) || number_Network(status);
}

bool mcdu_acd_overflow(const char *number) {
    constexpr number_class accepted{
        {tsl_local,
         {local_automated_attendant, local_attendant, local_hunt_group, local_abbreviated_area,
          local_attendant_group}},
        {tsl_service,
         {service_general_call, service_voice_mail, service_voice_mail_station, 5, service_logical_attendant,
          service_logical_attendant_group, service_entity, service_mail_access, service_mail_record}}};
    const c_Tsl_Tsl_Status status = for_calls_whole(number);
    // Stations are left out of the class above because their record decides: one that exists and
    // has acd_none is accepted, another is not.
    const poste_tel *station = designated_station(status);
    return accepted(status) || (station != nullptr && station->zd.typ_acd == acd_none) ||
           is_used_abbreviated_number(status) || number_Network(status);
}

bool mcdu_asso_station(const char *number) {
    constexpr number_class accepted{
        {tsl_local,
         {local_station, local_pilot, local_conference_server, local_statistics_pilot, local_ccdn}},
        {tsl_service,
         {service_voice_mail, service_voice_mail_station, service_mail_access, service_mail_record}}};
    const c_Tsl_Tsl_Status status = for_calls_whole(number);
    // info is an index into tb_entite only if the number is an entity, hence the test before the
    // lookup. The entity is then accepted only with Is_Crg equal to 1.
    const entity_record *entity = mcdu_ent(status) ? record_at(tb_entite, status.info) : nullptr;
    return accepted(status) || designated_group(status) != nullptr ||
           (entity != nullptr && entity->Is_Crg == 1) || number_Network(status);
}

bool mcdu_voice_mail(const char *number) {
    std::int16_t node;
    return mcdu_voice_mail_local_or_network(number, &node);
}

bool mcdu_voice_mail_local_or_network(const char *number, std::int16_t *node) {
    constexpr number_class services{
        {tsl_service, {service_voice_mail, service_voice_mail_station, service_mail_access}}};
    *node = site_noeud;
    const c_Tsl_Tsl_Status status = for_calls_whole(number);
    if (services(status)) return true;
    if (const typgpbx *group = designated_group(status)) {
        // One voice mail port among the members is enough. Members of other nodes are passed over,
        // as their station number must not be looked up here. A group without such a port ends
        // with no and is not tried as a network number.
        for (const hunt_group_member &member : group->members) {
            const poste_tel *station = member.net_member ? nullptr : find_station(member.station);
            if (station != nullptr && station->typterm == voice_mail_port) return true;
        }
        return false;
    }
    // Beyond this node a network number is taken for voice mail without a closer look. Its node is
    // given only if it lies in this network; otherwise it is -1.
    if (!number_Network(status)) return false;
    *node = status.subtype == site_reseau ? status.info : -1;
    return true;
}

bool mcdu_nbab(const char *number, std::int16_t *entry) {
    constexpr number_class for_calls{{tsl_local, {local_abbreviated_number, local_abbreviated_area}}};
    constexpr number_class for_data{{tsl_data, {data_abbreviated_number, data_abbreviated_area}}};
    // The data translation is made only if the number is no abbreviated number for calls.
    return for_calls(number, entry) || for_data(number, entry);
}

bool mcdu_eDXO_achemin(const char *number) {
    constexpr number_class remote_maintenance{{tsl_data, {data_remote_maintenance}}};
    return remote_maintenance(Tsl->Tsl_DC_Number(number));
}

void mcdu_trad_domain(const char *number, std::int16_t *domain) {
    // number_Network also covers types other than tsl_network; those are the prefixes meant here.
    const auto is_prefix = [](const c_Tsl_Tsl_Status &status) {
        return number_Network(status) && status.type != tsl_network;
    };
    c_Tsl_Tsl_Status status = for_calls_whole(number);
    // The translation for calls is dropped if nothing was found or if a prefix left digits over: a
    // prefix of 1 digit in 0123 uses 1 of 4, so the number is tried for data. There a prefix of
    // whatever length gives domain 0, as does a number not found.
    if (status.state == tsl_not_found || (is_prefix(status) && status.digits < std::strlen(number))) {
        status = for_data_whole(number);
        if (status.state == tsl_not_found || is_prefix(status)) status.domain = 0;
    }
    *domain = status.domain;
}

bool mcdu_net_station(const char *number, bool *of_network, std::int16_t *network, std::int16_t *node) {
    // On a no, `of_network` is not set to false but left alone, like the place, so the caller must
    // initialise it.
    if (!has_place(for_calls_whole(number), remote_stations, network, node)) return false;
    *of_network = true;
    return true;
}

bool mcdu_station_network(const char *number, c_Tsl_Tsl_Status *status) {
    *status = for_calls_whole(number);
    // `status` is filled in whatever the answer.
    return remote_stations(*status);
}

bool mcdu_ExternStation(const char *number, std::int16_t *network, std::int16_t *node) {
    const c_Tsl_Tsl_Status status = for_calls_whole(number);
    // Tried here first, with the own node as place; only then as a station whose node comes from
    // aux5.
    return is_station_here(status, isExternStation, network, node) ||
           external_station_elsewhere(status, network, node);
}

bool mcdu_SIPExtension(const char *number, std::int16_t *network, std::int16_t *node) {
    const c_Tsl_Tsl_Status status = for_calls_whole(number);
    return is_station_here(status, isSIPExtension, network, node) ||
           has_place(status, remote_sip_extensions, network, node);
}

bool mcdu_GapzornStation(const char *number, std::int16_t *network, std::int16_t *node) {
    // Handsets are recognised by their set type, and only at this node; there is no remote
    // counterpart.
    const auto is_handset = [](typterm type) { return type == gap_handset_behind_ip; };
    return is_station_here(for_calls_whole(number), is_handset, network, node);
}

bool mcdu_SIP_Station(const char *number) { return mcdu_ExternStation(number) || mcdu_SIPExtension(number); }

bool mcdu_net_SIPExtension(const char *number, std::int16_t *network, std::int16_t *node) {
    return has_place(for_calls_whole(number), remote_sip_extensions, network, node);
}

bool mcdu_net_ExternStation(const char *number, std::int16_t *network, std::int16_t *node) {
    return external_station_elsewhere(for_calls_whole(number), network, node);
}

bool mcdu_net_SIP_Dictionnary_Station(const char *number, std::int16_t *network, std::int16_t *node) {
    const c_Tsl_Tsl_Status status = for_calls_whole(number);
    // Two steps because the place is found differently: subtype and info for the first class, aux5
    // for external stations.
    return has_place(status, remote_stations, network, node) ||
           external_station_elsewhere(status, network, node);
}

bool mcdu_SIP_Dictionnary_Station(const char *number, std::int16_t *network, std::int16_t *node) {
    // Holds for a station here and is overwritten for a remote one. After a no, the own place
    // remains, so it proves nothing by itself.
    give_own_place(network, node);
    return mcdu_loc_station(number) || mcdu_net_SIP_Dictionnary_Station(number, network, node);
}

bool mcdu_SIP_Dictionnary(const char *number) {
    return mcdu_SIP_Dictionnary_Station(number, nullptr, nullptr) || mcdu_EZW_Voice_Mail_Access_Pfx(number) ||
           mcdu_EZW_Voice_Mail_Record_Pfx(number);
}

bool is_garde_manu(const char *number) {
    // Compared with the low byte of info, as is the 0 in is_forward.
    constexpr int manual_hold = 17;
    return is_entry(for_calls_whole(number), tsl_prefix, ext_prefx_group, manual_hold);
}

bool is_forward(const char *number) {
    constexpr int forwarding = 0;
    return is_entry(for_calls_whole(number), tsl_prefix, poste_prefx_group, forwarding);
}

bool is_zena_vm_svc(const c_Tsl_Number &number) {
    // Calls Tsl directly because the number is already a c_Tsl_Number, while for_calls_whole takes
    // text.
    return is_entry(Tsl->Tsl_CH_Number(number, 1), tsl_service, service_linked_voice_mail, 0);
}

bool is_zena_template(const char *number, std::int16_t *index) {
    constexpr number_class linked_template{{tsl_service, {service_linked_template}}};
    *index = -1;
    return linked_template(number, index);
}

bool local_trkgrp(int group) {
    // A group number without a record counts as not local.
    const donfais *record = record_at(faisceaux, group);
    return record != nullptr && record->node == site_noeud;
}
