/*
 * Checks the racks from the database row to the tables in memory. Each test starts with an empty
 * exchange and a test database, inserts the rows it needs, runs one loading step and compares the
 * resulting entries field by field. The steps are also expected to print nothing, which shows that
 * they found no inconsistency to report.
 */
#include <gtest/gtest.h>

#include "hardware/board_types.h"
#include "hardware/boards/board_creation.h"
#include "hardware/rack.h"
#include "hardware/racks/call_server_rack.h"
#include "hardware/racks/older_racks.h"
#include "hardware/racks/rack_loader.h"
#include "hardware/test_exchange.h"
#include "support/printed.h"
#include "support/test_database.h"

namespace {

// All fields but the first, which says that there is no rack.
auto whole(const rack_entry &rack) {
    // The binding has to name every field, so a field added to rack_entry stops the compilation
    // here until the comparison covers it. The int conversions let small fields compare and print
    // as numbers.
    const auto &[empty, type, sig_mode, n64_size, incidents, pari, location, role, main, law, reference,
                 is_virtual, domain] = rack;
    EXPECT_FALSE(empty);
    return std::tuple(int{type}, int{sig_mode}, int{n64_size}, incidents, int{pari}, location, int{role},
                      main, int{law}, reference, is_virtual, domain);
}

struct racks : testing::Test {
    test_database database{"RACK", "HARDCONF", "USCONFIG"};
    empty_exchange exchange;
};

}  // namespace

TEST_F(racks, are_loaded_column_by_column) {
    // Loading must replace the whole entry: the 13 set here has to be 0 afterwards.
    rack_table[4].rack_domain = 13;  // which the row does not say
    // Rack 4 follows rack 9 and agrees with it in law and reference, so nothing is reported. Rack
    // 19 serves as the hybrid one, which keeps inirack from adding its own.
    database.insert(
        "RACK",
        "rack_id, rack_type, rack_role, stand_by, sig_mode, sig_n64_size, teleserv_incid, "
        "pari_number, remote_location, mg_rack_role, mg_main_rack, mg_law, mg_reference",
        {"9, 33, 14, 15, 1, 4, 0, 0, 0, 1, 9, 1, 1", "4, 32, 14, 15, 2, 5, 1, 6, 7, 3, 9, 1, 1",
         "19, 27, 0, 0, 3, 8, 0, 10, 11, 1, -1, 0, 0", "400, 3, 0, 0, 0, 0, 0, 0, 0, 1, 0, 0, 0"});
    EXPECT_EQ(printed_by(inirack), "");
    EXPECT_EQ(whole(rack_table[4]), std::tuple(32, 2, 5, true, 6, 7, 3, 9, 1, true, false, 0));
    EXPECT_EQ(whole(rack_table[19]), std::tuple(27, 3, 8, false, 10, 11, 1, -1, 0, false, true, 0));
    EXPECT_EQ(num_crystal_hybrid, 19);
    EXPECT_EQ(us_type_of_racks[400], 6);
    // Rack 401 has no row and therefore keeps the general value.
    EXPECT_EQ(us_type_of_racks[401], us_type_of_rack);
}

TEST_F(racks, a_call_server_gets_one_with_two_cpu_boards) {
    EXPECT_EQ(printed_by(ini_rack_cs), "");
    EXPECT_EQ(whole(rack_table[0]), std::tuple(1, 0, 1, true, 255, 0, 1, 255, 2, false, true, 0));
    for (const int coupler : {6, 10}) EXPECT_EQ(varcpl_rout[0][coupler].cpl_type, call_server_cpu_board);
    EXPECT_TRUE(data_for_monitel.duplicated_cpu);
}

TEST_F(racks, of_older_families_are_filled_board_by_board) {
    creation_error error;
    // The container must carry rack 400 before ini_usconfig looks for a place for its boards.
    ASSERT_TRUE(create_krv3_board(
        {.crystal = 3, .coupler = 4, .cpl_type = 5, .us_type = 6, .asso_cryst = 400}, error));
    database.insert(
        "USCONFIG",
        "rack, position, neq_deb, nb_cct, board_type, board_typ1, board_typ2, board_typ3, board_typ4",
        {"400, 2, 16, 20, 309, 2, 3, 0, 5"});
    EXPECT_EQ(printed_by(ini_usconfig), "");
    // Twenty circuits from 16 on end at 35. The daughter types 2, 3 and 5 become the codes 17, 18
    // and 3, and the 0 becomes none.
    const auto &[code, daughters, first, last, circuits, created] = varcpl[3][4].pt_rack->boards[2];
    EXPECT_EQ(std::tuple(int{code}, daughters, first, last, circuits, created),
              std::tuple(16, std::array<std::uint8_t, 4>{17, 18, carried_board::none, 3}, 16, 35, 20, true));
}
