// ATM resources and X.25 numbers.
#include "forge/defaults/domains.h"

const domain_defaults atm_x25_defaults = {};
