/*
 * Chooses the restriction of outgoing calls that is in force and answers who may call under it.
 * inirobinet loads the rows of ROBINET into the operator's entry and the alarms by level;
 * ini_robinet_posture then copies the chosen one into `robinet`, which the questions about posture
 * and category read. A change to the loaded records therefore has no effect until
 * ini_robinet_posture runs again.
 */
#include "features/calls/call_restriction.h"

#include <cstdio>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/text.h"
#include "base/trace.h"
#include "check/row_loop.h"
#include "schema/access_rights.h"
#include "trunks/trunk_groups.h"

namespace {

std::string comparable(const t_date &date) {
    // The largest unit comes first and the widths are fixed, so comparing texts compares times: 1
    // February 2024 gives 20240201000000, which sorts after 20240101000000.
    return formatted("%4d%02d%02d%02d%02d%02d", date.year, date.month, date.day, date.hour, date.minute,
                     date.second);
}

void ini_robinet_gest_al() {
    constexpr int sent_by_alarm = 1;
    robinet_table row;
    load_rows(row, "ROBINET", [&] {
        const sql_date date = row.date_dactivation;
        // An alarm's posture is also its index, so of several alarms of one level the last one
        // read stays.
        call_restriction &entry =
            row.expediteur == sent_by_alarm ? robinet_alarme[row.posture] : robinet_gestion;
        entry = {byte(row.nature),
                 {0, date.second, date.minute, date.hour, date.day, date.month, date.year},
                 byte(row.posture),
                 byte(row.expediteur)};
    });
}

const call_restriction &chosen_restriction() {
    // The levels are tried from the top down to just above the operator's posture, and the first
    // alarm strictly later than his entry wins. An alarm of the same second does not.
    if (robinet_gestion.nature == alarms_may_restrict)
        for (int level = robinet_alarme.highest(); level > robinet_gestion.posture; --level)
            if (inf_sup_strict_date(robinet_gestion.date, robinet_alarme[level].date))
                return robinet_alarme[level];
    return robinet_gestion;
}

}  // namespace

int nature_du_robinet() { return robinet.nature; }
int posture_du_robinet() { return robinet.nature == restriction_off ? 0 : robinet.posture; }

bool autorisation_robinet_un_ref(int category) { return category >= posture_du_robinet(); }

bool autorisation_robinet_ref(int category1, int category2) {
    // robinet.posture can be read directly, since ini_robinet_posture has set it to 0 when the
    // restriction is off.
    return autorisation_robinet_un_ref(category1) || category2 >= robinet.posture;
}

bool faisceau_avec_exterieur_ref(int trunk_group) {
    const auto *group = record_at(faisceaux, trunk_group);
    if (group == nullptr) __CHECK__();
    return trunk_group < first_link && !group->faisrecherche;
}

bool inf_sup_strict_date(const t_date &earlier, const t_date &later) {
    return comparable(earlier) < comparable(later);
}

bool egalite_date(const t_date &a, const t_date &b) { return comparable(a) == comparable(b); }

bool ini_robinet_posture() {
    const int former_posture = robinet.posture;
    robinet = chosen_restriction();
    // Only the copy is zeroed; robinet_gestion keeps the posture that was entered.
    if (robinet.nature == restriction_off) robinet.posture = 0;
    return robinet.posture > former_posture && robinet.nature == alarms_may_restrict;
}

void inirobinet() {
    t_date now = kbxdate();
    // kbxdate counts years from 1900 and the loaded dates hold the full year: 124 has to become
    // 2024 before the two are compared.
    now.year += 1900;
    Trace("DATE PABX %4d/%02d/%02d %02d:%02d:%02d", now.year, now.month, now.day, now.hour, now.minute,
          now.second);
    std::fflush(stdout);
    ini_robinet_gest_al();
    ini_robinet_posture();
    // A date in the future is reported, but the restriction stays in force.
    if (inf_sup_strict_date(now, robinet.date)) {
        Trace("inirobinet : incoherence de date");
        report_inconsistent("ROBINET", robinet.nature);
    }
}
