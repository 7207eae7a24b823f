// The platform tells in text files under /KRV3data/incid which incidents leave the exchange, and how. A line
// names an incident; all other lines are remarks.
//
// dxo.txt: reported to the remote maintenance centre, in up to four sections, each with its own action:
//
//   #f                      opens a section
//   1234
//   2000-2010               several incidents
//   #e                      closes it
//
// incidents.txt: switch the alarm relay:
//
//   1234,SetAlarmRelay
//   1235,ResetAlarmRelay
//
// snmp.txt, cmise.txt: sent to the SNMP manager and to the network manager:
//
//   1234                    at the very beginning of the line
#pragma once

#include <map>

struct incident_treatment {
    int dxo_action, alarm_action;
    bool snmp = false, network = false;
};

// The treatments, by incident. What dxo.txt says of an incident holds over incidents.txt, and the managers'
// files hold over both. A file that can't be opened is reported and left out.
std::map<int, incident_treatment> read_incident_files();
