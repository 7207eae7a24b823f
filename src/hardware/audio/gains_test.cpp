#include "hardware/audio/gains.h"

#include <gtest/gtest.h>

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
    EXPECT_EQ(expected, tabgaind.highest() + 1);
    EXPECT_EQ(indice_tabgaind(13, 0), 255);
}
