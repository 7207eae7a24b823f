// The part that a station of the QEV families has, IP phones and SIP extensions included.
#pragma once

#include "terminals/type.h"

struct ralpost_qev {
    static ralpost_qev *createRemanent(typterm model);  // null when memory is exhausted

    std::uint8_t AppliCosId, PhoneCosId, DefHomePage, DefaultIME;
};
