// Looking for certain keys of a set.
#pragma once

#include "terminals/ralpost.h"
#include "terminals/station.h"

inline bool is_programmed(const ralpost &record, int key, int function) {
    return record.typtou[key] == function_key && record.infotou[key].genrtou == function;
}

inline bool same_number(const typ_keyinfo &a, const typ_keyinfo &b) {
    return equal_numpack(a.numero, a.nbdig, b.numero, b.nbdig);
}

// The first key with a function whose record passes a test; -1 when there is none.
template <class Test>
int find_key(const ralpost &record, int function, Test test) {
    for (int key = record.typtou.lowest(); key <= record.typtou.highest(); ++key)
        if (is_programmed(record, key, function) && test(record.infotou[key])) return key;
    return -1;
}

// The key with a function of call distribution: for one of a group the key of that group, where the station
// has keys of several. -1 when there is none.
int rectouc(int nulog, int function, int group = 0);

// The headset key of a set, when the headset is in use; else -1.
int HeadsetKeyActiv(int nulog);

// Multi-line keys.
bool mmcdu_unique(const ralpost &record);           // all for the same number, or none there
bool multiligne_avec_second(const zdpost_tel &zd);  // a multi-line set with a line that is not its own
