// What the files of the data networks share.
#pragma once

#include "support/exchange/site.h"

// They have the logical numbers behind those of the consoles.
int terminal_adapters(const site &s);

// Parts of add_data_network.
void add_x25(site &s);
void add_atm(site &s);
