/*
 * Turns written addresses into octets, and compares, masks and hashes those. One reader serves
 * each format through a notation given at compile time: is_address wants the full number of octets
 * and the end of the text, while a phone's identity takes as many as can be read. The octets of an
 * IP address stay in written order in an array of sixteen, of which IPv4 uses four and leaves the
 * others zero; comparisons rely on that. Init chooses the kind by which assign_str reads, so it
 * comes first.
 */
#include "base/network_address.h"

#include <endian.h>

#include <algorithm>
#include <bit>
#include <cstring>
#include <utility>

#include "base/byte.h"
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
template <notation how>
int read_octets(const char *&text, std::uint8_t *octets) {
    int count = 0;
    for (const char *at = text; count < how.octets; ++at) {
        int value = 0, digits = 0;
        for (; digits < how.digits && digit_value(*at) < how.base; ++digits)
            value = value * how.base + digit_value(*at++);
        // Three decimal digits can reach 999, hence the limit; no digit at all, as between the
        // dots of "10..0.1", ends the reading.
        if (digits == 0 || value > 255) break;
        octets[count++] = byte(value);
        // The caller's pointer moves only past a complete octet. For "10.0.0.1." it stays on the
        // last dot, and is_address refuses the text though four octets were counted.
        text = at;
        if (*at != how.separator) break;
    }
    return count;
}

template <notation how>
bool is_address(const char *text, std::uint8_t *octets) {
    return read_octets<how>(text, octets) == how.octets && *text == '\0';
}

// The two halves of an address as numbers, which have its order. An IPv4 address is followed by zeros.
std::pair<std::uint64_t, std::uint64_t> as_numbers(const t_IP_Address &address) {
    const auto halves = std::bit_cast<std::array<std::uint64_t, 2>>(address.bytes());
    // With the first octet as the most significant byte, comparing the numbers compares the octets
    // from left to right.
    return {be64toh(halves[0]), be64toh(halves[1])};
}

using address_bytes = std::array<std::uint8_t, 16>;

address_bytes masked(address_bytes bytes, address_bytes mask) {
    for (std::size_t i = 0; i < bytes.size(); ++i) bytes[i] &= mask[i];
    return bytes;
}

}  // namespace

void t_IP_Address::Init(int kind) {
    *this = {};
    ipv6_ = kind == 1 || kind == 16;
}

bool t_IP_Address::assign_str(const char *text) {
    bytes_ = {};
    const auto read = ipv6_ ? is_address<ipv6_text> : is_address<ipv4_text>;
    set_ = read(sup_blank(text).c_str(), bytes_.data());
    // A refused text may have filled some octets, three for "10.0.0". They are cleared because
    // compare finds two unset addresses of one kind equal only if their bytes agree.
    if (!set_) bytes_ = {};
    return set_;
}

int t_IP_Address::compare(const t_IP_Address &other) const {
    if (ipv6_ != other.ipv6_ || set_ != other.set_) return -100;
    const auto own = as_numbers(*this), others = as_numbers(other);
    return own == others ? 0 : own < others ? 1 : -1;
}

void t_IP_Address::getsubnet(const t_IP_Address &mask) {
    if (ipv6_ != mask.ipv6_ || set_ != mask.set_) return;
    bytes_ = masked(bytes_, mask.bytes_);
}

void t_IP_Address::get_ip_high_address(const t_IP_Address &mask) {
    if (ipv6_ != mask.ipv6_ || set_ != mask.set_) return;
    // Sets the bits that the mask leaves clear: 200 under a mask octet of 0 becomes 255. Stopping
    // at size() keeps the zeros behind an IPv4 address.
    for (int i = 0; i < size(); ++i) bytes_[i] |= byte(~mask.bytes_[i]);
}

void t_IP_Address::set_subnet(const t_IP_Address &address, const t_IP_Address &mask) {
    constexpr int subnet_place = 6, subnet_bytes = 3;
    // The octets are cleared before `address` is read, so it must be another object than this one;
    // subnet_hash calls this on a copy.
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
    return as_numbers(low) <= as_numbers(address) && as_numbers(address) <= as_numbers(high);
}

bool isIPv4address(const char *text, bool empty_allowed) {
    if (*text == '\0') return empty_allowed;
    std::uint8_t octets[4] = {};
    return is_address<ipv4_text>(text, octets) && std::ranges::any_of(octets, [](int o) { return o != 0; });
}

bool isIPv6address(const char *text, bool empty_allowed) {
    if (*text == '\0') return empty_allowed;
    std::uint8_t octets[16];
    return is_address<ipv6_text>(text, octets);
}

bool isIPaddress(const char *text, bool empty_allowed, int kind) {
    t_IP_Address address;
    address.Init(kind);
    return address.is_IPv6() ? isIPv6address(text, empty_allowed) : isIPv4address(text, empty_allowed);
}

std::uint32_t fill_IP_address_u_long(const char *text) {
    std::uint32_t address;
    std::uint8_t octets[4];
    if (!is_address<ipv4_text>(sup_blank(text).c_str(), octets)) return ~0U;
    std::memcpy(&address, octets, sizeof address);
    return address;
}

bool t_MAC_Address::assign_str(const char *text) {
    bytes_ = {};
    valid_ = is_address<mac_text>(sup_blank(text).c_str(), bytes_.data());
    if (!valid_) bytes_ = {};
    return valid_;
}

void wkp_ip_address::assign(const char *mac, int sub_address) {
    std::uint8_t octets[7] = {};
    read_octets<phone_text>(mac, octets);
    // Up to seven octets are read, but the seventh is not kept: the sub-address comes from the
    // argument.
    std::copy_n(octets, mac_.size(), mac_.begin());
    set_ = std::ranges::any_of(octets, [](int octet) { return octet != 0; });
    sub_address_ = byte(sub_address);
}

std::string Chaine_wkp_ip_address(const wkp_ip_address &identity) {
    if (!identity.is_set()) return "Unused";
    const auto &mac = identity.mac();
    return formatted("%02x:%02x:%02x:%02x:%02x:%02x:%02x", mac[0], mac[1], mac[2], mac[3], mac[4], mac[5],
                     identity.sub_address());
}
