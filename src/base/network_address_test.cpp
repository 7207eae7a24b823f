#include "base/network_address.h"

#include <gtest/gtest.h>

namespace {

constexpr const char *ipv6 = "fe.80.0.0.0.0.12.34.56.0.0.0.0.0.0.1";

t_IP_Address address(const char *text, int kind = 4) {
    t_IP_Address ip;
    ip.Init(kind);
    ip.assign_str(text);
    return ip;
}

TEST(network_address, texts) {
    const struct {
        const char *text;
        bool assigned, ipv4;
    } cases[] = {
        {"10.0.0.1", true, true},     {"255.255.255.255", true, true}, {"0.0.0.0", true, false},
        {"10.0.0.1  ", true, false},  // a column's blanks
        {"10.0.0.256", false, false}, {"10.0.0", false, false},        {"10.0.0.1.2", false, false},
        {"10..0.1", false, false},    {"10.0.0.1x", false, false},     {"10.0.0.1.", false, false},
        {".10.0.0.1", false, false},  {"10.0.0.0001", false, false},   {"-1.0.0.1", false, false},
        {"", false, false},           {"Unused", false, false},        {ipv6, false, false},
    };
    for (const auto &c : cases) {
        EXPECT_EQ(address(c.text).is_set(), c.assigned) << c.text;
        EXPECT_EQ(isIPaddress(c.text, false, 0), c.ipv4) << c.text;
        EXPECT_EQ(fill_IP_address_u_long(c.text) == ~0U, !c.assigned || c.text[0] == '2') << c.text;
    }
    // The octets are copied as they lie in memory, so a little-endian host reads the first as the
    // lowest byte.
    EXPECT_EQ(fill_IP_address_u_long("1.2.3.4"), 0x04030201u);
    EXPECT_TRUE(isIPv4address("", true) && isIPv6address("", true));
    EXPECT_TRUE(isIPaddress(ipv6, false, 1));
    EXPECT_TRUE(address(ipv6, 16).is_set());
    EXPECT_FALSE(isIPv6address("10.0.0.1", false));
    // An octet has at most two digits: after "fe" comes 8 where a dot has to stand.
    EXPECT_FALSE(isIPv6address("fe80.0.0.0.0.0.12.34.56.0.0.0.0.0.0.1", false));
}

TEST(network_address, order_and_subnets) {
    const t_IP_Address low = address("10.1.2.0"), host = address("10.1.2.200"),
                       mask = address("255.255.255.0");
    EXPECT_EQ(low.compare(host), 1);
    EXPECT_EQ(host.compare(low), -1);
    EXPECT_EQ(host.compare(address("")), -100);
    EXPECT_EQ(address("").compare(address("", 16)), -100);
    EXPECT_TRUE(ip_addr_in_the_range(host, low, host));
    EXPECT_FALSE(ip_addr_in_the_range(host, low, address("10.1.2.199")));

    t_IP_Address subnet = host, last = host;
    subnet.getsubnet(mask);
    last.get_ip_high_address(mask);
    EXPECT_TRUE(subnet == low);
    EXPECT_TRUE(last == address("10.1.2.255"));
    subnet = host;
    subnet.getsubnet(address(""));
    EXPECT_TRUE(subnet == host);

    EXPECT_EQ(host.subnet_hash(mask), low.ip_hash(0));
    EXPECT_EQ(low.ip_hash(0), ((10 << 12) + (1 << 8) + (2 << 4)) % 999);
    t_IP_Address area = address("", 16);
    // Octets 6 to 8 counted from 0, here 12, 34 and 56, move to the front; the rest is zero.
    area.set_subnet(address(ipv6, 16), area);
    EXPECT_EQ(area.bytes()[0], 0x12);
    EXPECT_EQ(area.bytes()[2], 0x56);
    EXPECT_EQ(area.bytes()[3], 0);
    for (const char *text : {"255.255.255.255", "192.168.0.1"}) {
        EXPECT_GE(address(text).ip_hash(0), 0);
        EXPECT_LT(address(text).ip_hash(0), 999);
    }
}

TEST(network_address, equipment_identities) {
    t_MAC_Address mac;
    EXPECT_TRUE(mac.assign_str("00:80:9F:0a:1b:2c"));
    EXPECT_EQ(mac.bytes()[2], 0x9F);
    for (const char *text :
         {"", "00:80:9F:0a:1b", "00:80:9F:0a:1b:2c:1", "00-80-9F-0a-1b-2c", "0g:0:0:0:0:0"})
        EXPECT_FALSE(mac.assign_str(text)) << text;

    wkp_ip_address phone, same, other;
    phone.assign("00:80:9f:0a:1b:2c", 3);
    // Single digits, capitals and a seventh octet make no difference: the sub-address is the 3 of
    // the argument.
    same.assign("0:80:9F:A:1B:2C:7", 3);
    other.assign("00:80:9f:0a:1b:2c", 4);
    EXPECT_EQ(phone, same);
    EXPECT_FALSE(phone == other);
    EXPECT_EQ(Chaine_wkp_ip_address(phone), "00:80:9f:0a:1b:2c:03");
    phone.assign("12", 0);
    EXPECT_EQ(Chaine_wkp_ip_address(phone), "12:00:00:00:00:00:00");
    phone.assign("", 5);
    // A sub-address alone does not make an identity set.
    EXPECT_EQ(Chaine_wkp_ip_address(phone), "Unused");
}

}  // namespace
