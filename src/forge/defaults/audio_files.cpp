// Audio parameters of the country, kept in files.
#include "forge/defaults/domains.h"

const domain_defaults audio_files_defaults = {};
