// The two repertories of what waits for stations: calls that were not answered, and text messages. An entry
// is either free, or on the chain of one station and on the general chain of all, in the order of arrival.
// Call handling adds entries; here they are counted and removed. -1 ends a chain.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

struct repertory_message {
    std::int16_t state;  // 0: free
    std::int16_t next;   // on the general or the free chain
    std::int16_t next_of_station;
};

struct typ_rep_appel_nonrep {
    remanent_table<repertory_message> entries;
    std::int16_t first_free, oldest, newest;
    std::int16_t max_per_station;
};
// Null when there was no memory; then no station has an entry in it.
inline typ_rep_appel_nonrep *pt_rep_interne, *pt_rep_rnis;
inline std::int16_t tranche_rnis;

// Step: makes both repertories and the pool of text buffers, all free. Needs the maxima and the general data.
void ini_cs();

// A lack of memory is reported and leaves `out` as it is.
void init_rep_nonrep(typ_rep_appel_nonrep **out, int size, int maximum);
bool devient_libre(typ_rep_appel_nonrep *rep, int entry);  // puts it on the free chain

// Asked by the running exchange.

// The chain of a station. The second set of a tandem gets the same head.
int get_deb_chaine(const typ_rep_appel_nonrep *rep, int nulog);
void set_deb_chaine(const typ_rep_appel_nonrep *rep, int nulog, int head);

// Whether an entry is on the station's chain; `previous` is -1 for the first.
bool rech_mes_prec(const typ_rep_appel_nonrep *rep, int nulog, int entry, int *previous);

// The steps of a removal; each answers whether it acted.
bool efface_mess_post(const typ_rep_appel_nonrep *rep, int nulog,
                      int entry);                                      // the set no longer announces it
bool supp_mess_post(typ_rep_appel_nonrep *rep, int nulog, int entry);  // off the station's chain
bool supp_gal(typ_rep_appel_nonrep *rep, int entry);                   // off the general chain
// All of them. An entry that no station has is lost: it is freed too when no other is free, and reported.
bool efface_mess(typ_rep_appel_nonrep *rep, int nulog, int entry);
void eff_tous_mess_post(typ_rep_appel_nonrep *rep, int nulog);

int nbmess_post(const typ_rep_appel_nonrep *rep, int nulog);        // at most the maximum for a station
int nbmess_post_room_c(const typ_rep_appel_nonrep *rep, int room);  // of all guests of a room

// Remove what the stations have beyond the maximum, and answer how many entries that were.
int verify_cna_max_par_poste(typ_rep_appel_nonrep *rep);
int change_cna_max_par_poste(typ_rep_appel_nonrep *rep, int maximum);

// The same for text messages, and for unanswered calls.
inline bool rech_mes_prec(int nulog, int entry, int *previous) {
    return rech_mes_prec(pt_rep_rnis, nulog, entry, previous);
}
inline bool supp_mess_post(int nulog, int entry) { return supp_mess_post(pt_rep_rnis, nulog, entry); }
inline bool supp_mess_gal(int entry) { return supp_gal(pt_rep_rnis, entry); }
inline bool devient_libre(int entry) { return devient_libre(pt_rep_rnis, entry); }
inline bool efface_mess(int nulog, int entry) { return efface_mess(pt_rep_rnis, nulog, entry); }
inline void eff_tous_mess_post(int nulog) { eff_tous_mess_post(pt_rep_rnis, nulog); }
inline int nbmess_post(int nulog) { return nbmess_post(pt_rep_rnis, nulog); }
inline void eff_tous_mess_interne_post(int nulog) { eff_tous_mess_post(pt_rep_interne, nulog); }

// Looking through the unanswered calls on a set.
bool is_set_num_with_display(int nulog);
bool consul_mess_sans_menu(int nulog);  // it goes to its messages without a menu
bool acces_repertoire_local(int nulog);
