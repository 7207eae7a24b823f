// System options and the texts among them.
#include "forge/defaults/domains.h"

const domain_defaults system_options_defaults = {};
