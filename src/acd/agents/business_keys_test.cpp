/*
 * Checks how the keys of agents decide whether distributed calls reach them, and which sets are
 * told when a key or a group changes. The fixture programs keys straight into the station data,
 * and tests then alter key states or records and compare answers, printed traces or the list of
 * events. In these tests station n sits on equipment 10 + n, so an event that starts with 13 went
 * to station 3. Reading the events also empties the list, so each comparison covers what was sent
 * since the one before.
 */
#include "acd/agents/business_keys.h"
#include "base/byte.h"

#include "acd/agents/agent_keys.h"
#include "acd/agents/line_numbers.h"
#include "acd/test_call_centre.h"
#include "support/printed.h"
#include "terminals/service_state.h"
#include "terminals/stations/sub_devices.h"

namespace {

class keys_of_agents : public with_call_centre {
  protected:
    // Clears the call number, so a key starts without a call. The record is returned by reference
    // for tests that set more fields or watch it later.
    static typ_keyinfo &program(int station, int key, int function, int group = 0) {
        ralpost &keys = *data_of(station).pt_rall;
        keys.typtou[key] = function_key;
        keys.infotou[key].genrtou = byte(function);
        keys.infotou[key].grp = byte(group);
        keys.infotou[key].inf_num = -1;
        return keys.infotou[key];
    }
    // Agent 1 gets the business keys 2 and 4 and the ACD line 3.
    static typ_spe_ag &employ_with_lines() {
        // Without this flag the set is not regarded as one with several lines, whatever keys are
        // programmed.
        data_of(1).postmultil = true;
        for (const int key : {2, 3, 4}) program(1, key, multi_line_key).second_line = key == 3;
        // The states of the 28 keys must exist before any test sets one.
        ACD_Alloc_MultiKeys(&agent_data(1), 28);
        return employ(1, 0);
    }
    static void set_state(int key, int state) {
        ACD_SetCallingState(1, static_cast<typ_AgCallingState>(state), key);
    }
};

TEST_F(keys_of_agents, the_lines_of_an_agent_are_told_apart) {
    employ_with_lines();
    int key;
    EXPECT_TRUE(ACD_IsAgMulti_Libre(1, &key));
    EXPECT_EQ(key, 3);
    EXPECT_EQ(printed_by([] { EXPECT_FALSE(ACD_IsAgMulti(2) || ACD_IsAgMulti(-1)); }), "");
    EXPECT_TRUE(printed_by([] {
                    EXPECT_FALSE(ACD_IsAgMulti(tagged_trunk(1)));
                }).starts_with("ACD_IsAgMulti TYPE KO"));
    // Still marked as second line but with another function, so the mark alone must not make key
    // 28 an ACD line.
    program(1, 28, headset_key).second_line = true;  // no line any more
    for (const int number : {0, 2, 3, 28, 29}) EXPECT_EQ(ACD_IsMultiAgAcdLine(11, number), number == 3);

    // The search meets key 2 first but passes it: this state rings on an ACD line only. State 9 on
    // key 4 is the first match.
    set_state(2, calling_ringing);  // as only the ACD line rings
    set_state(4, 9);
    EXPECT_TRUE(AcdOrPrivRingOnBusinessKey(1, &key));
    EXPECT_EQ(key, 4);
    // State 12 is a conversation, but on the ACD line, which a search of business keys leaves out.
    set_state(3, 12);
    EXPECT_FALSE(ACD_CCDCallConvOnBusinessKey(1));
    // Key 4 has state 9 but no call number yet, so it carries no call of the agent's own.
    EXPECT_FALSE(ACD_IsMmcduBusyOnLineNoACD(1));
    data_of(1).pt_rall->infotou[4].inf_num = 5;
    EXPECT_TRUE(ACD_IsMmcduBusyOnLineNoACD(1));
    // The call number 5 stays on the key; the free state alone turns the answer.
    ACD_InitCallingState(1, 4);
    EXPECT_FALSE(ACD_IsMmcduBusyOnLineNoACD(1));

    const std::string printed = printed_by([] { printed_by([] { set_state(29, 9); }, stderr); });
    EXPECT_TRUE(printed.starts_with("ACD_SetCallingState (AgLogNum 1,  Key 29) : ERROR")) << printed;
}

TEST_F(keys_of_agents, a_group_may_ring_an_agent_who_is_on_a_business_key) {
    typ_spe_ag &agent = employ_with_lines();
    const struct {
        int own_state, on_line, on_business_key, last_key;
        agent_fitness plain, rung_when_busy;
    } cases[] = {{3, 3, 3, no_line_key, agent_can_take, agent_can_take},
                 {3, 28, 3, 3, agent_can_take, agent_can_take},
                 {3, 12, 3, 3, agent_busy, agent_busy},
                 {43, 3, 3, 3, agent_busy, agent_busy},
                 {3, 3, 3, 2, agent_busy, agent_can_take},
                 {3, 3, 26, 3, agent_busy, agent_can_take},
                 {21, 3, 3, 2, agent_busy, agent_can_take},
                 {21, 3, 3, 3, agent_busy, agent_busy},
                 {32, 3, 3, 3, agent_busy, agent_busy}};
    for (const auto &row : cases) {
        agent.calling_state = static_cast<typ_AgCallingState>(row.own_state);
        set_state(3, row.on_line);
        set_state(2, row.on_business_key);
        agent.previous_key = byte(row.last_key);
        for (const bool rung : {false, true}) {
            group().agents.AcdCallOnBusyAg = rung;
            // A failure prints the index of the row and the option, as the loop would not show
            // them otherwise.
            EXPECT_EQ(ACD_IsAgentOK(1), rung ? row.rung_when_busy : row.plain) << &row - cases << rung;
        }
    }
}

TEST_F(keys_of_agents, keys_beyond_those_of_the_set_at_which_an_agent_sits_do_not_count) {
    employ_with_lines();
    for (const int key : {1, 9}) program(1, key, group_withdrawal_key);
    // Keys 1 and 9 have the same function and the higher one is found, until the set shrinks to
    // two keys and leaves key 1.
    EXPECT_EQ(rectouc_jq_v2(1, false, group_withdrawal_key, 0), 9);
    data_of(1).pt_rall->keys_in_use = 2;
    ACD_Resize_Multikeys(&data_of(1), 2);
    EXPECT_EQ(rectouc_jq_v2(1, false, group_withdrawal_key, 0), 1);
    EXPECT_FALSE(ACD_IsAgMulti(1));
    EXPECT_EQ(printed_by([] { EXPECT_EQ(ACD_IsAgentOK(1), agent_can_take); }), "");
}

TEST_F(keys_of_agents, only_groups_with_calls_are_blocked_and_only_the_main_cpu_wakes_an_agent) {
    for (const typ_RgTyp type : {rg_waiting_queue, rg_virtual_queue, rg_waiting_room, rg_virtual_room})
        add_rg(type, type);
    add_call(100, rg_waiting_room);
    add_virtual_call(1, rg_virtual_queue);
    add_virtual_call(2, rg_virtual_room);
    // The waiting queue was given no call and must send nothing. The loop also takes in rg_none,
    // for which no group was added.
    for (int rg = 0; rg <= rg_none; ++rg) ACD_RGBlock(rg);
    EXPECT_EQ(events(), "1004:4261(-1,0) 1005:4261(-1,0) ");

    employ(2, 0);
    // The group starts at agent 2, so the event expected at the end goes to equipment 12 and not
    // to agent 1.
    anchor().current = 2;
    ACD_WakeUpAgOnPgOpen(0);
    EXPECT_EQ(events(), "");
    role_cpu = role_main;
    ACD_WakeUpAgOnPgOpen(0);
    EXPECT_EQ(events(), "12:4261(0,0) ");
}

TEST_F(keys_of_agents, a_module_counts_when_the_set_has_the_same_and_it_has_answered) {
    varcpl_rout.allocate(0, 0);
    varcpl_rout[0][0].type_cpl = CPL_JQ;
    tabeqt.allocate(0, 0);
    tab_jq.allocate(0, 0);
    tab_jq_typ.allocate(0, devices_per_link - 1);
    ralpost &set = *data_of(1).pt_rall;
    set.pt_subdev = newtel<bounded_array<jq_device, 1, 10>>();
    for (const typ_device place : {device_aom_1, device_aom_2, device_aom_3}) {
        // Set and link agree on all three modules at first. Then the second loses its address and
        // the third gets another type on the link, which leaves the first.
        tab_jq_typ[place] = (*set.pt_subdev)[place] = {0, 2, 29};
        set.device_address[place] = place == device_aom_2 ? not_configured : 1;
    }
    tab_jq_typ[device_aom_3].type = 1;
    // 28 keys of the set and 40 of the first module.
    EXPECT_EQ(ACD_Nb_Max_Tou_Dispo(1, 11), 28 + 40);
    data_of(1).typterm_mao = ip_qev_color_set;
    EXPECT_EQ(ACD_Nb_Max_Tou_Dispo(1, 11), 24 + 40);
    tab_jq_typ[device_aom_1].type = (*set.pt_subdev)[device_aom_1].type = aom_16_keys;
    EXPECT_EQ(ACD_Nb_Max_Tou_Dispo(1, 11), 24);  // an operator has no use of that module
    data_of(1).typterm = jq_qev_c_set;
    // `typterm_mao` still names the colour set, but no longer counts once the type is not xj2_set.
    EXPECT_EQ(ACD_Nb_Max_Tou_Dispo(1, -1), 74);
}

TEST_F(keys_of_agents, the_keys_of_a_group_and_of_a_pilot_are_refreshed) {
    for (const int agent : {1, 2, 3, 4}) employ(agent, 0);
    anchor().current = 3;
    // Group 9 is not the group of this agent, yet his key is refreshed below: for an agent the
    // group on the key does not matter.
    program(3, 5, group_withdrawal_key, 9);
    const typ_keyinfo &last = program(3, 6, group_withdrawal_key, 9);
    const typ_keyinfo &out_of_service = program(4, 5, group_withdrawal_key);
    ptdopost[4]->etat = horserv;
    // Supervisors have a key for each group.
    group().agents.supervisors[0].station = 5;
    group().agents.supervisors[1].station = 6;
    program(5, 7, group_withdrawal_key, 0);
    program(5, 8, group_withdrawal_key, 9);

    ACD_icone_gt_close(1, 0, key_active);
    // Of the two keys of agent 3 the higher is told. Supervisor 5 has key 7 for group 0 refreshed
    // and key 8 for group 9 left alone; supervisor 6 has no such key.
    EXPECT_EQ(events(), "13:63(6,0) 12:67(0,0) 15:63(7,0) ");
    // A set out of service is sent no event, but its key record is still brought up to date.
    EXPECT_EQ(out_of_service.etat_tou, key_active);
    ACD_IconGTClose(3, 0, icon_as_it_is, false);
    EXPECT_EQ(events(), "13:63(6,0) ");
    // Refreshing with icon_as_it_is sends the event again without changing the state of the key.
    EXPECT_EQ(last.etat_tou, key_active);

    for (const int station : {1, 2, 6}) program(station, 9, group_entry_key, 150);
    data_of(2).typterm = kkwe_set;
    ACD_icone_rvg_pilote(150);
    ACD_icone_rvg_pilote(151);
    // Station 2 has the key too but is left out because of its type, and pilot 151 is on no key.
    EXPECT_EQ(events(), "11:63(9,0) 16:63(9,0) ");
}

}  // namespace
