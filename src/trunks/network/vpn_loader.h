// The loaders of the records of vpn.h. Their steps run them when the exchange has X.25.
#pragma once

#include <array>
#include <cstdint>
#include <string_view>

// Reads VPNCANAL into RemaCanalVirtuel.
void inivpncanal();

// Reads VPNLINK into as_OVpnTab, and HYBRIDBUS into as_HybridSigDesc. Needs the links and the gunners.
void inivpnlink();

// The 20 bytes that 40 hexadecimal digits stand for; 0 for what is missing or is none.
std::array<std::uint8_t, 20> conv_hexaascii_ascii(std::string_view text);
