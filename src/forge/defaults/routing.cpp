// Automatic route selection and numbers between networks.
#include "forge/defaults/domains.h"

const domain_defaults routing_defaults = {};
