/*
 * Resolves a host name through the host table and tells, by plain string comparison, whether an
 * address belongs to this CPU or its twin.
 */
#include "datanet/host_addresses.h"

#include "base/host_table.h"
#include "base/network_address.h"
#include "check/system_options.h"

int GetIPAddressFromName(const std::string &name, std::string &address) {
    const bool is_address = isIPaddress(name.c_str(), false, systemOption[option_ipv6]);
    const std::string found = is_address ? name : address_in_host_table(name);
    if (found.empty()) return unknown_host_name;
    address = found;
    return 0;
}

cpu_of_address Cpu_role(const std::string &address) {
    // Tested first so that an empty address cannot match a CPU whose own address is empty.
    if (address.empty()) return other_host;
    if (address == address_of_this_cpu()) return this_cpu;
    return address == address_of_twin_cpu() ? twin_cpu : other_host;
}
