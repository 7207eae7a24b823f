// Two tables that only the running exchange reads. A row whose number lies outside its table is reported
// and left out.
#pragma once

#include <array>
#include <cstdint>

#include "base/digits.h"
#include "base/remanent_table.h"

// The voice guides that greet callers, each with three routes.
struct guide_route {
    std::int16_t nuguid = 0, tetaguid = 0;
    BTYRQ_abpqmcdu_TA1D noannu;
};
inline bounded_array<bounded_array<guide_route, 0, 2>, 0, 254> rguidar;

// Step: reads GUIDAR and fills rguidar.
void iniguidar();

// A request to observe a route; as it is while nobody has made it. The running exchange alone gives the
// values behind the state a meaning.
struct route_observation_request {
    std::uint8_t state = 0;
    std::array<std::uint8_t, 5> bytes{255};
    std::array<std::int16_t, 2> words{-1, 0};
    std::array<std::int32_t, 2> references{-1, -1};
};
inline bounded_array<route_observation_request, 0, 255> RtReq;

// Step: resets RtReq. Reads no table.
void iniobsrt();
