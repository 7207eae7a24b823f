// Rooms, guests and the hotel's computer.
#pragma once

#include "sql/cql_table.h"

// Hotel groups.
struct grouphot_table : cql_table {
    cql_smallint grouphot_id{this, "grouphot_id"};
    cql_char groupname{this, "groupname", 8};
    explicit grouphot_table(const char *name = "GROUPHOT") : cql_table(name) {}
};

// The set of a room and the guest's number on it.
struct hot_stat_table : cql_table {
    cql_char room_set{this, "room_set", 8};
    cql_char guest_set{this, "guest_set", 8};
    explicit hot_stat_table(const char *name = "HOTSTAT") : cql_table(name) {}
};

// Link to the hotel's computer.
struct hotfocl_table : cql_table {
    cql_smallint Unique_id{this, "Unique_id"};
    cql_smallint v24_ordi{this, "v24_ordi"};
    cql_smallint v_secours{this, "v_secours"};
    cql_smallint justchord{this, "justchord"};
    cql_smallint justadord{this, "justadord"};
    cql_smallint etachord{this, "etachord"};
    cql_smallint arrdepord{this, "arrdepord"};
    cql_smallint jusopord{this, "jusopord"};
    cql_smallint mesmevord{this, "mesmevord"};
    cql_smallint mesrevord{this, "mesrevord"};
    cql_smallint messuitord{this, "messuitord"};
    cql_smallint longjustord{this, "longjustord"};
    cql_smallint Nb_Ch_Cli{this, "Nb_Ch_Cli"};
    cql_smallint bufsizord{this, "bufsizord"};
    cql_smallint ack_time{this, "ack_time"};
    cql_smallint interf_config{this, "interf_config"};
    cql_char linf_param{this, "linf_param", 80};
    cql_smallint slave_nr{this, "slave_nr"};
    cql_char ext_appl_add{this, "ext_appl_add", 64};
    cql_char master_ip_add{this, "master_ip_add", 64};
    cql_char prefix_filter{this, "prefix_filter", 8};
    cql_smallint all_tickets{this, "all_tickets"};
    explicit hotfocl_table(const char *name = "HOTFOCL") : cql_table(name) {}
};
