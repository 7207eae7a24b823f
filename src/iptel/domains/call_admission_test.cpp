#include "iptel/domains/call_admission.h"

#include <gtest/gtest.h>

#include "hardware/test_exchange.h"
#include "support/call_server_recorder.h"
#include "support/printed.h"

namespace {

struct call_admission : testing::Test, empty_exchange {
    call_admission() {
        dom_ip_tab = {};
        cnx_reset_all_ice_cac();
        cnx_reset_all_kvz_cac();
        dom_ip_tab[1].Dom_maxVConnex = dom_ip_tab[2].Dom_maxVConnex = 10;
    }
};

TEST_F(call_admission, a_request_is_trimmed_to_what_is_left) {
    Cnx_IP_Domain[1] = 5;
    cnx_update_used_counters_ice(1, 3);
    Cnx_IP_Domain[2] = 12;
    cnx_update_max_value_cac(4, 0);
    BTYRQ_t_bandwidth_list_TA1D list{{{1, 5}, {2, 5}, {3, 5}, {4, 5}}};
    cnx_update_bandwidth(cnx_check_bandwidth(list));
    for (int i = 0; const int granted : {2, 0, 5, 0}) EXPECT_EQ(list[i++].connections, granted) << i;
    EXPECT_EQ(getUsedCompForKVZ(1), 7);
    EXPECT_EQ(getUsedCompForKVZ(3), 0);  // has no limit

    list[1].domain = 1000;
    EXPECT_EQ(printed_by([&] {
                  cnx_update_bandwidth(list);
                  cnx_update_bandwidth(BTYRQ_t_bandwidth_list_TA1D{});
                  IPDomAddCnxUsed(1000, 2);
              }),
              "cnx_UPDATE_.. LIST MALFORMED\ncnx_UPDATE_.. LIST MALFORMED\n"
              "IPDomAddCnxUsed add 2 domain 0x03e8 not in MAX_NB_IP_H range\n");
    EXPECT_EQ(getUsedCompForKVZ(1), 7);
    EXPECT_EQ(cnx_check_bandwidth(list)[2].connections, 0);
}

TEST_F(call_admission, a_secondary_domain_charges_its_primary_one) {
    dom_ip_tab[2].Tandem_Primary_Dom = 1;
    dom_ip_tab[2].Tandem_CAC_Factor = 2;
    IPDomAddCnxUsed(2, 3);
    EXPECT_EQ(Cnx_IP_Domain[1], 6);
    IPDomAddCnxUsed(2, 20000);
    EXPECT_EQ(Cnx_IP_Domain[1], most_connections);
    const t_bandwidth one{2, 1};
    EXPECT_FALSE(cnx_update_bandwidth(&one));
    cnx_update_max_value_cac(1, -1);
    IPDomAddCnxUsed(2, -1);
    EXPECT_EQ(Cnx_IP_Domain[1], 0);

    dom_ip_tab[2].Tandem_Primary_Dom = 1000;
    IPDomAddCnxUsed(2, -20000);
    EXPECT_EQ(Cnx_IP_Domain[2], 0);
}

TEST_F(call_admission, a_shared_limit_wakes_the_synchronisation_once) {
    call_server_recorder exchange;
    systemOption[option_cac_synchronisation] = 1;
    cnx_update_allowed_counter_kvz(1, 4);
    cnx_add_allowed_counter_kvz(1, 2);
    EXPECT_EQ(printed_by([] { cnx_add_allowed_counter_kvz(1, 5); }),
              "!!!!!cnx_add_allowed_counter_kvz MaxAllowed = 10 allowed=11 !!!!!\n");
    EXPECT_EQ(IPDomGetCnxAllowed(1), 6);

    Cac_Sync_Infra_ready = true;
    IPDomAddCnxUsed(1, 1);
    IPDomAddCnxUsed(2, 1);
    EXPECT_TRUE(Cnx_IP_Domain_Updated[1] && Cnx_IP_Domain_Updated[2]);
    EXPECT_EQ(exchange.requests,
              (std::vector<call_server_request>{{"sendlgevt_lowprio", {30945, 0x305B}, "\x44\2\1\1"}}));
}

}  // namespace
