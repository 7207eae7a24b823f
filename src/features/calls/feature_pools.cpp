/*
 * Sets up the tables and chains that features draw on, and the set of personal codes still free
 * for guests. Each function fills global state, and reports an incident when it cannot get what it
 * needs. The signalling pools are sized by the digital accesses, so these must be known before;
 * the codes are gathered from the stations and the hotel data, which must be loaded first.
 */
#include "features/calls/feature_pools.h"

#include <algorithm>

#include "base/incidents.h"
#include "features/callback_zones.h"
#include "features/feature_terminal.h"
#include "features/hotel.h"
#include "terminals/station.h"
#include "trunks/digital_access.h"

namespace {

constexpr int fewest_areas = 32, fewest_notifications = 16;

// Ten t2 accesses and no others give 6 * 10 + 6 = 66 areas. With no access at all the sum is 6,
// and `fewest` takes over.
template <class Area>
bool create_signalling_pool(remanent_table<Area> &pool, int fewest) {
    const access_counts accesses = nb_acces_num();
    return pool.allocate(
        1, std::max(6 * accesses.t2 + accesses.t0 + accesses.s0 + accesses.virtual_accesses + 6, fewest));
}

// Each zone leads to the next one, and the last to none.
template <class Zone>
bool create_free_chain(remanent_table<Zone> &pool, int zones, std::int16_t Zone::*next, std::int16_t &first) {
    // On failure `first` keeps its old value. Indices are 16 bits wide, so `zones` may not exceed
    // 32767.
    if (!pool.allocate(1, zones)) return false;
    for (std::int16_t zone = 1; zone < zones; ++zone) pool[zone].*next = static_cast<std::int16_t>(zone + 1);
    first = 1;
    return true;
}

bool keeps_its_code(const zdpost_tel &zd) {
    constexpr int hotel_station = 1, no_room = 0;
    if (zd.func_moc == hotel_guest) return true;
    return donhotel != nullptr && donhotel->room_codes_reserved && !moc_ghot &&
           zd.fonct_pos == hotel_station && zd.func_moc == no_room;
}

// The number that a code of four digits spells, -1 for a shorter code.
int number_of_code(std::int32_t code) {
    // The first digit sits in the lowest byte: bytes 1, 2, 3, 0 give 1230. The remainder keeps
    // each digit below ten, so the result stays within 0 to 9999 and fits the bitset of ptcodsec.
    int number = 0;
    for (int shift = 0; shift < 32; shift += 8) {
        const int digit = code >> shift & 0xFF;
        if (digit == digit_end) return -1;
        number = 10 * number + digit % 10;
    }
    return number;
}

}  // namespace

void raspinit() {
    if (!create_free_chain(ptzrappel, callback_zones, &callback_zone::next_free, idx_raplib))
        sgnalinc_newtel_pointer("ptzrappel");
}

void rasfinit() {
    if (!create_free_chain(ptzrasfo, busy_forwarding_zones, &busy_forwarding_zone::next, idx_rasfolib))
        sgnalinc_newtel_pointer("ptzrasfo");
}

void ini_ral_facilite() {
    if (!create_signalling_pool(pt_facility, fewest_areas)) sgnalinc_newtel_pointer("pt_facility");
}

void ini_string_suu() {
    if (!create_signalling_pool(t_string_suu_libre, fewest_areas))
        sgnalinc_newtel(-1, "", "t_string_suu_libre", {{"i", 0}});
}

void ini_ral_notification() {
    if (!create_signalling_pool(pt_first_area_notif, fewest_notifications))
        sgnalinc_newtel(-1, "", "pt_first_area_notif", {{"i", 0}});
}

void ini_ral_facilite_acdv2() {
    if (!pt_facility_acdv2.allocate(1, fewest_areas)) sgnalinc_newtel_pointer("pt_facility_acdv2");
}

void ini_record() {
    if (!tab_record.allocate(0, 255)) sgnalinc_newtel_pointer("tab_record");
}

void inicodsec() {
    ptcodsec = newtel<std::bitset<10000>>();
    if (ptcodsec == nullptr) return sgnalinc_newtel_pointer("ptcodsec");
    // All codes start out free except 0, which is thus not given to a guest.
    ptcodsec->set().reset(0);
    for (int nulog = 0; nulog <= currMaxUser; ++nulog) {
        const poste_tel *station = ptdopost[nulog];
        if (station == nullptr || !keeps_its_code(station->zd)) continue;
        if (const int code = number_of_code(station->zd.codsecre); code >= 0) ptcodsec->reset(code);
    }
}

void iniFaxServer() {
    neqt_FMS_menu = find_terminal_neqt();
    neqt_FMS_notify = find_terminal_neqt();
    // Both numbers are needed before either terminal is created; if one is lacking, none is made.
    if (neqt_FMS_menu < 0 || neqt_FMS_notify < 0) return sgnalinc(2, incident_no_resource, 0, 0, -1);
    if (!create_feature_terminal(neqt_FMS_menu, phantom_terminal) ||
        !create_feature_terminal(neqt_FMS_notify, phantom_terminal))
        sgnalinc_newtel_pointer("pt_menu");
}
