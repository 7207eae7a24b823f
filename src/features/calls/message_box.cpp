/*
 * Reduces the many things that can wait for a station to one state. giv_box_state finds the
 * station, lets waiting_states gather its counters and those of its guests, and asks for new
 * messages before old ones, so one new message outranks whatever old ones remain.
 * is_zolvek_appli_active takes part in the answer for old messages, while nbr_mess separately
 * counts the messages among callback requests.
 */
#include "features/calls/message_box.h"

#include <algorithm>

#include "check/option_names.h"
#include "features/callback_zones.h"
#include "features/calls/destination.h"
#include "features/calls/reachability.h"
#include "features/hotel/hotel_rooms.h"
#include "features/messages/message_repertory.h"
#include "terminals/ip_phone.h"
#include "terminals/phones/phone_app_lists.h"
#include "terminals/ralpost.h"

namespace {

// The `msg_counters` behind those of voice mail and fax.
constexpr int other_box_counter = 3, recorded_counter = 4, service_counter = 5;
constexpr int new_on_ip_set = 8;  // a state of the last of them

// The states of everything that can wait for one station.
struct waiting_states {
    // What is not looked up stays no_message, which matches neither of the states that has_new and
    // has_old ask for. The station is held by reference and must outlive this object.
    waiting_states(const poste_tel &station, bool recorded_test) : zd(station.zd), nulog(nulog_of(station)) {
        if (!recorded_test) recorded = state_of(recorded_counter);
        if (zd.fonct_pos == hotel_station && zd.func_moc == hotel_room) {
            guests_mail = giv_room_box_state(nulog);
            guests_fax = giv_post_room_c(nulog);
        }
    }

    int state_of(int counter) const { return zd.msg_counters[counter].state; }

    // Of the boxes that count alike on every set.
    bool any_is(message_state state) const {
        return is_one_of(state, {state_of(voice_mail_counter), state_of(other_box_counter), recorded,
                                 guests_mail, guests_fax}) ||
               (state_of(service_counter) == state && !zd.set_counts_messages);
    }

    // A set that counts its service messages itself is left out of any_is and is judged here by
    // its own state, new_on_ip_set.
    bool has_new() const {
        return any_is(new_messages_wait) || state_of(fax_counter) == new_messages_wait ||
               (is_a_sou_term_qev(zd.typterm) && state_of(service_counter) == new_on_ip_set &&
                zd.set_counts_messages) ||
               (moves_with_its_user(zd.typterm) && nbmess_post(nulog) != 0);
    }

    // The active application silences just an old fax and the messages of nbmess_post; old
    // messages in the other boxes have already answered true.
    bool has_old() const {
        if (any_is(old_messages_remain)) return true;
        const bool old_fax = state_of(fax_counter) == old_messages_remain;
        if (!is_a_sou_term_qev(zd.typterm)) return old_fax;
        return (old_fax || nbmess_post(nulog) != 0) && !is_zolvek_appli_active(nulog);
    }

    const zdpost_tel &zd;
    const int nulog;
    int recorded = no_message, guests_mail = no_message, guests_fax = no_message;
};

}  // namespace

int nbr_mess(int nulog) {
    const poste_tel *station = fpt_post(nulog);
    if (station == nullptr ||
        !is_one_of(station->typterm, {analog_station, digital_station, attendant_position}) ||
        !ptzrappel.contains(station->zd.callback_index))
        return 0;
    return static_cast<int>(
        std::ranges::count_if(ptzrappel[station->zd.callback_index].entries, &callback_entry::is_message));
}

message_state giv_box_state(int neqt, int nulog, bool recorded_test) {
    // Equipment 0 is a valid number, so only a negative one turns to nulog.
    const poste_tel *station = neqt >= 0 ? station_on(neqt) : fpt_post(nulog);
    if (station == nullptr) return no_message;
    const waiting_states states(*station, recorded_test);
    if (states.has_new()) return new_messages_wait;
    return states.has_old() ? old_messages_remain : no_message;
}

bool is_zolvek_appli_active(int nulog) {
    // A set that is not the main one of its tandem is replaced by its partner. The record is then
    // checked again, because nulog may now be another station.
    if (is_pt_rall_ok(nulog) && !ptdopost[nulog]->zd.pt_rall->tandem_pr && tandem_partner(nulog) != -1)
        nulog = tandem_partner(nulog);
    if (!is_pt_rall_ok(nulog)) return false;
    const zdpost_tel &zd = ptdopost[nulog]->zd;
    const ralpost_qev *phone = zd.pt_rall->pt_ral_qev;
    if (phone == nullptr) return false;

    t_qev_app_list applications;
    qev_app.select_app_list(
        applications, {.kind = reachable_external_apps, .cos = phone->AppliCosId, .type = zd.typterm_mao});
    // The application counts if the phone's class does not display unanswered calls, or if the
    // application hides them.
    return applications.has_this_app_as_elt("WVRP") != 0 &&
           (!p_qev_phone_cos[phone->PhoneCosId].DisplayNoAnswCall || application_hides_unanswered_calls());
}
