#include "iptel/sip_mode.h"

#include <fstream>

#include "base/host_path.h"
#include "base/host_table.h"

std::string GetPbxIpAddress(const std::string &name) { return address_in_host_table(name); }

bool set_qevsip() {
    std::ifstream file(host_path("/KRV3data/mao/lanpbx.cfg"));
    if (!file) return false;
    const std::string own_address = GetPbxIpAddress(local_host_name());
    if (own_address.empty()) return false;

    for (std::string line; std::getline(file, line);) {
        std::size_t at = line.find("IP_CPU1=");
        if (at != line.npos) at = line.find(own_address, at);
        if (at != line.npos && line.find("QEV-SIP", at) != line.npos) return true;
    }
    return false;
}

void set_domain_name() {
    constexpr std::string_view key = "NODE_NAME=";
    constexpr std::size_t longest = 63;
    std::ifstream file(host_path("/usr/netadm/data/netdata"));
    for (std::string line; std::getline(file, line);)
        if (line.starts_with(key)) domain_name = line.substr(key.size(), longest);
}
