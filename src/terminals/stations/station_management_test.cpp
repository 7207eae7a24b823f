#include "terminals/stations/station_management.h"

#include <gtest/gtest.h>

#include "attendant/voice_mail_servers.h"

namespace {

TEST(station_management, home_pages_are_read_both_ways) {
    for (int code = 0; code < 5; ++code) EXPECT_EQ(CHtoMAO_QevHomePage(MAOtoCH_QevHomePage(code)), code);
    EXPECT_EQ(MAOtoCH_QevHomePage(5), -1);
    EXPECT_EQ(CHtoMAO_QevHomePage(4), -1);
}

TEST(station_management, types_follow_from_the_managed_one) {
    const struct {
        typterm managed, handled, set;
        bool over_ip, companion;
    } types[] = {{77, 77, 77, false, false},    {133, 125, 125, false, true},  {134, 122, 122, true, false},
                 {139, 125, 125, false, false}, {153, 151, 153, false, false}, {154, 151, 153, true, false}};
    for (const auto &type : types) {
        zdpost_tel zd{};
        zd.typterm_mao = type.managed;
        update_term_fields(&zd);
        EXPECT_EQ(zd.typterm, type.handled) << int{type.managed};
        EXPECT_EQ(zd.typterm_set, type.set) << int{type.managed};
        EXPECT_EQ(zd.ip_flag, type.over_ip) << int{type.managed};
        EXPECT_EQ(zd.companion, type.companion) << int{type.managed};
    }
}

TEST(station_management, addresses_are_made_of_numbers) {
    EXPECT_EQ(get_Psuedo_Ethernet_Address("1234"), "aa:bb:00:00:12:34");
    EXPECT_EQ(get_Psuedo_Ethernet_Address("12345678"), "aa:bb:12:34:56:78");
}

TEST(station_management, refuses_what_does_not_fit_a_role) {
    zdpost_tel wanted{}, existing{};
    const std::uint8_t number_key[] = {20, 255}, other_key[] = {1, 255};
    const auto refusal = [&](auto operation, std::span<const std::uint8_t> keys = {}, bool of_keys = false) {
        return isRoleToBeManaged({operation, wanted, &existing, keys, of_keys});
    };
    wanted.role = 4;
    EXPECT_EQ(refusal(role_change::modify, number_key), accepted);
    EXPECT_EQ(refusal(role_change::modify, other_key), key_refused_for_role);
    EXPECT_EQ(refusal(role_change::create), key_refused_for_role);
    wanted.role = 5;
    wanted.typterm_mao = 77;
    EXPECT_EQ(refusal(role_change::modify), role_needs_fixed_phone);
    wanted.typterm_mao = 152;
    EXPECT_EQ(refusal(role_change::modify), accepted);
    existing.role = 2;
    EXPECT_EQ(refusal(role_change::modify), role_cannot_change);
    EXPECT_EQ(refusal(role_change::remove), role_cannot_change);

    tab_mevo[3].type = 6;
    zdpost_tel mailbox{};
    mailbox.tituvolr = 3;
    mailbox.VM_Box_Type = 2;
    EXPECT_EQ(ConsistencyRoleBoxType(&mailbox), box_does_not_fit_role);
    mailbox.role = 4;
    EXPECT_EQ(ConsistencyRoleBoxType(&mailbox), accepted);
    tab_mevo[3] = {};
}

}  // namespace
