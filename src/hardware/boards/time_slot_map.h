// The time slots of a board whose terminals share its PCM links. Slot i is position base + 4 * i of the
// links: time slot (base + 4 * i) / 4 of link base % 4.
#pragma once

#include <cstdint>

class RxveSupportTsMngt {
  public:
    static constexpr std::uint8_t free_slot = 255;

    // The table has an entry for each slot and stays the caller's.
    void init(int count, int base, std::uint8_t *table);

    // Asked by the running exchange.

    // The first time slot of a terminal, and its link; -1 for a terminal without a slot.
    int give_ts(int terminal) const;
    int give_pcm(int terminal) const;

    int calc_nb_free(int from) const;    // free slots from there on, without a gap
    bool find(int terminal, int count);  // gives a terminal slots that follow each other; false without room
    void lib(int terminal);              // takes them back
    void dump() const;

  private:
    int slot_of(int terminal) const;

    std::uint8_t base_ = 0, count_ = 0;
    std::uint8_t *owners_ = nullptr;  // a terminal for each slot
};
