// IP domains and their passive call servers, encryption, SIP, and other servers.
#include <filesystem>

#include "base/host_path.h"
#include "check/row_loop.h"
#include "hardware/board_types.h"
#include "iptel/domains/managed_time_zones.h"
#include "iptel/servers/encryption_boxes.h"
#include "iptel/sip/sip_directory.h"
#include "schema/encryption.h"
#include "schema/ip.h"
#include "schema/sip.h"
#include "support/exchange/racks.h"

namespace {

constexpr int subnets = 5;
// Fifty domains share a second octet, and each takes five consecutive values of the third. Domain
// 123, subnet 2, host 7 gives 10.102.117.7. The third octet reaches 49 * 5 + 4 = 249 at most; with
// six subnets to a domain it would run past 255.
std::string address(int domain, int subnet, int host) {
    return formatted("10.%d.%d.%d", 100 + domain / 50, domain % 50 * subnets + subnet, host);
}

// Three whole subnets, a range and a single host.
void add_addresses(site &s, int domain) {
    // Subnets 0 to 2 are given by their network address and mask, subnet 3 runs from host 10 to
    // 99, and subnet 4 has host 10 alone, with no upper end.
    s.rows<ipdomainaddr_table>(subnets, [&](auto &row, int subnet) {
        row.domain_id = domain;
        row.ipaddress_low = address(domain, subnet, subnet < 3 ? 0 : 10);
        if (subnet == 3) row.ipaddress_high = address(domain, subnet, 99);
        row.ipaddress_mask = "255.255.255.0";
    });
}

// The system's own zone, and as many others as may be in use, of those that this host has a file for.
std::vector<int> time_zones() {
    // Zone 0 goes in without a look at the disk and counts towards the maximum. The list is thus
    // never empty, and add_domains can take a remainder by its size.
    std::vector<int> zones{0};
    for (int zone = 1; zone < 400 && std::ssize(zones) < max_time_zones; ++zone) {
        std::string name;
        convertTimezoneName(zone, name);
        // With an error code the query does not throw; a path that cannot be examined counts as
        // missing, and its zone is left out.
        if (std::error_code ignored;
            std::filesystem::exists(host_path("/usr/share/zoneinfo/" + name), ignored))
            zones.push_back(zone);
    }
    return zones;
}

// Both the domains and the encryption boxes go by this number, so that they agree on which domains
// have a server.
int passive_servers(const site &s) { return s.runs_on_cpu_boards() ? 0 : s.share(240, 1); }

// Domain 0 comes with the database. The first of the others have a passive call server that is brought up to
// date on Sunday nights.
void add_domains(site &s) {
    constexpr int weekly = 1, sunday = 7;
    const std::vector<int> zones = time_zones();
    // Only addresses are added for domain 0, since a second row for it would collide with the one
    // that is there.
    add_addresses(s, 0);
    for (int domain = 1; domain < s.ip_domains; ++domain) {
        // Domains 1 up to the number of servers have one. The others get a SIP proxy instead, at
        // host 2 of their first subnet.
        const bool has_server = domain <= passive_servers(s);
        s.row<ipdomain_table>([&](auto &row) {
            row.domain_id = domain;
            row.domain_name = formatted("Branch %d", domain);
            row.Dom_maxVConnex = 30;
            // The zones are dealt out in turn: with three of them, domain 4 gets the second.
            row.time_zone_id = zones[domain % zones.size()];
            row.trunkgrp_id = row.Tandem_Primary_Dom = row.Tandem_CAC_Factor = -1;
            row.SIP_SurviMode = !has_server;
            // Host 1 of subnet 0 is the server's address here, in its own row below and in the
            // encryption table; the three must stay the same.
            if (has_server) row.backup_ip_addr = address(domain, 0, 1);
        });
        add_addresses(s, domain);
        if (has_server)
            s.row<scsaddr_table>([&](auto &row) {
                row.IPAddress = address(domain, 0, 1);
                row.IPNetmask = "255.255.255.0";
                row.Name = formatted("passive%d", domain);
                row.UpdateType = weekly;
                row.UpdateDay = sunday;
                row.UpdateTime = "2:30";
            });
        else
            s.row<domain_qevsip_table>([&](auto &row) {
                row.domainId = domain;
                row.sip_proxy_addr = address(domain, 0, 2);
                row.sip_proxy_port = 5060;
            });
    }
}

// Protects the first or last board of a type. One that has a module is its own box.
void protect_board(site &s, int board_type, protected_type protection, bool last) {
    hardconf_table board;
    std::vector<place> boards;
    // Each row is read into board before the callback looks at it. The racks must have been added
    // by then, with at least one board of the type, as the first or last one found is used without
    // a test.
    read_rows(board, [&] {
        if (board.cpl_type == board_type) boards.push_back({board.crystal, board.cpl_nb});
    });
    const place at = last ? boards.back() : boards.front();
    s.row<crypaddr_table>([&](auto &row) {
        row.type = protection;
        row.csipad = formatted("10.1.%d.%d", at.crystal, at.coupler + 1);
        if (protection == gateway_behind_box) row.boxipad = formatted("10.1.%d.250", at.crystal);
        row.position = 100 * at.crystal + at.coupler;
    });
}

// The signalling is protected, and so are four boards and the passive call servers.
void add_encryption(site &s) {
    s.write("lanpbx.cfg", "TYPE=A VERSION=1 IP_CPU1=10.0.0.1 IP_CPU2=10.0.0.2 SECURITY=PROTECT QEV-SIP\n");
    // The first and the last board of this type are protected in different ways. There must be two
    // of them, or both rows would describe the same position.
    protect_board(s, peldu3_board, gateway_behind_box, false);
    protect_board(s, peldu3_board, main_board_with_module, true);
    protect_board(s, wft3_board, other_board_with_module, true);
    protect_board(s, rack_ip_board, main_board_with_module, true);
    // Four entries of the table are already taken by the boards above, hence the limit. Row n
    // belongs to domain 1 + n, because domain 0 has no server; on CPU boards there are no such
    // rows at all.
    s.rows<crypaddr_table>(std::min(passive_servers(s), no_crypt_entry - 4), [](auto &row, int n) {
        row.type = protected_cpu;
        row.csipad = address(1 + n, 0, 1);
        row.boxipad = address(1 + n, 0, 3);
        row.position = no_position;
    });
}

void add_sip(site &s) {
    s.run(
        "UPDATE SIPGWSYST SET subnetwork = 0, trunk_group = ?, DNS_localDomName = 'example.org', "
        "DNS1_ip_address = '10.0.0.53'",
        {sip_trunk_group});
    // The SIP sets have their name first, then the other stations; the first of them has two.
    const auto station = [&](int n) {
        // Counting starts at the first SIP set and wraps round to station 0 after the last
        // station.
        return number(station_numbers, (s.stations[sip_extensions].first + n) % s.all_stations());
    };
    s.rows<sipdict_table>(s.share(most_sip_entries), [&](auto &row, int n) {
        // Entries 0 and 1 both go to the first SIP set, told apart by Url_Index; from there entry
        // n belongs to station n - 1. More entries than stations plus one would wrap round and
        // repeat a number with index 0.
        row.Mcdu = station(std::max(n - 1, 0));
        row.Url_Index = n == 1;
        row.Url_Name = formatted("user%d", n);
        row.Url_Domain = "example.org";
    });
    s.rows<sipauth_table>(s.share(most_sip_entries), [&](auto &row, int n) {
        row.Mcdu = station(n);
        row.Sip_Passwd = "s3cret7319";
    });
    s.rows<sipextgw_table>(s.share(1000), [](auto &row, int n) {
        row.sipextgw_index = n;
        row.URL_domain = formatted("carrier%d.example.org", n);
        row.port_number = 5060;
        row.trunk_number = sip_trunk_group;
        // Gateways 0 to 599 form 300 pools of two, and those behind them are in none. As only odd
        // gateways have a certificate, each pool has one with and one without.
        row.pool_number = n < 600 ? n / 2 : -1;
        if (n % 2 == 1) row.certificate = "0123456789abcdef0123456789abcdef01234567";
        row.outgoing_password = row.incoming_password = "s3cret7319";
    });
    s.rows<country_code_table>(s.share(200), [](auto &row, int n) {
        row.code_prefix = std::to_string(200 + n);
        row.country_value = 200 + n;
    });
    s.rows<trustipad_table>(s.share(100),
                            [](auto &row, int n) { row.trustipad = formatted("10.4.0.%d", n); });
    s.rows<quaripad_table>(s.share(100), [](auto &row, int n) { row.quaripad = formatted("10.5.0.%d", n); });
}

void add_servers(site &s) {
    s.rows<gatekeeper_table>(s.share(255), [](auto &row, int n) {
        row.Gatekeeper_Id = n;
        row.gatekeeper_IP_addr = formatted("10.6.0.%d", n);
    });
    s.rows<lst164gk_table>(s.share(32), [](auto &row, int n) { row.lst164gkId = n; });
    // Ten numbers to each list: row 25 belongs to list 2. The count must stay ten times that of
    // the lists above, or some would have no numbers or numbers no list.
    s.rows<nue164gk_table>(10 * s.share(32), [](auto &row, int n) {
        row.lst164gkId = n / 10;
        row.isdn_number = outside_number(n);
    });
    s.rows<ldapdir_table>(s.share(5), [](auto &row, int n) {
        row.dir_id = 1 + n;
        row.name = "directory.example.org";
        row.port_nr = 389;
        row.passwd = "s3cret7319";
    });
    s.rows<riplog_table>(s.share(240), [](auto &row, int n) {
        row.logger_IP_index = n;
        row.logger_IP_addr = formatted("10.7.0.%d", n);
    });
}

}  // namespace

void add_ip_telephony(site &s) {
    add_domains(s);
    add_encryption(s);
    add_sip(s);
    add_servers(s);
}
