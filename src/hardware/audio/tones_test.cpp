/*
 * Checks how the tones of a country are chained, first element by element with a list made up
 * here, then through the whole step. The tables in pt_param_country are global and must be
 * allocated before an element can be entered.
 */
#include "hardware/audio/tones.h"

#include <gtest/gtest.h>

#include "check/system_options.h"
#include "support/printed.h"

// An element with tone number 0 continues the tone before it: the chain runs through the links.
TEST(tones, the_elements_of_a_country_are_chained) {
    ASSERT_TRUE(pt_param_country.allocate(1, 99));
    // Tone 5 runs on through two links and tone 7 stands alone. 271 is above the limit of 270 and
    // is ignored.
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

TEST(tones, a_country_has_257_links) {
    ASSERT_TRUE(pt_param_country.allocate(1, 99));
    // Link 257 is number 2257, the last one. The first call uses it and moves link to 258, so the
    // second is refused.
    int link = 257;
    const auto enter = [&] { update_multi_country_tona(5, {0, 85, 40}, -1, link); };
    EXPECT_EQ(printed_by(enter), "");
    EXPECT_EQ(printed_by(enter), "!!!!initona =>Pb tona link FR FRANCE : 2258>2257 \n");
}

TEST(tones, with_several_countries_each_has_its_timers_and_the_known_ones_their_tones) {
    systemOption[option_several_countries] = 1;
    EXPECT_EQ(printed_by(inimulticountry), "");
    // The option is global, so it is set back for the tests that follow.
    systemOption[option_several_countries] = 0;
    for (const int country : {+france, +out_of_use_20, +united_states, number_of_countries, 99}) {
        const country_parameters &has = pt_param_country[country];
        const bool is_known = country == france || country == united_states;
        EXPECT_EQ(has.tones[2].type, is_known ? guide_is_tone : guide_not_set) << country;
        EXPECT_EQ(has.tones[2].next, is_known ? 2001 : 0) << "each country counts its own links";
        EXPECT_NE(has.timers[4], timer_not_set) << country;
    }
    EXPECT_EQ(pt_param_country[united_states].timers[4], 140);
    EXPECT_NE(pt_param_country[france].timers[4], 140);
}
