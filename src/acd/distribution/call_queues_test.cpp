/*
 * Fills small groups with calls and checks the order in which they are walked, the answers for
 * groups without queues, and which calls an agent may interrupt.
 */
#include "acd/distribution/call_queues.h"

#include "acd/test_call_centre.h"

namespace {

class call_queues : public with_call_centre {
  protected:
    // Starts at the head when `from` is -1, and ends at -1 or at a group that has no queues.
    static std::vector<int> walk(int rg, int from = -1) {
        std::vector<int> calls;
        while (ACD_GetNextCall(rg, from, &from) == queue_walked && from != -1) calls.push_back(from);
        return calls;
    }
};

TEST_F(call_queues, calls_with_priority_come_first) {
    add_rg(0, rg_waiting_queue);
    add_rg(1, rg_direct_1);
    add_rg(3, rg_virtual_queue);
    // This call arrives before the two with priority and must still come out last.
    add_call(102, 0);
    add_call(100, 0, {}, true);
    add_call(101, 0, {}, true);
    for (const int trunk : {5, 0}) add_virtual_call(trunk, 3);
    EXPECT_EQ(walk(0), (std::vector{100, 101, 102}));
    // 999 waits nowhere, so the walk begins at the head as it does from -1.
    EXPECT_EQ(waiting_calls(0), walk(0, 999));  // one that has left
    EXPECT_EQ(walk(3), (std::vector{5, 0}));
    EXPECT_EQ(ACD_GetPositionNeqt(102), 3);
    EXPECT_EQ(ACD_GetPositionNeqt(0, 103), 0);

    int call;
    EXPECT_EQ(ACD_GetHeadCall(1, &call), queue_empty);
    EXPECT_EQ(ACD_GetNextCall(1, -1, &call), no_such_queue);
    EXPECT_EQ(ACD_GetHeadCall(200, &call), no_such_queue);
    EXPECT_EQ(call, -1);
}

TEST_F(call_queues, calls_that_must_not_be_cut_are_passed_over) {
    add_rg(0, rg_waiting_queue);
    typ_PiRule table;
    add_pilot(0).cur_dir = &table;
    add_call(100, 0).phase = 56;
    add_call(101, 0).phase = 62;
    acd_caller &guided = add_call(102, 0);
    guided.phase = on_guide;
    guided.guide_step = 2;
    add_call(103, 0);
    // 100 and 101 are held back by their phases, and 102 by a guide whose step in the rule is not
    // marked for cutting.
    EXPECT_EQ(ACD_GetFirstInterruptible(0), 103);
    EXPECT_EQ(ACD_GetFirstInterruptible(0, 103), -1);
    table.steps[2].cut = true;
    EXPECT_EQ(ACD_GetFirstInterruptible(0), 102);
    // A specific step of the caller outweighs the rule, which still allows the cut.
    guided.steps[2] = {.specific = 1, .wtd = -1, .cut = false};
    EXPECT_EQ(ACD_GetFirstInterruptible(0), 103);

    // A guide that is repeated follows its descriptor, at most to the last step.
    wait_descriptor descriptor{};
    descriptor[6].cut = true;
    pt_tab_wtd[9] = &descriptor;
    table.steps[2].wtd = 9;
    const auto answer_after = [&guided](std::int16_t repetitions) {
        guided.repetitions = repetitions;
        bool by_descriptor;
        const bool may_cut = ACD_ParkGuideAutCut(&by_descriptor, 102);
        return std::pair(may_cut, by_descriptor);
    };
    // The step is still specific and names no descriptor, so number 9 of the rule is not
    // consulted.
    EXPECT_EQ(answer_after(1), std::pair(true, false));
    guided.steps[2].specific = 0;
    EXPECT_EQ(answer_after(5), std::pair(false, true));
    // 300 repetitions are limited to entry 6, the one that is marked.
    EXPECT_EQ(answer_after(300), std::pair(true, true));
    // The descriptor lives on this test's stack, so the table must not keep its address.
    pt_tab_wtd[9] = nullptr;
}

}  // namespace
