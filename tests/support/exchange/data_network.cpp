// Data terminals, X.25 and ATM.
#include "support/exchange/site.h"

void add_data_network(site &) {}
