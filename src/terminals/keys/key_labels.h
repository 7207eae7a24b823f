// The names of keys that a set shows beside them.
#pragma once

#include <string>
#include <string_view>

#include "terminals/keys/management_keys.h"
#include "terminals/station.h"
#include "terminals/stations/sub_devices.h"

// Which sets show names, for how many keys, and which keys may have one.
constexpr bool isMnemoQEV(typterm model) {
    return isQEV_B(model) || isQEV_All_C(model) || isQEV_MOBIL(model);
}
constexpr bool okMnemoStation(typterm model) {
    return isJQ_HE(model) || isMnemoQEV(model) || model == gap_handset_behind_ip;
}
int infoMnemoKeyQEV(typterm model, ralpost *record, int jq_entry);
bool okMnemoKey(const poste_tel *station, int key);
bool okMnemoKey(const poste_tel *station, int key, typterm model);  // if its set were of this model
bool isValidMnemoKey(typterm model, typ_key kind);

// Names a key. False without a set, or when it has no place for names. A handset that shows none takes any.
// An empty name removes the one that the key has.
bool updateMemMnemo(const poste_tel *station, int key, const char *name);

// Asked by the running exchange.
int infoMnemoKeyQEV(typterm model, const module_types &modules);  // of a set that is yet to get these modules
bool isValidMnemoKey(const poste_tel *station, int key);          // as the key is programmed now
bool isAOMELKey(const poste_tel *station, int key);               // on an add-on module that shows names
int sizeMnemoKey(const poste_tel *station, int key);              // characters that are shown

// The keys between boss and secretary, which have a second name.
bool isValidMnemo2Key(typ_key kind);
bool isValidMnemo2Key(const poste_tel *station, int key);

// A name as the management writes it between quotes: cut to what a set keeps, its own quotes doubled.
std::string buildMnemo(std::string_view name);
