/*
 * Follows identifiers through being given, moved, emptied and dumped, and checks the search for
 * time slots in a small table. Later expectations build on the state that earlier calls left.
 */
#include "hardware/fictive/call_identifiers.h"

#include <gtest/gtest.h>

#include "base/trace.h"
#include "hardware/boards/time_slot_map.h"
#include "support/printed.h"

TEST(call_identifiers, belong_to_applications) {
    c_ktxa_call_id ids;
    EXPECT_EQ(ids.get_call_id(5, 0, 1, false), 0);
    EXPECT_EQ(ids.get_call_id(5, 0, 1, false), 0);
    EXPECT_EQ(ids.get_call_id(5, 0, 2, false), 1);
    // Identifiers 0 and 1 are in use, 2 is the first free one and is left, so 3 is given.
    EXPECT_EQ(ids.get_call_id(6, 0, 1, true), 3);  // leaves one free
    EXPECT_EQ(ids.get_call_id(5, 1, 1, false), 256);
    EXPECT_EQ(ids.get_neqt(1), 5);
    EXPECT_EQ(ids.get_neqphe(1), 5 | 2 << 24);
    EXPECT_EQ(ids.get_neqphe(767), c_ktxa_call_id::none);
    EXPECT_EQ(ids.get_call_id(-1, 0, 0, false), c_ktxa_call_id::none);
    EXPECT_EQ(ids.get_call_id(5, 3, 0, false), c_ktxa_call_id::none);

    EXPECT_EQ(ids.change_neqt(5, 9, 0, 1, 1), 0);
    EXPECT_EQ(ids.get_neqt(0), 9);
    // The key of 5 with flag 1 has gone over to 9, so there is nothing left to change.
    EXPECT_EQ(ids.change_neqt(5, 9, 0, 1, 1), c_ktxa_call_id::none);
    EXPECT_TRUE(ids.change_neqt(10, 0));
    // Identifier 0 was emptied by the move to 10.
    EXPECT_FALSE(ids.change_neqt(11, 0));

    // A full range is emptied.
    for (int neqt = 100; neqt < 354; ++neqt) ids.get_call_id(neqt, 1, 0, false);
    // 256 already holds number 5, so the 254 numbers from 100 to 353 fill 257 to 510.
    EXPECT_EQ(ids.get_neqphe(510), 353);
    EXPECT_EQ(ids.get_call_id(1000, 1, 0, false), 256);
    EXPECT_EQ(ids.get_neqphe(257), c_ktxa_call_id::none);
}

TEST(time_slot_map, gives_terminals_slots_that_follow_each_other) {
    std::uint8_t table[8];
    RxveSupportTsMngt map;
    EXPECT_EQ(map.give_ts(1), -1);
    EXPECT_FALSE(map.find(1, 1));
    map.init(8, 6, table);
    EXPECT_TRUE(map.find(3, 2));
    EXPECT_EQ(map.give_ts(3), 1);
    EXPECT_EQ(map.give_pcm(3), 2);
    map.lib(3);
    EXPECT_EQ(map.calc_nb_free(0), 8);
    table[0] = table[2] = 9;
    // Slot 1 is free but stands alone between 0 and 2, so two in a row begin at 3.
    EXPECT_TRUE(map.find(5, 2));
    EXPECT_EQ(table[3], 5);
    EXPECT_EQ(table[4], 5);
    // Slots 1, 5, 6 and 7 are free, but only three of them follow each other.
    EXPECT_FALSE(map.find(6, 4));
}

TEST(call_identifiers, are_dumped_while_their_switch_is_on) {
    c_ktxa_call_id ids;
    ids.get_call_id(7, 1, 0, false);
    const auto dumps = [&] {
        ids.dump();
        ids.dump(2);
        // Application 3 does not exist, so not even the heading is printed.
        ids.dump(3);
    };
    EXPECT_EQ(printed_by(dumps), "");
    debug[c_ktxa_call_id::trace_switch] = 1;
    EXPECT_EQ(printed_by(dumps),
              "DUMP tab_call_id ALL\nDUMP tab_call_id CALL_ID 256  NEQT 7\n"
              "DUMP tab_call_id APPLI 2\nDUMP tab_call_id CALL_ID 256 APPLI 2 NEQT 7\n");
    // The switch is global and would otherwise stay on for the tests that follow.
    debug[c_ktxa_call_id::trace_switch] = 0;
}
