// Reading and writing what a station's set has: its repertory, and the devices behind it.
#pragma once

#include "terminals/ralpost.h"
#include "terminals/station.h"

// The entries of a set's repertory. An entry that the set does not have traps. With `in_ral` the number goes
// to the directory of an attendant's set, and with `second` the name to the shorter one of its two lists of
// names.
void set_rep_type(int nulog, int entry, std::uint8_t type);
void set_rep_number(int nulog, int entry, const char *number, bool in_ral);
void set_rep_mnemo(int nulog, int entry, const char *name, bool second);

// A device of a set: in tab_jq_typ behind the set's own entry, or in its record when `jq_entry` is -1.
jq_device &sub_device(ralpost *record, int jq_entry, typ_device device);
inline int info_subdev(ralpost *record, int jq_entry, typ_device device) {
    return sub_device(record, jq_entry, device).neqt;
}
inline int typ_aom_subdev(ralpost *record, int jq_entry, typ_device device) {
    return sub_device(record, jq_entry, device).type;
}
inline bool mac_trace_subdev(ralpost *record, int jq_entry) {  // the computer behind the set is a MAC
    return sub_device(record, jq_entry, device_mac_pc).type != 0;
}

int find_ind_tab_jq_typ(int neqt);  // where the devices of the set on an equipment number begin, -1 none

// Asked by the running exchange.
int get_mnemo_size(int nulog, typterm type);  // characters of a name in its repertory
bool StationWithTermData(const zdpost_tel *zd);

// The boss and secretary keys of a set: 0, 1 or 2 for more than one; -1 for a set without keys. Of a single
// one the station that it calls is given; -1 when that is none of this exchange.
int get_nb_boss_sec_key(int nulog, std::int16_t *called);

// The digital access of a position, as entry of tab_it_spyd; on a board of digital sets it is behind the set.
// False when there is none.
bool get_inditspyd(const coupleur_rout &board, int position, std::int32_t *access);

// An analog station that another device emulates, while the option valmuto7 is set.
bool valmuto_Z_nulog(int nulog);
