/*
 * Tests the contexts of dialogs and their messages on a small call centre: how contexts are
 * numbered, declared and moved from state to state, and how a message gets its bytes and finds its
 * equipment. Each test starts with one source and one destination that SetUp takes from the
 * manager. Several tests run tables of cases on the same context, so a case begins where the one
 * before ended.
 */
#include <functional>

#include "acd/dialog_contexts.h"
#include "acd/events.h"
#include "acd/network/dialog_message.h"
#include "acd/test_call_centre.h"
#include "check/node_states.h"

namespace {

using namespace std::string_view_literals;

// 6007 and 6008 are pilots of the nodes 7 and 8, 6009 is a station of node 7.
class dialogs : public with_call_centre {
  protected:
    // The base class has to set up first, since the numbers and the manager used below belong to
    // its call centre.
    void SetUp() override {
        with_call_centre::SetUp();
        for (const int node : {7, 8}) plan(6000 + node, tsl_network, 0, node, remote_pilot);
        plan(6009, tsl_network, 0, 7, remote_station);
        // No node has a known state at the start; a test that needs one enters it.
        state_node = {};
        source = ptCtxManager->MAO_GetFreeSrcCtx();
        destination = ptCtxManager->MAO_GetFreeDesCtx();
    }
    static InfoBuffer message(int type, int context = -1) {
        InfoBuffer buffer;
        ACD_InitDataBuffer(&buffer, type);
        // The type is written after the initial values, because ACD_InitDataBuffer uses it to
        // choose the tail and leaves 0 in its place.
        buffer.record.put<std::uint8_t>(InfoBuffer::type_at, static_cast<std::uint8_t>(type));
        buffer.record.put<std::int16_t>(InfoBuffer::context_at, static_cast<std::int16_t>(context));
        return buffer;
    }
    // For each state that an action leaves, "old>new ".
    static std::string changes(DialogContext *context, const std::function<void()> &action) {
        // States without a change leave no trace in the text. The state is forced before each
        // action, but other fields keep what earlier actions left in them.
        std::string text;
        for (int state = ctx_free; state <= ctx_awaiting_echo; ++state) {
            context->setState(static_cast<ContextState>(state));
            action();
            if (context->getState() != state) text += formatted("%d>%d ", state, context->getState());
        }
        return text;
    }

    DialogContext *source, *destination;
};

TEST_F(dialogs, contexts_are_numbered_and_handed_out_again) {
    EXPECT_EQ(source->id, 200);
    // Asking for a free destination does not take it, so a second request finds the same one.
    EXPECT_EQ(ptCtxManager->MAO_GetFreeDesCtx(), destination);  // it stayed free
    while (ptCtxManager->AllocateNewDesCtx() != nullptr) continue;
    EXPECT_TRUE(ptCtxManager->GetCtx(199)->isDestinationContext());
    int sources = 1;
    while (ptCtxManager->MAO_GetFreeSrcCtx() != nullptr) ++sources;
    // Destinations have the numbers 0 to 199 and sources 200 to 10,199. The count starts at 1 for
    // the source that SetUp took.
    EXPECT_EQ(sources, 10000);

    for (const int id : {900, 300}) ptCtxManager->GetCtx(id)->SetFree();
    ptCtxManager->destroy(ptCtxManager->GetCtx(250));
    EXPECT_EQ(ptCtxManager->GetCtx(250), nullptr);
    // 900 was freed before 300, yet 300 comes first: the lower number is preferred, not the older
    // release.
    for (const int id : {300, 900}) EXPECT_EQ(ptCtxManager->GetFreeSrcCtx()->id, id);
    EXPECT_EQ(ptCtxManager->GetFreeSrcCtx(), nullptr);
    // GetFreeSrcCtx gives only contexts that exist, so it found none; the MAO form makes the
    // destroyed 250 anew.
    EXPECT_EQ(ptCtxManager->MAO_GetFreeSrcCtx()->id, 250);
    for (const int id : {-1, 10200}) EXPECT_EQ(ptCtxManager->GetCtx(id), nullptr);
}

TEST_F(dialogs, a_declared_context_is_in_the_list_of_one_node) {
    // 50 stands for 6008 and so leads to node 8. 51 stands for itself, and looking it up must come
    // to an end; it is expected to give no node.
    abbreviate(50, 1, "6008");
    abbreviate(51, 2, "51");
    // With this node in service a declared source goes on to ctx_reachable, while those for node 7
    // stay unreachable.
    state_node[8] = node_in_service_too;
    const struct {
        int role, called, node;
        ContextState state;
    } cases[] = {{role_unknown, 6007, 7, ctx_unreachable}, {role_main, 6007, 7, ctx_unreachable},
                 {role_main, 50, 8, ctx_reachable},        {role_main, 6009, -1, ctx_ready},
                 {role_main, 51, -1, ctx_ready},           {role_standby, 6008, 8, ctx_standby}};
    for (const auto &row : cases) {
        role_cpu = static_cast<std::uint8_t>(row.role);
        source->Declare(number(7400), number(row.called));
        EXPECT_EQ(source->node, row.node) << row.called;
        EXPECT_EQ(source->getState(), row.state) << row.called;
        EXPECT_EQ(source->getCalledNumber().empty(), row.node == -1);
        // The same source is declared again and again, so this also shows that it leaves the list
        // of its former node: the count is 1 for its own node and 0 for the other.
        for (const int node : {7, 8}) EXPECT_EQ(ptCtxNode[node]->count(), node == row.node);
    }
    source->Release();
    EXPECT_EQ(ptCtxNode[8]->getFirst(), nullptr);

    add_rg(3, rg_virtual_queue);
    add_pilot(0, {3}).destinations.add(destination);
    destination->ownerIndex = 0;
    destination->Declare(number(7400), number(6009));
    EXPECT_EQ(destination->getState(), ctx_listening);
    // Only the kind differs between the two declarations, and it alone turns ctx_listening into
    // ctx_refusing.
    destination->kind = remote_group_context;
    destination->Declare(number(7400), number(6009));
    EXPECT_EQ(destination->getState(), ctx_refusing);
    destination->Release();
    // The pilot's list was given the destination above; Release has to take it out again.
    EXPECT_EQ(pilot_record(0).destinations.count(), 0);
}

TEST_F(dialogs, a_source_connects_pauses_and_is_disconnected) {
    source->Declare(number(7400), number(6007));
    // The node is still unreachable, and the table has no connection from that state.
    EXPECT_FALSE(source->sendCnxReq(true));
    source->remoteNodeInService();
    const struct {
        std::function<bool()> request;
        MessageType answer;
        ContextState state;
    } steps[] = {
        {[&] { return source->sendCnxReq(true); }, connection_ack, ctx_ready},
        {[&] { return source->sendNotReadyReq(true); }, not_ready_ack, ctx_not_ready},
        {[&] { return source->sendReadyReq(true); }, ready_ack, ctx_ready},
        {[&] { return source->sendDcxReq(mao_interrupt, true); }, disconnection_ack, ctx_interrupted},
        {[&] { return source->sendDcxReq(mao_disconnect, true); }, disconnection_ack, ctx_reachable},
        {[&] { return source->sendCnxReq(false) && source->sendDcxReq(mao_delete, true); }, disconnection_ack,
         ctx_free}};
    // The steps are one story: each needs the state that the one before left, hence the ASSERT.
    // The last connects without acknowledgement, so that it is ready at once and can be deleted.
    for (const auto &step : steps) {
        ASSERT_TRUE(step.request()) << int{step.state};
        // The requests themselves do not start the counter; without this line no answer would be
        // awaited.
        source->setCounterToMaxValue();
        // A message that is no answer must leave the wait as it is.
        source->ACD_CtxReceive(message(pilot_state_report));
        EXPECT_TRUE(source->inWaitForAckState());
        source->ACD_CtxReceive(message(step.answer));
        EXPECT_FALSE(source->inWaitForAckState());
        EXPECT_EQ(source->getState(), step.state);
    }
}

TEST_F(dialogs, what_ends_a_dialog_in_each_state) {
    // The numbers are states. A source that was releasing (3) ends as allocated (5), one that was
    // deleting (15) as free (0), and the rest of those listed as unreachable (7).
    EXPECT_EQ(changes(source, [&] { source->remoteNodeDown(); }),
              "1>7 2>7 3>5 4>7 8>7 9>7 10>7 11>7 12>7 15>0 16>7 17>7 ");
    EXPECT_EQ(changes(destination, [&] { destination->remoteNodeDown(); }),
              "1>0 2>0 3>0 4>0 9>0 13>0 14>0 15>0 16>0 ");
    // Free and listening destinations accept this too, but keep their state and so do not appear.
    EXPECT_EQ(changes(destination, [&] { destination->sendDcxInd(); }), "1>0 2>0 4>0 14>0 ");
    EXPECT_EQ(changes(destination, [&] { destination->ACD_CtxReceive(message(disconnection_ack)); }),
              "1>13 3>13 9>13 14>13 15>13 ");
    // The interrupted state (16) is missing because the answer leaves it unchanged.
    EXPECT_EQ(changes(source, [&] { source->ACD_CtxReceive(message(disconnection_ack)); }),
              "2>10 3>5 9>8 15>0 ");

    // A rerouting context without node and call needs no message.
    source->kind = rerouting_context;
    source->setState(ctx_ready);
    // False although the state changes: the release is complete without a message, so there is
    // nothing to send.
    EXPECT_FALSE(source->sendDcxReq(mao_release, true));
    EXPECT_EQ(source->getState(), ctx_allocated);
}

TEST_F(dialogs, the_last_retry_leaves_the_timer) {
    source->retryCounter = 2;
    source->setSpacedOutRetry();
    EXPECT_TRUE(source->weCanRetry());
    EXPECT_TRUE(source->timerStillGreaterThanZeroAfterDecrement());
    EXPECT_FALSE(source->weCanRetry());
    // The first retry set the timer to 60 and one decrement left 59; the refused retry did not set
    // it again.
    EXPECT_EQ(source->retryTimer, 59);
}

TEST_F(dialogs, a_new_message_keeps_its_reserved_bytes) {
    // All 588 bytes are dots, so a dot that is still there afterwards marks a byte that was left
    // alone.
    InfoBuffer buffer(std::string(588, '.'));
    ACD_InitDataBuffer(&buffer);
    const auto run = [](int count, char byte) { return std::string(count, byte); };
    std::string expected = run(1, 0) + "..." + run(8, -1) + run(16, 0) + run(8, -1) + run(2, 0) + ".." +
                           run(4, -1) + "\x09" + run(2, 0) + "\3" + run(8, 0) + run(4, -1);
    for (int i = 0; i < 30; ++i) expected += run(2, -1) + run(2, 0);
    // A dot is 0x2E; with its two lowest bits cleared it becomes 0x2C, a comma. That shows that
    // the other bits of byte 181 survive.
    expected += run(1, 0) + ",......";
    for (int i = 0; i < 5; ++i) expected += run(12, 0) + run(6, -1) + "..";
    // The buffer has no type now, so bytes() gives 300 of them, the last being two flags after
    // nine reserved bytes.
    EXPECT_EQ(buffer.bytes(), expected + run(1, -1) + "........." + run(2, 0));
    EXPECT_EQ(message(message_with_list).bytes().substr(180), run(8, 0) + run(400, -1));
}

TEST_F(dialogs, a_message_finds_its_equipment_whatever_numbers_it_holds) {
    // Each group has its type as its number, and the expected equipment is 1000 plus that number.
    for (const typ_RgTyp type : {rg_waiting_queue, rg_virtual_queue, rg_virtual_room}) add_rg(type, type);
    // The room stands before the queue here, so 1003 for a plain call shows that the queue is
    // preferred whatever the order of the slots.
    add_pilot(0, {5, 3});
    add_pilot(1, {5});
    const int distributor = distributor_neqt();
    const struct {
        int type, context, pilot, rg, tail, neqt;
    } cases[] = {{0, 0, 0, 0, 0, -1},
                 {34, 0, 0, 0, 0, -1},
                 {1, 0, 0, 0, 0, distributor},
                 {33, 0, 0, 0, 0, 77},
                 {5, 0, 0, 0, 0, 1003},
                 {5, 0, 0, 0, 4, 1005},
                 {5, 0, 1, 0, 0, 1005},
                 {5, 0, 300, 0, 0, distributor},
                 {5, -7, 0, 0, 0, distributor},
                 {8, 0, 0, 3, 0, distributor},
                 {8, 0, 0, 200, 0, distributor},
                 {11, 200, 0, 0, 0, 1000},
                 {11, 0, 0, 0, 0, 1003},
                 {11, 30000, 0, 0, 0, distributor}};
    // Among the cases are numbers that lead nowhere, such as pilot 300, group 200 and the contexts
    // -7 and 30000. They must end at the distributor and not be used as indexes.
    for (const auto &row : cases) {
        InfoBuffer buffer = message(row.type, row.context);
        destination->ownerIndex = static_cast<std::int16_t>(row.pilot);
        buffer.record.put<std::int32_t>(InfoBuffer::target_at, 77);
        buffer.record.put<std::int16_t>(InfoBuffer::rg_at, static_cast<std::int16_t>(row.rg));
        buffer.record.put<std::uint8_t>(InfoBuffer::tail_at, static_cast<std::uint8_t>(row.tail));
        EXPECT_EQ(ACD_Aiguillage(buffer), row.neqt) << &row - cases;
    }
    // One byte is enough for a message: its context keeps the initial -1, for which there is no
    // context.
    EXPECT_EQ(ACD_Aiguillage(InfoBuffer("\5"sv)), distributor);

    InfoBuffer numbers = message(remote_reference_report);
    numbers.record.put<std::int16_t>(InfoBuffer::call_numbers_at + 29 * 4, 12);
    // 30 is the most that is accepted. The message with 31 is turned down, so the count and the
    // last number, at byte 60 + 29 * 4 = 176, stay as the first one left them.
    for (const std::int16_t count : {30, 31}) {
        numbers.record.put<std::int16_t>(InfoBuffer::call_number_count_at, count);
        destination->ACD_CtxReceive(numbers);
        EXPECT_EQ(destination->callNumberCount, 30);
        EXPECT_EQ(destination->callNumbers[29].reference, 12);
    }
}

}  // namespace
