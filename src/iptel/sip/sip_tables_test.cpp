/*
 * Runs the loading steps against small test databases and compares the globals they fill with the
 * rows put in. Most tests name their tables, insert rows, call a step and then look at the result;
 * where the step should have nothing to report, its captured output must be empty. The globals
 * outlive a test, so some tests put them back at the end. Besides the gateway tables, the
 * translation of causes and the contexts for SIP channels are covered.
 */
#include "iptel/sip/sip_tables.h"

#include <gtest/gtest.h>

#include "check/system_options.h"
#include "iptel/sip/sdp_contexts.h"
#include "iptel/sip/sip_causes.h"
#include "schema/sip.h"
#include "support/copied_columns.h"
#include "support/printed.h"
#include "support/test_database.h"

namespace {

// Three gateways ask for pool 7, which has two seats. They are inserted as 9, 3, 5, so the
// expected pair also shows that the order of reading decides and not the index.
TEST(sip_tables, external_gateways_fill_their_pools) {
    test_database database{"SIPEXTGW"};
    database.insert("SIPEXTGW", "sipextgw_index, pool_number, srtp, to_EMS, certificate",
                    {"9, 7, 2, 0, '0a1B'", "3, 7, 0, 1, ''", "5, 7, 0, 0, '" + std::string(40, 'f') + "'"});
    EXPECT_EQ(printed_by(ini_sipextgw), "");
    EXPECT_EQ(sip_pool[7].gateways, (std::array<std::int16_t, 2>{9, 3}));
    EXPECT_EQ(sip_extgw[9]->certificate_size, 2);
    EXPECT_EQ(sip_extgw[9]->certificate[1], 0x1b);
    // Forty digits fill the certificate array to its last byte.
    EXPECT_EQ(sip_extgw[5]->certificate_size, 20);
    // Gateway 9 has srtp but not to_EMS, gateway 3 the reverse, so each derived flag is seen both
    // on and off.
    EXPECT_TRUE(sip_extgw[9]->reInviteWoSDP && !sip_extgw[9]->TrustFrmHeader);
    EXPECT_TRUE(!sip_extgw[3]->reInviteWoSDP && sip_extgw[3]->TrustFrmHeader);

    // Two users, to match the two gateways that are put on route 1 next.
    sip_servroute[1] = {{"hop"}, 2};
    sip_extgw[9]->server_route = sip_extgw[3]->server_route = 1;
    // Gateway 9 is released twice on purpose. Were the second release counted, the route would
    // already be empty although gateway 3 still uses it.
    for (int gateway : {9, 9}) rstservroute_one(*sip_extgw[gateway]);
    EXPECT_EQ(sip_servroute[1].hops[0], "hop");
    rstservroute_one(*sip_extgw[3]);
    EXPECT_TRUE(sip_servroute[1].hops[0].empty());
}

// For each table, the first function adjusts a patterned row and the second loads it and compares.
// The field lists are generic functions applied to both the row and the struct, which works
// because columns and fields share their names. Fields that are converted or derived, such as
// addresses, certificate, reInviteWoSDP and TrustFrmHeader, are left out of the lists.
TEST(sip_tables, each_column_has_its_field) {
    test_database database{"SIPGWSYST", "SIPROXY", "SIPREG", "SIPEXTGW"};
    with_patterned_rows<sipgwsyst_table>(
        [](auto &row) { row.DNS1_ip_address = "no address"; },  // so that no program is started
        [](const auto &row) {
            // The output is not compared: patterned durations or a patterned trunk group may well
            // give cause for a report.
            printed_by(ini_sipgwsyst);
            expect_copied(gateway_sip, row, [](const auto &of) {
                return values(of.subnetwork, of.trunk_group, of.URL_gw_domain, of.DNS_localDomName,
                              of.proxy_address, of.proxy_port, of.outbound_proxy, of.proxy_transport,
                              of.SessionTimerMethod, of.DNS_type, of.force_prack, of.sipCac, of.SDP,
                              of.sip_info, of.sip_bool1, of.sip_bool2, of.sip_bool3, of.sip_bool4);
            });
            expect_copied(gateway_sip, row, [](const auto &of) {
                return values(of.payload, of.sip_short1, of.sip_short2, of.sipSubsMinDuration,
                              of.sipSubsMaxDuration, of.sipSessionTimer, of.sipMinSessionTimer);
            });
        });
    // Later tests should not meet the patterned names and numbers.
    gateway_sip = {};
    with_patterned_rows<siproxy_table>(
        [](auto &) {},
        [](const auto &row) {
            EXPECT_EQ(printed_by(ini_siproxy), "");
            expect_copied(sip_proxy, row, [](const auto &of) {
                return values(of.initial_time_out, of.timer_tls, of.reTransNoInvite, of.timer_t2,
                              of.DnsTimerOverflow, of.recursion, of.auth_method, of.auth_realm,
                              of.only_auth_in_calls, of.moveToTCP, of.fwk_period, of.fwk_nb_msg,
                              of.fwk_quarantine);
            });
        });
    with_patterned_rows<sipreg_table>([](auto &) {},
                                      [](const auto &row) {
                                          EXPECT_EQ(printed_by(ini_sipreg), "");
                                          expect_copied(sip_registrar, row, [](const auto &of) {
                                              return values(of.declared_sets, of.min_expiry_date,
                                                            of.max_expiry_date);
                                          });
                                      });
    with_patterned_rows<sipextgw_table>(
        [](auto &row) {
            // The highest place in sip_extgw.
            row.sipextgw_index = 999;
            // Keeps the gateway out of the pools, whose numbers end at 299.
            row.pool_number = -1;
            // Patterned text need not be hexadecimal digits; an empty one gives read_certificate
            // nothing to convert.
            row.certificate = "";
        },
        [](const auto &row) {
            EXPECT_EQ(printed_by(ini_sipextgw), "");
            const sip_external_gateway &made = *sip_extgw[999];
            expect_copied(made, row, [](const auto &of) {
                return values(of.URL_domain, of.domain, of.realm, of.enrg_extgw_id, of.outbound_proxy,
                              of.outbound_proxy_user, of.outgoing_username, of.outgoing_password,
                              of.incoming_username, of.incoming_password, of.port_number, of.transport_type,
                              of.auth_method, of.gw_type, of.srtp, of.sip_100relOutbound,
                              of.sip_100relInbound, of.DNS_type, of.payload, of.trunk_number,
                              of.reTransNoRegOpt, of.supervision_timer, of.registration_timer);
            });
            expect_copied(made, row, [](const auto &of) {
                return values(of.SDP, of.prack, of.clir, of.sip_info, of.p_asserted, of.send_tg_algo,
                              of.to_EMS, of.dnsAddressInCache, of.outgoingOnly, of.ext_fwd, of.sip_bool3,
                              of.contactIpAd, of.PAssertedid, of.TrustedAPassid, of.Diversion_Header,
                              of.SDPRelayExtCallFwd, of.RegOnProxyDiscovery, of.SDPTransOverride);
            });
        });
}

TEST(sip_tables, only_host_names_reach_the_gateway_row) {
    test_database database{"SIPGWSYST"};
    // The UPDATE changes existing rows only, so there must be one.
    database.insert("SIPGWSYST", "sipgw_index", {"0"});
    EXPECT_FALSE(update_host_in_sipgwsyst("a.org", "x'y"));
    EXPECT_TRUE(update_host_in_sipgwsyst("a.org", "pbx-1"));
    // Room for the 50 characters of a sip_text and the terminating zero.
    char name[51];
    sql2("SELECT URL_inst_hostname INTO FROM SIPGWSYST;", {name});
    EXPECT_STREQ(name, "pbx-1");
}

// Response 404 takes its cause from the inserted row, while 486, which has no row in ERSIPCH, must
// still give 17. Cause 44 has no row either, yet is expected to give 486, the response in the row
// for cause 300.
TEST(sip_tables, rows_change_the_translation_of_causes) {
    test_database database{"ERSIPCH", "ERCHSIP"};
    database.insert("ERSIPCH", "sip_response, chcause", {"404, 16"});
    database.insert("ERCHSIP", "chcause, sip_response", {"300, 486"});
    // The operands of + may be evaluated in either order, so this relies on neither step needing
    // the other.
    EXPECT_EQ(printed_by(ini_ersipch) + printed_by(ini_erchsip), "");
    EXPECT_EQ(pt_tab_ersipch[GetIndex(404)].chcause, 16);
    EXPECT_EQ(pt_tab_ersipch[GetIndex(486)].chcause, 17);
    EXPECT_EQ(pt_tab_erchsip[GetChIndex(44)].sip_response, 486);
    EXPECT_EQ(GetIndex(610), 35);
    EXPECT_EQ(GetChIndex(128), 57);
}

// The table of contexts is built anew by each call of ini_tab_sdp, so the test adds rows between
// the calls and watches the total grow.
TEST(sip_tables, each_channel_of_a_sip_access_has_a_context) {
    test_database database{"ADRFICT"};
    systemOption[406] = 1;
    ini_tab_sdp();
    EXPECT_EQ(currMaxSipTrunk, 0);
    // A failed ASSERT_EQ leaves only this function, not the whole test.
    const auto add = [](int first, int last, int asso_cr) {
        for (int i = first; i <= last; ++i)
            ASSERT_EQ(sql1("INSERT INTO ADRFICT (type, instance, asso_cr, position) VALUES (4, ?, ?, ?);",
                           {i, asso_cr, i}),
                      0);
    };
    add(1, 2, -1);
    add(3, 5, 0);
    ini_tab_sdp();
    EXPECT_EQ(currMaxSipTrunk, 68);
    // Two accesses with asso_cr -1 and three with 0 make 68 contexts together, so 67 is the last
    // one.
    EXPECT_EQ((*tab_sdp)[67].media[1].port, 5060);
    add(6, 1100, -1);
    ini_tab_sdp();
    // With 1100 accesses the total stops at 32767, the greatest signed 16-bit number.
    EXPECT_EQ(currMaxSipTrunk, 32767);
    // With the option off there is no table at all, and the pointer is null.
    systemOption[406] = 0;
    ini_tab_sdp();
    EXPECT_EQ(tab_sdp, nullptr);
}

}  // namespace
