// Data terminals, X.25, V.120 and X.31.
#include "forge/defaults/domains.h"

const domain_defaults data_network_defaults = {};
