/*
 * Turns the answer for a number reached over SIP into that of a network call through the SIP
 * gateway. The helper sorts the answer into one of three kinds or -1, and at -1 the answer stays
 * as it was.
 */
#include "check/general_data.h"
#include "iptel/sip_gateway.h"
#include "terminals/station.h"
#include "terminals/type.h"
#include "translator/translator.h"

namespace {

// What a number reached over SIP is on the other side (ext3); -1 for any other number.
int remote_kind(const c_Tsl_Global_Status &answer) {
    constexpr int station = 0, voice_mail = 1, external_station = 9;
    if (answer.apl != common_plan) return -1;
    if (answer.type == tsl_service && answer.subtype == 25) return voice_mail;
    if (answer.type == tsl_service && answer.subtype == 26) return station;
    // The sign of info is tested here because the next line uses it as an index into ptdopost.
    if (answer.type != tsl_local || answer.subtype != local_station || answer.info < 0) return -1;
    const poste_tel *local = ptdopost[answer.info];
    return local != nullptr && isExternStation(local->zd.typterm_set) ? external_station : -1;
}

}  // namespace

void c_Tsl_Translator::Sip_Dynamic_Update(c_Tsl_Global_Status &answer) {
    const int kind = remote_kind(answer);
    if (kind < 0) return;
    // Has to run before type is overwritten below. Only the low byte changes: aux5 0x1234 with
    // site_noeud 5 becomes 0x1205.
    if (answer.type == tsl_local)
        answer.aux5 = static_cast<std::uint16_t>((answer.aux5 & 0xFF00) | (site_noeud & 0xFF));
    answer.type = tsl_network;
    answer.ext3 = static_cast<std::uint8_t>(kind);
    answer.subtype = static_cast<std::uint16_t>(gateway_sip.subnetwork);
    answer.info = gateway_sip.trunk_group;
    answer.aux4 = static_cast<std::uint16_t>(answer.number.Get_Length());
    answer.ext2 = 0;
}
