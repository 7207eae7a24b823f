// Looking for certain keys of a set.
#pragma once

#include "terminals/keys/keys.h"
#include "terminals/ralpost.h"
#include "terminals/station.h"

inline bool is_programmed(const ralpost &record, int key, int function) {
    return record.typtou[key] == function_key && record.infotou[key].genrtou == function;
}

inline bool same_number(const typ_keyinfo &a, const typ_keyinfo &b) {
    return equal_numpack(a.numero, a.nbdig, b.numero, b.nbdig);
}

// The first key with a function whose record passes a test; -1 when there is none. Without `last`, among the
// keys in use: an agent's record may have those of modules that the set under him lacks.
template <class Test>
int find_key(const ralpost &record, int function, Test test, int last) {
    for (int key = 1; key <= last; ++key)
        if (is_programmed(record, key, function) && test(record.infotou[key])) return key;
    return -1;
}
template <class Test>
int find_key(const ralpost &record, int function, Test test) {
    return find_key(record, function, test, last_key(record));
}

int check_nb_of_type(const ralpost &record, int function);  // how many keys have it

// The key with a function of call distribution: for one of a group the key of that group, where the station
// has keys of several. -1 when there is none. `of_supervisor` says that a key was found which only who
// watches over groups has: that of a reception group, or one of withdrawal or supervision for this very
// group.
int rectouc(int nulog, int function, int group = 0, bool *of_supervisor = nullptr);

inline bool HasHeadsetKey(int nulog) { return rectouc(nulog, headset_key) != -1; }

// Multi-line keys. A plain one has `key_mla` 0, and a line that others watch has a number.
inline bool check_post_multiline(int nulog) { return station_of(nulog).zd.postmultil; }
bool mmcdu_unique(const ralpost &record);           // all for the same number, or none there
bool multiligne_avec_second(const zdpost_tel &zd);  // a multi-line set with a line that is not its own

// Asked by the running exchange.

// The first key with a function that designates a number; 0 when there is none.
int find_key_spviseur(const ralpost &record, const char *number, int function);

// Keys by which the set's data terminal calls a number.
int count_data_key(const ralpost &record, const char *number);
int HeadsetKeyActiv(int nulog);  // -1 too while the headset is not in use

// The plain keys for a number that are no second lines.
struct lines_for_number {
    int keys = 0, ordered = 0, of_same_order = 0;
    int last_line = 0;  // the last watched one, 0 none
    int last_key = 0;
};
lines_for_number mmcdu_exist_deja(const ralpost &record, const char *number, int order = 0);

// The first watched line of a station, or the first for a number; 0 when there is none.
int get_tab_sp_postmultil(int nulog);
int get_notab_for_mcdu_spvise(int nulog, const char *number);
int mcdu_supervised(const char *number);                            // of the station that has the number
bool check_other_spvise_in_poste(int nulog, int line);              // a watched line beside this one
bool isMainMultilineMcdu(const char *number, std::int16_t *nulog);  // the own number of a station here

// Features of a set by the key, or by the entry of the repertory, that serves them; -1 when none does.
int feature_of_key(const ralpost &record, int key);
int feature_of_entry(const ralpost &record, int entry);
// A feature without key and entry is off.
void cleanKeyInExTourep(ralpost *record, expartou feature);
void cleanRepInExTourep(ralpost *record, expartou feature);
