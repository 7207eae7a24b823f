// Makes and frees what call distribution keeps of the call that a trunk brings; acd/callers.h has the
// records.
#pragma once

#include "trunks/trunk.h"

// These take the equipment number of a trunk. A lack of memory is reported; a record that is there stays.
void create_caller_acdv2(int neqt);
void create_caller_ccdn(int neqt);

// Adds the boxes that one more call may need to the free lists of skill-based routing. A list that does not
// exist is passed over. A lack of memory is reported.
constexpr int agent_boxes_per_trunk = 20;
void create_ACR_PoolBox();

// Asked by the running exchange.

void free_caller_acdv2(int neqt);
bool free_caller_ccdn(zdjonct &trunk);  // false when it had none
bool free_caller_ccdn2(int neqt);
void free_ACR_PoolBox();  // takes out the boxes of one call
