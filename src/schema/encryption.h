// Encryption boxes and what they protect.
#pragma once

#include "sql/cql_table.h"

// General parameters: timers, ports and modes.
struct crypgen_table : cql_table {
    cql_smallint timer_out_sp_sig{this, "timer_out_sp_sig", unique};
    cql_smallint timer_out_sp_voix{this, "timer_out_sp_voix"};
    cql_smallint timer_polling_config{this, "timer_polling_config"};
    cql_smallint timer_polling_lanpbx{this, "timer_polling_lanpbx"};
    cql_int timer_ike{this, "timer_ike"};
    cql_int timer_esp{this, "timer_esp"};
    cql_int port_polling_config{this, "port_polling_config"};
    cql_int port_incident{this, "port_incident"};
    cql_int port_start_srtp{this, "port_start_srtp"};
    cql_int port_start_fax{this, "port_start_fax"};
    cql_int port_ike_ots{this, "port_ike_ots"};
    cql_int port_csm_listen{this, "port_csm_listen"};
    cql_smallint soft_phone_secured{this, "soft_phone_secured"};
    cql_char bt_version{this, "bt_version", 8};
    cql_char bt_version2{this, "bt_version2", 8};
    cql_smallint tos{this, "tos"};
    cql_smallint tls_authent_SRTP{this, "tls_authent_SRTP"};
    cql_smallint tls_authent_mode{this, "tls_authent_mode"};
    cql_smallint timer_cache_tls{this, "timer_cache_tls"};
    cql_int timer_tls{this, "timer_tls"};
    cql_int timer_polling_ldap{this, "timer_polling_ldap"};
    cql_int timer_polling_ntp{this, "timer_polling_ntp"};
    explicit crypgen_table(const char *name = "CRYPGEN") : cql_table(name) {}
};

// Encryption boxes.
struct crypbox_table : cql_table {
    cql_char boxipad{this, "boxipad", 47, unique};
    cql_smallint type{this, "type"};
    cql_char boxname{this, "boxname", 16};
    explicit crypbox_table(const char *name = "CRYPBOX") : cql_table(name) {}
};

// Protected call servers and gateways, and the box in front of each.
struct crypaddr_table : cql_table {
    cql_smallint type{this, "type", unique};
    cql_smallint trait{this, "trait"};
    cql_char csipad{this, "csipad", 47, unique};
    cql_char boxipad{this, "boxipad", 47};
    cql_smallint position{this, "position", unique};
    explicit crypaddr_table(const char *name = "CRYPADDR") : cql_table(name) {}
};

// Protected applications: the two ends and their boxes.
struct crypappli_table : cql_table {
    cql_smallint type{this, "type"};
    cql_smallint trait{this, "trait"};
    cql_char ipad1{this, "ipad1", 47};
    cql_char boxipad1{this, "boxipad1", 47};
    cql_char ipad2{this, "ipad2", 47};
    cql_char boxipad2{this, "boxipad2", 47};
    explicit crypappli_table(const char *name = "CRYPAPPL") : cql_table(name) {}
};

// Protocols and ports that are protected or let through.
struct crypprot_table : cql_table {
    cql_smallint liste{this, "liste"};
    cql_smallint type{this, "type"};
    cql_smallint trait{this, "trait"};
    cql_smallint proto{this, "proto"};
    cql_char port_s{this, "port_s", 11};
    cql_char port_d{this, "port_d", 11};
    cql_smallint dir{this, "dir"};
    explicit crypprot_table(const char *name = "CRYPPROT") : cql_table(name) {}
};
