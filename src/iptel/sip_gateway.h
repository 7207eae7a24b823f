// The exchange's gateway to what is reached over SIP.
#pragma once

#include <cstdint>

struct sip_gateway_system {
    std::int16_t subnetwork;
    std::int16_t trunk_group;
};
inline sip_gateway_system gateway_sip;
