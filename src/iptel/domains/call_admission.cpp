#include "iptel/domains/call_admission.h"

#include <algorithm>
#include <span>

#include "base/call_server.h"
#include "base/fixed_file.h"
#include "check/maxima.h"
#include "check/switches.h"
#include "check/system_options.h"

namespace {

constexpr bool is_counted(int domain) { return domain <= last_ip_domain; }

std::int16_t within_counter(int value) {
    return static_cast<std::int16_t>(std::clamp(value, 0, most_connections));
}

bool has_admission_control(std::uint16_t domain) {
    const int allowed = IPDomGetCnxAllowed(domain);
    return allowed > 0 && allowed <= most_connections;
}

bool is_malformed(const BTYRQ_t_bandwidth_list_TA1D &list) {
    return BandwidthLengthList(list) == std::ssize(list);
}

}  // namespace

t_ip_domain Dom_Get_DomainDesc(tip_domain domain) {
    return dom_ip_tab.contains(domain.number()) ? dom_ip_tab[domain.number()] : t_ip_domain{};
}

int IPDomGetMaxValue(std::uint16_t domain) {
    return dom_ip_tab.contains(domain) ? static_cast<std::uint16_t>(dom_ip_tab[domain].Dom_maxVConnex)
                                       : unlimited_connections;
}

int IPDomGetCnxAllowed(std::uint16_t domain) {
    if (!is_counted(domain)) return unlimited_connections;
    return systemOption[option_cac_synchronisation] != 0 ? Cnx_IP_Domain_Allowed[domain]
                                                         : IPDomGetMaxValue(domain);
}

int getUsedCompForICE(std::uint16_t domain) { return is_counted(domain) ? Cnx_IP_Domain_For_ICE[domain] : 0; }
int getUsedCompForKVZ(std::uint16_t domain) { return is_counted(domain) ? Cnx_IP_Domain[domain] : 0; }

bool is_tandem_dom_sec(tip_domain domain) {
    return dom_ip_tab.contains(domain.number()) && dom_ip_tab[domain.number()].Tandem_Primary_Dom != -1;
}

bool Test_TandemDomSec_get_data(tip_domain domain, int *primary, int *factor) {
    if (!is_tandem_dom_sec(domain)) return false;
    const t_ip_domain &secondary = dom_ip_tab[domain.number()];
    *primary = tip_domain::of(0, secondary.Tandem_Primary_Dom).number();
    *factor = secondary.Tandem_CAC_Factor;
    return true;
}

int BandwidthLengthList(const BTYRQ_t_bandwidth_list_TA1D &list) {
    const auto end = std::ranges::find_if_not(list, is_counted, &t_bandwidth::domain);
    const bool marked = end != list.end() && end->domain == t_bandwidth().domain;
    return static_cast<int>((marked ? end : list.end()) - list.begin());
}

BTYRQ_t_bandwidth_list_TA1D &cnx_check_bandwidth(BTYRQ_t_bandwidth_list_TA1D &list) {
    const bool malformed = is_malformed(list);
    for (t_bandwidth &asked : std::span(list).first(BandwidthLengthList(list))) {
        const int allowed = malformed ? 0 : IPDomGetCnxAllowed(asked.domain);
        const int left = allowed - getUsedCompForKVZ(asked.domain) - getUsedCompForICE(asked.domain);
        if (allowed == 0)
            asked.connections = 0;
        else if (allowed != unlimited_connections && asked.connections > left)
            asked.connections = static_cast<std::int16_t>(std::max(left, 0));
    }
    return list;
}

void cnx_update_bandwidth(const BTYRQ_t_bandwidth_list_TA1D &list) {
    if (is_malformed(list) || BandwidthLengthList(list) == 0) {
        moni_trace("cnx_UPDATE_.. LIST MALFORMED");
        return;
    }
    for (const t_bandwidth &element : std::span(list).first(BandwidthLengthList(list)))
        if (has_admission_control(element.domain)) IPDomAddCnxUsed(element.domain, element.connections);
}

bool cnx_update_bandwidth(const t_bandwidth *element) {
    if (!has_admission_control(element->domain) || Cnx_IP_Domain[element->domain] >= most_connections)
        return false;
    IPDomAddCnxUsed(element->domain, element->connections);
    return true;
}

void IPDomAddCnxUsed(std::uint16_t domain, int connections) {
    if (!is_counted(domain)) {
        moni_trace("IPDomAddCnxUsed add %d domain 0x%04x not in MAX_NB_IP_H range", connections, domain);
        return;
    }
    Cnx_IP_Domain[domain] = within_counter(Cnx_IP_Domain[domain] + connections);
    wakeup_cac_sync_infra(domain);

    int primary, factor;
    if (!Test_TandemDomSec_get_data({domain}, &primary, &factor) || !is_counted(primary)) return;
    const bool limited = IPDomGetCnxAllowed(static_cast<std::uint16_t>(primary)) <= most_connections;
    Cnx_IP_Domain[primary] = within_counter(limited ? Cnx_IP_Domain[primary] + connections * factor : 0);
}

void cnx_update_used_counters_ice(std::uint16_t domain, std::int16_t value) {
    if (is_counted(domain)) Cnx_IP_Domain_For_ICE[domain] = value;
}

void cnx_update_error_counters_ice(std::uint16_t domain, std::int16_t value) {
    if (is_counted(domain)) Cnx_IP_Domain_Overrun_For_ICE[domain] = value;
}

void cnx_update_max_value_cac(std::uint16_t domain, std::int16_t value) {
    if (is_counted(domain)) dom_ip_tab[domain].Dom_maxVConnex = value;
}

void cnx_update_allowed_counter_kvz(std::uint16_t domain, int value) {
    if (!is_counted(domain)) return;
    if (value <= IPDomGetMaxValue(domain))
        Cnx_IP_Domain_Allowed[domain] = within_counter(value);
    else
        moni_trace("!!!!cnx_update_allowed_counter_kvz max_allowed=%d!!!!", IPDomGetMaxValue(domain));
}

void cnx_add_allowed_counter_kvz(std::uint16_t domain, int delta) {
    if (!is_counted(domain)) return;
    const int allowed = Cnx_IP_Domain_Allowed[domain] + delta;
    if (allowed <= IPDomGetMaxValue(domain))
        Cnx_IP_Domain_Allowed[domain] = within_counter(allowed);
    else
        moni_trace("!!!!!cnx_add_allowed_counter_kvz MaxAllowed = %d allowed=%d !!!!!",
                   IPDomGetMaxValue(domain), allowed);
}

void wakeup_cac_sync_infra(std::uint16_t domain) {
    constexpr int wake_up_event = 0x305B;
    if (systemOption[option_cac_synchronisation] == 0 || !dom_ip_tab.contains(domain)) return;
    Cnx_IP_Domain_Updated.set(domain);
    if (!Cac_Sync_Infra_ready) return;
    Cac_Sync_Infra_ready = false;

    fixed_record message(4);
    message.put<std::uint16_t>(0, 0x244);
    message.put<std::uint8_t>(2, {1, 1});
    const int synchronisation_task = currMaxEqt + 10 * (currMaxNbCrist - 19) + 885;
    sendlgevt_lowprio(synchronisation_task, wake_up_event, message.bytes());
}
