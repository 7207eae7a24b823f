// The part that a station of the QEV families has, IP phones and SIP extensions included.
#pragma once

#include "base/digits.h"
#include "base/remanent_table.h"
#include "base/text.h"
#include "terminals/type.h"

// The name of a key on the set's display, and the script that it needs.
struct key_label {
    string14 text;
    std::uint8_t language;
};

struct ralpost_qev {
    static ralpost_qev *createRemanent(typterm model);  // null when memory is exhausted

    std::uint8_t AppliCosId, PhoneCosId, DefHomePage, DefaultIME;
    BTYRQ_abpqmcdu_TA1D associated_console;     // J356 IP console that the set serves
    remanent_table<string18> directory_labels;  // of the keys with a number, from 1 on
    remanent_table<key_label> key_labels;       // empty until a key gets one
};
