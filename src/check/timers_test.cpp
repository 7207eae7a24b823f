/*
 * Checks the defaults of the countries on tables built in memory, and the loading step on a
 * TEMPOS.dat below a temporary root. The loading cases share the global tabtemp, which is cleared
 * before each load, so no value of an earlier case can pass for a loaded one.
 */
#include "check/timers.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "base/fixed_file.h"
#include "support/printed.h"
#include "support/temporary_root.h"

namespace {

BTYRQ_tbtempo_TA1D timers_of(int country) {
    BTYRQ_tbtempo_TA1D timers;
    std::fill(timers.begin(), timers.end(), timer_not_set);
    default_tempo(timers, country);
    return timers;
}

TEST(timers, defaults_of_a_country) {
    const struct {
        int country, timer, value;
    } cases[] = {{0, 4, 150},     {0, 22, 1},    {0, 381, 10}, {0, 512, 1}, {93, 4, 140}, {93, 238, 30},
                 {93, 296, 1200}, {19, 103, 10}, {63, 88, 20}, {1, 26, 1},  {5, 316, 100}};
    for (const auto &[country, timer, value] : cases)
        EXPECT_EQ(timers_of(country)[timer], value) << country << ' ' << timer;

    // Every timer but 4 holds 7, which counts as set. One change and one mark are therefore
    // expected, and 511 sevens stay.
    BTYRQ_tbtempo_TA1D set;
    BTYRQ_tbExistTempo_TA1D exists{};
    std::fill(set.begin(), set.end(), 7);
    set[4] = timer_not_set;
    default_tempo(set, 93, &exists);
    EXPECT_EQ(set[4], 140);
    EXPECT_EQ(std::count(set.begin(), set.end(), 7), 511);
    EXPECT_EQ(std::count(exists.begin(), exists.end(), 1), 1);
}

std::string load(const temporary_root &root, const std::string &file) {
    root.write("TEMPOS.dat", file);
    std::fill(tabtemp.begin(), tabtemp.end(), 0);
    return printed_by(initempo);
}

TEST(timers, loading) {
    temporary_root root;
    EXPECT_EQ(printed_by(initempo), "ERROR 251 : FILE TEMPOS errno=2 open\n");

    fixed_record file(1024);
    // Byte 600 is timer 301: its -5 counts as not set and ends as 3800. Byte 698 is timer 350,
    // whose 1 becomes 120. Timer 158 is 0, not 1, and keeps it.
    file.put<std::int16_t>(0, {std::int16_t{5}, std::int16_t{-2}});
    file.put<std::int16_t>(2 * 300, -5);
    file.put<std::int16_t>(2 * 349, 1);
    EXPECT_EQ(load(root, std::string(file.bytes())), "");
    EXPECT_EQ(tabtemp[2], -2);
    EXPECT_EQ(tabtemp[301], 3800);
    EXPECT_EQ(tabtemp[350], 120);
    EXPECT_EQ(tabtemp[158], 0);

    // A file that is too short is reported but still used: timer 1 is 0 and brings the second
    // message.
    EXPECT_EQ(load(root, std::string(3, '\0')),
              "ERROR 251 : FILE TEMPOS errno=0 read\n"
              "ERROR 4351 : DATA INCONSISTENCY, Table TEMPOS, tempo=1 invalid value=0 \n");
}

}  // namespace
