// Tones, paging protocols, zones of abbreviated numbers.
#include "forge/defaults/domains.h"

// TONA and TONELNK share the keyword tona, and their flags with_next and row_failure_of_previous
// refer to the neighbouring entry, so the two must stay next to each other and in this order.
const domain_defaults early_tables_defaults = {
    .tables =
        {
            {"assext", "ASSEXT"},
            {"repert", "REPERT"},
            {"tabproto", "TABPROTO", {"0..3, 0, 0, 0, '#'"}, row_failure_as_creation},
            {"tabproto", "PROTOCOLE", {"0..3, 0..4, '', 0, 0, 0, 0, 0, ''"}, row_failure_as_creation},
            {"tbzonoab", "TBZONOAB", {"0..399, 0, 0, 2, 0", "-1, 0, 0, 4, 1"}, row_failure_as_creation},
            {"tabdata", "TABDATA"},
            {"tabriso", "TABRISO"},
            {"tona", "TONA", {}, with_next},
            {"tona", "TONELNK", {"1..257, -1, 0, 0"}, silent | row_failure_of_previous},
        },
};
