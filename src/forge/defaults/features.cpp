// CTI, profiles, templates, conferences and other features.
#include "forge/defaults/domains.h"

const domain_defaults features_defaults = {};
