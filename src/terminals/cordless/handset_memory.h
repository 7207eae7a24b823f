// What a handset gets by its model: the lists that it keeps in the exchange, and the functions of its keys.
#pragma once

// The lists that the handset's model keeps, with its soft keys. False when memory is exhausted.
bool DectAllocHandsetMem(int nulog);

// The functions that a GAP handset's keys have by themselves; nothing for a set whose keys are not its own.
void create_default_GAP_keys(int neqt);

// Asked by the running exchange.

// Gives back what DectAllocHandsetMem gave, before the station gets another handset. Nothing for a station
// that has none.
void DectFreeHandsetMem(int nulog);
// The functions of the keys 11 to 18 of a cordless JQ set. Traps for a set without these keys.
void create_default_JQ_CORDLESS_keys(int neqt);
