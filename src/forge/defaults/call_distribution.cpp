// Agents, pilots, rules, skills.
#include "forge/defaults/domains.h"

const domain_defaults call_distribution_defaults = {};
