// The sizes of a small exchange, for tests of what a number may designate.
#pragma once

#include "check/maxima.h"
#include "features/group_call_sizes.h"

inline void size_small_exchange() {
    currMaxUser = 999;
    currMaxAbbrev = 100;
    currMaxTermData = 50;
    currMaxNetwork = 16;
    currMaxEntity = 20;
    currMaxNbCrist = 19;
    currMaxYrdServers = 30;
}
