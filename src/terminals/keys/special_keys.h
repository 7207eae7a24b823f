// The special keys that a set has by default: which key carries which of the set's own functions.
//
// Each function has an icon on the set, and two tables say on which key. They are empty as the exchange is
// delivered, so that only the few fixed keys of some families are placed. A key that a station's set does not
// have traps.
#pragma once

#include "terminals/ralpost.h"
#include "terminals/station.h"

// By icon, then by the column of a kind of set: the key, 0 none.
inline bounded_array<bounded_array<std::uint8_t, 0, 25>, 0, 26> tab_icon;    // columns of icon_typ
inline bounded_array<bounded_array<std::uint8_t, 0, 4>, 0, 28> tab_icon_op;  // of icon_op_typ: consoles

// The `genrtou` of a special key that logic singles out.
constexpr std::uint8_t transfer_function = 24;

// The function behind an icon of a set, and of a console; 0 for an icon without one.
int cod_key(int icon);
int cod_key_op(int icon);

int icon_op_typ(typterm type, typterm model, bool new_set);

// What the default keys of a set depend on.
struct set_kind {
    typterm type, model;
    bool multi_line;
    bool new_set;  // third_generation_bit
};

// Makes a key what an icon is on such a set: a special key, a prefix to dial, or an empty number key.
void defaultValueForSPK(int icon, std::uint8_t &type, typ_keyinfo &info, const set_kind &set);

// Each places the default keys of its families in `record`, and leaves the other keys.
void iniKeyspkStation(ralpost *record, const set_kind &set);
void iniKeyspkStation_Y390(ralpost *record, typterm type);
void init_he_icon_keys(ralpost *record);
void iniKeyspkCordless(ralpost *record, typterm type);
void set_cordless_jq_keys(ralpost *record);                // the part of these from key 11 on
void iniKeyspkOpe(ralpost *record, const zdpost_tel &zd);  // passes over keys that the console lacks

// Whichever of them serves a station that is no console.
void set_default_special_keys(ralpost *record, const zdpost_tel &zd);

// The keys that hold, forward and transfer a call in the United States; 0 for a model without one, and in any
// other country.
int key_common_hold_usa(typterm model);
int key_transf_usa(typterm model);

// Asked by the running exchange.

// Places the default keys of a station in a record that need not be its own, to see what they would be.
void calcul_def_key(ralpost *record, int nulog);

// Whether two keys are the same unlocked number key or the same special key; false for any other type.
bool cmpSPKStation(int type_1, int type_2, const typ_keyinfo &info_1, const typ_keyinfo &info_2);
// Whether a key has an icon and is still what that makes it.
bool isSPKStation(const zdpost_tel *zd, int key, const ralpost *record);
int key_forward_usa(typterm model);
