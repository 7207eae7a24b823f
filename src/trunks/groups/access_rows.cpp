/*
 * Reads ACCES once into a multimap by group, with a second map by address that points into it, and
 * answers the lookups from these two.
 */
#include "trunks/groups/access_rows.h"

#include "check/row_loop.h"
#include "schema/accesses.h"

access_rows::access_rows() {
    acces_table row;
    readable_ = read_rows(row, [&] {
                    const access_row read{{row.crystal, row.coupler, row.position},
                                          row.numfais,
                                          row.t0bus_id,
                                          row.acces_id,
                                          row.mode_reseau != 0,
                                          row.b_used_comp.c_str(),
                                          row.isdn_node_num.c_str()};
                    // A multimap does not move its nodes, so the pointer stays good as others are
                    // added. A row whose address is already known still enters by_group_, while
                    // by_address_ keeps the first.
                    by_address_.emplace(read.address, &by_group_.emplace(read.numfais, read)->second);
                }) >= 0;
}

std::vector<access_row> access_rows::of_group(int group) const {
    std::vector<access_row> rows;
    for (auto [each, end] = by_group_.equal_range(group); each != end; ++each) rows.push_back(each->second);
    return rows;
}

const access_row *access_rows::at(const access_address &address) const {
    const auto found = by_address_.find(address);
    return found == by_address_.end() ? nullptr : found->second;
}
