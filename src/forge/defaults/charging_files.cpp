// Charging data and its bookkeeping, kept in files.
#include "forge/defaults/domains.h"

const domain_defaults charging_files_defaults = {};
