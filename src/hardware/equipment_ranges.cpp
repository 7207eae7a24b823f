/*
 * Gives out runs of tabeqt as block masks: a request becomes a mask of up to 32 blocks, and take
 * slides a window over tabeqt_free until the mask fits. Requests below one block may share one,
 * with tabeqt_left_eqt noting what remains there. Giving back works from the same mask but looks
 * at the entries themselves, so these have to be emptied, as release_resu does, before a block
 * becomes free. Both functions that free blocks also clear the search memory.
 */
#include "hardware/equipment_ranges.h"

#include <algorithm>
#include <unordered_map>

#include "base/byte.h"
#include "base/trace.h"
#include "hardware/equipment_numbers.h"

namespace {

constexpr int most_entries = 512;
// One block for each bit of block_mask; 32 blocks of 16 entries make the 512 of most_entries.
constexpr int group_size = 32;  // blocks

// For each shape of range: no group before this block has room for it. Holds until a block is given back.
std::unordered_map<block_mask, int> searched_up_to;

void check_count(int count) {
    if (count < 1 || count > most_entries) trap();
}

block_mask mask_of(int count) {
    check_count(count);
    // Rounds up: 17 entries need 2 blocks, and all ones shifted right by 30 leave 0b11. A count of
    // 0 would mean a shift by all 32 bits, which is undefined, hence the check before.
    const int blocks = (count + entries_per_block - 1) / entries_per_block;
    return ~block_mask{0} >> (group_size - blocks);
}

block_mask mask_of(int count, int first, int last) {
    if (count == 0) count = 1;
    if (count >= first || first >= last || last > most_entries) trap();
    // For 24 entries and 64 to 108, the start gives 0x3; the 45 others need 3 blocks, shifted by
    // 64 / 16 = 4, so the mask is 0x3 | 0x70 = 0x73.
    return mask_of(count) | mask_of(last - first + 1) << first / entries_per_block;
}

int take(block_mask mask, block_mask *given) {
    if (given != nullptr) *given = mask;
    const auto is_free = [](int block) { return tabeqt_free.contains(block) && tabeqt_free[block]; };

    // A reference, so the loop below moves the remembered group along. After a failure it stays
    // behind the last block, and the same shape fails at once until blocks are given back.
    int &group = searched_up_to[mask];
    block_mask free = 0;  // of the group's blocks
    // Loaded one bit too high, because the loop shifts before it compares. Blocks outside the
    // table count as taken, which keeps a range from running over its end.
    for (int i = 0; i < group_size - 1; ++i) free |= block_mask{is_free(group + i)} << (i + 1);
    for (; tabeqt_free.contains(group); ++group) {
        free = free >> 1 | block_mask{is_free(group + group_size - 1)} << (group_size - 1);
        if ((free & mask) == mask) break;
    }
    if (!tabeqt_free.contains(group)) return -1;
    for (int i = group_size - 1; i >= 0; --i) {
        if (!has_bit(mask, i)) continue;
        Trace("find_tabeqt_bitmap p_setbits %d = 0\n", group + i);
        tabeqt_free[group + i] = false;
        std::fill_n(&tabeqt[(group + i) * entries_per_block], entries_per_block, -1);
    }
    Trace("find_tabeqt_bitmap return %d\n", group * entries_per_block);
    return group * entries_per_block;
}

bool is_tabeqt_free(int block) {
    const std::int32_t *entries = &tabeqt[block * entries_per_block];
    return std::all_of(entries, entries + entries_per_block, [](int entry) { return entry == -1; });
}

// Notes how many entries a block has left after `count` were given out from `index` on; returns the index.
int leave_in_block(int index, int count, int left) {
    const int block = index / entries_per_block;
    tabeqt_left_eqt[block] = static_cast<std::int16_t>(left);
    Trace("find_in_busy_tabeqt nb=%d return=%d LEFT[%d]=%d\n", count, index, block, left);
    return index;
}

// Room for some entries in a block that has been given out.
int find_in_busy_tabeqt(int count) {
    for (int block = 0; block <= tabeqt_left_eqt.highest(); ++block) {
        if (tabeqt_left_eqt[block] < count) continue;
        const std::int32_t *begin = &tabeqt[block * entries_per_block], *end = begin + entries_per_block;
        // The number left is not enough, as the empty entries must follow each other. A caller has
        // to fill its entries before the next small request, or the same room is found again.
        const std::int32_t *room = std::search_n(begin, end, count, -1);
        if (room == end) continue;
        return leave_in_block(block * entries_per_block + static_cast<int>(room - begin), count,
                              tabeqt_left_eqt[block] - count);
    }
    return -1;
}

}  // namespace

void free_all_ranges() {
    std::fill(tabeqt.begin(), tabeqt.end(), -1);
    std::fill(tabeqt_free.begin(), tabeqt_free.end(), true);
    std::fill(tabeqt_left_eqt.begin(), tabeqt_left_eqt.end(), 0);
    searched_up_to.clear();
}

int find_tabeqt_nb(int count, block_mask *mask) {
    Trace("find_tabeqt_nb nb=%d\n", count);
    return take(mask_of(count), mask);
}

int find_tabeqt_rg(int count, int first, int last, block_mask *mask) {
    Trace("find_tabeqt_rg nb=%d rb=%d re=%d\n", count, first, last);
    return take(mask_of(count, first, last), mask);
}

int find_tabeqt_nb_in_used_bloc(int count, block_mask *mask) {
    const block_mask whole = mask_of(count);
    if (mask != nullptr) *mask = whole;
    if (count < entries_per_block)
        if (const int index = find_in_busy_tabeqt(count); index >= 0) return index;
    Trace("find_tabeqt_nb_in_used_bloc nb=%d\n", count);
    const int index = take(whole, nullptr);
    return index < 0 ? index : leave_in_block(index, count, entries_per_block - count);
}

void free_tabeqt_bitmap(int index, block_mask mask) {
    // Ranges inside a block end here, and so does the -1 of a failed search, since -1 % 16 is -1.
    if (index % entries_per_block != 0) return;
    const int group = index / entries_per_block;
    if (!tabeqt_free.contains(group)) trap();
    for (int i = 0; i < group_size; ++i) {
        if (!has_bit(mask, i) || !tabeqt_free.contains(group + i) || !is_tabeqt_free(group + i)) continue;
        tabeqt_free[group + i] = true;
        // A count left standing would let find_in_busy_tabeqt hand out entries of a block that is
        // free.
        tabeqt_left_eqt[group + i] = 0;
        Trace("free_tabeqt_bitmap p_setbits %d = 1 tabeqt_left_eqt=0\n", group + i);
    }
    searched_up_to.clear();
}

void free_tabeqt_nb(int index, int count) { free_tabeqt_bitmap(index, mask_of(count)); }

void free_tabeqt_rg(int index, int count, int first, int last) {
    free_tabeqt_bitmap(index, mask_of(count, first, last));
}

void release_resu(int first, int last, bool clear) {
    for (int index = first; index <= last; ++index) {
        std::int32_t &entry = tabeqt[index];
        if (entry != -1 && clear) {
            tabadrphy[entry] = released_address;
            it1_local[entry] = no_time_slot;  // the channels of accesses rely on it
            // Entry still holds the number here; it may be overwritten only after this call.
            release_neqt(entry);
        }
        entry = -1;
    }
}

int equipment_in_range(int crystal, int coupler, int sub_address, int terminal) {
    const coupleur_rout &place = varcpl_rout[crystal][coupler];
    const int range = sub_address == 0 ? place.ind_eqt_cpl : place.ind_eqt_sub;
    if (range < 0 || terminal < 0 || !tabeqt.contains(range + terminal)) return -1;
    const int neqt = tabeqt[range + terminal];
    if (!tabadrphy.contains(neqt)) return -1;
    const physical_address &address = tabadrphy[neqt];
    return address.crystal == crystal && address.coupler == coupler && address.terminal == terminal ? neqt
                                                                                                    : -1;
}
