#include "forge/countries.h"

#include <gtest/gtest.h>

#include "base/fixed_file.h"
#include "support/printed.h"
#include "support/temporary_root.h"

namespace {

TEST(countries, list_everyone_with_a_symbol_once) {
    const std::string list = printed_by(print_countries);
    int listed = 0;
    for (const country &each : tableCountry) {
        const std::string mark = "(" + std::string(each.symbol) + ")";
        if (each.symbol.empty() || each.symbol == "XX") continue;
        ++listed;
        EXPECT_NE(list.find(mark), std::string::npos) << each.name;
        EXPECT_EQ(list.find(mark), list.rfind(mark)) << each.name;
    }
    EXPECT_EQ(listed, 94);
    EXPECT_LT(list.find("ALGERIA"), list.find("ZIMBABWE"));
}

TEST(countries, are_found_in_the_general_data) {
    const temporary_root root;
    std::int16_t code = 1;
    EXPECT_FALSE(country_from_general_data(code));
    fixed_record general_data(1172);
    for (const auto &[stored, valid] : {std::pair{93, true}, {0, true}, {97, false}, {-1, false}}) {
        general_data.put<std::int32_t>(816, stored);
        root.write("DONGES.dat", std::string(general_data.bytes()));
        EXPECT_EQ(country_from_general_data(code), valid) << stored;
        EXPECT_TRUE(!valid || code == stored) << code;
    }
    root.write("DONGES.dat", std::string(general_data.bytes().substr(0, 1171)));
    EXPECT_FALSE(country_from_general_data(code));
}

TEST(countries, have_gains_for_their_dect_sets) {
    const std::int16_t former = chosen_country;
    for (const auto &[country, gains] : {std::pair{1, std::array<std::int8_t, 4>{0, 5, -5, 5}},
                                         {33, {0, 0, 3, 3}},
                                         {71, {0, 0, 3, 5}},
                                         {50, {0, 0, 5, 3}},
                                         {6, {0, 0, 5, 5}},
                                         {5, {0, 0, 0, 5}},
                                         {20, {0, 0, 0, 5}}}) {
        chosen_country = static_cast<std::int16_t>(country);
        EXPECT_EQ(country_audio_levels(), gains) << country;
    }
    chosen_country = former;
}

}  // namespace
