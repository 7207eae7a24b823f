// The voice-mail servers that the exchange knows.
#pragma once

#include <cstdint>

#include "base/digits.h"
#include "base/remanent_table.h"

struct voice_mail_server {
    BTYRQ_abpqmcdu_TA1D number;  // empty: there is no such server
    std::uint8_t type;
};
constexpr int voice_mail_w124iv = 5;  // on a board of the exchange

inline bounded_array<voice_mail_server, 0, 126> tab_mevo;

int rend_mcdu_mevo_mao(int station);  // the server of a station, -1 none

// Of a server by its number in the table; false for one that there is not.
bool StationHasVoiceMail(int server);             // it keeps the messages of stations
bool IsSubscriberVoiceMailInRelease(int server);  // stations may have it
bool local_voice_mail(int server);                // it is on this node
