// Whether the exchange's IP sets speak SIP, and the name of the node in the network.
#pragma once

#include <string>

// True when lanpbx.cfg names this host as its CPU and says "QEV-SIP" behind it.
bool set_qevsip();

inline std::string domain_name;  // at most 63 characters
void set_domain_name();          // from the host's network data

// The first IPv4 address of a host, empty when its name does not resolve.
std::string GetPbxIpAddress(const std::string &name);
