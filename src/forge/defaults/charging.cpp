// Cost centres, tickets, duration accounting.
#include "forge/defaults/domains.h"

const domain_defaults charging_defaults = {};
