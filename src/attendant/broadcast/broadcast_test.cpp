/*
 * Drives broadcasts through their parties, their owner and his keys, and compares the orders that
 * leave with exact lists, in sequence. A test takes a call with local_call or remote_call, lets
 * parties answer, and reads sent(). Reading it also empties the record, so a comparison covers
 * only what happened since the last one, and a bare sent() drops what the preparation has sent.
 */
#include "attendant/broadcast/broadcast_keys.h"
#include "attendant/conferences/circuit_localization.h"
#include "attendant/test_circuits.h"
#include "check/general_data.h"
#include "check/node_states.h"
#include "check/option_names.h"
#include "features/group_calls.h"

namespace {

constexpr int owner = 50;

// Two objects and the spare.
class broadcast : public with_circuits {
  protected:
    broadcast() {
        table_diffusion.allocate(0, 2);
        for (int object = 0; object <= 2; ++object)
            table_diffusion[object] = new_group_call<Diffusion>(object);
        virtual_extension_pool = newtel<VirtualExtensionPool>();
        circuit_localization = newtel<CircuitLocalization>();
    }

    // Slot n is on the equipment 100 + n.
    Diffusion &local_call(CallContext context = 3) {
        // The circuit has entries 0 to 9, of which the owner's and the last take no party, which
        // leaves 8.
        add_circuit(10);
        return *Diffusion::take_for(owner, context, 10, this_size_only);
    }

    // Node 3 has circuits, and the second virtual extension is the first with a terminal.
    Diffusion &remote_call() {
        // With no circuit free here, and node 3 in service and holding one, take_for turns to that
        // node. A single extension has a terminal, so only one call of this kind fits at a time.
        systemOption[remote_add_on_conference_circuit.instance] = 1;
        site_noeud = 1;
        state_node[3] = node_in_service;
        circuit_localization->update(3, 1);
        tabneph[extension()] = &term_resu;
        return *Diffusion::take_for(owner, 3, 10, this_size_only);
    }
    static int extension() { return equipment_of(first_virtual_extension) + 1; }

    static DataCall party() { return {.owner = owner, .context = 3, .number = ToNumunpack("2001")}; }

    void answer(Broadcast &call, std::initializer_list<int> slots) {
        for (const int slot : slots) call.select_member(slot, party());
        // Member::call accepts only selected parties, so the answers, set by hand here, come after
        // it.
        call.call();
        for (const int slot : slots) call.member(slot).state(member_connected);
        sent();
    }
};

TEST_F(broadcast, parties_are_called_in_packs) {
    Diffusion &call = local_call(add_on_context);
    EXPECT_EQ(call.nb_members_potential(), 8);
    DiffusionList list{};
    for (const int place : {0, 1, 3, 4, 5, 7, 10})
        list.set_number(place, ToNumunpack("2001"));  // 10 is too late
    EXPECT_EQ(std::pair(list.nb_members_in_list(), list.ind_last_member_in_list()), std::pair(7, 10));

    // Places 0, 1, 3, 4, 5 and 7 close up into slots 1 to 6. Four are called at once and two by
    // the next call; the third finds nobody left and is refused.
    EXPECT_EQ(call.call(list), call_done);
    ASSERT_EQ(exchange.sent("MON_Start_A_Time_Out").size(), 1u);
    EXPECT_EQ(exchange.sent("MON_Start_A_Time_Out")[0].numbers, (request_numbers{6928, 0, 0, 3}));
    EXPECT_EQ(sent(), (lines{"6913>101 0 1", "6913>102 0 2", "6913>103 0 3", "6913>104 0 4"}));
    EXPECT_EQ(call.active(), broadcast_in_progress);
    EXPECT_EQ(call.call(), call_done);
    EXPECT_TRUE(exchange.sent("MON_Start_A_Time_Out").empty());
    EXPECT_EQ(sent(), (lines{"6913>105 0 5", "6913>106 0 6"}));
    EXPECT_EQ(call.call(), call_refused);
}

TEST_F(broadcast, an_operation_on_a_party_needs_its_state) {
    // The digits in accepted are the states that take the operation, next is the state that
    // follows, and order is the order with its value. Retrieve from 6, 7 or 8, for instance, leads
    // to 3.
    const struct {
        call_result (Member::*operation)();
        std::string accepted;
        int next;
        std::string order;
    } operations[] = {
        {&Member::call, "1", 2, "0 1"},
        {&Member::retrieve, "678", 3, "3 -1"},
        {&Member::hold, "3", 7, "2 -1"},
        {&Member::disconnect, "235678", 4, "1 -1"},
        {&Member::talk_aside, "6", 6, "5 50"},
        {&Member::wait, "6", 6, "6 -1"},
        {&Member::connect_duplex, "3", 3, "7 -1"},
        {&Member::connect_half_duplex, "3", 3, "8 -1"},
    };
    Member &one = local_call().member(1);
    for (const auto &[operation, accepted, next, order] : operations)
        for (int state = member_free; state <= member_unavailable; ++state) {
            SCOPED_TRACE(order + " in " + std::to_string(state));
            // From the second operation on, the party starts out unavailable, so this select is
            // refused at first; the data kept from before still let the state be set to free, and
            // the next round selects again.
            one.select(party());
            one.state(static_cast<MemberState>(state));
            sent();
            const bool ordered = accepted.find(static_cast<char>('0' + state)) != std::string::npos;
            const bool silent = operation == &Member::retrieve && state == member_aside;
            EXPECT_EQ((one.*operation)(), done_if(ordered || silent));
            EXPECT_EQ(one.state(), ordered || silent ? next : state);
            EXPECT_EQ(sent(), ordered ? lines{"6913>101 " + order} : lines{});
        }

    one.clear();
    EXPECT_EQ(one.state(member_calling), call_refused);
    EXPECT_EQ(table_diffusion[0]->member(2).state(member_connected), call_refused);  // it has no number
}

TEST_F(broadcast, the_bip_sounds_when_a_party_joins_or_leaves_and_the_end_gives_all_back) {
    Diffusion &call = local_call();
    answer(call, {1, 2});
    call.bip_action(bip_both);
    call.kill_member(1);
    // The two bip lines come before the release, as Member::state sounds the bip before perform
    // sends the order.
    EXPECT_EQ(sent(), (lines{"6918>109 6 -1", "6918>109 7 -1", "6913>101 1 -1"}));
    EXPECT_EQ(call.nb_disconnected_members(status_killed), 1);
    call.hold_member(2);
    EXPECT_EQ(events(6914), lines{"50 2"});

    call.update_member_identity(2, 77);
    EXPECT_EQ(get_circuit(1).neq_mme[2], 77);
    call.end();
    // Party 1 is gone already. Party 2 is held, and a held party that leaves sounds no bip.
    EXPECT_EQ(sent(), (lines{"6913>102 1 -1", "6918>100 3 28", "6918>109 3 28"}));
    EXPECT_TRUE(get_circuit(1).free());
    EXPECT_EQ(get_circuit(1).neq_mme[2], -1);
    EXPECT_EQ(find_free_diffusion_object(), &call);
    call.end();
    EXPECT_EQ(sent(), lines{});
}

TEST_F(broadcast, the_owner_is_connected_as_he_asks) {
    // The member here is what leaves with the circuit on this node, elsewhere the frame when it is
    // on node 3. In that case the owner's set gets the same order for all four requests, and the
    // frame alone tells them apart.
    const struct {
        call_result (Broadcast::*ask)(DeferredOption);
        int audio;
        lines here;
        const char *elsewhere;
    } requests[] = {{&Broadcast::talk, owner_talks, {"6916>50 2 100"}, "node 3: 3"},
                    {&Broadcast::speak, owner_speaks, {"6916>50 0 100"}, "node 3: 4"},
                    {&Broadcast::hear, owner_hears, {"6916>50 1 100"}, "node 3: 5"},
                    {&Broadcast::mute, owner_muted, {"6916>50 3 28", "6918>100 3 28"}, "node 3: 6"}};
    Diffusion &call = local_call();
    answer(call, {1});
    for (const auto &request : requests) {
        EXPECT_EQ((call.*request.ask)(at_once), call_done);
        EXPECT_EQ(sent(), request.here);
        EXPECT_EQ(call.audio_state(), request.audio);
    }
    Diffusion &copy = remote_call();
    copy.remote_object(9);
    copy.remote_context().entry = 60;
    sent();
    for (const auto &request : requests) {
        EXPECT_EQ((copy.*request.ask)(at_once), call_done);
        EXPECT_EQ(sent(), (lines{"6916>50 2 60", request.elsewhere}));
        EXPECT_EQ(copy.audio_state(), request.audio);
    }
}

TEST_F(broadcast, a_deferred_action_waits_for_its_time) {
    Diffusion &call = local_call();
    call.select_member(2, party());
    answer(call, {1});  // 2 is still calling
    EXPECT_EQ(call.speak(when_none_is_calling), call_done);
    EXPECT_EQ(call.audio_action(), no_action);
    // Releasing 2 leaves nobody calling, so the next audio_action carries out the deferred speak
    // once and then has nothing to do.
    call.member(2).state(member_released);
    EXPECT_EQ(call.audio_action(), action_speak);
    EXPECT_EQ(call.audio_action(), no_action);
    EXPECT_EQ(sent(), lines{"6916>50 0 100"});

    // An announcement that waits to be replayed is left alone by audio_action; announce() without
    // arguments plays it, and a second time finds none.
    call.announce(5, when_replayed);
    EXPECT_EQ(call.audio_action(), no_action);
    EXPECT_EQ(call.announce(), call_done);
    EXPECT_EQ(sent(), (lines{"6916>50 3 5", "6918>100 3 5"}));
    EXPECT_EQ(call.audio_state(), owner_hears_tone);
    EXPECT_EQ(call.announce(), call_refused);
}

TEST_F(broadcast, nobody_is_called_on_the_last_entry_or_behind_it) {
    Diffusion &call = local_call();
    DiffusionList list{};
    // In own slots place 7 becomes slot 8, while 8 and 9 become slots 9 and 10, the last entry and
    // the one behind it.
    for (const int place : {7, 8, 9}) list.set_number(place, ToNumunpack("2001"));
    call.load_list(list, into_own_slots);
    EXPECT_EQ(call.call(), call_done);
    EXPECT_EQ(sent(), lines{"6913>108 0 8"});
    EXPECT_EQ(call.member(10).state(), member_unavailable);

    const std::int16_t keys[] = {21, 22, 23, 24, 25, 26, 27, 28, 29, 30};
    call.load_key_config(keys);
    // The ten keys stand for slots 1 to 10, but 9 and 10 take no party. Key 29 is slot 9.
    EXPECT_EQ(call.nb_keys(), 8);
    EXPECT_EQ(call.member_add(29, party()), call_refused);
}

TEST_F(broadcast, chosen_entries_come_first) {
    Diffusion &call = local_call();
    // Bits 2, 5 and 8 are set: their entries move to the front, so slot 2 has port 108, and entry
    // 0 follows in slot 3. One of the three is slot 0, which leaves 2 parties.
    call.mapping(0b100100100);
    EXPECT_EQ(std::tuple(call.member(0).port, call.member(2).port, call.member(3).port),
              std::tuple(102, 108, 100));
    EXPECT_EQ(call.nb_members_potential(), 2);
}

TEST_F(broadcast, keys_put_a_party_aside_hold_all_and_take_them_back) {
    Diffusion &call = local_call();
    const std::int16_t keys[] = {5, 9, 11};
    call.load_key_config(keys);
    EXPECT_EQ(call.hold(), call_refused);
    answer(call, {1, 2});
    // Key 11 stands for slot 3, which nobody took, so two keys remain.
    call.disable_unchoiced_keys();
    EXPECT_EQ(call.nb_keys(), 2);
    EXPECT_EQ(call.aparte(6), call_refused);

    EXPECT_EQ(call.aparte(9), call_done);
    EXPECT_EQ(sent(), (lines{"6913>101 2 -1", "6916>50 2 100"}));
    EXPECT_EQ(call.member_state(9), member_aside);
    EXPECT_EQ(call.hold(), call_refused);
    EXPECT_EQ(call.reprise(), call_done);
    EXPECT_EQ(sent(), (lines{"6918>100 5 -1", "6913>101 3 -1"}));
    EXPECT_EQ(call.audio_action(), action_talk);
    sent();
    EXPECT_EQ(call.hold(), call_done);
    EXPECT_EQ(sent(), (lines{"6918>100 4 -1", "6913>101 2 -1", "6913>102 2 -1", "6916>50 9 100"}));

    // The first icon equals what a new key already shows and the third repeats the second, so one
    // message leaves.
    for (const std::uint8_t segment : {3, 4, 4}) call.display_icon_sfkpc(5, {segment, 0});
    EXPECT_EQ(exchange.sent("set_icon_sfkpc").size(), 1u);
}

TEST_F(broadcast, without_a_circuit_here_the_call_waits_for_its_copy_on_another_node) {
    Diffusion &call = remote_call();
    EXPECT_EQ(sent(), lines{formatted("6923>%d 0 0", extension())});
    call.select_member(1, party());
    EXPECT_EQ(call.call(), call_done);
    EXPECT_EQ(call.talk(at_once), call_done);
    EXPECT_EQ(sent(), lines{});

    // The call and the talk were accepted but kept. Once the object and entry on node 3 are known,
    // remote_action sends them.
    call.remote_object(9);
    call.remote_context().entry = 60;
    call.remote_action();
    EXPECT_EQ(sent(), (lines{"node 3: 7", "node 3: 0", "6916>50 2 60", "node 3: 3"}));
    call.member(1).state(member_connected);
    call.hold_member(1);
    call.connect_member(1);
    call.hold();
    EXPECT_EQ(sent(), (lines{"node 3: 12", "node 3: 8", "6916>50 9 -1"}));

    EXPECT_EQ(Diffusion::take_for(51, 3, 10, this_size_only), table_diffusion[2]);  // no extension is left
    call.end();
    EXPECT_EQ(sent(), lines{formatted("6927>%d 0 0", extension())});
    EXPECT_EQ(virtual_extension_pool->get(), extension());
}

TEST_F(broadcast, the_copy_with_the_circuit_mirrors_its_parties) {
    Diffusion &call = local_call();
    // Node and object of the other side make this call the copy that serves it. That a party is
    // connected is reported there; that it is calling is not.
    call.remote_node(3);
    call.remote_object(9);
    call.select_member(1, party());
    call.call();
    call.member(1).state(member_connected);
    EXPECT_EQ(sent(), (lines{"6913>101 0 1", "node 3: 2"}));
    EXPECT_EQ(call.talk(when_one_answers), call_refused);
    EXPECT_EQ(call.free_owner(), call_refused);
}

TEST_F(broadcast, the_spare_object_has_no_circuit_and_plays_a_tone_to_each_party) {
    // Two calls use up objects 0 and 1; the third circuit stays free, as the spare takes none.
    local_call();
    local_call();
    Diffusion &spare = local_call();
    EXPECT_EQ(spare.object(), 2);
    EXPECT_EQ(get_object_diffusion(2), nullptr);
    EXPECT_TRUE(get_circuit(3).free());
    EXPECT_EQ(spare.talk(at_once), call_refused);
    EXPECT_EQ(spare.announce(5, at_once), call_refused);
    // Slot 28 is accepted, as no circuit limits the slots of the spare. The tone, refused before,
    // now has a party to go to.
    answer(spare, {28});
    EXPECT_EQ(spare.announce(5, at_once), call_done);
    EXPECT_EQ(sent(), (lines{"6913>-1 4 5", "6916>50 3 5"}));
}

}  // namespace
