/*
 * Builds a small equipment model by hand and asks OK_taju_ana_cnx_ch about ports for a channel,
 * first with channel 1 taken. The two load steps then run on that same model, with a second board
 * added for the coupler row. The tables are global, so the loaded rows meet the boards, stations
 * and channel entered earlier.
 */
#include "hardware/boards/taju.h"

#include <gtest/gtest.h>

#include "hardware/equipment.h"
#include "support/printed.h"
#include "support/test_database.h"

// A board of 12 analog lines at 0-3, whose last port is a station's.
TEST(taju, a_channel_is_an_unused_port_of_an_analog_board) {
    ini_term();
    ASSERT_TRUE(varcpl_rout.allocate(0, 1) && tabeqt.allocate(0, 15) && tabneph.allocate(0, 15));
    varcpl_rout[0][3] = {1, 0, -1, -1, -1, 2};
    varcpl_rout[0][4] = {1, -1, -1, -1, -1, 57};
    terminaison station{};
    station.typterm = 12;
    for (int port = 0; port < 12; ++port) {
        tabeqt[port] = port;
        tabneph[port] = port == 11 ? &station : &term_resu;
    }
    // Channel 1 holds port 5 from here on, which is why channel 2 may not have it below.
    T_Taju_Ana_Cnx_Ch[1] = {0, 3, 5};

    const struct {
        int channel;
        connection_channel port;
        bool fits;
    } cases[] = {
        {2, {0, 3, 10}, true},  {2, {0, 3, 5}, false},  {2, {0, 3, 11}, false},     {2, {0, 3, 12}, false},
        {2, {0, 3, -1}, false}, {2, {0, 4, 1}, false},  {2, {0, 29, 1}, false},     {2, {2, 3, 1}, false},
        {3, {0, 3, 10}, false}, {0, {0, 3, 10}, false}, {2, {255, 255, 255}, true},
    };
    for (const auto &[channel, port, fits] : cases)
        EXPECT_EQ(OK_taju_ana_cnx_ch(channel, port), fits) << port.board << '-' << port.term;

    test_database database{"TAJU_CPL", "TAJU_CHN"};
    varcpl_rout[1][5].cpl_type = 58;
    database.insert("TAJU_CPL", "taju_rack, taju_board, CorrCplTAJU", {"1, 5, 7"});
    database.insert("TAJU_CHN", "chn_nb, chn_rack, chn_board, chn_term", {"1, 0, 3, 10", "2, 0, 3, 9"});
    // Neither step may print anything for these rows.
    EXPECT_EQ(printed_by([] {
                  ini_taju_cpl();
                  ini_taju_chn();
              }),
              "");
    EXPECT_EQ(std::pair(T_Corr_Cpl_Taju[7].rack, T_Corr_Cpl_Taju[7].board),
              std::pair(std::int16_t{1}, std::int16_t{5}));
    // The row for channel 1 replaces port 5, set by hand above.
    EXPECT_TRUE((T_Taju_Ana_Cnx_Ch[1] == connection_channel{0, 3, 10}));
}
