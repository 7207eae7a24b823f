// Numbers outside that stand in for the associated set of a station.
#pragma once

#include "base/digits.h"
#include "base/remanent_table.h"

// Entries 1 to 50; every byte of a free one is 0xFF.
inline remanent_table<BTYRQ_numpack_TA1D> ptass_ext;

// Step: reads ASSEXT and fills ptass_ext.
void inidatass();
