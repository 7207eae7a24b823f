#include "iptel/cs_addresses.h"

#include "base/host_path.h"
#include "base/host_table.h"
#include "base/text.h"
#include "check/system_options.h"

namespace {

struct known_addresses {
    std::string host_table, own, twin;
};

// A run has one root. Tests have one each, and get the addresses of theirs.
const known_addresses &call_servers() {
    static known_addresses known;
    if (const std::string host_table = host_path("/etc/hosts"); host_table != known.host_table)
        known = {host_table, address_of_this_cpu(), address_of_twin_cpu()};
    return known;
}

t_IP_Address address_of_kind(int kind, const char *text) {
    t_IP_Address address;
    address.Init(kind);
    address.assign_str(text);
    return address;
}

constexpr int ipv4_kind = 4, ipv6_kind = 16;

}  // namespace

std::string getHostAddress(const std::string &name) { return address_in_host_table(name); }

std::string getCSAddress() { return call_servers().own; }
std::string getCSRDAddress() { return call_servers().twin; }

bool isCSAddress(const std::string &address) { return !address.empty() && address == call_servers().own; }
bool isCSRDAddress(const std::string &address) { return !address.empty() && address == call_servers().twin; }

t_IP_Address ipv4_address(const char *text) { return address_of_kind(ipv4_kind, text); }
t_IP_Address address_in_system_family(const char *text) {
    return address_of_kind(systemOption[option_ipv6], text);
}
t_IP_Address address_as_written(const char *text) {
    if (const t_IP_Address short_form = ipv4_address(text); short_form.is_set()) return short_form;
    const t_IP_Address long_form = address_of_kind(ipv6_kind, text);
    return long_form.is_set() ? long_form : t_IP_Address();
}

std::string dotted(const t_IP_Address &address) {
    const auto &bytes = address.bytes();
    return address.is_set() ? formatted("%d.%d.%d.%d", bytes[0], bytes[1], bytes[2], bytes[3]) : "";
}

void formatAddress(std::string &text) { text = dotted(ipv4_address(text.c_str())); }

bool isNullAddress(std::string &text) {
    if (text == "0.0.0.0") text.clear();
    return text.empty();
}
