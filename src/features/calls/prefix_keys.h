// Keys whose number begins with the prefix of a feature, and which call handling treats as keys of it.
#pragma once

#include "terminals/station.h"
#include "translator/tsl_status.h"

// `prefix` is what the key's first `used` digits designate. Writes the feature into the key's record and
// answers true when it is one that has such keys.
bool trad_toucpfx(const c_Tsl_Tsl_Status &prefix, const poste_tel *station, int key, int used);
