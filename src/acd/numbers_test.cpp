/*
 * Checks the number functions, and some questions about agents, guides and groups that build on
 * them, against a small call centre that the fixture with_call_centre sets up. A test first enters
 * numbers in the plan or puts records straight into the global tables, then compares answers,
 * often from a list of cases that ends with values just outside the allowed ones. Since tables and
 * limits are global, tests that change currMaxCledFilt or check_nulog put them back before they
 * end, and others clear a table before they count in it.
 */
#include "acd/numbers.h"

#include <set>
#include <utility>

#include "acd/agent_data.h"
#include "acd/distribution/checks.h"
#include "acd/distribution/group_options.h"
#include "acd/events.h"
#include "acd/operator_kinds.h"
#include "acd/test_call_centre.h"
#include "check/guide_table.h"

namespace {

using acd_numbers = with_call_centre;

TEST_F(acd_numbers, a_directory_number_leads_to_its_object) {
    plan(7300, tsl_local, local_resource_group, 8);
    plan(7400, tsl_local, local_pilot, 9);
    // Three numbers but different groups behind them: 0 is one of agents, 1 becomes a forwarding
    // group below, and 2 is only in the plan. Hence Pg_Number finds 7602 while ACD_PgAg refuses
    // both 7601 and 7602.
    for (const int pg : {0, 1, 2}) plan(7600 + pg, tsl_local, local_processing_group, pg);
    add_pg(1, pg_forwarding);
    // Number 2050 translates to 50, where no station exists, so it must fail as a supervisor's and
    // as a private one.
    for (const int nulog : {1, 2, 3, 4, 50}) plan(2000 + nulog, tsl_local, local_station, nulog);
    data_of(2).typ_acd = acd_supervisor;
    data_of(3).typ_acd = acd_professional;
    data_of(4).typ_acd = acd_voice_server;
    // Fixes the asking station as 1. It captures nothing, so it converts to the plain function
    // pointer that the table of cases wants.
    const auto private_of_1 = [](const char *text) { return Private_Number(text, 1); };
    const std::tuple<int (*)(const char *), const char *, int> cases[] = {
        {Rg_Number, "7300    ", 8}, {Rg_Number, "73001", -1},    {Rg_Number, "7400", -1},
        {Rg_Number, "", -1},        {Pi_Number, "7400 ", 9},     {Pg_Number, "7602", 2},
        {ACD_PgAg, "7600", 0},      {ACD_PgAg, "7601", -1},      {ACD_PgAg, "7602", -1},
        {Superv_Number, "2002", 2}, {Superv_Number, "2001", -1}, {Superv_Number, "2050", -1},
        {private_of_1, "2001", 1},  {private_of_1, "2002", -1},  {private_of_1, "2003", 3},
        {private_of_1, "2004", -1}, {private_of_1, "2050", -1}};
    for (const auto &[index_of, text, index] : cases) EXPECT_EQ(index_of(text), index) << text;
}

TEST_F(acd_numbers, end_where_their_tables_do) {
    // A limit that is a variable: the small value shows that ACD_CledFiltNum follows it and not a
    // fixed size.
    const int called_filters = std::exchange(currMaxCledFilt, 7);
    const std::pair<bool (*)(int), int> ranges[] = {
        {ACD_ProcGroupNum, 150},     {ACD_ReceGroupNum, 200}, {ACD_PiloGroupNum, 200},
        {ACD_WtdNum, 200},           {ACD_SkillNumber, 1000}, {ACD_SkillDomainNumber, 20},
        {ACD_CallProfNumber, 1000},  {ACD_PrimRuleNum, 30},   {ACD_SecRuleNum, 10},
        {ACD_SecDirNum, 2000},       {ACD_PilStatNum, 1000},  {ACD_WBListNumber, 100},
        {ACD_CallFilterNumber, 200}, {ACD_CledFiltNum, 7},    {ACD_AgenGroupNum, currMaxUser + 4999}};
    for (const auto &[contains, count] : ranges) {
        // Only the borders are tried: 0 and count - 1 are inside, -1 and count outside.
        EXPECT_TRUE(contains(0) && contains(count - 1)) << count;
        EXPECT_FALSE(contains(-1) || contains(count)) << count;
    }
    currMaxCledFilt = called_filters;
}

TEST_F(acd_numbers, resource_groups_get_200_equipment_numbers_that_no_process_has) {
    tab_rgNeqt.reset();
    // A set drops duplicates, so its size of 200 proves that no number was given twice. Taking off
    // acd_process_neqt(0) leaves the bare offsets.
    std::set<int> offsets;
    for (int rg = 0; rg < resource_groups; ++rg)
        offsets.insert(ACD_GetFirstRgNeqtFree() - acd_process_neqt(0));
    EXPECT_EQ(ACD_GetFirstRgNeqtFree(), -1);
    EXPECT_EQ(offsets.size(), 200U);
    EXPECT_EQ(*offsets.begin(), 443);
    // The first offset above 492 is 502, so 493 to 501 are left out; the next line shows the same
    // for 552 and 553.
    EXPECT_EQ(*offsets.upper_bound(492), 502);
    EXPECT_EQ(*offsets.upper_bound(551), 554);
    EXPECT_EQ(*offsets.rbegin(), 653);
}

TEST_F(acd_numbers, the_role_of_a_pilot) {
    for (const int rg : {3, 6}) add_rg(rg, rg_virtual_queue);
    add_rg(4, rg_waiting_room);
    add_rg(5, rg_virtual_room);
    const auto role = [](std::initializer_list<int> groups) {
        add_pilot(0, groups);
        return ACD_GetPilotRole(0);
    };
    EXPECT_EQ(role({}), pilot_without_group);
    EXPECT_EQ(role({-1, 5}), virtual_pilot);
    EXPECT_EQ(role({3, 5}), virtual_pilot);
    EXPECT_EQ(role({3, 4}), ordinary_pilot);
    // Two virtual queues: all groups are virtual, yet there is more than one of a kind, so the
    // pilot is ordinary.
    EXPECT_EQ(role({3, 6}), ordinary_pilot);
}

TEST_F(acd_numbers, agents_are_found_behind_an_unused_agent_number) {
    // All agent numbers but 4999 are unused, so a search that stops at the first -1 would miss the
    // agent.
    std::ranges::fill(corresp_table, -1);
    corresp_table[4999] = 2;
    typ_spe_ag &agent = employ(2, 0, {7});
    agent.mes_gpres = 30;
    agent.vgf_gpres = 31;
    EXPECT_TRUE(IsSkillUsed(7));
    EXPECT_FALSE(IsSkillUsed(8));
    std::int16_t guide;
    // Guide 30 belongs to agent 2 himself, so it is not reported when he asks; for station 1 it
    // is, together with his other guide, 31.
    EXPECT_FALSE(IsPresGuideDef(2, 30, &guide));
    EXPECT_TRUE(IsPresGuideDef(1, 30, &guide));
    EXPECT_EQ(guide, 31);
    EXPECT_EQ(SauvSkill(agent)[0].skill, 7);
    EXPECT_EQ(SauvSkill(agent)[1].skill, -1);
}

TEST_F(acd_numbers, what_is_in_use_is_found) {
    plan(7400, tsl_local, local_pilot, 9);
    pt_tab_pilStat.allocate(0, 1);
    statistics_pilot &pilot = *(pt_tab_pilStat[1] = newtel<statistics_pilot>());
    pilot.pil_ovfl = number(7400);
    pilot.call_profile = 3;
    (pt_tab_skill[5] = newtel<skill_record>())->domain = 2;
    const std::pair<bool (*)(int), int> users[] = {
        {UsedForPilotStat, 9}, {IsCallProfUsed, 3}, {IsSkillDefinedInSkillDom, 2}};
    // The neighbours on both sides must be unused, which catches an answer that is true for every
    // number.
    for (const auto &[is_used, used] : users)
        for (const int one : {used - 1, used, used + 1}) EXPECT_EQ(is_used(one), one == used) << one;

    // The question counts null places, so the table has to start empty.
    pt_tabSecRule = {};
    pt_tabSecRule[4] = newtel<string16>();
    EXPECT_TRUE(First_Secondary_Rule(4) && !First_Secondary_Rule(3));
    pt_tabSecRule[3] = newtel<string16>();
    EXPECT_FALSE(First_Secondary_Rule(4));

    for (auto &of_group : tabSecDir) std::ranges::fill(of_group, -1);
    for (const int rg : {1, 3}) tabSecDir[rg][7] = 0;
    // Group 7 is asked before its first direction, between the two and at the second; group 8 has
    // none, and 150 is the first number out of range.
    const std::tuple<int, int, int> places[] = {{7, 0, -1}, {7, 2, 0}, {7, 3, 1}, {8, 199, -1}, {150, 3, -1}};
    for (const auto &[pg, last_rg, place] : places)
        EXPECT_EQ(Look_for_rg_sec_index(pg, last_rg), place) << pg << " " << last_rg;
}

TEST_F(acd_numbers, what_names_no_station_is_no_operator) {
    EXPECT_TRUE(ACD_IsOperateur(tagged_station(1)));
    // Off only while numbers that name no station are asked about: a negative one, 0, one past the
    // limit and a trunk.
    check_nulog = false;
    for (const int nulog : {-1, 0, currMaxUser + 1, tagged_trunk(1)}) {
        EXPECT_FALSE(ACD_IsOperateur(nulog) || ACD_IsACDSet(nulog) || ACD_IsLogged(nulog) ||
                     ACD_IsHSLogged(nulog) || ACD_IsOperatorACR(nulog) || ACD_Is_Not_Only_CCDn(nulog) ||
                     ACD_IsOperatorZJQ(nulog))
            << nulog;
    }
    check_nulog = true;

    add_pg(1, pg_ccdn_agents);
    typ_spe_ag &agent = employ(1, 1);
    agent.att_pg_bitmap.set(0);
    EXPECT_TRUE(ACD_IsAgentCCDn(1));
    EXPECT_FALSE(ACD_Is_Not_Only_CCDn(1));
    // The same agent in the same group: being a supervisor as well is what makes him more than a
    // CCDn agent.
    data_of(1).typ_acd = acd_supervisor;
    EXPECT_TRUE(ACD_Is_Not_Only_CCDn(1));
}

TEST_F(acd_numbers, the_options_of_his_group_decide_on_the_direct_calls_of_an_agent) {
    const int neqt = ptdopost[1]->neqt;
    typ_spe_ag &agent = employ(1, 0);
    group().agents.acd_out_call = true;
    // The option acd_out_call alone is not enough; a pilot in dir_call_pil is needed too.
    EXPECT_FALSE(ACD_IsConvDirCall(neqt));
    group().agents.dir_call_pil = 4;
    EXPECT_TRUE(ACD_IsConvDirCall(neqt));

    EXPECT_FALSE(ACD_IsOpera_en_retrait_total(neqt));
    agent.station_state = agent_withdrawn;
    EXPECT_TRUE(ACD_IsOpera_en_retrait_total(neqt));
    // Direct calls allowed by the group end the total withdrawal, though the agent's state stays
    // agent_withdrawn.
    group().agents.with_dcall = true;
    EXPECT_FALSE(ACD_IsOpera_en_retrait_total(neqt));

    // An agent in no group has no options to go by, so both answers are false, as for an equipment
    // number of -1.
    agent.aff_pg = -1;
    for (const int other : {neqt, -1})
        EXPECT_FALSE(ACD_IsConvDirCall(other) || ACD_IsOpera_en_retrait_total(other)) << other;
}

TEST_F(acd_numbers, a_node_is_reached_twice_through_another_group_of_a_waiting_room) {
    add_rg(0, rg_waiting_queue);
    add_rg(4, rg_waiting_room);
    for (const int pg : {1, 2, 3}) {
        auto &anchor = add_pg(pg, pg_remote).remote_anchor.emplace(1);
        anchor.Insert(new_box<RemBox>(0));
        anchor.head()->node = pg == 3 ? -1 : 7;
        connect(0, pg);
    }
    connect(4, 1);
    connect(4, 3);
    // Groups 1 and 2 both lead to node 7 but share only waiting queue 0, which does not count. In
    // waiting room 4, group 1 meets only group 3, whose node is -1, and -1 is no node to be
    // reached.
    EXPECT_FALSE(IsNodeReachableTwice(7, 1));
    EXPECT_FALSE(IsNodeReachableTwice(-1, 1));
    connect(4, 2);
    EXPECT_TRUE(IsNodeReachableTwice(7, 1));
}

TEST_F(acd_numbers, what_management_may_enter) {
    plan(100, tsl_local, local_automated_attendant, 0);
    for (const int pg : {0, 1}) plan(7600 + pg, tsl_local, local_processing_group, pg);
    add_pg(1, pg_waiting_voice_servers);
    for (const char *text : {"", "100", "7601"}) EXPECT_TRUE(ACD_CheckWtdAdd(text)) << text;
    // A group of agents, a number with one digit too many and one that is not in the plan.
    for (const char *text : {"7600", "76011", "999"}) EXPECT_FALSE(ACD_CheckWtdAdd(text)) << text;

    add_rg(0, rg_waiting_queue);
    guide_tbl[518].type = dynamic_guide;
    guide_tbl[518].dyn_guide = tells_position;
    guide_tbl[519].type = guide_on_board;
    EXPECT_TRUE(ACD_GuideDynWQAutorise(518, 0));
    EXPECT_FALSE(ACD_GuideDynWQAutorise(518, -1));
    EXPECT_TRUE(guide_synchro_actif(518, 1));
    EXPECT_FALSE(guide_synchro(519) || guide_synchro(2258) || guide_synchro(-1));

    std::string packed;
    for (const char *text : {"123", "*#", "D0"}) compressNum(text, &packed);
    // Each number is appended as its length and then two digits to a byte: "123" gives 3, 0x12 and
    // 0x30, the odd digit filled up with 0. The star is stored as E and the hash as F.
    EXPECT_EQ(packed, "\3\x12\x30\2\xEF\2\xD0");
}

TEST_F(acd_numbers, a_translated_number_is_of_one_kind) {
    const struct {
        tsl_type type;
        int subtype;
        // What the three functions leave in the index, in the order filter, statistics pilot,
        // pilot. The last case has a pilot's subtype under tsl_service and must fit none.
        const char *answers;
    } numbers[] = {{tsl_called_filter, 0, "7 -1 -1 "},
                   {tsl_local, local_statistics_pilot, "-1 7 -1 "},
                   {tsl_local, local_pilot, "-1 -1 7 "},
                   {tsl_service, local_pilot, "-1 -1 -1 "}};
    for (const auto &[type, subtype, answers] : numbers) {
        c_Tsl_Tsl_Status status;
        status.type = type;
        status.subtype = static_cast<std::uint16_t>(subtype);
        status.info = 7;
        std::string found;
        for (const auto is_one : {appel_called_filt, appel_pilot_stat, appel_pilot}) {
            // Set anew for each function, so that a 7 can only come from the one just called and
            // -1 shows that it wrote nothing.
            std::int16_t index = -1;
            const bool is = is_one(&index, status);
            EXPECT_EQ(is, index == 7);
            found += std::to_string(index) + " ";
        }
        EXPECT_EQ(found, answers);
    }
}

}  // namespace
