// Copies the rows of the SIP tables into sip_gateway.h, the gateway's own first; then the steps in the order
// of the check, and the changes that the management makes.
#include "iptel/sip/sip_tables.h"

#include <algorithm>
#include <charconv>
#include <cstdio>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/is_one_of.h"
#include "base/process.h"
#include "check/row_loop.h"
#include "iptel/cs_addresses.h"
#include "iptel/sip/sip_directory.h"
#include "schema/sip.h"
#include "translator/tables/country_codes.h"

namespace {

// An empty text passes, and so does a leading hyphen; a caller that minds either must test for it
// itself.
bool has_only_host_characters(const std::string &text) {
    return text.find_first_not_of("abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789-.") ==
           text.npos;
}

bool is_address_or_empty(const std::string &text) {
    return isIPv4address(text.c_str(), true) || isIPv6address(text.c_str(), true);
}

// Only the first match goes and the rest keep their order: deleting A from A, B, A leaves B, A.
bool delete_first(std::vector<std::string> &list, const std::string &address) {
    const auto found = std::ranges::find(list, address);
    if (found == list.end()) return false;
    list.erase(found);
    return true;
}

// URL_inst_domain and URL_inst_hostname are not copied, so they keep what gateway_sip held before
// the call. The fields bear the names of their columns, and a new column needs its line here.
void copy_columns(const sipgwsyst_table &row, sip_gateway_system &gateway) {
    gateway.subnetwork = row.subnetwork;
    gateway.trunk_group = row.trunk_group;
    gateway.URL_gw_domain = row.URL_gw_domain;
    gateway.DNS_localDomName = row.DNS_localDomName;
    gateway.proxy_address = row.proxy_address;
    // The cast reduces modulo 65536, so a column value of -1 would become port 65535.
    gateway.proxy_port = static_cast<std::uint16_t>(row.proxy_port);
    gateway.outbound_proxy = byte(row.outbound_proxy);
    gateway.proxy_transport = byte(row.proxy_transport);
    gateway.SessionTimerMethod = byte(row.SessionTimerMethod);
    gateway.DNS_type = byte(row.DNS_type);
    gateway.DNS1_ip_address = address_as_written(row.DNS1_ip_address);
    gateway.DNS2_ip_address = address_as_written(row.DNS2_ip_address);
    gateway.force_prack = low_bit(row.force_prack);
    gateway.sipCac = low_bit(row.sipCac);
    gateway.SDP = low_bit(row.SDP);
    gateway.sip_info = low_bit(row.sip_info);
    gateway.sip_bool1 = low_bit(row.sip_bool1);
    gateway.sip_bool2 = low_bit(row.sip_bool2);
    gateway.sip_bool3 = low_bit(row.sip_bool3);
    gateway.sip_bool4 = low_bit(row.sip_bool4);
    gateway.payload = row.payload;
    gateway.sip_short1 = row.sip_short1;
    gateway.sip_short2 = row.sip_short2;
    gateway.sipSubsMinDuration = row.sipSubsMinDuration;
    gateway.sipSubsMaxDuration = row.sipSubsMaxDuration;
    gateway.sipSessionTimer = row.sipSessionTimer;
    gateway.sipMinSessionTimer = row.sipMinSessionTimer;
}

void copy_columns(const siproxy_table &row, sip_proxy_parameters &proxy) {
    proxy.initial_time_out = row.initial_time_out;
    proxy.timer_tls = row.timer_tls;
    proxy.reTransNoInvite = row.reTransNoInvite;
    proxy.timer_t2 = row.timer_t2;
    proxy.DnsTimerOverflow = row.DnsTimerOverflow;
    proxy.recursion = byte(row.recursion);
    proxy.auth_method = byte(row.auth_method);
    proxy.auth_realm = row.auth_realm;
    proxy.only_auth_in_calls = low_bit(row.only_auth_in_calls);
    proxy.moveToTCP = low_bit(row.moveToTCP);
    proxy.fwk_period = row.fwk_period;
    proxy.fwk_nb_msg = row.fwk_nb_msg;
    proxy.fwk_quarantine = row.fwk_quarantine;
}

void copy_names(const sipextgw_table &row, sip_external_gateway &gateway) {
    gateway.URL_domain = row.URL_domain;
    gateway.domain = row.domain;
    gateway.realm = row.realm;
    gateway.enrg_extgw_id = row.enrg_extgw_id;
    gateway.outbound_proxy = row.outbound_proxy;
    gateway.outbound_proxy_user = row.outbound_proxy_user;
    gateway.outgoing_username = row.outgoing_username;
    gateway.outgoing_password = row.outgoing_password;
    gateway.incoming_username = row.incoming_username;
    gateway.incoming_password = row.incoming_password;
    gateway.DNS1_ip_address = address_as_written(row.DNS1_ip_address);
    gateway.DNS2_ip_address = address_as_written(row.DNS2_ip_address);
    gateway.pcs_ipaddress = address_as_written(row.pcs_ipaddress);
}

void copy_numbers(const sipextgw_table &row, sip_external_gateway &gateway) {
    gateway.port_number = static_cast<std::uint16_t>(row.port_number);
    gateway.transport_type = byte(row.transport_type);
    gateway.auth_method = byte(row.auth_method);
    gateway.gw_type = byte(row.gw_type);
    gateway.srtp = byte(row.srtp);
    gateway.sip_100relOutbound = byte(row.sip_100relOutbound);
    gateway.sip_100relInbound = byte(row.sip_100relInbound);
    gateway.DNS_type = byte(row.DNS_type);
    gateway.payload = row.payload;
    gateway.trunk_number = row.trunk_number;
    gateway.pool_number = row.pool_number;
    gateway.reTransNoRegOpt = row.reTransNoRegOpt;
    gateway.supervision_timer = row.supervision_timer;
    gateway.registration_timer = row.registration_timer;
}

// Two flags are not plain copies: each is also switched on by another column of the same row.
void copy_flags(const sipextgw_table &row, sip_external_gateway &gateway) {
    gateway.SDP = low_bit(row.SDP);
    gateway.prack = low_bit(row.prack);
    gateway.clir = low_bit(row.clir);
    gateway.sip_info = low_bit(row.sip_info);
    gateway.p_asserted = low_bit(row.p_asserted);
    gateway.send_tg_algo = low_bit(row.send_tg_algo);
    gateway.to_EMS = low_bit(row.to_EMS);
    // Any srtp other than 0 forces this on: srtp 2 with a column of 0 still gives true.
    gateway.reInviteWoSDP = row.srtp != 0 || low_bit(row.reInviteWoSDP);
    gateway.dnsAddressInCache = low_bit(row.dnsAddressInCache);
    gateway.outgoingOnly = low_bit(row.outgoingOnly);
    gateway.ext_fwd = low_bit(row.ext_fwd);
    gateway.sip_bool3 = low_bit(row.sip_bool3);
    gateway.contactIpAd = low_bit(row.contactIpAd);
    gateway.PAssertedid = low_bit(row.PAssertedid);
    gateway.TrustedAPassid = low_bit(row.TrustedAPassid);
    // Reads the to_EMS set a few lines above, not the row, so that assignment must stay ahead of
    // this one.
    gateway.TrustFrmHeader = gateway.to_EMS || low_bit(row.TrustFrmHeader);
    gateway.Diversion_Header = low_bit(row.Diversion_Header);
    gateway.SDPRelayExtCallFwd = low_bit(row.SDPRelayExtCallFwd);
    gateway.RegOnProxyDiscovery = low_bit(row.RegOnProxyDiscovery);
    gateway.SDPTransOverride = low_bit(row.SDPTransOverride);
}

// Turns each pair of hexadecimal digits, in either case, into one byte: "0a1B" gives 0x0a and 0x1b
// and a size of 2. An odd last digit makes a byte of its own, so "abc" ends in 0x0c. Bytes are
// appended at certificate_size, which must therefore start at 0. The array has room for 20 bytes,
// which is 40 digits.
void read_certificate(std::string_view digits, sip_external_gateway &gateway) {
    for (std::size_t at = 0; at < digits.size(); at += 2) {
        const std::string_view pair = digits.substr(at, 2);
        std::from_chars(pair.data(), pair.data() + pair.size(),
                        gateway.certificate[gateway.certificate_size++], 16);
    }
}

// Builds one gateway from its row, enters it in sip_extgw and then gives it a seat in its pool.
// The index must lie in 0 to 999 and a pool number in 0 to 299, the bounds of the two arrays.
void load_external_gateway(const sipextgw_table &row) {
    // The same -1 marks a row without a pool and a free seat in a pool.
    constexpr std::int16_t none = -1;
    sip_external_gateway *&place = sip_extgw[row.sipextgw_index];
    sip_external_gateway *gateway = newtel<sip_external_gateway>();
    // Without memory the place keeps its null pointer and the pool is left alone, so no pool names
    // a gateway that was not made.
    if (gateway == nullptr) return sgnalinc_newtel("SIPEXTGW", "Sip external gateway", row.sipextgw_index);
    copy_names(row, *gateway);
    copy_numbers(row, *gateway);
    copy_flags(row, *gateway);
    read_certificate(sup_blank(row.certificate), *gateway);
    // Entered only once it is completely filled.
    place = gateway;

    if (row.pool_number == none) return;
    auto &members = sip_pool[row.pool_number].gateways;
    // Seats go in the order of the rows. For rows 9, 3 and 5 of pool 7 the seats become 9 and 3;
    // gateway 5 finds none free, yet stays in sip_extgw and keeps its pool_number.
    if (const auto free = std::ranges::find(members, none); free != members.end()) *free = row.sipextgw_index;
}

}  // namespace

// Starts from the defaults of sip_gateway_system, so without a row the gateway still has, for
// example, payload 97 and a session timer of 1800. Each row read overwrites the one before; more
// than one is reported at the end.
void ini_sipgwsyst() {
    gateway_sip = {};
    sip_alarm_counter = 1;
    SIPTracesFilters = {};
    sipgwsyst_table row;
    // The writer of the name servers takes texts, while gateway_sip holds converted addresses, so
    // the texts are kept beside it.
    std::string first_server, second_server;
    const int rows = load_rows(
        row, "SIPGWSYST",
        [&] {
            copy_columns(row, gateway_sip);
            first_server = sup_blank(row.DNS1_ip_address);
            second_server = sup_blank(row.DNS2_ip_address);
        },
        [] { sgnalinc_longjmp("SIPGWSYST", "Sip gateway system", 0); });
    // A negative result is no row count, so the checks that build on the rows are passed over.
    if (rows >= 0) {
        // A minimum of 1800 with a maximum of 600 is reported, but both values stay as read. The
        // defaults, 1800 and 86400, pass.
        if (gateway_sip.sipSubsMaxDuration < gateway_sip.sipSubsMinDuration)
            sgnalinc_data_inconsistent("SIPGWSYST", "", "Dur.: max < min");
        // Empty texts make the call below erase what was written earlier. That is right for a
        // table without a row, but not for one whose reading broke off, hence this condition.
        if (was_read_whole("SIPGWSYST"))
            exec_resolve_adns_file(sup_blank(gateway_sip.DNS_localDomName.c_str()), first_server,
                                   second_server);
        report_row_count({"SIPGWSYST", at_most, 1}, rows);
    }
    // Runs whatever became of the reading above, since it queries the tables itself.
    check_tg();
}

// Asks the database and not gateway_sip, so it judges the row as it stands at the time of the
// call. Both variables start at 0: without a row, group stays 0 and the check ends as it does for
// a gateway with no trunk group.
void check_tg() {
    const auto is_sip_kind = [](int is_comp) { return is_one_of(is_comp, {5, 6}); };
    std::int16_t group = 0, kind = 0;
    sql2("SELECT trunk_group INTO FROM SIPGWSYST;", {group});
    if (group < 1) return;
    std::int32_t rows = 0;
    sql2("SELECT is_comp INTO FROM TRK_GRP_OVW WHERE trunkgrp_id = ?;", {kind}, {group}, &rows);
    // The row count tells a missing group from one of another kind; kind alone would be 0 for a
    // group that is not there. Only 5 and 6 pass as SIP.
    if (rows == 0)
        sgnalinc_data_inconsistent("SIPGWSYST", "", "SIP Trunk Group missing");
    else if (!is_sip_kind(kind))
        sgnalinc_data_inconsistent("SIPGWSYST", "",
                                   "Trunk Group assigned in SIP Gateway is not SIP Trunk group");
}

// Chooses between two calls of the program. With a domain and a first server it passes these, and
// the second server if there is one; if either is empty it passes only --erase, even when a second
// server is given.
bool exec_resolve_adns_file(const std::string &domain, const std::string &first_server,
                            const std::string &second_server) {
    std::vector<std::string> arguments = {"write_sip_dns", "--erase"};
    if (!domain.empty() && !first_server.empty()) {
        // A domain that begins with a hyphen could be taken for an option such as --erase. The
        // texts are tested before anything is started, so a refusal leaves the earlier settings as
        // they are.
        if (!has_only_host_characters(domain) || domain.starts_with('-') ||
            !is_address_or_empty(first_server) || !is_address_or_empty(second_server))
            return false;
        arguments = {"write_sip_dns", domain, first_server};
        if (!second_server.empty()) arguments.push_back(second_server);
    }
    return fexeclp("/KRV3bin/oneshot/kzpl/write_sip_dns", arguments) > 0;
}

// The dictionary compares domains with the exchange's own names, so gateway_sip decides which rows
// count as duplicates. Of two rows with the same URL the first read stays.
void ini_sipdict() {
    sip_dictionnary.init();
    sipdict_table row;
    load_rows(
        row, "SIPDICT",
        [&] {
            // SIPDICT_OK is zero, so only a refusal enters the branch. It is reported with the
            // number and its code, and the reading goes on with the next row.
            if (const int refusal =
                    sip_dictionnary.add(row.Mcdu.c_str(), byte(row.Url_Index), row.Url_Name, row.Url_Domain,
                                        byte(row.Url_Origin), byte(row.Url_Type)))
                sgnalinc_data_inconsistent("SIPDICT", row.Mcdu, refusal);
        },
        [&] { sgnalinc_longjmp("SIPDICT", "SIP Dictionnary", row.Mcdu); });
}

// Follows the pattern of ini_sipdict. A refused row is reported by number and code, without its
// password.
void ini_sipauth() {
    sip_authentification.init();
    sipauth_table row;
    load_rows(
        row, "SIPAUTH",
        [&] {
            if (const int refusal = sip_authentification.add(row.Mcdu.c_str(), row.Sip_Passwd.c_str()))
                sgnalinc_data_inconsistent("SIPAUTH", row.Mcdu, refusal);
        },
        [&] { sgnalinc_longjmp("SIPAUTH", "SIP Authentification", row.Mcdu); });
}

void ini_country_code() {
    country_code.init();
    country_code_table row;
    load_rows(
        row, "COUNTCOD",
        [&] {
            const std::string code = sup_blank(row.code_prefix);
            // If a code already kept begins the new one, insert is not even called: after "33", a
            // "331" is reported and left out. A code that insert itself refuses is reported in the
            // same way.
            if (country_code.get_pfx(code) > 0 || !country_code.insert(code.c_str()))
                sgnalinc_data_inconsistent("COUNTCOD", "", "prefix = " + code);
        },
        [&] { sgnalinc_longjmp("COUNTCOD", "Country code", row.code_prefix); });
}

void ini_siproxy() {
    // The defaults stay in force when the table has no row.
    sip_proxy = {};
    siproxy_table row;
    load_rows(
        row, {"SIPROXY", at_most, 1}, [&] { copy_columns(row, sip_proxy); },
        [] { sgnalinc_longjmp("SIPROXY", "SIP Proxy", 0); });
}

void ini_sipreg() {
    sip_registrar = {};
    sipreg_table row;
    load_rows(
        row, {"SIPREG", at_most, 1},
        [&] {
            // The values are matched by position, so their order must be that of the fields in
            // sip_registrar_parameters. The two expiry dates share a type, and exchanging them
            // would go unnoticed by the compiler.
            sip_registrar = {byte(row.declared_sets), row.min_expiry_date, row.max_expiry_date};
        },
        [] { sgnalinc_longjmp("SIPREG", "SIP Registrar", 0); });
}

// Both arrays are reset before the first row, since each row may write to both. The limit of 1000
// rows matches the places 0 to 999.
void ini_sipextgw() {
    sip_extgw = {};
    sip_pool = {};
    sipextgw_table row;
    load_rows(
        row, {"SIPEXTGW", at_most, 1000}, [&] { load_external_gateway(row); },
        [&] { sgnalinc_longjmp("SIPEXTGW", "Sip external gateway", row.sipextgw_index); });
}

// Texts are appended as they come, so an address in two rows stands in the list twice.
void ini_trustipad() {
    list_trusted_ip_ad.clear();
    trustipad_table row;
    load_rows(
        row, "TRUSTIPAD", [&] { insert_trustipad(row.trustipad.c_str()); },
        [&] { sgnalinc_longjmp("TRUSTIPAD", "Trusted IP Address", row.trustipad); });
}

void ini_quaripad() {
    list_Quaranted_ip_ad.clear();
    quaripad_table row;
    load_rows(
        row, "QUARIPAD", [&] { insert_quaripad(row.quaripad.c_str()); },
        [&] { sgnalinc_longjmp("QUARIPAD", "Quaranted IP Address", row.quaripad); });
}

void insert_trustipad(const std::string &address) { list_trusted_ip_ad.push_back(address); }
void insert_quaripad(const std::string &address) { list_Quaranted_ip_ad.push_back(address); }
bool delete_trustipad(const std::string &address) { return delete_first(list_trusted_ip_ad, address); }
bool delete_quaripad(const std::string &address) { return delete_first(list_Quaranted_ip_ad, address); }

// The characters are tested first, so a name such as "x'y" never reaches the database. The UPDATE
// has no condition and applies to the whole table. Empty names pass the test. gateway_sip is not
// touched here.
bool update_host_in_sipgwsyst(const std::string &domain, const std::string &hostname) {
    return has_only_host_characters(domain) && has_only_host_characters(hostname) &&
           sql1("UPDATE SIPGWSYST SET URL_inst_domain = ?, URL_inst_hostname = ?;", {domain, hostname}) ==
               sql_done;
}

// A route is shared and counts its users. With two users, the first release only lowers the count
// to 1; the second brings it to 0 and clears the hops. A released gateway is marked with
// no_server_route, so releasing it again changes nothing.
void rstservroute_one(sip_external_gateway &gateway) {
    if (gateway.server_route == no_server_route) return;
    sip_server_route &route = sip_servroute[gateway.server_route];
    // Keeps the count from falling below zero.
    if (route.users == 0) return;
    if (--route.users == 0) route.hops = {};
    gateway.server_route = no_server_route;
}

// The bars around the texts make empty ones and trailing blanks visible.
void dump_gateway_sip() {
    std::printf(" res %d tg %d \n", gateway_sip.subnetwork, gateway_sip.trunk_group);
    std::printf("url install |%s|\n", gateway_sip.URL_inst_domain.c_str());
    std::printf("url gw |%s|\n", gateway_sip.URL_gw_domain.c_str());
    std::printf("url hostname |%s|\n", gateway_sip.URL_inst_hostname.c_str());
    std::printf("proxy addr |%s|\n", gateway_sip.proxy_address.c_str());
}
