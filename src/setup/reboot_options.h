// The step that tells the host's start-up scripts what the exchange must start at its next reboot.
#pragma once

// Step: writes /KRV3dyn/tmp/option.init, a line for each service to start. Needs the system options, the
// couplers and the ATM settings. Where their tables were not read whole, it goes on saying what it said.
void cre_file_reboot_options();
