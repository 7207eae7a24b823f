#include "base/network_address.h"

#include <algorithm>
#include <cstring>

#include "base/text.h"

namespace {

struct notation {
    char separator;
    int base, digits, octets;
};
constexpr notation ipv4_text{'.', 10, 3, 4}, ipv6_text{'.', 16, 2, 16}, mac_text{':', 16, 2, 6},
    phone_text{':', 16, 2, 7};

// 16 for a character that is no hexadecimal digit.
int digit_value(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    if (c >= 'a' && c <= 'f') return c - 'a' + 10;
    return c >= 'A' && c <= 'F' ? c - 'A' + 10 : 16;
}

// Reads octets up to the first that is none. How many, and where the reading ended.
int read_octets(const char *&text, const notation &how, std::uint8_t *octets) {
    int count = 0;
    for (const char *at = text; count < how.octets; ++at) {
        int value = 0, digits = 0;
        for (; digits < how.digits && digit_value(*at) < how.base; ++digits)
            value = value * how.base + digit_value(*at++);
        if (digits == 0 || value > 255) break;
        octets[count++] = static_cast<std::uint8_t>(value);
        text = at;
        if (*at != how.separator) break;
    }
    return count;
}

bool is_address(const char *text, const notation &how, std::uint8_t *octets) {
    return read_octets(text, how, octets) == how.octets && *text == '\0';
}

// Below 0 when the first address is the lower one.
int byte_order(const t_IP_Address &a, const t_IP_Address &b) {
    for (int i = 0; i < std::max(a.size(), b.size()); ++i)
        if (a.bytes()[i] != b.bytes()[i]) return a.bytes()[i] - b.bytes()[i];
    return 0;
}

}  // namespace

void t_IP_Address::Init(int kind) {
    *this = {};
    ipv6_ = kind == 1 || kind == 16;
}

bool t_IP_Address::assign_str(const char *text) {
    bytes_ = {};
    set_ = is_address(sup_blank(text).c_str(), ipv6_ ? ipv6_text : ipv4_text, bytes_.data());
    if (!set_) bytes_ = {};
    return set_;
}

int t_IP_Address::compare(const t_IP_Address &other) const {
    if (ipv6_ != other.ipv6_ || set_ != other.set_) return -100;
    const int order = byte_order(*this, other);
    return order == 0 ? 0 : order < 0 ? 1 : -1;
}

void t_IP_Address::getsubnet(const t_IP_Address &mask) {
    if (ipv6_ != mask.ipv6_ || set_ != mask.set_) return;
    for (int i = 0; i < size(); ++i) bytes_[i] &= mask.bytes_[i];
}

void t_IP_Address::get_ip_high_address(const t_IP_Address &mask) {
    if (ipv6_ != mask.ipv6_ || set_ != mask.set_) return;
    for (int i = 0; i < size(); ++i) bytes_[i] |= static_cast<std::uint8_t>(~mask.bytes_[i]);
}

void t_IP_Address::set_subnet(const t_IP_Address &address, const t_IP_Address &mask) {
    constexpr int subnet_place = 6, subnet_bytes = 3;
    bytes_ = {};
    if (ipv6_)
        std::copy_n(address.bytes_.begin() + subnet_place, subnet_bytes, bytes_.begin());
    else
        for (int i = 0; i < size(); ++i) bytes_[i] = address.bytes_[i] & mask.bytes_[i];
}

int t_IP_Address::ip_hash(int subnet) const {
    constexpr std::uint32_t hash_size = 999;
    const int counted = !ipv6_ ? 4 : subnet != 0 ? 2 : 8;
    std::uint32_t hash = 0;
    for (int i = 0; i < counted; ++i) {
        hash = (hash << 4) + bytes_[i];
        const std::uint32_t high = hash & 0xF0000000;
        hash = (hash ^ high >> 24) & ~high;
    }
    return static_cast<int>(hash % hash_size);
}

int t_IP_Address::subnet_hash(const t_IP_Address &mask) const {
    t_IP_Address subnet = *this;
    subnet.set_subnet(*this, mask);
    return subnet.ip_hash(1);
}

bool ip_addr_in_the_range(const t_IP_Address &address, const t_IP_Address &low, const t_IP_Address &high) {
    return byte_order(low, address) <= 0 && byte_order(address, high) <= 0;
}

bool isIPv4address(const char *text, bool empty_allowed) {
    if (*text == '\0') return empty_allowed;
    std::uint8_t octets[4] = {};
    return is_address(text, ipv4_text, octets) && std::ranges::any_of(octets, [](int o) { return o != 0; });
}

bool isIPv6address(const char *text, bool empty_allowed) {
    if (*text == '\0') return empty_allowed;
    std::uint8_t octets[16];
    return is_address(text, ipv6_text, octets);
}

bool isIPaddress(const char *text, bool empty_allowed, int kind) {
    t_IP_Address address;
    address.Init(kind);
    return address.is_IPv6() ? isIPv6address(text, empty_allowed) : isIPv4address(text, empty_allowed);
}

std::uint32_t fill_IP_address_u_long(const char *text) {
    std::uint32_t address;
    std::uint8_t octets[4];
    if (!is_address(sup_blank(text).c_str(), ipv4_text, octets)) return ~0U;
    std::memcpy(&address, octets, sizeof address);
    return address;
}

bool t_MAC_Address::assign_str(const char *text) {
    bytes_ = {};
    valid_ = is_address(sup_blank(text).c_str(), mac_text, bytes_.data());
    if (!valid_) bytes_ = {};
    return valid_;
}

void wkp_ip_address::assign(const char *mac, int sub_address) {
    std::uint8_t octets[7] = {};
    read_octets(mac, phone_text, octets);
    std::copy_n(octets, mac_.size(), mac_.begin());
    set_ = std::ranges::any_of(octets, [](int octet) { return octet != 0; });
    sub_address_ = static_cast<std::uint8_t>(sub_address);
}

std::string Chaine_wkp_ip_address(const wkp_ip_address &identity) {
    if (!identity.is_set()) return "Unused";
    const auto &mac = identity.mac();
    return formatted("%02x:%02x:%02x:%02x:%02x:%02x:%02x", mac[0], mac[1], mac[2], mac[3], mac[4], mac[5],
                     identity.sub_address());
}
