/*
 * Checks which special keys a station gets for its type, model and options. The fixture puts the
 * icons on fixed keys and clears both global icon tables after each test. The first test programs
 * stations through Init_ralkey, compares their keys as one line of text, then works them out again
 * with calcul_def_key, which must agree. The others cover a console's keys and key numbers that
 * depend on the country.
 */
#include "terminals/keys/special_keys.h"

#include <algorithm>

#include "check/countries.h"
#include "terminals/keys/default_keys.h"
#include "terminals/keys/keys.h"
#include "terminals/keys/test_keys.h"

namespace {

// Every kind of set has the same icons on its keys 1 to 7.
class icons : public keys {
  protected:
    void SetUp() override {
        keys::SetUp();
        tab_ext_prefx[2] = conv_char_en_mcdu("*2");
        // The key counts up with the list: icon 2 goes to key 1, icon 3 to key 2, and so on to
        // icon 26 on key 7.
        for (int key = 1; const int icon : {2, 3, 13, 17, 24, 25, 26}) {
            std::ranges::fill(tab_icon[icon], key);
            ++key;
        }
    }
    void TearDown() override {
        tab_icon = {};
        tab_icon_op = {};
        keys::TearDown();
    }
};

TEST_F(icons, give_a_set_its_special_keys) {
    const struct {
        typterm type, model;
        bool multi_line, new_set;
        const char *programmed;
    } sets[] = {
        {77, 77, true, false, "1:132/9 2:132/13 4:132/20 5:132/12 6:0/*30 7:4/23"},
        {73, 73, false, false, "1:132/9 2:132/13 4:0/*2 5:132/12 6:132/49 7:4/23"},
        {73, 122, false, false, "1:132/9 2:132/13 4:4/20 5:132/12 6:132/49 7:4/23"},
        {74, 123, false, true, "1:132/9 2:132/13 3:132/13 4:132/20 5:132/12 6:0/*30 7:4/23"},
        {74, 123, true, true, "1:132/9 3:132/24 4:132/20 6:132/24 7:4/23"},
        {75, 124, false, false, "1:132/9 2:132/13 3:132/24 4:132/20 5:132/12 6:0/*30 7:4/23"},
        {78, 78, false, false, "1:132/9 4:132/20"},
        {102, 102, false, false, "1:132/9 2:132/13 3:132/24 4:132/20 5:132/12 6:128/*30 7:132/23 9:132/132"},
        {32, 32, false, false, ""},
        {145, 145, false, false, ""},
        {151, 151, false, false, ""},
    };
    for (int nulog = 0; const auto &set : sets) {
        // Only record is a reference, to the station's own keys; rebuilt is a separate object.
        ralpost &record = add(nulog, set.type, set.model), rebuilt{};
        // Both options must be in place before Init_ralkey: the two rows for model 123 differ only
        // in multi_line and get different keys.
        record.ralbit[third_generation_bit] = set.new_set;
        ptdopost[nulog]->zd.postmultil = set.multi_line;
        ASSERT_TRUE(Init_ralkey(ptdopost[nulog], -1, false));
        EXPECT_EQ(programmed_keys(record), set.programmed) << nulog;
        alloc_keys(&rebuilt, last_key(record));
        calcul_def_key(&rebuilt, nulog);
        EXPECT_EQ(programmed_keys(rebuilt), set.programmed) << nulog;
        ++nulog;
    }

    const zdpost_tel &zd = ptdopost[0]->zd;
    for (int key = 1; key <= 8; ++key) EXPECT_EQ(isSPKStation(&zd, key, zd.pt_rall), key != 8) << key;
    // Each change alone ends the match: key 1 gets function 10 instead of 9, key 2 keeps 13 but is
    // set with false, key 6 dials *31 instead of *30.
    set_special_key(zd.pt_rall, 1, 10, true);
    set_special_key(zd.pt_rall, 2, 13, false);
    set_key_number(zd.pt_rall, 6, "*31", false);
    for (const int key : {1, 2, 6}) EXPECT_FALSE(isSPKStation(&zd, key, zd.pt_rall)) << key;
}

TEST_F(icons, give_a_console_the_keys_that_it_has) {
    tab_icon_op[5][2] = 4;
    // Key 40 lies beyond the 31 that are allocated below, so it must not appear in the result.
    tab_icon_op[6][2] = 40;
    tab_icon_op[7][3] = 5;
    ralpost &console = add(1, 131, 131, attendant_position);
    alloc_keys(&console, 31);
    iniKeyspkOpe(&console, ptdopost[1]->zd);
    EXPECT_EQ(programmed_keys(console), "4:132/50 30:132/0 31:132/0");
}

TEST_F(icons, name_the_keys_of_the_united_states) {
    const struct {
        typterm model;
        int hold, forward, transfer;
    } sets[] = {{125, 11, 6, 0}, {124, 12, 6, 0},  {123, 5, 0, 0},
                {122, 2, 6, 0},  {153, 73, 0, 74}, {77, 0, 0, 0}};
    for (const auto &set : sets) {
        // Set anew for each row, because the row before leaves united_states behind.
        country = 1;
        EXPECT_EQ(key_common_hold_usa(set.model) + key_forward_usa(set.model) + key_transf_usa(set.model), 0);
        country = united_states;
        EXPECT_EQ(key_common_hold_usa(set.model), set.hold) << int{set.model};
        EXPECT_EQ(key_forward_usa(set.model), set.forward) << int{set.model};
        EXPECT_EQ(key_transf_usa(set.model), set.transfer) << int{set.model};
    }
}

}  // namespace
