// How the crystals hang on each other, and the IP domain of each. Only a running exchange builds the tree.
#pragma once

#include <cstdint>
#include <vector>

#include "hardware/equipment.h"
#include "iptel/ip_domains.h"

// Asked by the running exchange.
struct C_CRYSTAL {
    tip_domain domain;
    std::uint8_t root = nowhere, parent = nowhere;  // a root is its own root and parent
    std::vector<std::uint8_t> children;             // in the order in which they came
    bool mark = false;                              // the equipment management's own
    bool behind_later_link = false;                 // its root reaches it over another link than its first
};

class crystal_tree {
  public:
    // Every number above the exchange's highest crystal gives one spare record.
    C_CRYSTAL &operator[](int crystal);
    const std::vector<std::uint8_t> &Root_List() const { return roots_; }

    // Moves a crystal behind the last child of `parent`; when it is its own root, behind the last root.
    void new_cr(int crystal, int root, int parent, bool mark, bool behind_later_link);
    void del_cr(int crystal);

    // Gives a crystal its domain; ignores a number that is none. `coupler` is its root's end of its link.
    void update_domain(int crystal, tip_domain domain, int coupler);

  private:
    bounded_array<C_CRYSTAL, 0, 250> crystals_;
    std::vector<std::uint8_t> roots_;
};
inline crystal_tree pTCRYSTAL;

// A coupler has got a domain, and its crystal follows if it is in the tree. One whose first link falls back
// to domain or kind 0 becomes a root.
void Update_Domain(int crystal, int coupler, tip_domain domain);

// Gives a coupler, if it has a descriptor, and its crystal a domain.
void Modify_Coupler_IP_Domain(int crystal, int coupler, int kind, int number);

// Gives those IP couplers of a crystal that lie in a domain its kind back.
void restore_domain_type(int crystal, int kind, int number);
