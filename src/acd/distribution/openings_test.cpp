/*
 * Opens and closes processing groups and reads the effect from the resource groups. Where every
 * type is connected, all begin closed, so the digits from open_types name the types that an
 * operation has opened. Reading the messages or events empties the record, so some calls merely
 * discard what came before. The last two tests cover route selection and deleted skills.
 */
#include "acd/distribution/openings.h"

#include "acd/test_call_centre.h"

namespace {

class openings : public with_call_centre {
  protected:
    // Resource group n has the type n, and a closed direction to the processing group.
    void connect_every_type(int pg) {
        for (int type = 0; type < rg_none; ++type) {
            add_rg(type, static_cast<typ_RgTyp>(type)).sec_closed = true;
            connect(type, pg).pg_closed = true;
        }
    }
    static std::string open_types() {
        std::string types;
        for (int type = 0; type < rg_none; ++type)
            if (!resource_group(type).sec_closed) types += std::to_string(type);
        return types;
    }
};

TEST_F(openings, a_group_opens_the_types_that_its_kind_serves) {
    // Types 1 and 2 open for each kind. Agents miss 4 and 5 because none here has a skill; voice
    // servers have no such condition.
    const std::pair<typ_PgTyp, const char *> cases[] = {
        {pg_agents, "0123"},          {pg_rerouting, "12"},   {pg_voice_guide, "12"},
        {pg_voice_servers, "012345"}, {pg_ccdn_agents, "12"}, {pg_waiting_voice_servers, "12"}};
    for (const auto &[kind, types] : cases) {
        add_pg(1, kind);
        connect_every_type(1);
        PG_Opening(1);
        EXPECT_EQ(open_types(), types) << int{kind};
    }
}

TEST_F(openings, a_remote_group_serves_what_the_other_node_allows) {
    typ_pgrem &remote = add_pg(1, pg_remote).remote;
    connect_every_type(1);
    // The order matters, as each row starts from what the one before left. In the second, 0 to 3
    // have to close; in the third, where nothing is served, the call sets serves_waiting_queues
    // itself and they return.
    const std::tuple<bool, bool, const char *> changes[] = {{true, true, "012345"},
                                                            {true, false, "45"},
                                                            {false, false, "0123"},
                                                            {true, true, "012345"},
                                                            {false, true, "0123"}};
    for (const auto &[rooms, queues, types] : changes) {
        remote.serves_waiting_rooms = rooms;
        remote.serves_waiting_queues = queues;
        PG_ACR_Rem_Opening(1);
        EXPECT_EQ(open_types(), types);
    }
}

TEST_F(openings, a_group_follows_its_agents_and_its_rooms_those_with_skills) {
    connect_every_type(0);
    group().auto_closed = true;
    employ(1, 0);
    ACD_Auto_Opening_Pg(1, 0);
    EXPECT_EQ(open_types(), "0123");
    EXPECT_EQ(types_of(messages()), "1 14 16 ");
    EXPECT_EQ(events(), "1003:4266(0,0) 1003:4266(1,0) ");

    // The group is open already, so this agent can add just the rooms, through PG_ACR_Opening.
    typ_spe_ag &skilled = employ(2, 0, {7});
    ACD_Auto_Opening_Pg(2, 0);
    EXPECT_EQ(open_types(), "012345");
    skilled.skills.head()->activation = 0;
    ACD_Skill_Auto_Closing_Pg(2, 0, false);
    EXPECT_EQ(open_types(), "0123");
    skilled.skills.head()->activation = 1;
    ACD_Auto_Opening_Pg(2, 0);
    ACD_Auto_Closing_Pg(2, 0);
    EXPECT_EQ(open_types(), "0123");

    // Leaves agent 1 as the last one, so that his going closes the group.
    skilled.station_state = agent_withdrawn;
    add_call(100, rg_waiting_queue);
    events();
    agent_data(1).calling_state = calling_unavailable;
    ACD_Auto_Closing_Pg(1, 0);  // he did not keep it open
    EXPECT_FALSE(group().auto_closed);
    agent_data(1).calling_state = calling_free;
    ACD_Auto_Closing_Pg(1, 0);
    EXPECT_TRUE(group().auto_closed);
    EXPECT_EQ(open_types(), "");
    EXPECT_TRUE(events().starts_with("12:67(0,0) 1000:4261(-1,0) 1003:4266(1,0) 1005:4266(1,0) "));
    ACD_Auto_Closing_Pg(1, 0);
    EXPECT_EQ(events(), "");
}

TEST_F(openings, a_waiting_room_waits_for_the_list_server) {
    add_pg(1, pg_voice_servers);
    connect_every_type(1);
    const typ_rg &room = resource_group(rg_waiting_room);
    const auto serve = [](bool in_service) {
        ACD_IsALBInService = in_service;
        ACD_Open_Or_Close_WR_By_ALB();
    };
    serve(false);
    PG_Opening(1);
    // Type 4 is missing although its direction is open, as the server is out of service.
    // PG_Opening has to leave alb_wait set, or serve(true) would pass over the room.
    EXPECT_EQ(open_types(), "01235");
    messages();
    serve(true);
    EXPECT_EQ(open_types(), "012345");
    EXPECT_EQ(elements_at(messages().at(0), 4), "7304:0 ");
    serve(false);
    EXPECT_TRUE(room.sec_closed && room.alb_wait);
    Sec_Rule_Rocking();
    EXPECT_EQ(open_types(), "01235");

    // Without an open direction it no longer does.
    PG_Closing(1, closed_automatically);
    // Opens a closed room that has alb_wait, so PG_Closing must have cleared the mark along with
    // the last open direction.
    serve(true);
    EXPECT_EQ(open_types(), "");
}

TEST_F(openings, a_remote_group_behind_route_selection_opens_on_the_main_cpu) {
    plan(909, tsl_route, 9, 1);
    typ_pg &remote = add_pg(1, pg_remote);
    remote.auto_closed = true;
    remote.remote_anchor.emplace(1).Insert(new_box<RemBox>(4));
    // Begins with 909, planned above as a route with the value 9, one of the four that
    // ACD_IsAnARSPfx accepts.
    REM_Bitmap[4].number = number(90912);
    EXPECT_FALSE(ACD_CtrlARSPfxPresence(1));
    role_cpu = role_main;
    EXPECT_FALSE(ACD_CtrlARSPfxPresence(0));
    EXPECT_TRUE(ACD_CtrlARSPfxPresence(1));
    EXPECT_FALSE(remote.auto_closed);
    REM_Bitmap[4].number = number(7400);
    EXPECT_FALSE(ACD_CtrlARSPfxPresence(1));
}

TEST_F(openings, a_deleted_skill_leaves_the_waiting_calls) {
    ptCallProfBoxFreeList = newtel<box_pool<CallProfileBox>>();
    ptCallProfBoxFreeList->grow(4);
    add_rg(4, rg_waiting_room);
    add_rg(5, rg_virtual_room);
    DynamicCallProfileBox &real = add_call(100, 4).profiles[2], &remote = add_virtual_call(3, 5).profiles[0];
    // Skills are stored shifted by one bit: 14 and 16 become the keys 7 and 8. Different profiles
    // are filled, since the search must go through those of a call.
    const typ_skillcall skills_7_and_8{2, {7 << 1, 8 << 1}};
    real = skills_7_and_8;
    remote = skills_7_and_8;
    ACD_Delete_Skill_Trunk_ACR(7);
    EXPECT_EQ(real.head()->key, 8);
    EXPECT_EQ(remote.head()->key, 8);
    // Two profiles of two skills took the four boxes; one from each has come back.
    EXPECT_EQ(ptCallProfBoxFreeList->count(), 2);
}

}  // namespace
