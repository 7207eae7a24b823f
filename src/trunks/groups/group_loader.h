// The loader of the ordinary trunk groups.
#pragma once

// Step: frees all trunk numbers and reads TRK_GRP_OVW, NPDSEL and TRK_GRP into faisceaux. The groups of this
// node get their accesses, their fictive trunks and, over IP, their channels. Needs the accesses, the
// numbering plan descriptors and the IP descriptors.
void inifaisc();

// Its last stage, for the `expected` groups of this node. Answers how many rows of TRK_GRP were theirs.
int ini_local_faisc(int expected);
