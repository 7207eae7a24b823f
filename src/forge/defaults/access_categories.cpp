// What a caller may do: access categories and classes of service.
#include "forge/defaults/domains.h"

const domain_defaults access_categories_defaults = {};
