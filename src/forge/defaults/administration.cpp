// Who may administer the exchange, and what becomes of an incident.
#include "forge/defaults/domains.h"

const domain_defaults administration_defaults = {};
