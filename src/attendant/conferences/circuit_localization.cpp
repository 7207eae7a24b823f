/*
 * Finds the best other node in one pass over the table of counts, keeping the highest count met so
 * far.
 */
#include "attendant/conferences/circuit_localization.h"

#include "check/general_data.h"
#include "check/node_states.h"
#include "check/option_names.h"

int CircuitLocalization::get_node() const {
    if (remote_add_on_conference_circuit() == 0) return -1;
    int best = -1, most = 0;
    for (int node = 0; circuits_.contains(node); ++node) {
        // As `most` starts at 0, the last test drops nodes without circuits as well as later
        // equals.
        if (node == site_noeud || state_node[node] != node_in_service || circuits_[node] <= most) continue;
        best = node;
        most = circuits_[node];
    }
    return best;
}
