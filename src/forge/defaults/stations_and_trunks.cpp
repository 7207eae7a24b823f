// Stations and their keys, trunks, the private network, the equipment.
#include "forge/defaults/domains.h"

const domain_defaults stations_and_trunks_defaults = {};
