// What a number of this node is for the other nodes of the network.
#pragma once

#include "translator/tsl_status.h"

// Asked by the running exchange.

// Most are numbers of this node for them; prefixes and the like are the same everywhere. What other nodes do
// not see leaves the type, subtype and info of `target` as they are. An answer may be its own target.
void CVT_Into_Remote(c_Tsl_Tsl_Status source, c_Tsl_Tsl_Status *target);
