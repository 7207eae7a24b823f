/*
 * Checks how the priority range of a resource group is derived and which groups are listed
 * together around a waiting room. Each test builds groups and connections through the fixture,
 * runs the code under test and reads the outcome from the group's record. Connections are added
 * step by step, so later expectations rest on earlier ones.
 */
#include "acd/distribution/priorities.h"

#include "acd/loaders/waiting_calls.h"
#include "acd/test_call_centre.h"

namespace {

class priorities : public with_call_centre {
  protected:
    static std::pair<int, int> range_of(int rg) {
        ACD_ACRUpdateUpDirPriority(rg);
        return {resource_group(rg).lowest_priority, resource_group(rg).highest_priority};
    }
    // As "resource groups/ processing groups".
    static std::string lists_of(int rg) {
        typ_rg &record = resource_group(rg);
        // The list starts with the group itself, and emplace drops what an earlier call left
        // there.
        record.fwt_rg_list.emplace(resource_groups).Insert(new_box(rg));
        record.fwt_pg_list.emplace(processing_groups);
        if (!initListFWTForMyRgLogNum(rg)) return "failed";
        std::string text;
        for (const Box &box : *record.fwt_rg_list) text += formatted("%d ", box.key);
        text += "/";
        for (const Box &box : *record.fwt_pg_list) text += formatted(" %d", box.key);
        return text;
    }
};

TEST_F(priorities, the_range_comes_from_the_groups_of_agents_and_ends_at_127) {
    add_rg(0, rg_waiting_queue);
    add_pg(1, pg_remote).ksec1 = 1;
    connect(0, 1).prio_up = 1;
    EXPECT_EQ(range_of(0), std::pair(9, -1));
    group().ksec1 = 2.9F;
    connect(0, 0).prio_up = 3;
    // The 6 fits 2 times 3: with its fraction kept, 2.9 times 3 would give 8.7.
    EXPECT_EQ(range_of(0), std::pair(6, 6));
    add_pg(2, pg_voice_servers).ksec1 = 300;
    connect(0, 2).prio_up = 9;
    // 300 times 9 is 2700, far beyond the upper end, so 127 is expected.
    EXPECT_EQ(range_of(0), std::pair(6, 127));
}

TEST_F(priorities, the_lists_hold_all_that_is_connected_with_a_waiting_room) {
    for (const int rg : {0, 1, 2, 5}) add_rg(rg, rg_waiting_queue);
    add_rg(3, rg_direct_1);
    add_rg(4, rg_waiting_room);
    for (const int pg : {1, 2}) add_pg(pg, pg_agents);
    add_pg(3, pg_remote);
    // Neither group 3 of either kind connects anything.
    for (const auto &[rg, pg] :
         {std::pair{0, 0}, {1, 0}, {1, 1}, {4, 1}, {3, 1}, {3, 2}, {2, 2}, {0, 3}, {5, 3}})
        connect(rg, pg);
    EXPECT_EQ(lists_of(0), "0 1 4 / 0 1");
    EXPECT_EQ(lists_of(4), "4 1 0 / 1 0");
    // Group 2 reaches only processing group 2 and the direct group 3, so even its own entry is
    // gone.
    EXPECT_EQ(lists_of(2), "/");
    newtel_grants = 3;
    EXPECT_EQ(lists_of(0), "failed");
    newtel_grants = LONG_MAX;
}

TEST_F(priorities, groups_that_reach_no_waiting_room_are_walked_once) {
    for (const int rg : {0, 1, 2, 3}) add_rg(rg, rg_waiting_queue);
    add_rg(4, rg_waiting_room);
    add_pg(1, pg_agents);
    for (const auto &[rg, pg] : {std::pair{0, 0}, {2, 0}, {3, 0}, {1, 1}, {4, 1}}) connect(rg, pg);
    // Another walk from group 2 or 3 would need four grants more than these 11.
    newtel_grants = 1 + 4 + 2 * 3;  // the thresholds, one walk from group 0, the lists of 1 and 4
    initFsbWaitData();
    newtel_grants = LONG_MAX;
    for (const auto &[rg, listed] : {std::pair{0, 0}, {1, 2}, {2, 0}, {3, 0}, {4, 2}})
        EXPECT_EQ(resource_group(rg).fwt_rg_list.value().count(), listed) << rg;
}

}  // namespace
