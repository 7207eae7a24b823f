// Update dates, schedules of the routing, SNMP, IP domains.
#include "forge/defaults/domains.h"

const domain_defaults dates_and_domains_defaults = {};
