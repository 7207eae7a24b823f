/*
 * Keeps copies of primary rules, one per pilot, and of one secondary rule, to be edited apart from
 * the live tables and written back later. Saving fills TabSvPrimDir or TabSvSecDir, the ACD_Modi
 * functions change these copies, and restoring writes them into the live records. A primary copy
 * must exist before it can be edited or restored. The copies carry no rule number, so the caller
 * has to restore to the rule it saved.
 */
#include "acd/rules/saved_rules.h"

#include <algorithm>

#include "acd/numbers.h"

namespace {

// The order must match the initializer in ACD_Save_Prim_Rule, or restoring would put one table's
// content into another.
constexpr std::array tables_of_a_rule = {&PiRuleBox::norm_dir, &PiRuleBox::gfor_dir, &PiRuleBox::bloc_dir};

saved_table copy_of(const typ_PiRule &table) {
    saved_table saved{table.main_guide, table.steps, {}};
    auto place = saved.directions.begin();
    for (const PiRgBox &box : table.rg_list)
        if (place != saved.directions.end())
            *place++ = saved_direction{box.key, box.weight, box.priority, box.dir_closed, box.main_dir};
    return saved;
}

// Boxes are found by group number, not by place. A saved group without a box is passed over, and a
// box without a saved direction stays as it is.
void restore(typ_PiRule &table, const saved_table &saved) {
    table.main_guide = saved.main_guide;
    table.steps = saved.steps;
    for (const std::optional<saved_direction> &direction : saved.directions) {
        PiRgBox *box = direction ? table.rg_list.Get(direction->rg) : nullptr;
        if (box == nullptr) continue;
        box->weight = direction->weight;
        box->priority = direction->priority;
        box->dir_closed = direction->dir_closed;
        box->main_dir = direction->main_dir;
        // The copy holds no rg_closed, so the box starts closed whatever the state of its group.
        box->rg_closed = true;
    }
}

// Relies on DIR_ADD being the first enumerator and DIR_DELETE the last.
bool is_operation(int operation) { return operation >= DIR_ADD && operation <= DIR_DELETE; }
bool is_secondary_rule(int rule) { return record_at(pt_tabSecRule, rule) != nullptr; }

}  // namespace

void ACD_Save_Prim_Rule(int pilot, int rule) {
    const PiRuleBox *box = primary_rule(pilot, rule);
    if (box == nullptr) return;
    TabSvPrimDir[pilot] = saved_primary_rule{
        box->name, {copy_of(box->norm_dir), copy_of(box->gfor_dir), copy_of(box->bloc_dir)}};
}

void ACD_Restore_Prim_Rule(int pilot, int rule) {
    PiRuleBox *box = primary_rule(pilot, rule);
    if (box == nullptr || !TabSvPrimDir[pilot]) return;
    const saved_primary_rule &saved = *TabSvPrimDir[pilot];
    box->name = saved.name;
    for (std::size_t i = 0; i < tables_of_a_rule.size(); ++i)
        restore(box->*tables_of_a_rule[i], saved.tables[i]);
}

void ACD_Modi_Prim_Rule(typ_OperationOnDir operation, int pilot, int rule, int rg, int new_rg) {
    if (!is_operation(operation) || primary_rule(pilot, rule) == nullptr || !TabSvPrimDir[pilot]) return;
    auto &tables = TabSvPrimDir[pilot]->tables;
    // The place found in the normal table is used in all three, so they must hold a group at the
    // same place. DIR_ADD takes the first empty one and does nothing when there is none.
    const auto &normal = tables[0].directions;
    const auto found = std::ranges::find_if(normal, [=](const std::optional<saved_direction> &direction) {
        return operation == DIR_ADD ? !direction : direction && direction->rg == rg;
    });
    if (found == normal.end()) return;
    std::optional<saved_direction> direction;
    if (operation != DIR_DELETE)
        direction =
            saved_direction{static_cast<std::int16_t>(new_rg), 0, lowest_direction_priority, true, true};
    for (saved_table &table : tables) table.directions[found - normal.begin()] = direction;
}

void ACD_Save_Sec_Rule(int rule) {
    if (!is_secondary_rule(rule)) return;
    // Cleared first, so that a direction without record keeps nothing of an earlier save.
    TabSvSecDir = {};
    for (int sec_dir = 0; sec_dir < secondary_directions; ++sec_dir) ACD_Save_Sec_Dir_Rule(rule, sec_dir);
}

void ACD_Save_Sec_Dir_Rule(int rule, int sec_dir) {
    const typSecRule *rules = record_at(pt_tabSecondaryDir, sec_dir);
    if (is_secondary_rule(rule) && rules != nullptr) TabSvSecDir[sec_dir] = (*rules)[rule];
}

void ACD_Restore_Sec_Rule(int rule) {
    if (!is_secondary_rule(rule)) return;
    for (int sec_dir = 0; sec_dir < secondary_directions; ++sec_dir)
        if (typSecRule *rules = pt_tabSecondaryDir[sec_dir]) (*rules)[rule] = TabSvSecDir[sec_dir];
}

void ACD_Modi_Sec_Rule(typ_OperationOnDir operation, int rule, int sec_dir) {
    if (is_operation(operation) && is_secondary_rule(rule) && ACD_SecDirNum(sec_dir))
        TabSvSecDir[sec_dir] = {.in_rule = operation != DIR_DELETE};
}
