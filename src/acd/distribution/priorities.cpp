/*
 * Derives from the directions of a resource group the range of its priorities and the groups
 * connected with it. The latter is a breadth-first search that alternates between two lists: the
 * floatHead of each marks the first group not yet expanded, and null means nothing new. The list
 * of resource groups must hold the starting group, marked, before initListFWTForMyRgLogNum is
 * called.
 */
#include "acd/distribution/priorities.h"

#include <algorithm>
#include <array>
#include <utility>

#include "acd/numbers.h"

namespace {

bool has_own_agents(int pg) {
    return ACD_TypeProcGroup(pg, pg_agents) || ACD_TypeProcGroup(pg, pg_voice_servers);
}
bool holds_calls(int rg) { return ACD_IsRgGroupTypeNormal(rg) || ACD_IsRgGroupTypeVirtual(rg); }

// Moves the mark of `from` to its end, and appends to `to` the groups, not yet there, that the directions of
// those passed lead to and that `counts` accepts.
template <class Directions, class Counts>
bool expand(HeadFloatList<Box> &from, HeadFloatList<Box> &to, Directions directions_of, Counts counts) {
    // One table serves both kinds of group, as the assertion permits. is_new also marks, so a
    // group that `counts` refuses is not put to it again in this round.
    std::array<bool, resource_groups> seen{};
    static_assert(processing_groups <= resource_groups);
    const auto is_new = [&seen](int key) {
        return is_below(key, resource_groups) && !std::exchange(seen[key], true);
    };
    for (const Box &box : to) is_new(box.key);
    // A full list has every group.
    for (const Box *box = from.floatHead; box != nullptr && !to.full(); box = box->next)
        for (const DirBox &direction : directions_of(box->key)) {
            if (!is_new(direction.key) || !counts(direction.key)) continue;
            Box *added = new_box(direction.key);
            if (!to.Insert(added)) return false;
            // The first group added becomes the mark from which the opposite expansion starts.
            if (to.floatHead == nullptr) to.floatHead = added;
        }
    from.floatHead = nullptr;
    return true;
}

bool has_lists(const typ_rg &group) { return group.fwt_rg_list && group.fwt_pg_list; }

}  // namespace

void ACD_ACRGetMinMaxPriorityByRg(int rg, int priority) {
    typ_rg &group = resource_group(rg);
    // Limited before the conversion: 200 becomes 127 instead of wrapping to -56.
    const auto limited = static_cast<std::int8_t>(std::clamp<int>(priority, INT8_MIN, INT8_MAX));
    group.highest_priority = std::max(group.highest_priority, limited);
    group.lowest_priority = std::min(group.lowest_priority, limited);
}

void ACD_ACRUpdateUpDirPriority(int rg) {
    if (!holds_calls(rg)) return;
    typ_rg &group = resource_group(rg);
    // The two starting values remain when no rule is in force or no direction counts.
    group.highest_priority = -1;
    group.lowest_priority = lowest_direction_priority;
    if (!is_secondary_rule_in_force()) return;
    for (const DirBox &direction : group.pg_dir_list) {
        if (!has_own_agents(direction.key)) continue;
        const sec_rule_entry *entry = current_sec_entry(direction.sec_dir);
        const int prio_up = entry == nullptr ? lowest_direction_priority : entry->prio_up;
        // Limited while still a float, as converting a value beyond the range of int is undefined.
        // The fraction goes before the multiplication: 2.7 with a prio_up of 3 gives 6, not 8.
        const float factor = std::clamp<float>(processing_group(direction.key).ksec1, INT8_MIN, INT8_MAX);
        ACD_ACRGetMinMaxPriorityByRg(rg, static_cast<int>(factor) * prio_up);
    }
}

bool UpdateListFWTPgPerRg(int rg) {
    typ_rg &group = resource_group(rg);
    const auto directions = [](int other) -> auto & { return resource_group(other).pg_dir_list; };
    return has_lists(group) && expand(*group.fwt_rg_list, *group.fwt_pg_list, directions, has_own_agents);
}

bool UpdateListFWTRgPerPg(int rg, bool *found_waiting_room) {
    typ_rg &group = resource_group(rg);
    const auto directions = [](int pg) -> auto & { return processing_group(pg).rg_dir_list; };
    const auto counts = [found_waiting_room](int other) {
        *found_waiting_room |= routes_by_skills(other);
        return holds_calls(other);
    };
    return has_lists(group) && expand(*group.fwt_pg_list, *group.fwt_rg_list, directions, counts);
}

bool initListFWTForMyRgLogNum(int rg, std::bitset<resource_groups> *without_room) {
    // The group itself is in its list already, so `expand` does not put it to the check for
    // waiting rooms; it is judged here.
    bool has_waiting_room = routes_by_skills(rg);
    // Ends with the round that finds no new resource group. If 1 leads to processing group 5, and
    // that to 1 and 2, the first round adds 2 and marks it; the second adds nothing if 2 leads to
    // 5 alone.
    do {
        if (!UpdateListFWTPgPerRg(rg) || !UpdateListFWTRgPerPg(rg, &has_waiting_room)) return false;
    } while (resource_group(rg).fwt_rg_list->floatHead != nullptr);
    if (has_waiting_room) return true;
    if (without_room != nullptr)
        for (const Box &member : *resource_group(rg).fwt_rg_list) without_room->set(member.key);
    ACD_RazListFWT(rg);
    return true;
}

void ACD_RazListFWT(int rg) {
    typ_rg &group = resource_group(rg);
    if (!has_lists(group)) return;
    for (HeadFloatList<Box> *list : {&*group.fwt_rg_list, &*group.fwt_pg_list}) {
        list->DeleteAllBoxes();
        // The boxes are gone, and a mark left behind would point to one of them.
        list->floatHead = nullptr;
    }
}
