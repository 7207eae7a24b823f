// Cost centres, tickets and the accounting of durations.
#include "forge/defaults/domains.h"
#include "forge/filler.h"
#include "forge/row_counts.h"
#include "forge/versions.h"
#include "sql/sql.h"

namespace {

// A new table of tickets makes the accounting a new one as well.
void create_tabjustif() {
    const table_defaults table{"tabjustif", "TABJUSTIF"};
    const char *version_file = "/KRV3dyn/account/VERSION.dat";
    std::int32_t rows;
    const bool is_due = make_tables({&table, 1}) ||
                        (lacks_version(version_file) && count_rows("TABJUSTIF", rows) == sql_done);
    if (is_due && may_change_host() && !upd_version(version_file)) note_failure(version_file);
}

}  // namespace

const domain_defaults charging_defaults = {
    .tables =
        {
            {"ctfrais",
             "CTFRAIS",
             {"0..254, ctfrais_id", "255, ''", "256..1999, ctfrais_id"},
             row_failure_as_creation},
            {"da", "DACAL", {"1, 0, 1"}, with_next | fails_with_next | row_failure_as_creation},
            {"da", "DANWD"},
            {"datkgp", "DATKGP", {"0..last_trunk_group, 0"}, row_failure_as_creation},
            {"dahours", "DAHOURS"},
            {"dachgsc", "DACHGSC", {}, with_next},
            {"dachgsc", "DACHGSCT"},
            {"daareas", "DAAREAS"},
        },
    .specials =
        {
            {"tabjustif", create_tabjustif},
        },
};
