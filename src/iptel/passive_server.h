// Passive call servers: nodes that take over when their exchange is out of reach.
#pragma once

inline bool SCSWorking = false;  // this node works as one
