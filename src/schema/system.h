// Options of the whole system, its administration and its alarms.
#pragma once

#include "sql/cql_table.h"

// System options that are numbers.
struct sysopt_table : cql_table {
    cql_smallint instance{this, "instance", unique};
    cql_smallint value{this, "value"};
    explicit sysopt_table(const char *name = "SYSOPT") : cql_table(name) {}
};

// System options that are texts.
struct sysstropt_table : cql_table {
    cql_smallint instance{this, "instance", unique};
    cql_smallint group{this, "group"};
    cql_smallint type{this, "type"};
    cql_smallint max_len{this, "max_len"};
    cql_char value{this, "value", 41};
    explicit sysstropt_table(const char *name = "SYSSTROPT") : cql_table(name) {}
};

// Parameters of the installation wizard.
struct wizpar_table : cql_table {
    cql_int id{this, "id", unique};
    cql_int type{this, "type"};
    cql_int val_int{this, "val_int"};
    cql_int str_max{this, "str_max"};
    cql_char val_str{this, "val_str", 128};
    explicit wizpar_table(const char *name = "WIZPAR") : cql_table(name) {}
};

// Ranges of the installation wizard. Created and left empty.
struct wizrng_table : cql_table {
    cql_smallint id{this, "id", unique};
    explicit wizrng_table(const char *name = "WIZRNG") : cql_table(name) {}
};

// Translations. Created and left empty.
struct translate_table : cql_table {
    cql_smallint id{this, "id", unique};
    explicit translate_table(const char *name = "TRANSLATE") : cql_table(name) {}
};

// Access levels of maintenance: key and rights.
struct tabkpass_table : cql_table {
    cql_smallint pass_id{this, "pass_id", unique};
    cql_char clef{this, "clef", 4, secret};
    cql_int expl_map{this, "expl_map"};
    explicit tabkpass_table(const char *name = "TABKPASS") : cql_table(name) {}
};

// Users of the administration.
struct access_user_table : cql_table {
    cql_char Identity{this, "Identity", 20, unique};
    cql_smallint Type{this, "Type"};
    cql_smallint Validity{this, "Validity"};
    explicit access_user_table(const char *name = "ACUSER") : cql_table(name) {}
};

// A user's right in each domain of the administration.
struct user_right_table : cql_table {
    cql_char Identity{this, "Identity", 20, unique};
    cql_smallint Domain{this, "Domain", unique};
    cql_smallint Right{this, "Right"};
    explicit user_right_table(const char *name = "URIGHT") : cql_table(name) {}
};

// Stations of the administration, and the list of users that each serves.
struct access_station_table : cql_table {
    cql_char Identity{this, "Identity", 20, unique};
    cql_char Password{this, "Password", 20, secret};
    cql_smallint Liste{this, "Liste"};
    explicit access_station_table(const char *name = "STATION") : cql_table(name) {}
};

// Lists of users.
struct access_list_user_table : cql_table {
    cql_smallint Id_List{this, "Id_List", unique};
    cql_smallint Type{this, "Type"};
    cql_char Username{this, "Username", 20, unique};
    explicit access_list_user_table(const char *name = "LISTUSER") : cql_table(name) {}
};

// Where incidents are sent, by severity.
struct tabinccfg_table : cql_table {
    cql_smallint inccfg_id{this, "inccfg_id", unique};
    cql_smallint v24_number{this, "v24_number"};
    cql_smallint dxo{this, "dxo"};
    cql_smallint dxo_network{this, "dxo_network"};
    cql_smallint display_severity{this, "display_severity"};
    cql_smallint storage_severity{this, "storage_severity"};
    cql_smallint network_severity{this, "network_severity"};
    cql_smallint network_display_sev{this, "network_display_sev"};
    cql_smallint network_storage_sev{this, "network_storage_sev"};
    cql_smallint topological_display{this, "topological_display"};
    cql_smallint topological_storage{this, "topological_storage"};
    cql_smallint topological_network{this, "topological_network"};
    cql_smallint snmp_severity{this, "snmp_severity"};
    cql_smallint snmp_network_sev{this, "snmp_network_sev"};
    cql_smallint snmp_topology{this, "snmp_topology"};
    cql_smallint snmp_dxo{this, "snmp_dxo"};
    cql_smallint snmp_network{this, "snmp_network"};
    explicit tabinccfg_table(const char *name = "TABINCFG") : cql_table(name) {}
};

// Incidents that are treated in a way of their own.
struct tabincfilter_table : cql_table {
    cql_smallint incident_number{this, "incident_number", unique};
    cql_smallint network_number{this, "network_number", unique};
    cql_smallint node_number{this, "node_number", unique};
    cql_smallint crystal_number{this, "crystal_number", unique};
    cql_smallint coupler_number{this, "coupler_number", unique};
    cql_smallint behind_us{this, "behind_us", unique};
    cql_smallint terminal_number{this, "terminal_number", unique};
    cql_smallint dxo_action{this, "dxo_action"};
    cql_smallint alarm_action{this, "alarm_action"};
    cql_smallint alarm_number{this, "alarm_number"};
    cql_smallint screen_display{this, "screen_display"};
    cql_smallint disk_storage{this, "disk_storage"};
    cql_smallint network_incident{this, "network_incident"};
    cql_smallint snmp_incident{this, "snmp_incident"};
    explicit tabincfilter_table(const char *name = "FILTER") : cql_table(name) {}
};

// Nodes whose incidents are supervised.
struct tabincsuper_table : cql_table {
    cql_smallint network_number{this, "network_number"};
    cql_smallint node_number{this, "node_number"};
    cql_smallint association_timer{this, "association_timer"};
    cql_smallint establish_counter{this, "establish_counter"};
    cql_smallint establishment_timer{this, "establishment_timer"};
    cql_smallint creation_done{this, "creation_done"};
    cql_smallint incident_received{this, "incident_received"};
    explicit tabincsuper_table(const char *name = "INCSUPER") : cql_table(name) {}
};

// SNMP agent.
struct snmpapp_table : cql_table {
    cql_smallint resync_port{this, "resync_port", unique};
    cql_int dummy{this, "dummy"};
    explicit snmpapp_table(const char *name = "SNMPAPP") : cql_table(name) {}
};

// SNMP agent: names of the severities.
struct snmpapps_table : cql_table {
    cql_smallint id{this, "id", unique};
    cql_char severity{this, "severity", 18};
    explicit snmpapps_table(const char *name = "SNMPAPPS") : cql_table(name) {}
};

// SNMP supervisors.
struct snmpsup_table : cql_table {
    cql_char name{this, "name", 64, unique};
    cql_char IPaddress{this, "IPaddress", 47};
    cql_char community{this, "community", 32, secret};
    cql_smallint trapstate{this, "trapstate"};
    cql_smallint traptype{this, "traptype"};
    cql_smallint language{this, "language"};
    cql_char v3username{this, "v3username", 64};
    cql_char v3userpassword{this, "v3userpassword", 64, secret};
    cql_char v3passphrase{this, "v3passphrase", 64, secret};
    explicit snmpsup_table(const char *name = "SNMPSUP") : cql_table(name) {}
};

// Remote maintenance: number called and delays.
struct dxoapp_table : cql_table {
    cql_char call_number{this, "call_number", 8, unique};
    cql_smallint nb_login{this, "nb_login"};
    cql_smallint login_delay{this, "login_delay"};
    cql_smallint incident_delay{this, "incident_delay"};
    explicit dxoapp_table(const char *name = "DXOAPP") : cql_table(name) {}
};

// Remote maintenance: logins.
struct dxolog_table : cql_table {
    cql_char name{this, "name", 8, unique};
    cql_char passwd{this, "passwd", 6, secret};
    cql_smallint action{this, "action"};
    cql_smallint callback_type{this, "callback_type"};
    cql_char callback_nr{this, "callback_nr", 30};
    explicit dxolog_table(const char *name = "DXOLOG") : cql_table(name) {}
};

// Remote maintenance: what each level of alarm does.
struct dxoact_table : cql_table {
    cql_smallint level{this, "level", unique};
    cql_smallint action{this, "action"};
    cql_char alarm_nr{this, "alarm_nr", 30};
    explicit dxoact_table(const char *name = "DXOACT") : cql_table(name) {}
};

// When stations (SUBSDATE), data terminals (DATADATE), X.25 data (X25DATE) and suffixes (SUFFDATE) last
// changed. Created and left empty.
struct date_table : cql_table {
    cql_smallint id{this, "id", unique};
    explicit date_table(const char *name) : cql_table(name) {}
};

// When events last changed. Created and left empty.
struct event_date_table : cql_table {
    cql_smallint id{this, "id", unique};
    explicit event_date_table(const char *name = "EVENDATE") : cql_table(name) {}
};

// When the directory last changed. Created and left empty.
struct datep_table : cql_table {
    cql_smallint id{this, "id", unique};
    explicit datep_table(const char *name = "PHBDATE") : cql_table(name) {}
};
