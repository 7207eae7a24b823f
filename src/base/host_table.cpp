#include "base/host_table.h"

#include <strings.h>
#include <unistd.h>

#include <climits>
#include <sstream>
#include <vector>

#include "base/network_address.h"
#include "base/settings.h"
#include "base/text_file.h"

namespace {

struct host_entry {
    std::string address, name;
};

// One entry for each name of each IPv4 line, in the order of the file.
std::vector<host_entry> read_host_table() {
    std::vector<host_entry> entries;
    std::istringstream file = text_or_empty("/etc/hosts");
    for (std::string line; std::getline(file, line);) {
        std::istringstream words(line.substr(0, line.find('#')));
        host_entry entry;
        words >> entry.address;
        if (!isIPv4address(entry.address.c_str(), false)) continue;
        while (words >> entry.name) entries.push_back(entry);
    }
    return entries;
}

}  // namespace

std::string address_in_host_table(const std::string &name) {
    if (isIPv4address(name.c_str(), false)) return name;
    for (const host_entry &entry : read_host_table())
        if (strcasecmp(entry.name.c_str(), name.c_str()) == 0) return entry.address;
    return "";
}

std::string name_in_host_table(const std::string &address) {
    for (const host_entry &entry : read_host_table())
        if (entry.address == address) return entry.name;
    return "";
}

std::string local_host_name() {
    char name[HOST_NAME_MAX + 1] = {};
    gethostname(name, HOST_NAME_MAX);
    return name;
}

std::string address_of_this_cpu() {
    const std::string address = address_in_host_table(host_of_this_cpu.value());
    return address.empty() ? address_in_host_table(local_host_name()) : address;
}

std::string address_of_twin_cpu() { return address_in_host_table(host_of_twin_cpu.value()); }
