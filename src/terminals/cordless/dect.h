// The cordless handsets of the exchange: which stations have one, and which of them are in service when the
// exchange starts. A station may wait for the handset of a visitor, whose registration ends on a day.
#pragma once

#include "base/records.h"
#include "terminals/station_register.h"

struct poste_tel;

inline station_register dect_handset;          // every handset, digital sets behind a radio base included
inline station_register dect_ext_visitor;      // no visitor from outside has taken them yet
inline station_register dect_expired_visitor;  // the registration has ended
inline int dect_nbr_ext_visitor;               // stations for visitors from outside, taken or not

// Before the first row of stations, and before the first row of handsets.
void ini_tab_dect_handset();
void ini_dect_registrations();

// Enters a station that has its equipment number. A set behind a radio base gets a link of its own for its
// devices, ralpost_cordless::jq_link. False, and reported, when there is no room.
bool insert_dect_handset(int nulog);

// Enters the handset of a station as its registration, known by now, says: its identities, whether it is in
// service, the expiry of a visitor's registration. The count of sets in service follows the change. False,
// and reported, when there is no room for the handset.
bool trait_handset(poste_tel *station);
// The same at start-up, when the station is not yet counted as in service, and a shell is counted as a set.
void trait_handset_for_initrem(poste_tel *station);

// Whether today is later than a date, whose year is given in full; also true for no date, all zero. A clock
// that says 1990 or earlier counts in two digits, and means the century after.
bool date_expiree(int day, int month, int year, const t_date &today = kbxdate());

void create_all_default_GAP_keys();

// The kinds of radio identities (PARI) that a handset is registered under, by their number.
constexpr int okw_pari = 8;
constexpr bool is_an_okw_pari(int pari) { return pari == okw_pari; }
constexpr bool is_a_oxq_pari(int pari) { return pari >= 0 && pari < okw_pari; }

// Asked by the running exchange.

// False for a station that is not among the others; true when there are none.
bool remove_dect_handset(int nulog);
inline bool remove_dect_expired_visitor(int nulog) { return dect_expired_visitor.remove_unless_empty(nulog); }

// Takes the station of a new visitor; -1, and reported, when none is free.
int get_dect_ext_visitor();

bool is_my_node_in_campus(bool trace = false);  // handsets roam between this exchange and others
