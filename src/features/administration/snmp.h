// The exchange's SNMP agent, and the supervisors to which it reports its alarms.
#pragma once

#include <cstdint>

#include "base/network_address.h"
#include "base/remanent_table.h"
#include "base/text.h"

struct snmp_agent {
    std::int16_t resync_port = 13200;
    bounded_array<base_string<18>, 0, 5> severities;  // their names
    std::uint8_t version = 2;                         // 1, 2 for 2c, or 3
};
inline snmp_agent snmp_appli;

struct snmp_supervisor_record {
    base_string<80> name;  // empty: the entry is free
    t_IP_Address address;
    base_string<32> community;
    std::uint8_t traptype = 0;
    std::int32_t language = 4;
    bool traps_enabled = true;
    base_string<64> v3username, v3userpassword, v3passphrase;
};
inline bounded_array<snmp_supervisor_record, 1, 20> snmp_supervisor;

// Whether every supervisor has the user that version 3 needs.
bool coherenceSupervisorV3();

// Step: reads SNMPAPP, SNMPAPPS and the first line of /etc/snmp/snmp_proto.txt, and fills snmp_appli.
void snmpapp();

// Step: reads SNMPSUP and fills snmp_supervisor in the order of the rows. Needs snmpapp.
void ini_snmpsup();
