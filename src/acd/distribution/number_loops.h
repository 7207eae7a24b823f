// Whether calls that are passed on could come back to where they were.
#pragma once

#include "base/digits.h"

// Asked by the running exchange.

// True when `number` is `target` or leads to it: through the forwarding of stations and the keys by which a
// boss sends calls to a secretary, abbreviated numbers, the overflow of hunt groups, groups of agents and
// networked distribution, and the three diversions of pilots. A circle that leaves `target` out is no loop.
bool acdv2loop(const BTYRQ_abpqmcdu_TA1D &target, const BTYRQ_abpqmcdu_TA1D &number);
