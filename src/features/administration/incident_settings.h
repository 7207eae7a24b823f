// Where the exchange sends its incidents. The process that handles them reads the tables itself, so that
// these steps only check them.
#pragma once

// Step: reads TABINCFG, which must have one row with severities that SNMP knows. Fills nothing.
void init_inccfg();

// Step: reads FILTER, to see that it can be read. Fills nothing.
void init_incfilter();

// Asked by the running exchange.

// Sends a key word to the processes that route incidents.
void send_cle_map2(int value);
