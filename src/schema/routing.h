// Which way a call takes.
#pragma once

#include "sql/cql_table.h"

// Route selection by time: the calendar of special days.
struct arscal_table : cql_table {
    cql_smallint year{this, "year"};
    cql_smallint month{this, "month"};
    cql_smallint day{this, "day"};
    cql_smallint day_type{this, "day_type"};
    explicit arscal_table(const char *name = "ARSCAL") : cql_table(name) {}
};

// Route selection by time: schedules.
struct arssch_table : cql_table {
    cql_smallint schedule{this, "schedule"};
    cql_char name{this, "name", 16};
    explicit arssch_table(const char *name = "ARSSCH") : cql_table(name) {}
};

// Route selection by time: the time table that a schedule uses on each kind of day.
struct arsschday_table : cql_table {
    cql_smallint schedule{this, "schedule"};
    cql_smallint day{this, "day"};
    cql_smallint timetable{this, "timetable"};
    explicit arsschday_table(const char *name = "ARSSCHDAY") : cql_table(name) {}
};

// Route selection by time: time tables. Created and left empty.
struct arstt_table : cql_table {
    cql_smallint id{this, "id", unique};
    explicit arstt_table(const char *name = "ARSTT") : cql_table(name) {}
};

// Route selection by time: the slices of a time table and the sub-route list of each.
struct arstts_table : cql_table {
    cql_smallint schedule{this, "schedule"};
    cql_smallint timetable{this, "timetable"};
    cql_smallint hour{this, "hour"};
    cql_smallint minute{this, "minute"};
    cql_smallint subroutelist{this, "subroutelist"};
    explicit arstts_table(const char *name = "ARSTTS") : cql_table(name) {}
};

// Route lists.
struct arsrl_table : cql_table {
    cql_smallint routelist{this, "routelist"};
    cql_char name{this, "name", 16};
    cql_smallint pin_code{this, "pin_code"};
    explicit arsrl_table(const char *name = "ARSRL") : cql_table(name) {}
};

// Routes of a list: trunk group, digits removed and added, cost.
struct arsrls_table : cql_table {
    cql_smallint routelist{this, "routelist"};
    cql_smallint route{this, "route"};
    cql_char name{this, "name", 16};
    cql_smallint trunkgroup{this, "trunkgroup"};
    cql_smallint diallingcommand{this, "diallingcommand"};
    cql_smallint del{this, "del"};
    cql_char insdgt{this, "insdgt", 30};
    cql_smallint vpncost{this, "vpncost"};
    cql_smallint npd{this, "npd"};
    cql_smallint protocol{this, "protocol"};
    cql_smallint publicroute{this, "publicroute"};
    cql_smallint atm_id{this, "atm_id"};
    cql_smallint prio_call{this, "prio_call"};
    cql_smallint trunkgrp_sce{this, "trunkgrp_sce"};
    explicit arsrls_table(const char *name = "ARSRLS") : cql_table(name) {}
};

// Qualities of service that a route offers.
struct arsrlq_table : cql_table {
    cql_smallint routelist{this, "routelist"};
    cql_smallint route{this, "route"};
    cql_smallint quality{this, "quality"};
    explicit arsrlq_table(const char *name = "ARSRLQ") : cql_table(name) {}
};

// Sub-route lists of a route list.
struct arssrl_table : cql_table {
    cql_smallint routelist{this, "routelist"};
    cql_smallint subroutelist{this, "subroutelist"};
    explicit arssrl_table(const char *name = "ARSSRL") : cql_table(name) {}
};

// Order in which a sub-route list tries its routes, and where it waits or stops.
struct arssrls_table : cql_table {
    cql_smallint routelist{this, "routelist"};
    cql_smallint subroutelist{this, "subroutelist"};
    cql_smallint number{this, "number"};
    cql_smallint route{this, "route"};
    cql_smallint wait{this, "wait"};
    cql_smallint stop{this, "stop"};
    explicit arssrls_table(const char *name = "ARSSRLS") : cql_table(name) {}
};

// Routing into each subnetwork.
struct rtable_table : cql_table {
    cql_smallint subnet_id{this, "subnet_id"};
    cql_smallint rfds{this, "rfds"};
    cql_char ip_r{this, "ip_r", 8};
    cql_smallint protocol{this, "protocol"};
    cql_smallint npd{this, "npd"};
    cql_smallint routelist{this, "routelist"};
    cql_smallint schedule_id{this, "schedule_id"};
    cql_smallint atm_id{this, "atm_id"};
    cql_char network_pfx{this, "network_pfx", 8};
    cql_char town_name{this, "town_name", 20};
    cql_smallint town_name_sending{this, "town_name_sending"};
    cql_smallint sip_gateway{this, "sip_gateway"};
    cql_smallint cmn_on_qsig{this, "cmn_on_qsig"};
    cql_smallint unable_utf8{this, "unable_utf8"};
    explicit rtable_table(const char *name = "RTABLE") : cql_table(name) {}
};

// Nodes of the private network, the node that leads to each, and their addresses.
struct netnode_table : cql_table {
    cql_smallint network{this, "network"};
    cql_smallint node{this, "node"};
    cql_smallint routing_node{this, "routing_node"};
    cql_smallint IP_X25_address{this, "IP_X25_address"};
    cql_smallint IP_address{this, "IP_address"};
    cql_smallint preferencies{this, "preferencies"};
    cql_smallint parameters{this, "parameters"};
    explicit netnode_table(const char *name = "NETNODE") : cql_table(name) {}
};
