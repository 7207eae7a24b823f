// What the files of the data networks share.
#pragma once

#include "support/exchange/site.h"

// Terminal adapters have the logical numbers behind those of the consoles.
station_range adapters_of(const site &s);

// Parts of add_data_network.
void add_x25(site &s);
void add_atm(site &s);
