// What hangs on an equipment number over IP, and in which IP domain a station lies.
#pragma once

#include <cstdint>

#include "iptel/ip_domains.h"

// Asked by the running exchange.

// False for an equipment number that is none or has no station.
bool is_a_sip(int neqt);
bool Eqt_is_a_SIP(int neqt);  // a SIP extension that is linked to no physical equipment
bool IsIP_Phone(int neqt);
bool IsIP_Dect(int neqt);
bool IsIP_Phone_Or_IP_Dect_Or_Grindu(int neqt);

// The domain in which a SIP extension has registered, else default_ip_domain.
tip_domain get_dom_grindu(int neqt);

// An index of dom_ip_tab. A set on a board lies in the domain of its rack; a station without equipment, and
// an IP-DECT handset, in domain 0.
int getIPDomainNumber(int nulog);

// The UDP ports of the n-th signalling link, plain and secured.
int set_udp_sig(std::uint8_t n);
int set_udp_secured_sig(std::uint8_t n);
