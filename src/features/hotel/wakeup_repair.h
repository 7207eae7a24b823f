// The chains of a list of wake-ups, made again when its files have damaged them: each element has its state
// and its time, which say where it belongs.
#pragma once

#include <ctime>

struct toutreveil_multi;

// Chains are damaged when they come back or meet, lead to an earlier time or to an element in the state of
// another chain, have a wake-up among those of tomorrow that was still to come today, or leave out one that
// is under way. What still hangs together stays; the rest is put in again by its time. False for sound
// chains, which stay as they are. The values of the elements are sound, and were written to their file at
// that time.
bool repair_chains(toutreveil_multi &list, std::time_t written);
