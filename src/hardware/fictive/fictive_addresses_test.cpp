/*
 * Loads rows of ADRFICT with ini_adrfict on a small exchange and checks the tables of equipment
 * numbers, the boards and terminals that the rows bring, and the messages printed for rows that
 * are refused. SetUp makes the racks, limits and SQL tables, add() puts in rows, and load() runs
 * the step and catches its output. Rows must be in before load(), for the step reads them then. A
 * test that loads twice checks the second run against the state that the first has left.
 */
#include "hardware/fictive/fictive_addresses.h"

#include <gtest/gtest.h>

#include <sstream>

#include "hardware/boards/board_creation.h"
#include "hardware/boards/hybrid_bus.h"
#include "hardware/equipment_numbers.h"
#include "hardware/fictive/fictive_couplers.h"
#include "hardware/gateways/media_gateway.h"
#include "hardware/test_exchange.h"
#include "schema/accesses.h"
#include "schema/boards.h"
#include "schema/encryption.h"
#include "schema/ip.h"
#include "support/printed.h"
#include "support/temporary_root.h"
#include "terminals/pseudo_station.h"
#include "terminals/stations.h"
#include "translator/translators.h"
#include "trunks/physical_gunners.h"

namespace {

// IP phones have crystal 1, and the hybrid crystal has its place.
class fictive_addresses : public testing::Test {
  protected:
    void SetUp() override {
        rack_entry ip_phones;
        ip_phones.rack_type = ip_phone_rack;
        create_rack(1, 0, ip_phones);
        createMemRackHybrid(hybrid_crystal);
        // The maxima come before the tables: ptdopost is allocated with currMaxUser entries.
        currMaxStation = 100;
        currMaxCustomer = currMaxMember = 10;
        currMaxUser = 800;
        fill_empty_physical_gunner();
        ASSERT_TRUE(ptdopost.allocate(currMaxUser));
        ASSERT_EQ(sqlConnect(".", "T414195556"), 0);
        for (const int code : {adrfict_table().create_table(), hardconf_table().create_table(),
                               acces_table().create_table(), etherpar_table().create_table()})
            ASSERT_EQ(code, 0);
    }
    void TearDown() override { sqlDisconnect(); }

    // nulog_z_cp is -1 in each row. A failed ASSERT_EQ leaves add() alone, not the test that
    // called it.
    static void add(int type, int instance, int crystal, int coupler, int position, int gateway = 0) {
        ASSERT_EQ(
            sql1("INSERT INTO ADRFICT (type, instance, crystal, coupler, position, nulog_z_cp, asso_cr) "
                 "VALUES (?, ?, ?, ?, ?, -1, ?);",
                 {type, instance, crystal, coupler, position, gateway}),
            0);
    }
    // What is printed, without what all lines have in common and where a fault was.
    static std::string lines_of(const std::string &printed) {
        std::string lines;
        std::istringstream stream(printed);
        for (std::string line; std::getline(stream, line);) {
            const std::size_t what = line.find("function=");
            // Lines with EXCEPTION 11 are dropped whole. Of the others only what follows
            // "function=", 9 characters long, is kept; a line without it stays as it is.
            if (line.find("EXCEPTION 11") == line.npos)
                lines += (what == line.npos ? line : line.substr(what + 9)) + '\n';
        }
        return lines;
    }
    static std::string load() { return printed_by(ini_adrfict); }

    temporary_root root;
    empty_exchange exchange;
};

}  // namespace

TEST_F(fictive_addresses, sets_stand_on_boards_that_are_made_for_them) {
    // Of two rows for position 3 the second is reported, yet both sets get the same number.
    // Position 254 is refused for a set, while 253 is taken for a phone of type 1. Crystal 2 has
    // no rack, type 6 is not known, and instance 50 lies beyond tab_eqt_term_reg, which ends at
    // 49.
    add(0, 40, 1, 0, 3);
    add(0, 41, 1, 0, 3);
    add(0, 42, 1, 0, 254);
    add(1, 7, 1, 0, 253);
    add(0, 43, 2, 0, 1);
    add(6, 44, 1, 0, 1);
    add(1, 50, 1, 0, 4);
    const std::string printed = load();
    EXPECT_EQ(tab_eqt_fict[40], TradAdrPhysNeqt(1, 0, 0, 3));
    EXPECT_EQ(tab_eqt_fict[41], tab_eqt_fict[40]);
    EXPECT_EQ(tab_eqt_term_reg[7], TradAdrPhysNeqt(1, 0, 0, 253));
    EXPECT_EQ(tab_eqt_fict[42], -1);
    EXPECT_EQ(lines_of(printed),
              "addr already used nulog=41 Coupler=0 Position=3 \n"
              "Bad term type=0 nulog=42 Position=254 \n"
              "existeCrystalHybridIPPhone Crystal=2 nulog=43 \n"
              "ini_adrfict type=6 nulog=44 Coupler=0 \n"
              "ERROR 4352 : INSTANCE EXCEPTION, Table ADRFICT, type=1 nulog=50 \n");
}

// Consoles are loaded after the phones that register by themselves have looked for their places.
TEST_F(fictive_addresses, a_promised_position_is_not_free_while_its_owner_is_awaited) {
    add(0, 40, 1, 0, 0);
    add(1, 7, 1, 0, 1);
    ASSERT_EQ(load(), "");
    // The rows have given away positions 0 and 1, though no terminal is loaded there yet, so the
    // search goes on to 2.
    EXPECT_EQ(jq_fictive_get_free_position(1, 0), TradAdrPhysNeqt(1, 0, 0, 2));
}

// The main boards of gateways are reached through subscribers on a board of the hybrid crystal.
TEST_F(fictive_addresses, gateways_are_reached_through_their_modems) {
    constexpr int main_board = 668;
    for (const int crystal : {3, currMaxNbCrist}) {
        rack_entry gateway;
        gateway.rack_type = 33;
        gateway.mg_main_rack = static_cast<std::int16_t>(crystal);
        create_rack(crystal, 0, gateway);
        board_config board;
        board.crystal = crystal;
        board.cpl_type = main_board;
        creation_error error;
        ASSERT_TRUE(create_krv3_board(board, error)) << error.code << ' ' << error.info;
    }
    add(2, 249, hybrid_crystal, 5, 0, 3);
    add(3, 0, hybrid_crystal, 5, 1, 3);
    add(2, 250, hybrid_crystal, 5, 2, 3);
    add(2, 1, hybrid_crystal, 5, 3, 5);  // no board there
    const std::string printed = load();
    // Modems are numbered from 100 + 10 + 10 + 83 = 203 by their instance, so 249 gives 452. The
    // analog ports follow at 203 + 250 = 453. A modem of instance 250 would have that number too,
    // and its row is refused.
    const int first = currMaxStation + currMaxCustomer + currMaxMember + 83;
    EXPECT_EQ(varcpl[3][0].pt_assoc->z_modem, first + 249);
    EXPECT_EQ(varcpl[3][0].pt_assoc->z_afu, first + 250);
    EXPECT_EQ(tabneph[TradAdrPhysNeqt(hybrid_crystal, 5, 0, 0)], ptdopost[first + 249]);
    const int analog_port = TradAdrPhysNeqt(hybrid_crystal, 5, 0, 1);
    ASSERT_TRUE(IsZAfu(analog_port));
    EXPECT_EQ(z_afu_get_addrphy(analog_port).crystal, 3);
    // Neither -1, which is no index of tabneph, nor the modem's own position may pass for an
    // analog port.
    for (const int other : {-1, TradAdrPhysNeqt(hybrid_crystal, 5, 0, 0)}) EXPECT_FALSE(IsZAfu(other));
    EXPECT_EQ(lines_of(printed),
              "nulog z_modem type=2 nulog=250 Coupler=3 \n"
              "ERROR 4352 : INSTANCE EXCEPTION, Table ADRFICT, type=2 nulog=250 \n"
              "pb update EWFS type=2 nulog=1 \n"
              "eWFS-backup Rack=25 Coupler=0 \n");
}

TEST_F(fictive_addresses, a_subscriber_that_goes_leaves_its_position_to_the_next) {
    add(2, 0, hybrid_crystal, 5, 0, 3);  // for its board
    load();
    Remanent_Translator_Initialization();
    const int nulog = table_free_nulog_z_modem.take(), neqt = TradAdrPhysNeqt(hybrid_crystal, 5, 0, 1);
    EXPECT_TRUE(createFictifSubcri(z_modem, 5, 300, nulog, "4100"));  // beyond the board: nothing is made
    EXPECT_EQ(ptdopost[nulog], nullptr);
    // Each round claims the same logical number, position and "4100" again, so the later rounds
    // also show that the one before let go of them. delete_fictive_term comes twice, the second
    // time after free_ptdopost.
    for (const auto give_up : {delete_fictive_term, free_ptdopost, delete_fictive_term}) {
        ASSERT_TRUE(createFictifSubcri(z_modem, 5, 1, nulog, "4100"));
        EXPECT_EQ(tabneph[neqt], ptdopost[nulog]);
        EXPECT_FALSE(createFictifSubcri(z_modem, 5, 1, nulog + 1, "4101"));
        EXPECT_TRUE(delete_fictive_mcdu(nulog));
        give_up(nulog);
        EXPECT_EQ(ptdopost[nulog], nullptr);
        EXPECT_NE(find_terminal_neqt(), neqt) << "the number is still the board's";
    }
}

TEST_F(fictive_addresses, a_modem_in_another_crystal_builds_nothing) {
    // This load, without rows, gives the hybrid crystal its two IP boards. The rows below name
    // crystal 5, so a check of the coupler alone would take the board at 1 for theirs.
    ASSERT_EQ(load(), "");
    add(2, 0, 5, 1, 0);  // the hybrid crystal has an IP board at this position
    add(3, 0, 5, 9, 0);
    EXPECT_EQ(lines_of(load()), "Bad cpl type=2 nulog=0 Coupler=1 \nBad cpl type=3 nulog=0 Coupler=9 \n");
    EXPECT_EQ(varcpl_rout[hybrid_crystal][1].cpl_type, korvu3a_board);
    EXPECT_EQ(varcpl_rout[hybrid_crystal][9].type_cpl, CPL_LIBRE);
    std::int32_t boards = 0;
    sql1("SELECT COUNT(*) INTO FROM HARDCONF;", {}, &boards);
    EXPECT_EQ(boards, 2);
}

TEST_F(fictive_addresses, sip_trunks_have_their_accesses_in_the_hybrid_crystal) {
    Presence_X25 = true;
    add(4, 1, 0, 7, 2);
    EXPECT_EQ(load(), "");
    EXPECT_EQ(tabhybridbus[7][2], 1);
    EXPECT_EQ(varcpl_rout[hybrid_crystal][7].cpl_type, 500);

    // A place that the bus or the board does not have belongs to others.
    const std::vector before(tabeqt.begin(), tabeqt.end());
    // Takes away the good row, so that only the two bad ones are read.
    sql1("DELETE FROM ADRFICT;");
    add(4, 1, 0, 7, 200);
    add(4, 2, 0, 1, 16);
    EXPECT_EQ(lines_of(load()),
              "ERROR 4352 : INSTANCE EXCEPTION, Table ADRFICT, type=4 nulog=1 \n"
              "ERROR 4352 : INSTANCE EXCEPTION, Table ADRFICT, type=4 nulog=2 \n");
    EXPECT_TRUE(std::equal(before.begin(), before.end(), tabeqt.begin()));
    // Presence_X25 is global and would stay set for later tests. A failed EXPECT does not end the
    // test, so this line is still reached.
    Presence_X25 = false;
}

TEST_F(fictive_addresses, the_first_sip_access_brings_the_hybrid_crystal) {
    const empty_exchange without_racks;
    ASSERT_EQ(class_rack_table().create_table(), 0);
    Presence_X25 = true;
    add(4, 1, 0, 7, 2);
    EXPECT_EQ(load(), "");
    Presence_X25 = false;
    // Stays -1 if the load wrote no rack, and the check below then fails.
    std::int16_t rack = -1;
    sql2("SELECT rack_id INTO FROM RACK;", {rack});
    EXPECT_EQ(rack, hybrid_crystal);
    EXPECT_EQ(varcpl_rout[hybrid_crystal][7].cpl_type, 500);
}

TEST_F(fictive_addresses, the_hybrid_crystal_gets_two_ip_boards) {
    EXPECT_EQ(load(), "");
    std::int32_t boards = 0;
    sql1("SELECT COUNT(*) INTO FROM HARDCONF WHERE crystal = 19 AND cpl_type = 162;", {}, &boards);
    EXPECT_EQ(boards, 2);
    EXPECT_EQ(varcpl_rout[19][1].cpl_type, 162);
    // A second load must find the two boards and add none. The count has no condition now, so a
    // row of any other type would show too.
    EXPECT_EQ(load(), "");
    sql1("SELECT COUNT(*) INTO FROM HARDCONF;", {}, &boards);
    EXPECT_EQ(boards, 2);
}
