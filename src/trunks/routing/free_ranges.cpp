/*
 * Keeps named number ranges in freeRangeList, where an empty name marks a free entry. The loading
 * step counts the rows, sizes the list and fills it from the front; the running exchange then
 * inserts and deletes by name. Both ways of adding go through store, which enlarges the list when
 * the entry lies behind its end.
 */
#include "trunks/routing/free_ranges.h"

#include <algorithm>
#include <cstdio>
#include <string>
#include <unordered_set>

#include "base/incidents.h"
#include "check/row_loop.h"
#include "schema/numbering.h"

namespace {

// The result is above count even at a multiple of the step: 31 gives 32, and 32 gives 64.
int capacity_for(int count) {
    constexpr int step = 32;
    return (count / step + 1) * step;
}

int capacity() { return freeRangeList.highest() + 1; }

}  // namespace

void init_freelist(int count) {
    if (!freeRangeList.allocate(0, capacity_for(count) - 1)) __CHECK__();
}

bool extend_freelist(int count) {
    if (capacity() >= capacity_for(count)) return true;
    remanent_table<free_range> larger;
    if (!larger.allocate(0, capacity_for(count) - 1)) return false;
    std::ranges::copy(freeRangeList, larger.begin());
    freetel(freeRangeList.begin());
    freeRangeList = larger;
    // Entries without a name, both new and deleted ones, get the default values, among them
    // priority 64.
    for (free_range &range : freeRangeList)
        if (range.name.empty()) range = {};
    return true;
}

int get_freelist_key(std::string_view name) {
    const auto found =
        std::ranges::find_if(freeRangeList, [&](const free_range &range) { return range.name == name; });
    return found == freeRangeList.end() ? -1 : static_cast<int>(found - freeRangeList.begin());
}

// Stores a range in a free entry, or in a new one behind the last.
static freelist_answer store(int entry, const free_range &range) {
    // An entry equal to the capacity is the one behind the last. With 32 entries, room is asked
    // for 33, which gives 64.
    if (!freeRangeList.contains(entry) && !extend_freelist(capacity() + 1)) return freelist_full;
    freeRangeList[entry] = range;
    return freelist_done;
}

freelist_answer insert_freelist(const free_range &range) {
    if (get_freelist_key(range.name) != -1) return freelist_name_taken;
    // A free entry has an empty name, so the search by name finds the first of them too.
    const int free = get_freelist_key("");
    return store(free == -1 ? capacity() : free, range);
}

bool delete_freelist(std::string_view name) {
    const int entry = get_freelist_key(name);
    // The name becomes empty, which frees the entry. The others keep their places, so their keys
    // stay valid.
    if (entry != -1) freeRangeList[entry] = {.priority = 0};
    return entry != -1;
}

void initfreelist() {
    constexpr int spare_entries = 5;
    std::int32_t rows = 0;
    if (sql2("SELECT COUNT (*) INTO FROM FREERGL ;", {rows}) < 0) return report_unreadable("FREERGL");
    init_freelist(rows + spare_entries);
    // insert_freelist searches the list for every range: for thousands of rows that takes too long.
    std::unordered_set<std::string> names{""};
    int next = 0;
    freelist_table row;
    load_rows(row, "FREERGL", [&] {
        const free_range range{row.name.c_str(), row.begin_range.c_str(), row.end_range.c_str(),
                               row.priority,     row.digit_range,         row.resp_size};
        // Checks the name as the range holds it and not as the row does, since that is the form
        // get_freelist_key compares.
        const freelist_answer answer =
            names.insert(range.name.c_str()).second ? store(next, range) : freelist_name_taken;
        // The position moves on after a success alone, so refused rows leave no gaps.
        if (answer == freelist_done)
            ++next;
        else
            std::printf("can not insert free list %s st %d\n", row.name.c_str(), answer);
    });
}
