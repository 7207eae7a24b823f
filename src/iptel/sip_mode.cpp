#include "iptel/sip_mode.h"

#include <cctype>
#include <sstream>

#include "base/text_file.h"
#include "iptel/cs_addresses.h"

namespace {

// Where an address stands that is not part of a longer one.
std::size_t find_whole(const std::string &line, const std::string &address, std::size_t from) {
    const auto is_digit = [&](std::size_t at) {
        return std::isdigit(static_cast<unsigned char>(line[at])) != 0;
    };
    std::size_t at = line.find(address, from);
    while (at != line.npos && (is_digit(at - 1) || is_digit(at + address.size())))
        at = line.find(address, at + 1);
    return at;
}

}  // namespace

std::string GetPbxIpAddress(const std::string &name) { return getHostAddress(name); }

bool set_qevsip() {
    constexpr std::string_view key = "IP_CPU1=";
    const std::string own_address = getCSAddress();
    if (own_address.empty()) return false;
    std::istringstream file = text_or_empty(lanpbx_file);
    for (std::string line; std::getline(file, line);) {
        std::size_t at = line.find(key);
        if (at != line.npos) at = find_whole(line, own_address, at + key.size());
        if (at != line.npos && line.find("QEV-SIP", at) != line.npos) return true;
    }
    return false;
}

void set_domain_name() {
    constexpr std::string_view key = "NODE_NAME=";
    constexpr std::size_t longest = 63;
    std::istringstream file = text_or_empty("/usr/netadm/data/netdata");
    for (std::string line; std::getline(file, line);)
        if (line.starts_with(key)) domain_name = line.substr(key.size(), longest);
}
