// General data of the exchange and its timers: DONGES.dat, DONGES2.dat, TEMPOS.dat.
#include "forge/defaults/domains.h"

const domain_defaults general_data_defaults = {};
