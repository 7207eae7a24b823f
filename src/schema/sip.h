// SIP gateways, registrar, proxy and identities.
#pragma once

#include "sql/cql_table.h"

// The exchange's own SIP gateway.
struct sipgwsyst_table : cql_table {
    cql_smallint sipgw_index{this, "sipgw_index", unique};
    cql_smallint subnetwork{this, "subnetwork"};
    cql_smallint trunk_group{this, "trunk_group"};
    cql_smallint force_prack{this, "force_prack"};
    cql_char URL_inst_domain{this, "URL_inst_domain", 50};
    cql_char URL_inst_hostname{this, "URL_inst_hostname", 50};
    cql_char URL_gw_domain{this, "URL_gw_domain", 50};
    cql_smallint outbound_proxy{this, "outbound_proxy"};
    cql_char proxy_address{this, "proxy_address", 50};
    cql_int proxy_port{this, "proxy_port"};
    cql_smallint proxy_transport{this, "proxy_transport"};
    cql_int sipSubsMinDuration{this, "sipSubsMinDuration"};
    cql_int sipSubsMaxDuration{this, "sipSubsMaxDuration"};
    cql_char DNS_localDomName{this, "DNS_localDomName", 50};
    cql_char DNS1_ip_address{this, "DNS1_ip_address", 47};
    cql_char DNS2_ip_address{this, "DNS2_ip_address", 47};
    cql_smallint SDP{this, "SDP"};
    cql_smallint sipCac{this, "sipCac"};
    cql_int sipSessionTimer{this, "sipSessionTimer"};
    cql_smallint sip_info{this, "sip_info"};
    cql_smallint sip_bool1{this, "sip_bool1"};
    cql_smallint sip_bool2{this, "sip_bool2"};
    cql_smallint sip_bool3{this, "sip_bool3"};
    cql_smallint sip_bool4{this, "sip_bool4"};
    cql_smallint payload{this, "payload"};
    cql_smallint sip_short1{this, "sip_short1"};
    cql_smallint sip_short2{this, "sip_short2"};
    cql_smallint SessionTimerMethod{this, "SessionTimerMethod"};
    cql_int sipMinSessionTimer{this, "sipMinSessionTimer"};
    cql_smallint DNS_type{this, "DNS_type"};
    explicit sipgwsyst_table(const char *name = "SIPGWSYST") : cql_table(name) {}
};

// Outside SIP gateways.
struct sipextgw_table : cql_table {
    cql_smallint sipextgw_index{this, "sipextgw_index"};
    cql_char URL_domain{this, "URL_domain", 50};
    cql_int port_number{this, "port_number"};
    cql_smallint transport_type{this, "transport_type"};
    cql_smallint prack{this, "prack"};
    cql_char outgoing_username{this, "outgoing_username", 50};
    cql_char outgoing_password{this, "outgoing_password", 20, secret};
    cql_char incoming_username{this, "incoming_username", 50};
    cql_char incoming_password{this, "incoming_password", 20, secret};
    cql_char domain{this, "domain", 50};
    cql_char realm{this, "realm", 50};
    cql_char enrg_extgw_id{this, "enrg_extgw_id", 50};
    cql_char outbound_proxy{this, "outbound_proxy", 50};
    cql_char outbound_proxy_user{this, "outbound_proxy_user", 50};
    cql_smallint supervision_timer{this, "supervision_timer"};
    cql_smallint registration_timer{this, "registration_timer"};
    cql_smallint trunk_number{this, "trunk_number"};
    cql_smallint pool_number{this, "pool_number"};
    cql_smallint clir{this, "clir"};
    cql_smallint sip_info{this, "sip_info"};
    cql_smallint p_asserted{this, "p_asserted"};
    cql_smallint send_tg_algo{this, "send_tg_algo"};
    cql_smallint to_EMS{this, "to_EMS"};
    cql_smallint SDP{this, "SDP"};
    cql_smallint auth_method{this, "auth_method"};
    cql_smallint srtp{this, "srtp"};
    cql_smallint ext_fwd{this, "ext_fwd"};
    cql_smallint sip_bool3{this, "sip_bool3"};
    cql_smallint contactIpAd{this, "contactIpAd"};
    cql_smallint payload{this, "payload"};
    cql_smallint sip_100relOutbound{this, "sip_100relOutbound"};
    cql_smallint gw_type{this, "gw_type"};
    cql_smallint DNS_type{this, "DNS_type"};
    cql_char DNS1_ip_address{this, "DNS1_ip_address", 47};
    cql_char DNS2_ip_address{this, "DNS2_ip_address", 47};
    cql_char pcs_ipaddress{this, "pcs_ipaddress", 47};
    cql_char certificate{this, "certificate", 40};
    cql_smallint reTransNoRegOpt{this, "reTransNoRegOpt"};
    cql_smallint PAssertedid{this, "PAssertedid"};
    cql_smallint TrustedAPassid{this, "TrustedAPassid"};
    cql_smallint TrustFrmHeader{this, "TrustFrmHeader"};
    cql_smallint sip_100relInbound{this, "sip_100relInbound"};
    cql_smallint Diversion_Header{this, "Diversion_Header"};
    cql_smallint reInviteWoSDP{this, "reInviteWoSDP"};
    cql_smallint dnsAddressInCache{this, "dnsAddressInCache"};
    cql_smallint outgoingOnly{this, "outgoingOnly"};
    cql_smallint SDPRelayExtCallFwd{this, "SDPRelayExtCallFwd"};
    cql_smallint RegOnProxyDiscovery{this, "RegOnProxyDiscovery"};
    cql_smallint SDPTransOverride{this, "SDPTransOverride"};
    explicit sipextgw_table(const char *name = "SIPEXTGW") : cql_table(name) {}
};

// SIP proxy.
struct siproxy_table : cql_table {
    cql_smallint proxy_index{this, "proxy_index", unique};
    cql_smallint initial_time_out{this, "initial_time_out"};
    cql_int timer_t2{this, "timer_t2"};
    cql_smallint recursion{this, "recursion"};
    cql_smallint auth_method{this, "auth_method"};
    cql_char auth_realm{this, "auth_realm", 50};
    cql_int DnsTimerOverflow{this, "DnsTimerOverflow"};
    cql_smallint only_auth_in_calls{this, "only_auth_in_calls"};
    cql_smallint fwk_period{this, "fwk_period"};
    cql_smallint fwk_nb_msg{this, "fwk_nb_msg"};
    cql_smallint fwk_quarantine{this, "fwk_quarantine"};
    cql_smallint moveToTCP{this, "moveToTCP"};
    cql_smallint timer_tls{this, "timer_tls"};
    cql_smallint reTransNoInvite{this, "reTransNoInvite"};
    explicit siproxy_table(const char *name = "SIPROXY") : cql_table(name) {}
};

// SIP registrar.
struct sipreg_table : cql_table {
    cql_smallint sipreg_index{this, "sipreg_index", unique};
    cql_smallint declared_sets{this, "declared_sets"};
    cql_int min_expiry_date{this, "min_expiry_date"};
    cql_int max_expiry_date{this, "max_expiry_date"};
    explicit sipreg_table(const char *name = "SIPREG") : cql_table(name) {}
};

// SIP addresses of directory numbers.
struct sipdict_table : cql_table {
    cql_char Mcdu{this, "Mcdu", 8, unique};
    cql_smallint Url_Index{this, "Url_Index", unique};
    cql_char Url_Name{this, "Url_Name", 50};
    cql_char Url_Domain{this, "Url_Domain", 50};
    cql_smallint Url_Type{this, "Url_Type"};
    cql_smallint Url_Origin{this, "Url_Origin"};
    cql_smallint Url_Domain_Remote{this, "Url_Domain_Remote"};
    explicit sipdict_table(const char *name = "SIPDICT") : cql_table(name) {}
};

// SIP passwords of directory numbers.
struct sipauth_table : cql_table {
    cql_char Mcdu{this, "Mcdu", 8, unique};
    cql_char Sip_Passwd{this, "Sip_Passwd", 10, secret};
    explicit sipauth_table(const char *name = "SIPAUTH") : cql_table(name) {}
};

// Where the SIP sets of an IP domain turn when it is cut off.
struct domain_qevsip_table : cql_table {
    cql_smallint domainId{this, "domainId", unique};
    cql_char sip_dns_addr{this, "sip_dns_addr", 47};
    cql_char sip_domain_name{this, "sip_domain_name", 50};
    cql_char sip_auth_realm{this, "sip_auth_realm", 50};
    cql_char sip_proxy_addr{this, "sip_proxy_addr", 50};
    cql_smallint sip_proxy_port{this, "sip_proxy_port"};
    cql_smallint sip_transport_mode{this, "sip_transport_mode"};
    explicit domain_qevsip_table(const char *name = "SIP_SURVI") : cql_table(name) {}
};

// Addresses that are trusted.
struct trustipad_table : cql_table {
    cql_char trustipad{this, "trustipad", 47, unique};
    cql_int padding{this, "padding"};
    explicit trustipad_table(const char *name = "TRUSTIPAD") : cql_table(name) {}
};

// Addresses in quarantine.
struct quaripad_table : cql_table {
    cql_char quaripad{this, "quaripad", 47, unique};
    cql_int padding{this, "padding"};
    explicit quaripad_table(const char *name = "QUARIPAD") : cql_table(name) {}
};

// Country codes.
struct country_code_table : cql_table {
    cql_char code_prefix{this, "code_prefix", 8, unique};
    cql_smallint country_value{this, "country_value"};
    cql_char country_name{this, "country_name", 20};
    explicit country_code_table(const char *name = "COUNTCOD") : cql_table(name) {}
};

// From a SIP response to the cause of a call's end.
struct ersipch_table : cql_table {
    cql_smallint sip_response{this, "sip_response", unique};
    cql_smallint chcause{this, "chcause"};
    explicit ersipch_table(const char *name = "ERSIPCH") : cql_table(name) {}
};

// From the cause of a call's end to a SIP response.
struct erchsip_table : cql_table {
    cql_smallint chcause{this, "chcause", unique};
    cql_smallint sip_response{this, "sip_response"};
    explicit erchsip_table(const char *name = "ERCHSIP") : cql_table(name) {}
};
