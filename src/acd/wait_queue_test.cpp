/*
 * Tests the queues on six real and six virtual trunks whose records are built by hand. The first
 * test runs the same operations over all five kinds of link, with the same calls waiting in five
 * queues at once. The second looks up a virtual trunk by its remote trunk and node. The last
 * breaks a chain in the middle and checks both the reset and the report written about it.
 */
#include "acd/wait_queue.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <iterator>
#include <vector>

#include "acd/ccdn.h"
#include "acd/loaders/waiting_calls.h"
#include "acd/tables.h"
#include "base/host_path.h"
#include "check/maxima.h"
#include "check/system_options.h"
#include "support/temporary_root.h"
#include "trunks/trunk.h"

namespace {

// The equipments 0 to 5 are trunks, and there are as many virtual ones.
class wait_queues : public testing::Test {
  protected:
    void SetUp() override {
        currMaxEqt = 20;
        currMaxRealTrunk = 6;
        tabneph.allocate(0, max_nb_eqt());
        reseaux.allocate(10);
        ptddyjon.allocate(10);
        pt_tabVirtualTrunk.allocate(0, currMaxRealTrunk);
        // Also fills `pt_WaitQueueVIRFreeList`, in which the first test expects the calls 0 to 5.
        ini_tabVirtualTrunk();
        // The callers below name this entry, so it has to exist.
        pt_tab_ccdn[3] = newtel<typ_ccdn>();
        for (int neqt = 0; neqt < 6; ++neqt) {
            joncteur &trunk = reseaux[neqt + 1];
            trunk.typterm = trunk_terminal;
            trunk.parts = has_trunk_data;
            // `link_of` uses this value to find the trunk's entry in `ptddyjon`.
            trunk.nulog = 0x20000 + neqt + 1;
            trunk.caller = newtel<acd_caller>();
            trunk.zd.pt_ccdn = newtel<ccdn_caller>();
            trunk.zd.pt_ccdn->ccdn = 3;
            // Without this flag a queue of networked distribution refuses to search for the call.
            trunk.zd.pt_ccdn->in_list = true;
            tabneph[neqt] = &trunk;
        }
    }
    // The options are global, and the last test sets one.
    void TearDown() override { systemOption = {}; }

    static std::vector<int> calls_of(const WaitQueue &queue) {
        std::vector<int> calls;
        for (int position = 1; position <= queue.count(); ++position) calls.push_back(queue[position]);
        // The tail is kept apart from the chain, so it is compared with the last call reached by
        // position.
        EXPECT_EQ(queue.tail(), calls.empty() ? -1 : calls.back());
        return calls;
    }
};

TEST_F(wait_queues, keep_calls_in_order_by_every_kind_of_link) {
    EXPECT_EQ(calls_of(*pt_WaitQueueVIRFreeList), (std::vector{0, 1, 2, 3, 4, 5}));
    std::vector<WaitQueue> queues;
    for (const TypMethod method :
         {linked_for_group, linked_by_trunk, linked_for_pilot, linked_by_virtual_trunk, linked_for_ccdn}) {
        WaitQueue &queue = queues.emplace_back(5, method);
        // Step by step: 1 alone, as position 7 does not exist; 1, 2; then 3, 1, 2; then 3, 1, 4,
        // 2; and at last 3, 1, 4, 2, 0.
        EXPECT_TRUE(queue.InsertCall(1, 7) && queue.InsertCall(2, 2) && queue.InsertCall(3, 1) &&
                    queue.InsertCall(4, 3) && queue.InsertCall(0));
        EXPECT_FALSE(queue.InsertCall(5));
    }
    // The same calls wait in all five.
    for (WaitQueue &queue : queues) {
        EXPECT_EQ(calls_of(queue), (std::vector{3, 1, 4, 2, 0}));
        EXPECT_EQ(queue.GetCallPosition(4), 3);
        EXPECT_EQ(queue.GetCallPosition(5), 0);
        EXPECT_FALSE(queue.SuppressCall(5));
        int head = -1;
        // Takes out the tail, then one from the middle, then the head, since each changes
        // different fields of the queue.
        EXPECT_TRUE(queue.SuppressCall(0) && queue.SuppressCall(4) && queue.ExtractHeadCall(&head));
        EXPECT_EQ(head, 3);
        EXPECT_EQ(calls_of(queue), (std::vector{1, 2}));
        queue.SuppressAllCalls();
        EXPECT_EQ(calls_of(queue), std::vector<int>{});
        // A call that has left must not keep its link to the next one.
        EXPECT_EQ(queue.Next(1), -1);
    }
    EXPECT_FALSE(reseaux[2].zd.pt_ccdn->in_list);
}

TEST_F(wait_queues, find_the_virtual_trunk_of_a_remote_call) {
    // Index 2 stands earlier in the queue with the same remote trunk, so only the node can decide
    // for 4.
    for (const int index : {2, 4}) pt_tabVirtualTrunk[index]->remote_trunk = 77;
    pt_tabVirtualTrunk[4]->node = 9;
    EXPECT_EQ(pt_WaitQueueVIRFreeList->ACD_RemoteTrunkInVirtualWQ(77, 9), 4);
    EXPECT_EQ(pt_WaitQueueVIRFreeList->ACD_RemoteTrunkInVirtualWQ(77, 8), -1);
}

TEST_F(wait_queues, of_networked_distribution_start_anew_when_their_chain_is_broken) {
    temporary_root root;
    std::filesystem::create_directories(host_path("/tmp"));
    systemOption[228] = 1;
    WaitQueue queue{5, linked_for_ccdn};
    for (const int call : {1, 2, 3}) queue.InsertCall(call);
    // Call 2 loses its trunk while it stands between 1 and 3.
    tabneph[2] = nullptr;
    EXPECT_EQ(queue[3], -1);
    // Call 3 itself is still valid, so the walk begins; it passes 1 and fails at 2. The queue is
    // emptied but keeps its capacity.
    EXPECT_FALSE(queue.SuppressCall(3));
    EXPECT_TRUE(queue.empty() && queue.count() == 0 && queue.capacity() == 5);

    std::ifstream file(host_path("/tmp/File_CallInCCDnList.dat"));
    std::string date;
    // The first line is read off and not compared; the rest must match exactly.
    std::getline(file, date);
    // The count is still 3, as the report precedes the reset. The walk failed on its second step,
    // between calls 1 and 2.
    EXPECT_EQ(
        std::string(std::istreambuf_iterator<char>(file), {}),
        "\nBad RSI caller's list -> RESET\nlist's info : \nNb = 3 , MaxNb = 5\nFirstNum = 1 , LastNum = 3\n"
        "CurNeqt = 1 NextNeqt = 2 NbIteration = 2\n\n");
}

}  // namespace
