// The exchange's gateway to what is reached over SIP, its proxy and registrar, and the gateways of others.
// Fields have the names of their columns.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "base/network_address.h"
#include "base/remanent_table.h"
#include "base/text.h"

using sip_text = base_string<50>;

struct sip_gateway_system {
    std::int16_t subnetwork = 0;
    std::int16_t trunk_group = 0;

    // With DNS_localDomName, the names under which the exchange knows itself. No table gives these two.
    sip_text URL_inst_domain{}, URL_inst_hostname{};
    sip_text URL_gw_domain{}, DNS_localDomName{}, proxy_address{};
    std::uint16_t proxy_port = 0;
    std::uint8_t outbound_proxy = 0, proxy_transport = 0, SessionTimerMethod = 0, DNS_type = 0;
    t_IP_Address DNS1_ip_address{}, DNS2_ip_address{};

    bool force_prack = false, sipCac = false, SDP = true, sip_info = false;
    bool sip_bool1 = false, sip_bool2 = false, sip_bool3 = true, sip_bool4 = true;
    std::int16_t payload = 97, sip_short1 = 0, sip_short2 = 0;

    // In seconds.
    std::int32_t sipSubsMinDuration = 1800, sipSubsMaxDuration = 86400;
    std::int32_t sipSessionTimer = 1800, sipMinSessionTimer = 900;
};
inline sip_gateway_system gateway_sip;

inline int sip_alarm_counter;
struct sip_trace_filter {
    bool active;
    base_string<30> text;
    std::array<std::uint8_t, 4> options;
};
inline std::array<sip_trace_filter, 5> SIPTracesFilters;

struct sip_proxy_parameters {
    std::int16_t initial_time_out = 500, timer_tls = 30, reTransNoInvite = 2;
    std::int32_t timer_t2 = 4000, DnsTimerOverflow = 5000;
    std::uint8_t recursion = 0, auth_method = 0;
    sip_text auth_realm;
    bool only_auth_in_calls = false, moveToTCP = true;
    std::int16_t fwk_period = 3, fwk_nb_msg = 25, fwk_quarantine = 1800;  // the watch for floods
};
inline sip_proxy_parameters sip_proxy;

struct sip_registrar_parameters {
    std::uint8_t declared_sets = 0;
    std::int32_t min_expiry_date = 3600, max_expiry_date = 2147483647;  // in seconds
};
inline sip_registrar_parameters sip_registrar;

// Addresses as texts, in the order of their rows.
inline std::vector<std::string> list_trusted_ip_ad, list_Quaranted_ip_ad;

constexpr std::uint8_t no_server_route = 255;

struct sip_external_gateway {
    sip_text URL_domain;  // its domain stands behind the first "@", if there is one
    sip_text domain, realm, enrg_extgw_id, outbound_proxy, outbound_proxy_user;
    sip_text outgoing_username, incoming_username;
    base_string<20> outgoing_password, incoming_password;  // secret
    std::uint16_t port_number;
    std::uint8_t transport_type, auth_method, gw_type, srtp, sip_100relOutbound, sip_100relInbound, DNS_type;
    std::int16_t payload, trunk_number, pool_number, reTransNoRegOpt;
    std::int32_t supervision_timer, registration_timer;
    t_IP_Address DNS1_ip_address, DNS2_ip_address, pcs_ipaddress;

    bool SDP, prack, clir, sip_info, p_asserted, send_tg_algo, to_EMS;
    bool reInviteWoSDP;  // always with srtp
    bool dnsAddressInCache, outgoingOnly, ext_fwd, sip_bool3, contactIpAd, PAssertedid, TrustedAPassid;
    bool TrustFrmHeader;  // always with to_EMS
    bool Diversion_Header, SDPRelayExtCallFwd, RegOnProxyDiscovery, SDPTransOverride;

    std::uint8_t certificate_size;
    std::array<std::uint8_t, 20> certificate;
    std::uint8_t server_route = no_server_route;  // in sip_servroute
};
inline bounded_array<sip_external_gateway *, 0, 999> sip_extgw;  // null: none
constexpr int no_external_gateway = 1000;

// Two external gateways that stand in for each other.
struct sip_gateway_pool {
    std::array<std::int16_t, 2> gateways{-1, -1};
    std::int16_t turn = 1;  // only a running exchange reads it
};
inline bounded_array<sip_gateway_pool, 0, 299> sip_pool;

// The routes that registrars have told their gateways.
struct sip_server_route {
    std::array<sip_text, 5> hops;
    std::int16_t users;
};
inline bounded_array<sip_server_route, 0, 31> sip_servroute;
