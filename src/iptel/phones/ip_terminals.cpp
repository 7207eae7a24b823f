/*
 * Tells what kind of IP set lies behind an equipment number, in which IP domain a station lies and
 * which UDP ports a signalling link uses. The questions about kind start from the station data in
 * the terminal record and build on one another. getIPDomainNumber asks them in turn and falls back
 * on the rack for a station that is none of these kinds. The code only reads the exchange's
 * tables, so they must be loaded before it is asked.
 */
#include "iptel/phones/ip_terminals.h"

#include "check/system_options.h"
#include "hardware/coupler.h"
#include "hardware/dect/dect_system.h"
#include "hardware/rack.h"
#include "iptel/domains/ip_addresses.h"
#include "terminals/handset.h"
#include "terminals/ralpost.h"
#include "terminals/station.h"
#include "terminals/station_parts.h"

namespace {

constexpr int option_signalling_port = 69, option_secured_signalling_port = 240, ports_per_link = 4;

// Null unless a station of this class is there.
const zdpost_tel *station_data(int neqt, station_class wanted) {
    const terminaison *zone = record_at(tabneph, neqt);
    // The cast below is made only once the class and the station-data flag both match.
    if (zone == nullptr || zone->typterm != wanted || (zone->parts & has_station_data) == 0) return nullptr;
    return &static_cast<const poste_tel *>(zone)->zd;
}

bool without_physical_link(const zdpost_tel &zd) { return zd.link_z_cp == -1; }

int domain_of_crystal(int crystal) {
    // Tested before the crystal is used as an index into the board and rack tables.
    if (!rack_in_memory(crystal)) return 0;
    // The board in position 0 decides if it is a cpl_wfs with IP data; otherwise the domain of the
    // rack counts.
    const zdip_cpl *main_board =
        varcpl_rout[crystal][0].type_cpl == cpl_wfs ? varcpl[crystal][0].pt_ip : nullptr;
    return main_board != nullptr ? main_board->domain : rack_table[crystal].rack_domain;
}

}  // namespace

bool is_a_sip(int neqt) {
    const zdpost_tel *zd = station_data(neqt, digital_station);
    return zd != nullptr && isSIPExtension(zd->typterm);
}

bool Eqt_is_a_SIP(int neqt) {
    // is_a_sip must come first: it is true only if station_data found something, which makes the
    // dereference valid.
    return is_a_sip(neqt) && without_physical_link(*station_data(neqt, digital_station));
}

bool IsIP_Phone(int neqt) {
    const zdpost_tel *zd = station_data(neqt, digital_station);
    // Attendant positions count as IP phones too, under the same two conditions as digital
    // stations.
    if (zd == nullptr) zd = station_data(neqt, attendant_position);
    return zd != nullptr && zd->ip_flag && without_physical_link(*zd);
}

bool IsIP_Dect(int neqt) {
    const zdpost_tel *zd = station_data(neqt, digital_station);
    const ral_ip *ip = ip_part(zd);
    if (ip == nullptr || !ip->address.is_set() || dect_gen_param.ip_base_type == 0) return false;
    const ralpost_cordless *handset = zd->pt_rall->pt_ral_cordless;
    return handset != nullptr && handset->over_ip && is_qgap_v2(neqt) && is_a_vorp(neqt);
}

bool IsIP_Phone_Or_IP_Dect_Or_Grindu(int neqt) {
    return IsIP_Phone(neqt) || Eqt_is_a_SIP(neqt) || IsIP_Dect(neqt);
}

tip_domain get_dom_grindu(int neqt) {
    const ral_ip *ip = ip_part(station_data(neqt, digital_station));
    const t_ip_domain_entry *entry =
        ip != nullptr && ip->address.is_set() ? get_reg_host_ip_entry(ip->address) : nullptr;
    return entry == nullptr ? default_ip_domain
                            : tip_domain::of(get_domain_type(entry->domain), entry->domain);
}

int getIPDomainNumber(int nulog) {
    const poste_tel *station = ptdopost[nulog];
    if (station == nullptr || station->neqt < 0) return 0;
    const int neqt = station->neqt;
    if (IsIP_Phone(neqt)) return ip_part(&station->zd) != nullptr ? ip_part(&station->zd)->ip_domain : 0;
    if (Eqt_is_a_SIP(neqt)) return get_dom_grindu(neqt).number();
    // The crystal is looked up only for a station that is none of the three IP kinds.
    return IsIP_Dect(neqt) ? 0 : domain_of_crystal(tabadrphy[neqt].crystal);
}

// Links count from 0 and lie four ports apart: with a base of 5000, link 2 gets 5008.
int set_udp_sig(std::uint8_t n) { return systemOption[option_signalling_port] + ports_per_link * n; }
int set_udp_secured_sig(std::uint8_t n) {
    return systemOption[option_secured_signalling_port] + ports_per_link * n;
}
