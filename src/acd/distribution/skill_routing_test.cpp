/*
 * Tests who may take a call: first single skills and profiles, then the verdict on one agent, the
 * searches through a call's agents, and what happens to waiting calls when an agent leaves or a
 * group closes. The fixture sets up rooms, groups and skills; each test then employs agents and
 * adds calls that name them. Many tests change the same agent or call between expectations, so the
 * order of their lines matters.
 */
#include "acd/distribution/skill_routing.h"
#include "base/byte.h"

#include "acd/distribution/overflow.h"
#include "acd/operator_kinds.h"
#include "acd/test_call_centre.h"

namespace {

// Waiting room 4 and the virtual room 5 are served by the groups 0 and 1. The skills 1 and 2 are of domain 0.
class skill_routing : public with_call_centre {
  protected:
    void SetUp() override {
        with_call_centre::SetUp();
        add_pg(1, pg_agents);
        add_rg(4, rg_waiting_room);
        add_rg(5, rg_virtual_room);
        for (const int rg : {4, 5})
            for (const int pg : {0, 1}) connect(rg, pg);
        for (const int skill : {1, 2, 3, 4}) {
            pt_tab_skill[skill] = newtel<skill_record>();
            // The comparison yields the domain itself: 0 for the skills 1 and 2, and 1 for 3 and
            // 4.
            pt_tab_skill[skill]->domain = skill > 2;
        }
    }
    static void demand(DynamicCallProfileBox &profile, std::initializer_list<int> skills) {
        for (const int skill : skills) {
            profile.Insert(new_box<CallProfileBox>(skill));
            // The mark goes to the tail because a new skill is inserted there.
            profile.tail()->mandatory = 1;
        }
    }
};

TEST_F(skill_routing, skills_of_media_need_more_than_being_active) {
    const auto activated = [] {
        std::string skills;
        for (int skill = 80; skill <= 92; ++skill)
            if (ACD_ACRIsSkillActivated(1, skill)) skills += formatted("%d ", skill);
        return skills;
    };
    EXPECT_EQ(activated(), "");
    typ_spe_ag &agent = employ(1, 0, {81, 82, 83, 88, 89, 90, 91, 92});
    // 87 is active although it was not given to him, while 81, 82 and 88 to 91 were given and are
    // not active yet.
    EXPECT_EQ(activated(), "83 87 92 ");
    agent.acr_media2 = true;
    EXPECT_EQ(activated(), "83 87 88 91 92 ");
    agent.acr_media1 = group().agents.acd_out_call = true;
    group().agents.dir_call_pil = 0;
    agent.skills.Insert(new_box<SkillAgBox>(87));
    // 87 is gone now that the group's dir_call_pil is 0 and the agent has a box of his own for it.
    EXPECT_EQ(activated(), "81 82 83 88 89 90 91 92 ");
    data_of(1).postmultil = true;
    // Several lines leave only 83 and 92 of the eight skills.
    EXPECT_EQ(activated(), "83 92 ");
}

TEST_F(skill_routing, a_profile_asks_for_one_skill_of_domain_0_and_all_others) {
    DynamicCallProfileBox profile;
    demand(profile, {1, 2, 3});
    profile.Insert(new_box<CallProfileBox>(4));  // not mandatory
    employ(1, 0, {2, 3});
    employ(2, 0, {3, 4});
    employ(3, 0, {1, 2});
    int missing = -1;
    // He lacks 1, but 2 is its alternative, and 3 is there.
    EXPECT_TRUE(ACD_ACRAgentOKForISM(profile, 1, &missing));
    // He has 3 but neither 1 nor 2, and his 4 does not make up for that, being optional.
    EXPECT_FALSE(ACD_ACRAgentOKForISM(profile, 2, &missing));
    EXPECT_FALSE(ACD_ACRAgentOKForISM(profile, 3, &missing));
    EXPECT_EQ(missing, 3);
}

TEST_F(skill_routing, the_three_profiles_are_tried_in_turn) {
    employ(1, 0, {3});
    acd_caller &call = add_call(100, 4, {1});
    BoxWithAgent &entry = *call.agents.head();
    entry.rule_kind = BoxWithAgent::checks_call_profile;
    // The search starts at profile 2, which asks for 4, goes on to 0, which does too, and stops at
    // 1, which asks for 3.
    entry.profile_index = 2;
    demand(call.profiles[0], {4});
    demand(call.profiles[1], {3});
    demand(call.profiles[2], {4});
    EXPECT_TRUE(ACD_ACRAllMandatorySkillAreActivated(100, 1));
    EXPECT_EQ(entry.profile_index, 1);
    call.medium = medium_chat;
    // Profile 1 still fits, but each try also asks for the skill of the medium, which he does not
    // have.
    EXPECT_FALSE(ACD_ACRAllMandatorySkillAreActivated(100, 1));
    int missing;
    EXPECT_FALSE(ACD_ACRIsSkillMediaActivated(100, 1, &missing));
    EXPECT_EQ(missing, skill_chat);
    entry.rule_kind = BoxWithAgent::checks_skill_87;
    // The same chat call passes, since this rule leaves the medium out.
    EXPECT_TRUE(ACD_ACRAllMandatorySkillAreActivated(100, 1));

    // A voice server is named by its group.
    employ(2, 1);
    data_of(2).typ_acd = acd_voice_server;
    entry.numan = number(7601);
    // The number fits now, but the entry does not carry the rule for voice servers yet.
    EXPECT_FALSE(ACD_ACRAllMandatorySkillAreActivated(100, 2));
    entry.rule_kind = BoxWithAgent::ivr_rule;
    EXPECT_TRUE(ACD_ACRAllMandatorySkillAreActivated(100, 2));
}

TEST_F(skill_routing, whether_an_agent_can_take_a_call) {
    typ_spe_ag &agent = employ(1, 0, {skill_email});
    agent.acr_media1 = true;
    acd_caller &call = add_call(100, 4, {1});
    // The rows vary one agent and one call. An e-mail in progress matters only while his calling
    // state is free, and its outcome depends on whether the group allows interruption.
    const struct {
        int calling_state, email_state, medium;
        bool may_interrupt;
        agent_fitness fitness;
    } cases[] = {
        {calling_free, 0, medium_voice, true, agent_can_take},
        {calling_ringing, 0, medium_voice, false, agent_busy},
        {calling_excluded, 0, medium_voice, false, agent_not_eligible},
        {calling_free, 0, medium_chat, false, agent_not_eligible},
        {calling_all_ended, email_interrupted, medium_email, false, agent_busy},
        {calling_all_ended, email_pending, medium_email, false, agent_can_take},
        {calling_free, email_pending, medium_voice, true, agent_interruptible},
        {calling_free, email_pending, medium_email, true, agent_busy},
    };
    for (const auto &row : cases) {
        agent.calling_state = static_cast<typ_AgCallingState>(row.calling_state);
        agent.persistent[persistent_email].state = byte(row.email_state);
        call.medium = byte(row.medium);
        group().agents.email_inter = row.may_interrupt;
        // The difference of the pointers prints the index of the row that failed.
        EXPECT_EQ(ACD_ACRIsAgentOK(100, 1), row.fitness) << &row - cases;
    }
    group().man_closed = true;
    EXPECT_EQ(ACD_ACRIsAgentOK(100, 1), agent_not_eligible);
    group().man_closed = false;
    // An index beyond the caller's table leaves the call without a resource group.
    call.rg_index = 20;
    EXPECT_EQ(ACD_ACRIsAgentOK(100, 1), agent_not_eligible);
}

TEST_F(skill_routing, a_busy_agent_ends_the_search_unless_it_is_to_go_on) {
    employ(1, 0, {3}).calling_state = calling_ringing;
    acd_caller &call = add_call(100, 4, {1, 2});
    add_virtual_call(3, 5, {1, 2});
    // Agent 2 is not employed yet and agent 1 is ringing. Going on past him leaves nothing for the
    // real call, whereas the virtual one remembers that he was busy.
    EXPECT_EQ(ACD_WRAtLeastOneAgentOK(100, true), agent_not_eligible);
    EXPECT_EQ(ACD_VWRAtLeastOneAgentOK(3, true), agent_busy);
    employ(2, 1, {3});
    // The free agent 2 is not reached, because the busy one ahead of him ends the search.
    EXPECT_EQ(ACD_WRAtLeastOneAgentOK(100), agent_busy);
    EXPECT_EQ(ACD_WRAtLeastOneAgentOK(100, true), agent_can_take);
    EXPECT_EQ(ACD_VWRAtLeastOneAgentOK(3, true), agent_can_take);

    add_pg(2, pg_remote);
    // A station number beyond the users makes the entry a network agent, whose fitness is taken
    // from the caller's remote result.
    call.agents.head()->station = currMaxUser + 1;
    call.agents.head()->remote_pg = 2;
    call.remote_result = agent_interruptible;
    EXPECT_EQ(ACD_WRAtLeastOneAgentOK(100), agent_interruptible);
}

TEST_F(skill_routing, calls_that_an_agent_would_strand_keep_him_or_overflow) {
    employ(1, 0, {3});
    employ(2, 1, {3});
    add_call(100, 4, {1, 2});
    add_call(101, 4, {3});  // stranded already, and not by him
    // Call 100 still has agent 2, and call 101 names an agent who was never employed.
    EXPECT_TRUE(ACD_AgWithdrawalTest_ACR(1, 0));
    EXPECT_TRUE(ACD_PgCloseTest_ACR(0));
    add_call(102, 4, {1});
    add_virtual_call(3, 5, {1});
    EXPECT_FALSE(ACD_AgWithdrawalTest_ACR(1, 0));
    // A refused withdrawal leaves his state as it was.
    EXPECT_EQ(ACD_GetCallingState(1), calling_free);
    EXPECT_FALSE(ACD_PgCloseTest_ACR(0));
    EXPECT_TRUE(ACD_PgCloseTest_ACR(1));

    const auto overflows = [this] {
        // Requests other than the wake-up event are dropped, so that the texts below show
        // overflows only.
        std::erase_if(exchange.requests,
                      [](const auto &sent) { return record_of(sent).template get<short>(0) != 4261; });
        return events();
    };
    EXPECT_EQ(overflows(), "");
    ACD_CallOverflowRequest_ACR(1, 0, true);
    // Only the calls that name nobody but agent 1 overflow, one from each room. Call 100 stays for
    // agent 2.
    EXPECT_EQ(overflows(), "1004:4261(102,0) 1005:4261(3,0) ");
    ACD_Close_PG_RG_CallOverflowRequest_ACR(0);
    // Closing the group also sends on call 101, which has no agent at all. The calls 102 and 3 are
    // not named a second time.
    EXPECT_EQ(overflows(), "1004:4261(101,0) ");
    SecondaryRuleNumber = 10;
    ACD_Close_PG_RG_CallOverflowRequest_ACR(0);
    EXPECT_EQ(overflows(), "");
    // With the changed rule number the same group may close, though call 102 still waits.
    EXPECT_TRUE(ACD_PgCloseTest_ACR(0));
}

TEST_F(skill_routing, the_last_way_out_of_a_queue_with_calls_may_not_close) {
    add_rg(0, rg_waiting_queue);
    connect(0, 0);
    sec_rule_entry &other = connect(0, 1);
    other.dir_closed = true;
    add_call(100, 4);
    // The call in waiting room 4 does not hold the group open; only a call in queue 0 does, as
    // long as its other direction is closed.
    EXPECT_TRUE(ACD_Test_Close_Pg(0));
    add_call(101, 0);
    EXPECT_FALSE(ACD_Test_Close_Pg(0));
    other.dir_closed = false;
    EXPECT_TRUE(ACD_Test_Close_Pg(0));
}

}  // namespace
