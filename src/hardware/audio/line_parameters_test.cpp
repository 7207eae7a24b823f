/*
 * Fills the tables of a test database, runs the loading steps and reads the results from the
 * global tables. The inserted numbers differ from column to column or from table to table, so that
 * a mix-up shows.
 */
#include "hardware/audio/line_parameters.h"

#include <gtest/gtest.h>

#include "support/printed.h"
#include "support/test_database.h"

TEST(line_parameters, detections_stand_in_the_order_of_their_rows) {
    test_database database{"DSPPAR"};
    // The first value is the coupler type, the second the type of detection; the last five become
    // add_parameters.
    database.run("INSERT INTO DSPPAR VALUES (12, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13)");
    database.run("INSERT INTO DSPPAR VALUES (12, 14, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0)");
    EXPECT_EQ(printed_by(ini_dsppar), "");
    const auto &[type, gain, min_level, max_level, neg, pos, presence, silence, further] =
        tbl_dsp_parameters[12][0];
    EXPECT_EQ(std::tuple(int{type}, gain, min_level, max_level, neg, pos, presence, silence, further),
              std::tuple(1, 2, 3, 4, 5, 6, 7, 8, std::array<std::int16_t, 5>{9, 10, 11, 12, 13}));
    EXPECT_EQ(tbl_dsp_parameters[12][1].detect_type, 14);
    // Two rows were read, so the third place still has the mark set before loading.
    EXPECT_EQ(tbl_dsp_parameters[12][2].detect_type, no_detection);
    EXPECT_EQ(tbl_dsp_parameters[11][0].detect_type, no_detection);
}

TEST(line_parameters, line_circuits_have_gains_by_state_and_five_filters) {
    test_database database{"Q_RXA", "Q_ZF", "Q_RF", "Q_XF", "Q_BFIR", "Q_BIIR"};
    for (int state = 0; state < 3; ++state)
        database.run("INSERT INTO Q_RXA VALUES (?, ?, 2, 3, 4, 5)", {state, 10 + state});
    for (const auto &[table, coefficients] :
         {std::pair{"Q_ZF", 15}, {"Q_RF", 14}, {"Q_XF", 12}, {"Q_BFIR", 14}, {"Q_BIIR", 2}})
        for (int index = 1; index <= coefficients; ++index)
            database.run(std::string("INSERT INTO ") + table + " VALUES (120, ?, ?)",
                         {index, 16 * coefficients + index});
    const std::string printed = printed_by([] {
        for (const auto step :
             {ini_tab_qslac, ini_q_rxa, ini_q_zf, ini_q_rf, ini_q_xf, ini_q_bfir, ini_q_biir})
            step();
    });
    // Silence means that every state and coefficient was found, since a gap would be reported.
    EXPECT_EQ(printed, "");
    const auto &[gr_1, gr_2, gx_1, gx_2, aisn] = Z2_Dyn_Param[2];
    EXPECT_EQ(std::tuple(+gr_1, +gr_2, +gx_1, +gx_2, +aisn), std::tuple(12, 2, 3, 4, 5));
    const auto &[zf, rf, xf, bfir, biir] = Z2_Init_Param;
    EXPECT_EQ(std::tuple(+zf[1], +zf[15], +rf[14], +xf[12], +bfir[14], +biir[2]),
              std::tuple(241, 255, 238, 204, 238, 34));
}
