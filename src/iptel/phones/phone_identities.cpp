/*
 * Keeps the identities of IP phones in a table, with one map by identity and one by key, so that
 * neither lookup scans the entries. Adding and removing must change the table and both maps
 * together.
 */
#include "iptel/phones/phone_identities.h"

#include <algorithm>

namespace {

std::uint64_t as_number(const wkp_ip_address &identity) {
    // The sub-address ends up above the MAC octets: sub-address 1 with a MAC ending in 02, the
    // rest zero, gives 1 shifted left by 48 bits, plus 2.
    std::uint64_t number = identity.sub_address();
    for (std::uint8_t octet : identity.mac()) number = number << 8 | octet;
    return number;
}

}  // namespace

bool phone_identities::allocate(int entries) {
    by_identity_.clear();
    by_key_.clear();
    maybe_free_ = 1;
    return entries_.allocate(0, entries);
}

int phone_identities::add_entry(const wkp_ip_address &identity, std::int32_t key) {
    if (by_identity_.contains(as_number(identity)) || by_key_.contains(key)) return present;
    while (entries_.contains(maybe_free_) && entries_[maybe_free_].used) ++maybe_free_;
    // With a full table maybe_free_ stays past the end until a removal lowers it.
    if (!entries_.contains(maybe_free_)) return full;
    entries_[maybe_free_] = {identity, key, true};
    by_identity_[as_number(identity)] = by_key_[key] = maybe_free_;
    return maybe_free_;
}

int phone_identities::get_entry(const wkp_ip_address &identity) const {
    const auto found = by_identity_.find(as_number(identity));
    return found == by_identity_.end() ? absent : found->second;
}

int phone_identities::remove_entry(int index) {
    if (!entries_.contains(index) || !entries_[index].used) return absent;
    // The maps are cleared first, because their keys are read from the entry that is then reset.
    by_identity_.erase(as_number(entries_[index].identity));
    by_key_.erase(entries_[index].key);
    entries_[index] = {};
    maybe_free_ = std::min(maybe_free_, index);
    return 0;
}

int phone_identities::remove_entry_spyd(std::int32_t key) {
    const auto found = by_key_.find(key);
    return found == by_key_.end() ? absent : remove_entry(found->second);
}
