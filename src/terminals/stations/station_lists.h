// Small tables that hang on stations: the numbers that a set calls without dialling, and the personal
// identification numbers.
#pragma once

// Step: reads INTERPH and fills the interphone numbers of each station. Needs the stations.
void iniinterph();

// Step: allocates pin_tbl and, unless PIN_length is 0, fills it from PIN. Needs the general data.
void ini_pin();
