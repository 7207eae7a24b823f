// Administration access and incidents.
#include "forge/defaults/domains.h"
#include "forge/defaults/incident_files.h"
#include "schema/system.h"

namespace {

int fill_filter() {
    tabincfilter_table row;
    for (const auto &[incident, treatment] : read_incident_files()) {
        row.incident_number = incident;
        row.network_number = row.node_number = row.crystal_number = row.coupler_number = -1;  // everywhere
        row.behind_us = row.terminal_number = -1;
        row.dxo_action = treatment.dxo_action;
        row.alarm_action = treatment.alarm_action;
        row.screen_display = row.disk_storage = 1;
        row.network_incident = treatment.network;
        row.snmp_incident = treatment.snmp;
        if (const int code = row.insert_row()) return code;
    }
    return 0;
}

}  // namespace

const domain_defaults administration_defaults = {
    .tables =
        {
            {"access_user", "ACUSER"},
            {"access_list_user", "LISTUSER", {"1, 1, '*'"}},  // list 1 holds every user
            {"access_station", "STATION", {"'*', '', 1"}},    // and every station is open to it
            {"uright", "URIGHT"},
            {"tabincfg",
             "TABINCFG",
             {"0, -1, 0, 0, 4, 6, 2, 2, 6, 1, 1, 1, 0, 0, 1, 0, 0"},
             row_failure_as_creation},
            {"filter", "FILTER", {}, 0, fill_filter},
            {"tab_incsuper", "INCSUPER"},
        },
};
