// The loading of the stations that the management has created.
#pragma once

#include "base/remanent_table.h"

constexpr int acd_agents = 5000;
inline bounded_array<std::int16_t, 0, acd_agents - 1> corresp_table;  // an agent's station, -1 none

// The kinds of ghost station that have a ghost_line.
constexpr bool has_ghost_line(int ghost_z_feat) { return ghost_z_feat >= 4 && ghost_z_feat <= 7; }

inline int SupervNb, IvrNb;  // supervisors and voice servers of call distribution
inline int nb_AA_Entry;      // stations that answer as an automated attendant

// Step: reads POSTE and fills ptdopost, and tabneph for the stations that have equipment. Needs the boards
// and the numbering plan.
void inidonpo();
