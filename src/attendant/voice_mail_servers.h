// The voice-mail servers that the exchange knows. Stations, entities and hunt groups name theirs by its index
// in tab_mevo, 255 for none.
#pragma once

#include <cstdint>

#include "base/digits.h"
#include "base/network_address.h"
#include "base/remanent_table.h"
#include "base/text.h"

// The `type` of a server. Types 2 and 3 are known too, and have no name.
constexpr int voice_mail_managed = 0;  // over the network and directly
constexpr int voice_mail_octel = 1;
constexpr int voice_mail_w124iv = 5;  // on a board of the exchange
constexpr int voice_mail_embedded = 6;
constexpr int voice_mail_ezw = 7;

// As it is when nobody uses the entry.
struct voice_mail_server {
    BTYRQ_abpqmcdu_TA1D number;  // empty: there is no such server
    std::uint8_t type = 0;
    bool local = false;  // built into this node
    std::int16_t network_number = 0;
    string16 name = "                         ";
    std::uint8_t catcnx = 0;
    std::uint8_t state = 0;  // voice_mail_out_of_reach, or that of sym_dwm
    std::int16_t def_vm_box_type = 0, def_vm_COS = 0;
    std::int16_t location = -1;  // network * 256 + node, -1 not known
    BTYRQ_abpqmcdu_TA1D record_number;
    std::uint8_t cataccess = 0;
    bool Subs_On_Reg = false, ContactWithIpAd = false;
    std::int16_t entity = 1, centfrai = 255;
    std::uint8_t cattax = 0;
    std::int16_t ext_gw = -1;
    t_IP_Address address;
    std::uint8_t EZW_Type = 0;
    BTYRQ_isdnmcdu_TA1D Depost_Numan, Retrive_Numan;
};
constexpr std::uint8_t voice_mail_out_of_reach = 3;

inline bounded_array<voice_mail_server, 0, 126> tab_mevo;
inline int nb_abmevo;  // how many were loaded

int index_mevo(const BTYRQ_abpqmcdu_TA1D &number);  // the server with the number, -1 none
int rend_mcdu_mevo_mao(int station);                // the server of a station, -1 none

// Of a server by its number in the table; false for one that there is not.
bool StationHasVoiceMail(int server);             // it keeps the messages of stations
bool IsSubscriberVoiceMailInRelease(int server);  // stations may have it
bool local_voice_mail(int server);                // it is on this node
