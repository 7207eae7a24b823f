// The cordless part of a station: its handset and the registration of it.
#pragma once

#include "base/digits.h"

struct ralpost_cordless {
    BTYRQ_abpqmcdu_TA1D visited_number;  // number of the system that it visits, or its own
};
