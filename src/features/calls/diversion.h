// An IP set or SIP extension that is out of service lets its calls overflow: it is forwarded at once to its
// overflow number, and its own forwarding waits in its DataDivertSave (terminals/divert_save.h).
#pragma once

#include "base/digits.h"
#include "terminals/divert_save.h"
#include "translator/digit_number.h"

forwarding_destination get_typdest_from_number(const c_Tsl_Number &number);

// The associate of a station, or the hotel's number for a station of the hotel. False when that is empty or,
// of an associate, the station's own.
bool get_overflow_number_for_nulog(int nulog, BTYRQ_abpqmcdu_TA1D *number);

bool no_loop_if_divert(int nulog, const BTYRQ_abpqmcdu_TA1D &number);

// What follows does nothing for a station that is neither an IP set nor a SIP extension.

// Diverts the lines of a set that is out of service.
void set_divert_if_oos(int nulog);

// Asked by the running exchange.
void remove_divert_for_nulog_if_any(int nulog);

// Changes by the management, which matter here only while the set is out of service.
void ch_change_divert_associate_for_nulog(bool kind_changed, bool number_changed, bool second_kind_changed,
                                          bool second_number_changed, bool overflow_changed, int nulog);
inline void ch_change_associate_for_nulog(bool overflow_changed, int nulog) {
    ch_change_divert_associate_for_nulog(false, false, false, false, overflow_changed, nulog);
}
// Do-not-disturb begins, and with it the lines get their own forwarding back; it ends, and they are diverted.
void ch_set_dnd_with_divert_for_nulog(int nulog);
void ch_cancel_dnd_with_divert_for_nulog(int nulog);
