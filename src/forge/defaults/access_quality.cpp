// Accesses of the couplers and the quality of voice over IP.
#include "forge/defaults/domains.h"

const domain_defaults access_quality_defaults = {};
