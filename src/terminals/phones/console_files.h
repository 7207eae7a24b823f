// The files that attendants' consoles take from the exchange: "ktxa_ext.dwd" lists them, and each must be
// there.
//
//     2
//     console=GUID+SERV+FAIS 1.02
//     extras=JONC+RDV 1.00
//
// The first line is their number. A file has a name, the entries of the console that it serves, and a
// version.
#pragma once

// Step: reads ktxa_ext.dwd and reports what is wrong with it and with the files that it lists. Fills nothing.
void init_ktxa();
