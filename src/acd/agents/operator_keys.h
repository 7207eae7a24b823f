// The keys of a set that call distribution takes for itself while an operator is logged on. What they were is
// kept in his `key_save` and put back at log-off.
//
// The operator's record may be of another family than the set under it: a key that it lacks is passed over.
#pragma once

#include "terminals/station.h"

// False for an empty number key; true for one that he lacks. The hundreds of `key` do not count.
bool ACD_IsKeyAffected(int nulog, int key);

// KKWE sets. One of the third generation in the USA has a layout of its own.
bool USA_KKWE_Full_3G(int nulog);
void ResetOperatorKeySave(int nulog);
void SaveOperatorKeys(int nulog);
void PutSpecialKKWEKeys(int nulog);

// J331 and J332 sets. Some of their keys are taken only when they are empty.
void ACD_LogOnJ331Keys(int nulog);
void ACD_LogOnJ332Keys(int nulog);

// Takes the keys for an operator at start-up, by the set at which he is; nothing for a station that is no
// operator at work.
void take_operator_keys(int nulog);

// Asked by the running exchange.

// The keys of a set without its add-on modules; 0 for a type at which no operator works.
int first_key_JQBis(typterm type);
// The keys that an add-on module of a type gives an operator; the module of 16 keys gives him none.
int operator_keys_of_module(int type);
// Counts the keys of the set on an equipment, with the modules that have answered, and makes that the number
// of keys in use, unless the station's record has fewer.
void CheckNbKeysBis(int neqt);

bool IsFreeKKWEkey(int key, bool full_3g);  // a key of a KKWE set that is left to the user

// These put the keys back, on KKWE, J331 and J332 sets. One that was only taken because it was empty stays
// when the user has programmed it.
void RestoreOperatorKeys(int nulog);
void ACD_LogOffJ331Keys(int nulog);
void ACD_LogOffJ332Keys(int nulog);

// Takes the keys for the operator who has just logged on at an equipment.
void Log_On_Init_Tou_Prog(int neqt);
