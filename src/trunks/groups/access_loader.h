#pragma once

// Step: reads ACCES into the zones of the accesses, the clock sources and tb_acces_t0, and makes the accesses
// of ATM boards. Needs the boards.
void ini_acces();
