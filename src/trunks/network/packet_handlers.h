// The directory numbers of the X.25 packet handlers: one for a network as a whole, and one for each of its
// nodes.
#pragma once

#include "base/digits.h"
#include "base/incident_codes.h"
#include "base/remanent_table.h"
#include "check/dimensions.h"

constexpr int whole_network = -1;  // as a node

struct packet_handler_numbers {
    using by_node = bounded_array<BTYRQ_abpqmcdu_TA1D, 0, last_node>;
    BTYRQ_abpqmcdu_TA1D of_network;
    by_node *of_nodes;  // null until one has a number
};
inline remanent_table<packet_handler_numbers> my_Net_PH;

// Answers no_incident or incident_no_memory. Traps at what is no network or node.
incident_code create_PH_mcdu(int network, int node, const char *number);
void reset_tab_nod();  // forgets them all

// Asked by the running exchange.

bool recup_PH_mcdu(int network, int node, BTYRQ_abpqmcdu_TA1D &number);  // false, traced, when there is none
