/*
 * Runs both loaders on one gateway board and checks what they leave in memory. The boards are
 * created first, then one row goes into each table, and the loaders carry these rows into the
 * zdmg_cpl of the main board and the guide indexes of its virtual HVK board.
 */
#include "hardware/gateways/mg_loaders.h"

#include <gtest/gtest.h>

#include "hardware/boards/board_creation.h"
#include "hardware/test_exchange.h"
#include "support/printed.h"
#include "support/test_database.h"

TEST(mg_loaders, a_board_of_a_gateway_gets_its_signalling_backup_and_the_indexes_of_its_guides) {
    test_database database{"SIGLBCK", "MGVGIDLG"};
    empty_exchange exchange;
    creation_error error;
    rack_table[3].rack_type = long_gateway_rack;
    ASSERT_TRUE(
        create_krv3_board({.crystal = 3, .coupler = 0, .cpl_type = peldu3_board}, error) &&
        create_krv3_board(
            {.crystal = 3, .coupler = 27, .cpl_type = virtual_hvk_board, .asso_cryst = 3, .asso_cpl = 0},
            error));
    // The thirteen values after the number are all different, so a column read into the wrong
    // field shows up.
    database.run("INSERT INTO SIGLBCK VALUES (3, 0, '4021', 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13)");
    database.run("INSERT INTO MGVGIDLG VALUES (3, 0, 4, 14)");
    EXPECT_EQ(printed_by([] {
                  initsiglbck();
                  initmgvgidlg();
              }),
              "");
    const zdmg_cpl &part = *varcpl[3][0].pt_assoc;
    // The unary plus turns the byte fields into int, so that they are compared and printed as
    // numbers.
    EXPECT_EQ(std::tuple(part.backup_state, part.backup_numbered, +part.backup_crystal, +part.backup_cpl,
                         +part.backup_term, +part.call_attempts, part.delay_between_calls,
                         part.delay_tftp_req, part.delay_resurection, +part.backup_type, +part.first_retrans,
                         +part.retransmission, +part.keep_alive, +part.upd_lost, +part.nb_waited_digits),
              std::tuple(backup_ready, true, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13));
    const auto &index = varcpl[3][27].pt_hvk->vg_index;
    // The row fills instance 4 alone; its neighbour still holds 255.
    EXPECT_EQ(std::tuple(+index[3], +index[4]), std::tuple(255, 14));
}
