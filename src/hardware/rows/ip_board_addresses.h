// The addresses that an IP board gets when it is made.
#pragma once

// Gives the board those that the host table has for this host, and unset ones for what it has not. Answers
// the first code that is not 0; the caller commits.
int SetCPUEthernetParams(int crystal, int coupler);
