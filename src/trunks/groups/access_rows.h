// The rows of ACCES as the loaders of groups, links and trunks ask for them: by group and by address. The
// table is read once, when the object is made.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "trunks/access_chain.h"

struct access_row {
    access_address address;
    int numfais = -1, t0bus_id = -1, acces_id = 0;
    bool mode_reseau = false;
    std::string b_used_comp, isdn_node_num;
};

class access_rows {
  public:
    access_rows();

    bool is_readable() const { return readable_; }
    std::vector<access_row> of_group(int group) const;          // in the order of the table
    const access_row *at(const access_address &address) const;  // the first; null when there is none

  private:
    bool readable_;
    std::multimap<int, access_row> by_group_;
    std::map<access_address, const access_row *> by_address_;
};
