// Tests of the numbers and guides that management gives to call distribution.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "base/digits.h"

// Asked by the running exchange.

// May stand in a waiting-time descriptor: nothing, an automated attendant, or a group of voice servers at
// which calls wait.
bool ACD_CheckWtdAdd(const char *number);

constexpr bool isAbrevDigit(char character) { return character >= '0' && character <= '9'; }
// The zone of abbreviated numbers exists, and the entry lies in the directory area.
bool AbvNumDef(int zone, int entry);

// A synchronised guide is heard from its beginning. It is named by its number, or by the state of a dynamic
// guide, which has the values of `guide_type`.
enum class t_dynvg_st : std::uint8_t {};
bool guide_synchro(int guide);
bool guide_synchro(t_dynvg_st status);
inline bool guide_synchro_actif(int guide, int diffusions) { return guide_synchro(guide) && diffusions != 0; }
inline bool guide_synchro_actif(t_dynvg_st status, int diffusions) {
    return guide_synchro(status) && diffusions != 0;
}
inline bool IsGuideOK(int guide, bool must_be_synchronised) {
    return !must_be_synchronised || guide_synchro(guide);
}
// The guide that tells a caller his position; and the group is a waiting queue, which alone may play it.
bool ACD_GuideDynWQ(int guide);
bool ACD_GuideDynWQAutorise(int guide, int rg);

// Appends a number as the statistics take it: the count of its digits, then two digits a byte, the first in
// the high half.
void compressNum(std::string_view number, std::string *out);
