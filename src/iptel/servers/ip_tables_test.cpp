#include "iptel/servers/ip_tables.h"

#include <gtest/gtest.h>

#include "check/maxima.h"
#include "iptel/cs_addresses.h"
#include "iptel/servers/gatekeepers.h"
#include "schema/accesses.h"
#include "schema/boards.h"
#include "schema/ip.h"
#include "support/copied_columns.h"
#include "support/printed.h"
#include "support/test_database.h"
#include "trunks/network/ip_descriptors.h"

TEST(ip_tables, each_column_has_its_field) {
    test_database database{"QUALIP", "VIPACC", "TABIP", "TAJUGW", "CACSERVE", "GATEKEEPER", "LDAPDIR"};
    with_patterned_rows<qualip_table>([](auto &row) { row.profile_id = 4; },
                                      [](const auto &row) {
                                          EXPECT_EQ(printed_by(ini_qualip), "");
                                          expect_copied(ip_profile[4], row, [](const auto &of) {
                                              return values(of.loss_rate, of.jitter, of.delay);
                                          });
                                      });
    Presence_X25 = true;
    with_patterned_rows<vipacc_table>(
        [](auto &row) {
            row.trunkgrp_id = 7;
            row.rem_cpu1_ipaddr = "0.0.0.1";
            row.rem_cpu2_ipaddr = "0.0.0.2";
        },
        [](const auto &row) {
            EXPECT_EQ(printed_by(ini_vipacc), "");
            expect_copied(ktxfIPDesc[0], row, [](const auto &of) {
                return values(of.trunkgrp_id, of.access_nb, of.sig_link_enable, of.encryption,
                              of.set_up_delay, of.window_size, of.retrans_delay, of.max_retrans_nb);
            });
            EXPECT_EQ(ktxfIPDesc[0].rem_cpu1_ipaddr, fill_IP_address_u_long("0.0.0.1"));
            EXPECT_EQ(ktxfIPDesc[0].rem_cpu2_ipaddr, fill_IP_address_u_long("0.0.0.2"));
        });
    with_patterned_rows<ip_table>([](auto &) {},
                                  [](const auto &row) {
                                      EXPECT_EQ(printed_by(ini_ip), "");
                                      expect_copied(ip, row, [](const auto &of) {
                                          return values(of.ipticket, of.daystorage, of.ethernetOutput);
                                      });
                                  });
    with_patterned_rows<tajugw_table>([](auto &row) { row.taju_gw_ipaddress = "10.0.0.1"; },
                                      [](const auto &row) {
                                          EXPECT_EQ(printed_by(ini_tajugw), "");
                                          EXPECT_EQ(dotted(Taju_Param.address), "10.0.0.1");
                                          expect_copied(Taju_Param, row, [](const auto &of) {
                                              return values(of.keepalive_period, of.keepalive_timeout);
                                          });
                                      });
    with_patterned_rows<cacserver_table>(
        [](auto &row) {
            row.ip_address_main = "10.0.0.1";
            row.ip_address_standby = "10.0.0.2";
        },
        [](const auto &row) {
            EXPECT_EQ(printed_by(inicacserver), "");
            EXPECT_EQ(dotted(cac_server.main) + ' ' + dotted(cac_server.standby), "10.0.0.1 10.0.0.2");
            expect_copied(cac_server, row, [](const auto &of) { return values(of.port); });
        });
    with_patterned_rows<gatekeeper_table>(
        [](auto &row) {
            row.Gatekeeper_Id = 254;
            row.gatekeeper_IP_addr = "10.0.0.1";
            row.alt_gk_IP_addr = "10.0.0.2";
        },
        [](const auto &row) {
            EXPECT_EQ(printed_by(ini_gatekeeper), "");
            const gatekeeper_parameters &made = GK_parameters[254];
            EXPECT_EQ(dotted(made.address) + ' ' + dotted(made.alternate), "10.0.0.1 10.0.0.2");
            EXPECT_EQ(values(made.name), values(row.gatekeeper_name));
            EXPECT_EQ(values(made.is_WECC), values(row.gatekeeper_is_WECC));
        });
    with_patterned_rows<ldapdir_table>([](auto &row) { row.dir_id = 5; },
                                       [](const auto &row) {
                                           EXPECT_EQ(printed_by(ini_ldapdir), "");
                                           expect_copied(*tb_ldapdir[5], row, [](const auto &of) {
                                               return values(of.name, of.user_dn, of.port_nr, of.passwd,
                                                             of.root_entry, of.ext_search_str);
                                           });
                                       });
}
