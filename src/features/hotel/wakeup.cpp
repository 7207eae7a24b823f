// Wake-up calls: the messages that tell the printers and the disk, the lists in which a call waits, the clock
// of the guest's time zone, and then the orders of guests and operators, which use all three.
#include "features/hotel/wakeup.h"

#include <algorithm>
#include <ctime>
#include <optional>

#include "base/byte.h"
#include "base/call_events.h"
#include "base/fixed_file.h"
#include "base/incidents.h"
#include "base/is_one_of.h"
#include "check/general_data.h"
#include "check/system_variables.h"
#include "features/calendar/dates.h"
#include "features/calendar/time_zones.h"
#include "features/calls/destination.h"
#include "features/calls/reachability.h"
#include "features/hotel.h"
#include "features/hotel/room_numbers.h"
#include "features/hotel/wakeup_lists.h"
#include "iptel/domains/managed_time_zones.h"
#include "iptel/ip_domains.h"
#include "iptel/phones/ip_terminals.h"
#include "terminals/handset.h"

namespace {

// 23:59, as 23 * 60 + 59.
constexpr int last_minute = 1439;  // stands for midnight

// Messages.

struct msglong {
    enum : std::int16_t { ticket = 34, save_list = 35, read_frame_counters = 389 } code;
    int kind = 0, list = 0;
    std::string first_text{}, second_text{};
    int subject = 0;  // the station, or the code of a transaction
    int minute = 0;
    // Its presence, not its value, selects the layout in `bytes_of`, so an amount of 0 is still
    // sent as an amount.
    std::optional<float> amount{};  // with the subject in the place of the texts
};

// Lays a message out at the fixed offsets that its receiver expects; moving a field here breaks
// the exchange with it.
fixed_record bytes_of(const msglong &message) {
    constexpr int body = 196, text_capacity = 83;
    fixed_record bytes(1136);
    bytes.put<std::uint8_t>(4, {23, 0, 0xFF, 0xFF, 0xFF, 0xFF, 51});  // the standard header
    bytes.put<std::int16_t>(12, {body, message.code});
    bytes.put<std::int32_t>(20, message.kind);
    bytes.put<std::uint8_t>(24, byte(message.list));
    // The two layouts overlap: subject and amount take bytes 26 to 31, where the first text would
    // begin. The subject is cut to 16 bits here but has 32 in the layout with texts.
    if (message.amount) {
        bytes.put<std::int16_t>(26, static_cast<std::int16_t>(message.subject));
        bytes.put<float>(28, *message.amount);
    } else {
        bytes.put_text(26, text_capacity, message.first_text);
        bytes.put_text(112, text_capacity, message.second_text);
        bytes.put<std::int32_t>(200, message.subject);
        bytes.put<std::int16_t>(204, static_cast<std::int16_t>(message.minute));
    }
    return bytes;
}

void SendMsgRev(const msglong &message) {
    constexpr int not_sent = 6;
    // A failure is only recorded as an incident. Callers are not told, so a ticket or a save can
    // be lost while the wake-up call itself stands.
    if (ipcSend({.body = bytes_of(message).bytes()}, ipc_default_source, info_groupe) < 0)
        sgnalinc(2, incident_send_failed, 4, not_sent, 0);
}

// How many holds on saving are open, and how many saves were asked for meanwhile.
int save_differed, nb_save_differed;

// Lists.

// Null unless the list is in use and has an element for the station.
toutreveil_multi *list_for(int nulog, int number) {
    // The limit is tested before the table is read. The null beyond it also ends loops that count
    // lists upwards.
    toutreveil_multi *list = number <= wakeup_lists_in_use() ? record_at(tab_ptrev_multi, number) : nullptr;
    return list != nullptr && list->elements.contains(untagged(nulog)) ? list : nullptr;
}

constexpr bool is_pending(int state) { return state == wakeup_programmed || state == wakeup_ringing; }
constexpr bool is_over(int state) { return is_one_of(state, {3, wakeup_idle, 7}); }

// Takes the station out of those chains of the list whose bits are set in `chains`.
void take_off(toutreveil_multi &list, int nulog, int chains) {
    for (int chain = list.heads.lowest(); chain <= list.heads.highest(); ++chain)
        if (has_bit(chains, chain)) list.enlever(nulog, chain);
}

int minute_now() {
    const t_date now = kbxdate();
    return now.hour * 60 + now.minute;
}

// In the first quarter of an hour a list may still be that of yesterday. All that is new is then for its
// tomorrow, and midnight is its last minute.
bool is_of_yesterday(const toutreveil_multi &list) {
    constexpr int change_of_day = 15, year_of_unset_clock = 1985;
    // At 00:10 a list with yesterday's date qualifies, at 00:15 no longer. A clock in the year
    // 1985 has never been set, and its date proves nothing.
    return kbxdate().year != year_of_unset_clock && list.date != wakeup_date_of_today() &&
           minute_now() < change_of_day;
}

int minute_in(const toutreveil_multi &list, int minute) {
    // Midnight asked for at 00:05 on such a list becomes 1439, the end of the day after the list's
    // own; other minutes stay.
    return minute == 0 && is_of_yesterday(list) ? last_minute : minute;
}

// A minute that is still to come today is wanted tomorrow as well only when a clock is changed in between.
// The chains of an older list do not tell the day.
bool is_programmed_for_other_day(toutreveil_multi &list, int nulog, bool tomorrow) {
    // Looks in the chain of the opposite day. At 10:00, a call at 15:00 waiting for today does not
    // clash with one wanted for 15:00 tomorrow. For a minute already past the answer is false
    // without a look at the chains.
    return list.heur(nulog) > minute_now() && list.date == wakeup_date_of_today() &&
           !isvide(list.pred(nulog, tomorrow ? programmed_today : programmed_tomorrow));
}

// Without `who` no ticket is printed. `wanted` is one list or `all_wakeup_lists`.
void cancel(int nulog, std::optional<int> who, int wanted) {
    nulog = untagged(nulog);
    for (int number = 1; number <= most_wakeup_lists; ++number) {
        toutreveil_multi *list =
            wanted == number || wanted == all_wakeup_lists ? list_for(nulog, number) : nullptr;
        if (list == nullptr) continue;
        // Read before anything changes: the state selects the chains to leave, and the minute is
        // needed for the element and the ticket.
        const int state = list->queletat(nulog), minute = list->heur(nulog);
        take_off(*list, nulog, chains_of(state));
        // An idle element has nothing to save or report.
        if (state == wakeup_idle) continue;
        wakeup_element &element = list->elements[nulog];
        element.next = no_wakeup;
        // The minute is kept beside the idle state, so the last time can still be read.
        element.etats = packetat(minute, wakeup_idle);
        element.attempts = 0;
        savereveil(number);
        if (who) prjustif(wakeup_cancelled, nulog, stchamb(*who), minute, number);
    }
    refresh_idle_screen(nulog);
}

// Time zones.

// Null for the system's own.
const state_light *zone_of(int nulog) {
    // An unknown domain counts as being in the system's zone, and callers then use the system
    // clock unconverted.
    const int domain = getIPDomainNumber(nulog);
    const int slot = dom_ip_tab.contains(domain) ? dom_ip_tab[domain].time_zone : system_zone_slot;
    return slot != system_zone_slot ? record_at(managed_timezone_tab, slot) : nullptr;
}

// The remainder is taken first: 90061 seconds leave 3661 after a whole day, which is minute 61, or
// 01:01.
int minute_of(std::time_t clock) { return static_cast<int>(clock % seconds_of_a_day / 60); }

// The result is what the zone's clock shows, written as seconds. It serves for minutes, days and
// differences, but must not be compared with a real time.
std::time_t clock_of(const state_light &zone, std::time_t time) {
    return time + getTimeZoneOffset(&zone, time);
}

// When the clock of a zone shows a minute of today or tomorrow. In an hour that it shows twice that is the
// first time, unless this one is over.
std::time_t time_of(int minute, bool tomorrow, const state_light &zone) {
    const std::time_t now = std::time(nullptr), clock_now = clock_of(zone, now);
    // Goes back to the zone's own midnight, then forward by the day and the minute.
    const std::time_t clock =
        clock_now - clock_now % seconds_of_a_day + tomorrow * seconds_of_a_day + minute * 60;
    std::time_t time = clock;
    convertToStandardTime(time, &zone);
    // Say the hour from 02:00 is shown twice, it is 02:10 for the second time and 02:30 is wanted.
    // The conversion yields the first 02:30, 40 minutes ago, though the clock has yet to reach it;
    // the time is then 20 minutes from now.
    return clock > clock_now && time < now ? now + (clock - clock_now) : time;
}

// The next time that a clock shows a minute, as the system has it.
struct appointment {
    int minute;
    bool tomorrow;
};

// The current minute counts as past: 10:00 asked for at 10:00 is for tomorrow.
appointment on_system_clock(int minute) { return {minute, minute_now() >= minute}; }

appointment from_local_clock(int nulog, int minute) {
    const state_light *own = zone_of(nulog), *system = managed_timezone_tab[system_zone_slot];
    if (own == nullptr || system == nullptr) return on_system_clock(minute);
    const std::time_t now = std::time(nullptr);
    // The day is first chosen by the guest's clock and may differ on the system's. With a guest
    // one hour ahead at 23:30, 00:15 is his tomorrow, but the system has it at 23:15 today, so the
    // result is not for tomorrow.
    const std::time_t time = time_of(minute, minute_of(clock_of(*own, now)) >= minute, *own);
    const std::time_t clock = clock_of(*system, time);
    return {minute_of(clock), clock / seconds_of_a_day > clock_of(*system, now) / seconds_of_a_day};
}

// The standby CPU is told the system's time.
appointment as_programmed(int nulog, int minute) {
    return role_cpu == role_main ? from_local_clock(nulog, minute) : on_system_clock(minute);
}

}  // namespace

bool memreveil(int nulog, int *minute, int who, int number, int cyclical) {
    // Nothing is changed unless the list has an element for the station and the station has
    // equipment.
    if (list_for(nulog, number) == nullptr || fpt_post(nulog) == nullptr || ptdopost[nulog]->neqt == -1)
        return false;
    nulog = untagged(nulog);
    // Must come before the list is fetched, as it may replace `number`. It gets the minute as the
    // guest gave it and converts it itself; a converted one would be shifted twice.
    MWU_WakeUpInteractions(nulog, who, &number, *minute);

    toutreveil_multi &list = *tab_ptrev_multi[number];
    const appointment time = as_programmed(nulog, *minute);
    *minute = minute_in(list, time.minute);
    // Asked before the new state is entered, which would make each request look like a change.
    const wakeup_ticket kind = is_over(list.queletat(nulog)) ? wakeup_entered : wakeup_changed;
    // Leaves all chains first, so that the station is never queued for an old time as well.
    take_off(list, nulog, all_chains);
    list.ajouter(nulog, *minute,
                 time.tomorrow || is_of_yesterday(list) ? programmed_tomorrow : programmed_today,
                 wakeup_programmed);
    wakeup_element &element = list.elements[nulog];
    // The caller's minute has by now become the one on the system clock, and that is what is
    // stored, printed and handed back.
    element.requested = static_cast<std::uint16_t>(*minute);
    element.owner = nulog;
    element.attempts = 0;
    element.WakeUpCyclical = byte(cyclical);

    savereveil(number);
    refresh_idle_screen(nulog);
    prjustif(kind, nulog, stchamb(who), *minute, number);
    return true;
}

void MWU_WakeUpInteractions(int nulog, int who, int *list, int minute) {
    const appointment time = as_programmed(nulog, minute);
    // Stops at the first list without an element for the station; later lists are not examined.
    for (int number = 1; toutreveil_multi *other = list_for(nulog, number); ++number) {
        if (other->heur(nulog) != minute_in(*other, time.minute) || !is_pending(other->queletat(nulog)) ||
            is_programmed_for_other_day(*other, nulog, time.tomorrow))
            continue;
        // The list asked for is cleared and the request moves to the one already holding that
        // time. With 07:00 pending in list 1, a request for 07:00 in list 2 cancels list 2 and
        // goes on in list 1. If both are the same list, its call is cancelled and then entered
        // afresh.
        memanurev(nulog, who, *list);
        *list = number;
        return;
    }
}

void memanurev(int nulog, int who, int list) { cancel(nulog, who, list); }
void memanurev_multi(int nulog, int list) { cancel(nulog, std::nullopt, list); }

void refresh_idle_screen(int nulog) {
    const poste_tel *station = fpt_post(nulog);
    if (role_cpu != role_main || !has_class(station, digital_station)) return;
    if (isJQ_HE(station->zd.typterm) || is_a_vorp(station->neqt, true))
        send_evt(station->neqt, event_display, redraw_idle_screen, 0);
    // The other set of a tandem has its own screen and needs its own event.
    const poste_tel *partner = is_a_tandem_main(station->neqt) ? fpt_post(tandem_partner(nulog)) : nullptr;
    if (partner != nullptr && is_a_vorp(partner->neqt, true) && !is_cicd(nulog_of(*partner)))
        send_evt(partner->neqt, event_display, redraw_idle_screen, 0);
}

int change_appointment_into_sys(int nulog, int minute) { return from_local_clock(nulog, minute).minute; }

int change_appointment_into_local(int minute, int nulog, int number) {
    const state_light *own = zone_of(nulog), *system = managed_timezone_tab[system_zone_slot];
    if (own == nullptr || system == nullptr) return minute;
    toutreveil_multi *list = list_for(nulog, number);
    // The day matters because the offset between the zones can differ tomorrow if a clock is
    // changed overnight. A call that is ringing counts by its chain too.
    const bool tomorrow = list != nullptr && !(isvide(list->pred(nulog, programmed_tomorrow)) &&
                                               isvide(list->pred(nulog, ringing_tomorrow)));
    return minute_of(clock_of(*own, time_of(minute, tomorrow, *system)));
}

// While saving is held back, requests are merely counted, and which list was meant is forgotten.
void savereveil(int list) {
    if (is_save_differed())
        ++nb_save_differed;
    else
        SendMsgRev({.code = msglong::save_list, .list = list});
}

void init_save_differed() { save_differed = nb_save_differed = 0; }
void set_save_differed() { ++save_differed; }
bool is_save_differed() { return save_differed != 0; }

void reset_save_differed() {
    // Holds nest: after two calls of `set_save_differed` the first reset only lowers the depth. A
    // reset without a hold does nothing.
    if (!is_save_differed() || --save_differed != 0 || nb_save_differed == 0) return;
    init_save_differed();
    // One message with list 0 replaces all those counted.
    savereveil(0);
}

void prjustif(int kind, int nulog, const std::string &who, int minute, int list) {
    // Only the main CPU prints tickets for wake-up calls; transactions below are sent without this
    // test.
    if (role_cpu == role_main) SendMsgRev({msglong::ticket, kind, list, stchamb(nulog), who, nulog, minute});
}

void prtransac(int kind, int code, float amount) {
    SendMsgRev({.code = msglong::ticket, .kind = kind, .subject = code, .amount = amount});
}

void prtransac(int kind, int code, const std::string &first_text, const std::string &second_text) {
    // Keeps the low 16 bits, so that -1 goes into the wider field as 65535.
    SendMsgRev({msglong::ticket, kind, 0, first_text, second_text, code & UINT16_MAX});
}

void IPR_Lecture_CptTramesEth() { SendMsgRev({msglong::read_frame_counters}); }

const char *getdejour(int *hour) {
    if (!client_info.twelve_hour_clock) return "";
    // Worked out before the hour is reduced, since afterwards 1 and 13 look alike.
    const char *half = half_of_day(*hour);
    *hour = hour_of_twelve(*hour);
    return half;
}

std::string stheur(int minute) {
    int hour = minute / 60;
    const char *half = getdejour(&hour);
    // Minute 785 gives 13:05. On a 24-hour clock the half is empty and two blanks take its place,
    // so the width stays the same.
    return formatted("%02d:%02d%2s", hour, minute % 60, half);
}

std::string stchamb(int who) {
    // These values name no station and have to be sorted out before the lookup.
    if (who == by_console) return "CONSOLE";
    if (who == by_remote_operator) return "REMOTE";
    const BTYRQ_abpqmcdu_TA1D number =
        fpt_post(who) != nullptr ? ptdopost[who]->zd.numan : BTYRQ_abpqmcdu_TA1D();
    // The number comes filled to 8 characters and is cut to the room length: at length 4, 2001 is
    // followed by just the three blanks. An unknown station gives blanks only.
    return formatted("%.*s   ", room_number_length(), conv_8Dig_5Dig_h(number, true).c_str());
}

// The ports for wake-up calls and messages exist without a hotel; the two of the hotel are then
// 255.
int getv24_rev(int kind) {
    constexpr int no_port = 255;
    switch (kind) {
        case wakeup_printer:
            return v24_rev;
        case first_hotel_printer:
            return donhotel != nullptr ? donhotel->other_ports[second_wakeup_port] : no_port;
        case second_hotel_printer:
            return donhotel != nullptr ? donhotel->other_ports[third_wakeup_port] : no_port;
        case message_printer:
            return v24_ms;
        default:
            __CHECK__();
    }
}
