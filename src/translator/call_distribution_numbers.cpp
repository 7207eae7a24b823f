// What takes calls that were forwarded, rerouted or queued; then the questions: who
// answers, where calls may be sent, and the numbers of networked distribution.
#include "translator/call_distribution_numbers.h"

#include <cstdio>
#include <string>

#include "acd/agent_data.h"
#include "acd/ccdn.h"
#include "acd/processing_groups.h"
#include "attendant/voice_mail_servers.h"
#include "base/is_one_of.h"
#include "check/general_data.h"
#include "terminals/station.h"
#include "translator/abbreviated_resolution.h"
#include "translator/translators.h"

namespace {

constexpr number_class remote_ccdns{{tsl_network, {remote_ccdn}}};

// A null `where` means that the caller does not want the value. What is given is narrowed to 16
// bits.
void give(std::int16_t *where, int value) {
    if (where != nullptr) *where = static_cast<std::int16_t>(value);
}

c_Tsl_Tsl_Status translated(const char *number) { return Tsl->Tsl_CH_Number(number, 1); }

// What the final number designates, which goes to `number`.
c_Tsl_Tsl_Status finally_translated(std::string &number) {
    // DepackNumAbr writes its result to `number`, so the digits it starts from are kept in a
    // string of their own.
    const std::string dialled = number;
    const c_Tsl_Tsl_Status status = DepackNumAbr(dialled.c_str(), number);
    // A refused status is passed on as it is, since its number leads nowhere. Otherwise the final
    // number is translated once more, by the same call that numbers taken as they are go through.
    return status.state == tsl_refused ? status : translated(number.c_str());
}
// For callers that need only the status; the final digits are dropped.
c_Tsl_Tsl_Status finally_translated(const char *number) {
    std::string final = number;
    return finally_translated(final);
}

// The role is tested before mcdu_CH_local is given `station`, so a station with another role
// leaves the caller's value untouched.
bool has_role(const char *number, std::initializer_list<int> roles, std::int16_t *station) {
    const c_Tsl_Tsl_Status status = translated(number);
    const poste_tel *record = designated_station(status);
    return record != nullptr && is_one_of(record->zd.typ_acd, roles) && mcdu_CH_local(status, station);
}

bool has_kind(const c_Tsl_Tsl_Status &status, std::initializer_list<int> kinds, std::int16_t *group) {
    // The info is used as an index of pt_tab_pg only once mcdu_pg has said that the number is a
    // group. `group` is handed over last, when the kind is known to fit.
    const typ_pg *record = mcdu_pg(status) ? record_at(pt_tab_pg, status.info) : nullptr;
    return record != nullptr && is_one_of(record->kind, kinds) && mcdu_pg(status, group);
}

bool takes_forwarded(const c_Tsl_Tsl_Status &status, std::int16_t *index) {
    constexpr number_class with_index{
        {tsl_local,
         {local_automated_attendant, local_station, local_attendant, local_hunt_group, local_attendant_group,
          local_pilot, local_statistics_pilot, local_ccdn}},
        {tsl_service, {5, service_logical_attendant, service_logical_attendant_group, service_entity}}};
    constexpr number_class without{{tsl_service,
                                    {service_general_call, service_voice_mail, service_voice_mail_station,
                                     service_mail_access, service_mail_record}}};
    if (with_index(status, index)) return true;
    if (!without(status)) return false;
    // These services have no index, and -1 tells the caller so although the answer is true.
    give(index, -1);
    return true;
}

// Routes are taken whatever follows their prefix, so that the whole number need not be found.
bool is_route(const c_Tsl_Tsl_Status &status, std::initializer_list<int> subtypes) {
    return status.type == tsl_route && is_one_of(status.subtype, subtypes);
}
bool is_rerouting_route(const c_Tsl_Tsl_Status &status) { return is_route(status, {2, 3}); }
bool is_route_selection(const c_Tsl_Tsl_Status &status) { return is_route(status, {9, 10, 11, 12}); }

bool takes_rerouted(const c_Tsl_Tsl_Status &status, std::int16_t *index, bool *own_network) {
    *own_network = number_Network(status) && status.subtype == site_reseau;
    // Both ways in give the info, which is a node for one and belongs to the route for the other;
    // `own_network` is false for a route. When neither fits, `index` is left alone.
    if (!number_Network(status) && !is_rerouting_route(status)) return false;
    give(index, status.info);
    return true;
}

bool is_remote_pilot(const c_Tsl_Tsl_Status &status, std::int16_t *node) {
    constexpr number_class pilots{{tsl_network, {remote_pilot}}};
    *node = -1;
    // The subtype is tested first, so that for a pilot outside this network `node` keeps the -1
    // set above.
    return status.subtype == site_reseau && pilots(status, node);
}

bool takes_queued(const c_Tsl_Tsl_Status &status, std::int16_t *index) {
    constexpr number_class with_index{
        {tsl_local,
         {local_station, local_attendant, local_hunt_group, local_attendant_group, local_pilot,
          local_statistics_pilot}},
        {tsl_service, {service_logical_attendant, service_logical_attendant_group}}};
    constexpr number_class without{{tsl_data, {data_terminal, data_application, data_group}},
                                   {tsl_network, {remote_station, remote_pilot, remote_second_station}}};
    // Unlike takes_forwarded, this writes no -1 for the numbers without an index: the caller must
    // have set it beforehand, as mcdu_cledfil_overflow does.
    return with_index(status, index) || without(status);
}

// Complains of a value beyond the highest.
bool is_valid(int value, int highest, const char *complaint) {
    if (value >= 0 && value <= highest) return true;
    std::fputs(complaint, stdout);
    return false;
}
constexpr char bad_combination[] = "Attribute local_call_auth : bad value !!";

}  // namespace

bool mcdu_agent(const char *number, std::int16_t *station) { return has_role(number, {acd_agent}, station); }
bool mcdu_supervisor(const char *number, std::int16_t *station) {
    return has_role(number, {acd_supervisor}, station);
}
bool mcdu_operator(const char *number, std::int16_t *station) {
    return has_role(number, {acd_agent, acd_supervisor}, station);
}
bool mcdu_proACD(const char *number, std::int16_t *station) {
    return has_role(number, {acd_professional}, station);
}
bool mcdu_ivr(const char *number, std::int16_t *station) {
    return has_role(number, {acd_voice_server}, station);
}

bool mcdu_privateOpNumber(int owner, const char *number, std::int16_t *station) {
    // An agent or supervisor is accepted only if it is the owner's own station, and the second
    // test is not reached for it. A station with the role acd_voice_server fails both. `station`
    // is read here, so it must not be null.
    if (mcdu_operator(number, station)) return *station == owner;
    return has_role(number, {acd_none, acd_professional}, station);
}

bool mcdu_pg_agent(const char *number, std::int16_t *group) {
    return has_kind(translated(number), {pg_agents, pg_ccdn_agents}, group);
}
bool mcdu_pg_ccdn(const char *number, std::int16_t *group) {
    return has_kind(translated(number), {pg_ccdn_agents}, group);
}

bool PG_superv(const char *number, int supervisor, std::int16_t *group) {
    // The supervisor's station may be missing or have no pt_acd, which both give false.
    // mcdu_pg_agent has to come first in the condition below, because it fills the `group` that
    // then indexes the bitmap; `group` must therefore not be null.
    const poste_tel *station = find_station(supervisor);
    return mcdu_pg_agent(number, group) && station != nullptr && station->zd.pt_acd != nullptr &&
           station->zd.pt_acd->att_pg_bitmap[*group];
}

bool mcdu_voicemail(const char *number, std::int16_t *station) {
    const c_Tsl_Tsl_Status status = translated(number);
    // A number of this node is decided here for good: without a voice mail it is refused and never
    // tried as a network number. The number is taken as it is, without following abbreviated ones.
    if (mcdu_CH_local(status)) return rend_mcdu_mevo_mao(status.info) != -1 && mcdu_CH_local(status, station);
    if (status.type != tsl_network || !is_one_of(status.ext3, {remote_station, remote_second_station}))
        return false;
    give(station, -1);
    return true;
}

bool mcdu_Pgforwarding(const char *number, std::int16_t *index) {
    return takes_forwarded(finally_translated(number), index);
}

bool mcdu_PgRerouting(const char *number, std::int16_t *index, bool *own_network) {
    return takes_rerouted(finally_translated(number), index, own_network);
}

bool mcdu_ARSPrefix(const char *number) { return is_route_selection(finally_translated(number)); }

bool mcdu_acdv2forwarding(const char *number, std::int16_t *index) {
    // Resolved once, and the same status serves all three tests.
    const c_Tsl_Tsl_Status status = finally_translated(number);
    bool own_network;
    *index = -1;
    // Route selection writes no index, so the -1 set above stands: a route of subtype 11 gives
    // true with -1, one of subtype 2 gives true with its info. Whether the node is in this network
    // is not passed on.
    return is_route_selection(status) || takes_rerouted(status, index, &own_network) ||
           takes_forwarded(status, index);
}

bool mcdu_ccdnForwarding(const char *number, std::int16_t *index) {
    // The number is resolved a second time for the group test, since the first call keeps its
    // status to itself.
    return mcdu_acdv2forwarding(number, index) ||
           has_kind(finally_translated(number), {pg_ccdn_agents}, index);
}

bool mcdu_cledfil_overflow(const char *number, std::int16_t *index) {
    // The final digits are kept because they may have to be translated again as a data number.
    std::string final = number;
    const c_Tsl_Tsl_Status status = finally_translated(final);
    *index = -1;
    // Tried in order: a number for calls, then, unless it is a route of the common plan, the same
    // digits as a data number. A route is never tried as data: subtypes 2 and 3 are accepted with
    // their info, and subtype 9, for instance, is refused.
    if (takes_queued(status, index)) return true;
    if (status.apl != common_plan || status.type != tsl_route)
        return takes_queued(Tsl->Tsl_DC_Number(final.c_str(), 1), index);
    if (!is_rerouting_route(status)) return false;
    give(index, status.info);
    return true;
}

bool mcdu_clerfil_routing(const char *number, std::int16_t *index) {
    return mcdu_cledfil_overflow(number, index);
}

bool mcdu_RemotePilot(const char *number, std::int16_t *node) {
    return is_remote_pilot(finally_translated(number), node);
}
bool mcdu_RealRemotePilot(const char *number, std::int16_t *node) {
    return is_remote_pilot(translated(number), node);
}

bool mcdu_network_operator(const char *number) {
    // Abbreviated numbers are not followed. An open network prefix is left out even when its
    // subtype is site_reseau.
    const c_Tsl_Tsl_Status status = Tsl->Tsl_CH_Number(number);
    return number_Network(status) && status.type != tsl_open_network_prefix && status.subtype == site_reseau;
}

bool mcdu_ccdnRoutage(const c_Tsl_Tsl_Status &status, std::int16_t *entry) {
    // Asked without `entry`, because mcdu_LocalCCDn would set it to -1 for a number that is not
    // local, and here it must be left as it was.
    if (mcdu_LocalCCDn(status)) {
        give(entry, status.info);
        return true;
    }
    // The entry is in aux5 here, as the info of a network number is the node. The subtype is not
    // looked at, so other networks count too, unlike in mcdu_RemoteCCDn.
    if (!number_Network(status) || status.ext3 != remote_ccdn) return false;
    give(entry, status.aux5);
    return true;
}

bool mcdu_ccdnRoutage(const char *number, std::int16_t *entry) {
    if (mcdu_ccdnRoutage(translated(number), entry)) return true;
    *entry = static_cast<std::int16_t>(ACD_CCDnGetLogNum(number));
    return *entry != -1;
}

bool mcdu_LocalCCDn(const c_Tsl_Tsl_Status &status, std::int16_t *entry) {
    constexpr number_class local_ccdns{{tsl_local, {local_ccdn}}};
    // Set beforehand, so that a number of another kind leaves -1 and not an old value.
    give(entry, -1);
    return local_ccdns(status, entry);
}
bool mcdu_LocalCCDn(const char *number, std::int16_t *entry) {
    return mcdu_LocalCCDn(finally_translated(number), entry);
}

bool mcdu_RemoteCCDn(const c_Tsl_Tsl_Status &status, std::int16_t *node, std::int16_t *entry) {
    const bool is_remote = remote_ccdns(status) && status.subtype == site_reseau;
    // Both values are written whatever the answer, so a caller cannot go on with those of an
    // earlier number.
    give(node, is_remote ? status.info : -1);
    give(entry, is_remote ? status.aux5 : -1);
    return is_remote;
}
bool mcdu_RemoteCCDn(const char *number, std::int16_t *node, std::int16_t *entry) {
    return mcdu_RemoteCCDn(finally_translated(number), node, entry);
}

bool mcdu_CCDn(const char *number) {
    const c_Tsl_Tsl_Status status = finally_translated(number);
    return mcdu_LocalCCDn(status) || mcdu_RemoteCCDn(status);
}

bool mcdu_equivalent(const char *number1, const char *number2) {
    std::string final1, final2;
    // The statuses are dropped and only the digits compared, so a refused number counts by the
    // digits at which the following stopped.
    DepackNumAbr(number1, final1);
    DepackNumAbr(number2, final2);
    return final1 == final2;
}

bool mcdu_renvoi_nuit(int station) {
    const poste_tel *record = find_station(station);
    return record != nullptr && record->zd.renvoi_nuit;
}

int create_BDHba12884(int lca, int erp) {
    // `erp` is tested first and the test stops at the first bad value, so there is one complaint
    // at most.
    if (!is_valid(erp, 1, "Attribute mao_ccdnRoutage_ExtRoutPoint: bad value !!") ||
        !is_valid(lca, 1, "Attribute mao_ccdnRoutage_LocalCallAuth: bad value !!"))
        return 0;
    // `lca` is the lowest bit and `erp` the one above it: lca 0 with erp 1 gives 2, and both at 1
    // give 3. The two functions below take this apart again, 2 giving lca 0 and erp 1; a 4 is
    // complained of and read as 0.
    return lca + 2 * erp;
}
int get_lca_BDHba12884(int value) { return is_valid(value, 3, bad_combination) ? value & 1 : 0; }
int get_erp_BDHba12884(int value) { return is_valid(value, 3, bad_combination) ? value >> 1 : 0; }
