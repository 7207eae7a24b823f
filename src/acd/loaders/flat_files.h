// The two files of call distribution that are no tables. Numbers are little-endian.
//
// SITACC.dat, 20 bytes: a text of 4 bytes behind its 16-bit header, whose bit 15 marks UTF-8; five signed
// 16-bit parameters from offset 6; a flag byte at 16.
//
// AGATT.dat: for each of the 150 processing groups, 5,000 entries of 16 bits, one for each agent index. Bits
// 0 to 14 are the agent's position in the group, from 1 to 5,000; any other value leaves him out. Bit 15
// marks the group that he prefers.
#pragma once

// Step: reads SITACC.dat into rsitacc, and allocates pttseuil.
void initsacc();

// Step: reads AGATT.dat and fills tab_attach, the supervisors of the groups and their chains of assigned
// agents. Then gives the operators who are logged on their soft keys. Needs the processing groups and the
// agents.
void initAttach();
