#include "hardware/rows/ip_board_addresses.h"

#include <string>

#include "base/host_table.h"
#include "base/settings.h"
#include "hardware/rows/board_defaults.h"

namespace {

std::string address_or_unset(const std::string &host) {
    const std::string address = address_in_host_table(host);
    return address.empty() ? unset_ipv4_address : address;
}

}  // namespace

int SetCPUEthernetParams(int crystal, int coupler) {
    std::string board = unset_ipv6_address, mask = unset_ipv6_address, gateway = unset_ipv6_address;
    if (!board_uses_ipv6(crystal, coupler)) {
        const std::string name = host_of_this_cpu.value();
        board = address_or_unset(name.empty() ? local_host_name() : name);
        mask = address_or_unset(host_of_subnet_mask.value());
        gateway = address_or_unset(host_of_default_router.value());
    }
    const int code = sql1(
        "UPDATE ETHERPAR SET board_IP_addr = ?, netmask_IP = ?, g_way_IP_addr = ? "
        "WHERE crystal = ? AND coupler = ?;",
        {board, mask, gateway, crystal, coupler});
    if (code != 0 || crystal == crystal_without_encryption) return code;
    return sql1("UPDATE CRYPADDR SET csipad = ? WHERE position = ?;",
                {board, encryption_position(crystal, coupler)});
}
