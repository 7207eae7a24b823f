// Who each IP phone is: from its MAC address and sub-address to the equipment number of its position.
#pragma once

#include <cstdint>
#include <unordered_map>

#include "base/network_address.h"
#include "base/remanent_table.h"

struct tab_wkp_ip_entry {
    wkp_ip_address identity;
    std::int32_t key = 0;
    bool used = false;
};

// No two entries have the same identity or the same key. Entries count from 1; a new one takes the first that
// is free.
class phone_identities {
  public:
    enum { present = -1, full = -2, absent = -3 };

    bool allocate(int entries);  // all free; false without memory
    const tab_wkp_ip_entry &operator[](int index) const { return entries_[index]; }

    int add_entry(const wkp_ip_address &identity, std::int32_t key);  // its index, `present` or `full`

    // Asked by the running exchange.
    int get_entry(const wkp_ip_address &identity) const;  // its index or `absent`

    // By identity, by index and by key: 0 or `absent`.
    int remove_entry(const wkp_ip_address &identity) { return remove_entry(get_entry(identity)); }
    int remove_entry(int index);
    int remove_entry_spyd(std::int32_t key);

  private:
    remanent_table<tab_wkp_ip_entry> entries_;
    std::unordered_map<std::uint64_t, int> by_identity_;
    std::unordered_map<std::int32_t, int> by_key_;
    int maybe_free_ = 1;  // none below it is
};
inline phone_identities tab_wkp_ip;
