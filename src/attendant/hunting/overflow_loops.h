// Whether the numbers to which a hunt group passes calls on lead back to where the calls have been.
#pragma once

#include "base/digits.h"

// Which of a group's numbers is meant. All but the first are those of a reception group.
enum overflow_kind {
    group_overflow = 0,
    reception_rerouting = 1,
    reception_dissuasion = 2,
    reception_exception = 4
};

// Tests a number that the group uses. One that leads into a loop is reported, and no longer used.
void testboucl(int group, overflow_kind kind, const BTYRQ_abpqmcdu_TA1D &number);

// Asked by the running exchange.

// Only asks whether it does. A group's own overflow is tested even while it is not used; another unused
// number is no loop.
bool no_loop(int group, overflow_kind kind, const BTYRQ_abpqmcdu_TA1D &number);
