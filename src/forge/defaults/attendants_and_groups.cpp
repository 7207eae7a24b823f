// Attendants, entities, groups, the automated attendant.
#include "forge/defaults/domains.h"

const domain_defaults attendants_and_groups_defaults = {};
