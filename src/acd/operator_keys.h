// The keys and soft keys of a set that call distribution takes for itself.
#pragma once

#include "terminals/station.h"

// Whether an entry of a set's repertory is a soft key of call distribution.
bool ReservACDV2Softkey(const poste_tel *station, int entry);

// Gives an agent who is at work the keys that call distribution has on a set like his. What the keys were is
// kept with the agent.
void take_operator_keys(poste_tel *agent);
