// The numbering plan and the directory.
#include "forge/defaults/domains.h"

const domain_defaults numbering_plan_defaults = {};
