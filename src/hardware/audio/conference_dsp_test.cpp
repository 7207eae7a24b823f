/*
 * Checks the cuts of a processor and the capacity of gateway boards against worked cases. Each cut
 * has to fit thirty parties and lead back to its own index. The capacity cases set the conference
 * size first, because the checks read it from the global options.
 */
#include "hardware/audio/conference_dsp.h"

#include <gtest/gtest.h>

#include "check/system_options.h"

TEST(conference_dsp, is_cut_in_seven_ways) {
    short circuits = -1, parties = -1;
    EXPECT_FALSE(get_circuit_modular(7, &circuits, &parties));
    EXPECT_FALSE(get_circuit_modular(-1, &circuits, &parties));
    // The value from the declaration is still there, so a refused index has written nothing.
    EXPECT_EQ(circuits, -1);
    for (int modular = 0; modular < 7; ++modular) {
        EXPECT_TRUE(get_circuit_modular(modular, &circuits, &parties));
        EXPECT_LE(circuits * parties, 30);
        EXPECT_EQ(get_dsp_modular(parties), modular);
    }
    EXPECT_EQ(get_dsp_modular(8), 6);
}

TEST(conference_dsp, leaves_capacity_for_compressed_channels) {
    systemOption[option_conference_size] = 7;
    // Daughter board 10 leaves 15 channels beside two conferences of seven, so 10 + 5 passes and
    // 10 + 6 fails. Five conferences need 35 places: 631 refuses them, while 669 is left to the
    // other check.
    const struct {
        int conferences, over_ip, compressed, daughter_board, type;
        bool possible;
    } cases[] = {{2, 10, 5, 10, 631, true}, {2, 10, 6, 10, 631, false}, {5, 0, 0, 10, 631, false},
                 {5, 0, 0, 10, 669, true},  {0, 99, 99, 10, 631, true}, {4, 99, 99, 12, 631, true},
                 {1, 0, 0, 11, 631, true},  {1, 1, 0, 11, 631, false}};
    for (const auto &[conferences, over_ip, compressed, daughter_board, type, possible] : cases)
        EXPECT_EQ(check_max_compr_conf_n_modularity(conferences, over_ip, compressed, daughter_board, type),
                  possible)
            << conferences << " with " << daughter_board;
    systemOption[option_conference_size] = 9;  // a size that the board does not have
    EXPECT_FALSE(check_max_compr_conf_n_modularity(1, 0, 0, 10, 631));

    const struct {
        int type, daughter_board, over_ip;
        const char *allowed;  // codes of conferences
    } boards[] = {{668, 0, 15, "01234567"}, {668, 0, 16, "0"},         {668, 16, 45, "01234567"},
                  {668, 16, 46, "0"},       {669, 0, 0, "01234567"},   {669, 0, 10, "01246"},
                  {669, 0, 16, "0"},        {669, 16, 30, "01234567"}, {669, 16, 31, "0124"},
                  {669, 16, 46, "0"},       {631, 0, 99, "01234567"}};
    for (const auto &[type, daughter_board, over_ip, allowed] : boards)
        for (int code = 0; code < 8; ++code)
            EXPECT_EQ(check_conf_N_on_PJ3_QX3(type, daughter_board, over_ip, code),
                      std::string(allowed).find('0' + code) != std::string::npos)
                << type << " with " << daughter_board << ", " << over_ip << " channels, code " << code;

    // Fifteen is neither small nor large, so one conference gives 2 and two give 5; five are
    // beyond the table.
    systemOption[option_conference_size] = 15;
    EXPECT_EQ(get_conf_N_config(1), 2);
    EXPECT_EQ(get_conf_N_config(2), 5);
    EXPECT_EQ(get_conf_N_config(5), 0);
}
