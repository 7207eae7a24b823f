#include "hardware/audio/tones.h"

#include <gtest/gtest.h>

// An element with tone number 0 continues the tone before it: the chain runs through the links.
TEST(tones, the_elements_of_a_country_are_chained) {
    ASSERT_TRUE(pt_param_country.allocate(1, 99));
    constexpr tone_struct tones[] = {{5, 85, 20}, {0, 0, 30}, {0, 85, 40}, {7, 89, 0}, {271, 1, 1}};
    int link = 1;
    for (int i = 0; i < 5; ++i)
        update_multi_country_tona(3, tones[i], i < 4 ? tones[i + 1].n_tona : -1, link);

    const country_parameters &country = pt_param_country[3];
    EXPECT_EQ(country.tones[5].next, 2001);
    EXPECT_EQ(country.links[2001].next, 2002);
    EXPECT_EQ(country.links[2002].next, 0);
    EXPECT_EQ(country.links[2002].tone.teta, 40);
    EXPECT_EQ(country.tones[7].tone.n_it, 89);
    EXPECT_EQ(country.tones[7].next, 0);
    EXPECT_EQ(link, 3);
}
