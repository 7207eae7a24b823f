/*
 * Checks that emulated LANs, their filters and the server settings are entered, announced and read
 * from the database, and that a file sizes the PNNI tables. The first three tests share a fixture
 * that prepares the tables and one board, and a recorder that keeps the messages sent. The PNNI
 * test works on files under a temporary root instead.
 */
#include <gtest/gtest.h>

#include "datanet/atm/test_atm.h"
#include "datanet/atm_services/applications.h"
#include "datanet/atm_services/lan_emulation.h"
#include "datanet/atm_services/work_areas.h"
#include "schema/atm.h"
#include "support/call_server_recorder.h"
#include "support/copied_columns.h"
#include "support/printed.h"
#include "support/temporary_root.h"
#include "support/test_database.h"

struct lan_emulation : testing::Test, atm_exchange {
    lan_emulation() {
        atm_api_sap_table.init();
        atm_lane_elan_table.init();
        atm_lane_filter_table.init();
        EXPECT_TRUE(build(1, 0, peww_board));
    }
    // atm_lane_lecs is global and the constructor does not reset it, so it is cleared here to keep
    // one test's settings out of the next.
    ~lan_emulation() override { atm_lane_lecs = {}; }
    call_server_recorder exchange;
};

TEST_F(lan_emulation, a_lan_has_its_address_while_it_is_in_service) {
    t_ini_elan setup{3, atm_enabled, "0102030405060a", 1, 1516, 1, 120, "office"};
    const s_atm_lane_elan *elan = uti_inielan(setup, 0, false);
    // The address text is read as hexadecimal pairs, so its last pair, 0a, is the byte 10.
    EXPECT_EQ(AtmUniAddressFindPort({1, 2, 3, 4, 5, 6, 10}, 0, 7), atm_system.peww_port);
    EXPECT_EQ(AtmLaneElanFindByName("office"), elan);
    EXPECT_EQ(AtmLaneElanFindDefault(), elan);
    EXPECT_TRUE(exchange.sent("ipcSend").empty()) << "no server is registered";
    // The last argument false enters a new LAN, so a second entry with number 3 is refused.
    EXPECT_EQ(printed_by([&] { uti_inielan(setup, 0, false); }),
              "ERROR 2660 : NO MORE RESSOURCE AVAILABLE 0 20 -1\n");

    setup.admin_status = atm_disabled;
    // With true the same record is changed. Disabling it keeps the record but takes its address
    // out of tab_uni_adr.
    EXPECT_EQ(uti_inielan(setup, 0, true), elan);
    EXPECT_EQ(tab_uni_adr.count(), 0);
}

TEST_F(lan_emulation, the_server_is_told_of_changes) {
    *atm_api_sap_table.alloc() = {.app_id = 77, .appli_type = 1};
    // 26 digits and 14 more make 40, the 20 bytes of a full ATM address.
    uti_inilecs({atm_enabled, 1, std::string(26, '3') + "0102030405060a"}, false);
    uti_inielan({3, atm_enabled, "01", 1, 1516, 1, 120, "office"}, 0, false);
    uti_iniefilt({5, atm_disabled, 3, "47", 8}, 0, false);
    uti_iniefilt({5, atm_enabled, 3, "47", 8}, 0, true);
    EXPECT_GE(AtmUniAddressExist(-1, {1, 2, 3, 4, 5, 6, 10}, 0), 0);

    const auto sent = exchange.sent("ipcSend");
    // An ASSERT, because the lines below index the messages. Four calls give three messages; the
    // second is the LAN's, as its frame size 1516 shows.
    ASSERT_EQ(sent.size(), 3u);
    EXPECT_EQ(sent[1].bytes.size(), 264u);
    // The length is given because the text contains zero bytes, at the first of which a plain
    // literal would end.
    EXPECT_EQ(sent[1].bytes.substr(0, 15), std::string("\1\6\x4D\0\x34\0\0\0\2\0\3\0\0\1\1", 15));
    EXPECT_EQ(record_of(sent[1]).get<std::int16_t>(22), 1516);
    EXPECT_EQ(sent[2].bytes[8], 3);
    // Makes the recorder answer -3, to show that a sender's failure reaches the caller.
    exchange.status["ipcSend"] = -3;
    EXPECT_EQ(AtmLaneLecsModifyMsg(), -3);
}

TEST_F(lan_emulation, each_column_has_its_field) {
    test_database database{"ATMELAN", "ATMEFILT"};
    // The number is fixed because the record is looked up at index 3 afterwards.
    with_patterned_rows<atm_elan_table>([](auto &row) { row.elan_id = 3; },
                                        [](const auto &row) {
                                            // Emptied for each row, since entering LAN 3 again
                                            // would be refused and printed.
                                            atm_lane_elan_table.init();
                                            EXPECT_EQ(printed_by(ini_atm_elan), "");
                                            expect_copied(atm_lane_elan_table[3], row, [](const auto &of) {
                                                return values(of.admin_status, of.lan_type, of.max_frame_size,
                                                              of.access_filter, of.ctrl_timout, of.elan_name);
                                            });
                                        });
    with_patterned_rows<atm_efilt_table>(
        [](auto &row) {
            row.elan_filter_id = 5;
            // The address must be hexadecimal text, so it replaces the pattern and is checked on
            // its own below, as the byte 0x47.
            row.atm_address = "47";
        },
        [](const auto &row) {
            atm_lane_filter_table.init();
            EXPECT_EQ(printed_by(ini_atm_efilt), "");
            expect_copied(atm_lane_filter_table[5], row, [](const auto &of) {
                return values(of.admin_status, of.elan_id, of.address_mask);
            });
            EXPECT_EQ(atm_lane_filter_table[5].address[0], 0x47);
        });
}

TEST(pnni, the_file_sizes_the_routing_tables) {
    temporary_root root;
    // One good size, one that is not a number, an unknown name and a negative size. The good one
    // gives indexes 0 to 6; the node and tran tables end at 19 and 4 despite their unusable
    // values.
    root.write("/KRV3data/mao/pnni/pnnid.conf", "# sizes\n\nlink : 7\nnode : many\nother : 3\ntran : -1\n");
    ASSERT_TRUE(pnni_init());
    EXPECT_EQ(ri_pnni[pnni_node].highest(), 19);
    EXPECT_EQ(ri_pnni[pnni_tran].highest(), 4);
    // An ASSERT, because index 6 is read next.
    ASSERT_EQ(ri_pnni[pnni_link].highest(), 6);
    EXPECT_EQ(ri_pnni[pnni_link][0].table, 0);
    EXPECT_EQ(ri_pnni[pnni_link][6].table, pnni_link);
    EXPECT_EQ(ri_pnni[pnni_link][6].index, 6);
}
