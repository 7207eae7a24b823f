// The names of keys that a set shows beside them.
#pragma once

#include "terminals/keys/management_keys.h"
#include "terminals/station.h"

// Which sets show names, for how many keys, and which keys may have one.
constexpr bool isMnemoQEV(typterm model) {
    return isQEV_B(model) || isQEV_All_C(model) || isQEV_MOBIL(model);
}
constexpr bool okMnemoStation(typterm model) {
    return isJQ_HE(model) || isMnemoQEV(model) || model == gap_handset_behind_ip;
}
int infoMnemoKeyQEV(typterm model, ralpost *record, int jq_entry);
bool okMnemoKey(const poste_tel *station, int key);
bool isValidMnemoKey(typterm model, typ_key kind);
bool isAOMELKey(const poste_tel *station, int key);   // on an add-on module that shows names
int sizeMnemoKey(const poste_tel *station, int key);  // characters that are shown

// Names a key. False when the set has no place for names. A handset that shows none takes any.
// An empty name removes the one that the key has.
bool updateMemMnemo(const poste_tel *station, int key, const char *name);
