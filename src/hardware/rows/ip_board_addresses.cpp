#include "hardware/rows/ip_board_addresses.h"

#include <unistd.h>

#include <climits>
#include <fstream>
#include <sstream>
#include <string>

#include "base/host_path.h"
#include "base/network_address.h"
#include "base/settings.h"
#include "hardware/rows/board_defaults.h"

namespace {

// The file itself is read: a resolver might ask a network that is not there.
std::string address_in_host_table(const std::string &name) {
    std::ifstream file(host_path("/etc/hosts"));
    for (std::string line; std::getline(file, line);) {
        std::istringstream words(line.substr(0, line.find('#')));
        std::string address, host;
        words >> address;
        if (!isIPv4address(address.c_str(), false)) continue;
        while (words >> host)
            if (host == name) return address;
    }
    return unset_ipv4_address;
}

std::string own_name() {
    char name[HOST_NAME_MAX + 1] = {};
    gethostname(name, HOST_NAME_MAX);
    return name;
}

}  // namespace

int SetCPUEthernetParams(int crystal, int coupler) {
    std::string board = unset_ipv6_address, mask = unset_ipv6_address, gateway = unset_ipv6_address;
    if (!board_uses_ipv6(crystal, coupler)) {
        const std::string name = host_of_ip_boards.value();
        board = address_in_host_table(name.empty() ? own_name() : name);
        mask = address_in_host_table(host_of_subnet_mask.value());
        gateway = address_in_host_table(host_of_default_router.value());
    }
    const int code = sql1(
        "UPDATE ETHERPAR SET board_IP_addr = ?, netmask_IP = ?, g_way_IP_addr = ? "
        "WHERE crystal = ? AND coupler = ?;",
        {board, mask, gateway, crystal, coupler});
    if (code != 0 || crystal == crystal_without_encryption) return code;
    return sql1("UPDATE CRYPADDR SET csipad = ? WHERE position = ?;",
                {board, encryption_position(crystal, coupler)});
}
