// What call distribution knows of a station that takes part in it.
#pragma once

#include <bitset>

struct typ_spe_ag {
    std::bitset<150> att_pg_bitmap;  // processing groups to which it is attached
};
