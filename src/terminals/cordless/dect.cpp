/*
 * Keeps the registers of handsets, waiting visitors and expired visitors, and decides who is in
 * service. trait_handset enters a station in dect_handset, files its identities, sets or clears
 * horserv and moves the count of present sets when the state changes. trait_handset_for_initrem
 * wraps it for the start, when stations in service have not been counted yet. The registers must
 * be allocated and emptied before the first handset comes.
 */
#include "terminals/cordless/dect.h"

#include <algorithm>
#include <tuple>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/trace.h"
#include "check/general_data.h"
#include "check/system_variables.h"
#include "hardware/dect/dect_system.h"
#include "hardware/equipment_numbers.h"
#include "terminals/cordless/handset_memory.h"
#include "terminals/handset.h"
#include "terminals/ralpost.h"
#include "terminals/service_state.h"
#include "terminals/station.h"

namespace {

// The values are printed in the incident of a full list, 0 for the handsets, so their order
// matters.
enum full_list { handsets, waiting_stations, expired_registrations };

bool insert(station_register &stations, int nulog, full_list list) {
    if (stations.insert(nulog)) return true;
    sgnalinc(4, incident_dect_list_full, list, station_of(nulog).neqt, -1);
    return false;
}

ralpost_cordless *handset_of(int nulog) {
    const ralpost *record = station_of(nulog).zd.pt_rall;
    return record == nullptr ? nullptr : record->pt_ral_cordless;
}

bool take_jq_link(int nulog) {
    ralpost_cordless *handset = handset_of(nulog);
    const int neqt = station_of(nulog).neqt;
    if (handset == nullptr || neqt == -1) return false;
    const int link = find_tabjq_bloc();
    if (link == -1) {
        Trace("init_resu_jq_wkp - error");
        return false;
    }
    const int set = find_tabjq_typ(link);
    // All slots of the link point to the one entry that carries the equipment number.
    for (std::int32_t &slot : tab_jq[link]) slot = set;
    tab_jq_typ[set].neqt = neqt;
    handset->jq_link = static_cast<std::int16_t>(link);
    return true;
}

// Undoes take_jq_link. The entry is looked up before the slots are wiped, and jq_link = -1 makes a
// second call do nothing.
void release_jq_link(int nulog) {
    ralpost_cordless *handset = handset_of(nulog);
    if (handset == nullptr || handset->jq_link == -1) return;
    const int link = handset->jq_link, set = find_tabjq_typ(link);
    for (int device = 0; device < devices_per_link; ++device) tab_jq_typ[set + device] = {0, 0, -1};
    for (std::int32_t &slot : tab_jq[link]) slot = -1;
    tab_jq_libre[link] = true;
    handset->jq_link = -1;
}

// False when an identity does not fit any more.
bool enter_identities(const poste_tel &station, const ralpost_cordless &handset) {
    // The old identities go first, or one that has been changed would still lead to this set.
    remove_ipui_neqt_in_mao(station.neqt);
    for (const t_ipui &ipui : {handset.ipui_n, handset.ipui}) {
        if (ipui.missing() || insert_ipui_neqt_in_mao(ipui, station.neqt)) continue;
        sgnalinc(2, incident_dect_insertion, t_infos_inc(conv_mcdu_en_char(station.zd.numan).c_str()));
        return false;
    }
    return true;
}

// Permanent handsets are left alone whatever their date. The station is blocked here but never
// unblocked.
void end_expired_registration(poste_tel &station, const ralpost_cordless &handset, int nulog) {
    if (handset.handset_categ == permanent_handset ||
        !date_expiree(handset.expiry_dd, handset.expiry_mm, handset.expiry_yy))
        return;
    station.zd.posblo = true;
    dect_expired_visitor.remove(nulog);  // the latest one comes last
    insert(dect_expired_visitor, nulog, expired_registrations);
}

bool is_in_service(const poste_tel &station) { return (station.etat & horserv) == 0; }

// Where a handset is registered. An IP base station registers its handsets, and reports them when they come.
enum class registration { missing, here, at_ip_base };

registration enter_registration(poste_tel &station, const ralpost_cordless &handset, int nulog) {
    // This also keeps the category within the three names used below.
    if (handset.handset_categ > external_visitor) return registration::missing;
    const bool identified = !handset.ipui_n.missing() || !handset.ipui.missing();
    const bool from_outside = handset.handset_categ == external_visitor;
    // An external visitor who has an identity but is not registered goes on to the waiting list.
    // Others have their identities entered even when they are not registered, and are then out of
    // service.
    if (identified && (handset.registered || !from_outside)) {
        if (!enter_identities(station, handset) || !handset.registered) return registration::missing;
        end_expired_registration(station, handset, nulog);
        return registration::here;
    }
    if (!identified && station.zd.typterm_set == gap_handset_behind_ip) {
        if (dect_gen_param.ip_base_type == 0) return registration::missing;
        constexpr const char *categories[] = {"permanent", "Internal", "External"};
        Trace("Changing the IP DECT to %s visitor type", categories[handset.handset_categ]);
        return registration::at_ip_base;
    }
    if (from_outside) insert(dect_ext_visitor, nulog, waiting_stations);
    return registration::missing;
}

}  // namespace

void ini_tab_dect_handset() { dect_handset.clear(); }

// dect_handset is not emptied here, as it has its own function above.
void ini_dect_registrations() {
    ini_tab_trad_ipui_in_mao();
    dect_ext_visitor.clear();
    dect_expired_visitor.clear();
    dect_nbr_ext_visitor = 0;
}

// A handset already in the list is accepted at once and takes no second link. One that needs a
// link and gets none is taken out again, so the list has no handset that lacks its link.
bool insert_dect_handset(int nulog) {
    if (dect_handset.contains(nulog)) return true;
    if (!insert(dect_handset, nulog, handsets)) return false;
    if (!Station_JQ_behind_WKP(station_of(nulog).zd.typterm_set) || take_jq_link(nulog)) return true;
    dect_handset.remove(nulog);
    sgnalinc(2, incident_no_resource, 0, 2, nulog);
    return false;
}

bool remove_dect_handset(int nulog) {
    // The link goes back first, and only for a member of the list.
    if (dect_handset.contains(nulog)) release_jq_link(nulog);
    return dect_handset.remove_unless_empty(nulog);
}

int get_dect_ext_visitor() {
    if (dect_ext_visitor.size() == 0) {
        sgnalinc(4, incident_no_dect_visitor, -1, -1, -1);
        return -1;
    }
    // Takes the visitor who has waited longest. His number is copied before the removal changes
    // the list.
    const int nulog = *dect_ext_visitor.begin();
    dect_ext_visitor.remove(nulog);
    return nulog;
}

// The station must have a cordless part. False means that it got no place or link, and its service
// state is then untouched.
bool trait_handset(poste_tel *station) {
    const int nulog = station->nulog & 0xFFFF;
    if (!insert_dect_handset(nulog)) return false;
    const ralpost_cordless &handset = *handset_of(nulog);
    if (handset.handset_categ == external_visitor) ++dect_nbr_ext_visitor;

    const registration state = enter_registration(*station, handset, nulog);
    const bool in_service = state != registration::missing;
    // A handset at an IP base is treated as if it had been in service before, so it does not raise
    // the count: the base reports it when it comes.
    const bool was_in_service = state == registration::at_ip_base || is_in_service(*station);
    station->etat &= byte(~horserv);
    if (!in_service) station->etat |= horserv;

    maintenance_alarm &sets = mnt_alr[ALR_SET];
    // Only a change counts: out of service twice in a row lowers nb_present once. Shells never
    // count, and the number does not fall below 0.
    if (handset.shell == 0 && in_service && !was_in_service) ++sets.nb_present;
    if (handset.shell == 0 && !in_service && was_in_service && sets.nb_present > 0) --sets.nb_present;
    Trace("trait_handset neqt = %d: mnt_alr[ALR_SET].nb_present = %d \n", station->neqt,
          int{sets.nb_present});
    Trace("           horserv_av = %d horserv = %d \n", !was_in_service, !in_service);
    return true;
}

void trait_handset_for_initrem(poste_tel *station) {
    ralpost_cordless &handset = *handset_of(station->nulog & 0xFFFF);
    Trace("initrem - neqt = %d, hs = %d \n", station->neqt, !is_in_service(*station));
    maintenance_alarm &sets = mnt_alr[ALR_SET];
    if (handset.shell != 0 && sets.items > 0) --sets.items;

    // trait_handset counts changes only, so a station already in service is counted beforehand. If
    // it proves unregistered, trait_handset takes the 1 off again; if it is refused altogether,
    // the line after next does.
    const bool counted = handset.shell == 0 && is_in_service(*station);
    if (counted) ++sets.nb_present;
    if (!trait_handset(station) && counted) --sets.nb_present;
    handset.elastic_link = -1;
}

// Expired means that today is later than the date, which is itself still valid. No date at all,
// three zeros, is expired too.
bool date_expiree(int day, int month, int year, const t_date &today) {
    constexpr int last_two_digit_year = 90;
    if (day == 0 && month == 0 && year == 0) return true;
    // 26 becomes 2026 and 126 becomes 1900 + 126 = 2026.
    const int this_year = today.year + (today.year <= last_two_digit_year ? 2000 : 1900);
    return std::tuple(this_year, today.month + 0, today.day + 0) > std::tuple(year, month, day);
}

// True when the table, its first entry left out, names a node other than this one.
bool is_my_node_in_campus(bool trace) {
    const auto *other = std::find_if(tabcampus.begin() + 1, tabcampus.end(), [](const campus_node &campus) {
        return campus.node != -1 && campus.node != site_noeud;
    });
    const bool in_campus = other != tabcampus.end();
    if (trace) Trace("is_my_node_in_campus %s", in_campus ? "true" : "false");
    return in_campus;
}

void create_all_default_GAP_keys() {
    for (int nulog : dect_handset) {
        const poste_tel *station = find_station(nulog);
        // A number whose station is gone is passed over, as are shells.
        if (station != nullptr && is_a_gap(station->neqt) && !is_shell(nulog))
            create_default_GAP_keys(station->neqt);
    }
}
