/*
 * Keeps the used abbreviated entries sorted by number, so that a dialled number is matched by
 * binary search. The index holds entry numbers only, and comparisons read the numbers from
 * tchifabr; both must agree again before the next search. After loading, the used entries are
 * listed and sorted once, and later changes insert or remove a single place.
 */
#include "trunks/abbreviated_index.h"

#include <algorithm>
#include <array>
#include <utility>
#include <vector>

namespace {

// A number as it is ordered: its length, then its dial characters.
using order_key = std::array<char, 31>;

// "45" becomes 2, '4', '5' and zeros. With the length in front, "45" sorts before "120".
order_key key_of(const BTYRQ_numunpack_TA1D &number, int length) {
    order_key key{static_cast<char>(length)};
    for (int i = 0; i < length && i < 30; ++i) key[i + 1] = Cvt_Digit_Type_To_Char(number.digits[i]);
    return key;
}
order_key key_of(const BTYRQ_numpack_TA1D &number, int length) {
    return key_of(depact(number, length), length);
}
order_key key_of(int entry) { return key_of(tchifabr[entry].numero, tchifabr[entry].length); }

// The places of the entries with a number; where they would be when there is none.
std::pair<std::int16_t *, std::int16_t *> places_of(const order_key &searched) {
    // Both searches rely on the index being sorted by what tchifabr holds now.
    std::int16_t *first = tchifabr_sort.entries.begin(), *end = first + tchifabr_sort.count;
    return {std::lower_bound(first, end, searched,
                             [](int entry, const order_key &key) { return key_of(entry) < key; }),
            std::upper_bound(first, end, searched,
                             [](const order_key &key, int entry) { return key < key_of(entry); })};
}

}  // namespace

void Initialyze_Sorted_Abv_Entry() {
    tchifabr_sort.count = 0;
    for (int entry = tchifabr.lowest(); entry <= tchifabr.highest(); ++entry)
        if (tchifabr[entry].length != 0)
            tchifabr_sort.entries[tchifabr_sort.count++] = static_cast<std::int16_t>(entry);
}

void Run_Abv_Shell_Sort() {
    // Each key is made once here, not at every comparison. Entries with equal numbers keep their
    // table order.
    std::vector<std::pair<order_key, std::int16_t>> sorted;
    sorted.reserve(tchifabr_sort.count);
    for (int i = 0; i < tchifabr_sort.count; ++i)
        sorted.emplace_back(key_of(tchifabr_sort.entries[i]), tchifabr_sort.entries[i]);
    std::ranges::stable_sort(sorted, {}, [](const auto &place) -> const order_key & { return place.first; });
    std::transform(sorted.begin(), sorted.end(), tchifabr_sort.entries.begin(),
                   [](const auto &place) { return place.second; });
}

bool Create_Sorted_Abv_Entry(const BTYRQ_numpack_TA1D &number, int length, int entry) {
    // `count` is the next place to fill, which lies outside the table when the index is full.
    if (!tchifabr_sort.entries.contains(tchifabr_sort.count)) return false;
    // Behind its equals, so the entry that was there first is still the one that a lookup returns.
    std::int16_t *place = places_of(key_of(number, length)).second;
    std::int16_t *end = tchifabr_sort.entries.begin() + tchifabr_sort.count++;
    // From the back, because the two ranges overlap.
    std::move_backward(place, end, end + 1);
    *place = static_cast<std::int16_t>(entry);
    return true;
}

bool Delete_Sorted_Abv_Entry(const BTYRQ_numpack_TA1D &number, int length, int entry) {
    // tchifabr must still hold the old number of the entry here, or the search misses it.
    const auto [first, last] = places_of(key_of(number, length));
    std::int16_t *place = std::find(first, last, entry);
    if (place == last) return false;
    std::move(place + 1, tchifabr_sort.entries.begin() + tchifabr_sort.count--, place);
    return true;
}

bool Modify_Sorted_Abv_Entry(const BTYRQ_numpack_TA1D &old_number, int old_length,
                             const BTYRQ_numpack_TA1D &new_number, int new_length, int entry) {
    // The removal frees the place that the insertion needs. When the entry is not found, nothing
    // is inserted.
    return Delete_Sorted_Abv_Entry(old_number, old_length, entry) &&
           Create_Sorted_Abv_Entry(new_number, new_length, entry);
}

bool Get_Sorted_Abv_Entry(const BTYRQ_numunpack_TA1D &dialled, int length, std::int16_t *entry,
                          std::int16_t *rest) {
    // With only "45" known, "4500" is tried as 4500, 450 and 45, which leaves 2 digits. A key has
    // room for 30. Without a match `entry` and `rest` stay as they were.
    for (int used = std::min(length, 30); used > 0; --used) {
        const auto [first, last] = places_of(key_of(dialled, used));
        if (first == last) continue;
        *entry = *first;
        *rest = static_cast<std::int16_t>(length - used);
        return true;
    }
    return false;
}

int get_idx_abr_with_numan(const BTYRQ_abpqmcdu_TA1D &numan) {
    // Goes through the table, as the index has another order; the lowest entry wins.
    for (int entry = tchifabr.lowest(); entry <= tchifabr.highest(); ++entry)
        if (tchifabr[entry].mcdu_disa == numan) return entry;
    return -1;
}
