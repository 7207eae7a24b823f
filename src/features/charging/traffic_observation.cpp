/*
 * Prepares the observation of traffic. initobstr builds a linked list of zones, has attazone
 * provide for each reception group that a hunt group leads to, and stamps the stations that serve
 * it. For this p_tagpbx and ptacc must already be filled, as a station's position in the hunt
 * group decides whether it counts as serving. The counters and the settings have steps of their
 * own: iniobstraf resets the former, ini_obstraf reads the latter from a single row.
 */
#include "features/traffic_observation.h"

#include <algorithm>

#include "acd/reception_groups.h"
#include "attendant/hunt_groups.h"
#include "base/incidents.h"
#include "check/row_loop.h"
#include "schema/groups.h"

namespace {

enum service_level { serves_always = 1, serves_on_overflow, serves_when_assigned };

// Makes a zone at the end of a list, and answers the new end; null, and reported, without memory.
t_zonepost **crezone(t_zonepost **end) {
    *end = newtel<t_zonepost>();
    if (*end != nullptr) return &(*end)->next;
    sgnalinc_newtel_pointer("*ptzon");
    return nullptr;
}

}  // namespace

int recnelgr(int group, int station) {
    for (int position = 1; position <= hunt_positions; ++position)
        if (p_tagpbx[group].members[position].station == station) return position;
    return -1;
}

// With stn_base 2, stn_deb 3 and seven members, positions 1 and 2 always serve, 3 to 5 on
// overflow, 6 and 7 when assigned, and 8 gives -1.
int recgrou(int group, int reception, int position) {
    const tm_accueil &record = ptacc[reception];
    if (position < 1) return -1;
    if (position <= record.stn_base) return serves_always;
    if (position <= record.stn_base + record.stn_deb) return serves_on_overflow;
    return position <= p_tagpbx[group].nb_members ? serves_when_assigned : -1;
}

void iniobsup(int group, int reception, const t_date &date) {
    const tm_accueil &record = ptacc[reception];
    for (const int station : record.positions) {
        const int position = station < 0 ? -1 : recnelgr(group, station);
        const int level = recgrou(group, reception, position);
        if (level != serves_always && level != serves_on_overflow) continue;
        observed_position *observed = ptzetrgposte(station);
        if (observed == nullptr) continue;
        t_dosuposte &stamps = observed->current.supervision;
        stamps.entry = time_stamp(date);
        // A station that is not active, or whose group is forwarded, starts as withdrawn: both
        // stamps carry the same moment.
        if (!p_tagpbx[group].is_active(position) || forw_act(record)) stamps.withdrawal = stamps.entry;
    }
}

void initobstr() {
    constexpr int zones = 52;
    const t_date now = kbxdate();
    t_zonepost **end = &pt_zonli;
    // crezone answers the address of the new zone's `next`, where the following one is hung.
    // Without memory it answers null, which ends the loop; the zones made so far stay in the list.
    for (int zone = 0; zone < zones && end != nullptr; ++zone) end = crezone(end);
    if (!pt_obstr.allocate(0, reception_groups - 1)) return sgnalinc_newtel(-1, "pointer", "pt_obstr");

    for (int group = 0; group <= p_tagpbx.highest(); ++group) {
        const int reception = p_tagpbx[group].idx_acc;
        if (!p_tagpbx[group].defined() || reception == plain_hunt_group) continue;
        // A group without its zones is reported, but its stations are stamped all the same.
        if (!attazone(reception, 0, ptacc[reception].nbposacc)) report_inconsistent("GACC", reception);
        iniobsup(group, reception, now);
    }
}

void iniobstraf() {
    obs_instal = {};
    std::ranges::fill(obs_user, std::array<std::uint8_t, 9>{});
    obs_fais = {};
    std::ranges::fill(obs_jnct, 0);
    obs_serv = {};
    current_pres_op = 0;
    date_deb = date_fin = {};
    obs_actif = false;
    period_save_obs = dur_save_obs = 0;
    hour_obs_delete = 0;
}

void ini_obstraf() {
    obstraf_table row;
    const int rows = read_rows(row, [&] {
        att_wait_seuil1 = row.att_wait_seuil1;
        att_wait_seuil2 = row.att_wait_seuil2;
        rR1 = row.rR1;
        gObsNbPerKept = row.gObsNbPerKept;
        gObsNbDayKept = row.gObsNbDayKept;
        gObsDiskFull = row.gObsDiskFull;
        return false;  // the table has one row
    });
    if (rows < 0) report_unreadable("OBSTRAF");
}
