// The loading of the stations that the management has created.
#pragma once

inline int SupervNb, IvrNb;  // supervisors and voice servers of call distribution
inline int nb_AA_Entry;      // stations that answer as an automated attendant

// Step: reads POSTE and fills ptdopost, and tabneph for the stations that have equipment. Needs the boards
// and the numbering plan.
void inidonpo();
