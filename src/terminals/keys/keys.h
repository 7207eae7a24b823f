// The keys of a set: how many it has, and how one is written.
//
// A key that the set does not have traps.
#pragma once

#include <algorithm>

#include "terminals/ralpost.h"
#include "terminals/station.h"

// Whether a station has keys: a digital set or an attendant's console. Null has none.
inline bool DigitalStation(const poste_tel *station) {
    return station != nullptr &&
           (station->typterm == digital_station || station->typterm == attendant_position);
}

// Keys of the add-on modules behind a set. `jq_entry` is the set's entry in tab_jq_typ, -1 for a set without.
int countMemoryNbKeyAOM(ralpost *record, int jq_entry);
bool presenceELAOM(ralpost *record, int jq_entry);  // one of them shows labels

inline int last_key(const ralpost &record) {  // 0: the set has none
    return record.keys_in_use != 0 ? record.keys_in_use : std::max(record.typtou.highest(), 0);
}

// Gives a set the keys 1 to `count`, all of them empty number keys. False when memory is exhausted.
bool alloc_keys(ralpost *record, int count);

// A key that dials. `locked` is the administrator's lock.
void set_key_number(ralpost *record, int key, const char *number, bool locked, int type = number_key);
void set_key_number(ralpost *record, int key, const BTYRQ_abpqmcdu_TA1D &number, bool locked);

void set_special_key(ralpost *record, int key, int function, bool locked = false);

// Makes a number key the key of a feature, when its number begins with the prefix of one that has such keys.
bool fill_key_pfx(poste_tel *station, int key);

// Asked by the running exchange.
bool is_key_pfx(poste_tel *station, int key, const char *number);  // whether a number would make it one
