// How many group calls there may be at a time.
#pragma once

inline int currMaxDiffusionObjects;  // broadcasts
inline int currMaxYrdUserObjects;    // users of the radio conferences
inline int currMaxYrdServers;
