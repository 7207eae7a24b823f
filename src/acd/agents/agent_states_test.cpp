/*
 * Exercises agents in group 0 from assignment to routing: their place in the chain, being shown
 * and hidden, the steady count, the events to a virtual queue, persistent states, busy time and
 * the numbers kept for each line. The tests write records directly to set a scene, call one
 * operation and compare counters and the text of `events()`. That text lists equipment, event and
 * arguments, and reading it empties it, so an expectation covers what was sent since the last
 * reading. Station 1 is on equipment 11 and station 6 on 16.
 */
#include "acd/agents/agent_states.h"

#include "acd/agents/agent_visibility.h"
#include "acd/agents/busy_time.h"
#include "acd/agents/line_numbers.h"
#include "acd/agents/test_operators.h"
#include "acd/events.h"
#include "support/printed.h"

namespace {

// 12 is neither a free state nor one whose end shows an agent with several lines again.
constexpr auto talking = static_cast<typ_AgCallingState>(12);

// Adds the scenery that several tests share to the operators of the base: a free agent in group 0,
// a virtual queue that the group serves, and a set with several lines.
class agents : public with_operators {
  protected:
    // The calling state is written straight into the record, so no event comes from it. The
    // station number doubles as the position, which makes the chain follow the numbers.
    static void assign_free(int nulog) {
        agent_data(nulog).calling_state = calling_free;
        ASSERT_EQ(ACD_InsertInAffList(nulog, 0, nulog, true), acd_done);
    }

    // Group 0 serves the virtual queue 4, on equipment 99, of pilot 2, for which another node searches.
    static typ_rg &add_virtual_queue() {
        typ_rg &queue = *(pt_tab_rg[4] = newtel<typ_rg>());
        queue.rg_type = rg_virtual_queue;
        queue.neqt = 99;
        queue.sec_closed = false;
        // Pilot 7 gets no record, so the search through this list has to pass over a missing pilot
        // before it finds pilot 2.
        for (const int pilot : {7, 2}) queue.pilot_list.Insert(new_box(pilot));
        pt_tab_pil[2] = newtel<typ_pil>();
        auto *context = newtel<DialogContext>();
        context->id = 5;
        // The announcements expected below need this to equal search_pltr.
        context->searchType = 0;
        pt_tab_pil[2]->destinations.add(context);

        group().rg_dir_list.Insert(new_box<DirBox>(4));
        group().rg_dir_list.head()->sec_dir = 0;
        // The link is made in both directions: events go from the group to the queue, while
        // ACD_PgCanAccessPilot looks for the group in the queue's list.
        queue.pg_dir_list.Insert(new_box<DirBox>(0));
        pt_tabSecondaryDir[0] = newtel<typSecRule>();
        SecondaryRuleNumber = 1;
        *current_sec_entry(0) = {.pg_closed = false, .dir_closed = false, .in_rule = true};
        return queue;
    }

    // Its ACD line is key 3.
    static void give_several_lines(int nulog) {
        zdpost_tel &zd = data_of(nulog);
        zd.postmultil = true;
        zd.pt_rall->typtou[3] = function_key;
        zd.pt_rall->infotou[3].genrtou = multi_line_key;
        zd.pt_rall->infotou[3].second_line = true;
        // Room for keys 0 to 3, so the ACD line is the last of them.
        ACD_Alloc_MultiKeys(zd.pt_acd, 4);
    }
};

TEST_F(agents, enter_the_chain_as_their_group_searches) {
    for (const auto &[agent, position] : {std::pair{1, 5}, {2, 9}, {3, 2}, {4, 9}, {5, 2}})
        EXPECT_EQ(ACD_InsertInAffList(agent, 0, position, false), acd_done);
    // Positions decide first. Among equals, 5 follows 3 at position 2, while 4 stands before 2 at
    // position 9.
    EXPECT_EQ(chain(), (std::vector{3, 5, 1, 4, 2}));
    anchor() >> 2;
    // Agent 5 keeps the 2 he was given, while agent 1 is at 6 instead of the 5 he was given.
    EXPECT_TRUE(ACD_AffPosition(5) == 2 && ACD_AffPosition(1) == 6);

    for (const int agent : {3, 2, 1}) EXPECT_EQ(ACD_SuppressFromAffList(agent), acd_done);
    EXPECT_EQ(chain(), (std::vector{5, 4}));
    // From here the last argument decides and not the position: with position 1, agent 1 goes to
    // the tail on false and agent 2 to the head on true.
    group().agents.modcycle = search_cyclic;
    ACD_InsertInAffList(1, 0, 1, false);
    ACD_InsertInAffList(2, 0, 1, true);
    group().kind = pg_ccdn_agents;
    // Goes to the head in spite of position 50.
    ACD_InsertInAffList(3, 0, 50, true);
    EXPECT_EQ(chain(), (std::vector{3, 2, 5, 4, 1}));

    EXPECT_EQ(ACD_InsertInAttList(4, 0, 1), acd_done);
    // Taking position 1 moves agent 4 to 2; the removal below brings him back to 1.
    EXPECT_EQ(ACD_InsertInAttList(5, 0, 1), acd_done);
    EXPECT_EQ(ACD_AffPosition(4), 2);
    EXPECT_EQ(ACD_SuppressFromAttList(5, 0), acd_done);
    EXPECT_EQ(ACD_AffPosition(4), 1);
    // A second removal no longer finds him, and position 0 is refused with another result.
    EXPECT_EQ(ACD_SuppressFromAttList(5, 0), acd_no_group);
    EXPECT_EQ(ACD_InsertInAttList(5, 0, 0), acd_not_attached);
}

TEST_F(agents, stay_unassigned_when_they_are_refused) {
    EXPECT_EQ(ACD_InsertInAffList(1, 150, 1, false), acd_no_group);
    group().agents.modcycle = search_none;
    EXPECT_EQ(ACD_InsertInAffList(1, 0, 1, false), acd_refused);
    group().agents.modcycle = search_cyclic;
    agent_data(1).calling_state = talking;  // he cannot be shown in a group without a free agent
    EXPECT_EQ(ACD_InsertInAffList(1, 0, 1, false), acd_refused);
    anchor().capacity = 0;
    EXPECT_EQ(ACD_InsertInAffList(1, 0, 1, false), acd_chain_full);
    // One check after the four refusals is enough, since a trace left by an earlier one would
    // still be there.
    EXPECT_TRUE(ACD_AffPg(1) == -1 && ACD_AffPosition(1) == -1 && chain().empty());
}

TEST_F(agents, begin_as_their_group_and_their_set_say) {
    assign_free(1);
    for (const bool withdrawn : {true, false}) {
        group().agents.ret_in = withdrawn;
        SetAgentStationState(1, 0);
        EXPECT_EQ(agent_data(1).station_state, withdrawn ? agent_withdrawn : agent_in_distribution);
    }
    // `etat`, `sous_etat` and the expected state. 0xF9 sets the bits of the second byte that do
    // not matter; 2 and 0x80 are the lowest and highest bits that count in the first, 2 and 4 the
    // two that count in the second.
    const std::tuple<int, int, typ_AgCallingState> sets[] = {{1, 0xF9, calling_free},
                                                             {2, 0, calling_unavailable},
                                                             {0x80, 0, calling_unavailable},
                                                             {0, 2, calling_unavailable},
                                                             {0, 4, calling_unavailable}};
    for (const auto &[state, details, calling] : sets) {
        ptdopost[1]->etat = byte(state);
        ptdopost[1]->sous_etat = byte(details);
        SetAgentCallingState(1);
        EXPECT_EQ(agent_data(1).calling_state, calling) << state << ' ' << details;
    }
}

TEST_F(agents, leave_the_group_without_a_free_one_when_the_last_hides) {
    for (const int agent : {1, 2}) assign_free(agent);
    const auto shown = [] { return std::tuple(anchor().shown_count, anchor().current, group().presence); };
    // Agent 1 is current because he is at the head of the chain.
    EXPECT_EQ(shown(), std::tuple(2, 1, agents_free));
    agent_data(1).calling_state = talking;
    for (int time = 0; time < 2; ++time) {  // once hidden, he stays so
        EXPECT_EQ(ACD_HideAgent(1, true, -1), acd_done);
        EXPECT_EQ(shown(), std::tuple(1, 2, agents_free));
    }
    agent_data(2).calling_state = talking;
    EXPECT_EQ(ACD_HideAgent(2, true, -1), acd_done);
    // Agent 1 is still talking, so the search for a successor ends with -1, and that is what turns
    // the presence to no_agent_free.
    EXPECT_EQ(shown(), std::tuple(0, -1, no_agent_free));
    EXPECT_FALSE(agent_data(1).shown || agent_data(2).shown);
}

TEST_F(agents, are_searched_around_the_ring_and_the_first_at_an_email_comes_last) {
    for (const int agent : {1, 2, 3, 4}) assign_free(agent);
    agent_data(1).cur_call_type = medium_email;
    agent_data(2).calling_state = talking;
    EXPECT_TRUE(SetHeadFirstFree(&anchor()));
    // Agent 1 is at an e-mail and is held in reserve, agent 2 is talking, so the round stops at 3.
    EXPECT_EQ(anchor().current, 3);
    // The round starts at 4, leaves him out, reserves 1, passes over 2 and returns 3.
    EXPECT_EQ(GetNextFree(anchor(), 4), 3);
    agent_data(4).calling_state = talking;
    EXPECT_TRUE(SetHeadNextFree(&anchor()));
    // With 2 and 4 talking and 3 left out as the current one, the reserved agent 1 is taken.
    EXPECT_EQ(anchor().current, 1);
    agent_data(3).calling_state = talking;
    // Without another candidate GetNextFree gives back the agent it was asked about, whereas
    // SetHeadNextFree reports false and stores -1.
    EXPECT_EQ(GetNextFree(anchor(), 1), 1);
    EXPECT_FALSE(SetHeadNextFree(&anchor()));
    EXPECT_EQ(anchor().current, -1);
}

TEST_F(agents, are_listed_by_the_time_until_they_are_free) {
    TimeAgentList list{5};
    for (const auto &[agent, time] : {std::pair{1, 20U}, {2, 0x80000000U}, {3, 20U}, {4, 30U}, {5, 30U}})
        EXPECT_TRUE(list.InsertAgent(agent, time));
    // The list holds five, so a sixth agent is refused; both calls have to fail for this to pass.
    EXPECT_FALSE(list.InsertAgent(6, 1) || list.SuppressAgent(6));
    EXPECT_TRUE(list.SuppressAgent(2));
    std::vector<int> listed;
    for (int agent = list.head; agent != -1; agent = agent_data(agent).time_next) listed.push_back(agent);
    // At time 20 the later agent 3 comes before 1; at time 30 the later agent 5 comes after 4.
    EXPECT_EQ(listed, (std::vector{3, 1, 4, 5}));
    EXPECT_TRUE(list.tail == 5 && list.count == 4);
}

TEST_F(agents, tell_virtual_queues_of_the_first_and_the_last_free_one) {
    typ_rg &queue = add_virtual_queue();
    assign_free(1);
    // The first event, with argument 0, comes from the steady count reaching 1; the second, with
    // argument 1, from the agent becoming the first free one.
    EXPECT_EQ(events(), "99:4266(0,0) 99:4266(1,0) ");
    EXPECT_TRUE(group().agents.steady_idr == 0 && group().presence == 0);
    assign_free(2);
    // Set by hand, because the loss of the last agent is told just to groups whose record still
    // says agents_free.
    queue.steady_idr = agents_free;
    ACD_LogNumSup(2) = 6;
    ACD_SetStationState(1, agent_withdrawn);
    // Neither the second agent nor the withdrawal of the first is told: the count goes from 1 to 2
    // and back to 1.
    EXPECT_EQ(events(), "");
    ACD_SetCallingState(2, calling_free_on_main_cpu);
    // The supervisor hears of the change before the virtual queue does. The new state is not
    // steady here, as this CPU does not have the main role yet.
    EXPECT_EQ(events(), "16:311(0,0) 99:4266(0,0) ");
    EXPECT_TRUE(anchor().steady_count == 0 && group().agents.steady_idr == 10);
    EXPECT_EQ(ACD_SupSteadyAgent(2), acd_done);
    // The surplus call is answered with acd_done, but the count does not go below 0.
    EXPECT_EQ(anchor().steady_count, 0);
    EXPECT_EQ(ACD_AddSteadyAgent(3), acd_not_assigned);
    role_cpu = role_main;
    // No state was stored in between; the changed role alone makes him steady free.
    EXPECT_TRUE(ACD_IsSteadyFree(2));
}

TEST_F(agents, are_only_announced_to_an_open_empty_virtual_queue_that_another_node_searches) {
    typ_rg &queue = add_virtual_queue();
    // Asking changes no agent, so the same scene can be asked again after each switch.
    const auto announced = [&] {
        ACD_ComputePLTROnShowAgent(0);
        return events() == "99:4266(1,0) ";
    };
    EXPECT_TRUE(announced());
    // One closed flag at a time is enough to stop the announcement, whether it belongs to the
    // direction, the queue or the group.
    for (bool *closed : {&current_sec_entry(0)->pg_closed, &current_sec_entry(0)->dir_closed,
                         &queue.man_closed, &queue.sec_closed, &group().man_closed, &group().auto_closed}) {
        *closed = true;
        EXPECT_FALSE(announced());
        *closed = false;
    }
    // The loop leaves the queue with the last type before rg_none. The announcement expected
    // further down needs that type to be a virtual one.
    for (int type = 0; type < rg_none; ++type) {
        queue.rg_type = static_cast<std::uint8_t>(type);
        EXPECT_EQ(announced(), type == rg_virtual_queue || type == rg_virtual_room) << type;
    }
    pt_tab_pil[2]->destinations.getFirst()->searchType = search_cyclic;
    EXPECT_FALSE(announced());
    pt_tab_pil[2]->destinations.getFirst()->searchType = search_pltr;
    EXPECT_TRUE(announced());
    pt_tabVirtualTrunk.allocate(0, 1);
    pt_tabVirtualTrunk[1] = new_box<BoxWithTrunk>(1);
    queue.virtual_queue = {2, linked_by_virtual_trunk};
    // A single call in the queue stops the announcement. Trunk 1 has to exist before the call is
    // put in.
    queue.virtual_queue.InsertCall(1);
    EXPECT_FALSE(announced());
}

TEST_F(agents, pass_the_start_of_distribution_on_when_they_are_hidden) {
    assign_free(1);
    assign_free(2);
    // Comes after the two assignments, so that they send nothing to the queue.
    add_virtual_queue();
    EXPECT_EQ(ACD_HideAgent(1, false, -1), acd_done);
    // The second call finds him hidden already and changes nothing, so there is one event and the
    // count drops by one.
    EXPECT_EQ(ACD_HideAgent(1, false, -1), acd_done);
    EXPECT_EQ(events(), "99:4266(1,0) ");
    EXPECT_TRUE(anchor().current == 2 && anchor().shown_count == 1);

    ACD_SetStationState(1, agent_withdrawn);
    EXPECT_EQ(ACD_ShowAgent(1, false, -1), acd_refused);
    // A closed direction silences both kinds of event, so losing the last agent is not told.
    current_sec_entry(0)->dir_closed = true;
    EXPECT_EQ(ACD_SuppressFromAffList(2), acd_done);
    EXPECT_EQ(events(), "");
    EXPECT_TRUE(anchor().current == -1 && anchor().steady_count == 0 && group().presence == 10);
}

TEST_F(agents, with_several_lines_count_as_free_only_while_they_are_shown) {
    give_several_lines(1);
    assign_free(1);
    ACD_SetCallingState(1, talking);
    // Still counted while he talks, since a change of state does not move the count of an agent
    // with several lines.
    EXPECT_EQ(anchor().steady_count, 1);
    // Key 2 is not his ACD line and the call is not forced.
    EXPECT_EQ(ACD_HideAgent(1, false, 2), acd_not_assigned);

    // State 12 ends neither a call nor a wrap-up. 33 is a wrap-up and depends on the group's flag;
    // 21 is the end of a call and shows him in spite of it.
    const struct {
        int ended;
        bool eternal_wrapup, shown;
    } cases[] = {{12, false, false}, {33, true, false}, {33, false, true}, {21, true, true}};
    for (const auto &[ended, eternal_wrapup, shown] : cases) {
        EXPECT_EQ(ACD_HideAgent(1, false, 3), acd_done);
        group().agents.eternel_wrup = eternal_wrapup;
        // Written directly, so that the setter below finds it as the old state without side
        // effects of its own.
        agent_data(1).calling_state = static_cast<typ_AgCallingState>(ended);
        ACD_SetCallingState(1, calling_free);
        EXPECT_EQ(ACD_IsMmcduShowed(1), shown) << ended;
        EXPECT_EQ(anchor().steady_count, shown);
        // Being shown again also sends an event to his own equipment, 11.
        EXPECT_EQ(events(), shown ? "11:12321(0,0) " : "");
    }
}

TEST_F(agents, of_a_group_are_reached_through_the_open_directions_of_a_pilot) {
    typ_rg &queue = add_virtual_queue();
    // Without a current table the answer is -1, even when closed directions are asked for too.
    EXPECT_EQ(ACD_GetVirtualQueue(2, true), -1);
    typ_PiRule table;
    table.rg_list.Insert(new_box<PiRgBox>(4));
    pt_tab_pil[2]->cur_dir = &table;
    // The new direction starts closed, so it is found just with `true`.
    EXPECT_EQ(ACD_GetVirtualQueue(2), -1);
    EXPECT_EQ(ACD_GetVirtualQueue(2, true), 4);
    table.rg_list.head()->rg_closed = false;
    EXPECT_EQ(ACD_GetVirtualQueue(2), 4);
    EXPECT_EQ(ACD_GetVirtualWaitingRoom(2), -1);
    queue.man_closed = true;
    EXPECT_EQ(ACD_GetVirtualQueue(2), -1);
    // The queue is closed at this point; access depends on the lists alone.
    EXPECT_TRUE(ACD_PgCanAccessPilot(0, 2) && !ACD_PgCanAccessPilot(1, 2));

    ACD_SendPilotState(2);
    ACD_SendPilotState(7);
    // Pilot 7 has no record and sends nothing. The first argument holds 7 in its low byte and 1 in
    // the next; 5 is the id of the context.
    EXPECT_EQ(events(), formatted("%d:4264(%d,5) ", distributor_neqt(), 7 + 256));
}

TEST_F(agents, end_persistent_states_with_their_medium) {
    typ_spe_ag &agent = agent_data(1);
    // The 9 is a mark: an ended state is emptied and shows 0.
    for (persistent_state &state : agent.persistent) state = {1, true, 9};
    ACD_SetCallingState(1, calling_ringing);
    EXPECT_EQ(agent.persistent[persistent_email].state, email_interrupted);

    agent.persistent[persistent_campaign].active = false;
    agent.cur_call_type = medium_chat;
    agent.persistent_kind = persistent_chat;
    ACD_Raz_WrapUp_Campaign_Callback_Eternel(1);
    std::vector<int> values;
    for (const persistent_state &state : agent.persistent) values.push_back(state.value);
    // Wrap-up and callback are ended. The campaign was made inactive and keeps its 9, and e-mail
    // and chat are not named by the call.
    EXPECT_EQ(values, (std::vector{0, 9, 9, 9, 0}));
    EXPECT_EQ(agent.cur_call_type, medium_chat);
    ACD_Raz_CCX_States(1);
    // Ending the chat he is in takes the medium back to voice and clears the kind.
    EXPECT_TRUE(agent.cur_call_type == 0 && agent.persistent_kind == 0 &&
                agent.persistent[persistent_chat].state == 0);
}

TEST_F(agents, are_charged_their_busy_time_by_medium) {
    typ_spe_ag &agent = agent_data(1);
    typ_AGFwt voice, email;
    agent.busy_data[medium_voice] = &voice;
    agent.busy_data[medium_email] = &email;
    email.busy_start = ACD_GetCurrentTime() - 5000;
    ACD_SetCallingState(1, calling_free);
    EXPECT_EQ(email.busy_accumulated, 0U);
    ACD_SetCallingState(1, talking);
    // Leaving the free state closes the e-mail time and starts the voice time.
    EXPECT_TRUE(email.busy_start == 0 && email.busy.entries[0].time >= 5000 && voice.busy_start != 0);
    ACD_SetCallingState(1, calling_all_ended);
    EXPECT_TRUE(email.busy.entries[0].calls == 1 && email.repartition.slices[7] == 1 &&
                voice.busy_start == 0);

    // The slice follows (time - 1) / 15: 30 gives 1, 31 gives 2, 105 gives 6, and 121 would give 8
    // but is held at 7. For 15 the result is 0 and no slice is counted.
    for (const auto &[time, slice] :
         {std::pair{15U, -1}, {16U, 1}, {30U, 1}, {31U, 2}, {105U, 6}, {121U, 7}}) {
        voice = {};
        voice.busy_accumulated = time;
        ACD_ACRUpdateNbCallForAllTypeCall(1);
        for (int counted = 0; counted <= 7; ++counted)
            EXPECT_EQ(voice.repartition.slices[counted], counted == slice) << time;
    }
    voice = {};
    voice.busy.current = 1;
    voice.busy_start = ACD_GetCurrentTime() - 500;
    const int first = ACD_UpdateBusyTime(&voice), second = ACD_UpdateBusyTime(&voice);
    // The start is not moved by a call, so the second one measures the whole time again and the
    // entry holds the sum of both.
    EXPECT_TRUE(first >= 500 && second >= first);
    EXPECT_EQ(voice.busy.entries[1].time, first + second);
    voice.repartition.slices = {{65534, 65534}};
    ACD_InitBusyTimeRepartitionTab(&voice, 1);
    // Equal slices give 50 each, although their sum of 131068 is beyond 16 bits.
    EXPECT_TRUE(voice.repartition.slices[0] == 50 && voice.repartition.slices[1] == 50);
    // With -1 the counted call is kept; with 0 the entries and the slices are both cleared.
    ACD_Init_AG_TableFWT(-1, 1);
    EXPECT_EQ(email.busy.entries[0].calls, 1);
    ACD_Init_AG_TableFWT(0, 1);
    EXPECT_TRUE(email.busy.entries[0].calls == 0 && voice.repartition.slices[0] == 0);
}

TEST_F(agents, keep_for_each_line_for_whom_its_call_is) {
    give_several_lines(1);
    // As the expected columns show, 0x1000 marks a pilot and 0x2000 a CCDN, the low 12 bits are
    // the number, and 0x8000 makes it negative: 0x2FFF is 4095 and 0xAFFE is -2. The getter for
    // the other kind answers -1.
    const struct {
        std::uint16_t typed;
        int pilot, ccdn;
    } cases[] = {{0x1005, 5, -1}, {0x9FFF, -1, -1}, {0x2FFF, -1, 4095}, {0xAFFE, -1, -2}, {0x8FFF, -1, -1}};
    for (const auto &[typed, pilot, ccdn] : cases) {
        for (const int key : {2, 0}) {
            ACD_SetAgTypedLogNum(1, {typed}, key);
            ACD_InitOtherAgACDLogNum(1, {typed});
            EXPECT_EQ(ACD_GetAgPilLogNum(1, key), pilot);
            EXPECT_EQ(ACD_GetAgCCDnLogNum(1, key), ccdn);
        }
        EXPECT_EQ(ACD_GetAgTypedLogNum(1, 2).bits, typed);
    }

    ACD_Resize_Multikeys(&data_of(1), 5);
    // A key gained by growing starts free; once the table has shrunk to three keys, 4 is out of
    // range, which is reported and answered as unavailable.
    EXPECT_EQ(ACD_GetCallingState(1, 4), calling_free);
    ACD_Resize_Multikeys(&data_of(1), 3);
    const std::string printed = printed_by([] { EXPECT_EQ(ACD_GetCallingState(1, 4), calling_unavailable); });
    EXPECT_TRUE(printed.starts_with("ACD_GetCallingState (AgLogNum 1,  Key 4) : ERROR\n")) << printed;
}

TEST_F(agents, who_could_take_a_call_are_ordered_by_their_last_call) {
    DynamicAgentGroup candidates;
    const auto add = [&](int station, std::uint32_t date, int cost, bool by_cost) {
        auto *box = new_box<BoxWithAgent>(station);
        box->station = station;
        box->cost = static_cast<std::int16_t>(cost);
        agent_data(station).last_call_date = date;
        EXPECT_TRUE(candidates.Insert(box, date, cost, by_cost));
    };
    add(1, 50, 1, false);
    add(2, 90, 2, false);
    add(3, 70, 1, false);
    add(4, 10, 2, true);
    add(5, 10, 1, true);
    add(6, 60, 1, true);
    std::vector<int> order;
    for (const BoxWithAgent &box : candidates) order.push_back(box.station);
    // Inserted by cost, agent 4 goes behind those of cost 1 and before agent 2, whose call was
    // later. Agent 5 has cost 1 and the oldest call and goes first. Agent 6 is expected at the
    // tail.
    EXPECT_EQ(order, (std::vector{5, 1, 3, 4, 2, 6}));
    // Stays at agent 1 although 5 now stands before him.
    EXPECT_EQ(candidates.floatHead->station, 1);
    EXPECT_EQ(candidates.Get(3, conv_char_en_mcdu("99"))->station, 3);
}

}  // namespace
