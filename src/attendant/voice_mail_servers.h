// The voice-mail servers that the exchange knows. Stations, entities and hunt groups name theirs by its index
// in tab_mevo, 255 for none.
#pragma once

#include <cstdint>
#include <string>

#include "base/digits.h"
#include "base/network_address.h"
#include "base/remanent_table.h"
#include "base/text.h"

// The `type` of a server, and of this node's own voice mail. Types 2 and 3 are known too, and have no name.
enum voice_mail_kind : std::uint8_t {
    voice_mail_built_in = 0,  // on virtual ports
    voice_mail_octel = 1,
    voice_mail_w124iv = 5,    // on a board of the exchange, without ports
    voice_mail_embedded = 6,  // the OWU server, on the IP network
    voice_mail_ezw = 7,
    voice_mail_unconfigured = 255,
};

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

// The server with a number, -1 none.
int index_mevo(const BTYRQ_abpqmcdu_TA1D &number);

// Gives the number of a station's server. A station whose server does not exist loses it.
bool retourne_mcdu_mevo(int station, BTYRQ_abpqmcdu_TA1D *number);

// Of a server by its number in the table; false for one that there is not.
bool StationHasVoiceMail(int server);             // it keeps the messages of stations
bool IsSubscriberVoiceMailInRelease(int server);  // stations may have it
bool local_voice_mail(int server);                // it is on this node

bool local_voice_mail(const char *number);  // this node has the number, by the numbering plan alone

// Asked by the running exchange.

// Finding a server; -1 is none, unless a comment says otherwise.
int voice_mail_type(const char *number);
int voice_mail_network_number(const char *number);
int first_free_tabmevo_id();  // 255 when the table is full

// Gives the index to be stored for a number, 255 for an empty one. False with 255 for a voice mail that has
// no entry, and without touching the index for any other number.
bool fill_index_mevo(const char *number, std::uint8_t *index);

int rend_mcdu_mevo_mao(int station);  // the server of a station

bool IsVoiceMailTypeInRelease(int type);

// Of a server by its directory number; false for one that there is not.
bool Is_Octel_Voice_Mail(const char *number, std::int16_t *server);  // -1 when it is none
bool Is_Network_Managable_Voice_Mail(const char *number);
bool Is_Direct_Managable_Voice_Mail(const char *number);
bool Is_W124IV_Voice_Mail(const char *number);
bool Is_Embedded_Voice_Mail(const char *number);
bool Is_eZW_Voice_Mail(const char *number);
bool Is_Voice_Mail_Local_OCTEL(const char *number);
bool Is_Voice_Mail_Local_Embedded(const char *number);
bool IsVoiceMailForZenabolt(const char *number);  // either of the last two

// The first server on this node that keeps messages, 255 when there is none. The second answers whether that
// one is embedded, and gives its number then, else an empty one.
bool exist_local_voice_mail_server(std::int16_t *server = nullptr);
bool ExistVMLocalEmbedded(std::int16_t *server, std::string *number);

// The server that the hotel's data name, when it can be managed. The second also needs it in the numbering
// plan, and gives its node.
int index_Mevo_Hotel(std::string *number);
int find_vmail_for_Hotel(std::string *number, std::int16_t *node);

void empty_index_mevo(const BTYRQ_abpqmcdu_TA1D &number);  // the entry is unused again
void update_tab_mevo(int server);                          // finds its `location` and `state` anew

// Who still uses a server.
bool are_there_the_vmail_titulars(int server);  // stations
bool are_there_entity_titulars(int server);
bool are_there_pbx_titulars(int server);
bool are_there_template_titulars(int server);
// The management's code for those who do; 0 when nobody does, or there is no such server.
int are_there_vm_titulars(const char *number);
