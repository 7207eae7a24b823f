// What the loaders leave in the model, and their limits. The incidents of single rows are in tests/cases/.
#include <algorithm>
#include <climits>
#include <string>

#include "acd/agent_data.h"
#include "acd/agents/test_operators.h"
#include "acd/loaders/agent_loader.h"
#include "acd/loaders/flat_files.h"
#include "acd/loaders/number_filters.h"
#include "acd/loaders/pilot_lists.h"
#include "acd/loaders/pilot_loader.h"
#include "acd/loaders/primary_rules.h"
#include "acd/loaders/processing_group_loader.h"
#include "acd/loaders/resource_group_loader.h"
#include "acd/loaders/secondary_rules.h"
#include "acd/loaders/skills.h"
#include "acd/loaders/waiting_calls.h"
#include "check/general_data.h"
#include "schema/agents.h"
#include "schema/call_distribution.h"
#include "support/printed.h"
#include "support/test_database.h"
#include "texts/display_texts.h"
#include "translator/number_classes.h"
#include "translator/translators.h"

namespace {

// Ends in a space and a newline like the printed report, so expected reports can be strung
// together and a test fixes their order too.
std::string inconsistent(const std::string &table, const std::string &what) {
    return "ERROR 4351 : DATA INCONSISTENCY, Table " + table + ", " + what + " \n";
}

// Processing groups have the numbers 7100 and up, resource groups 7300 and up; 7602 is a pilot of node 2.
class call_centre : public with_operators {
  protected:
    void SetUp() override {
        with_operators::SetUp();
        currMaxNode = currMaxNetwork = 20;
        currMaxAbbrev = 3;
        currMaxRealTrunk = 2;
        site_reseau = 0;
        lang.allocate(0, 0);
        pt_tabVirtualTrunk.allocate(0, currMaxRealTrunk);
        Remanent_Translator_Initialization();
        // The info of a number is the index of its group: '7102' in a row means processing group
        // 2, and '7301' resource group 1.
        for (int pg = 0; pg < 150; ++pg) plan(7100 + pg, tsl_local, local_processing_group, pg);
        for (int rg = 0; rg < 200; ++rg) plan(7300 + rg, tsl_local, local_resource_group, rg);
        plan(7602, tsl_network, site_reseau, 2);
        std::fill(corresp_table.begin(), corresp_table.end(), -1);
        for (int nulog = 1; nulog <= 6; ++nulog) add_logged_off(nulog);
    }

    static void plan(int number, tsl_type type, int subtype, int info) {
        c_Tsl_Global_Status answer;
        answer.apl = common_plan;
        answer.type = type;
        answer.subtype = static_cast<std::uint16_t>(subtype);
        answer.info = static_cast<std::int16_t>(info);
        answer.ext3 = type == tsl_network ? +remote_pilot : 0;
        ASSERT_EQ(Tsl->Create_Number(std::to_string(number).c_str(), answer).state, tsl_created);
    }

    // His index is his logical number.
    static poste_tel &add_logged_off(int nulog, typterm type = xj2_set) {
        poste_tel &station = add_agent(nulog, type);
        station.neqt = -1;
        corresp_table[nulog] = station.zd.no_agent = static_cast<std::int16_t>(nulog);
        return station;
    }

    // Gives him a neqt of his own, 13 for agent 3, and the index of his set. Whether a set stands
    // there is not tested here.
    static void log_on_at(int nulog, int set) {
        ptdopost[nulog]->neqt = 10 + nulog;
        data_of(nulog).nulog_logag = static_cast<std::int16_t>(set);
    }

    // Inserts `count` rows, which `make` fills from their number.
    template <class Table>
    void fill(int count, void (*make)(Table &, short)) {
        Table row;
        for (int number = 0; number < count; ++number) {
            // The row is cleared each time, so a column that `make` leaves alone holds the cleared
            // value and not something from the row before. `make` is a plain function pointer, so
            // the lambdas given for it cannot capture.
            row.clear_row();
            make(row, static_cast<short>(number));
            ASSERT_EQ(row.insert_row(), sql_done);
        }
        database.run("COMMIT WORK");
    }

    // The file is one run of 16-bit positions, 5000 to a group: group 1, index 1 lies at byte 2 *
    // (5000 + 1) = 10002.
    void attach(int pg, int index, int position) {
        attachments.put<std::uint16_t>(2 * (5000 * pg + index), static_cast<std::uint16_t>(position));
    }

    // The order matters: initPilot looks up the emergency lists and the resource groups, so
    // initEmergency and initRgGroup must have run, and initPilStat tests call profiles that have
    // to be loaded by then.
    static void run_steps() {
        for (const auto step : {initEmergency, initRgGroup, initPilot, initWtd, initPrimRules, initProceGroup,
                                initSecRules, initSkill, initAgentBox, initAgPost, initAttach,
                                ini_tabVirtualTrunk, initPilStat, initCledFil, initClerFil, initFsbWaitData})
            step();
    }

    std::string load(long grants = LONG_MAX) {
        replace_file("AGATT.dat", attachments.bytes());
        ini_context_dialog();
        // The limit is set after the file and the dialog contexts are ready, so it strikes the
        // steps alone, and it is lifted before returning so that it does not hit the test's own
        // calls of newtel.
        newtel_grants = grants;
        const std::string printed = printed_by(run_steps);
        newtel_grants = LONG_MAX;
        return printed;
    }

    // Pilot 0 sends its calls through resource group 1 to a forwarding group. The queue 0 lists that one, a
    // group of agents and a remote one.
    void insert_small_centre() {
        database.insert("EMER", "list_id, state", {"3, 1"});
        database.insert("EMERLIST", "list_id, pi_id", {"3, 1"});
        // Slot 0 holds group 2, slot 1 group 0 and slot 29 group 1, so the order of the slots
        // differs from that of the groups, which the checks of the directions rely on.
        database.insert("TAB_RG", "log_num, pg0, pg1, pg29, wq_sup_add",
                        {"0, '7102', '7100', '7101', '7602'"});
        database.insert("TAB_RG", "log_num, type, pg0", {"1, 1, '7100'"});
        database.insert("TAB_PIL", "pi_id, rg19, forward, forward_rule, closer_rule",
                        {"0, '7301', 0, 0, 0", "1, '', 1, 0, 0", "2, '', 1, 1, 0", "3, '', 0, 0, 1"});
        database.insert("TAB_WTD", "wtd_id", {"0"});
        database.insert("TAB_PR_GU", "pi_id", {"0", "1", "2", "3"});
        database.insert("TAB_PR_DI", "rg_id, state_open, used_blo_nor", {"1, 1, 1"});
        database.insert("TAB_PG", "pg_id, type, ksec1", {"0, 2, 0", "1, 0, 290", "2, 6, 0"});
        database.insert("TAB_PGFO", "mcdu_for", {"'2000'"});
        database.insert("TAB_PGAG", "pgag_id, forcasque", {"1, 1"});
        database.insert("TAB_PGRT", "pgrem_id, mcdu_voice, rech_type", {"2, '7602', 1"});
        database.insert("TAB_SR_DI", "ru_id, rg_id, pg_id, state, prio_up, armin",
                        {"2, 1, 0, 1, 0, 0", "2, 0, 1, 1, 3, 45"});
        database.insert("TAB_SR_ST", "ru_id, state", {"2, 1"});
        for (int nulog = 1; nulog <= 6; ++nulog)
            database.insert("TAB_AGENT", "nulog, state, mcdu_pbx_aff",
                            {std::to_string(nulog) + ", 1, '7101'"});
    }

    void forget_agents() {
        ptdopost.allocate(currMaxUser);
        std::fill(corresp_table.begin(), corresp_table.end(), -1);
    }

    test_database database{"EMER",      "EMERLIST",  "TAB_RG",    "TAB_PIL",  "TAB_WTD",  "TAB_PR_GU",
                           "TAB_PR_DI", "TAB_PG",    "TAB_PGAG",  "TAB_PGRE", "TAB_PGRT", "TAB_PGFO",
                           "TAB_PGVG",  "TAB_SR_DI", "TAB_SR_ST", "SKILLDOM", "SKILL",    "CALLPROF",
                           "CALLPROFS", "TAB_AGENT", "SKILLOPE",  "PILSTAT",  "PILSTATE", "CLEDFIL",
                           "CLEDFILTE", "CLERFIL"};
    // Room for 150 groups with 5000 positions of two bytes, which is as many groups as SetUp puts
    // into the number plan.
    fixed_record attachments{1'500'000};
};

TEST_F(call_centre, is_built_and_opened_from_its_rows) {
    insert_small_centre();
    EXPECT_EQ(load(), "");

    const typ_rg &queue = resource_group(0);
    EXPECT_TRUE(tabneph[queue.neqt] == &queue && queue.typterm == 111 && queue.sec_closed);
    EXPECT_TRUE(queue.wq_sup_context->node == 2 && queue.ring_sup_context == nullptr);
    // Directions are numbered by slot and listed by group.
    EXPECT_TRUE(queue.pg_dir_list.head()->key == 0 && queue.pg_dir_list.head()->sec_dir == 1);
    // Direction 2 is that of slot 29, which leads to group 1; the armin of 45 in its row is held
    // as 4.
    EXPECT_TRUE(current_sec_entry(2)->armin == 4 && current_sec_entry(2)->pg_closed);
    EXPECT_EQ(queue.highest_priority, 6);

    const RemBox &remote = *processing_group(2).remote_anchor->floatHead;
    EXPECT_TRUE(remote.node == 2 && remote.context->searchType == 1 && REM_Bitmap[remote.key].digits == 4);

    EXPECT_TRUE(pilot_record(0).dyn_state == PI_OPEN &&
                pilot_record(0).cur_dir == &primary_rule(0, 0)->norm_dir);
    // Emergency list 3 is active and names pilot 1 alone. Forwarded with forward_rule at 0, this
    // pilot has no current direction; pilot 2, with forward_rule at 1, has the one of its rule.
    EXPECT_TRUE(pilot_record(1).emergency && !pilot_record(0).emergency &&
                pilot_record(1).cur_dir == nullptr);
    EXPECT_EQ(pilot_record(2).cur_dir, &primary_rule(2, 0)->gfor_dir);
    EXPECT_EQ(pilot_record(3).cur_dir, &primary_rule(3, 0)->bloc_dir);
}

TEST_F(call_centre, is_loaded_to_the_end_wherever_memory_runs_out) {
    insert_small_centre();
    database.insert("SKILL", "skill_nb", {"1"});
    database.insert("CALLPROF", "callprof_id", {"0"});
    for (const char *table : {"CALLPROFS", "SKILLOPE"}) database.insert(table, "skill_nb", {"1"});
    database.run("UPDATE SKILLOPE SET agent_nb = 1");
    for (const char *table : {"PILSTAT", "PILSTATE"}) database.insert(table, "pi_id", {"0"});
    for (const char *table : {"CLEDFIL", "CLEDFILTE"}) database.insert(table, "nulog", {"0"});
    database.insert("CLERFIL", "numab_id", {"0"});
    attach(1, 1, 1);
    // Each round grants one more newtel than the last, so the failure moves through the steps
    // until a load prints nothing. Until then a load must report the lack of memory with incident
    // 2657 and still return.
    for (long grants = 0;; ++grants) {
        add_logged_off(1);
        const std::string printed = load(grants);
        if (printed.empty()) break;
        ASSERT_NE(printed.find("ERROR 2657"), std::string::npos) << printed;
    }
}

TEST_F(call_centre, refuses_pilots_and_rules_beyond_their_limits) {
    forget_agents();
    database.insert("TAB_RG", "log_num", {"0", "1"});
    fill<pilot_table>(21, [](pilot_table &row, short n) {
        row.pi_id = n;
        row.rule_number = no_primary_rule;
        // Pilot 20 joins group 1 by slot 0 and then group 0 by slot 1, whose list already holds
        // the pilots 0 to 19.
        row.rg0 = n == 20 ? "7301" : "";
        row.rg1 = "7300";
    });
    // All rows describe wtd 0, yet the 201st is refused: the loader counts rows, not different
    // descriptors.
    fill<tab_wtd_table>(201, [](tab_wtd_table &, short) {});
    // Pilot 0 has 31 rules, the others 30 each.
    fill<tab_pr_gui_table>(403, [](tab_pr_gui_table &row, short n) {
        // Rows 0 and 30 both give rule 0 of pilot 0; rows 31 to 60 give pilot 1 its rules 1 to 29
        // and then 0.
        row.pi_id = static_cast<short>(std::max(n - 1, 0) / 30);
        row.ru_id = n % 30;
    });
    fill<tab_pr_dir_table>(8002, [](tab_pr_dir_table &row, short n) {
        // The clamp gives the first and the last rule 21 rows and the others 20. Row 0 joins rows
        // 1 to 20 in rule 1 of pilot 0; rows 7981 to 8001 share index 399, which is pilot 13 (399
        // / 30) and rule 10 (400 % 30).
        const int rule = std::clamp(n - 1, 0, 7999) / 20;
        row.pi_id = static_cast<short>(rule / 30);
        row.ru_id = static_cast<short>((rule + 1) % 30);
    });
    // Pilot 0 has rule 0 twice, and the rules 1 to 29.
    EXPECT_EQ(load(), "ERROR 2674 : 0 181 -1\n" + inconsistent("TAB_WTD", "Too much wtd=0") +
                          "ERROR 2674 : 0 183 -1\n" + inconsistent("TAB_PR_GU", "Too much rule=13") +
                          inconsistent("TAB_PR_DI", "Pb upd norm list=0 1 0") +
                          inconsistent("TAB_PR_DI", "Too much pil rule=13 10 0"));
    // The full list of group 0 keeps pilot 20 out of the table, while the box that group 1 took
    // just before remains.
    EXPECT_TRUE(pt_tab_pil[20] == nullptr && resource_group(1).pilot_list.Get(20) != nullptr);
}

TEST_F(call_centre, numbers_2000_directions_and_builds_them_up_to_the_first_full_list) {
    forget_agents();
    fill<pg_table>(11, [](pg_table &row, short n) {
        row.pg_id = n;
        row.type = pg_voice_guide;
    });
    fill<pg_vg_table>(11, [](pg_vg_table &row, short n) {
        row.pgvg_id = n;
        row.gu_number = 70;
    });
    // 182 groups with 11 slots make 2002 directions, two more than can be numbered.
    fill<rg_table>(182, [](rg_table &row, short n) {
        row.log_num = n;
        int number = 7100;
        for (cql_char *slot : {&row.pg0, &row.pg1, &row.pg2, &row.pg3, &row.pg4, &row.pg5, &row.pg6, &row.pg7,
                               &row.pg8, &row.pg9, &row.pg10})
            *slot = std::to_string(number++);
    });
    fill<tab_sr_dir_table>(182, [](tab_sr_dir_table &row, short n) {
        row.rg_id = n;
        row.pg_id = 9;
    });
    EXPECT_EQ(load(), inconsistent("TAB_SR_DI", "Too much sec dir=-1") +
                          inconsistent("TAB_SR_DI", "Rule Anc not init=0") + "ERROR 2674 : 0 191 1030\n");
    // Numbers run on through groups and slots, so slot 8 of group 181 has 181 * 11 + 8 = 1999, the
    // last one there is.
    EXPECT_EQ(tabSecDir[181][8], 1999);
    EXPECT_TRUE(resource_group(30).pg_dir_list.count() == 1 && resource_group(31).pg_dir_list.empty());
}

TEST_F(call_centre, keeps_and_reports_filter_entries_beyond_their_count) {
    forget_agents();
    fill<tab_cledfil>(201, [](tab_cledfil &row, short n) { row.nulog = n; });
    // Twenty entries for each of the filters 0 to 199 make 4000, and row 4000 is the one entry of
    // filter 200.
    fill<tab_cledfilte>(4001, [](tab_cledfilte &row, short n) {
        row.nulog = n / 20;
        row.tele_serv = 3;
        row.state = 2;
    });
    fill<tab_clerfil>(4, [](tab_clerfil &row, short n) { row.index_filt = n; });
    EXPECT_EQ(load(), inconsistent("CLEDFILTE", "too much Cled elt=200 3 2") +
                          inconsistent("CLERFIL", "too much Cler elt=0 3"));
    // Service 3 and state 2 give the key 32. The called entry over 4000 and the caller entry over
    // currMaxAbbrev were put into their lists before the count was looked at, so both are found
    // here.
    EXPECT_TRUE(pt_FiltCalled[200]->boxes.Get(32) != nullptr && pt_FiltCaller[0]->boxes.count() == 4);
}

TEST_F(call_centre, gives_an_agent_at_work_what_the_set_under_him_has) {
    insert_small_centre();
    poste_tel &set = add_set(20);
    set.zd.typterm_set = xj2_3g_set;
    set.zd.pt_rall->ralbit.set(0);
    set.zd.pt_rall->pt_mem_ecran = newtel<screen_memory>();
    add_set(21, kkwe_set);
    add_logged_off(1, kkwe_set).zd.pt_rall->typtou[2] = function_key;  // of another family than his set
    data_of(1).pt_rall->infotou[2].genrtou = headset_key;
    data_of(1).repertory.allocate(1, 4);
    data_of(1).postmultil = data_of(2).postmultil = true;
    ACD_Alloc_MultiKeys(&agent_data(2), 28);
    agent_data(1).key_save[1].status = 128;
    // Who has a screen keeps it, and a set may have none.
    for (const int other : {23, 24}) add_set(other);
    screen_memory *own = data_of(4).pt_rall->pt_mem_ecran = newtel<screen_memory>();
    screen_memory *of_set = data_of(23).pt_rall->pt_mem_ecran = newtel<screen_memory>();
    log_on_at(1, 20);
    log_on_at(2, 21);
    // No set was added at 22, so agent 3 is at work at a station that is not there; the two
    // reports expected below are about him.
    log_on_at(3, 22);
    log_on_at(4, 23);
    log_on_at(5, 24);
    EXPECT_EQ(load(), inconsistent("TAB_AGENT", "Station Not init=3") +
                          inconsistent("TAB_AGENT", "Entry not init=3 3"));

    const ralpost &record = *data_of(1).pt_rall;
    // The screen memory moves and is not shared: agent 1 has it now and the pointer of the set is
    // null, so it keeps a single owner.
    EXPECT_TRUE(data_of(1).typterm == xj2_set && record.ralbit[0] && set.zd.pt_rall->pt_mem_ecran == nullptr);
    EXPECT_EQ(record.pt_mem_ecran->lines[1], std::string(40, '$'));
    EXPECT_TRUE(record.infotou[2].etat_tou == key_active && record.infotou[2].genrtou == headset_key &&
                record.finterph);
    EXPECT_TRUE(agent_data(1).multikeys.count == 8 && agent_data(1).key_save[1].status == 128);
    EXPECT_EQ(data_of(1).repertory[4].nbdig, 1);
    EXPECT_TRUE(agent_data(2).multiline && !data_of(2).postmultil && !agent_data(2).multikeys.contains(1));
    EXPECT_TRUE(data_of(4).pt_rall->pt_mem_ecran == own && data_of(23).pt_rall->pt_mem_ecran == of_set);
    EXPECT_EQ(data_of(5).pt_rall->pt_mem_ecran, nullptr);
    EXPECT_TRUE(ACD_GetCallingState(2) == calling_unavailable && ACD_GetStationState(6) == agent_logged_off);
    EXPECT_EQ(ACD_AffPg(3), -1);
}

TEST_F(call_centre, chains_a_voice_server_once) {
    forget_agents();
    add_agent(1).zd.typ_acd = acd_voice_server;
    add_agent(2).zd.typ_acd = acd_voice_server;
    database.insert("TAB_PG", "pg_id, type", {"0, 4"});
    database.insert("TAB_PGAG", "pgag_id", {"0"});
    // Agent 1 comes twice, with the same group in both columns, and agent 2 comes first without a
    // group; each may stand in the chain once.
    database.insert("TAB_AGENT", "nulog, mcdu_pbx_aff, new_pg",
                    {"2, '', ''", "1, '7100', '7100'", "2, '7100', ''", "1, '7100', '7100'"});
    EXPECT_EQ(load(), inconsistent("TAB_AGENT", "IVR Pt Not init=2"));
    EXPECT_EQ(chain(), (std::vector{1, 2}));
    EXPECT_TRUE(group().presence == 12 && group().agents.pending_agents == 1);
}

TEST_F(call_centre, attaches_more_agents_than_its_chain_and_its_supervisors_can_hold) {
    constexpr int operators = 1001, supervisors = 41;
    add_set(0);
    for (int nulog = 1; nulog <= operators; ++nulog) {
        add_logged_off(nulog).zd.typ_acd = nulog <= supervisors ? acd_supervisor : acd_agent;
        log_on_at(nulog, 0);
        // Agents 1 to 4 ask for the positions 1, 2, 1 and 2. Who comes later takes the position
        // and moves the others up, which is why agent 3 ends in front, at place 0.
        attach(0, nulog, nulog <= 4 ? 2 - nulog % 2 : nulog);  // the first four push each other up
    }
    attach(1, 1, 1);
    fill<tab_ag_table>(operators, [](tab_ag_table &row, short n) {
        row.nulog = static_cast<short>(n + 1);
        row.mcdu_pbx_aff = "7100";
    });
    database.insert("TAB_PG", "pg_id", {"0", "1"});
    database.insert("TAB_PGAG", "pgag_id", {"0"});
    fill<skill_table>(20, [](skill_table &row, short n) { row.skill_nb = n; });
    // Agents 1 to 1000 get 20 skills each; the last row is the first skill of agent 1001, one more
    // than the 20000 that fit.
    fill<skillope_table>(20001, [](skillope_table &row, short n) {
        row.agent_nb = static_cast<short>(1 + n / 20);
        row.skill_nb = n % 20;
    });
    EXPECT_EQ(load(), inconsistent("TAB_PG", "Ag Anchor not init=1") +
                          inconsistent("SKILLOPE", "Too much Ag skill=0 1001") +
                          inconsistent("AGATT", "Too much superv=0 41") + "ERROR 2674 : 0 313 1000\n");
    for (int place = 0; place < 40; ++place) EXPECT_EQ(ACD_AttPos(0, SupLogNum(0, place)), place + 1);
    EXPECT_TRUE(SupLogNum(0, 0) == 3 && SupLogNum(0, 40) == -1 && ACD_AttPos(0, 41) == 41);
    EXPECT_TRUE(std::ranges::is_sorted(chain(), {}, [](int agent) { return ACD_AffPosition(agent); }));
    // The chain takes 1000 agents and refuses the last. The presence counter stops at 255; a byte
    // that wrapped would show 232 after 1000 agents.
    EXPECT_TRUE(anchor().count == 1000 && group().presence == 255 && ACD_AffPosition(1001) == -1);
}

TEST_F(call_centre, attaches_an_agent_at_a_position_from_1_to_5000) {
    // The top bit of a 16-bit entry marks the group as the agent's preferred one and the rest is
    // the position, so 0x8001 means position 1, preferred. 0x8000 alone has position 0 and is
    // refused like 5001.
    constexpr int preferred = 0x8000;
    insert_small_centre();
    for (const auto &[agent, position] : {std::pair{1, 5000}, {2, 5001}, {3, preferred | 1}, {4, preferred}})
        attach(1, agent, position);
    // Positions 1 and 5000 are taken and those between are not, which is reported but undoes
    // neither attachment.
    EXPECT_EQ(load(), inconsistent("AGATT", "Attaching list not consecutive in PG=1"));
    for (const auto &[agent, position, group] :
         {std::tuple{1, 5000, -1}, {2, -1, -1}, {3, 1, 1}, {4, -1, -1}}) {
        EXPECT_EQ(ACD_AttPos(1, agent), position) << agent;
        EXPECT_EQ(agent_data(agent).pref_pg, group) << agent;
        EXPECT_EQ(agent_data(agent).att_pg_bitmap[1], position != -1) << agent;
    }
}

TEST_F(call_centre, takes_the_parameters_of_reception_stations_only_from_a_whole_file) {
    // The length is given because the text contains zero bytes, at the first of which the string
    // would otherwise end.
    const std::string file("\x02\x80no  \x01\0\x02\0\x03\0\x04\0\xFF\xFF\x07\0\0\0", 20);
    replace_file("SITACC.dat", file);
    EXPECT_EQ(printed_by(initsacc), "");
    // One byte short of 20, the file is refused as a whole: the values checked below are still
    // those of the first one, not zeroes.
    replace_file("SITACC.dat", std::string(19, '\0'));
    EXPECT_EQ(printed_by(initsacc), "ERROR 251 : FILE No 284  errno=0 read\n");
    EXPECT_TRUE(rsitacc.text == "no" && rsitacc.text_is_utf8 && rsitacc.flag == 7);
    EXPECT_EQ(rsitacc.values, (std::array<std::int16_t, 5>{1, 2, 3, 4, -1}));
}

}  // namespace
