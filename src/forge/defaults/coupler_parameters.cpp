// Parameters of the couplers.
#include "forge/defaults/domains.h"

const domain_defaults coupler_parameters_defaults = {};
