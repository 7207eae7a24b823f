/*
 * Finds the entry that an address belongs to and judges whether a new entry may join the others.
 * The entries hang in dom_entry_ip_tab, and two hash tables hold their indexes, one by low address
 * and one by subnet; insert_ip_entry and remove_ip_entry work on both. get_ip_entry asks the first
 * and then the second, and valide_sequence looks for clashes in them. get_reg_host_ip_entry walks
 * the table itself, because without a mask it has no subnet to hash.
 */
#include "iptel/domains/ip_addresses.h"

#include <algorithm>
#include <array>
#include <vector>

#include "iptel/cs_addresses.h"

namespace {

// Indexes of the inserted entries in the order of their insertion, by the hash of their low address and by
// that of their subnet.
using bucket = std::vector<std::int16_t>;
std::array<bucket, 1000> by_low_address, by_subnet;

bucket &low_bucket(const t_IP_Address &low) { return by_low_address[low.ip_hash(0)]; }
bucket &subnet_bucket(const t_IP_Address &address, const t_IP_Address &mask) {
    return by_subnet[address.subnet_hash(mask)];
}

template <class Matches>
const t_ip_domain_entry *first_of(const bucket &indexes, Matches matches) {
    // Different addresses can share a bucket, so `matches` has to compare the addresses itself. An
    // index whose slot has become null is passed over.
    for (int index : indexes)
        if (const t_ip_domain_entry *entry = dom_entry_ip_tab[index]; entry != nullptr && matches(*entry))
            return entry;
    return nullptr;
}

t_IP_Address first_of_subnet(t_IP_Address address, const t_IP_Address &mask) {
    address.getsubnet(mask);
    return address;
}

// The bits outside the mask, of the last four bytes.
std::uint32_t host_part(const t_IP_Address &address, const t_IP_Address &mask) {
    std::uint32_t part = 0;
    for (int i = mask.size() - 4; i < mask.size(); ++i)
        part = part << 8 | (address.bytes()[i] & ~mask.bytes()[i]);
    return part;
}

bool is_good_subnet(const t_ip_domain_entry &entry, const t_IP_Address &address, const t_IP_Address &mask) {
    t_IP_Address asked = address, own = entry.low;
    // Each address is cut with its own mask and only the results are compared, so two different
    // masks pass when both lead to the same subnet address.
    asked.set_subnet(address, mask);
    own.set_subnet(entry.low, entry.mask);
    return asked == own;
}

bool is_good_range(const t_ip_domain_entry &entry, const t_IP_Address &address) {
    const std::uint32_t part = host_part(address, entry.mask);
    return host_part(entry.low, entry.mask) <= part && part <= host_part(entry.high, entry.mask);
}

bool is_good_range_and_subnet(const t_ip_domain_entry &entry, const t_IP_Address &address,
                              const t_IP_Address &mask) {
    return is_good_subnet(entry, address, mask) && is_good_range(entry, address);
}

const t_ip_domain_entry *get_host_ip_entry(const t_IP_Address &address, const t_IP_Address &mask) {
    return first_of(low_bucket(address), [&](const t_ip_domain_entry &entry) {
        if (entry.low != address) return false;
        return entry.type == sequence_host ? entry.mask == mask
                                           : is_good_range_and_subnet(entry, address, mask);
    });
}

const t_ip_domain_entry *get_snet_range_ip_entry(const t_IP_Address &address, const t_IP_Address &mask) {
    return first_of(subnet_bucket(address, mask), [&](const t_ip_domain_entry &entry) {
        // Hosts lie in these buckets too but fail both tests; they are found by get_host_ip_entry
        // alone.
        if (entry.type == sequence_subnet) return is_good_subnet(entry, address, mask);
        return entry.type == sequence_range && is_good_range_and_subnet(entry, address, mask);
    });
}

bool is_good_range_for_reg(const t_ip_domain_entry &entry, const t_IP_Address &address) {
    // Four bytes are a whole IPv4 address. Of an IPv6 address they are the first 32 bits, while
    // the range test below looks at the last 32.
    for (int i = 0; i < 4; ++i)
        if (((address.bytes()[i] ^ entry.low.bytes()[i]) & entry.mask.bytes()[i]) != 0) return false;
    return !entry.high.is_set() || is_good_range(entry, address);
}

bool lies_below(const t_IP_Address &address, const t_IP_Address &other) {
    // compare answers 1 when its argument is the higher address, the opposite of strcmp's sign.
    return address.compare(other) == 1;
}

// Not set when the text is no mask.
t_IP_Address mask_of(const char *text) {
    return isIPv4address(text, false) || isIPv6address(text, false) ? address_as_written(text)
                                                                    : t_IP_Address();
}

t_IP_Address in_family_of(t_IP_Address mask, const char *text) {
    mask.assign_str(text);
    return mask;
}

}  // namespace

int get_free_ipdom_entry() {
    return static_cast<int>(std::ranges::find(dom_entry_ip_tab, nullptr) - dom_entry_ip_tab.begin());
}

bool is_empty_ipdomain(int domain) {
    // Reads the table and not the buckets, so an entry taken out by remove_ip_entry still counts
    // until its slot is cleared.
    return std::ranges::none_of(dom_entry_ip_tab, [domain](const t_ip_domain_entry *entry) {
        return entry != nullptr && entry->domain == domain;
    });
}

void init_dom_ip_h_tab() {
    by_low_address = {};
    by_subnet = {};
}

// The slot must be filled. Low address and mask must then stay unchanged until remove_ip_entry,
// which works out the buckets from them again.
void insert_ip_entry(int index) {
    const t_ip_domain_entry &entry = *dom_entry_ip_tab[index];
    low_bucket(entry.low).push_back(static_cast<std::int16_t>(index));
    subnet_bucket(entry.low, entry.mask).push_back(static_cast<std::int16_t>(index));
}

bool remove_ip_entry(int index) {
    const t_ip_domain_entry *entry = dom_entry_ip_tab[index];
    return entry != nullptr && std::erase(subnet_bucket(entry->low, entry->mask), index) != 0 &&
           std::erase(low_bucket(entry->low), index) != 0;
}

const t_ip_domain_entry *get_ip_entry(const t_IP_Address &address, const t_IP_Address &mask) {
    const t_ip_domain_entry *entry = get_host_ip_entry(address, mask);
    return entry != nullptr ? entry : get_snet_range_ip_entry(address, mask);
}

const t_ip_domain_entry *get_reg_host_ip_entry(const t_IP_Address &address) {
    for (const t_ip_domain_entry *entry : dom_entry_ip_tab)
        if (entry != nullptr &&
            (entry->type == sequence_host ? entry->low == address : is_good_range_for_reg(*entry, address)))
            return entry;
    return nullptr;
}

sequence_verdict valide_sequence(const t_IP_Address &low, t_IP_Address high, const t_IP_Address &mask) {
    if (!mask.is_set()) return sequence_invalid;
    const t_IP_Address subnet = first_of_subnet(low, mask);
    if (subnet == low) {
        high = low;
        high.get_ip_high_address(mask);
    } else if (first_of_subnet(high, mask) != subnet) {
        return sequence_leaves_subnet;
    }
    if (lies_below(high, low)) return sequence_invalid;

    // Compares the low address under whatever mask, and before the overlap test, so that an equal
    // start gets its own verdict.
    if (first_of(low_bucket(low), [&](const t_ip_domain_entry &entry) { return entry.low == low; }))
        return sequence_same_start;
    const auto overlaps = [&](const t_ip_domain_entry &entry) {
        return first_of_subnet(entry.low, entry.mask) == subnet && !lies_below(high, entry.low) &&
               !lies_below(entry.high, low);
    };
    // The hash of an IPv6 subnet does not follow its mask.
    const auto holds_overlap = [&](const bucket &indexes) { return first_of(indexes, overlaps) != nullptr; };
    const bool found = mask.is_IPv6() ? std::ranges::any_of(by_subnet, holds_overlap)
                                      : holds_overlap(subnet_bucket(low, mask));
    return found ? sequence_overlaps : sequence_valid;
}

sequence_verdict valide_sequence(const char *low, const char *high, const char *mask_text) {
    const t_IP_Address mask = mask_of(mask_text);
    return valide_sequence(in_family_of(mask, low), in_family_of(mask, high), mask);
}

sequence_type type_sequence(const t_IP_Address &low, const t_IP_Address &high, const t_IP_Address &mask) {
    if (!mask.is_set()) return sequence_unreadable;
    if (low == high) return sequence_host;
    return first_of_subnet(low, mask) == low ? sequence_subnet : sequence_range;
}

sequence_type type_sequence(const char *low, const char *high, const char *mask_text) {
    const t_IP_Address mask = mask_of(mask_text);
    return type_sequence(in_family_of(mask, low), in_family_of(mask, high), mask);
}
