// The state of terminals before the first call.
#pragma once

#include "hardware/equipment.h"

// The state in which a terminal waits for its equipment to answer. Those without equipment of their own are
// in service at once. An IP set that waits lets its calls overflow.
void ini_state_hs(terminaison *terminal);  // nothing for null
void ini_term_horserv(int neqt);           // nothing for -1
void ini_pos_horserv(int nulog);           // nothing for -1

// Step: puts the terminals of tabneph and the S0 stations in their state before the first call. Needs every
// terminal loaded.
void inihorserv();
