// How many group calls there may be at a time.
#pragma once

inline int currMaxDiffusionObjects;  // broadcasts
inline int currMaxYrdUserObjects;    // users of the radio conferences
inline int currMaxYrdServers;

// Step: fills max_nb_conference_circuits and their sum, currMaxConferenceCircuits, with fixed values.
void ini_modular_quotas();

// Step: sets the fixed maxima of group calls, then runs ini_modular_quotas.
void max_init_custom();
