/*
 * Turns the answer for a number of this node into the one that the other nodes get.
 * CVT_Into_Remote takes the first rule for the type and subtype, which has the answer copied
 * whole, reduced to number, apl and domain, or rewritten to point at site_reseau and site_noeud.
 * The DPNSS prefix is an exception that overrules the table.
 */
#include "translator/plan/remote_view.h"

#include <algorithm>
#include <iterator>

#include "base/byte.h"
#include "check/general_data.h"
#include "translator/number_classes.h"

namespace {

enum view : std::uint8_t { unseen, same, as_number, as_distant_vpn };

// A rule that lists subtypes must stand before the one for its whole type, or it is never reached:
// service 5 is seen as_number only because {tsl_service, same} comes later. `ext3` counts for
// as_number alone.
struct view_rule {
    kinds_of_number these;
    view seen;
    int ext3 = remote_station;  // what they are there
};

constexpr int as_here = -1;  // the `ext3` of the number itself

// The first rule that has the number holds.
constexpr view_rule rules[] = {
    {{tsl_local, {local_hunt_group}}, as_number, remote_hunt_group},
    {{tsl_local, {local_abbreviated_number, local_abbreviated_area}}, same},
    {{tsl_local, {local_pilot}}, as_number, remote_pilot},
    {{tsl_local, {local_conference_server}}, as_number, remote_conference_server},
    {{tsl_local, {local_statistics_pilot}}, as_number, remote_statistics_pilot},
    {{tsl_local, {local_ccdn}}, as_number, remote_ccdn},
    {{tsl_local, {local_without_index}}, as_number},
    {tsl_local, as_number, as_here},
    {{tsl_data, {data_abbreviated_number, data_abbreviated_area}}, unseen},
    {tsl_data, as_number},
    {tsl_equipment, as_number},
    {{tsl_service, {service_voice_mail, service_voice_mail_station, service_mail_access}},
     as_number,
     remote_voice_mail},
    {{tsl_service, {5, 6, 18, 19, service_mail_record}}, as_number},
    {tsl_service, same},
    {{tsl_x25, {0}}, as_number},
    {{tsl_x25, {2, 3}}, unseen},
    {tsl_x25, same},
    {{tsl_vpn, {vpn_begins_here}}, as_distant_vpn},
    {{tsl_vpn, {5}}, as_number},
    {tsl_vpn, same},
    {tsl_called_filter, as_number},
    {tsl_prefix, same},
    {tsl_suffix, same},
    {4, same},
    {tsl_network, same},
    {tsl_network_prefix, same},
    {tsl_route, same},
    {tsl_direct_route, same},
    {tsl_entity, same},
    {17, same},
    {tsl_open_network_prefix, same},
};

bool keeps_ext2(const c_Tsl_Tsl_Status &status) {
    return status.type == tsl_called_filter ||
           (status.type == tsl_local && status.subtype != local_without_index);
}

// Only the low byte of info is compared, so 0x0115 is entry 21 as well.
bool is_dpnss_prefix(const c_Tsl_Tsl_Status &status) {
    constexpr int dpnss_entry = 21;
    return status.type == tsl_prefix && status.subtype == local_prefx_group &&
           (status.info & 0xFF) == dpnss_entry;
}

}  // namespace

void CVT_Into_Remote(c_Tsl_Tsl_Status source, c_Tsl_Tsl_Status *target) {
    const auto *rule = std::find_if(std::begin(rules), std::end(rules),
                                    [&](const view_rule &rule) { return rule.these.contains(source); });
    // A type without a rule is unseen. That returns before `rule` is used again, which would then
    // point behind the table.
    view seen = rule == std::end(rules) ? unseen : rule->seen;
    if (is_dpnss_prefix(source)) seen = as_number;
    if (seen == same) {
        *target = source;
        return;
    }
    // `source` is a copy, so the reset cannot wipe it even when the caller passes the same answer
    // twice.
    target->Reset();
    target->aux5 = 0;
    target->number = source.number;
    target->apl = source.apl;
    target->domain = source.domain;
    if (seen == unseen) return;
    if (seen == as_distant_vpn) {
        target->type = tsl_vpn;
        target->subtype = vpn_begins_elsewhere;
        target->info = -1;
        target->aux3 = byte(site_reseau);
        target->aux4 = static_cast<std::uint16_t>(site_noeud);
        return;
    }
    target->type = tsl_network;
    target->subtype = static_cast<std::uint16_t>(site_reseau);
    target->info = site_noeud;
    // The length of the whole number: 4 for 3456.
    target->aux4 = static_cast<std::uint16_t>(source.number.Get_Length());
    if (keeps_ext2(source)) target->ext2 = source.ext2;
    // The rule found for a prefix is `same`, so its default remote_station must not get into ext3.
    if (is_dpnss_prefix(source)) return;
    target->ext3 = rule->ext3 == as_here ? source.ext3 : byte(rule->ext3);
    if (rule->ext3 == remote_hunt_group) target->aux5 = all_remote_groups;
    if (rule->ext3 == remote_ccdn) target->aux5 = source.aux5;
}
