// Each column of the tables of call distribution reaches the field that it is for.
#include "acd/loaders/agent_loader.h"
#include "acd/loaders/number_filters.h"
#include "acd/loaders/pilot_lists.h"
#include "acd/loaders/pilot_loader.h"
#include "acd/loaders/primary_rules.h"
#include "acd/loaders/processing_group_loader.h"
#include "acd/loaders/resource_group_loader.h"
#include "acd/loaders/secondary_rules.h"
#include "acd/loaders/skills.h"
#include "acd/test_call_centre.h"
#include "support/copied_columns.h"
#include "support/printed.h"
#include "trunks/trunk_groups.h"

namespace {

// Fills tables in a test database with values that tell their columns apart, runs the loading step
// and compares the records it built. A counted row holds 1, 2, 3 and so on across its columns, so
// two swapped columns show as numbers out of order. On/off columns get one row each, in which that
// column alone is set. What the rows refer to, such as directory numbers, groups or pilots, must
// be planned or added before the step runs.
class columns : public with_call_centre {
  protected:
    // "pg0, pg1" and so on.
    static std::string numbered(const std::string &name, int first, int last) {
        // The result is pasted into the column list of an INSERT, so its length must match the
        // values beside it: "rg", 0, 19 gives twenty names, rg0 to rg19.
        std::string names;
        for (int n = first; n <= last; ++n) names += (n == first ? "" : ", ") + name + std::to_string(n);
        return names;
    }
    // As many directory numbers from the first on, each of an object of its own.
    static std::string plan_all(int first, int count, int subtype) {
        // Number first + n leads to object n. With first 7600 and count 3 the text is '7600',
        // '7601', '7602' for objects 0, 1 and 2, so a slot loaded from the nth column must hold n.
        std::string numbers;
        for (int n = 0; n < count; ++n) {
            plan(first + n, tsl_local, subtype, n);
            numbers += formatted("%s'%d'", n == 0 ? "" : ", ", first + n);
        }
        return numbers;
    }

    // The order of the names decides the values: the first column gets 1, the second 2.
    // Expectations that use counted() must list the fields in this same order.
    void insert(const char *table, const char *names) const { insert_counted(database, table, names); }
    // The rows take consecutive keys from row on, in the order of the names. The record with key
    // row + n must therefore equal flag(n, number of names), and the fields must be compared in
    // that order.
    void flags(const char *table, const char *key, const char *names, int row = 0) const {
        insert_flags(database, table, key, names, row);
    }

    // GoogleTest builds a new fixture for each test, so each test creates the tables it needs in a
    // database object of its own.
    test_database database;
};

// Four kinds of row share the table under separate keys: 1 is counted, 2 and 3 carry one flag
// each, and 4 carries the slots.
TEST_F(columns, of_resource_groups) {
    database.create({"TAB_RG"});
    insert("TAB_RG",
           "log_num, name, numan, kprim1, kprim2, bef_park_timer, am, wq_sup_timer, wq_sup_add, "
           "ring_sup_timer, ring_sup_add");
    // Runs while the counted row is the only one, so the flag and slot rows inserted later keep
    // their own type and pie.
    database.run("UPDATE TAB_RG SET type = 4, pie = 129");
    flags("TAB_RG", "log_num", "man_closure, ccivr_hoq", 2);
    const std::string slots = plan_all(7600, directions_of_a_group, local_processing_group);
    // The 30 columns pg0 to pg29 take one planned number each, so directions_of_a_group has to be
    // 30 for names and values to match.
    database.insert("TAB_RG", "log_num, " + numbered("pg", 0, 29), {"4, " + slots});
    EXPECT_EQ(printed_by(initRgGroup), "");

    const typ_rg &room = resource_group(1);
    // kprim1 and kprim2 are stored as hundredths of the column: 4 and 5 are loaded as 0.04 and
    // 0.05, and the factor 100 brings them back into the count.
    EXPECT_EQ(
        values(room.nulog, room.name, room.numan, room.kprim1 * 100, room.kprim2 * 100, room.bef_park_timer,
               room.am, room.wq_sup_timer, room.wq_sup_add, room.ring_sup_timer, room.ring_sup_add),
        counted(11));
    // pie loses its last digit on loading: 129 becomes 12, which shows that the division by ten
    // cuts off and does not round up.
    EXPECT_EQ(values(room.rg_type, room.pie), "4 12");
    // Each supervision address gets a context. The one of the waiting queue names the group, 1, as
    // its owner, and the two are told apart by their kind, 4 and 8.
    EXPECT_EQ(values(room.wq_sup_context->ownerIndex, room.wq_sup_context->kind, room.ring_sup_context->kind),
              "1 4 8");
    for (const int n : {0, 1})
        EXPECT_EQ(values(resource_group(2 + n).man_closed, resource_group(2 + n).ccivr_hoq), flag(n, 2));
    for (int slot = 0; slot < directions_of_a_group; ++slot)
        EXPECT_EQ(resource_group(4).pg_slots[slot], slot);
}

// Key 1 is the counted row, keys 2 to 13 carry the twelve flags, and key 0 carries the slots.
TEST_F(columns, of_pilots) {
    database.create({"TAB_PIL"});
    const std::string slots = plan_all(7300, groups_of_a_pilot, local_resource_group);
    // The groups exist before the pilots are loaded, because the slots of pilot 0 refer to them
    // through the numbers 7300 and up.
    for (int rg = 0; rg < groups_of_a_pilot; ++rg) add_rg(rg, rg_waiting_queue);
    insert("TAB_PIL",
           "pi_id, name, numan, adr_vm, rule_number, k1, k2, catcon, digit_nb, langage, catexpl, "
           "catext, cattax, Public_Rerout, cat_robinet, inter_gn, hold_on_gn, transac_timer, "
           "treposa, twrapup, entity, centfrais, forward_gn, forward_gn_timer, forward_gn_diffnb, "
           "forward_ad, closer_gn, closer_gn_timer, closer_gn_diffnb, closer_ad, emer_gn, "
           "emer_gn_timer, emer_gn_diffnb, emer_ad");
    flags("TAB_PIL", "pi_id",
          "prio_transf, rac_dissua, business_code, rac_block, autabc_local, taxfsda, routing_flag, "
          "trf_all_allowed, transf_sup, forward, forward_rule, closer_rule",
          2);
    database.insert("TAB_PIL", "pi_id, " + numbered("rg", 0, 19), {"0, " + slots});
    EXPECT_EQ(printed_by(initPilot), "");

    const typ_pil &pilot = pilot_record(1);
    // Forwarding, closing and emergency share one structure. The fields are listed in the order of
    // the columns _gn, _timer, _diffnb and _ad, so the three fill places 23 to 26, 27 to 30 and 31
    // to 34.
    const auto diverted = [](const pilot_diversion &to) {
        return values(to.guide, to.timer, to.diffusions, to.number);
    };
    // The key is not compared as a field. The queue of a freshly loaded pilot is empty, so count()
    // + 1 gives the 1 that opens the sequence and checks the empty queue as well.
    EXPECT_EQ(values(pilot.queue.count() + 1, pilot.name, pilot.numan, pilot.adr_vm, pilot.rule_number,
                     pilot.k1 * 100, pilot.k2 * 100, pilot.catcon, pilot.digit_nb, pilot.langage,
                     pilot.catexpl, pilot.catext, pilot.cattax, pilot.Public_Rerout, pilot.cat_robinet,
                     pilot.inter_gn, pilot.hold_on_gn, pilot.transac_timer, pilot.treposa, pilot.twrapup,
                     pilot.entity, pilot.centfrais, diverted(pilot.on_forward), diverted(pilot.on_closing),
                     diverted(pilot.on_emergency)),
              counted(34));
    for (int n = 0; n < 12; ++n) {
        const typ_pil &one = pilot_record(2 + n);
        EXPECT_EQ(values(one.prio_transf, one.rac_dissua, one.business_code, one.rac_block, one.autabc_local,
                         one.taxfsda, one.routing_flag, one.trf_all_allowed, one.transf_sup, one.forward,
                         one.forward_rule, one.closer_rule),
                  flag(n, 12));
    }
    for (int slot = 0; slot < groups_of_a_pilot; ++slot) EXPECT_EQ(pilot_record(0).rg_slots[slot], slot);
}

// Covers both tables of the rules: TAB_PR_GU with the guides and cuts, and TAB_PR_DI with the
// directions to resource groups. Pilots and groups come first, since the rows refer to them by
// index.
TEST_F(columns, of_primary_rules) {
    database.create({"TAB_PR_GU", "TAB_PR_DI"});
    for (const int pilot : {0, 1}) add_pilot(pilot, {0, 1, 2, 3, 4});
    for (int rg = 0; rg < 5; ++rg) add_rg(rg, rg_waiting_queue);
    std::string guides = "pi_id, ru_name", cuts;
    // The names are built in the order in which the fields are read back below. Each state takes
    // 31 columns: 3 for the main guide, 5 for each of steps 1 to 5, and 3 for step 6, which has no
    // timer and no repetition count.
    for (const std::string state : {"_open", "_gfo", "_blo"}) {
        for (const char *name : {"gpr", "tgpr", "dgpr"}) guides += ", " + (name + state);
        for (const char step : {'1', '2', '3', '4', '5', '6'})
            for (const std::string name : {"gpa", "tgpa", "dgpa", "adpa", "wtpa"})
                if (step != '6' || (name != "tgpa" && name != "dgpa")) guides += ", " + (name + step + state);
        // The cut columns exist for steps 1 to 5 only, which makes 15 over the three states. They
        // are kept apart because they are flags and would break the count.
        for (const char step : {'1', '2', '3', '4', '5'})
            cuts += (cuts.empty() ? "cgpa" : ", cgpa") + (step + state);
    }
    insert("TAB_PR_GU", guides.c_str());
    // These rows leave out pi_id and vary ru_id, so they become rules 0 to 14 of pilot 0, while
    // the counted row is rule 0 of pilot 1.
    flags("TAB_PR_GU", "ru_id", cuts.c_str());
    // Uses rule 7, so that this direction stays alone in its list and head() finds it. The flag
    // rows below leave out ru_id and go to rule 0.
    database.insert("TAB_PR_DI", "rg_id, ru_id, p_open, apdiff_open, p_gfor, apdiff_gfor",
                    {"0, 7, 4, 5000000, 6, 7000000"});
    flags("TAB_PR_DI", "rg_id", "state_open, state_gfor, state_blo, used_blo_nor, used_blo_gfo");
    printed_by(initPrimRules);

    const PiRuleBox &rule = *primary_rule(1, 0);
    std::string found = values(1, rule.name);
    // The suffixes _open, _gfo and _blo land in norm_dir, gfor_dir and bloc_dir in that order.
    // With the key 1 and the name 2 in front, the first table holds 3 to 33 and the second begins
    // at 34.
    for (const typ_PiRule *table : {&rule.norm_dir, &rule.gfor_dir, &rule.bloc_dir}) {
        const played_guide &main = table->main_guide;
        found += " " + values(main.guide, main.timer, main.diffusions);
        for (int n = 1; n <= 5; ++n) {
            const guide_step &step = table->steps[n];
            found += " " + values(step.guide, step.timer, step.diffusions, step.number, step.wtd);
        }
        // Step 6 is compared without timer and diffusions, to match the columns left out above. In
        // the first table it holds 31, 32 and 33.
        const guide_step &last = table->steps[6];
        found += " " + values(last.guide, last.number, last.wtd);
    }
    EXPECT_EQ(found, counted(2 + 3 * 31));
    for (int n = 0; n < 15; ++n) {
        const PiRuleBox &cut = *primary_rule(0, n);
        std::string steps;
        // Walks the states outside and the steps inside, as the names were built. Rule 7, for
        // example, has its only cut at step 3 of gfor_dir: five places for norm_dir, then the
        // third.
        for (const typ_PiRule *table : {&cut.norm_dir, &cut.gfor_dir, &cut.bloc_dir})
            for (int step = 1; step <= 5; ++step)
                steps += (steps.empty() ? "" : " ") + values(table->steps[step].cut);
        EXPECT_EQ(steps, flag(n, 15));
    }

    const auto weighed = [](const typ_PiRule &table) {
        return values(table.rg_list.head()->priority, table.rg_list.head()->weight);
    };
    const PiRuleBox &first = *primary_rule(0, 7);
    // The weight is the apdiff column divided by a million: 5000000 gives 5. The blocked state has
    // no columns of its own for these, and takes priority and weight from the open state, hence 4
    // 5 at the end.
    EXPECT_EQ(values(weighed(first.norm_dir), weighed(first.gfor_dir), weighed(first.bloc_dir)),
              "4 5 6 7 4 5");
    const PiRuleBox &others = *primary_rule(0, 0);
    for (int n = 0; n < 5; ++n) {
        const PiRgBox &open = *others.norm_dir.rg_list.Get(n), &forwarded = *others.gfor_dir.rg_list.Get(n),
                      &blocked = *others.bloc_dir.rg_list.Get(n);
        // A state column of 1 means an open direction, so dir_closed is its inverse. used_blo_nor
        // sets main_dir in the open table and used_blo_gfo in the forwarded one.
        EXPECT_EQ(values(!open.dir_closed, !forwarded.dir_closed, !blocked.dir_closed, open.main_dir,
                         forwarded.main_dir),
                  flag(n, 5));
        // The blocked table has the same main_dir as the open one, so used_blo_nor is seen in
        // both.
        EXPECT_EQ(blocked.main_dir, open.main_dir);
    }
}

// The type of a group decides which further table completes it. Groups 1 to 19 are read with
// TAB_PGAG, 31 with TAB_PGRE, 32 with TAB_PGFO, 33 with TAB_PGVG and 36 with TAB_PGRT.
TEST_F(columns, of_processing_groups) {
    database.create({"TAB_PG", "TAB_PGAG", "TAB_PGRE", "TAB_PGRT", "TAB_PGFO", "TAB_PGVG"});
    constexpr int options = 18;
    plan(7400, tsl_local, local_pilot, 9);
    plan(7602, tsl_network, 0, 2, remote_pilot);
    // Makes 50 a short form of 7602, a number on node 2. The rows for groups 31 and 36 use both
    // forms, in opposite order, so that the two columns can be told apart.
    abbreviate(50, 1, "7602");
    insert("TAB_PG", "pg_id, name, numan, ksec1, ksec2");
    database.insert("TAB_PG", "pg_id, man_closure", {"2, 1"});
    // Starts at 3 because the row for manual closure has already made group 2. Together they give
    // groups 2 to 19, one for each of the 18 options.
    for (int pg = 3; pg < 2 + options; ++pg) database.insert("TAB_PG", "pg_id", {std::to_string(pg)});
    database.insert("TAB_PG", "pg_id, type", {"31, 1", "32, 2", "33, 3", "36, 6"});
    insert("TAB_PGAG",
           "pgag_id, modcycle, catconxaff, grcatptt, displ_ope, trotation, t_sup_ring, twqsuperv, "
           "twrapup, twrup_pause, t_disp_wai, t_disp_call_tag, deb_sup_ring, nb_withd, "
           "str_withd1, str_withd2, str_withd3, str_withd4, str_withd5, str_withd6, str_withd7, "
           "str_withd8, str_withd9");
    database.run("UPDATE TAB_PGAG SET dir_call_pil = '7400'");
    flags("TAB_PGAG", "pgag_id",
          "autoret, forcasque, spearacc, ann_renv, ret_in, help_outcall, sho_list_sup, rot_with, "
          "for_real_call, acd_out_call, with_dcall, sup_wq, pau_af_wrup, eternel_wrup, logofflast, "
          "email_inter, cco, AcdCallOnBusyAg",
          2);
    // The second number may be another form of the first, and is the one that is kept.
    database.insert("TAB_PGRE", "pgre_id, mcdu_voice, mcdu_rerou", {"31, '7602', '50'"});
    database.insert("TAB_PGRT", "pgrem_id, mcdu_voice, mcdu_data, rech_type", {"36, '50', '7602', 2"});
    database.insert("TAB_PGFO", "pgfo_id, mcdu_for", {"32, '123'"});
    database.insert("TAB_PGVG", "pgvg_id, gu_number, gu_timer, gu_diffnb", {"33, 4, 5, 6"});
    EXPECT_EQ(printed_by(initProceGroup), "");

    const typ_pg &group = processing_group(1);
    EXPECT_EQ(values(1, group.name, group.numan, group.ksec1 * 100, group.ksec2 * 100), counted(5));
    const typ_pgag &agents = group.agents;
    std::string reasons = values(agents.str_withd[1]);
    for (int n = 2; n <= 9; ++n) reasons += " " + values(agents.str_withd[n]);
    EXPECT_EQ(
        values(1, agents.modcycle, agents.catconxaff, agents.grcatptt, agents.displ_ope, agents.trotation,
               agents.t_sup_ring, agents.twqsuperv, agents.twrapup, agents.twrup_pause, agents.t_disp_wai,
               agents.t_disp_call_tag, agents.deb_sup_ring, agents.nb_withd, reasons),
        counted(23));
    // The number 7400 is resolved while loading: the field holds the index of the pilot, 9, and
    // not the digits.
    EXPECT_EQ(agents.dir_call_pil, 9);
    EXPECT_TRUE(processing_group(2).man_closed && !group.man_closed);
    for (int n = 0; n < options; ++n) {
        const typ_pgag &of = processing_group(2 + n).agents;
        EXPECT_EQ(values(of.autoret, of.forcasque, of.spearacc, of.ann_renv, of.ret_in, of.help_outcall,
                         of.sho_list_sup, of.rot_with, of.for_real_call, of.acd_out_call, of.with_dcall,
                         of.sup_wq, of.pau_af_wrup, of.eternel_wrup, of.logofflast, of.email_inter, of.cco,
                         of.AcdCallOnBusyAg),
                  flag(n, options));
    }

    const RemBox &rerouted = *processing_group(31).remote_anchor->head(),
                 &remote = *processing_group(36).remote_anchor->head();
    // The second column becomes remote_number, here 50, and its node is still found through the
    // short form. The first column is kept in RE_Bitmap under the key of the box.
    EXPECT_EQ(values(rerouted.remote_number, rerouted.node, RE_Bitmap[rerouted.key].number), "50 2 7602");
    // The same split as for group 31 with the forms exchanged: mcdu_data is the remote number, and
    // mcdu_voice goes to REM_Bitmap with its length, 2 digits. The context takes rech_type and the
    // index of the group.
    EXPECT_EQ(values(remote.remote_number, remote.node, REM_Bitmap[remote.key].number,
                     REM_Bitmap[remote.key].digits, remote.context->searchType, remote.context->ownerIndex),
              "7602 2 50 2 2 36");
    const number_slot &forwarded = FOR_Bitmap[processing_group(32).forwarding_anchor->head()->key];
    EXPECT_EQ(values(forwarded.number, forwarded.digits), "123 3");
    const played_guide &guide = processing_group(33).guide;
    EXPECT_EQ(values(guide.guide, guide.timer, guide.diffusions), "4 5 6");
}

// A direction from a resource group to a processing group has one entry for each rule. Both
// resource groups list group 3 in a slot, so that the rows name directions that exist.
TEST_F(columns, of_secondary_rules) {
    database.create({"TAB_SR_DI", "TAB_SR_ST"});
    for (const int rg : {1, 2}) add_rg(rg, rg_waiting_queue).pg_slots[0] = 3;
    add_pg(3, pg_agents);
    database.insert("TAB_SR_DI",
                    "ru_id, rg_id, pg_id, prio_dw, prio_up, pltrdiff, ardiff, armin, apmin, state",
                    {"2, 1, 3, 4, 5, 6, 7000000, 89, 99, 1", "2, 2, 3, 0, 0, 0, 0, 0, 0, 0"});
    database.insert("TAB_SR_ST", "ru_id, ru_name, state", {"2, 'night', 1", "3, 'day', 0"});
    EXPECT_EQ(printed_by(initSecRules), "");
    // Two lookups are needed: tabSecDir gives the number of the direction from resource group 1 to
    // processing group 3, and the table of that direction is then indexed by the rule, 2.
    const sec_rule_entry &entry = (*pt_tabSecondaryDir[tabSecDir[1][3]])[2];
    // The columns are scaled in different ways: pltrdiff is multiplied by 100, ardiff divided by a
    // million, and armin and apmin divided by ten without rounding, so 89 and 99 give 8 and 9.
    EXPECT_EQ(values(entry.prio_dw, entry.prio_up, entry.pltrdiff, entry.ardiff, entry.armin, entry.apmin),
              "4 5 600 7 8 9");
    EXPECT_TRUE(!entry.dir_closed && (*pt_tabSecondaryDir[tabSecDir[2][3]])[2].dir_closed);
    EXPECT_EQ(values(SecondaryRuleNumber, *pt_tabSecRule[2], *pt_tabSecRule[3]), "2 night day");
}

// The skills are loaded before the agents, because the step for the agents also reads SKILLOPE,
// which refers to them.
TEST_F(columns, of_agents_and_skills) {
    database.create({"SKILLDOM", "SKILL", "CALLPROF", "CALLPROFS", "SKILLOPE", "TAB_AGENT"});
    constexpr int rights = 7;
    plan(2001, tsl_local, local_station, 1);
    plan(7600, tsl_local, local_processing_group, 0);
    group().kind = pg_agents;
    insert("SKILLDOM", "skilldo_nb, name, hierarchy");
    insert("SKILL", "skill_nb, skilldo_nb, name, abvname");
    insert("CALLPROF", "callprof_id, name");
    insert("CALLPROFS", "callprof_id, skill_nb, position, expert, mandatory");
    // Only skill 1 exists, while the counted row would ask for skill 2.
    database.run("UPDATE CALLPROFS SET skill_nb = 1");
    database.insert("SKILLOPE", "agent_nb, skill_nb, skill_level, skill_activate", {"1, 1, 3, 4"});
    insert("TAB_AGENT", "nulog, with_type, mes_gpres, vgf_gpres");
    database.run("UPDATE TAB_AGENT SET state = 2, private_mcdu = '2001', new_pg = '7600'");
    flags("TAB_AGENT", "nulog",
          "pg_choice, compcs, act_gpres, act_forw, newcanwith, modskill, OutCallOnACDKey", 2);
    add_set(20);
    // One agent for the counted row and one for each of the seven rights, all logged on at set 20.
    for (int nulog = 1; nulog <= 1 + rights; ++nulog) add_agent(nulog).zd.nulog_logag = 20;
    initSkill();
    printed_by(initAgPost);

    EXPECT_EQ(values(1, pt_tab_skilldom[1]->name, pt_tab_skilldom[1]->hierarchy), counted(3));
    EXPECT_EQ(values(1, pt_tab_skill[1]->domain, pt_tab_skill[1]->name, pt_tab_skill[1]->abvname),
              counted(4));
    EXPECT_EQ(pt_tab_call_profile[1]->name, "2");
    const CallProfileBox &wanted = *pt_tab_call_profile[1]->skills.head();
    // The literal 2 fills the place of skill_nb, which was overwritten with 1, so that the
    // remaining columns still compare as 3, 4 and 5.
    EXPECT_EQ(values(wanted.key, 2, wanted.order, wanted.level, wanted.mandatory), counted(5));

    const typ_spe_ag &agent = agent_data(1);
    const SkillAgBox &skill = *agent.skills.head();
    EXPECT_EQ(values(skill.key, 2, skill.level, skill.activation), counted(4));
    EXPECT_EQ(values(1, agent.with_type, agent.mes_gpres, agent.vgf_gpres), counted(4));
    // The two directory numbers are stored as indexes: 2001 as station 1 and 7600 as processing
    // group 0.
    EXPECT_EQ(values(agent.station_state, agent.private_index, agent.pending_pg), "2 1 0");
    for (int n = 0; n < rights; ++n) {
        const typ_spe_ag &one = agent_data(2 + n);
        EXPECT_EQ(values(one.pg_choice, one.compcs, one.act_gpres, one.act_forw, one.newcanwith, one.modskill,
                         one.OutCallOnACDKey),
                  flag(n, rights));
    }
}

// Besides the fields, this checks the searches that work on the loaded entries, by number and by
// node.
TEST_F(columns, of_networked_distribution) {
    constexpr int options = 3;
    database.create({"CCDN"});
    insert("CCDN",
           "ccdn_id, name, numan, node, type_appli, of_addr, ringovadd, of_timout, ringovtimout, catcon, "
           "catexpl, catext, cattax, transdigitnb, language, public_rerout, transac_timer, pause_time, "
           "twrapup, centfrais, entity_nb, hold_on_gn, inter_guide, reroute_request");
    flags("CCDN", "ccdn_id", "transf_sup, wait_answer, taxfsda", 2);
    database.insert("CCDN", "ccdn_id, local_call_auth", {"5, 1", "6, 2"});
    printed_by(initCcdn);
    const typ_ccdn &entry = *pt_tab_ccdn[1];
    EXPECT_EQ(values(1, entry.name, entry.numan, entry.node, entry.type_appli, entry.of_addr, entry.ringovadd,
                     entry.of_timout, entry.ringovtimout, entry.catcon, entry.catexpl, entry.catext,
                     entry.cattax, entry.transdigitnb, entry.language, entry.public_rerout,
                     entry.transac_timer, entry.pause_time, entry.twrapup, entry.centfrais, entry.entity_nb,
                     entry.hold_on_gn, entry.inter_guide, entry.reroute_request),
              counted(24));
    for (int n = 0; n < options; ++n) {
        const typ_ccdn &one = *pt_tab_ccdn[2 + n];
        EXPECT_EQ(values(one.transf_sup, one.wait_answer, one.taxfsda), flag(n, options));
    }
    std::int16_t node = -1;
    // Finds the entry by its numan, 3, and returns its key. The node comes back through the
    // pointer, which may be left out, as the next search does.
    EXPECT_EQ(ACD_CCDnGetLogNum("3", &node), 1);
    EXPECT_EQ(node, 4);
    // The whole number has to match: 33 begins like the known number 3 and still gives -1.
    EXPECT_EQ(ACD_CCDnGetLogNum("33"), -1);
    // The first argument is compared with type_appli and the second with node, 5 and 4 in the
    // counted row.
    EXPECT_TRUE(GetNumberOfCCDnOnNode(5, 4) == 1 && GetNumberOfCCDnOnNode(4, 4) == 0);
    // local_call_auth is one column for two fields: 1 sets local_calls and 2 sets
    // external_routing_point, each leaving the other off.
    EXPECT_TRUE(pt_tab_ccdn[5]->local_calls && !pt_tab_ccdn[5]->external_routing_point);
    EXPECT_TRUE(!pt_tab_ccdn[6]->local_calls && pt_tab_ccdn[6]->external_routing_point);
}

// Runs seven short steps over one database. Pilot 1 and the trunk groups 2 and 5 are set up by
// hand, since the limits in TRKG_LIM refer to them.
TEST_F(columns, of_the_small_tables_around_pilots) {
    database.create({"TAB_WTD", "EMER", "EMERLIST", "CCDCOM", "TRKG_LIM", "PILSTAT", "PILSTATE", "CLEDFIL",
                     "CLEDFILTE", "CLERFIL"});
    std::string steps = "wtd_id", cuts;
    for (const char step : {'1', '2', '3', '4', '5', '6'}) {
        for (const std::string name : {"ewt", "add", "gu", "timer", "diffnb"}) steps += ", " + (name + step);
        cuts += (cuts.empty() ? "cut" : ", cut") + std::string(1, step);
    }
    insert("TAB_WTD", steps.c_str());
    flags("TAB_WTD", "wtd_id", cuts.c_str(), 2);
    insert("EMER", "list_id, name");
    database.insert("EMER", "list_id, state", {"2, 1"});
    database.insert("EMERLIST", "list_id, pi_id", {"1, 7"});
    insert("CCDCOM", "appli_id, last_key_id, last_cnx_id");
    add_pilot(1);
    faisceaux[2] = newtel<donfais>();
    faisceaux[5] = newtel<donfais>();
    // A trunk group on every node makes its limit a distributed one; group 2 is left as it was
    // created and gives the plain case.
    faisceaux[5]->node = every_node;
    insert("TRKG_LIM", "pil_id, trk_grp_id, percent");
    database.insert("TRKG_LIM", "pil_id, trk_grp_id, percent", {"1, 5, 60"});
    insert("PILSTAT", "pi_id, numan, name, pil_ovfl, call_tag, call_prio, centfrais, cattax");
    database.run("UPDATE PILSTAT SET call_profile = -1");
    insert("PILSTATE", "pi_id, state, guide, tguide, dguide");
    insert("CLEDFIL", "nulog, numan, entity_nb, public_rerout");
    database.insert("CLEDFIL", "nulog, public_rerout", {"2, 1"});
    insert("CLEDFILTE", "nulog, tele_serv, state, index_filt, overflow_no");
    insert("CLERFIL", "numab_id, index_filt, routing_no");
    const std::string printed = printed_by([] {
        for (const auto step :
             {initWtd, initEmergency, initCCDCom, initACDV2Limitation, initPilStat, initCledFil, initClerFil})
            step();
    });
    EXPECT_EQ(printed, "");

    // The key stands in front, and six steps of five fields follow, 31 values in all. A step too
    // many or too few in the descriptor would also change the text.
    std::string found = "1";
    for (const wait_step &step : *pt_tab_wtd[1])
        found += " " + values(step.ewt, step.number, step.guide, step.timer, step.diffusions);
    EXPECT_EQ(found, counted(31));
    for (int n = 0; n < guide_steps; ++n) {
        const wait_descriptor &of = *pt_tab_wtd[2 + n];
        EXPECT_EQ(values(of[1].cut, of[2].cut, of[3].cut, of[4].cut, of[5].cut, of[6].cut),
                  flag(n, guide_steps));
    }
    const emergency_list &list = *pt_tab_pil_emer_list[1];
    EXPECT_EQ(values(list.name, list.active, pt_tab_pil_emer_list[2]->active, list.pilot_list.head()->key),
              "2 0 1 7");
    EXPECT_EQ(values(pt_tab_ccdcom->appli_id, pt_tab_ccdcom->last_key_id, pt_tab_ccdcom->last_cnx_id),
              counted(3));
    const PiTrkgLim &limit = *pilot_record(1).trunk_limits.head();
    EXPECT_EQ(values(1, limit.key, limit.percent, limit.distributed), "1 2 3 0");
    const PiTrkgLim &shared = *pilot_record(1).trunk_limits.tail();
    EXPECT_EQ(values(shared.key, shared.percent, shared.distributed), "5 60 1");
    // A distributed limit is a PiDisTrkgLim, which adds a count of calls for each node from 0 to
    // last_node. All of them start at zero.
    EXPECT_EQ(std::ranges::count(static_cast<const PiDisTrkgLim &>(shared).calls_by_node, 0), last_node + 1);

    const statistics_pilot &pilot = *pt_tab_pilStat[1];
    EXPECT_EQ(values(1, pilot.numan, pilot.name, pilot.pil_ovfl, pilot.call_tag, pilot.call_prio,
                     pilot.centfrais, pilot.cattax),
              counted(8));
    // The state column, 2 in the counted row, is the index into the guides of the pilot, and 3, 4
    // and 5 are the guide itself.
    const played_guide &guide = pilot.guides[2];
    EXPECT_EQ(values(pilot.call_profile, guide.guide, guide.timer, guide.diffusions), "-1 3 4 5");
    const called_filter &called = *pt_FiltCalled[1];
    EXPECT_EQ(values(1, called.numan, called.entity), counted(3));
    // The counted row holds 4 in public_rerout and is loaded as false; the second row holds 1 and
    // is loaded as true.
    EXPECT_TRUE(!called.public_rerout && pt_FiltCalled[2]->public_rerout);
    const filter_box &by_service = *called.boxes.head(), &by_caller = *pt_FiltCaller[1]->boxes.head();
    // The key joins the service and the state as tens and units: tele_serv 2 and state 3 give 23.
    // The filter of callers below uses index_filt alone as its key.
    EXPECT_EQ(values(by_service.key, by_service.index_filt, by_service.number), "23 4 5");
    EXPECT_EQ(values(by_caller.key, by_caller.index_filt, by_caller.number), "2 2 3");
}

}  // namespace
