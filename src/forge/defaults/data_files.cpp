// Data files of the hotel, the voice mail, the couplers, the V.24 ports and others.
#include "forge/defaults/domains.h"

const domain_defaults data_files_defaults = {
    .files =
        {
            {"autdig", "AUTDIG.dat", 1, {"0: byte 1"}, 110},
            {"donvolr", "DONVOLR.dat", 88, {"12: int16 100", "14: string 'VOICE MAIL '", "35: byte 0xFF"}},
        },
};
