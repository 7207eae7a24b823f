/*
 * Answers who serves and supervises reception groups by counting matching records of ptacc, and
 * finds the keys of those roles in the key table of a set. The state of a voice mail takes a path
 * of its own: su_Mevo_secours walks one row of tab_smcdu and sends the state to an entry of
 * supervisor_remote or to a key of a local set, as the kind of each supervisor tells. Both ends
 * translate the state through state_to_show, which keeps the sign on a key and the code for
 * another node in step.
 */
#include "features/calls/supervision.h"

#include <algorithm>

#include "attendant/hunt_groups.h"
#include "check/maxima.h"
#include "features/calls/destination.h"
#include "terminals/keys/key_search.h"

namespace {

template <class Test>
int count_groups(int group, Test test) {
    // For any_reception_group the result is a count over the whole of ptacc; for one group it is 0
    // or 1, and 0 too for an index that ptacc does not contain.
    if (group == any_reception_group) return static_cast<int>(std::ranges::count_if(ptacc, test));
    return ptacc.contains(group) && test(ptacc[group]);
}

bool can_have_key(const zdpost_tel &zd, int function) {
    const bool large_set = zd.typterm == xj2_set || zd.typterm == jq_qev_c_set;
    return function == headset_key ? zd.typterm == kkwe_set || (large_set && !zd.companion) : large_set;
}

// How the state of a voice mail is told to another node, and shown on a key.
struct shown_state {
    std::int16_t code;
    char sign;
};
shown_state state_to_show(int nulog) {
    switch (give_Voice_state_Secours(nulog)) {
        case new_messages_wait:
            return {258, '1'};
        case old_messages_remain:
            return {259, '+'};
        default:
            return {key_inactive, '-'};
    }
}

}  // namespace

// Without the first test, any_reception_group would make agentpre count over all groups, and an
// agent of some other group would pass.
bool popre(int nulog, int group) { return group != any_reception_group && agentpre(nulog, group) != 0; }

int agentpre(int nulog, int group) {
    return count_groups(group, [nulog](const tm_accueil &record) {
        return nulog >= 0 && std::ranges::find(record.positions, untagged(nulog)) != record.positions.end();
    });
}

int respopre(int nulog, int group) {
    return count_groups(group, [nulog](const tm_accueil &record) {
        return nulog >= 0 && record.supervisor == untagged(nulog);
    });
}

bool poste_superv(int nulog) { return superv(nulog); }

bool touccagt(int nulog, int group, int other) {
    return agentpre(nulog, group) == 1 &&
           (other == group || (other < reception_groups && respopre(nulog, other) == 0));
}

void rectouc_jq(int nulog, int function, int group, std::int16_t *key, bool *match) {
    bool of_group = false;
    int found = -1;
    if (is_pt_rall_ok(nulog) && can_have_key(ptdopost[nulog]->zd, function)) {
        const ralpost &set = *ptdopost[nulog]->zd.pt_rall;
        const auto any = [](const typ_keyinfo &) { return true; };
        if (function == group_withdrawal_key || function == group_supervision_key) {
            of_group = poste_superv(nulog);
            // A supervisor's key must carry the index of the group. For a station that supervises
            // none, a key of the function is enough, but of_group stays false and `match` with it.
            found = find_key(set, function,
                             [&](const typ_keyinfo &info) { return !of_group || info.grp == group; });
        } else if (function == reception_group_key) {
            of_group = respopre(nulog, group) == 1;
            if (of_group) found = find_key(set, function, any);
        } else if (function == headset_key) {
            found = find_key(set, function, any);
        }
    }
    *key = static_cast<std::int16_t>(found);
    if (match != nullptr) *match = of_group && found != -1;
}

int rechordpbx(int hunt_group, int *position, int nulog) {
    const typgpbx &group = p_tagpbx[hunt_group];
    int member = -1;
    *position = group.head;
    // Positions run from 1 to nb_members and wrap: with head 2 and three members the search visits
    // 3, 1 and 2, the head last. An empty group skips the loop, and so the division by zero in it.
    for (int step = 0; step < group.nb_members; ++step) {
        *position = *position % group.nb_members + 1;
        member = group.members[*position].net_member ? -1 : group.members[*position].station;
        if (member == untagged(nulog)) break;
    }
    // Without a match this is the last member visited, so the caller has to compare it with the
    // station.
    return member;
}

bool superviseur_distant_Secours(const supervisor &who, int *index) {
    *index = who.number;
    // `index` is written even when the answer is no; it is an index into supervisor_remote only
    // after a true answer.
    return who.kind == supervisor::remote_station && who.number >= 0 && who.number < currMaxNetSupervisor;
}

int give_Voice_state_Secours(int nulog) {
    const int state = ptdopost[nulog]->zd.msg_counters[voice_mail_counter].state;
    return state == new_messages_wait || state == old_messages_remain ? state : int{no_message};
}

int rech_touche_super_Mevo_Secours(int supervisor, const BTYRQ_abpqmcdu_TA1D &number) {
    if (!is_pt_rall_ok(supervisor)) return 0;
    // A failed search, -1, is raised to 0, so chtousup_Mevo_secours never writes to the key at
    // index 0.
    return std::max(0, find_key(*ptdopost[supervisor]->zd.pt_rall, voice_mail_supervision_key,
                                [&](const typ_keyinfo &key) { return key.mcdutou() == number; }));
}

void chtousup_Mevo_secours(int nulog, int supervisor) {
    // A key other than 0 also proves that is_pt_rall_ok held for the supervisor, which the access
    // to pt_rall below relies on.
    if (const int key = rech_touche_super_Mevo_Secours(supervisor, ptdopost[nulog]->zd.numan); key != 0)
        ptdopost[supervisor]->zd.pt_rall->infotou[key].etat_tou = state_to_show(nulog).sign;
}

void UpdateSupervisorRemote(int nulog, int index) {
    constexpr std::uint8_t any_key = 255;
    remote_supervisor &entry = supervisor_remote[index];
    entry.shown_state = state_to_show(nulog).code;
    entry.station = static_cast<std::int16_t>(nulog);
    entry.key = any_key;
}

void su_Mevo_secours(int nulog) {
    const poste_tel *station = fpt_post(nulog);
    if (station == nullptr || station->zd.fonct_pos == hotel_station) return;
    const int row = station->zd.n_supmevo;
    if (row < 1 || row > currMaxSupmcdu) return;
    for (const supervisor &who : tab_smcdu[row]) {
        // The first entry of kind none ends the row; entries behind it are not looked at.
        if (who.kind == supervisor::none) break;
        if (int index; superviseur_distant_Secours(who, &index))
            UpdateSupervisorRemote(nulog, index);
        else if (who.kind == supervisor::station)
            chtousup_Mevo_secours(nulog, who.number);
    }
}
