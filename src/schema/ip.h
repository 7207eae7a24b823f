// IP equipment, the domains it lies in, and its servers.
#pragma once

#include "sql/cql_table.h"

// IP domains: what the equipment of one network area may carry, and where it turns when cut off.
struct ipdomain_table : cql_table {
    cql_smallint domain_id{this, "domain_id", unique};
    cql_smallint IntraD_VCA{this, "IntraD_VCA"};
    cql_smallint facility2{this, "facility2"};
    cql_smallint facility3{this, "facility3"};
    cql_smallint Dom_maxVConnex{this, "Dom_maxVConnex"};
    cql_smallint ExtraD_VCA{this, "ExtraD_VCA"};
    cql_smallint qoscat{this, "qoscat"};
    cql_smallint type{this, "type"};
    cql_smallint fax_TranspIntra{this, "fax_TranspIntra"};
    cql_smallint fax_TranspExtra{this, "fax_TranspExtra"};
    cql_char contact_number{this, "contact_number", 30};
    cql_char backup_ip_addr{this, "backup_ip_addr", 47};
    cql_smallint trunkgrp_id{this, "trunkgrp_id"};
    cql_smallint qos_ip_record{this, "qos_ip_record"};
    cql_char domain_name{this, "domain_name", 20};
    cql_smallint time_zone_id{this, "time_zone_id"};
    cql_char calling_number{this, "calling_number", 30};
    cql_char sup_calling_number{this, "sup_calling_number", 30};
    cql_smallint SIP_SurviMode{this, "SIP_SurviMode"};
    cql_smallint country{this, "country"};
    cql_smallint Tandem_Primary_Dom{this, "Tandem_Primary_Dom"};
    cql_smallint Tandem_CAC_Factor{this, "Tandem_CAC_Factor"};
    cql_smallint WB_Allowed_Intra_Dom{this, "WB_Allowed_Intra_Dom"};
    cql_smallint WB_Allowed_Inter_Dom{this, "WB_Allowed_Inter_Dom"};
    explicit ipdomain_table(const char *name = "IPDOMAIN") : cql_table(name) {}
};

// Addresses of an IP domain.
struct ipdomainaddr_table : cql_table {
    cql_char ipaddress_low{this, "ipaddress_low", 47, unique};
    cql_char ipaddress_high{this, "ipaddress_high", 47};
    cql_char ipaddress_mask{this, "ipaddress_mask", 47};
    cql_smallint domain_id{this, "domain_id"};
    explicit ipdomainaddr_table(const char *name = "IPDOMADDR") : cql_table(name) {}
};

// Quality profiles: the losses and delays that a voice call over IP bears.
struct qualip_table : cql_table {
    cql_smallint profile_id{this, "profile_id", unique};
    cql_smallint loss_rate{this, "loss_rate"};
    cql_smallint jitter{this, "jitter"};
    cql_smallint delay{this, "delay"};
    explicit qualip_table(const char *name = "QUALIP") : cql_table(name) {}
};

// Quality categories: how IP packets are marked and when a link counts as lost.
struct qoscat_table : cql_table {
    cql_smallint qos_cat_id{this, "qos_cat_id", unique};
    cql_smallint used_8021q{this, "used_8021q"};
    cql_smallint prio_8021q{this, "prio_8021q"};
    cql_smallint v_id{this, "v_id"};
    cql_smallint diff_dscp{this, "diff_dscp"};
    cql_smallint udp_lost{this, "udp_lost"};
    cql_smallint udp_lost_reinit{this, "udp_lost_reinit"};
    cql_smallint udp_keep_alive{this, "udp_keep_alive"};
    cql_char qos_cat_name{this, "qos_cat_name", 20};
    cql_smallint sip_diffserv{this, "sip_diffserv"};
    cql_smallint sip_lost{this, "sip_lost"};
    cql_smallint sip_keep_alive{this, "sip_keep_alive"};
    explicit qoscat_table(const char *name = "QOSCAT") : cql_table(name) {}
};

// Ethernet side of a board: addresses, gatekeeper and quality.
struct etherpar_table : cql_table {
    cql_smallint crystal{this, "crystal", unique};
    cql_smallint coupler{this, "coupler", unique};
    cql_smallint embed_interf{this, "embed_interf"};
    cql_char board_IP_addr{this, "board_IP_addr", 64};
    cql_char netmask_IP{this, "netmask_IP", 64};
    cql_char g_way_IP_addr{this, "g_way_IP_addr", 64};
    cql_smallint gatekeeper_number{this, "gatekeeper_number"};
    cql_smallint interwork_g_keep{this, "interwork_g_keep"};
    cql_smallint IP_QoS_categ{this, "IP_QoS_categ"};
    cql_char mac_address{this, "mac_address", 17};
    cql_smallint base_udp_port{this, "base_udp_port"};
    cql_smallint IP_domain{this, "IP_domain"};
    cql_smallint lst164gk_number{this, "lst164gk_number"};
    cql_smallint autonegociation{this, "autonegociation"};
    cql_char gateway_H323_name{this, "gateway_H323_name", 32};
    explicit etherpar_table(const char *name = "ETHERPAR") : cql_table(name) {}
};

// IP options of the call server.
struct ip_table : cql_table {
    cql_smallint IP_instance{this, "IP_instance", unique};
    cql_char prefered_cpu_role{this, "prefered_cpu_role", 47};
    cql_smallint ipticket{this, "ipticket"};
    cql_smallint daystorage{this, "daystorage"};
    cql_smallint ethernetOutput{this, "ethernetOutput"};
    explicit ip_table(const char *name = "TABIP") : cql_table(name) {}
};

// Administration passwords of the IP phones, and their guard against ARP spoofing.
struct iplumen_table : cql_table {
    cql_int passwd1_a{this, "passwd1_a", unique | secret};
    cql_int passwd2_a{this, "passwd2_a", secret};
    cql_int passwd3_a{this, "passwd3_a", secret};
    cql_int passwd4_a{this, "passwd4_a", secret};
    cql_int passwd1_bcd{this, "passwd1_bcd", secret};
    cql_int passwd2_bcd{this, "passwd2_bcd", secret};
    cql_int passwd3_bcd{this, "passwd3_bcd", secret};
    cql_int passwd4_bcd{this, "passwd4_bcd", secret};
    cql_smallint arp_spoof_timer{this, "arp_spoof_timer"};
    explicit iplumen_table(const char *name = "IPLUMEN") : cql_table(name) {}
};

// Passive call servers, and when each is sent the database.
struct scsaddr_table : cql_table {
    cql_char IPAddress{this, "IPAddress", 47, unique};
    cql_char IPNetmask{this, "IPNetmask", 47};
    cql_char Name{this, "Name", 47};
    cql_smallint Type{this, "Type"};
    cql_smallint Role{this, "Role"};
    cql_smallint DefUpdateParams{this, "DefUpdateParams"};
    cql_smallint UpdateType{this, "UpdateType"};
    cql_smallint UpdateDay{this, "UpdateDay"};
    cql_char UpdateTime{this, "UpdateTime", 5};
    cql_smallint DefResetParams{this, "DefResetParams"};
    cql_smallint ResetType{this, "ResetType"};
    cql_char ResetTime{this, "ResetTime", 5};
    cql_smallint ResetTimeout{this, "ResetTimeout"};
    explicit scsaddr_table(const char *name = "SCSADDR") : cql_table(name) {}
};

// General values of the passive call servers.
struct scsgen_table : cql_table {
    cql_smallint UpdateType{this, "UpdateType", unique};
    cql_smallint UpdateDay{this, "UpdateDay"};
    cql_char UpdateTime{this, "UpdateTime", 5};
    cql_smallint ResetType{this, "ResetType"};
    cql_char ResetTime{this, "ResetTime", 5};
    cql_smallint ResetTimeout{this, "ResetTimeout"};
    cql_smallint DatabaseValidity{this, "DatabaseValidity"};
    explicit scsgen_table(const char *name = "SCSGEN") : cql_table(name) {}
};

// Server that admits calls where bandwidth is short.
struct cacserver_table : cql_table {
    cql_smallint cac_index{this, "cac_index", unique};
    cql_char ip_address_main{this, "ip_address_main", 47};
    cql_char ip_address_standby{this, "ip_address_standby", 47};
    cql_smallint port{this, "port"};
    explicit cacserver_table(const char *name = "CACSERVE") : cql_table(name) {}
};

// Outside management server.
struct extern_management_table : cql_table {
    cql_smallint extsrv_index{this, "extsrv_index"};
    cql_char IPaddress{this, "IPaddress", 47};
    cql_smallint udp_port{this, "udp_port"};
    explicit extern_management_table(const char *name = "EXTMGT") : cql_table(name) {}
};

// IP recorders.
struct riplog_table : cql_table {
    cql_smallint logger_IP_index{this, "logger_IP_index", unique};
    cql_char logger_IP_addr{this, "logger_IP_addr", 47};
    explicit riplog_table(const char *name = "RIPLOG") : cql_table(name) {}
};

// Gatekeepers.
struct gatekeeper_table : cql_table {
    cql_smallint Gatekeeper_Id{this, "Gatekeeper_Id", unique};
    cql_char gatekeeper_name{this, "gatekeeper_name", 32};
    cql_char gatekeeper_IP_addr{this, "gatekeeper_IP_addr", 47};
    cql_smallint gatekeeper_is_WECC{this, "gatekeeper_is_WECC"};
    cql_char alt_gk_IP_addr{this, "alt_gk_IP_addr", 47};
    explicit gatekeeper_table(const char *name = "GATEKEEPER") : cql_table(name) {}
};

// Lists of numbers that belong to gatekeepers.
struct lst164gk_table : cql_table {
    cql_smallint lst164gkId{this, "lst164gkId", unique};
    cql_int padding{this, "padding"};
    explicit lst164gk_table(const char *name = "LST164GK") : cql_table(name) {}
};

// Numbers of such a list.
struct nue164gk_table : cql_table {
    cql_smallint lst164gkId{this, "lst164gkId", unique};
    cql_char isdn_number{this, "isdn_number", 30, unique};
    explicit nue164gk_table(const char *name = "NUE164GK") : cql_table(name) {}
};

// LDAP directories.
struct ldapdir_table : cql_table {
    cql_smallint dir_id{this, "dir_id", unique};
    cql_char name{this, "name", 80};
    cql_int port_nr{this, "port_nr"};
    cql_char user_dn{this, "user_dn", 80};
    cql_char passwd{this, "passwd", 20, secret};
    cql_char root_entry{this, "root_entry", 128};
    cql_char ext_search_str{this, "ext_search_str", 128};
    explicit ldapdir_table(const char *name = "LDAPDIR") : cql_table(name) {}
};
