/*
 * Checks the DID tables by loading ranges into one table and comparing translations both ways as
 * text, with "-" for a number that is not translated. Further cases cover incomplete numbers, the
 * check before adding and the trace. Tests that need the table to be found by its id enter it in
 * npd_did and take it out again before they end, since the fixture owns it.
 */
#include "translator/tables/did_ranges.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <random>
#include <string>

#include "base/trace.h"
#include "check/maxima.h"
#include "translator/translators.h"

namespace {

class did_ranges : public testing::Test {
  protected:
    // Runs before each test, as gtest builds a new fixture for every one. Some tests create
    // numbers through the shared Tsl.
    did_ranges() { Remanent_Translator_Initialization(); }

    // The directory number, or "-".
    std::string inside(const char *external) {
        // Also sets `unique`, which a test can read after the call.
        BTYRQ_abpqmcdu_TA1D internal;
        return trad_did(&table, conv_char_en_isdnmcdu(external), internal, unique)
                   ? conv_mcdu_en_char(internal)
                   : "-";
    }
    std::string outside(const char *internal) {
        BTYRQ_isdnmcdu_TA1D external;
        return trad_ext(&table, external, conv_char_en_mcdu(internal)) ? conv_isdnmcdu_en_char(external)
                                                                       : "-";
    }
    int progress(const char *digits) { return trad_did_incomplet(&table, conv_char_en_isdnmcdu(digits)); }

    didDescript table;
    bool unique = false;
};

}  // namespace

TEST_F(did_ranges, lead_from_public_to_directory_numbers_and_back) {
    for (const did_range &range : {
             did_range{"2000", "5000", 100, false, false},
             did_range{"100", "300", 100, false, false},
             did_range{"0298300000", "4000", 1000, false, false},
             did_range{"0298310000", "6000", 50, true, false},
             did_range{"0298320000", "7000", 50, false, true},
             did_range{"999", "5010", 5, false, false},  // inside 5000 .. 5099
             did_range{"*1", "8000", 10, false, false},
         })
        EXPECT_TRUE(table.add(range));
    // 150 is 50 past 100 and leads to 350. 1500 and 1000 have one digit too many for 100 to 199,
    // and 2100 is one past the end of 2000 to 2099.
    const struct {
        const char *external, *internal;
    } in[] = {{"150", "350"}, {"1500", "-"}, {"2099", "5099"},       {"2100", "-"},
              {"99", "-"},    {"1000", "-"}, {"0298300999", "4999"}, {"0298310049", "6000"},
              {"*3", "8002"}, {"", "-"},     {"1001", "-"},          {"1003", "-"}};
    for (const auto &number : in) EXPECT_EQ(number.internal, inside(number.external)) << number.external;
    // Called only for its effect on `unique`.
    inside("0298310001");
    EXPECT_TRUE(unique);

    // 5012 lies in two ranges, and the enclosing one, from 5000, decides. 7031 is in a thin sector
    // and is shown as its first public number.
    const struct {
        const char *internal, *external;
    } out[] = {
        {"350", "150"}, {"5012", "2012"}, {"4000", "0298300000"}, {"7031", "0298320000"}, {"5100", "-"}};
    for (const auto &number : out) EXPECT_EQ(number.external, outside(number.internal)) << number.internal;

    EXPECT_EQ(wait_for_digits, progress(""));
    EXPECT_EQ(wait_for_digits, progress("20"));
    EXPECT_EQ(wait_for_digits, progress("1"));
    EXPECT_EQ(complete_did, progress("150"));
    EXPECT_EQ(not_a_did, progress("21"));
    // The range of 1000 numbers ends at 0298300999, so none of them begins with 0298301.
    EXPECT_EQ(not_a_did, progress("0298301"));
    EXPECT_EQ(complete_did, progress("0298300999"));
}

TEST_F(did_ranges, may_overlap_and_may_grow_by_a_digit) {
    for (const did_range &range :
         {did_range{"2000", "5000", 100, false, false}, did_range{"2040", "4000", 1, false, true},  // inside
          did_range{"2050", "4100", 10, false, true}, did_range{"3000", "95", 10, false, false},  // 95 to 104
          did_range{"3100", "0100", 5, false, false}, did_range{"9", "*1", 9, false, false}})
        EXPECT_TRUE(table.add(range));
    // 2040 is a range of one, so 2041 falls back to the range around it. 3005 is five past 95 and
    // gains a digit: 100.
    const std::pair<const char *, const char *> numbers[] = {
        {"2039", "5039"}, {"2040", "4000"}, {"2041", "5041"}, {"2059", "4109"},
        {"2060", "5060"}, {"2100", "-"},    {"3004", "99"},   {"3005", "100"}};
    for (const auto &[external, internal] : numbers) EXPECT_EQ(internal, inside(external)) << external;
    EXPECT_EQ("3005", outside("100"));
    EXPECT_EQ("3100", outside("0100"));
    // 105 is one past the last number, 104. "099" has the value of a number in the range, but not
    // its length.
    for (const char *internal : {"105", "099", "5", ""}) EXPECT_EQ("-", outside(internal)) << internal;
}

TEST_F(did_ranges, count_only_the_last_digits_of_other_numbers) {
    for (const did_range &range :
         {did_range{"5000", "A100", 10, false, false}, did_range{"5100", "*98", 10, false, false},
          did_range{"5200", "#1B", 10, true, false}, did_range{"5300", "", 10, false, false},
          did_range{"5400", "", 10, true, false}, did_range{"5500", "99999999", 2, false, false},
          did_range{"12#", "600", 10, false, true}, did_range{"", "700", 10, false, false}})
        EXPECT_TRUE(table.add(range));
    using numbers = std::initializer_list<std::pair<const char *, const char *>>;
    // 5102 would need the number after *99, which a number with a head does not have. 5303 and
    // 5400 lead to an empty number, and 5501 to one of nine digits, so none of the three can be
    // written.
    for (const auto &[external, internal] : numbers{{"5003", "A103"},
                                                    {"5101", "*99"},
                                                    {"5102", "-"},
                                                    {"5207", "#1B"},
                                                    {"5303", "-"},
                                                    {"5400", "-"},
                                                    {"5501", "-"}})
        EXPECT_EQ(internal, inside(external)) << external;
    // A number without the right head is not found, as 103 beside A103. 703 does lie in a range,
    // but its public number is empty.
    for (const auto &[internal, external] :
         numbers{{"A103", "5003"}, {"103", "-"}, {"B103", "-"}, {"605", "12#"}, {"703", "-"}, {"", "-"}})
        EXPECT_EQ(external, outside(internal)) << internal;
    // "12" is a beginning of the head "12#", although its digits are counted and the head is not.
    EXPECT_EQ(wait_for_digits, progress("12"));
    EXPECT_EQ(complete_did, progress("12#"));
}

TEST_F(did_ranges, show_a_number_by_the_first_of_two_equal_ranges) {
    table.add({"9000", "300", 10, false, false});
    table.add({"1000", "300", 10, false, false});
    // 1000 comes first in the order of public numbers, but 9000 was added first and so answers.
    EXPECT_EQ("9004", outside("304"));

    npd_did[5] = &table;
    // Bit 2, value 4, is the one that display() tests in MAO_trace.
    MAO_trace = trace_state = 4;
    testing::internal::CaptureStderr();
    display(did_of_npd, 5, -1, -1);
    MAO_trace = trace_state = 0;
    npd_did[5] = nullptr;
    // nb is one more than the two ranges, hence the NULL line. 1000 has include:1 because the
    // equal range that was added earlier covers it.
    EXPECT_EQ(
        "DISPLAY :5 nb:3"
        "did[1] ext:1000, nb:10 sort:2 int:300 , include:1"
        "did[2] ext:9000, nb:10 sort:1 int:300 , include:0"
        "did[5][3] =>NULL",
        testing::internal::GetCapturedStderr());
}

TEST_F(did_ranges, pass_short_numbers_through_a_transparent_table) {
    currMaxUser = 999;
    c_Tsl_Global_Status station;
    station.apl = common_plan;
    station.type = tsl_local;
    station.subtype = local_station;
    ASSERT_EQ(tsl_created, Tsl->Create_Number("1234", station).state);
    // The number exists in the translator, yet that does not help while the table is not
    // transparent.
    EXPECT_EQ("-", inside("1234"));
    table.transparent = true;
    EXPECT_EQ("1234", inside("1234"));
    // Nine digits are one more than a transparent table passes on.
    EXPECT_EQ("-", inside("123456789"));
    EXPECT_EQ("*12", outside("*12"));
    // No ranges are loaded, so the translator decides: "12" begins 1234, and "13" begins nothing
    // that was created.
    EXPECT_EQ(wait_for_digits, progress("12"));
    EXPECT_EQ(complete_did, progress("1234"));
    EXPECT_EQ(not_a_did, progress("13"));
}

TEST_F(did_ranges, keep_what_follows_an_open_network_prefix) {
    currMaxNetwork = 4;
    c_Tsl_Global_Status network;
    network.apl = common_plan;
    network.type = tsl_open_network_prefix;
    network.subtype = 1;
    ASSERT_EQ(tsl_created, Tsl->Create_Number("85", network).state);
    ASSERT_TRUE(table.add({"02983", "85", 1, false, false}));
    // The range holds 85 alone; the six digits behind it are carried over unchanged.
    EXPECT_EQ("02983123456", outside("85123456"));
}

TEST_F(did_ranges, are_found_in_any_order_of_loading) {
    std::vector<int> order(didDescript::most_ranges);
    for (int i = 0; i < didDescript::most_ranges; ++i) order[i] = i;
    // The fixed seed makes a failure repeatable.
    std::ranges::shuffle(order, std::mt19937(1));
    // Ranges of 10 begin 20 apart, so ten unused public numbers follow each of them.
    for (const int i : order)
        ASSERT_TRUE(table.add({std::to_string(1000000 + 20 * i).c_str(),
                               std::to_string(100000 + 10 * i).c_str(), 10, false, false}));
    EXPECT_FALSE(table.add({"5", "5", 1, false, false}));
    // Tries the last number of each range both ways, then the first one of the gap behind it.
    for (int i = 0; i < didDescript::most_ranges; ++i) {
        const std::string external = std::to_string(1000000 + 20 * i + 9),
                          internal = std::to_string(100000 + 10 * i + 9);
        EXPECT_EQ(internal, inside(external.c_str()));
        EXPECT_EQ(external, outside(internal.c_str()));
        EXPECT_EQ("-", inside(std::to_string(1000000 + 20 * i + 10).c_str()));
    }
}

TEST_F(did_ranges, are_checked_before_they_are_added) {
    npd_did[5] = &table;
    table.add({"2000", "5000", 100, false, false});
    table.add({"3000", "6000", 100, false, true});
    // Ten numbers from 1995 reach 2004 and overlap 2000; five end at 1999 and do not.
    EXPECT_EQ(1, did_table_ok(did_of_npd, 5, 10, "1995", false));
    EXPECT_EQ(0, did_table_ok(did_of_npd, 5, 5, "1995", false));
    EXPECT_EQ(0, did_table_ok(did_of_npd, 5, 100, "2000", false)) << "the range itself";
    // 3010 lies in a thin sector, which is left out of the check.
    EXPECT_EQ(0, did_table_ok(did_of_npd, 5, 10, "3010", false));
    EXPECT_EQ(0, did_table_ok(did_of_npd, 5, 10, "20001", false));
    EXPECT_EQ(0, did_table_ok(did_of_npd, 5, 10, "2005", true));
    // npd_did ends at 99, so id 100 has no table and nothing to overlap.
    EXPECT_EQ(0, did_table_ok(did_of_npd, 100, 10, "2005", false));
    EXPECT_EQ(4, did_table_ok(did_of_npd, 5, -1, "2005", false));
    EXPECT_EQ(4, did_table_ok(4, 5, 1, "2005", false));
    npd_did[5] = nullptr;
}
