/*
 * Builds a small call centre from database rows, closes and opens its parts, and compares pilot
 * states and the bytes sent to the statistics with fixed values. The fixture loads the tables anew
 * for each test and drops the requests that loading caused. Its helpers first set a flag, then
 * call the function that carries the change on to groups and pilots. Reading messages() also takes
 * them away, so some tests call it just to discard earlier traffic. The last tests edit saved
 * rules and add or remove primary directions.
 */
#include "acd/rules/rule_engine.h"

#include "acd/distribution/openings.h"
#include "acd/loaders/pilot_lists.h"
#include "acd/loaders/pilot_loader.h"
#include "acd/loaders/primary_rules.h"
#include "acd/loaders/processing_group_loader.h"
#include "acd/loaders/resource_group_loader.h"
#include "acd/loaders/secondary_rules.h"
#include "acd/rules/saved_rules.h"
#include "acd/test_call_centre.h"
#include "support/printed.h"
#include "support/test_database.h"

namespace {

// What the loaders build: the resource groups 0 and 1, each served by the forwarding group of its number
// under secondary rule 0; under rule 1 only group 1 is. Every pilot has a main direction to group 0 and
// another to 1.
class rule_engine : public with_call_centre {
  protected:
    // The values are pilot numbers, and states() walks the first four in this order. Pilot 150,
    // with the number 7550, lies beyond the first hundred, so that messages split by hundreds can
    // be told from those that are not.
    enum pilot { plain, with_closing_rule, forwarded, with_forwarding_rule, of_second_hundred = 150 };

    void SetUp() override {
        with_call_centre::SetUp();
        for (const int n : {0, 1}) {
            plan(7300 + n, tsl_local, local_resource_group, n);
            plan(7600 + n, tsl_local, local_processing_group, n);
            database.insert("TAB_RG", "log_num, numan, type, pg0",
                            {formatted("%d, '730%d', 1, '760%d'", n, n, n)});
            database.insert("TAB_PG", "pg_id, numan, type", {formatted("%d, '760%d', 2", n, n)});
            database.insert("TAB_PGFO", "pgfo_id, mcdu_for", {formatted("%d, '2001'", n)});
        }
        database.insert("TAB_SR_ST", "ru_id, state", {"0, 1", "1, 0", "2, 0"});
        database.insert("TAB_SR_DI", "ru_id, rg_id, pg_id, state",
                        {"0, 0, 0, 1", "0, 1, 1, 1", "1, 1, 1, 1"});
        database.insert("TAB_WTD", "wtd_id", {"0"});
        // Pilot 1 becomes 1, '7401', 3, 1, 0, 0: a closing rule and no forwarding. Pilot 2 is
        // forwarded without a rule for it, pilot 3 with one.
        for (const int pilot :
             {plain, with_closing_rule, forwarded, with_forwarding_rule, of_second_hundred}) {
            database.insert(
                "TAB_PIL", "pi_id, numan, rule_number, closer_rule, forward, forward_rule, rg0, rg1",
                {formatted("%d, '%d', 3, %d, %d, %d, '7300', '7301'", pilot, 7400 + pilot,
                           pilot == with_closing_rule, pilot == forwarded || pilot == with_forwarding_rule,
                           pilot == with_forwarding_rule)});
            database.insert("TAB_PR_GU", "pi_id, ru_id, ru_name", {formatted("%d, 3, 'day'", pilot)});
            // The last two columns make group 0 the main direction and leave group 1 as the other.
            // Closing group 0 is therefore enough to close a pilot, while group 1 can still serve
            // one that has a closing rule.
            database.insert(
                "TAB_PR_DI",
                "pi_id, ru_id, rg_id, state_open, state_gfor, state_blo, used_blo_nor, used_blo_gfo",
                {formatted("%d, 3, 0, 1, 1, 1, 1, 1", pilot), formatted("%d, 3, 1, 1, 1, 1, 0, 0", pilot)});
        }
        for (const auto step : {initRgGroup, initPilot, initWtd, initPrimRules, initProceGroup, initSecRules})
            ASSERT_EQ(printed_by(step), "");
        exchange.requests.clear();
    }

    // Of the first four pilots.
    static std::string states() {
        // One digit per pilot: "1246" is plain 1, with_closing_rule 2, forwarded 4,
        // with_forwarding_rule 6. On the way rule_closing is checked against the state, except for
        // a pilot that is PI_FORWARDED.
        std::string text;
        for (int pilot = plain; pilot <= with_forwarding_rule; ++pilot) {
            const typ_pil &record = pilot_record(pilot);
            text += std::to_string(record.dyn_state);
            if (record.dyn_state != PI_FORWARDED) {
                EXPECT_EQ(record.rule_closing,
                          record.dyn_state != PI_OPEN && record.dyn_state != PI_FORWARD_OPEN);
            }
        }
        return text;
    }
    static PiRuleBox &rule_of(int pilot) { return *primary_rule(pilot, 3); }

    // Three ways in which resource group n comes to be closed or open.
    static void by_hand(int n, bool closed) {
        // The flag has to be set first: RG_Opening gets nothing but the number, so the new state
        // must already be in the record.
        RG_Updating(pt_tab_rg[n], closed_by_management, closed);
        closed ? RG_Closing(n, closed_by_management) : RG_Opening(n);
    }
    static void by_its_processing_group(int n, bool closed) {
        processing_group(n).man_closed = closed;
        closed ? PG_Closing(n, closed_by_management) : PG_Opening(n);
    }
    template <void (*follow)(int)>
    static void by_its_direction(int n, bool closed) {
        // Under rule 0 group n is served by processing group n, so one number names both ends of
        // the direction. The same follow function serves closing and opening, and learns which it
        // is from the flag alone.
        RG_PG_Updating(n, n, closed_by_management, closed);
        follow(n);
    }

    test_database database{"TAB_RG",   "TAB_PIL",   "TAB_PR_GU", "TAB_PR_DI", "TAB_WTD",
                           "TAB_PG",   "TAB_PGAG",  "TAB_PGRE",  "TAB_PGRT",  "TAB_PGFO",
                           "TAB_PGVG", "TAB_SR_ST", "TAB_SR_DI"};
};

// The four ways share one fixture, so each has to bring the pilots back to "0045" before the next
// begins.
TEST_F(rule_engine, pilots_follow_their_groups_however_these_close) {
    for (const auto set_closed : {by_hand, by_its_processing_group, by_its_direction<RG_SecDir_MAO>,
                                  by_its_direction<PG_SecDir_MAO>}) {
        EXPECT_EQ(states(), "0045");
        set_closed(0, true);
        // Without group 0 no main direction is open: plain goes from 0 to 1, with_closing_rule
        // from 0 to 2 as group 1 still serves it, with_forwarding_rule from 5 to 6. The forwarded
        // pilot without a rule stays at 4.
        EXPECT_EQ(states(), "1246");
        EXPECT_EQ(pilot_record(plain).cur_dir, &rule_of(plain).bloc_dir);
        set_closed(1, true);
        // Group 1 matters just to with_closing_rule, which loses its last open direction and goes
        // from 2 to 3.
        EXPECT_EQ(states(), "1346");
        set_closed(1, false);
        EXPECT_EQ(states(), "1246");
        set_closed(0, false);
        EXPECT_EQ(pilot_record(with_closing_rule).cur_dir, &rule_of(with_closing_rule).norm_dir);
    }
    EXPECT_EQ(states(), "0045");
}

// Pilot entries of message 21 are 214 bytes long and start at 4. Pilot 7402 does not change and
// gets no entry, so the fourth, at 4 + 3 * 214, is already 7550, and the fifth is marked unused by
// rule -1. A closed pilot without closing rule lists no directions.
TEST_F(rule_engine, a_group_closed_by_hand_tells_its_pilots_then_their_states) {
    for (const int closed : {1, 0}) {
        by_hand(0, closed);
        const auto sent = messages();
        ASSERT_EQ(types_of(sent), "13 21 ");
        EXPECT_EQ(number_at(sent[0], 4), "7300");
        EXPECT_EQ(number_at(sent[0], 13), "7400");
        EXPECT_EQ(sent[0].get<char>(22), closed);

        EXPECT_EQ(number_at(sent[1], 4), "7400");
        EXPECT_EQ(sent[1].get<std::int16_t>(14), 3);
        EXPECT_EQ(sent[1].get<char>(16), closed);
        EXPECT_EQ(elements_at(sent[1], 18), closed ? "" : "7300:0 7301:0 ");
        EXPECT_EQ(elements_at(sent[1], 18 + 214), closed ? "7300:1 7301:0 " : "7300:0 7301:0 ");
        EXPECT_EQ(number_at(sent[1], 4 + 3 * 214), "7550");
        EXPECT_EQ(sent[1].get<std::int16_t>(14 + 4 * 214), -1);
    }
}

// The change goes down level by level: processing group, resource groups, directions of pilots,
// pilot states. Here 7550 starts a second message 21, whereas closing the group by hand puts it
// into the same one as 7400.
TEST_F(rule_engine, a_processing_group_tells_of_each_level_and_of_each_hundred_pilots) {
    by_its_processing_group(0, true);
    const auto sent = messages();
    ASSERT_EQ(types_of(sent), "14 16 20 21 21 ");
    EXPECT_EQ(number_at(sent[0], 4) + " " + elements_at(sent[0], 13), "7600 7300:1 ");
    EXPECT_EQ(elements_at(sent[1], 4), "7300:1 ");
    EXPECT_EQ(number_at(sent[2], 4) + " " + elements_at(sent[2], 13), "7300 7400:1 7401:1 7403:1 7550:1 ");
    EXPECT_EQ(number_at(sent[4], 4), "7550");
}

// The second closing still reports the processing group and the resource group, but no pilot,
// since their directions were closed already. Lifting the manual flag then changes nothing,
// because the group still has no open secondary direction.
TEST_F(rule_engine, what_is_closed_for_the_other_reason_does_not_close_or_open_again) {
    by_hand(0, true);
    messages();
    by_its_processing_group(0, true);
    EXPECT_EQ(types_of(messages()), "14 16 ");
    PG_Closing(0, closed_automatically);
    by_hand(0, false);
    EXPECT_EQ(types_of(messages()), "");
    EXPECT_EQ(states(), "1246");
}

// With group 0 closed, the normal table demands closing while the blocking one, with group 1 open,
// asks for opening. The pilot must not swing between them for ever; it rests at 3. The third entry
// being 7403 shows that 7401 took up just one.
TEST_F(rule_engine, a_pilot_whose_tables_disagree_comes_to_rest) {
    // The blocking table takes for a main direction what the normal one does not.
    rule_of(with_closing_rule).bloc_dir.rg_list.Get(1)->main_dir = true;
    by_hand(0, true);
    EXPECT_EQ(states(), "1346");
    EXPECT_EQ(number_at(messages().back(), 4 + 2 * 214), "7403");
}

// Rocking to the normal rule does not lift a forwarding: that pilot still reports PI_FORWARDED.
TEST_F(rule_engine, without_a_message_a_pilot_sends_its_own) {
    PI_Auto_Closing(plain);
    Prim_Rule_Rocking(forwarded, RULE_NORMAL);
    Prim_Rule_Rocking(with_closing_rule, RULE_NORMAL);
    const auto sent = messages();
    ASSERT_EQ(types_of(sent), "15 15 15 ");
    EXPECT_EQ(sent[0].get<char>(16), PI_CLOSED);
    EXPECT_EQ(sent[1].get<char>(16), PI_FORWARDED);
    EXPECT_EQ(elements_at(sent[2], 18), "7300:0 7301:0 ");
}

// Rule 1 serves group 1 alone, so group 0 loses its direction and the pilots move as if it had
// been closed. The number is assigned before the call, as Sec_Rule_Rocking takes no argument.
TEST_F(rule_engine, another_secondary_rule_rocks_groups_and_pilots) {
    SecondaryRuleNumber = 1;
    Sec_Rule_Rocking();
    EXPECT_EQ(states(), "1246");
    const auto sent = messages();
    ASSERT_EQ(types_of(sent), "19 16 21 21 ");
    EXPECT_EQ(number_at(sent[0], 4) + " " + elements_at(sent[0], 2804), "7301 7601:0 ");
    EXPECT_EQ(elements_at(sent[1], 4), "7300:1 7301:0 ");

    SecondaryRuleNumber = 2;  // has no direction
    Sec_Rule_Rocking();
    EXPECT_EQ(states(), "1346");
    SecondaryRuleNumber = 0;
    Sec_Rule_Rocking();
    EXPECT_EQ(states(), "0045");

    exchange.requests.clear();
    SecondaryRuleNumber = -1;
    Sec_Rule_Removal();
    EXPECT_EQ(states(), "1346");
    EXPECT_EQ(types_of(messages()), "16 21 21 ");
    EXPECT_EQ(events(), "1704:4278(150,0) ");
    // With no secondary rule in force, an opening processing group has no direction through which
    // it could open its resource group.
    PG_Opening(0);
    EXPECT_TRUE(resource_group(0).sec_closed);
}

TEST_F(rule_engine, the_statistics_get_everything_at_their_start) {
    by_hand(0, true);
    // The first two bytes of a message hold this counter. From 0xFFFE the first two messages take
    // 0xFFFE and 0xFFFF, and the third has wrapped to 0.
    afe_invoke_id = 0xFFFE;
    messages();
    SendAFE_ACDV2();
    const auto sent = messages();
    ASSERT_EQ(types_of(sent), "5 18 19 16 21 21 ");
    for (const fixed_record &message : sent) EXPECT_EQ(message.size(), 22804U);
    EXPECT_EQ(sent[2].get<std::uint16_t>(0), 0);
    EXPECT_EQ(elements_at(sent[1], 4), "7600:0 7601:0 ");
    // The second resource group has the second element; the third entry is empty.
    EXPECT_EQ(number_at(sent[2], 18), "7301");
    EXPECT_EQ(sent[2].bytes().substr(28, 4), std::string_view("\1\0\1\0", 4));
    // Entries are 14 bytes long: the third starts at 4 + 2 * 14 = 32 and has its two 16-bit fields
    // at 42, here -1 and 0 for an unused entry.
    EXPECT_EQ(sent[2].bytes().substr(42, 4), std::string_view("\xFF\xFF\0\0", 4));
    EXPECT_EQ(elements_at(sent[4], 18), "");
    EXPECT_EQ(elements_at(sent[4], 18 + 214), "7300:1 7301:0 ");
}

TEST_F(rule_engine, the_statistics_get_the_directions_of_a_new_rule) {
    PiRuleBox &rule = rule_of(with_closing_rule);
    rule.gfor_dir.rg_list.head()->dir_closed = rule.bloc_dir.rg_list.tail()->dir_closed = true;
    rule.gfor_dir.rg_list.head()->main_dir = rule.bloc_dir.rg_list.head()->main_dir = false;
    RG_PG_Updating(1, 1, closed_by_management, true);
    SendAFE_PrimRuleRock(with_closing_rule);
    SendAFE_SecRuleRock();
    SendAFE_RgSecDir_MAO(1, true);
    SendAFE_PgSecDir_MAO(1, false);
    pilot_record(plain).rule_number = no_primary_rule;
    SendAFE_PrimRuleRock(plain);
    const auto sent = messages();
    ASSERT_EQ(types_of(sent), "4 10 3 12 9 6 4 ");
    EXPECT_EQ(sent[0].bytes().substr(14, 5), std::string_view("\3\0\0\0\1", 5));
    EXPECT_EQ(number_at(sent[1], 16) + number_at(sent[1], 29), "73007301");
    // The second and third bytes tell whether the direction is closed in the forwarding and in the
    // blocking table. The fourth is main_dir of the normal table: it stays 1 for 7300 although the
    // other two tables were set to false.
    EXPECT_EQ(sent[1].bytes().substr(25, 4), std::string_view("\0\1\0\1", 4));
    EXPECT_EQ(sent[1].bytes().substr(38, 4), std::string_view("\0\0\1\0", 4));
    EXPECT_EQ(elements_at(sent[3], 2804), "7600:0 7601:1 ");
    EXPECT_EQ(elements_at(sent[4], 13) + elements_at(sent[5], 13), "7601:1 7301:1 ");
}

// Deleting group 0 empties the first saved place. Restoring must go on past that gap to group 1,
// and leave the live direction to group 0 as it is, closed.
TEST_F(rule_engine, a_primary_rule_is_restored_behind_a_deleted_direction) {
    PiRuleBox &rule = rule_of(plain);
    rule.gfor_dir.steps[6].wtd = 17;
    ACD_Save_Prim_Rule(plain, 3);
    ACD_Modi_Prim_Rule(DIR_DELETE, plain, 3, 0, -1);
    rule.name = "night";
    rule.gfor_dir.steps[6].wtd = -1;
    for (PiRgBox &direction : rule.norm_dir.rg_list) direction.dir_closed = true;
    ACD_Restore_Prim_Rule(plain, 3);
    EXPECT_STREQ(rule.name.c_str(), "day");
    EXPECT_EQ(rule.gfor_dir.steps[6].wtd, 17);
    EXPECT_TRUE(rule.norm_dir.rg_list.Get(0)->dir_closed);
    EXPECT_FALSE(rule.norm_dir.rg_list.Get(1)->dir_closed);
    EXPECT_TRUE(rule.norm_dir.rg_list.Get(1)->rg_closed);

    // A new direction takes the free place in all three tables.
    ACD_Modi_Prim_Rule(DIR_ADD, plain, 3, -1, 9);
    ACD_Modi_Prim_Rule(DIR_MODIFY, plain, 3, 9, 0);
    ACD_Restore_Prim_Rule(plain, 3);
    EXPECT_EQ(TabSvPrimDir[plain]->tables[2].directions[0]->rg, 0);
    // This 9 is the lowest priority, which an edited direction receives, and not the group number
    // 9 used above.
    EXPECT_EQ(rule.bloc_dir.rg_list.Get(0)->priority, 9);
    EXPECT_TRUE(rule.bloc_dir.rg_list.Get(0)->dir_closed);
}

// No save is called for rule 0 here, so what comes back is the copy made on loading. The refused
// save of rule 7 must leave that copy untouched.
TEST_F(rule_engine, the_secondary_rule_is_restored_as_it_was_loaded_and_edited) {
    const sec_rule_entry loaded = *current_sec_entry(0);
    current_sec_entry(0)->prio_up = 1;
    ACD_Save_Sec_Rule(7);  // does not exist
    ACD_Modi_Sec_Rule(DIR_MODIFY, 0, 1);
    ACD_Restore_Sec_Rule(0);
    EXPECT_EQ(*current_sec_entry(0), loaded);
    EXPECT_EQ(*current_sec_entry(1), sec_rule_entry{.in_rule = true});
    ACD_Modi_Sec_Rule(DIR_DELETE, 0, 0);
    ACD_Restore_Sec_Rule(0);
    EXPECT_FALSE(current_sec_entry(0)->in_rule);
}

TEST_F(rule_engine, a_direction_is_added_to_every_table_until_one_refuses) {
    add_rg(5, rg_waiting_queue);
    EXPECT_TRUE(ACD_AddPrimDir(plain, 5));
    const PiRgBox *added = rule_of(plain).bloc_dir.rg_list.Get(5);
    ASSERT_NE(added, nullptr);
    EXPECT_TRUE(added->dir_closed && added->main_dir && !added->rg_closed);
    // Taking the direction out of the forwarding table makes the removal stop there: the normal
    // table has lost it by then, the blocking one is not reached.
    ACD_SuppPrimDirState(5, &rule_of(plain).gfor_dir);
    EXPECT_FALSE(ACD_SuppPrimDir(plain, 5));
    EXPECT_EQ(rule_of(plain).norm_dir.rg_list.Get(5), nullptr);
    EXPECT_EQ(rule_of(plain).bloc_dir.rg_list.Get(5), added);
    EXPECT_TRUE(ACD_AddPrimDir(99, 5));  // has no rule
    EXPECT_FALSE(ACD_AddPrimDir(-1, 5));
}

}  // namespace
