/*
 * Loads the IP data of the stations and the quality categories. A row of TAB_IPP goes through
 * load_phone, which copies the settings and, for a real IP phone with a MAC address, has
 * load_identity enter it in tab_wkp_ip. When the rows are read, UpdateIpCCDOperator hands
 * identities from sets to the agents working at them, so it needs the complete table.
 */
#include "iptel/phones/ip_phones.h"

#include <utility>

#include "base/byte.h"
#include "base/incidents.h"
#include "check/maxima.h"
#include "check/row_loop.h"
#include "hardware/dect/dect_system.h"
#include "iptel/cs_addresses.h"
#include "iptel/phones/phone_identities.h"
#include "schema/ip.h"
#include "schema/stations.h"
#include "terminals/ralpost.h"
#include "terminals/station_parts.h"
#include "terminals/stations/station_management.h"

namespace {

bool is_agent_at_a_set(const zdpost_tel &zd) {
    return isACDAgentType(static_cast<typ_ACDTyp>(zd.typ_acd)) && zd.nulog_logag != -1;
}

// The address of a set at which an agent works stands in the agent's row.
bool may_have_mac_address(const zdpost_tel &zd) {
    // A professional station qualifies while nulog_logag is -1; an agent qualifies only once it
    // names a set.
    return zd.typ_acd == acd_none || (zd.typ_acd == acd_professional && zd.nulog_logag == -1) ||
           is_agent_at_a_set(zd);
}

// The key of the entry is built from the physical address, so the station's equipment must be
// placed beforehand. Results of 0 or below are error codes, and the identity then keeps the 0 that
// load_phone gave it.
void load_identity(const ipphone_table &row, const poste_tel &station, ral_ip &ip) {
    if (!may_have_mac_address(station.zd))
        return sgnalinc_data_inconsistent("TAB_IPP", "nulog", row.nulog,
                                          {{"Unauthorized Post with Mac Address"}});
    const physical_address place = tabadrphy[station.neqt];
    wkp_ip_address identity;
    identity.assign(row.mac_station_add, row.sub_mac);
    const int entry = tab_wkp_ip.add_entry(
        identity, TradAdrPhysNeqt(place.crystal, place.coupler, place.sub_address, place.terminal));
    if (entry > 0)
        ip.identity = static_cast<std::int16_t>(entry);
    else
        sgnalinc_data_inconsistent("TAB_IPP", "nulog", row.nulog,
                                   {{row.mac_station_add}, {"add_entry()", entry}});
}

void load_phone(const ipphone_table &row) {
    const poste_tel *station = find_station(row.nulog);
    if (station == nullptr) return sgnalinc_data_inconsistent("TAB_IPP", "nulog", row.nulog);
    // A column of blanks counts as no MAC address.
    const bool has_mac = !sup_blank(row.mac_station_add).empty();
    ral_ip *ip = ip_part(station);
    if (ip == nullptr) {
        // A row for a station without an IP part is ignored quietly unless it has a MAC address,
        // which only an IP phone may have.
        if (has_mac) sgnalinc_data_inconsistent("TAB_IPP", "nulog", row.nulog, {{"not ip phone"}});
        return;
    }

    // Only handsets on an IP base take their address from the row; for others the empty text
    // leaves it unset.
    const bool handset = isGAP(station->zd.typterm) && dect_gen_param.ip_base_type != 0;
    ip->address = ipv4_address(handset ? row.IP_Address.c_str() : "");
    ip->ip_domain = 0;
    ip->voice_codec = byte(row.voice_codec);
    ip->type_of_service = byte(row.type_of_service);
    ip->volume_sys = low_bit(row.volume_sys);
    ip->loc_volume = byte(row.loc_volume);
    ip->ipsoftphone_emul = low_bit(row.ipsoftphone_emul);
    ip->ip_phone = !handset && !isSIPExtension(station->zd.typterm);
    // Handsets and SIP extensions stop here, so a MAC address in their rows is neither stored nor
    // reported.
    if (!ip->ip_phone) return;

    ip->no_reset_for_update = row.reset_for_update == 0;
    ip->identity = 0;
    if (has_mac) load_identity(row, *station, *ip);
}

void load_category(const qoscat_table &row) {
    if (!pt_IPQoS.contains(row.qos_cat_id)) return report_inconsistent("QOSCAT", row.qos_cat_id);
    pt_IPQoS[row.qos_cat_id] = {.used_8021q = byte(row.used_8021q),
                                .prio_8021q = byte(row.prio_8021q),
                                .diff_dscp = byte(row.diff_dscp),
                                .v_id = row.v_id,
                                .udp_lost = byte(row.udp_lost),
                                .udp_lost_reinit = byte(row.udp_lost_reinit),
                                .udp_keep_alive = byte(row.udp_keep_alive),
                                .sip_diffserv = byte(row.sip_diffserv),
                                .sip_lost = byte(row.sip_lost),
                                .sip_keep_alive = byte(row.sip_keep_alive)};
}

}  // namespace

void ini_ipphone() {
    ipphone_table row;
    const int rows = load_rows(
        row, "TAB_IPP", [&] { load_phone(row); }, [&] { sgnalinc_longjmp("TAB_IPP", "nulog", row.nulog); });
    // A negative result means that the table was not read, and the identities then stay where they
    // are.
    if (rows >= 0) UpdateIpCCDOperator();
}

void UpdateIpCCDOperator() {
    for (int nulog = 0; nulog <= currMaxUser; ++nulog) {
        const poste_tel *agent = find_station(nulog);
        // ip_part is asked first because find_station can give null; agent is dereferenced only
        // after that test.
        if (ip_part(agent) == nullptr || !is_agent_at_a_set(agent->zd)) continue;
        const poste_tel *set = find_station(agent->zd.nulog_logag);
        // The set is left with 0, so an identity has one holder. A second run finds 0 there and
        // leaves the agent's identity alone.
        if (ip_part(set) != nullptr && setWith_tab_ipp(&set->zd) && ip_part(set)->identity != 0)
            ip_part(agent)->identity = std::exchange(ip_part(set)->identity, std::int16_t{0});
    }
}

void ini_qoscat() {
    constexpr loaded_table categories{"QOSCAT", exactly, 16};
    if (!pt_IPQoS.allocate(0, categories.expected - 1)) {
        report_no_memory("QOSCAT");
        // Without memory no row is read, so a count of 0 is reported as well.
        return report_row_count(categories, 0);
    }
    qoscat_table row;
    load_rows(
        row, categories, [&] { load_category(row); }, [] {});
}
