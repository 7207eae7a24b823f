// The DECT radio system.
#include "forge/defaults/domains.h"

const domain_defaults dect_defaults = {};
