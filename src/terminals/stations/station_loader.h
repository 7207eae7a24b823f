// The loading of the stations that the management has created.
#pragma once

// The kinds of ghost station that have a ghost_line.
constexpr bool has_ghost_line(int ghost_z_feat) { return ghost_z_feat >= 4 && ghost_z_feat <= 7; }

inline int SupervNb, IvrNb;  // supervisors and voice servers of call distribution
inline int nb_AA_Entry;      // stations that answer as an automated attendant

// Step: reads POSTE and fills ptdopost, and tabneph for the stations that have equipment. Needs the boards
// and the numbering plan.
void inidonpo();
