// Categories of trunks and their signalling.
#include "forge/defaults/domains.h"

const domain_defaults trunk_categories_defaults = {};
