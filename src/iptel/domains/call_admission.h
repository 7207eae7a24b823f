// Call admission: how many IP connections each domain carries, and whether it takes more. Only a running
// exchange counts. A domain number above last_ip_domain stands for no domain: it has no limit and no
// counters.
#pragma once

#include <bitset>
#include <cstdint>

#include "base/records.h"
#include "iptel/ip_domains.h"

// Asked by the running exchange.

// The limit of a domain is shared between call servers; each may use what Cnx_IP_Domain_Allowed says.
constexpr int option_cac_synchronisation = 399;

constexpr int most_connections = 9999;  // counters stay within 0 and this; a higher limit is none
constexpr int unlimited_connections = 65535;

using domain_counters = bounded_array<std::int16_t, 0, last_ip_domain>;
inline domain_counters Cnx_IP_Domain, Cnx_IP_Domain_Allowed;
inline domain_counters Cnx_IP_Domain_For_ICE, Cnx_IP_Domain_Overrun_For_ICE;  // as the ICE side reports them

inline std::bitset<spare_ip_domain + 1> Cnx_IP_Domain_Updated;  // what the synchronisation has still to send
inline bool Cac_Sync_Infra_ready;                               // it waits to be woken

t_ip_domain Dom_Get_DomainDesc(tip_domain domain);  // the defaults for a number without a record

int IPDomGetMaxValue(std::uint16_t domain);
int IPDomGetCnxAllowed(std::uint16_t domain);  // to this call server; 0 refuses everything
int getUsedCompForICE(std::uint16_t domain);
int getUsedCompForKVZ(std::uint16_t domain);

// The connections of a secondary domain also count, times a factor, in its primary one.
bool is_tandem_dom_sec(tip_domain domain);
bool Test_TandemDomSec_get_data(tip_domain domain, int *primary, int *factor);

// The elements before the end mark. A list without one, or with a number that is no domain, is malformed and
// has the length of the whole array.
int BandwidthLengthList(const BTYRQ_t_bandwidth_list_TA1D &list);

// Lowers what is asked to what each domain still takes; in a malformed list to 0.
BTYRQ_t_bandwidth_list_TA1D &cnx_check_bandwidth(BTYRQ_t_bandwidth_list_TA1D &list);

// Charge connections, or with negative numbers give them back, in domains that have a limit. An empty or
// malformed list, and for IPDomAddCnxUsed a number that is no domain, charge nothing and are told on standard
// output. A single element is not charged to a counter that stands at its highest.
void cnx_update_bandwidth(const BTYRQ_t_bandwidth_list_TA1D &list);
bool cnx_update_bandwidth(const t_bandwidth *element);
void IPDomAddCnxUsed(std::uint16_t domain, int connections);

// What the synchronisation sets. An allowance above the limit of the domain is ignored.
void cnx_update_used_counters_ice(std::uint16_t domain, std::int16_t value);
void cnx_update_error_counters_ice(std::uint16_t domain, std::int16_t value);
void cnx_update_max_value_cac(std::uint16_t domain, std::int16_t value);
void cnx_update_allowed_counter_kvz(std::uint16_t domain, int value);
void cnx_add_allowed_counter_kvz(std::uint16_t domain, int delta);
inline void cnx_reset_all_ice_cac() { Cnx_IP_Domain_For_ICE = {}; }
inline void cnx_reset_all_kvz_cac() { Cnx_IP_Domain = {}; }

// With option_cac_synchronisation: marks a domain as changed and wakes the synchronisation if it waits.
void wakeup_cac_sync_infra(std::uint16_t domain);
