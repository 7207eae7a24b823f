// Couplers without a board, whose equipment numbers serve IP phones and other terminals of the network.
#pragma once

#include "base/remanent_table.h"
#include "hardware/board_types.h"

// Positions of the hybrid crystal that hybrid links and the X.25 accesses of trunk groups use.
inline bounded_array<bool, 0, 27> tab_cpl_hyb;

// Creates a coupler for IP phones. Answers the equipment number of its first terminal, -1 when it cannot be
// had.
int CreateCouplerJQfictive(int crystal, int coupler);
// Creates a coupler in the hybrid crystal, which must exist. Answers as CreateCouplerJQfictive does.
int creation_coupleur_fictif(t_cmip_board type, int coupler);

// Finds an equipment number for an IP phone on a position, where a coupler is created if there is nothing.
// 0, or 145 when there is none. `created` and `phantom`, which is -1 otherwise, tell of a new coupler.
short findNEQTonCrystalCouplerIPPhone(int crystal, int coupler, int &neqt, bool &created, int &phantom);

// The first free number of a coupler for IP phones that is promised to nobody, -1 when there is none. Marks
// the coupler as full when no other is left.
int jq_fictive_get_free_position(int crystal, int coupler);
