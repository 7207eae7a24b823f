/*
 * Redirects answers of the common plan to the trunk group of the SIP gateway. kind_over_sip
 * decides whether an answer is concerned and what it is on the other side; Sip_Dynamic_Update then
 * rewrites it in place, or leaves it untouched when there is no kind.
 */
#include <optional>

#include "check/general_data.h"
#include "iptel/sip_gateway.h"
#include "terminals/station.h"
#include "terminals/type.h"
#include "translator/number_classes.h"
#include "translator/translator.h"

namespace {

// What a number that is reached over SIP is on the other side.
std::optional<remote_kind> kind_over_sip(const c_Tsl_Global_Status &answer) {
    if (answer.apl != common_plan) return {};
    if (answer.type == tsl_service && answer.subtype == service_mail_access) return remote_voice_mail;
    if (answer.type == tsl_service && answer.subtype == service_mail_record) return remote_station;
    if (answer.type != tsl_local || answer.subtype != local_station) return {};
    const poste_tel *local = find_station(answer.info);
    if (local == nullptr || !isExternStation(local->zd.typterm_set)) return {};
    return remote_external_station;
}

}  // namespace

void c_Tsl_Translator::Sip_Dynamic_Update(c_Tsl_Global_Status &answer) {
    const std::optional<remote_kind> kind = kind_over_sip(answer);
    if (!kind) return;
    // Must come before the type is overwritten. The node replaces the low byte only: 0x1234
    // becomes 0x120C for node 12.
    if (answer.type == tsl_local)
        answer.aux5 = static_cast<std::uint16_t>((answer.aux5 & 0xFF00) | (site_noeud & 0xFF));
    answer.type = tsl_network;
    answer.ext3 = *kind;
    answer.subtype = static_cast<std::uint16_t>(gateway_sip.subnetwork);
    answer.info = gateway_sip.trunk_group;
    answer.aux4 = static_cast<std::uint16_t>(answer.number.Get_Length());
    answer.ext2 = 0;
}
