/*
 * Tells whether calls can reach a station, and answers related questions about tandems, second
 * lines, handsets and equipment numbers. StationUnreachable returns the first reason it finds, and
 * pos_paok reduces that to yes or no. The tandem functions build on tandem_partner, which resolves
 * the stored number through the numbering plan on each call. Station and equipment numbers are
 * different things here: ptdopost is indexed by the first, tabneph by the second.
 */
#include "features/calls/reachability.h"

#include <algorithm>

#include "attendant/conference_circuits.h"
#include "base/call_events.h"
#include "base/call_server.h"
#include "base/incidents.h"
#include "check/maxima.h"
#include "check/system_options.h"
#include "features/callback_zones.h"
#include "features/calls/destination.h"
#include "terminals/handset.h"
#include "terminals/keys/key_search.h"
#include "terminals/service_state.h"

namespace {

constexpr std::uint8_t frozen = 0x10, on_standby = 0x80;  // bits of `etat`
constexpr std::uint8_t barred = 1, to_be_frozen = 4;      // bits of `sous_etat`

bool is_real_equipment(int neqt) { return neqt >= 0 && neqt <= currMaxEqt - 2; }

const ralpost_cordless *handset_of(int nulog) {
    return is_pt_rall_ok(nulog) && is_a_cordless(ptdopost[nulog]->neqt)
               ? ptdopost[nulog]->zd.pt_rall->pt_ral_cordless
               : nullptr;
}

}  // namespace

// The order of the checks decides which reason is given when several apply. A guest has no set of
// his own, so his number is replaced by that of the room, and the caller sees the replacement in
// *nulog.
station_reach StationUnreachable(std::int16_t *nulog, bool freeze_check) {
    const poste_tel *station = fpt_post(*nulog);
    if (station != nullptr && station->zd.func_moc == hotel_guest) {
        *nulog = static_cast<std::int16_t>(nulo_physf(*nulog));
        station = fpt_post(*nulog);
    }
    if (station == nullptr || station->neqt == -1) return no_set_answers;
    if ((station->sous_etat & barred) != 0) return access_barred;
    if ((station->etat & horserv) != 0) return set_out_of_service;
    // A set due to be frozen still counts as reachable here unless the caller asks for this check.
    // Once it is frozen it is reported like a station without a set.
    if ((station->sous_etat & to_be_frozen) != 0 && freeze_check)
        return isSetinFreezeState(station->neqt) ? no_set_answers : set_awaits_freezing;
    const ralpost *set = is_a_remote_extension_1(station->neqt) ? station->zd.pt_rall : nullptr;
    return set != nullptr && set->pt_ral_remote != nullptr && set->pt_ral_remote->switched_off
               ? extension_switched_off
               : station_reachable;
}

bool pos_paok(int nulog) {
    // The copy keeps the change from guest to room away from the caller. The result is true when
    // the station cannot be reached.
    auto station = static_cast<std::int16_t>(nulog);
    return StationUnreachable(&station) != station_reachable;
}

void enservpo(int nulog) {
    poste_tel *station = fpt_post(nulog);
    if (station == nullptr || untagged(nulog) > currMaxStation + currMaxCustomer ||
        station->zd.func_moc == hotel_guest)
        return;
    // With equipment, the event is sent and the station's bits are left alone here. Without it
    // there is nothing to send to, so the bits are cleared directly, and only on_standby survives.
    if (station->neqt != -1) {
        send_evt(station->neqt, event_service, back_in_service, 0);
        return;
    }
    station->etat &= on_standby;
    station->sous_etat = 0;
}

int nuphmult(int tagged) {
    // Behind the real equipments stand 475 fictive ones that may have a tag and, after two, 128 that have
    // none.
    const int first_fictive = currMaxEqt + 10 * currMaxNbCrist + 369;
    // These numbers must be tested before the mask, since they carry no tag and are returned
    // whole. From first_fictive, offsets 0 to 474 may have a tag, 475 and 476 are refused, and 477
    // to 604 have none.
    if (tagged >= first_fictive + 477 && tagged <= first_fictive + 604) return tagged;
    // The tag lies above the low 24 bits: 0x1000005 becomes 5.
    const int neqt = tagged & 0xFFFFFF;
    if (is_real_equipment(neqt) || (neqt >= first_fictive && neqt <= first_fictive + 474)) return neqt;
    sgnalinc(2, incident_bad_reference, 7, neqt, tagged);
    __CHECK__();
}

bool is_a_remote_extension_1(int neqt) {
    const poste_tel *station = is_real_equipment(neqt) ? station_on(neqt) : nullptr;
    return has_class(station, digital_station) && isRemoteExtension(station->zd.typterm);
}

bool isSetinFreezeState(int neqt) {
    // Stays null for fictive equipment, which therefore never counts as frozen.
    void *zone = nullptr;
    if (is_real_equipment(neqt)) interro_neqt(neqt, &zone);
    return zone != nullptr && (static_cast<const terminaison *>(zone)->etat & frozen) != 0;
}

int don_suiv(int neqt) {
    const terminaison *zone = tabneph[neqt];
    if (zone == nullptr) __CHECK__();
    return zone->next_neqt;
}

Circuit *pt_circuit_de_conference(int number) { return &pt_tabconfn[number]; }

// Looks for a multi-line key with a number other than the station's own. A key where both
// order_mla and key_mla are set does not count.
bool multi_avec_second(int nulog) {
    if (!is_pt_rall_ok(nulog) || !ptdopost[nulog]->zd.postmultil) return false;
    const zdpost_tel &zd = ptdopost[nulog]->zd;
    return find_key(*zd.pt_rall, multi_line_key, [&](const typ_keyinfo &key) {
               return (key.order_mla == 0 || key.key_mla == 0) && !(key.mcdutou() == zd.numan);
           }) != -1;
}

bool is_a_tandem_main(int neqt) {
    const poste_tel *station = station_on(neqt);
    if (!has_class(station, digital_station) || !station->zd.postmultil) return false;
    const ralpost *set = station->zd.pt_rall;
    return set != nullptr && !set->tandem.empty() && set->tandem_pr;
}

// Gives -1 without a record, without a tandem number, and when the number does not lead to an
// existing local station.
int tandem_partner(int nulog) {
    if (!is_pt_rall_ok(nulog)) return -1;
    const BTYRQ_abpqmcdu_TA1D &number = ptdopost[nulog]->zd.pt_rall->tandem;
    if (number.empty()) return -1;
    const c_Tsl_Tsl_Status status = destination_of(number);
    return appel_poste_local(status) && fpt_post(status.info) != nullptr ? status.info : -1;
}

void tandem_update_callback_secondary(int neqt) {
    if (!is_a_tandem_main(neqt)) return;
    const poste_tel &main = *station_on(neqt);
    poste_tel *partner = fpt_post(tandem_partner(nulog_of(main)));
    const std::int16_t zone = main.zd.callback_index;
    // The partner takes over the main set's zone just when it has none, index 0, so a zone of its
    // own is never replaced. The zone is then marked as shared because two stations hold its
    // index.
    if (partner == nullptr || partner->zd.callback_index != 0 || !ptzrappel.contains(zone)) return;
    partner->zd.callback_index = zone;
    ptzrappel[zone].shared = true;
}

string40 stannu(int nulog) {
    return fpt_post(nulog) != nullptr ? string40(ptdopost[nulog]->zd.name) : string40();
}

bool is_cicd(int nulog) {
    const ralpost_cordless *handset = handset_of(nulog);
    return handset != nullptr && handset->cicd != 0;
}

// An orphan_mode other than 0 overrides both marks, so a handset can pass is_cicd and still fail
// here.
bool is_cicd_or_campus(int nulog) {
    const ralpost_cordless *handset = handset_of(nulog);
    return handset != nullptr && handset->orphan_mode == 0 &&
           (handset->campus_mode != 0 || handset->cicd != 0);
}

void convert_in_sipAddress(const t_IP_Address &address, t_ipAddress *sip) {
    *sip = {address.is_IPv6()};
    std::copy_n(address.bytes().begin(), address.size(), sip->bytes.begin());
}

void convert_in_sipAddress(const char *address, t_ipAddress *sip) {
    t_IP_Address read;
    // Init receives the IPv6 option before the text is read into the address.
    read.Init(systemOption[option_ipv6]);
    read.assign_str(address);
    convert_in_sipAddress(read, sip);
}
