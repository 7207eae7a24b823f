// Whether and how a station can be reached: its state of service, its lines, the set that rings with it.
#pragma once

#include <array>
#include <cstdint>

#include "base/network_address.h"
#include "base/text.h"

// A multi-line station with a line of its own under another number; a shared appearance is none.
bool multi_avec_second(int nulog);

// Asked by the running exchange.
enum station_reach {
    no_set_answers = 0,  // it has no equipment, or its set is frozen
    access_barred = 1,
    set_out_of_service = 2,
    extension_switched_off = 3,
    set_awaits_freezing = 6,
    station_reachable = 8,
};
// A guest of the hotel is reached as his room is; `nulog` then becomes that of the room.
station_reach StationUnreachable(std::int16_t *nulog, bool freeze_check = true);
bool pos_paok(int nulog);  // it cannot be reached

// Puts a station back in service: at once when it has no equipment, else by an event. Not for guests, nor for
// the stations that the exchange makes for itself.
void enservpo(int nulog);

// The equipment number in a word that may carry a tag in its highest byte. One that is none is reported, and
// traps.
int nuphmult(int tagged);

bool is_a_remote_extension_1(int neqt);
bool isSetinFreezeState(int neqt);  // as the running exchange says
int don_suiv(int neqt);             // the next of its chain

struct Circuit;
Circuit *pt_circuit_de_conference(int number);  // traps for one that there is not

// Two sets that ring together.
bool is_a_tandem_main(int neqt);
int tandem_partner(int nulog);                    // the local station that its `tandem` number names, -1 none
void tandem_update_callback_secondary(int neqt);  // the partner of a main set shares its zone of callbacks

string40 stannu(int nulog);  // the station's name

// Modes of a cordless station.
bool is_cicd(int nulog);
bool is_cicd_or_campus(int nulog);

// An address as SIP passes it.
struct t_ipAddress {
    std::uint8_t family = 0;  // 1: IPv6
    std::array<std::uint8_t, 16> bytes{};
};
void convert_in_sipAddress(const t_IP_Address &address, t_ipAddress *sip);
void convert_in_sipAddress(const char *address, t_ipAddress *sip);  // of the kind that the exchange uses
