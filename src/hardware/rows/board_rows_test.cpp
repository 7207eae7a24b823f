#include "hardware/rows/board_rows.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <string>

#include "hardware/equipment.h"
#include "hardware/rows/board_defaults.h"
#include "hardware/rows/ip_board_addresses.h"
#include "schema/accesses.h"
#include "schema/atm.h"
#include "schema/encryption.h"
#include "schema/ip.h"
#include "support/temporary_root.h"

namespace {

class board_rows : public testing::Test {
  protected:
    template <class... Tables>
    void create() {
        for (const int code : {Tables().create_table()...}) ASSERT_EQ(code, 0);
    }
    void SetUp() override {
        ASSERT_EQ(sqlConnect(".", "T414195556"), 0);
        create<class_rack_table, hardconf_table, usconfig_table, acces_table, virtacc_table, tfixacc_table,
               etherpar_table, crypaddr_table, atmacc_table, intact_table, dfnacc_table, atm_port_table,
               atm_portE1_table>();
        ASSERT_TRUE(varcpl_rout.allocate(0, 1));
    }
    void TearDown() override { sqlDisconnect(); }

    static int rows(const char *table) {
        std::int32_t count = 0;
        sql1((std::string("SELECT COUNT(*) INTO FROM ") + table + ";").c_str(), {}, &count);
        return count;
    }
    // The types of the accesses, in their order.
    static std::string access_types() {
        std::string types;
        std::int16_t type;
        sql1("DECLARE TYPES CURSOR FOR SELECT typ_acces FROM ACCES ORDER BY position;");
        sql1("OPEN TYPES;");
        while (sql2("FETCH TYPES INTO;", {type}) == 0) types += std::to_string(type);
        sql1("CLOSE TYPES;");
        sql1("RELEASE TYPES;");
        return types;
    }

    temporary_root root;
};

}  // namespace

TEST_F(board_rows, a_board_comes_and_goes_with_the_rows_that_depend_on_it) {
    const struct {
        int type, accesses, virtual_accesses, fixed_accesses, interfaces, links, atm_ports;
        const char *types;
    } cases[] = {{102, 9, 4, 1, 0, 0, 0, "222247777"},
                 {145, 17, 16, 1, 0, 0, 0, "47777777777777777"},
                 {162, 2, 0, 0, 1, 0, 0, "00"},
                 {163, 0, 0, 0, 1, 1, 0, ""},
                 {646, 1, 0, 0, 0, 0, 0, "8"},
                 {89, 0, 0, 0, 0, 0, 1, ""},
                 {11, 0, 0, 0, 0, 0, 0, ""}};
    for (const auto &expected : cases) {
        SCOPED_TRACE(expected.type);
        board_rec board(0, 3, expected.type);
        board.sync_prio = 7;
        ASSERT_EQ(insert_krv_board(board, false), 0);
        EXPECT_EQ(rows("ACCES"), expected.accesses);
        EXPECT_EQ(access_types(), expected.types);
        EXPECT_EQ(rows("VIRTACC"), expected.virtual_accesses);
        EXPECT_EQ(rows("TFIXACC"), expected.fixed_accesses);
        EXPECT_EQ(rows("ETHERPAR"), expected.interfaces);
        EXPECT_EQ(rows("CRYPADDR"), expected.interfaces);
        EXPECT_EQ(rows("INTACT"), expected.links);
        EXPECT_EQ(rows("ATMPORT"), expected.atm_ports);
        // Only a board without accesses is a clock source by itself.
        EXPECT_EQ(CountSynchroAccess(0), expected.type == 11 ? 1 : 0);

        EXPECT_EQ(delete_krv_board(board), 0);
        for (const char *table :
             {"HARDCONF", "ACCES", "VIRTACC", "TFIXACC", "ETHERPAR", "CRYPADDR", "INTACT", "ATMPORT"})
            EXPECT_EQ(rows(table), 0) << table;
    }
}

TEST_F(board_rows, a_larger_board_keeps_the_accesses_that_it_finds) {
    board_rec board(0, 3, 638);
    ASSERT_EQ(insert_krv_board(board, false), 0);
    varcpl_rout[0][3].cpl_type = 638;
    set_numfais(0, 3, 1, 12);
    board.cpl_type = 640;
    ASSERT_EQ(update_krv_board(board), 0);
    std::int16_t numfais = 0;
    EXPECT_EQ(get_numfais(0, 3, 1, numfais), 0);
    EXPECT_EQ(numfais, 12);
    EXPECT_EQ(access_types(), "22222222");
}

TEST_F(board_rows, what_another_check_has_just_made_is_not_missing) {
    EXPECT_EQ(empty_ops_tables(), sql_no_row);
    EXPECT_EQ(createDBRackHybrid(19), 0);
    EXPECT_EQ(createDBRackHybrid(19), 0);
    rack_rec other;
    other.rack_id = 19;
    other.rack_type = 1;
    EXPECT_EQ(make_rack(other), sql_duplicate_key);
    board_rec made(0, 6, 65), same(0, 6, 65), another(0, 6, 149);
    EXPECT_EQ(make_board(made), 0);
    EXPECT_EQ(make_board(same), 0);
    EXPECT_EQ(make_board(another), sql_duplicate_key);
    EXPECT_EQ(empty_ops_tables(), 0);
    rack_rec rack;
    rack.rack_id = 19;
    ASSERT_EQ(select_rack(rack), 0);
    EXPECT_EQ(rack.rack_type, 27);
    rack.name = "chief's";
    EXPECT_LT(update_rack(rack, 0), 0);
    EXPECT_EQ(rack.mg_main_rack, -1);
}

TEST_F(board_rows, addresses_are_unset_in_the_version_of_the_board) {
    board_rec board(19, 1, 162);
    board.IP_version = 2;
    ASSERT_EQ(insert_krv_board(board, false), 0);
    char address[65];
    ASSERT_EQ(sql2("SELECT netmask_IP INTO FROM ETHERPAR WHERE crystal = ?;", {address}, {19}), 0);
    EXPECT_STREQ(address, "0:0:0:0:0:0:0:0:0:0:0:0:0:0:0:0");
    EXPECT_EQ(rows("CRYPADDR"), 0);  // the hybrid crystal has no encryption
}

TEST_F(board_rows, a_new_ip_board_takes_the_addresses_of_the_host_table) {
    setenv("KRV3_HOST_NAME", "exchange", 1);
    root.write("/etc/hosts", "# 10.0.0.9 exchange\n10.1.2.3\tcs exchange # main\n255.255.0.0 subnetmask\n");
    board_rec board(0, 1, 162);
    ASSERT_EQ(insert_krv_board(board, false), 0);
    EXPECT_EQ(SetCPUEthernetParams(0, 1), 0);
    char address[65], mask[65], router[65], encryption[48];
    ASSERT_EQ(
        sql2("SELECT board_IP_addr, netmask_IP, g_way_IP_addr INTO FROM ETHERPAR;", {address, mask, router}),
        0);
    ASSERT_EQ(sql2("SELECT csipad INTO FROM CRYPADDR WHERE position = ?;", {encryption}, {1}), 0);
    EXPECT_STREQ(address, "10.1.2.3");
    EXPECT_STREQ(mask, "255.255.0.0");
    EXPECT_STREQ(router, "0.0.0.0");
    EXPECT_STREQ(encryption, "10.1.2.3");
    unsetenv("KRV3_HOST_NAME");
}
