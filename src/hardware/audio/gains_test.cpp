/*
 * Checks the gain codes, the numbering of class pairs and the loading of DYNAGAIN. The numbering
 * is compared with a plain count over all pairs, and the loader with rows of which two must be
 * refused.
 */
#include "hardware/audio/gains.h"

#include <gtest/gtest.h>

#include "support/printed.h"
#include "support/test_database.h"

TEST(gains, have_the_codes_of_the_boards) {
    const struct {
        int dB, code;
    } cases[] = {{-42, 0xAA}, {-36, 0xA4}, {-10, 0x8A}, {-6, 0x86}, {0, 0}, {6, 6}, {-7, 0}, {7, 0}, {42, 0}};
    for (const auto &[dB, code] : cases) EXPECT_EQ(conv_dB_hexa_gain(dB), code) << dB;
}

TEST(gains, are_one_for_both_orders_of_a_pair) {
    int expected = 0;
    for (int a = 0; a <= 12; ++a)
        for (int b = a; b <= 12; ++b) {
            EXPECT_EQ(indice_tabgaind(a, b), expected);
            EXPECT_EQ(indice_tabgaind(b, a), expected);
            ++expected;
        }
    // 13 classes make 13 * 14 / 2 = 91 pairs, so the indices 0 to 90 fill the table exactly.
    EXPECT_EQ(expected, tabgaind.highest() + 1);
    EXPECT_EQ(indice_tabgaind(13, 0), 255);
}

TEST(gains, are_loaded_for_the_classes_that_are_not_the_exchanges_own) {
    test_database database{"DYNAGAIN"};
    database.insert("DYNAGAIN", "port_class_A, port_class_B, output_A, input_A, output_B, input_B",
                    {"2, 12, 1, -2, 3, -4", "1, 3, 5, 5, 5, 5", "3, 13, 5, 5, 5, 5"});
    // The table is global; clearing it lets the last check show that the refused row 1, 3 stored
    // nothing.
    tabgaind = {};
    EXPECT_EQ(printed_by(ini_dynagain),
              "ERROR 2656 : DATA INCONSISTENCY DYNAGAIN info3=1\nERROR 2656 : DATA INCONSISTENCY DYNAGAIN "
              "info3=13\n");
    const auto &[output_A, input_A, output_B, input_B] = r_tabgaind(12, 2);
    EXPECT_EQ(std::tuple(+output_A, +input_A, +output_B, +input_B), std::tuple(1, 0x82, 3, 0x84));
    EXPECT_EQ(r_tabgaind(1, 3).output_A, 0);
}
