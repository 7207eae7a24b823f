// Calls that overflow at night may ring everywhere: the station that takes them has a relay for the general
// ringing.
#pragma once

// Gives the relay to the station of a number, which then takes its calls itself. Nothing is needed for a
// number of another node. False when the number may not take such calls, or no relay is free.
bool cre_nuit_songen(const char *number);

// Asked by the running exchange.
void del_nuit_songen(const char *number);  // takes the relay back
