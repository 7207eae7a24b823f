// The equipment on which a station is: the position that its row names, or a number that stands for none.
#pragma once

#include "base/incidents.h"
#include "schema/stations.h"
#include "terminals/managed_types.h"
#include "terminals/station.h"

// Leaves in the row the position of the equipment that an IP set has without being anywhere.
void take_fictive_address(poste_table &row, const zdpost_tel &zd);

struct station_equipment {
    int neqt = -1;        // -1: the station has none
    int jq_entry = -1;    // the set's first entry in tab_jq_typ, -1 for one on another board
    bool faulty = false;  // the row was reported and is not loaded further
};
station_equipment find_station_equipment(const poste_table &row, poste_tel *station, connection by);

// An inconsistency of a row of POSTE.
void report_station(const poste_table &row, incident_details details);
