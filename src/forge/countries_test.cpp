#include "forge/countries.h"

#include <gtest/gtest.h>

#include <set>
#include <vector>

#include "base/fixed_file.h"
#include "support/printed.h"
#include "support/temporary_root.h"

namespace {

TEST(countries, are_listed_once_by_name_but_for_two) {
    const std::string list = printed_by(print_countries);
    std::set<std::string_view> names = {row_of_country(generic).name, ""};  // not shown
    std::vector<std::string_view> behind_a_later_name;
    std::string_view before;
    for (std::size_t at = list.find('('); at != std::string::npos; at = list.find('(', at + 1)) {
        int code = generic;
        EXPECT_TRUE(find_country_symbol(list.substr(at + 1, 2), code)) << list.substr(at, 4);
        const std::string_view name = row_of_country(code).name;
        EXPECT_TRUE(names.insert(name).second) << name << " twice";
        if (name < before) behind_a_later_name.push_back(name);
        before = name;
    }
    EXPECT_EQ(behind_a_later_name, (std::vector<std::string_view>{"BELGIUM", "UNITED STATES"}));
    for (const country_row &each : tableCountry) EXPECT_TRUE(names.contains(each.name)) << each.name;
}

TEST(countries, are_found_in_the_general_data) {
    const temporary_root root;
    std::int16_t code = 1;
    EXPECT_FALSE(country_from_general_data(code));
    fixed_record general_data(1172);
    for (const auto &[stored, valid] :
         {std::pair<int, bool>{united_states, true}, {0, true}, {number_of_countries, false}, {-1, false}}) {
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
    for (const auto &[country, gains] : {std::pair<int, std::array<std::int8_t, 4>>{austria, {0, 5, -5, 5}},
                                         {finland, {0, 0, 3, 3}},
                                         {south_africa, {0, 0, 3, 5}},
                                         {hong_kong, {0, 0, 5, 3}},
                                         {germany, {0, 0, 5, 5}},
                                         {france, {0, 0, 0, 5}},
                                         {out_of_use_20, {0, 0, 0, 5}}}) {
        chosen_country = static_cast<std::int16_t>(country);
        EXPECT_EQ(country_audio_levels(), gains) << country;
    }
    chosen_country = former;
}

}  // namespace
