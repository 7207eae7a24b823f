// Network addresses of the exchange's IP equipment: as written in the database, compared, masked and hashed.
#pragma once

#include <array>
#include <cstdint>
#include <string>

// An IPv4 address, four decimal octets, or an IPv6 address, written as sixteen hexadecimal octets; both are
// separated by dots.
class t_IP_Address {
  public:
    // 1 and 16 make an IPv6 address, every other kind an IPv4 address; no address is set.
    void Init(int kind);

    // Reads an address of its kind. False when the text is none, an empty one included: then none is set.
    bool assign_str(const char *text);

    bool is_IPv6() const { return ipv6_; }
    bool is_set() const { return set_; }
    int size() const { return ipv6_ ? 16 : 4; }
    const std::array<std::uint8_t, 16> &bytes() const { return bytes_; }

    // 0 equal, 1 this one is lower, -1 it is higher, -100 of different kinds, or when only one is set.
    int compare(const t_IP_Address &other) const;
    bool operator==(const t_IP_Address &other) const { return compare(other) == 0; }

    // getsubnet and get_ip_high_address change nothing when `mask` is of another kind than the address.
    void getsubnet(const t_IP_Address &mask);            // the first address of its subnet
    void get_ip_high_address(const t_IP_Address &mask);  // the last address of its subnet

    // What tells the subnet of an address: under the mask for IPv4, its bytes 6 to 8 for IPv6.
    void set_subnet(const t_IP_Address &address, const t_IP_Address &mask);

    // A hash from 0 to 998. Of an IPv6 address the first eight bytes count, or two when `subnet` is set.
    int ip_hash(int subnet) const;
    int subnet_hash(const t_IP_Address &mask) const;

  private:
    std::array<std::uint8_t, 16> bytes_{};
    bool ipv6_ = false, set_ = false;
};

bool ip_addr_in_the_range(const t_IP_Address &address, const t_IP_Address &low, const t_IP_Address &high);

// Whether a text is an address and nothing else. An IPv4 address of zeros is none.
bool isIPv4address(const char *text, bool empty_allowed);
bool isIPv6address(const char *text, bool empty_allowed);
bool isIPaddress(const char *text, bool empty_allowed, int kind);  // kinds as for t_IP_Address::Init

// The address in network order; all ones when the text is none.
std::uint32_t fill_IP_address_u_long(const char *text);

class t_MAC_Address {
  public:
    // Six two-digit hexadecimal octets separated by colons. False, and not valid, when the text is none.
    bool assign_str(const char *text);

    bool is_valid() const { return valid_; }
    const std::array<std::uint8_t, 6> &bytes() const { return bytes_; }
    bool operator==(const t_MAC_Address &other) const = default;

  private:
    std::array<std::uint8_t, 6> bytes_{};
    bool valid_ = false;
};

// Who an IP phone is: its MAC address, and its number among the phones behind that address.
class wkp_ip_address {
  public:
    void assign(const char *mac, int sub_address);  // a missing octet is 0

    bool is_set() const { return set_; }
    const std::array<std::uint8_t, 6> &mac() const { return mac_; }
    std::uint8_t sub_address() const { return sub_address_; }
    bool operator==(const wkp_ip_address &other) const = default;

  private:
    std::array<std::uint8_t, 6> mac_{};
    std::uint8_t sub_address_ = 0;
    bool set_ = false;
};

// Asked by the running exchange.
std::string Chaine_wkp_ip_address(const wkp_ip_address &identity);  // "Unused" when not set
