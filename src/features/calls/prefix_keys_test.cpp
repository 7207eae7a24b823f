/*
 * Checks the prefix keys on one station with four keys. The fixture puts seven prefixes into the
 * numbering plan; is_key_pfx then asks about a number without programming it, while program stores
 * the number and has fill_key_pfx write the feature.
 */
#include "features/calls/prefix_keys.h"

#include <gtest/gtest.h>

#include "check/general_data.h"
#include "terminals/keys/keys.h"
#include "translator/test_plan.h"
#include "translator/translators.h"

namespace {

struct prefix_keys : testing::Test {
    poste_tel station{};
    ralpost record{};

    prefix_keys() {
        size_small_exchange();
        Remanent_Translator_Initialization();
        station.zd.pt_rall = &record;
        alloc_keys(&record, 4);
        syst_opt_bool_00 = syst_opt_bool_36 = false;
        prefix("50", 0, 5);
        prefix("51", 0, 1);
        prefix("52", 0, 10);
        prefix("53", 2, 28);
        prefix("54", 3, 33);
        prefix("55", 0, 17);
        // No rule has this table and entry, so "56" is a valid prefix that still makes no feature
        // key.
        prefix("56", 0, 2);
    }
    // ASSERT_EQ needs a function that returns void, so it could not stand in the constructor
    // itself.
    static void prefix(const char *number, int table, int entry) {
        c_Tsl_Global_Status answer;
        answer.apl = common_plan;
        answer.type = tsl_prefix;
        answer.subtype = static_cast<std::uint16_t>(table);
        answer.info = static_cast<std::int16_t>(entry);
        ASSERT_EQ(Tsl->Create_Number(number, answer).state, tsl_created);
    }
    bool program(int key, const char *number) {
        set_key_number(&record, key, number, false);
        return fill_key_pfx(&station, key);
    }
};

TEST_F(prefix_keys, asking_writes_nothing) {
    // This option refuses the overflow prefix without digits: "51" fails and "513" passes. For
    // "50" it is the reverse, as nothing may follow it.
    syst_opt_bool_00 = true;
    const struct {
        const char *number;
        bool is_prefix_key;
    } cases[] = {{"50", true},  {"501", false}, {"5", false},  {"", false},  {"51", false},
                 {"513", true}, {"52", true},   {"55", false}, {"56", false}};
    for (const auto &[number, is_prefix_key] : cases)
        EXPECT_EQ(is_key_pfx(&station, 1, number), is_prefix_key) << number;
    // "55" was refused above because the station had no associate defined; this bit is all that
    // changes.
    station.zd.valdeb = associate_defined;
    EXPECT_TRUE(is_key_pfx(&station, 1, "55"));
    EXPECT_EQ(record.infotou[1].prefix_kind, 0);
    EXPECT_EQ(station.zd.default_key_of_kind_0, 0);
    // The option is global and would otherwise stay on after this test.
    syst_opt_bool_00 = false;
}

TEST_F(prefix_keys, a_key_is_the_default_one_until_it_gets_another_feature) {
    ASSERT_TRUE(program(1, "52") && program(2, "53"));
    EXPECT_EQ(station.zd.default_key_of_kind_0, 1);
    EXPECT_EQ(station.zd.default_key_of_kind_4, 2);

    // The station is locked before key 1 is programmed, because the key takes its state at that
    // moment.
    station.zd.posblo = true;
    ASSERT_TRUE(program(1, "54") && program(2, "513"));
    EXPECT_EQ(record.infotou[1].prefix_state, 2);
    EXPECT_EQ(station.zd.default_key_of_kind_0, 1) << "the one feature that leaves it";
    EXPECT_EQ(record.infotou[2].inf_num, 2);
    EXPECT_EQ(station.zd.default_key_of_kind_4, 0);
    // Unlike the lock, this feature takes the default role of kind 0 from key 1.
    ASSERT_TRUE(program(1, "53"));
    EXPECT_EQ(station.zd.default_key_of_kind_0, 0);
}

}  // namespace
