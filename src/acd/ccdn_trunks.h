// The trunks that bring calls of networked distribution. Every function takes any equipment number.
#pragma once

#include <string_view>

#include "acd/callers.h"

ccdn_caller *ACD_SetCCDnCaller(int neqt);  // the record of a trunk; null for anything else

// Asked by the running exchange.
bool ACD_IsCallerCCDn(int neqt);      // a trunk that carries such a call
bool ACD_IsValidCCDnTrunk(int neqt);  // and whose record names an entry that exists

// And its call waits in the queue of that entry. What does not fit is written to the call-list file.
bool ACD_IsValidCCDnTrunkAndIsInCCDnList(int neqt);
void ACD_CCDnSuppressCallInCCDnList(int neqt);  // it no longer does

// Appends a line with the date, and the text, to /tmp/File_CallInCCDnList.dat while system option 228 is 1.
// Nothing is written through a link, or when the file cannot be opened.
void append_to_call_list_file(std::string_view text);
