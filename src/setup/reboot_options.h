// The step that tells the host's start-up scripts what the exchange must start at its next reboot.
#pragma once

// Step: writes /KRV3dyn/tmp/option.init, a line for each service to start. Needs the system options, the
// couplers, the ATM settings and the voice mail. Where what it needs was not read whole, it goes on saying
// what it said.
void cre_file_reboot_options();
