// What a running exchange remembers of the media of each call over a SIP trunk. The check only makes room.
#pragma once

#include <array>
#include <cstdint>

#include "base/remanent_table.h"
#include "base/text.h"

constexpr std::uint16_t sip_port = 5060;

struct sdp_media {
    base_string<15> address;
    std::uint16_t port = sip_port;
    std::array<std::uint8_t, 11> options{};
};

struct sdp_context {
    std::int32_t reference = -1;
    base_string<15> address;
    std::uint16_t port = sip_port;
    std::array<std::uint8_t, 5> choices{255, 255, 255, 255, 255};  // 255: none
    std::array<sdp_media, 2> media;
};
inline remanent_table<sdp_context> *tab_sdp;  // null in an exchange without SIP trunks
inline std::int16_t currMaxSipTrunk, index_hardless;

// Step: counts the fictive SIP accesses in ADRFICT and makes tab_sdp for their channels, 32,767 at most.
void ini_tab_sdp();
