// The serial ports of the host, and the data terminals and applications that they stand for.
//
// V24_CONFIG.dat has a record of 132 bytes for each of the 173 ports. Byte 0: the last letter of its device
// is a capital; byte 1: it is attached to a data terminal; from byte 2 that terminal's number, and from byte
// 121 that of a data application, as texts.
#pragma once

#include "base/remanent_table.h"
#include "base/text.h"

// The device of each port; empty for one that this host does not have.
inline bounded_array<base_string<19>, 0, 172> tab_cpu_qlm_com;

// Step: reads V24_CONFIG.dat; fills tab_cpu_qlm_com and the channels of tab_gtna. Needs the boards, the
// numbering plan, the data terminals and the data applications.
void ini_v24_port();
