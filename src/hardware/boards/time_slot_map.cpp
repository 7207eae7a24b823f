/*
 * Keeps one byte for each slot in the caller's table: the terminal that has the slot, or
 * free_slot. find writes a terminal into a run of free entries and lib frees them again. The
 * queries search that table, so init must come before them.
 */
#include "hardware/boards/time_slot_map.h"

#include <algorithm>

#include "base/byte.h"
#include "check/switches.h"

void RxveSupportTsMngt::init(int count, int base, std::uint8_t *table) {
    base_ = byte(base);
    count_ = byte(count);
    owners_ = table;
    std::fill_n(owners_, count_, free_slot);
}

int RxveSupportTsMngt::slot_of(int terminal) const {
    const std::uint8_t *const slot = std::find(owners_, owners_ + count_, terminal);
    return slot == owners_ + count_ ? -1 : static_cast<int>(slot - owners_);
}

// With base_ 5, slot 2 is position 13: time slot 3, on link 1.
int RxveSupportTsMngt::give_ts(int terminal) const {
    const int slot = slot_of(terminal);
    return slot < 0 ? -1 : (base_ + 4 * slot) / 4;
}

int RxveSupportTsMngt::give_pcm(int terminal) const { return slot_of(terminal) < 0 ? -1 : base_ % 4; }

// Gives 0 when from is at or beyond count_.
int RxveSupportTsMngt::calc_nb_free(int from) const {
    int slot = from;
    while (slot < count_ && owners_[slot] == free_slot) ++slot;
    return slot - from;
}

bool RxveSupportTsMngt::find(int terminal, int count) {
    std::uint8_t *const slots = std::search_n(owners_, owners_ + count_, count, free_slot);
    // search_n reports a match at once for a count of 0, so such a request is refused here.
    if (count <= 0 || slots == owners_ + count_) return false;
    std::fill_n(slots, count, byte(terminal));
    return true;
}

void RxveSupportTsMngt::lib(int terminal) {
    std::replace(owners_, owners_ + count_, byte(terminal), free_slot);
}

void RxveSupportTsMngt::dump() const {
    moni_trace("\n pcmo     :");
    for (int slot = 0; slot < count_; ++slot) moni_trace(" %3d", base_ + 4 * slot);
    moni_trace("\n term_nbr :");
    for (int slot = 0; slot < count_; ++slot) moni_trace(" %3d", owners_[slot]);
}
