// The loader of the boards of KRV3 racks.
#pragma once

// Step: empties the equipment model, then reads HARDCONF and builds each board in varcpl_rout and varcpl,
// with its equipment numbers, its place among the clock sources and its parameters (CPLDEF, CPLDYN). Writes
// the addresses of the hybrid crystal's IP boards to ETHERPAR. Needs the racks.
void ini_hardconf();
