// The loader of the gunners: the accesses of the packet handler, whose records are in trunks/x25_area.h.
#pragma once

#include <cstdint>
#include <vector>

#include "trunks/x25_area.h"

inline std::int16_t pad_gunner = -1;  // the running exchange names it
inline bool b_base_modified;          // the packet handler has to take the records anew

// The chain of points of the gunner of the applications begins with one for those that come and go.
inline DescAcces *dyn_appli_point;
void init_dyn_appli();

// Empties the X.25 area, reads TABGUNNER and fills nulog_gunner. The channels of a hybrid gunner that are not
// those of its access are corrected in TABGUNNER. Needs the boards, the trunk groups and the links.
void ini_x25gunner();

// The gunners of links whose access number another gunner to the same node has already, or whose node or
// number there cannot be. They are traced, and stay as they are.
std::vector<int> verif_unique_acces_id_by_node();
