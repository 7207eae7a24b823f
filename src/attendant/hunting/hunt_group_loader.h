// The loading of hunt groups, and their verification.
#pragma once

// How many groups were loaded: plain ones, and reception groups.
inline int nb_pbx_initgpbx, nb_acd_initgpbx;

// Step: reads TABGPBX, STN_GACC and SETGPBX; allocates and fills p_tagpbx and p_netsetpbx. A plain group with
// a bad member is left empty. Then tests each group's overflow for loops, and that each station which claims
// a plain group is its member. Needs the stations, the voice-mail servers and initgacc.
void initgpbx();
