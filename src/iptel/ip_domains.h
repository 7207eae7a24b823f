// IP domains: what the equipment of one area of the network has in common.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

struct t_ip_domain {
    std::uint8_t country;  // 0: that of the system
};
inline bounded_array<t_ip_domain, 0, 1000> dom_ip_tab;
