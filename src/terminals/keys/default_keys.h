// The keys that a set has before anybody programs one.
#pragma once

#include "terminals/station.h"

// Makes the keys and soft keys of a station's set, with the functions that its family has by itself. False
// when memory is exhausted, or when sets of its type have no keys.
bool Init_ralkey(poste_tel *station, int jq_entry, bool with_pc);

// Runs Init_ralkey for every digital station and attendant's console. Those for which it fails are reported.
void ini_all_ralkey();
