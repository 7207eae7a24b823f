/*
 * Looks up this host, the subnet mask and the default router in the host table and writes them to
 * the board's ETHERPAR row, then the board's address to CRYPADDR. A board that uses IPv6 skips the
 * lookup and gets unset addresses. Both rows must exist already, as they are only updated.
 */
#include "hardware/rows/ip_board_addresses.h"

#include <string>

#include "base/host_table.h"
#include "base/settings.h"
#include "base/trace.h"
#include "hardware/rows/board_defaults.h"
#include "hardware/rows/board_rows.h"

namespace {

std::string address_or_unset(const char *field, const std::string &host) {
    const std::string address = address_in_host_table(host);
    if (address.empty()) return unset_ipv4_address;
    Trace("Setting %s to %s", field, address.c_str());
    return address;
}

}  // namespace

int SetCPUEthernetParams(int crystal, int coupler) {
    std::string board = unset_ipv6_address, mask = unset_ipv6_address, gateway = unset_ipv6_address;
    if (!board_uses_ipv6(crystal, coupler)) {
        const std::string name = host_of_this_cpu.value();
        // The configured name goes first; the machine's own name is used only when that is empty.
        board = address_or_unset("b_board_IP_addr", name.empty() ? local_host_name() : name);
        mask = address_or_unset("b_netmask_IP", host_of_subnet_mask.value());
        gateway = address_or_unset("b_g_way_IP_addr", host_of_default_router.value());
    }
    const int code =
        done_or_refused(sql1("UPDATE ETHERPAR SET board_IP_addr = ?, netmask_IP = ?, g_way_IP_addr = ? "
                             "WHERE crystal = ? AND coupler = ?;",
                             {board, mask, gateway, crystal, coupler}));
    // A change that the disk refused has become 0 here, so the encryption row is still updated; a
    // missing ETHERPAR row ends it.
    if (code != 0 || crystal == crystal_without_encryption) return code;
    return sql1("UPDATE CRYPADDR SET csipad = ? WHERE position = ?;",
                {board, encryption_position(crystal, coupler)});
}
