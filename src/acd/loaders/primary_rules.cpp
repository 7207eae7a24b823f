/*
 * Turns the rows of TAB_PR_GU and TAB_PR_DI into the primary rules of the pilots. The first table
 * makes the rule boxes with their guides, and the second adds resource groups to the three
 * direction tables of boxes that exist by then, so the order is fixed. Each pilot is afterwards
 * pointed at the one of those tables that fits its state, and the waiting-time numbers of the
 * steps are checked last. A bad row is reported and skipped, while a failed read of either table
 * ends the loading before a pilot is put under a rule.
 */
#include "acd/loaders/primary_rules.h"

#include "acd/loaders/loading.h"
#include "acd/numbers.h"
#include "acd/pilots.h"
#include "acd/rules/saved_rules.h"
#include "schema/call_distribution.h"

namespace {

constexpr int max_rules = 400, max_directions = 8000;

using guide_row = tab_pr_gui_table;
using direction_row = tab_pr_dir_table;

// Only a cut of exactly 1 makes the step cuttable; any other column value counts as no.
guide_step step_of(const char *number, played_guide guide, std::int16_t wtd, int cut) {
    return {guide, conv_char_en_mcdu(number), wtd, cut == 1};
}

// The last step plays on, and cannot be cut.
guide_step last_step_of(const char *number, std::int16_t guide, std::int16_t wtd) {
    // Step 6 has no tgpa or dgpa column, so the other members of the guide keep their defaults.
    // The 0 gives a step that is not cuttable.
    return step_of(number, {.guide = guide}, wtd, 0);
}

// The three copy functions differ only in the column suffix: _open goes to norm_dir, _gfo to
// gfor_dir and _blo to bloc_dir. Steps are counted from 1, like the columns, and checkwtd starts
// there too; entry 0 is not written.
void copy_open_guides(const guide_row &row, typ_PiRule &table) {
    table.main_guide = {row.gpr_open, row.tgpr_open, row.dgpr_open};
    table.steps[1] = step_of(row.adpa1_open, {row.gpa1_open, row.tgpa1_open, row.dgpa1_open}, row.wtpa1_open,
                             row.cgpa1_open);
    table.steps[2] = step_of(row.adpa2_open, {row.gpa2_open, row.tgpa2_open, row.dgpa2_open}, row.wtpa2_open,
                             row.cgpa2_open);
    table.steps[3] = step_of(row.adpa3_open, {row.gpa3_open, row.tgpa3_open, row.dgpa3_open}, row.wtpa3_open,
                             row.cgpa3_open);
    table.steps[4] = step_of(row.adpa4_open, {row.gpa4_open, row.tgpa4_open, row.dgpa4_open}, row.wtpa4_open,
                             row.cgpa4_open);
    table.steps[5] = step_of(row.adpa5_open, {row.gpa5_open, row.tgpa5_open, row.dgpa5_open}, row.wtpa5_open,
                             row.cgpa5_open);
    table.steps[6] = last_step_of(row.adpa6_open, row.gpa6_open, row.wtpa6_open);
}

void copy_forwarding_guides(const guide_row &row, typ_PiRule &table) {
    table.main_guide = {row.gpr_gfo, row.tgpr_gfo, row.dgpr_gfo};
    table.steps[1] =
        step_of(row.adpa1_gfo, {row.gpa1_gfo, row.tgpa1_gfo, row.dgpa1_gfo}, row.wtpa1_gfo, row.cgpa1_gfo);
    table.steps[2] =
        step_of(row.adpa2_gfo, {row.gpa2_gfo, row.tgpa2_gfo, row.dgpa2_gfo}, row.wtpa2_gfo, row.cgpa2_gfo);
    table.steps[3] =
        step_of(row.adpa3_gfo, {row.gpa3_gfo, row.tgpa3_gfo, row.dgpa3_gfo}, row.wtpa3_gfo, row.cgpa3_gfo);
    table.steps[4] =
        step_of(row.adpa4_gfo, {row.gpa4_gfo, row.tgpa4_gfo, row.dgpa4_gfo}, row.wtpa4_gfo, row.cgpa4_gfo);
    table.steps[5] =
        step_of(row.adpa5_gfo, {row.gpa5_gfo, row.tgpa5_gfo, row.dgpa5_gfo}, row.wtpa5_gfo, row.cgpa5_gfo);
    table.steps[6] = last_step_of(row.adpa6_gfo, row.gpa6_gfo, row.wtpa6_gfo);
}

void copy_blocked_guides(const guide_row &row, typ_PiRule &table) {
    table.main_guide = {row.gpr_blo, row.tgpr_blo, row.dgpr_blo};
    table.steps[1] =
        step_of(row.adpa1_blo, {row.gpa1_blo, row.tgpa1_blo, row.dgpa1_blo}, row.wtpa1_blo, row.cgpa1_blo);
    table.steps[2] =
        step_of(row.adpa2_blo, {row.gpa2_blo, row.tgpa2_blo, row.dgpa2_blo}, row.wtpa2_blo, row.cgpa2_blo);
    table.steps[3] =
        step_of(row.adpa3_blo, {row.gpa3_blo, row.tgpa3_blo, row.dgpa3_blo}, row.wtpa3_blo, row.cgpa3_blo);
    table.steps[4] =
        step_of(row.adpa4_blo, {row.gpa4_blo, row.tgpa4_blo, row.dgpa4_blo}, row.wtpa4_blo, row.cgpa4_blo);
    table.steps[5] =
        step_of(row.adpa5_blo, {row.gpa5_blo, row.tgpa5_blo, row.dgpa5_blo}, row.wtpa5_blo, row.cgpa5_blo);
    table.steps[6] = last_step_of(row.adpa6_blo, row.gpa6_blo, row.wtpa6_blo);
}

void add_rule(const guide_row &row) {
    const int pilot = row.pi_id;
    // A reference into the table, so the list made for the first rule of a pilot is stored there
    // at once and later rows of that pilot find it.
    primary_rule_list *&rules = pt_tab_pi_rule[pilot];
    if (rules == nullptr) rules = newtel<primary_rule_list>();
    if (rules == nullptr) return report_no_memory("TAB_PR_GU", pilot + 1000);
    auto *rule = new_box<PiRuleBox>(row.ru_id);
    if (!append_box(*rules, rule, "TAB_PR_GU", pilot + 1000)) return;
    // Counted only once the box is in the list. The count runs over all pilots together, which is
    // how load_rule compares it with max_rules.
    ++PrimRuleNb;
    rule->name = row.ru_name;
    copy_open_guides(row, rule->norm_dir);
    copy_forwarding_guides(row, rule->gfor_dir);
    copy_blocked_guides(row, rule->bloc_dir);
}

// False when no further row is to be read.
bool load_rule(const guide_row &row) {
    if (!ACD_PiloGroup(row.pi_id)) {
        report_row("TAB_PR_GU", "Inval pil nb", row.pi_id, row.ru_id);
    } else if (!ACD_PrimRuleNum(row.ru_id)) {
        report_row("TAB_PR_GU", "Inval rule nb", row.pi_id, row.ru_id);
    } else if (PrimRuleNb >= max_rules) {
        // With 400 rules accepted, the next row with valid numbers finds PrimRuleNb at 400 and
        // ends the reading. Rows with a bad pilot or rule number are reported before the limit is
        // looked at.
        report_row("TAB_PR_GU", "Too much rule", row.pi_id);
        return false;
    } else {
        add_rule(row);
    }
    return true;
}

bool initPrimRules_Guide() {
    guide_row row;
    return load_rows(row, "TAB_PR_GU", [&] { return load_rule(row); }) >= 0;
}

// The checks go from the pilot inwards, because each relies on the one before: the pilot must
// exist before its rule is looked up and before pt_tab_pil is used for it.
void load_direction(const direction_row &row, int &accepted) {
    const int pilot = row.pi_id, rg = row.rg_id;
    const auto refuse = [&](const char *text) { report_row("TAB_PR_DI", text, pilot, row.ru_id, rg); };
    if (!ACD_PiloGroup(pilot)) return refuse("Inval pil nb");
    PiRuleBox *rule = primary_rule(pilot, row.ru_id);
    if (rule == nullptr) return refuse("Inval rule nb");
    if (!ACD_ReceGroup(rg)) return refuse("Inval queue nb");
    // A rule may only use a resource group that the pilot itself already lists.
    if (RgNotYetUse(pt_tab_pil[pilot], rg)) return refuse("Pil dir not def");
    // Unlike the limit on rules, this one does not stop the reading, so each further row that gets
    // this far is reported.
    if (accepted >= max_directions) return refuse("Too much pil rule");

    // Weights are stored in millionths: 250000 becomes 0.25. A state of 0 is passed on as true,
    // and the main mark counts only when it is 1.
    const auto add = [&](typ_PiRule &table, int priority, int weight, int state, int main) {
        return ACD_AddPrimDirState(rg, &table, static_cast<float>(weight / 1e6), priority, state == 0,
                                   main == 1);
    };
    if (!add(rule->norm_dir, row.p_open, row.apdiff_open, row.state_open, row.used_blo_nor))
        return refuse("Pb upd norm list");
    if (!add(rule->gfor_dir, row.p_gfor, row.apdiff_gfor, row.state_gfor, row.used_blo_gfo))
        return refuse("Pb upd gfor list");
    // The blocked table shares priority, weight and main mark with the open one; only its state
    // has a column of its own.
    if (!add(rule->bloc_dir, row.p_open, row.apdiff_open, row.state_blo, row.used_blo_nor))
        return refuse("Pb upd bloc list");
    ++accepted;
}

bool initPrimRules_Dir() {
    direction_row row;
    int accepted = 0;
    return load_rows(row, "TAB_PR_DI", [&] { load_direction(row, accepted); }) >= 0;
}

void initPrimRules_Pilot() {
    for (int pilot = 0; pilot < pilots; ++pilot) {
        if (!ACD_PiloGroup(pilot)) continue;
        const int rule = pilot_record(pilot).rule_number;
        // The rule is looked up before the number is compared with no_primary_rule, so a pilot
        // meant to have no rule is passed over silently and only a number that leads nowhere is
        // reported.
        if (ACD_PrimRule(pilot, rule))
            InitPilotRule(pilot);
        else if (rule != no_primary_rule)
            report_row("TAB_PR_DI", "No rule def", pilot, rule);
    }
}

// Only reports: a step with an undefined waiting-time number stays in its rule as it was read.
void checkwtd() {
    for (int pilot = 0; pilot < pilots; ++pilot) {
        if (pt_tab_pi_rule[pilot] == nullptr) continue;
        for (const PiRuleBox &rule : *pt_tab_pi_rule[pilot])
            for (int step = 1; step <= guide_steps; ++step) {
                const auto check = [&](const typ_PiRule &table, const char *undefined) {
                    if (!ACD_CheckWtdNb(table.steps[step].wtd))
                        report_row("TAB_PR_GU", undefined, pilot, rule.key, step);
                };
                check(rule.norm_dir, "Undef norm wtd");
                check(rule.gfor_dir, "Undef gfor wtd");
                check(rule.bloc_dir, "Undef bloc wtd");
            }
    }
}

}  // namespace

void initPrimRules() {
    // Table and counter have to be reset together, or the rules of an earlier load would still
    // count towards max_rules.
    pt_tab_pi_rule = {};
    PrimRuleNb = 0;
    if (!initPrimRules_Guide() || !initPrimRules_Dir()) return;
    initPrimRules_Pilot();
    checkwtd();
}

// The pilot gets a pointer into the box of its rule, not a copy, so that box must stay in place
// while cur_dir refers to it. If the rule is missing, cur_dir and the saved rule are left as they
// were.
void InitPilotRule(int pilot) {
    typ_pil &record = pilot_record(pilot);
    PiRuleBox *rule = primary_rule(pilot, record.rule_number);
    if (rule == nullptr) return report_row("TAB_PR_DI", "Rule not def", pilot, record.rule_number);
    switch (record.dyn_state) {
        case PI_FORWARDED:
            // A forwarded pilot has no direction table, so code that reads cur_dir must expect
            // null.
            record.cur_dir = nullptr;
            break;
        case PI_CLOSED_BLOCKED:
            record.cur_dir = &rule->bloc_dir;
            break;
        case PI_FORWARD_CLOSED:
            record.cur_dir = &rule->gfor_dir;
            break;
        default:
            record.cur_dir = &rule->norm_dir;
    }
    // Reached from each of the states, so a forwarded pilot has its rule saved too.
    ACD_Save_Prim_Rule(pilot, record.rule_number);
}
