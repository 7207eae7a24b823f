// The loading of reception groups: their records first, their members once the hunt groups are there.
#pragma once

#include "attendant/hunt_groups.h"

void ini_empty_gacc(tm_accueil *record);

// Step: reads GACC, up to its first bad row, and AFSUPACC; allocates and fills ptacc. Needs the stations.
void initgacc();

// Reads STN_GACC, up to its first bad row: gives each reception group its members, and them their group.
void ini_stn_gacc();

// Counts the members of a reception group that can take calls, chooses where hunting starts, and raises the
// alarm when there is none. A member without equipment leaves the group.
void estumort(int group);

// Writes what the supervisor sees: for each position the rank of its station (Base, overflow D, or Neither),
// behind its state (active '.', withdrawn R, without equipment H).
void initabsupac(int group);
