// Dates of changes, schedules of route selection, the network's supervision, IP domains.
#include "forge/defaults/domains.h"

const domain_defaults dates_and_domains_defaults = {
    .tables =
        {
            {"subsdate", "SUBSDATE"},
            {"subsdate", "DATADATE"},
            {"subsdate", "X25DATE"},
            {"subsdate", "SUFFDATE"},
            {"subsdate", "EVENDATE"},
            {"subsdate", "PHBDATE"},
            {"actgrsc", "ACTGRSC"},
            {"adrfict", "ADRFICT"},
            {"broadcast", "BROADCAST"},
            {"arscal", "ARSCAL"},
            {"arssch", "ARSSCH"},
            {"arssch", "ARSSCHDAY"},
            {"arstt", "ARSTT"},
            {"arstt", "ARSTTS"},
            {"translate", "TRANSLATE"},
            {"clcnctn", "CLCNCTNN", {"0, 0"}, row_failure_as_creation},
            {"clcnctn", "CLCNCTN", {}, needs_previous},
            {"snmpapp", "SNMPAPP", {"13200, 0"}, row_failure_as_creation},
            {"snmpapp",
             "SNMPAPPS",
             {"0..1, 'Critical'", "2, 'Major'", "3, 'Minor'", "4, 'Warning'", "5, 'Normal'"},
             row_failure_as_creation},
            {"snmpsup", "SNMPSUP"},
            {"ipdomain",
             "IPDOMAIN",
             {"domain_id=0, Dom_maxVConnex=-1, type=1, trunkgrp_id=-1, Tandem_Primary_Dom=-1, "
              "Tandem_CAC_Factor=-1"},
             row_failure_as_creation},
            {"ipdomainaddr", "IPDOMADDR"},
            {"yrd_server", "YRDSERV"},
            {"yrd_server_list", "YRDSERVL"},
        },
};
