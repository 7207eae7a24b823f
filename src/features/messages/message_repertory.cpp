// The two repertories of waiting messages: making them, then the chain of a station, the general chain and
// the free one, and the removals, which keep the three in step. Who may look at them comes last.
#include "features/messages/message_repertory.h"

#include <algorithm>
#include <cstdio>

#include "base/incidents.h"
#include "base/is_one_of.h"
#include "check/general_data.h"
#include "check/maxima.h"
#include "check/node_descriptor.h"
#include "check/option_names.h"
#include "check/switches.h"
#include "features/calls/destination.h"
#include "features/hotel/hotel_rooms.h"
#include "features/messages/text_buffers.h"
#include "terminals/handset.h"

namespace {

using repertory = typ_rep_appel_nonrep;

constexpr bool announces_first_message(int display_state) {
    return display_state == 250 || display_state == 253;
}

std::int16_t *head_of(const repertory *rep, int nulog) {
    poste_tel *station = fpt_post(nulog);
    if (station == nullptr || rep == nullptr) return nullptr;
    if (rep == pt_rep_rnis) return &station->zd.first_text_message;
    return rep == pt_rep_interne ? &station->zd.first_unanswered_call : nullptr;
}

// The entries on a station's chain, counted up to a limit; `rest` gets the first behind them.
int count_entries(const repertory *rep, int nulog, int limit, int *rest) {
    int count = 0;
    for (*rest = get_deb_chaine(rep, nulog); *rest != end_of_chain && count < limit; ++count)
        *rest = rep->entries[*rest].next_of_station;
    return count;
}

bool remove_from_chains(repertory *rep, int nulog, int entry) {
    return supp_mess_post(rep, nulog, entry) && supp_gal(rep, entry) && devient_libre(rep, entry);
}

bool is_on_a_chain(const repertory *rep, int entry) {
    for (int nulog = 0, previous; nulog <= currMaxUser; ++nulog)
        if (rech_mes_prec(rep, nulog, entry, &previous)) return true;
    return false;
}

void init_tran_appel() { tranche_rnis = 31; }

}  // namespace

void init_rep_nonrep(repertory **out, int size, int maximum) {
    constexpr int most_on_passive_server = 4;
    repertory *rep = newtel<repertory>();
    if (rep == nullptr || (size > 0 && !rep->entries.allocate(0, size - 1))) {
        freetel(rep);
        if (trace) std::printf("init_rep_nonrep: ERROR\n");
        return report_no_memory(-1);
    }
    rep->first_free = rep->oldest = rep->newest = end_of_chain;
    rep->max_per_station =
        static_cast<std::int16_t>(isLimitationForPCS() ? std::min(maximum, most_on_passive_server) : maximum);
    for (int entry = size - 1; entry >= 0; --entry) {
        rep->entries[entry].next_of_station = end_of_chain;
        devient_libre(rep, entry);
    }
    *out = rep;
}

void ini_cs() {
    constexpr int texts_per_station = 16;
    init_rep_nonrep(&pt_rep_interne, currMaxAvgNoAnswCall, syst_opt_byte_26);
    init_rep_nonrep(&pt_rep_rnis, currMaxAvgNoAnswCall, texts_per_station);
    init_rep_suu();
    init_tran_appel();
}

int get_deb_chaine(const repertory *rep, int nulog) {
    const std::int16_t *head = head_of(rep, nulog);
    return head != nullptr ? *head : end_of_chain;
}

void set_deb_chaine(const repertory *rep, int nulog, int head) {
    const auto store = [&](int holder) {
        if (std::int16_t *field = head_of(rep, holder)) *field = static_cast<std::int16_t>(head);
    };
    store(nulog);
    const poste_tel *station = fpt_post(nulog);
    if (!has_class(station, digital_station) || !station->zd.postmultil || station->zd.pt_rall == nullptr ||
        station->zd.pt_rall->tandem.empty())
        return;
    const c_Tsl_Tsl_Status partner = destination_of(station->zd.pt_rall->tandem);
    if (appel_poste_local(partner) || appel_poste_client(partner)) store(partner.info);
}

bool rech_mes_prec(const repertory *rep, int nulog, int entry, int *previous) {
    *previous = end_of_chain;
    for (int at = get_deb_chaine(rep, nulog); at != end_of_chain; at = rep->entries[at].next_of_station) {
        if (at == entry) return true;
        *previous = at;
    }
    return false;
}

bool efface_mess_post(const repertory *rep, int nulog, int entry) {
    constexpr std::uint8_t announces_nothing = 255;
    if (entry == end_of_chain) return false;
    if (get_deb_chaine(rep, nulog) == entry && announces_first_message(ptdopost[nulog]->zd.display_state))
        ptdopost[nulog]->zd.display_state = announces_nothing;
    return true;
}

bool supp_mess_post(repertory *rep, int nulog, int entry) {
    int previous;
    if (!rech_mes_prec(rep, nulog, entry, &previous)) return false;
    std::int16_t &link = rep->entries[entry].next_of_station;
    if (previous == end_of_chain)
        set_deb_chaine(rep, nulog, link);
    else
        rep->entries[previous].next_of_station = link;
    link = end_of_chain;
    return true;
}

bool supp_gal(repertory *rep, int entry) {
    if (rep == nullptr) return false;
    std::int16_t previous = end_of_chain;
    for (std::int16_t *link = &rep->oldest; *link != end_of_chain; link = &rep->entries[previous].next) {
        if (*link == entry) {
            *link = rep->entries[entry].next;
            if (*link == end_of_chain) rep->newest = previous;
            rep->entries[entry].next = end_of_chain;
            return true;
        }
        previous = *link;
    }
    return false;
}

bool devient_libre(repertory *rep, int entry) {
    if (rep == nullptr || entry == end_of_chain) return false;
    rep->entries[entry].state = 0;
    rep->entries[entry].next = rep->first_free;
    rep->first_free = static_cast<std::int16_t>(entry);
    return true;
}

bool efface_mess(repertory *rep, int nulog, int entry) {
    if (rep == nullptr || !efface_mess_post(rep, nulog, entry)) return false;
    if (int previous; rech_mes_prec(rep, nulog, entry, &previous))
        return remove_from_chains(rep, nulog, entry);
    if (rep->first_free != end_of_chain || is_on_a_chain(rep, entry)) return false;
    supp_gal(rep, entry);
    sgnalinc(3, incident_bad_reference, 17, nulog, -1);
    return devient_libre(rep, entry);
}

void eff_tous_mess_post(repertory *rep, int nulog) {
    while (get_deb_chaine(rep, nulog) != end_of_chain) efface_mess(rep, nulog, get_deb_chaine(rep, nulog));
    set_deb_chaine(rep, nulog, end_of_chain);
}

int nbmess_post(const repertory *rep, int nulog) {
    int rest;
    return rep != nullptr ? count_entries(rep, nulog, rep->max_per_station, &rest) : 0;
}

int nbmess_post_room_c(const repertory *rep, int room) {
    if (rep == nullptr) return 0;
    int count = 0, rest;
    for (const int guest : guests_of(room))
        count += count_entries(rep, guest, rep->entries.highest() + 1, &rest);
    return count;
}

int verify_cna_max_par_poste(repertory *rep) {
    if (rep == nullptr) return 0;
    int removed = 0;
    for (int nulog = 0; nulog <= currMaxUser; ++nulog) {
        int entry;
        count_entries(rep, nulog, rep->max_per_station, &entry);
        while (entry != end_of_chain) {
            const int next = rep->entries[entry].next_of_station;
            removed += remove_from_chains(rep, nulog, entry);
            entry = next;
        }
    }
    return removed;
}

int change_cna_max_par_poste(repertory *rep, int maximum) {
    if (rep != nullptr) rep->max_per_station = static_cast<std::int16_t>(maximum);
    return verify_cna_max_par_poste(rep);
}

bool is_set_num_with_display(int nulog) {
    const poste_tel *station = fpt_post(nulog);
    if (!has_class(station, digital_station)) return false;
    const zdpost_tel &zd = station->zd;
    if (has_flag(zd.typterm, small_display)) return zd.pt_rall != nullptr && zd.pt_rall->gap_display;
    const bool fit_handset =
        zd.typterm == gap_set && (is_qgap_v2(station->neqt) || is_a_9d24(station->neqt, true));
    return (has_flag(zd.typterm, large_display) || fit_handset) && !zd.display_barred;
}

bool consul_mess_sans_menu(int nulog) {
    const poste_tel *station = fpt_post(nulog);
    return consultation_without_menu() && station != nullptr && station->zd.consults_at_once &&
           has_flag(station->zd.typterm, small_display);
}

bool acces_repertoire_local(int nulog) {
    const int owner = nulo_physf(nulog);
    if (!is_set_num_with_display(owner) || consul_mess_sans_menu(nulog)) return false;
    return !has_analog_port(ptdopost[owner]->neqt) && ptdopost[owner]->zd.local_repertory;
}
