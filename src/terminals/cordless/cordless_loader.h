// The registrations of the cordless handsets (table CORDLESS).
#pragma once

// Step: reads CORDLESS and fills the cordless part of each handset's station. Needs the stations.
void inicordless();
