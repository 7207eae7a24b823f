// The programmed keys of the sets (table KEYBOARD), and what their loading shares with the other tables of
// keys.
#pragma once

#include <cstdint>

#include "base/digits.h"
#include "base/remanent_table.h"

// Stations that are said to have a headset and whose headset key is awaited, in the order in which they were
// said to.
class headset_users {
  public:
    bool create(int highest_station) {
        return order_.allocate(0, highest_station) && awaited_.allocate(0, highest_station);
    }
    bool insert(int nulog) {
        if (!order_.contains(count_) || awaited_[nulog]) return false;
        order_[count_++] = static_cast<std::int16_t>(nulog);
        return awaited_[nulog] = true;
    }
    bool remove(int nulog) {
        const bool awaited = awaited_.contains(nulog) && awaited_[nulog];
        if (awaited) awaited_[nulog] = false;
        return awaited;
    }
    template <class Action>
    void for_each(Action action) const {
        for (int user = 0; user < count_; ++user)
            if (awaited_[order_[user]]) action(order_[user]);
    }
    ~headset_users() {
        freetel(order_.begin());
        freetel(awaited_.begin());
    }

  private:
    remanent_table<std::int16_t> order_;
    remanent_table<bool> awaited_;
    int count_ = 0;
};

// Boss and secretary keys whose other side is at another node, in the order of their loading.
struct remote_boss_key {
    BTYRQ_abpqmcdu_TA1D bs_mcdu;                   // empty: the record is free
    std::uint8_t bs_info = 255, bs_subtype = 255;  // its node and network
    std::uint8_t bs_key;
    std::int16_t bs_nulog = -1;  // the station that has the key
};
inline bounded_array<remote_boss_key, 0, 499> boss_sec_remote;
inline int idx_remote_boss_sec;                                   // the next that the loading fills
int Find_Remote_Boss_Sec_Idx(const BTYRQ_abpqmcdu_TA1D &number);  // -1: none has it

// Loads the rows. False when the table cannot be opened, which is reported.
bool load_programmed_keys(headset_users &headsets);

// Asked by the running exchange.
int Find_Remote_Boss_Sec_Idx();  // the first free record of boss_sec_remote, -1 none
