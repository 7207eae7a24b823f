#include "iptel/sip_mode.h"

#include <arpa/inet.h>
#include <netdb.h>
#include <netinet/in.h>
#include <unistd.h>

#include <climits>
#include <fstream>

#include "base/host_path.h"

std::string GetPbxIpAddress(const std::string &name) {
    addrinfo hints{}, *found = nullptr;
    hints.ai_family = AF_INET;
    if (getaddrinfo(name.c_str(), nullptr, &hints, &found) != 0) return "";
    char text[INET_ADDRSTRLEN] = "";
    inet_ntop(AF_INET, &reinterpret_cast<sockaddr_in *>(found->ai_addr)->sin_addr, text, sizeof text);
    freeaddrinfo(found);
    return text;
}

bool set_qevsip() {
    std::ifstream file(host_path("/KRV3data/mao/lanpbx.cfg"));
    if (!file) return false;
    char host[HOST_NAME_MAX + 1] = "";
    gethostname(host, HOST_NAME_MAX);
    const std::string own_address = GetPbxIpAddress(host);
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
