// IP domains and their passive call servers, the identities and settings of IP sets, SIP, and other servers.
#include "schema/ip.h"
#include "schema/ip_phones.h"
#include "schema/sip.h"
#include "schema/stations.h"
#include "support/exchange/site.h"

namespace {

// Domain 0 comes with the database. Each of the others has five subnets, and the first ones have a passive
// call server that is brought up to date on Sunday nights.
void add_domains(site &s) {
    constexpr int subnets = 5, weekly = 1, sunday = 7;
    const auto address = [](int domain, int subnet, int host) {
        return formatted("10.%d.%d.%d", 100 + domain / 50, domain % 50 * subnets + subnet, host);
    };
    for (int domain = 1; domain < s.ip_domains; ++domain) {
        const bool has_server = domain <= s.share(240, 1);
        s.row<ipdomain_table>([&](auto &row) {
            row.domain_id = domain;
            row.domain_name = formatted("Branch %d", domain);
            row.Dom_maxVConnex = 30;
            row.trunkgrp_id = row.Tandem_Primary_Dom = row.Tandem_CAC_Factor = -1;
            row.SIP_SurviMode = !has_server;
            if (has_server) row.backup_ip_addr = address(domain, 0, 1);
        });
        s.rows<ipdomainaddr_table>(subnets, [&](auto &row, int subnet) {
            row.domain_id = domain;
            row.ipaddress_low = address(domain, subnet, 0);
            row.ipaddress_mask = "255.255.255.0";
        });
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

void add_phones(site &s) {
    for (const station_range &sets : {s.stations[older_ip_sets], s.stations[ip_sets]})
        s.rows<ipphone_table>(sets.count, [&](auto &row, int n) {
            row.nulog = sets.nulog(n);
            row.mac_station_add = formatted("02:00:00:00:%02x:%02x", row.nulog / 256, row.nulog % 256);
        });
    s.row<resappacc_table>([](auto &row) {
        row.appli_id = "A001";
        row.appli_name = "Menu of the day";
    });
    s.rows<cosappli_table>(s.share(32), [](auto &row, int n) {
        row.appli_cos_id = n;
        row.appli_id = "A001";
        row.priority = 1;
    });
    s.rows<qev_param_table>(s.stations[ip_sets].count, [&](auto &row, int n) {
        row.nulog = s.stations[ip_sets].nulog(n);
        row.AppliCosId = row.PhoneCosId = n % 32;
    });
    s.rows<grindu_param_table>(s.stations[sip_extensions].count, [&](auto &row, int n) {
        row.nulog = s.stations[sip_extensions].nulog(n);
        row.PhoneCosId = n % 32;
    });
}

void add_sip(site &s) {
    s.run(
        "UPDATE SIPGWSYST SET subnetwork = 0, trunk_group = ?, DNS_localDomName = 'example.org', "
        "DNS1_ip_address = '10.0.0.53'",
        {sip_trunk_group});
    for (const station_range &sets : {s.stations[sip_extensions], s.stations[sip_devices]}) {
        s.rows<sipdict_table>(sets.count, [&](auto &row, int n) {
            row.Mcdu = sets.number(n);
            row.Url_Name = "user" + sets.number(n);
            row.Url_Domain = "example.org";
        });
        s.rows<sipauth_table>(sets.count, [&](auto &row, int n) {
            row.Mcdu = sets.number(n);
            row.Sip_Passwd = "s3cret7319";
        });
    }
    s.rows<sipextgw_table>(s.share(1000), [](auto &row, int n) {
        row.sipextgw_index = n;
        row.URL_domain = formatted("carrier%d.example.org", n);
        row.port_number = 5060;
        row.trunk_number = sip_trunk_group;
        row.pool_number = -1;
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
    add_phones(s);
    add_sip(s);
    add_servers(s);
}
