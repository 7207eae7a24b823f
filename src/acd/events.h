// The events that call distribution sends, and the equipment numbers of its own processes.
#pragma once

#include "check/maxima.h"

enum acd_event {
    key_icon_event = 63,             // to a set, with the key
    display_event = 67,              // to a set
    supervised_agent_event = 311,    // to a supervisor: a state of his agent has changed
    reception_alarm_event = 1796,    // to the supervisor of a reception group
    wake_up_event = 4261,            // to an agent; to a resource group with the call to overflow, -1 for all
    dialog_request_event = 4264,     // to the distributor, with what to send and a context
    free_agents_event = 4266,        // to a virtual resource group, with a free_agents_change
    group_supervision_event = 4278,  // with the processing group, 150 for all
    select_call_event = 12321,       // to an agent with several lines
};
enum free_agents_change { steady_agents_changed = 0, first_agent_changed = 1 };

inline int acd_process_neqt(int offset) { return currMaxEqt + 10 * currMaxNbCrist + offset; }
inline int spare_rg_neqt() { return acd_process_neqt(493); }  // a resource group that can be a caller
inline int group_supervision_neqt() { return acd_process_neqt(494); }
inline int distributor_neqt() { return acd_process_neqt(497); }  // holds the dialogs with other nodes
