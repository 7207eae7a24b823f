// The keys of a set that call distribution takes for itself while an operator is logged on. What they were is
// kept in his `key_save` and put back at log-off.
//
// The operator's record may be of another family than the set under it: a key that it lacks is passed over.
#pragma once

#include "terminals/station.h"

// False for an empty number key; true for one that he lacks. The hundreds of `key` do not count.
bool ACD_IsKeyAffected(int nulog, int key);

// The keys of a set without its add-on modules; 0 for a type at which no operator works.
int first_key_JQBis(typterm type);
// The keys that an add-on module of a type gives an operator; the module of 16 keys gives him none.
int operator_keys_of_module(int type);
// Counts the keys of the set on an equipment, with the modules that have answered, and makes that the number
// of keys in use, unless the station's record has fewer.
void CheckNbKeysBis(int neqt);

// KKWE sets. One of the third generation in the USA has a layout of its own.
bool USA_KKWE_Full_3G(int nulog);
bool IsFreeKKWEkey(int key, bool full_3g);  // left to the user
void ResetOperatorKeySave(int nulog);
void SaveOperatorKeys(int nulog);
void PutSpecialKKWEKeys(int nulog);
void RestoreOperatorKeys(int nulog);

// J331 and J332 sets. Some of their keys are taken only when they are empty; such a key stays at log-off when
// the user has programmed it meanwhile.
void ACD_LogOnJ331Keys(int nulog);
void ACD_LogOnJ332Keys(int nulog);
void ACD_LogOffJ331Keys(int nulog);
void ACD_LogOffJ332Keys(int nulog);

// Takes the keys for the operator who has just logged on at an equipment.
void Log_On_Init_Tou_Prog(int neqt);
// The same at start-up, by the set at which he is; nothing for a station that is no operator at work.
void take_operator_keys(int nulog);
