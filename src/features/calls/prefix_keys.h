// Keys whose number begins with the prefix of a feature, and which call handling treats as keys of it.
#pragma once

#include "terminals/station.h"
#include "translator/tsl_status.h"

// Whether a key's number makes it the key of a feature. `prefix` is what the first `used` of its `length`
// digits designate. With `update` the feature is written into the key's record, and the key ceases to be a
// default key of the station for another feature; with `makeDefault` too it becomes that of its own, if it
// has one.
bool trad_toucpfx(const c_Tsl_Tsl_Status &prefix, poste_tel &station, int key, int used, bool makeDefault,
                  bool update, int length);
