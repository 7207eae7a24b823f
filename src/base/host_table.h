// Names and IPv4 addresses of hosts, from /etc/hosts below KRV3_ROOT. No resolver is ever asked: it might
// wait for a network that is not there. Each call reads the file; of several lines the first counts.
#pragma once

#include <string>

// The dotted address of a name or alias, in either case; empty when the table has none. A dotted address
// stands for itself.
std::string address_in_host_table(const std::string &name);

// The first name that the table gives a dotted address; empty when it has none.
std::string name_in_host_table(const std::string &address);

// The name that the kernel gives this host.
std::string local_host_name();

// The address of this CPU: that of the setting host_of_this_cpu, else that of local_host_name(), else empty.
std::string address_of_this_cpu();

// The address of the setting host_of_twin_cpu; empty when the table has none.
std::string address_of_twin_cpu();
