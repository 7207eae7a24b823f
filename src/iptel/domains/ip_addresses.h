// Which IP domain an address belongs to. Each row of IPDOMADDR is an entry: one host, a range inside a
// subnet, or a whole subnet.
#pragma once

#include <cstdint>

#include "base/network_address.h"
#include "base/remanent_table.h"

enum sequence_type : std::int8_t { sequence_unreadable = -1, sequence_host, sequence_range, sequence_subnet };

struct t_ip_domain_entry {
    t_IP_Address low, high, mask;
    sequence_type type = sequence_host;
    std::uint16_t domain = 0;
};
inline bounded_array<t_ip_domain_entry *, 0, 5000> dom_entry_ip_tab;  // null: free

// An entry of dom_entry_ip_tab is found by get_ip_entry and valide_sequence while it is inserted.
void init_dom_ip_h_tab();  // none is
void insert_ip_entry(int index);

// The entry for an address that has this mask, or null. One that begins at the address comes first, then the
// ranges and subnets around it; among equals the one inserted first. A host must have the same mask.
const t_ip_domain_entry *get_ip_entry(const t_IP_Address &address, const t_IP_Address &mask);

// Whether three addresses may become an entry. When the low one is the first of its subnet they stand for the
// whole subnet, whatever the high one is.
enum sequence_verdict : std::int16_t {
    sequence_valid = 0,
    sequence_invalid = -1,  // the mask is none, or low lies above high
    sequence_leaves_subnet = -2,
    sequence_overlaps = -4,  // an entry of the same subnet
    sequence_same_start = -5,
};
sequence_verdict valide_sequence(const t_IP_Address &low, t_IP_Address high, const t_IP_Address &mask);

sequence_type type_sequence(const t_IP_Address &low, const t_IP_Address &high, const t_IP_Address &mask);

// Asked by the running exchange.
int get_free_ipdom_entry();  // beyond the table when none is free
bool is_empty_ipdomain(int domain);
bool remove_ip_entry(int index);  // false when it was not inserted; it stays in dom_entry_ip_tab

// The first entry that holds an address whose mask is not known, as that of a set that has registered.
const t_ip_domain_entry *get_reg_host_ip_entry(const t_IP_Address &address);

// As above, with texts, which are read in the family of the mask.
sequence_verdict valide_sequence(const char *low, const char *high, const char *mask);
sequence_type type_sequence(const char *low, const char *high, const char *mask);
