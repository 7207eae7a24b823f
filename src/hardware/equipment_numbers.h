// Equipment numbers, and the other things that are given out one by one. What was taken stays taken, also
// when the rest of a board cannot be had.
//
// Ordinary terminals have the numbers up to currMaxEqt - 2. The functional coupler, the CPU boards and the
// phantoms of the boards have fixed places above.
#pragma once

#include "check/maxima.h"
#include "hardware/equipment.h"

inline int last_terminal_neqt() { return currMaxEqt - 2; }
inline int functional_coupler_neqt() { return currMaxEqt - 1; }
inline int first_phantom_neqt() { return currMaxEqt + 2; }
inline int last_phantom_neqt() { return currMaxNbCrist * 10 + currMaxEqt + 368; }
inline int uq2_phantom_neqt() { return currMaxNbCrist * 10 + currMaxEqt + 434; }

// The first free equipment number from start to last, which is then reserved; -1 when there is none. From 0
// on means from the lowest number of the system on.
int find_neqt_free(int start, int last);
inline int find_terminal_neqt() { return find_neqt_free(0, last_terminal_neqt()); }

// Numbers are freed in this way only: the search for the lowest one relies on it.
void release_neqt(int neqt);

// The number of a coupler's phantom, -1 when there is none. That of a CPU board follows from its position
// (the first in couplers 0 to 6, the second behind) and is not reserved.
int cpu_phantom_neqt(int kind, int coupler);

// Puts a terminal on a number that has been reserved for it.
void enter_terminal(int neqt, terminaison &terminal);

// A link of digital sets, -1 when all are taken.
int find_tabjq_bloc();
constexpr int find_tabjq_typ(int link) { return link * devices_per_link; }  // where its devices begin

// A digital access, of no kind yet; -1 when all are taken.
int find_itspyd_free();
