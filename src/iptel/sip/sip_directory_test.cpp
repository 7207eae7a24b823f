/*
 * Checks the directory that ties a SIP name and domain to a number, and the logins and passwords
 * that go with the numbers. The fixture gives the exchange fixed names and initialises both global
 * tables again for each test, so no test meets the entries of another. The tests add, change and
 * delete entries, then look them up by URL and by number. What counts as an own domain depends on
 * gateway_sip, so its names must be in place before the lookups that rely on them.
 */
#include "iptel/sip/sip_directory.h"

#include <gtest/gtest.h>

namespace {

struct sip_directory : testing::Test {
    sip_directory() {
        gateway_sip = {};
        gateway_sip.URL_inst_domain = "z.org";
        gateway_sip.URL_inst_hostname = "pbx";
        gateway_sip.DNS_localDomName = "a.org";
        sip_dictionnary.init();
        sip_authentification.init();
    }
    static sipdict_result add(const char *number, std::uint8_t alias, const char *name, const char *domain) {
        return sip_dictionnary.add(number, alias, name, domain, 0, 0);
    }
};

TEST_F(sip_directory, the_own_domains_are_one) {
    ASSERT_EQ(add("7001", 0, "alice", "z.org"), SIPDICT_OK);
    ASSERT_EQ(add("7002", 0, "alice", "q.org"), SIPDICT_OK);
    ASSERT_EQ(add("7003", 0, "alice", "r.org"), SIPDICT_OK);
    // Hostname and local domain together name the same place as z.org, whatever the case of the
    // letters, and alice already exists there as 7001.
    EXPECT_EQ(add("7004", 0, "alice", "PBX.a.org"), SIPDICT_URL_EXIST);
    BTYRQ_abpqmcdu_TA1D number;
    EXPECT_EQ(Global_get_mcdu("alice", "pbx", &number), SIPDICT_OK);
    EXPECT_EQ(text_of(number), "7001");
    // In a foreign domain case counts: q.org is stored, Q.org is not found. The failed lookup also
    // empties the number that the previous one left.
    EXPECT_EQ(Global_get_mcdu("alice", "Q.org", &number), SIPDICT_MCDU_NOT_FOUND);
    EXPECT_TRUE(number.empty());

    sip_external_gateway gateway{};
    gateway.URL_domain = "sip@q.org";
    sip_extgw[4] = &gateway;
    EXPECT_EQ(cmp_to_local_domain("Q.org", 4), 0);
    EXPECT_NE(cmp_to_local_domain("Q.org", 5), 0);
    // The gateway is a local variable, so the global table must drop the pointer before the test
    // ends.
    sip_extgw[4] = nullptr;

    std::string login, password;
    EXPECT_EQ(sip_authentification.get_login("7001", login, password), SIPAUTH_MCDU_NOT_FOUND);
    for (const char *each : {"7001", "7002"}) sip_authentification.add(each, "first");
    sip_authentification.set("7002", "more than ten");
    sip_authentification.get_login("7001", login, password);
    EXPECT_EQ(login + ' ' + password, "alice first");
    sip_authentification.get_login("7002", login, password);
    // A user of a foreign domain logs in with name and domain, one of an own domain with the name
    // alone. The password is cut to ten characters, the last of them here a blank.
    EXPECT_EQ(login + ' ' + password, "alice@q.org more than ");
    EXPECT_EQ(sip_authentification.del("7002"), SIPAUTH_OK);
    EXPECT_EQ(sip_authentification.set("7002", ""), SIPAUTH_MCDU_NOT_FOUND);
}

TEST_F(sip_directory, the_own_domains_are_those_of_the_moment) {
    // The entries go in while the exchange has neither name, so alice can be added under both
    // Z.org and pbx; the names set afterwards make both domains its own.
    gateway_sip.URL_inst_domain = gateway_sip.URL_inst_hostname = "";
    ASSERT_EQ(add("7001", 0, "alice", "Z.org"), SIPDICT_OK);
    ASSERT_EQ(add("7002", 0, "alice", "pbx"), SIPDICT_OK);
    ASSERT_EQ(add("7003", 0, "bob", "PBX.A.org"), SIPDICT_OK);
    ASSERT_EQ(add("7004", 0, "bob", "q.org"), SIPDICT_OK);

    gateway_sip.URL_inst_domain = "z.org";
    gateway_sip.URL_inst_hostname = "pbx";
    // An entry stored under the very domain asked for wins, so pbx gives 7002; other own domains
    // lead to 7001. An empty number means that nothing is found.
    const struct {
        const char *name, *domain, *number;
    } urls[] = {{"alice", "z.org", "7001"}, {"alice", "pbx.a.org", "7001"}, {"alice", "pbx", "7002"},
                {"bob", "z.org", "7003"},   {"bob", "q.org", "7004"},       {"bob", "Q.org", ""},
                {"carol", "z.org", ""}};
    for (const auto &[name, domain, number] : urls) {
        BTYRQ_abpqmcdu_TA1D found;
        Global_get_mcdu(name, domain, &found);
        EXPECT_EQ(text_of(found), number) << name << '@' << domain;
    }
    EXPECT_EQ(add("7005", 0, "bob", "z.org"), SIPDICT_URL_EXIST);
    EXPECT_EQ(sip_dictionnary.set("7002", 0, "bob", "Pbx", 0), SIPDICT_URL_EXIST);
    EXPECT_EQ(sip_dictionnary.set("7003", 0, "carol", "z.org", 0), SIPDICT_OK);
    EXPECT_EQ(add("7005", 0, "bob", "z.org"), SIPDICT_OK);
    EXPECT_EQ(sip_dictionnary.del("7002", 0), SIPDICT_OK);
    // With 7002 gone, pbx falls back to the other alice in an own domain.
    EXPECT_EQ(sip_dictionnary.get_mcdu("alice", "pbx"), sip_dictionnary.get_url("7001"));
}

TEST_F(sip_directory, a_number_has_aliases) {
    add("7001", 1, "one", "q.org");
    add("7001", 2, "two", "q.org");
    add("70011", 0, "longer", "q.org");
    // Alias 0 is still free but is not offered, and 70011 does not count as an alias of 7001.
    EXPECT_EQ(getOldAlias("7001"), 3);
    for (std::uint8_t alias = 3; alias < 14; ++alias)
        add("7001", alias, std::to_string(alias).c_str(), "q.org");
    EXPECT_EQ(getOldAlias("7001"), 14);
    add("7001", 14, "last", "q.org");
    EXPECT_EQ(getOldAlias("7001"), -1);
    // Even the URL that the entry itself holds is refused as existing.
    EXPECT_EQ(sip_dictionnary.set("7001", 1, "one", "q.org", 0), SIPDICT_URL_EXIST);
    EXPECT_EQ(sip_dictionnary.set("7001", 1, "uno", "q.org", 4), SIPDICT_OK);
    EXPECT_EQ(sip_dictionnary.get_mcdu("uno", "q.org"), sip_dictionnary.get_url("7001", 1));
    EXPECT_EQ(add("7001", 0, "one", "q.org"), SIPDICT_OK);

    sip_dictionnary.del_all("7001");
    EXPECT_EQ(sip_dictionnary.get_url("7001", any_alias), nullptr);
    EXPECT_EQ(sip_dictionnary.get_mcdu("two", "q.org"), nullptr);
    add("70011", 1, "stays", "q.org");
    EXPECT_EQ(sip_dictionnary.del("70011", 0), SIPDICT_OK);
    // With alias 0 already deleted, del_all leaves alias 1 in place.
    sip_dictionnary.del_all("70011");
    EXPECT_NE(sip_dictionnary.get_url("70011", 1), nullptr);
}

TEST_F(sip_directory, full_comes_before_double) {
    newtel_grants = 0;
    EXPECT_EQ(add("1", 0, "1", ""), SIPDICT_NO_MEMORY);
    newtel_grants = LONG_MAX;
    for (std::size_t i = 1; i <= most_sip_entries; ++i) {
        const std::string number = std::to_string(i);
        ASSERT_EQ(add(number.c_str(), 0, number.c_str(), ""), SIPDICT_OK);
        ASSERT_EQ(sip_authentification.add(number.c_str(), ""), SIPAUTH_OK);
    }
    // Number 1 exists already, but the lack of room is reported first; only after a deletion does
    // the duplicate show.
    EXPECT_EQ(add("1", 0, "1", ""), SIPDICT_FULL);
    EXPECT_EQ(sip_authentification.add("1", ""), SIPAUTH_FULL);
    sip_dictionnary.del("2", 0);
    EXPECT_EQ(add("1", 0, "1", ""), SIPDICT_MCDU_EXIST);
}

}  // namespace
