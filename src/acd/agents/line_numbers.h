// The calling state of an operator's call, and for whom he handles it. An agent with several lines has these
// for each key; the keys 0 and -1 stand for those of an operator with one line. A key that he does not have
// is traced with the call stack, changes nothing, and reads as unavailable and without number.
#pragma once

#include "acd/agent_data.h"

constexpr bool is_single_line(int key) { return key == 0 || key == -1; }

bool ACD_AgHasMultilineKey(const zdpost_tel *zd);
bool ACD_AgHasMultilineKey(const zdpost_tel *zd, int key);

typ_AgCallingState ACD_GetCallingState(int nulog, int key);

// Prints the call stack.
void ACD_ErrorInDatasForMEA();

// Asked by the running exchange.

// Sets the number of keys in use, if his table has that many.
void ACD_Resize_Multikeys(zdpost_tel *zd, int count);

int ACD_GetAgPilLogNum(int nulog, int key);
int ACD_GetAgCCDnLogNum(int nulog, int key);
typed_ACDLogNum ACD_GetAgTypedLogNum(int nulog, int key);  // only for a key of several

void ACD_SetCallingState(int nulog, typ_AgCallingState state, int key);
void ACD_InitCallingState(int nulog, int key);  // only for a key of several: free, and for nobody
void ACD_SetAgPilLogNum(int nulog, int pilot, int key);
void ACD_SetAgCCDnLogNum(int nulog, int entry, int key);
void ACD_InitAgTypedLogNum(int nulog, int key);  // for nobody
void ACD_SetAgTypedLogNum(int nulog, typed_ACDLogNum number, int key);

// Of an operator with one line, clears the number of the other type.
void ACD_InitOtherAgACDLogNum(int nulog, typed_ACDLogNum number);
