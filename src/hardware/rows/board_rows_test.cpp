/*
 * Exercises the rack and board functions against a database that is connected, and given empty
 * tables, before each test and disconnected after it. The tests call a function, then look at what
 * the tables hold through the fixture's helpers, by number of rows, by printed content or by
 * single columns. Several also fill the exchange's memory (varcpl_rout, varcpl, rack_table),
 * because some answers depend on it as well as on the rows. A test that needs a table outside the
 * fixture's list creates it itself.
 */
#include "hardware/rows/board_rows.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <string>

#include "check/row_loop.h"
#include "hardware/boards/board_creation.h"
#include "hardware/equipment.h"
#include "hardware/rows/board_defaults.h"
#include "hardware/rows/ip_board_addresses.h"
#include "hardware/test_exchange.h"
#include "schema/accesses.h"
#include "schema/allocate_table.h"
#include "schema/atm.h"
#include "schema/dect.h"
#include "schema/encryption.h"
#include "schema/ip.h"
#include "support/checksum.h"
#include "support/printed.h"
#include "support/temporary_root.h"

namespace {

class board_rows : public testing::Test {
  protected:
    // The braced list is built before the loop begins, so the tables are created from left to
    // right and an early failure does not keep the later ones from being tried. The assertion
    // leaves only this function, not SetUp.
    template <class... Tables>
    void create() {
        for (const int code : {Tables().create_table()...}) ASSERT_EQ(code, 0);
    }
    void SetUp() override {
        ASSERT_EQ(sqlConnect(".", "T414195556"), 0);
        create<class_rack_table, hardconf_table, usconfig_table, acces_table, virtacc_table, tfixacc_table,
               etherpar_table, crypaddr_table, atmacc_table, intact_table, dfnacc_table, atm_port_table,
               siglbck_table, atm_portE1_table>();
        ASSERT_TRUE(varcpl_rout.allocate(0, 1));
    }
    void TearDown() override { sqlDisconnect(); }

    // The name is pasted into the statement, so a caller can append a condition to it: "RFP WHERE
    // rfp_num = 0" counts only the matching rows.
    static int rows(const char *table) {
        std::int32_t count = 0;
        sql1((std::string("SELECT COUNT(*) INTO FROM ") + table + ";").c_str(), {}, &count);
        return count;
    }
    // All that the rows of a board say.
    static std::string content() {
        // The checksums below are taken over this text, so adding a table that has rows, or
        // changing the order of the names, changes the expected values. Empty tables print
        // nothing, which lets a test compare with "".
        return printed_by([] {
            for (const char *name : {"HARDCONF", "ACCES", "VIRTACC", "TFIXACC", "ETHERPAR", "CRYPADDR",
                                     "INTACT", "DFNACC", "ATMPORT", "ATMPORTE1", "SIGLBCK"}) {
                const auto table = allocate_table(name, name);
                read_rows(*table, [&] { table->print_row(); });
            }
        });
    }
    // The types of the accesses, in their order.
    static std::string access_types() {
        // The types are joined without a separator, so the text has one character for each access
        // only while the types have one digit. The loop ends at the first code that is not 0,
        // which is 100 after the last row.
        std::string types;
        std::int16_t type;
        sql1("DECLARE TYPES CURSOR FOR SELECT typ_acces FROM ACCES ORDER BY position;");
        sql1("OPEN TYPES;");
        while (sql2("FETCH TYPES INTO;", {type}) == 0) types += std::to_string(type);
        sql1("CLOSE TYPES;");
        sql1("RELEASE TYPES;");
        return types;
    }

    // The crystal and coupler that a board's row is associated with.
    static std::pair<int, int> associate_of(int crystal, int coupler) {
        // They begin at -1, which differs from the 255 of a board without an associate, so an
        // answer that was never written shows up in the comparison.
        std::int16_t far_crystal = -1, far_coupler = -1;
        get_board_asso(crystal, coupler, far_crystal, far_coupler);
        return {far_crystal, far_coupler};
    }
    // Inserts the HARDCONF row alone, without the dependent rows that insert_krv_board would make.
    // With the default 255 the board has no other end.
    static void add_board(int crystal, int coupler, int type, short far_crystal = 255,
                          short far_coupler = 255) {
        board_rec board(crystal, coupler, type);
        board.asso_cryst = far_crystal;
        board.asso_cpl = far_coupler;
        ASSERT_EQ(board.insert_row(), 0);
    }

    // As a member it is made before SetUp and destroyed after TearDown, so it outlives the
    // database connection.
    temporary_root root;
};

}  // namespace

// Each type is inserted at 0-3, compared and deleted again. The empty tables at the end of a pass
// are also what the next pass relies on, since its counts take in whole tables.
TEST_F(board_rows, a_board_comes_and_goes_with_the_rows_that_depend_on_it) {
    // The columns check one another: each 7 in `types` has a row in VIRTACC and each 4 one in
    // TFIXACC. Type 102 has "222247777", which is 9 accesses, 4 of them virtual and 1 fixed.
    const struct {
        int type, accesses, virtual_accesses, fixed_accesses, interfaces, links, atm_ports;
        const char *types;
        std::uint64_t content;
    } cases[] = {{102, 9, 4, 1, 0, 0, 0, "222247777", 0x3af078bb419d8498},
                 {145, 17, 16, 1, 0, 0, 0, "47777777777777777", 0x92c70042651ee65a},
                 {162, 2, 0, 0, 1, 0, 0, "00", 0xfeee175d94132082},
                 {163, 0, 0, 0, 1, 1, 0, "", 0x1f07629bfc16e91f},
                 {646, 1, 0, 0, 0, 0, 0, "8", 0x9a0540c0f367efa5},
                 {89, 0, 0, 0, 0, 0, 1, "", 0xc10c7787912570bc},
                 {11, 0, 0, 0, 0, 0, 0, "", 0x10800fe907d792e8},
                 {14, 4, 0, 0, 0, 0, 0, "1222", 0x91ec3aa62cd64ac3},
                 {88, 0, 0, 0, 0, 0, 2, "", 0xbdb79e306090120a},
                 {101, 5, 4, 0, 0, 0, 0, "17777", 0x1bc50ddb5dd6bef4},
                 {119, 5, 0, 1, 0, 1, 0, "22224", 0x1eadfcf910bdfd38},
                 {134, 4, 0, 0, 0, 0, 0, "1111", 0xc1695e35d31e3a27},
                 {146, 1, 0, 0, 0, 0, 0, "9", 0x8596a12280105403}};
    for (const auto &expected : cases) {
        SCOPED_TRACE(expected.type);
        board_rec board(0, 3, expected.type);
        // The same priority for each board, so that the count of clock sources below differs by
        // type alone.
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
        // The counts do not see a changed default in a column, but the checksum does. On a
        // mismatch the whole content is printed, to show which column moved.
        EXPECT_EQ(checksum(content()), expected.content) << content();
        // Only a board without accesses is a clock source by itself.
        EXPECT_EQ(CountSynchroAccess(0), expected.type == 11 ? 1 : 0);

        EXPECT_EQ(delete_krv_board(board), 0);
        for (const char *table : {"HARDCONF", "ACCES", "VIRTACC", "TFIXACC", "ETHERPAR", "CRYPADDR", "INTACT",
                                  "DFNACC", "ATMPORT"})
            EXPECT_EQ(rows(table), 0) << table;
    }
}

// The exact text pins each default of the row, with 255 in the three columns of the backup's
// place. As content() prints the other tables too, it also shows that nothing else was written.
TEST_F(board_rows, a_backup_of_the_signalling_begins_without_a_place) {
    ASSERT_EQ(insert_default_signaling_backup(1, 3), 0);
    EXPECT_EQ(content(),
              "crystal=1 coupleur=3 call_number= backup_crystal=255 backup_cpl=255 backup_term=255 "
              "call_attempts=3 delay_between_calls=120 delay_tftp_req=60 delay_resurection=60 backup_type=0 "
              "first_retrans=10 retransmission=10 keep_alive=5 upd_lost=15 nb_waited_digits=4\n");
    EXPECT_EQ(delete_signaling_backup(1, 3), 0);
    EXPECT_EQ(content(), "");
    // Deleting a backup that is already gone answers 0, not 100, so a caller need not know whether
    // there was one.
    EXPECT_EQ(delete_signaling_backup(1, 3), 0);
}

// RFP is not among the fixture's tables, so it is created here. Eight rows with one numbered 0 and
// one numbered 7 pin both ends of the numbering.
TEST_F(board_rows, a_dect_board_has_a_row_for_each_base_station) {
    create<rfp_table>();
    ASSERT_EQ(create_DB_all_RFP(1, 3), 0);
    EXPECT_EQ(rows("RFP"), 8);
    for (const char *number : {"0", "7"})
        EXPECT_EQ(rows((std::string("RFP WHERE crystal = 1 AND cpl_nb = 3 AND rfp_num = ") + number).c_str()),
                  1);
    EXPECT_EQ(delete_DB_all_RFP(1, 3), 0);
    EXPECT_EQ(rows("RFP"), 0);
}

// The trunk group 12 on access 1 serves as a mark: it would be lost if the change from 638 to 640
// deleted the accesses and made them anew. The update must add only what is lacking, up to 8
// accesses.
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

// Making the same rack or board twice answers 0, while another type at the same key is reported as
// a duplicate, so the caller learns that the row is not the one it wanted.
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
    // Reads the row back to show that the refused make_rack with type 1 left the first one's type
    // 27 in place.
    rack_rec rack;
    rack.rack_id = 19;
    ASSERT_EQ(select_rack(rack), 0);
    EXPECT_EQ(rack.rack_type, 27);
    rack.name = "chief's";
    EXPECT_LT(update_rack(rack, 0), 0);
    EXPECT_EQ(rack.mg_main_rack, -1);
}

// IP_version 2 is set before the insertion, because the unset addresses are written in that
// version when the dependent rows are made.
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
    // The first line is a comment and must not answer for "exchange". The second has a tab,
    // another name before the one sought and a trailing comment. No line names a router, so that
    // address has to stay unset.
    root.write("/etc/hosts", "# 10.0.0.9 exchange\n10.1.2.3\tcs exchange # main\n255.255.0.0 subnetmask\n");
    board_rec board(0, 1, 162);
    ASSERT_EQ(insert_krv_board(board, false), 0);
    EXPECT_EQ(SetCPUEthernetParams(0, 1), 0);
    char address[65], mask[65], router[65], encryption[48];
    ASSERT_EQ(
        sql2("SELECT board_IP_addr, netmask_IP, g_way_IP_addr INTO FROM ETHERPAR;", {address, mask, router}),
        0);
    // The address is written twice, to ETHERPAR and to CRYPADDR, where board 0-1 has position 1.
    ASSERT_EQ(sql2("SELECT csipad INTO FROM CRYPADDR WHERE position = ?;", {encryption}, {1}), 0);
    EXPECT_STREQ(address, "10.1.2.3");
    EXPECT_STREQ(mask, "255.255.0.0");
    EXPECT_STREQ(router, "0.0.0.0");
    EXPECT_STREQ(encryption, "10.1.2.3");
    unsetenv("KRV3_HOST_NAME");
}

TEST_F(board_rows, the_boards_that_lead_to_a_rack_follow_its_row) {
    // The type of the rack serves also as the coupler of the board that leads to it, so the two
    // passes use 0-1 and 0-36. The second number is what remains in asso_cpl after the rack is
    // deleted: 6 is kept for type 1, but cleared to 255 for type 36.
    for (const auto &[type, coupler_left] : {std::pair{1, 6}, {36, 255}}) {
        SCOPED_TRACE(type);
        rack_rec rack;
        rack.rack_id = 4;
        rack.rack_type = static_cast<std::int16_t>(type);
        ASSERT_EQ(insert_rack(rack, 0), 0);  // no board leads there yet
        add_board(0, type, 75, 4, 6);

        rack.name = "Annex";
        rack.mg_main_rack = 9;
        ASSERT_EQ(update_rack(rack, 7), 0);
        ASSERT_EQ(select_rack(rack), 0);
        EXPECT_EQ(sup_blank(rack.name), "Annex");
        EXPECT_EQ(rack.mg_main_rack, -1) << "the columns of a gateway are not updated";
        // The third argument of update_rack, 7, must arrive in the row of the board that leads to
        // the rack, not only in the rack's own.
        board_rec link(0, type, 0);
        ASSERT_EQ(select_krv_board(link), 0);
        EXPECT_EQ(link.us_type, 7);

        EXPECT_EQ(delete_rack(rack), 0);
        EXPECT_EQ(associate_of(0, type), std::pair(255, coupler_left));
        EXPECT_EQ(delete_rack(rack), sql_no_row);
        EXPECT_EQ(update_rack(rack, 0), sql_no_row);
    }
}

TEST_F(board_rows, the_ends_of_a_remote_link_find_each_other_until_one_is_deleted) {
    // The associate begins at 9-9, so the result tells "no other end", which is written as
    // 255-255, from "not a link at all", which leaves the values alone as type 13 does.
    const auto far_end = [](int crystal, int coupler, int type) {
        board_rec board(crystal, coupler, type);
        board.asso_cryst = board.asso_cpl = 9;
        EXPECT_EQ(select_rxvb_remote(board), 0);
        return std::pair<int, int>(board.asso_cryst, board.asso_cpl);
    };
    board_rec a_side(0, 3, 118), b_side(2, 6, 119);
    for (board_rec *board : {&a_side, &b_side}) ASSERT_EQ(insert_krv_board(*board, false), 0);
    // The link begins nowhere when it is inserted; this gives it its beginning at 0-3, after which
    // both ends can be found from the one row.
    ASSERT_EQ(sql1("UPDATE INTACT SET a_rack_address = 0, a_board_address = 3;"), 0);
    EXPECT_EQ(far_end(0, 3, 118), std::pair(2, 6));
    EXPECT_EQ(far_end(2, 6, 119), std::pair(0, 3));
    EXPECT_EQ(far_end(0, 4, 118), std::pair(255, 255));
    EXPECT_EQ(far_end(2, 7, 119), std::pair(255, 255));
    EXPECT_EQ(far_end(0, 3, 13), std::pair(9, 9));

    // Deleting the 118 side makes the link begin nowhere again, so the 119 side answers 0 with
    // 255-255 instead of pointing at a board that is gone.
    ASSERT_EQ(delete_krv_board(a_side), 0);
    EXPECT_EQ(far_end(2, 6, 119), std::pair(255, 255));
    ASSERT_EQ(sql1("DROP TABLE INTACT;"), 0);
    for (board_rec *board : {&a_side, &b_side}) EXPECT_LT(select_rxvb_remote(*board), 0);
}

// Board 3-0 is associated with 0-5. When 0-5 is deleted, 3-0 falls back on its own crystal and on
// coupler 27, which stands only in the exchange's memory, in `part`, and in no row.
TEST_F(board_rows, a_small_gateway_that_loses_its_link_is_associated_with_its_own_companion) {
    empty_exchange exchange;
    zdmg_cpl part;
    part.associated_coupler = 27;
    varcpl_rout[3][0].cpl_type = 667;
    varcpl[3][0].pt_assoc = &part;
    add_board(3, 0, 667, 0, 5);
    add_board(0, 5, 153, 3, 0);
    ASSERT_EQ(delete_krv_board(board_rec(0, 5, 153)), 0);
    EXPECT_EQ(associate_of(3, 0), std::pair(3, 27));

    add_board(0, 5, 153);  // with no other end
    EXPECT_EQ(delete_krv_board(board_rec(0, 5, 153)), 0);
}

TEST_F(board_rows, boards_beyond_a_position_are_counted_in_the_table_of_their_rack) {
    // The position itself does not count: beyond position 2 of rack 1 stand couplers 3 and 9,
    // hence 2 boards. Rack 400 has its board in USCONFIG, and racks without boards answer 0 with a
    // count of 0.
    for (const int coupler : {2, 3, 9}) add_board(1, coupler, 19);
    usconfig_table older;
    older.clear_row();
    older.rack = 400;
    older.position = 3;
    older.board_type = 309;
    ASSERT_EQ(insert_mig_board(older, 3), 0);
    for (const auto &[rack, expected] : {std::pair{1, 2}, {400, 1}, {401, 0}, {250, 0}}) {
        int boards = -1;
        EXPECT_EQ(compute_board_on_rack(rack, 2, boards), 0);
        EXPECT_EQ(boards, expected) << rack;
    }

    // Another type in the same place has its own circuits.
    older.board_type = 303;
    ASSERT_EQ(update_mig_board(older, 3), 0);
    // Cleared first, so that the 4 and 56 below can only come from the row that the update wrote.
    older.nb_cct = older.neq_deb = 0;
    ASSERT_EQ(select_mig_board(older), 0);
    EXPECT_EQ(older.nb_cct, 4);
    EXPECT_EQ(older.neq_deb, 56);
}

TEST_F(board_rows, a_rack_in_the_third_level_is_reached_over_one_that_is_linked_itself) {
    empty_exchange exchange;
    const auto link = [](int crystal, int far) {
        creation_error error;
        ASSERT_TRUE(create_krv3_board(
            {.crystal = crystal, .coupler = 1, .cpl_type = 75, .asso_cryst = far, .asso_cpl = 2}, error));
    };
    // Crystal 3 hangs on 2, which is linked to 0, so it is in the third level. Crystal 2 is linked
    // to 0 directly, and 4 hangs on 5, which has no link to 0, so neither counts.
    link(2, 0);
    link(3, 2);
    link(4, 5);
    for (const auto &[crystal, third] : {std::pair{0, false}, {2, false}, {3, true}, {4, false}, {5, false}})
        EXPECT_EQ(ACT_in_third_level(crystal), third) << crystal;
}

TEST_F(board_rows, the_first_ip_phone_gets_a_crystal_while_one_is_free) {
    empty_exchange exchange;
    // With crystal 0 taken, the first free one is 1; it gets a row in RACK and the phone's board
    // goes to coupler 0.
    rack_table[0].empty = false;
    int crystal, coupler;
    bool first;
    EXPECT_EQ(findCrystalCouplerIPPhone(crystal, coupler, first), 0);
    EXPECT_EQ(std::tuple(crystal, coupler, first, rows("RACK")), std::tuple(1, 0, true, 1));
    // The upper bound is included: one crystal left free would be enough to make another hybrid
    // rack. With none left both places come back as -1.
    for (int taken = 1; taken <= currMaxNbCrist; ++taken) rack_table[taken].empty = false;
    EXPECT_EQ(findCrystalCouplerIPPhone(crystal, coupler, first), 1106);
    EXPECT_EQ(std::tuple(crystal, coupler, first), std::tuple(-1, -1, true));
}
