// The addresses of this call server and of its twin, and addresses as the database writes them.
#pragma once

#include <string>

#include "base/network_address.h"

// Dotted, or empty when the host table has none. Both are looked up once in a run.
std::string getCSAddress();
std::string getCSRDAddress();

// False for an empty text.
bool isCSAddress(const std::string &address);
bool isCSRDAddress(const std::string &address);

// These give an address that is not set for a text that is none.
t_IP_Address ipv4_address(const char *text);
t_IP_Address address_in_system_family(const char *text);  // IPv6 when option_ipv6 says so
t_IP_Address address_as_written(const char *text);        // IPv6 when the text has that form

// The first four bytes of an address, dotted; empty when it is not set.
std::string dotted(const t_IP_Address &address);

// True for an empty text and for "0.0.0.0", which is emptied.
bool isNullAddress(std::string &text);

// Asked by the running exchange.
// The dotted IPv4 address of a name in the host table; empty when it has none.
std::string getHostAddress(const std::string &name);

// Rewrites a text as the plain dotted form of its IPv4 address; empties one that is none.
void formatAddress(std::string &text);
