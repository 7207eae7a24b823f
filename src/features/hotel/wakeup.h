// Programming and cancelling wake-up calls, and what the exchange's other processes are told of it. Times are
// minutes of the day; a `list` counts from 1.
#pragma once

#include <cstdint>
#include <string>

#include "base/call_server.h"

// Who acted, when it was no station.
constexpr int by_console = -1, by_remote_operator = -2;

// Asked by the running exchange.

// Programs a wake-up; `minute` is the station's local time and becomes the system's. One that the station has
// for that minute in another list is used instead, and its wake-up in `list` cancelled. False, and no ticket,
// for a list that is not in use and a station without equipment.
bool memreveil(int nulog, int *minute, int who, int list, int cyclical);
void MWU_WakeUpInteractions(int nulog, int who, int *list, int minute);  // that choice of the list

// Cancel a station's wake-up, with a ticket and without.
constexpr int all_wakeup_lists = 0xFF;
void memanurev(int nulog, int who, int list);
void memanurev_multi(int nulog, int list);

void refresh_idle_screen(
    int nulog);  // of a set that shows its wake-up, and of the handset that rings with it

// Between the time zone of a station's IP domain and that of the system. Where either is not known the minute
// stays.
int change_appointment_into_sys(int nulog, int minute);
int change_appointment_into_local(int minute, int nulog, int list);

// Asks for a list to be written to the files. Between set_ and reset_save_differed, which nest, requests are
// only counted; one for list 0, all of them, follows at the end.
void savereveil(int list);
void init_save_differed();
void set_save_differed();
void reset_save_differed();
bool is_save_differed();

// Tickets: of a wake-up (on the main CPU only), and of the hotel's transactions. A message that cannot be
// sent is reported.
enum wakeup_ticket { wakeup_entered = 1, wakeup_changed = 2, wakeup_cancelled = 3 };
void prjustif(int kind, int nulog, const std::string &who, int minute, int list);
void prtransac(int kind, int code, float amount);
void prtransac(int kind, int code, const std::string &first_text, const std::string &second_text);

void IPR_Lecture_CptTramesEth();  // asks for the counters of Ethernet frames

inline port_address info_groupe;  // where all these go: the processes of the call server

// "07:45  ", or "07:45AM" where the exchange shows twelve hours.
std::string stheur(int minute);
inline std::string stheur_loc(int minute, int nulog, int list) {
    return stheur(change_appointment_into_local(minute, nulog, list));
}
const char *getdejour(int *hour);  // the half of the day, if it is shown; the hour then counts in it
std::string stchamb(int who);      // as tickets name a station, the console or a remote operator

// The serial port of an output, 255 when there is none. Any other kind traps.
enum wakeup_output { wakeup_printer = 1, first_hotel_printer, second_hotel_printer, message_printer };
int getv24_rev(int kind);
