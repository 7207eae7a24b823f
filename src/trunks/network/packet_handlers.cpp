#include "trunks/network/packet_handlers.h"

#include <algorithm>

#include "base/trace.h"

incident_code create_PH_mcdu(int network, int node, const char *number) {
    packet_handler_numbers &numbers = my_Net_PH[network];
    if (node != whole_network && numbers.of_nodes == nullptr) {
        numbers.of_nodes = newtel<packet_handler_numbers::by_node>();
        if (numbers.of_nodes == nullptr) return incident_no_memory;
    }
    (node == whole_network ? numbers.of_network : (*numbers.of_nodes)[node]) = conv_char_en_mcdu(number);
    return no_incident;
}

bool recup_PH_mcdu(int network, int node, BTYRQ_abpqmcdu_TA1D &number) {
    if (!my_Net_PH.contains(network) ||
        (node != whole_network && !packet_handler_numbers::by_node::contains(node))) {
        Trace("$-- recup_PH_mcdu num reseau %d ou noeud %d errone", network, node);
        return false;
    }
    const packet_handler_numbers &numbers = my_Net_PH[network];
    if (node != whole_network && numbers.of_nodes == nullptr) {
        Trace("$-- recup_PH_mcdu reseau %d  sans noeud", network);
        return false;
    }
    const BTYRQ_abpqmcdu_TA1D &found = node == whole_network ? numbers.of_network : (*numbers.of_nodes)[node];
    if (!found.empty())
        number = found;
    else if (node == whole_network)
        Trace("$-- recup_PH_mcdu reseau %d  inexistant", network);
    else
        Trace("$-- recup_PH_mcdu num noeud %d  vide", node);
    return !found.empty();
}

void reset_tab_nod() { std::ranges::fill(my_Net_PH, packet_handler_numbers{}); }
