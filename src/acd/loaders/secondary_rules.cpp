/*
 * Builds the secondary rules, which set priorities and limits for each direction, a pair of
 * resource group and processing group. The directions are numbered first in tabSecDir; each
 * TAB_SR_DI row then uses that number to find the entry of its rule, and TAB_SR_ST adds the names
 * and the rule in force. Finally the directions are linked into lists at both ends, the openings
 * are worked out and the rule in force is saved. Both sorts of groups must be loaded beforehand.
 */
#include "acd/loaders/secondary_rules.h"

#include <algorithm>
#include <bitset>

#include "acd/distribution/group_options.h"
#include "acd/distribution/openings.h"
#include "acd/loaders/loading.h"
#include "acd/numbers.h"
#include "acd/resource_groups.h"
#include "acd/rules/saved_rules.h"
#include "base/byte.h"
#include "schema/call_distribution.h"

namespace {

// The resource groups that TAB_SR_DI names. The others get no directions.
using ruled_groups = std::bitset<resource_groups>;

// Numbers run on across the groups: if the first one lists two processing groups, they get 0 and
// 1, and the next group starts at 2.
void inittabSecDir() {
    for (auto &of_group : tabSecDir) std::fill(of_group.begin(), of_group.end(), -1);
    std::int16_t next = 0;
    for (int rg = 0; rg < resource_groups; ++rg) {
        if (!ACD_ReceGroup(rg)) continue;
        for (const int pg : resource_group(rg).pg_slots) {
            if (!ACD_ProcGroupNum(pg)) continue;
            // The pairs not reached keep -1, and build_directions skips those.
            if (next == secondary_directions) return report_row("TAB_SR_DI", "Too much sec dir");
            tabSecDir[rg][pg] = next++;
        }
    }
}

void load_direction(const tab_sr_dir_table &row, ruled_groups &ruled) {
    const int rule = row.ru_id, rg = row.rg_id, pg = row.pg_id;
    const auto refuse = [&](const char *text) { report_row("TAB_SR_DI", text, rule, rg, pg); };
    if (!ACD_SecRuleNum(rule)) return refuse("Inval Rule lognum");
    if (!ACD_ReceGroup(rg)) return refuse("Inval WQ lognum");
    // Marked before the processing group is checked, so even a row refused below makes its
    // resource group a ruled one.
    ruled.set(rg);
    if (!ACD_ProcGroup(pg)) return refuse("Inval PG lognum");
    if (PgNotYetUse(pt_tab_rg[rg], pg)) return refuse("Dir not def");

    const int direction = tabSecDir[rg][pg];
    if (!ACD_SecDirNum(direction)) return report_row("TAB_SR_DI", "Rule Anc not init", rule);
    // All rules of a direction share one object, made at the first row that needs it and indexed
    // by rule number.
    typSecRule *&rules = pt_tabSecondaryDir[direction];
    if (rules == nullptr) rules = newtel<typSecRule>();
    if (rules == nullptr) return report_no_memory("TAB_SR_DI", rule + 3000);

    sec_rule_entry &entry = (*rules)[rule];
    // A filled entry is never overwritten: the first row for a rule and direction holds.
    if (entry.in_rule) return report_row("TAB_SR_DI", "Dir twice def", rule);
    // The columns use other units: an ardiff of 500000 becomes 0.5, and an armin of 57 becomes 5,
    // its tenths dropped.
    entry = {.pltrdiff = row.pltrdiff * 100.0F,
             .ardiff = static_cast<float>(row.ardiff / 1e6),
             .armin = static_cast<std::int16_t>(row.armin / 10),
             .apmin = static_cast<std::int16_t>(row.apmin / 10),
             .prio_dw = byte(row.prio_dw),
             .prio_up = byte(row.prio_up),
             .pg_closed = true,
             .dir_closed = row.state == 0,
             .in_rule = true};
}

bool initSecRules_Dir(ruled_groups &ruled) {
    tab_sr_dir_table row;
    return load_rows(row, "TAB_SR_DI", [&] { load_direction(row, ruled); }) >= 0;
}

void load_rule(const tab_sr_st_table &row) {
    const int rule = row.ru_id;
    if (!ACD_SecRuleNum(rule)) return report_row("TAB_SR_ST", "Inval rule lognum", rule);
    // State 1 marks the rule in force, and there can be one only. A second such row is refused
    // whole, so its rule gets no name either.
    if (row.state == 1) {
        if (SecondaryRuleNumber != -1) return report_row("TAB_SR_ST", "Dble dis rule def", rule);
        SecondaryRuleNumber = row.ru_id;
    }
    string16 *&name = pt_tabSecRule[rule];
    if (name == nullptr) name = newtel<string16>();
    if (name == nullptr) return report_no_memory("TAB_SR_ST");
    *name = row.ru_name;
}

bool initSecRules_Com() {
    tab_sr_st_table row;
    return load_rows(row, "TAB_SR_ST", [&] { load_rule(row); }) >= 0;
}

// A waiting room asks each node for agents once.
void check_BDHba15258(int pg, int rg) {
    if (ACD_RgGroupType(rg) != rg_waiting_room || ACD_PgGroupType(pg) != pg_remote) return;
    const int node = NodeReachableByRemPg(pg);
    // A node of -1 means that none is known, and there is nothing to compare.
    if (node != -1 && IsNodeReachableByWR(node, rg, pg))
        report_row("TAB_SR_DI", "node reached twice", node, rg);
}

bool add_direction(BasicList<DirBox> &list, int other_end, int direction, int info) {
    DirBox *box = new_box<DirBox>(other_end);
    // Leads from the list entry back to the data of the direction in pt_tabSecondaryDir.
    if (box != nullptr) box->sec_dir = static_cast<std::int16_t>(direction);
    return append_box(list, box, "TAB_SR_DI", info, info);
}

// Ends at the first list that is full.
void build_directions(const ruled_groups &ruled) {
    for (int rg = 0; rg < resource_groups; ++rg) {
        if (!ruled[rg]) continue;
        for (int pg = 0; pg <= pt_tab_pg.highest(); ++pg) {
            const int direction = tabSecDir[rg][pg];
            if (direction == -1 || !ACD_ProcGroup(pg)) continue;
            // Both ends get the same direction number and so share one set of rule data. If the
            // first list refuses its entry, the second is not touched.
            const bool built = add_direction(resource_group(rg).pg_dir_list, pg, direction, rg + 2000) &&
                               add_direction(processing_group(pg).rg_dir_list, rg, direction, rg + 1000);
            check_BDHba15258(pg, rg);
            if (!built) return;
        }
    }
}

}  // namespace

void initSecRules() {
    pt_tabSecRule = {};
    pt_tabSecondaryDir = {};
    SecondaryRuleNumber = -1;
    inittabSecDir();
    ruled_groups ruled;
    // If either table fails, no lists are built, no opening is worked out and no rule is saved.
    if (!initSecRules_Dir(ruled) || !initSecRules_Com()) return;
    build_directions(ruled);
    for (int pg = 0; pg <= pt_tab_pg.highest(); ++pg)
        if (ACD_ProcGroup(pg)) PG_Opening(pg);
    // Still -1 when no accepted row had state 1; then there is nothing to save.
    if (SecondaryRuleNumber != -1) ACD_Save_Sec_Rule(SecondaryRuleNumber);
}

// A rule counts as present once TAB_SR_ST has given it a name; directions alone do not make one.
bool ACD_IsThereASecRule() {
    return std::any_of(pt_tabSecRule.begin(), pt_tabSecRule.end(),
                       [](const string16 *name) { return name != nullptr; });
}
