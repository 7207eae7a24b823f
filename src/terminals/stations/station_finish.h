// What the loading of stations does beside the rows: extension records, the stations that the exchange has of
// itself, and what can only be linked once all stations are there.
#pragma once

#include "schema/stations.h"
#include "terminals/station.h"

// Gives a station its extension record. Without memory it has none, or one that lacks parts; this is
// reported.
void initral(int nulog, bool filtselect, bool debmulti_nrep, bool debmulti_occ, bool type_upgrade);

// Creates the minitel behind a small-display set. Its equipment number; -1, and reported, when it cannot.
int init_he_minitel_data(const poste_table &set, int neqt_set, int nulog);

// The analog port of the digital set whose devices begin at an entry of tab_jq_typ, -1 none.
int getZJQNeqph(int jq_entry);

// The end of the step.
void finish_stations();
