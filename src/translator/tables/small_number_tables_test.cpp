// The tables of numbers beside the numbering plan: R2 signalling, PINs, account codes, country codes.
#include <gtest/gtest.h>

#include <string>

#include "base/crash_guard.h"
#include "base/trace.h"
#include "check/general_data.h"
#include "check/maxima.h"
#include "support/printed.h"
#include "translator/tables/account_codes.h"
#include "translator/tables/country_codes.h"
#include "translator/tables/pin_table.h"
#include "translator/tables/r2_numbers.h"

namespace {

// The tables are global and outlive a test, so each test starts with begin() and its own sizes.
class r2_signalling : public testing::Test {
  protected:
    void begin(int tables, int references) {
        allocate_table_r2signal(tables);
        allocate_data_r2signal(references);
    }
    // The timer of a number, -1 when it does not exist.
    static int timer(const char *number) {
        int reference;
        return ctl_R2_Num(number, &reference) == r2_done ? signal_of_reference(reference).release_timer : -1;
    }
};

}  // namespace

// Each number is stored with its own value as timer, so that a wrong match shows. 12 begins 123,
// and 5 begins 5550, yet each must answer for itself.
TEST_F(r2_signalling, keeps_numbers_that_begin_others_apart_from_them) {
    // Zero and eight digits are the bounds of what is accepted; nine are too many.
    for (const char *valid : {"", "12345670"}) EXPECT_EQ(0, ctl_R2_CallNum(valid)) << valid;
    for (const char *invalid : {"12a", "123456789"}) EXPECT_EQ(1, ctl_R2_CallNum(invalid)) << invalid;
    begin(10, 20);
    for (const char *number : {"12", "123", "5550", "5", "0"})
        EXPECT_EQ(r2_done, insert_num_r2signal(number, 1, 2, std::stoi(number))) << number;
    for (const char *number : {"12", "123", "5550", "5", "0"}) {
        EXPECT_EQ(std::stoi(number), timer(number));
        EXPECT_EQ(r2_refused, insert_num_r2signal(number, 1, 2, 3)) << number;
    }
    // 1 and 555 only begin stored numbers, while 124 and 55501 go past the stored 12 and 5550.
    for (const char *number : {"1", "124", "555", "55501", "12a", ""}) EXPECT_EQ(-1, timer(number)) << number;

    EXPECT_EQ(r2_done, suppress_num_r2signal("123"));
    EXPECT_EQ(r2_refused, suppress_num_r2signal("123"));
    EXPECT_EQ(12, timer("12"));

    // Only the flag of the release method is set, so the type stays 1 and the timer 12, though 7
    // is passed for both.
    EXPECT_EQ(r2_done, modify_num_r2signal("12", 7, false, 7, true, 7, false));
    const r2_signal &changed = signal_of_reference(trd_num_R2_Cpl(trs_num_R2("12")));
    EXPECT_EQ(1, changed.type_of_call);
    EXPECT_EQ(7, changed.release_method);
    EXPECT_EQ(12, timer("12"));
    EXPECT_EQ(r2_refused, modify_num_r2signal("13", 7, true, 7, true, 7, true));

    for (int reference; const char *number : {"12a", "123456789", "1 2"}) {
        EXPECT_EQ(r2_bad_number, insert_num_r2signal(number, 0, 0, 0)) << number;
        EXPECT_EQ(r2_bad_number, ctl_R2_Num(number, &reference)) << number;
    }
}

// All ten digits are taken behind 1 before 1 itself is inserted, so its own answer must find room
// beside ten continuations.
TEST_F(r2_signalling, holds_a_number_under_a_full_row_of_continuations) {
    begin(20, 20);
    for (const char *number : {"10", "11", "12", "13", "14", "15", "16", "17", "18", "19", "1"})
        EXPECT_EQ(r2_done, insert_num_r2signal(number, 1, 2, std::stoi(number))) << number;
    EXPECT_EQ(1, timer("1"));
    EXPECT_EQ(19, timer("19"));
}

TEST_F(r2_signalling, refuses_what_has_no_room_and_changes_nothing) {
    begin(2, 5);  // the first digits and two more tables
    // Needs a table behind 1, 12 and 123, which is three where there are two.
    EXPECT_EQ(r2_refused, insert_num_r2signal("1234", 0, 0, 0));
    // Takes both tables, which shows that the refused number before it kept none.
    EXPECT_EQ(r2_done, insert_num_r2signal("123", 0, 0, 123));
    EXPECT_EQ(r2_refused, insert_num_r2signal("21", 0, 0, 0));
    EXPECT_EQ(r2_done, suppress_num_r2signal("123"));
    EXPECT_EQ(r2_done, insert_num_r2signal("21", 0, 0, 0));

    // With 21 these fill the five references; numbers of one digit stand in the first table and
    // need no further one.
    for (const char *number : {"3", "4", "5", ""}) EXPECT_EQ(r2_done, insert_num_r2signal(number, 0, 0, 0));
    EXPECT_EQ(r2_refused, insert_num_r2signal("6", 0, 0, 0));  // the empty number has the fifth reference
}

TEST(pin_table, finds_stations_by_pin_and_pins_by_station) {
    // Not negative, so a station without a PIN answers secret code 1 further down.
    PIN_length = 4;
    Pin_tbl pins;
    ASSERT_EQ(pin_done, pins.init_remanent(4));
    // The table has four rows: refused numbers take none, so 4#*0A still gets the last one and 5
    // finds it full.
    const struct {
        const char *pin, *station;
        pin_answer answer;
    } rows[] = {{"12", "4001", pin_done},       {"21", "4002", pin_done},     {"3", "4003", pin_done},
                {"1D", "4004", pin_bad_number}, {"", "4004", pin_bad_number}, {"4", "", pin_bad_number},
                {"4#*0A", "4004", pin_done},    {"5", "4005", pin_full}};
    for (const auto &row : rows) EXPECT_EQ(row.answer, pins.add(row.pin, row.station, 0, 2, 7)) << row.pin;

    // Goes through get_mcdu(), which sorts first, so PINs added in any order are found. An empty
    // text means that there is no such PIN.
    const auto station_of = [&](const char *pin) {
        return conv_mcdu_en_char(Pin_rec::nbr_to_mcdu(pins.get_mcdu(conv_char_en_mcdu(pin)).mcdu));
    };
    for (const char *pin : {"12", "21", "3", "4#*0A"}) EXPECT_NE("", station_of(pin)) << pin;
    EXPECT_EQ("4002", station_of("21"));

    EXPECT_EQ(pin_done, pins.del_by_mcdu(conv_char_en_mcdu("4002")));
    // The emptied row has station 0, so the second removal no longer finds it.
    EXPECT_EQ(pin_unknown, pins.del_by_mcdu(conv_char_en_mcdu("4002")));
    EXPECT_EQ(pin_done, pins.set_by_mcdu("4001", "99999999", 1, 3, 9));
    EXPECT_EQ(pin_bad_number, pins.set_by_mcdu("4001", "", 1, 3, 9));
    EXPECT_EQ("4003", station_of("3"));
    EXPECT_EQ("4001", station_of("99999999"));
    EXPECT_EQ("", station_of("12"));
    // The emptied row of 4002 went with the sort in set_by_mcdu().
    EXPECT_EQ(3, pins.count());
    EXPECT_EQ(9, pins.get_pin(conv_char_en_mcdu("4001")).PIN_group);

    const Pin_rec none = pins.get_pin(conv_char_en_mcdu("4002"));
    EXPECT_EQ(0U, none.pin);
    EXPECT_EQ(1, none.PIN_group);
    EXPECT_EQ(0, none.control_type);
    EXPECT_EQ(1, none.secret_code);
    // Row 0 holds the largest packed PIN, here 99999999.
    pins.del(0);
    EXPECT_EQ("", station_of("99999999"));
    EXPECT_EQ(2, pins.count());
    pins.del_all();
}

TEST(pin_table, keeps_rows_and_marks_while_an_audit_walks_it) {
    Pin_tbl pins;
    ASSERT_EQ(pin_done, pins.init_remanent(4));
    pins.add("3", "4003", 0, 0, 3);
    pins.add("21", "4002", 0, 0, 2);
    pins.add("12", "4001", 0, 0, 1);
    pins.init_audit();
    // Added from the smallest to the largest packed value, 3, 0x12 and 0x21, the rows were turned
    // round by the sort in init_audit().
    EXPECT_EQ(0, pins.find_pin_idx(conv_char_en_mcdu("12")));
    EXPECT_EQ(-1, pins.find_pin_idx(conv_char_en_mcdu("13")));
    EXPECT_EQ(0, pins.set_mark_audit_by_mcdu(conv_char_en_mcdu("4003"), 1));
    EXPECT_EQ(-1, pins.set_mark_audit_by_mcdu(conv_char_en_mcdu("4004"), 1));
    // The table is still in order here, so the sort in set_by_mcdu() moves nothing, and row 2
    // keeps its mark.
    EXPECT_EQ(pin_done, pins.set_by_mcdu("4003", "4", 0, 0, 3));
    EXPECT_EQ(pin_done, pins.del_by_mcdu("4001"));
    // Row 0 is empty now and the table unsorted; 21 is found because it stands in the middle row,
    // where the search begins.
    EXPECT_EQ(2, pins.get_mcdu_without_sort(conv_char_en_mcdu("21")).PIN_group);
    EXPECT_EQ(3, pins.get_pin_without_sort(conv_char_en_mcdu("4003")).PIN_group);

    std::string walked, text;
    for (int row = 0; row < pins.count(); ++row) {
        const int mark = pins.get_mcdu_mark_by_idx(row, text);
        walked += text + ":" + std::to_string(mark) + " ";
    }
    // The removed row still appears, with no station and mark 0.
    EXPECT_EQ(":0 4002:0 4003:1 ", walked);

    pins.get_pin(conv_char_en_mcdu("4003"), text);
    EXPECT_EQ("4", text);
    // get_pin() has sorted: the empty row is gone, and 0x12 stands before 4.
    EXPECT_EQ(1, pins.find_mcdu_idx(conv_char_en_mcdu("4003")));
    Pin_tbl::set_pin_length(-4);
    EXPECT_EQ(0, pins.get_pin(conv_char_en_mcdu("4001")).secret_code);
    pins.del_all();
}

TEST(account_codes, are_found_by_their_first_digits) {
    nbchaffair = 4;
    static projectAccountCode codes(5);  // lives as long as its memory
    ASSERT_TRUE(codes.rightAllocation());
    codes.insert(1, "1234");
    codes.insert(2, "0999");
    codes.insert(0, "1230");
    // With four digits compared, 12345 equals 1234, and the one inserted last is the one found.
    codes.insert(5, "12345");
    const auto instance_of = [&](const char *code) {
        std::int16_t instance = -1;
        codes.getInstance(digits_of<12>(code), instance);
        return instance;
    };
    EXPECT_EQ(2, instance_of("0999"));
    EXPECT_EQ(0, instance_of("123077"));
    EXPECT_EQ(5, instance_of("1234"));
    EXPECT_EQ(-1, instance_of("1235"));
    EXPECT_EQ(3, codes.getFirstFreeInstance());

    codes.erase(5);  // and not the equal one beside it
    EXPECT_EQ(1, instance_of("1234"));
    // Instance 1 already has a code, which 7 replaces, so the count stays at 3.
    codes.insert(1, "7");
    EXPECT_EQ(1, instance_of("7"));
    EXPECT_EQ(-1, instance_of("1234"));
    EXPECT_EQ(3, codes.currentNumberOfCodes());

    fault what;
    // The instances go from 0 to 5, so 6 is stopped by the guard and the count does not change.
    EXPECT_FALSE(run_guarded([&] { codes.insert(6, "1111"); }, what));
    EXPECT_EQ(3, codes.currentNumberOfCodes());
}

TEST(account_codes, of_fewer_digits_are_not_taken_for_longer_ones) {
    nbchaffair = 4;
    projectAccountCode codes(5);
    // 1 and 10 begin other codes here and must still be found as themselves; 1099 begins with 10
    // but is no code.
    const char *all[] = {"1023", "1", "1024", "10", "1000"};
    for (int i = 0; i < 5; ++i) codes.insert(i, all[i]);
    std::int16_t instance = -1;
    for (int i = 0; i < 5; ++i)
        EXPECT_TRUE(codes.getInstance(digits_of<12>(all[i]), instance) && instance == i);
    EXPECT_FALSE(codes.getInstance(digits_of<12>("1099"), instance));
}

TEST(account_codes, trace_their_search_and_their_moves) {
    nbchaffair = 4;
    projectAccountCode codes(5);
    codes.insert(3, "1234");
    trace_state = 1;
    // 0999 comes before 1234, so instance 3 moves from index 1 to 2, and back when 0999 is erased.
    const std::string inserted = printed_by([&] { codes.insert(1, "0999"); }, stderr);
    const std::string erased = printed_by([&] { codes.erase(1); }, stderr);
    trace_state = 0;
    EXPECT_EQ(
        "projectAccountCode::insert(1)\n"
        "projectAccountCode::findIndex()\n\tmin=1/middle=1/max=1 idx:3\ncurrentNumberOfCodes:1\n"
        "projectAccountCode::findIndex()\n\tmin=1/middle=0/max=0 idx:-1\ncurrentNumberOfCodes:1\nnot found\n"
        "\tinsertPosition=1\n\tmoving index[1]=3 to index[2]=-1\n",
        inserted);
    EXPECT_EQ(
        "projectAccountCode::erase()\n"
        "projectAccountCode::findIndex()\n\tmin=1/middle=1/max=2 idx:1\ncurrentNumberOfCodes:2\n"
        "found index = 1\n instance=1, pos of first identical=1, index[1]=1\n"
        " instance=1, real position=1\n\tmoving index[2]=3 to index[1]\n",
        erased);
}

TEST(country_codes, tell_how_long_the_code_of_a_number_is) {
    t_countcode_tree codes;
    EXPECT_EQ(0, codes.get_pfx("33"));
    for (const char *code : {"33", "1", "44", "358", "351"}) EXPECT_TRUE(codes.insert(code)) << code;
    // The length of the code when it is whole, -1 while the digits only begin one, 0 when none can
    // match: 35 may become 358 or 351, but 352 is nothing.
    const std::pair<const char *, int> numbers[] = {{"33123", 2}, {"1555", 1},    {"3", -1},  {"35", -1},
                                                    {"9", 0},     {"35890", 3},   {"352", 0}, {"", 0},
                                                    {"1", 1},     {"4400000", 2}, {"4", -1}};
    for (const auto &[number, length] : numbers) {
        EXPECT_EQ(length, codes.get_pfx(number)) << number;
        EXPECT_EQ(length, codes.get_country_pfx(conv_char_en_isdnmcdu(number))) << number;
    }
    // 33 is there already, 3 begins other codes, and an empty code is none.
    for (const char *code : {"33", "3", ""}) EXPECT_FALSE(codes.insert(code)) << code;

    EXPECT_FALSE(codes.del("35"));
    EXPECT_TRUE(codes.del("358"));
    EXPECT_FALSE(codes.search("358"));
    // 351 shares 35 with the removed code and must stay.
    EXPECT_TRUE(codes.search("351"));
}
