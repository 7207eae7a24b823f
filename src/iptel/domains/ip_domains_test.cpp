/*
 * Runs the steps that load the IP domains on a test database and compares the global tables they
 * fill with expected values. A test inserts rows, runs a step through printed_by, which yields the
 * messages it printed, and then looks into dom_ip_tab, the address entries, the zone slots or the
 * boards. The fixture names the tables these tests share, while boards and the country are
 * prepared where they are needed. The last test sends patterned rows through the steps to show
 * that columns and fields are paired correctly.
 */
#include "iptel/ip_domains.h"

#include <gtest/gtest.h>

#include "check/general_data.h"
#include "hardware/coupler.h"
#include "hardware/test_exchange.h"
#include "iptel/cs_addresses.h"
#include "iptel/domains/domain_options.h"
#include "iptel/domains/ip_addresses.h"
#include "iptel/domains/ip_boards.h"
#include "iptel/domains/ip_domain_loaders.h"
#include "iptel/domains/managed_time_zones.h"
#include "schema/ip.h"
#include "schema/sip.h"
#include "support/checksum.h"
#include "support/copied_columns.h"
#include "support/printed.h"
#include "support/test_database.h"

namespace {

constexpr char mask[] = "255.255.255.0";

struct ip_domains : testing::Test, empty_exchange, test_database {
    ip_domains() : test_database{"IPDOMAIN", "IPDOMADDR", "ETHERPAR"} {}

    // The domains are emptied first, so that none left by an earlier test takes part in the check
    // of the addresses. The step must print nothing, so rows passed here have to be ones it
    // accepts.
    void load_addresses(std::initializer_list<std::string> rows) const {
        dom_ip_tab = {};
        insert("IPDOMADDR", "domain_id, ipaddress_low, ipaddress_high, ipaddress_mask", rows);
        EXPECT_EQ(printed_by(ini_ipdomainaddr), "");
    }
};

// A lookup without a result gives -1, which lets the case tables list hits and misses in the same
// column.
int domain_of(const t_ip_domain_entry *entry) { return entry == nullptr ? -1 : entry->domain; }

TEST_F(ip_domains, sequences_are_held_against_the_entries) {
    load_addresses({"1, '10.0.0.10', '10.0.0.20', '255.255.255.0'", "2, '10.0.0.50', '', '255.255.255.0'"});
    const struct {
        const char *low, *high;
        sequence_verdict verdict;
        sequence_type type;
    } cases[] = {
        {"10.0.1.0", "", sequence_valid, sequence_subnet},
        {"10.0.1.0", "10.0.1.0", sequence_valid, sequence_host},
        {"10.0.0.0", "", sequence_overlaps, sequence_subnet},
        {"10.0.0.5", "10.0.1.9", sequence_leaves_subnet, sequence_range},
        {"10.0.0.5", "", sequence_leaves_subnet, sequence_range},
        {"10.0.0.9", "10.0.0.5", sequence_invalid, sequence_range},
        {"10.0.0.15", "10.0.0.30", sequence_overlaps, sequence_range},
        {"10.0.0.21", "10.0.0.30", sequence_valid, sequence_range},
        {"10.0.0.40", "10.0.0.60", sequence_overlaps, sequence_range},
        {"10.0.0.10", "10.0.0.11", sequence_same_start, sequence_range},
    };
    for (const auto &[low, high, verdict, type] : cases) {
        EXPECT_EQ(valide_sequence(low, high, mask), verdict) << low << ' ' << high;
        EXPECT_EQ(type_sequence(low, high, mask), type) << low << ' ' << high;
    }
    EXPECT_EQ(valide_sequence("10.0.1.0", "", "none"), sequence_invalid);
    EXPECT_EQ(type_sequence("10.0.1.0", "", "none"), sequence_unreadable);
}

TEST_F(ip_domains, an_address_finds_its_host_before_its_range_or_subnet) {
    load_addresses({"1, '10.0.1.0', '', '255.255.255.0'", "2, '10.0.1.7', '10.0.1.7', '255.255.255.0'",
                    "3, '10.0.2.10', '10.0.2.20', '255.255.255.0'",
                    "4, '10.0.2.15', '10.0.2.30', '255.255.255.0'"});
    const struct {
        const char *address;
        int with_mask, registered;
    } cases[] = {{"10.0.1.255", 1, 1}, {"10.0.1.7", 2, 1},    {"10.0.2.20", 3, 3},
                 {"10.0.2.15", 4, 3},  {"10.0.2.25", -1, -1}, {"10.0.3.15", -1, -1}};
    for (const auto &[address, with_mask, registered] : cases) {
        EXPECT_EQ(domain_of(get_ip_entry(ipv4_address(address), ipv4_address(mask))), with_mask) << address;
        EXPECT_EQ(domain_of(get_reg_host_ip_entry(ipv4_address(address))), registered) << address;
    }
    // The mask takes part in the match: the address is stored as a host, but under another mask.
    EXPECT_EQ(get_ip_entry(ipv4_address("10.0.1.7"), ipv4_address("255.255.0.0")), nullptr);
    EXPECT_TRUE(remove_ip_entry(1));
    EXPECT_FALSE(remove_ip_entry(1));
    EXPECT_EQ(domain_of(get_ip_entry(ipv4_address("10.0.1.7"), ipv4_address(mask))), 1);
    // Four rows took the entries 0 to 3, and the next free one is 4 even though entry 1 has just
    // been removed.
    EXPECT_EQ(get_free_ipdom_entry(), 4);
    EXPECT_TRUE(is_empty_ipdomain(5));
}

TEST_F(ip_domains, domains_share_the_slots_of_their_zones) {
    country = 5;
    insert("IPDOMAIN", "domain_id, type, country, time_zone_id",
           {"1, -1, 0, 386", "2, 1, 9, 386", "3, 255, 0, 522"});
    // These 84 domains ask for one zone apiece. Slot 0 is the system's and slot 1 went to zone
    // 386, so 83 slots are left for the domains 10 to 92, and 93 finds none.
    for (int domain = 10; domain < 94; ++domain)
        run("INSERT INTO IPDOMAIN (domain_id, time_zone_id, qoscat) VALUES (?, ?, 3)", {domain, domain});
    // Text before the first ERROR is skipped. If there is no ERROR at all, substr throws and the
    // test fails.
    const std::string printed = printed_by(ini_ipdomain);
    EXPECT_EQ(printed.substr(printed.find("ERROR")),
              "ERROR 4351 : DATA INCONSISTENCY, Table IPDOMAIN, function=Load_TimeZone IP domain Id=93 MAX "
              "TIME ZONES=85 \n");
    EXPECT_EQ(system_time_zone_name, "UTC");
    EXPECT_EQ(findUsedIndex("Europe/Paris"), 1);
    // Domains 1 and 2 both store zone 386 and share slot 1, which is why onlyUsedByOneDomain is
    // false for it.
    EXPECT_EQ(dom_ip_tab[2].time_zone, 1);
    EXPECT_FALSE(onlyUsedByOneDomain(1));
    EXPECT_EQ(dom_ip_tab[3].time_zone, system_zone_slot);
    // A domain that gets no slot uses the system's zone, and its other columns are still loaded.
    EXPECT_EQ(dom_ip_tab[93].time_zone, system_zone_slot);
    EXPECT_EQ(dom_ip_tab[93].qoscat, 3);
    EXPECT_EQ(nb_of_updates_stored, max_time_zones);  // no zone file, so no summer time
    // A midnight in UTC is a whole number of days of 86400 seconds since the epoch.
    EXPECT_EQ(mtz_update_tab[0]->updateTime % 86400, 0);

    // The type -1 in the row ends up as 2, the default of t_ip_domain, and the country 0 as the
    // system's 5.
    EXPECT_EQ(get_domain_type(1), 2);
    EXPECT_EQ(dom_ip_tab[1].country, 5);
    EXPECT_EQ(dom_ip_tab[2].country, 9);
    EXPECT_TRUE(get_Voice_Services(dom_ip_tab[spare_ip_domain].facility2));
    // Options are numbered from 1 at the lowest bit: option 3 is 0x0004, so 0xFFF0 becomes 0xFFF4,
    // and option 16 is 0x8000.
    EXPECT_EQ(set_ipdom_opt3(1, 0xFFF0), 0xFFF4);
    EXPECT_EQ(get_ipdom_opt16(0x8000), 1);

    std::string name = "as it was";
    EXPECT_FALSE(convertTimezoneName(573, name));
    EXPECT_EQ(name, "as it was");
    EXPECT_TRUE(convertTimezoneName(572, name));
    EXPECT_EQ(name, "US/Pacific-New");
    // Rows of the database have a zone by its number, so no name may ever move.
    std::string names;
    // The loop starts at 1 because id 0 is the system's own zone, whose name depends on the
    // machine. It ends at 573, the first id without a name.
    for (int id = 1; convertTimezoneName(id, name); ++id) names += name + " ";
    EXPECT_EQ(checksum(names), 0xdead8156a3ac8523);
}

TEST_F(ip_domains, boards_get_their_domain_and_are_found_by_their_mac_address) {
    // This address lies in the subnet of domain 300, and it decides the domain of the exchange's
    // own board.
    setenv("KRV3_HOST_NAME", "10.0.1.1", 1);
    load_addresses({"300, '10.0.1.0', '', '255.255.255.0'"});
    // varcpl keeps pointers to both boards, so they have static storage and outlive the test body.
    static zdip_cpl own, remote;
    for (auto [crystal, board] : {std::pair{hybrid_crystal, &own}, {2, &remote}}) {
        // The equipment number follows from the crystal, so the board on crystal 2 is expected
        // below as 102.
        board->neqt = 100 + crystal;
        varcpl[crystal][1].pt_ip = board;
        varcpl_rout[crystal][1] = {cpl_korvua, -1, -1, board->neqt, -1, korvu3a_board};
        fill_adrphy(board->neqt, crystal, 1, 0, coupler_terminal);
    }
    // Both rows say domain 7, but only the remote board takes it; the own one gets 300. The MAC
    // address of zeros keeps the own board out of the MAC table.
    insert("ETHERPAR", "crystal, coupler, board_IP_addr, netmask_IP, IP_domain, mac_address",
           {"19, 1, '10.9.9.9', '255.255.255.0', 7, '00:00:00:00:00:00'",
            "2, 1, '10.9.9.9', '255.255.255.0', 7, '00:80:9f:fe:dc:ba'"});
    EXPECT_EQ(printed_by(ini_etherpar), "");
    unsetenv("KRV3_HOST_NAME");
    EXPECT_EQ(own.domain, 300);
    EXPECT_FALSE(own.in_mac_table);
    EXPECT_EQ(remote.domain, 7);

    std::int32_t neqt;
    EXPECT_EQ(get_korvu_h(remote.mac, &neqt, 2, 1), korvu_found);
    EXPECT_EQ(neqt, 102);
    // A known MAC address asked for at the wrong place tells which part differs, and after a wrong
    // crystal the equipment number is -1.
    EXPECT_EQ(get_korvu_h(remote.mac, &neqt, 2, 2), korvu_other_coupler);
    EXPECT_EQ(get_korvu_h(remote.mac, &neqt, 3, nowhere), korvu_other_crystal);
    EXPECT_EQ(neqt, -1);
    // Two boards with one MAC address: the second insertion is refused, and removing the refused
    // board must not take out the entry of the first.
    own.mac = remote.mac;
    EXPECT_EQ(korvu_mac_insert(&own), -1);
    EXPECT_EQ(korvu_mac_remove(&own), board_not_in_mac_table);
    EXPECT_EQ(korvu_mac_remove(&remote), 0);
    EXPECT_EQ(get_korvu_h(remote.mac, &neqt, 2, 1), korvu_unknown);
    korvu_mac_insert(&own);
    // The insertion gives the table an entry, so the lookup afterwards shows that ini_korvu_h
    // empties it.
    ini_korvu_h();
    EXPECT_EQ(get_korvu_h(own.mac), nullptr);
}

TEST_F(ip_domains, each_column_has_its_field) {
    create({"SIP_SURVI"});
    with_patterned_rows<ipdomain_table>(
        [](auto &row) {
            // The fixed values avoid special treatment: country 0 would be replaced by the
            // system's, and without survivability mode pt_SIP_SurviParam would be null when the
            // second half of this test reads it.
            row.domain_id = 4;
            row.country = 9;
            row.SIP_SurviMode = 1;
            row.backup_ip_addr = "";
        },
        [](const auto &row) {
            printed_by(ini_ipdomain);
            const t_ip_domain &domain = dom_ip_tab[4];
            // The same lambda reads the record and the row, which works because the fields have
            // the names of their columns.
            expect_copied(domain, row, [](const auto &of) {
                return values(of.type, of.country, of.facility2, of.facility3, of.IntraD_VCA, of.ExtraD_VCA,
                              of.fax_TranspIntra, of.fax_TranspExtra, of.WB_Allowed_Intra_Dom,
                              of.WB_Allowed_Inter_Dom, of.qoscat, of.qos_ip_record, of.Dom_maxVConnex,
                              of.Tandem_Primary_Dom, of.Tandem_CAC_Factor, of.contact_number, of.trunkgrp_id);
            });
            // The numbers are stored in another form than the text of the column, so only their
            // being empty or not is compared.
            EXPECT_EQ(domain.calling_number.empty(), values(row.calling_number).empty());
            EXPECT_EQ(domain.sup_calling_number.empty(), values(row.sup_calling_number).empty());
        });
    with_patterned_rows<domain_qevsip_table>(
        [](auto &row) {
            row.domainId = 4;
            row.sip_dns_addr = "10.0.0.1";
        },
        [](const auto &row) {
            EXPECT_EQ(printed_by(ini_domain_qevsip), "");
            const cSIP_SurviParam &survival = *dom_ip_tab[4].pt_SIP_SurviParam;
            EXPECT_EQ(dotted(survival.dns_address), "10.0.0.1");
            EXPECT_EQ(values(survival.domain_name), values(row.sip_domain_name));
            EXPECT_EQ(values(survival.auth_realm), values(row.sip_auth_realm));
            EXPECT_EQ(values(survival.proxy_address), values(row.sip_proxy_addr));
            EXPECT_EQ(values(survival.proxy_port), values(row.sip_proxy_port));
            EXPECT_EQ(values(survival.transport_mode), values(row.sip_transport_mode));
        });

    static zdip_cpl board;
    varcpl[2][1].pt_ip = &board;
    // Crystal 2 and coupler 1 lead the row to the board registered just above. The three addresses
    // differ, so that a mix-up among them shows.
    with_patterned_rows<etherpar_table>(
        [](auto &row) {
            row.crystal = 2;
            row.coupler = 1;
            row.board_IP_addr = "10.0.0.1";
            row.netmask_IP = "10.0.0.2";
            row.g_way_IP_addr = "10.0.0.3";
        },
        [](const auto &row) {
            EXPECT_EQ(printed_by(ini_etherpar), "");
            EXPECT_EQ(dotted(board.address) + dotted(board.mask) + dotted(board.gateway),
                      "10.0.0.110.0.0.210.0.0.3");
            EXPECT_EQ(values(board.embedded_interface), values(row.embed_interf));
            EXPECT_EQ(values(board.gatekeeper), values(row.gatekeeper_number));
            EXPECT_EQ(values(board.gatekeeper_interworking), values(row.interwork_g_keep));
            EXPECT_EQ(values(board.qos_category), values(row.IP_QoS_categ));
            EXPECT_EQ(values(board.base_port), values(row.base_udp_port));
            EXPECT_EQ(values(board.domain), values(row.IP_domain));
            EXPECT_EQ(values(board.e164_list), values(row.lst164gk_number));
            EXPECT_EQ(values(board.auto_negotiation), values(row.autonegociation));
            EXPECT_EQ(values(board.gateway_name), values(row.gateway_H323_name));
        });
}

}  // namespace
