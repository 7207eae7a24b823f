// Whether the exchange's IP sets speak SIP, and the name of the node in the network.
#pragma once

#include <string>

// What the IP phones are told when they start: lines of KEY=value.
inline constexpr char lanpbx_file[] = "/KRV3data/mao/lanpbx.cfg";

// True when lanpbx.cfg names this host as its CPU and says "QEV-SIP" behind it.
bool set_qevsip();

inline std::string domain_name;  // at most 63 characters
void set_domain_name();          // from the host's network data

// Asked by the running exchange.
// The first IPv4 address of a host, empty when the host table does not have its name.
std::string GetPbxIpAddress(const std::string &name);
