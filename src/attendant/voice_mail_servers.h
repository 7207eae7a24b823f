// The voice-mail servers that the exchange knows.
#pragma once

#include "base/digits.h"
#include "base/remanent_table.h"

struct voice_mail_server {
    BTYRQ_abpqmcdu_TA1D number;  // empty: there is no such server
};
inline bounded_array<voice_mail_server, 0, 126> tab_mevo;

int rend_mcdu_mevo_mao(int station);  // the server of a station, -1 none
