// What a station takes over from its row as it stands.
#pragma once

#include "schema/stations.h"
#include "terminals/station.h"

void take_station_columns(zdpost_tel &zd, const poste_table &row);
