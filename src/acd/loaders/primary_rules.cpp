#include "acd/loaders/primary_rules.h"

#include "acd/loaders/loading.h"
#include "acd/numbers.h"
#include "acd/pilots.h"
#include "acd/rules/saved_rules.h"
#include "base/byte.h"
#include "schema/call_distribution.h"

namespace {

constexpr int max_rules = 400, max_directions = 8000;

// TAB_PR_GU has the same 36 columns for each table of a rule. The last step plays on, and cannot be cut.
using guide_row = tab_pr_gui_table;
using number_column = cql_smallint guide_row::*;
struct step_columns {
    cql_char guide_row::*number;
    number_column guide, wtd, timer = nullptr, diffusions = nullptr, cut = nullptr;
};
struct guide_columns {
    number_column guide, timer, diffusions;
    step_columns steps[guide_steps];
};
// clang-format off
#define STEP_BEGINS(n, state) \
    &guide_row::adpa##n##_##state, &guide_row::gpa##n##_##state, &guide_row::wtpa##n##_##state
#define STEP(n, state) \
    {STEP_BEGINS(n, state), &guide_row::tgpa##n##_##state, &guide_row::dgpa##n##_##state, &guide_row::cgpa##n##_##state}
#define GUIDE_COLUMNS(state) \
    {&guide_row::gpr_##state, &guide_row::tgpr_##state, &guide_row::dgpr_##state, \
     {STEP(1, state), STEP(2, state), STEP(3, state), STEP(4, state), STEP(5, state), {STEP_BEGINS(6, state)}}}
// clang-format on

// One of the three tables of a rule: its columns in TAB_PR_GU and TAB_PR_DI, and its words in reports.
using direction_row = tab_pr_dir_table;
struct rule_table {
    typ_PiRule PiRuleBox::*table;
    guide_columns guides;
    cql_smallint direction_row::*priority;
    cql_int direction_row::*weight;
    cql_smallint direction_row::*state, direction_row::*main;
    const char *list_full, *without_descriptor;
};
constexpr rule_table rule_tables[] = {
    {&PiRuleBox::norm_dir, GUIDE_COLUMNS(open), &direction_row::p_open, &direction_row::apdiff_open,
     &direction_row::state_open, &direction_row::used_blo_nor, "Pb upd norm list", "Undef norm wtd"},
    {&PiRuleBox::gfor_dir, GUIDE_COLUMNS(gfo), &direction_row::p_gfor, &direction_row::apdiff_gfor,
     &direction_row::state_gfor, &direction_row::used_blo_gfo, "Pb upd gfor list", "Undef gfor wtd"},
    {&PiRuleBox::bloc_dir, GUIDE_COLUMNS(blo), &direction_row::p_open, &direction_row::apdiff_open,
     &direction_row::state_blo, &direction_row::used_blo_nor, "Pb upd bloc list", "Undef bloc wtd"},
};
#undef GUIDE_COLUMNS
#undef STEP
#undef STEP_BEGINS

void copy_guides(const guide_row &row, const guide_columns &columns, typ_PiRule &table) {
    const auto value = [&](number_column column) -> std::int16_t {
        if (column == nullptr) return 0;
        return row.*column;
    };
    table.main_guide = {value(columns.guide), value(columns.timer), value(columns.diffusions)};
    for (int step = 1; step <= guide_steps; ++step) {
        const step_columns &of = columns.steps[step - 1];
        table.steps[step] = {{value(of.guide), value(of.timer), value(of.diffusions)},
                             conv_char_en_mcdu(row.*of.number),
                             value(of.wtd),
                             value(of.cut) == 1};
    }
}

void add_rule(const guide_row &row) {
    const int pilot = row.pi_id;
    primary_rule_list *&rules = pt_tab_pi_rule[pilot];
    if (rules == nullptr) rules = newtel<primary_rule_list>();
    if (rules == nullptr) return report_no_memory("TAB_PR_GU", pilot + 1000);
    auto *rule = new_box<PiRuleBox>(row.ru_id);
    if (!append_box(*rules, rule, "TAB_PR_GU", pilot + 1000)) return;
    ++PrimRuleNb;
    rule->name = row.ru_name;
    for (const rule_table &table : rule_tables) copy_guides(row, table.guides, rule->*table.table);
}

// False when no further row is to be read.
bool load_rule(const guide_row &row) {
    if (!ACD_PiloGroup(row.pi_id)) {
        report_row("TAB_PR_GU", "Inval pil nb", row.pi_id, row.ru_id);
    } else if (!ACD_PrimRuleNum(row.ru_id)) {
        report_row("TAB_PR_GU", "Inval rule nb", row.pi_id, row.ru_id);
    } else if (PrimRuleNb >= max_rules) {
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

void load_direction(const direction_row &row, int &accepted) {
    const int pilot = row.pi_id, rg = row.rg_id;
    const auto refuse = [&](const char *text) { report_row("TAB_PR_DI", text, pilot, row.ru_id, rg); };
    if (!ACD_PiloGroup(pilot)) return refuse("Inval pil nb");
    PiRuleBox *rule = primary_rule(pilot, row.ru_id);
    if (rule == nullptr) return refuse("Inval rule nb");
    if (!ACD_ReceGroup(rg)) return refuse("Inval queue nb");
    if (RgNotYetUse(pt_tab_pil[pilot], rg)) return refuse("Pil dir not def");
    if (accepted >= max_directions) return refuse("Too much pil rule");

    for (const rule_table &table : rule_tables) {
        auto *direction = new_box<PiRgBox>(rg);
        if (!(rule->*table.table).rg_list.Insert(direction)) {
            freetel(direction);
            return refuse(table.list_full);
        }
        direction->priority = byte(row.*table.priority);
        direction->weight = static_cast<float>(row.*table.weight / 1e6);
        direction->dir_closed = row.*table.state == 0;
        direction->main_dir = row.*table.main == 1;
    }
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
        if (ACD_PrimRule(pilot, rule))
            InitPilotRule(pilot);
        else if (rule != no_primary_rule)
            report_row("TAB_PR_DI", "No rule def", pilot, rule);
    }
}

void checkwtd() {
    for (int pilot = 0; pilot < pilots; ++pilot) {
        if (pt_tab_pi_rule[pilot] == nullptr) continue;
        for (const PiRuleBox &rule : *pt_tab_pi_rule[pilot])
            for (int step = 1; step <= guide_steps; ++step)
                for (const rule_table &table : rule_tables)
                    if (!ACD_CheckWtdNb((rule.*table.table).steps[step].wtd))
                        report_row("TAB_PR_GU", table.without_descriptor, pilot, rule.key, step);
    }
}

}  // namespace

void initPrimRules() {
    pt_tab_pi_rule = {};
    PrimRuleNb = 0;
    if (!initPrimRules_Guide() || !initPrimRules_Dir()) return;
    initPrimRules_Pilot();
    checkwtd();
}

void InitPilotRule(int pilot) {
    typ_pil &record = pilot_record(pilot);
    PiRuleBox *rule = primary_rule(pilot, record.rule_number);
    if (rule == nullptr) return report_row("TAB_PR_DI", "Rule not def", pilot, record.rule_number);
    switch (record.dyn_state) {
        case PI_FORWARDED:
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
    ACD_Save_Prim_Rule(pilot, record.rule_number);
}
