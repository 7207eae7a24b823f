#include "attendant/radio/radio_server.h"

#include <algorithm>

#include "attendant/radio/radio_registry.h"
#include "base/call_server.h"
#include "check/option_names.h"
#include "check/system_variables.h"
#include "hardware/audio/conference_dsp.h"

namespace {

// The server's functions in the order in which they are called, and its state while one is missing.
constexpr struct {
    int slot;
    yrd_server_state missing;
} functions[] = {
    {YRDServer::radio_slot, yrd_without_radio},
    {YRDServer::detection_slot, yrd_without_detection},
    {YRDServer::record_slot, yrd_without_recording},
};

bool to_be_connected(MemberState state) { return state == member_free || state == member_released; }

}  // namespace

BTYRQ_numunpack_TA1D unpack_format(const BTYRQ_abpqmcdu_TA1D &number) {
    BTYRQ_numunpack_TA1D unpacked;
    std::ranges::copy(number.digits, unpacked.digits.begin());
    return unpacked;
}

YRDServer::YRDServer(int object) : Broadcast(object) {
    init_owner(equipment_of(radio_servers_owner));
    context_ = radio_server_context;
    init_members();
}

void YRDServer::set_function(int slot, const BTYRQ_abpqmcdu_TA1D &number) {
    functions_[slot] = number;
    members_[slot].used(has_function(slot));
}

// The subscribers.

int YRDServer::circuit_size() const {
    short circuits, parties;
    return get_circuit_modular(mod_, &circuits, &parties) ? parties : 0;
}

int YRDServer::get_nb_reserved_access() const {
    constexpr int all = std::size(functions);
    return type_ >= 0 && type_ < all ? all - type_ : 0;
}

int YRDServer::get_nb_subscribers() const {
    return std::clamp(circuit_size() - get_nb_reserved_access(), 0, max_parties);
}

void YRDServer::set_subscriber_number(int place, const BTYRQ_numunpack_TA1D &number) {
    if (!is_subscriber(place)) return;
    subscriber_entry &entry = subscribers_[place];
    entry.length = static_cast<std::int16_t>(compact(number, entry.number, number.length()));
}

void YRDServer::update_subscriber_number(int place, const BTYRQ_numunpack_TA1D &number) {
    if (!is_subscriber(place)) return;
    erase_user(place);
    set_subscriber_number(place, number);
}

BTYRQ_numunpack_TA1D YRDServer::get_subscriber_number(int place) const {
    return is_subscriber(place) ? depact(subscribers_[place].number, subscribers_[place].length)
                                : BTYRQ_numunpack_TA1D{};
}

bool YRDServer::subscriber(const BTYRQ_numunpack_TA1D &number, std::int16_t *found) const {
    for (*found = 0; !number.empty() && is_subscriber(*found); ++*found)
        if (get_subscriber_number(*found) == number) return true;
    *found = -1;
    return false;
}

void YRDServer::set_subscriber_state(int place, YrdSubscriberState state) {
    if (state == subscribers_[place].state) return;
    subscribers_[place].state = state;
    if (state == subscriber_cleaned)
        yrd_send_warning(incident_yrd_subscriber_state, get_subscriber_number(place), get_number());
    if (state != subscriber_absent)
        yrd_send_warning_to_stand_by(state == subscriber_registered, object(), place);
}

// Service.

void YRDServer::operational(bool on) {
    if (on != operational_ && has_circuit_in_service()) send_in_serv_state_warning(on);
    operational_ = on;
}

void YRDServer::send_in_serv_state_warning(bool in_service) {
    if (in_service == announced_in_service_) return;
    yrd_send_warning(in_service ? incident_yrd_in_service : incident_yrd_out_of_service, get_number());
    announced_in_service_ = in_service;
}

yrd_server_state YRDServer::get_state() const {
    if (!operational_) return yrd_out_of_service;
    if (circuit_ == -1) return yrd_without_circuit;
    if (!has_circuit_in_service()) return yrd_out_of_service;
    for (const auto &[slot, missing] : functions)
        if (has_function(slot) && member(slot).state() != member_connected) return missing;
    return yrd_in_service;
}

call_result YRDServer::circuit_yrd(int circuit) {
    if (circuit != -1 && circuit_ != -1) return call_refused;
    circuit_ = static_cast<std::int16_t>(circuit);
    if (circuit == -1) return call_done;
    init_entries();
    init_members();
    if (operational_ && has_circuit_in_service()) send_in_serv_state_warning(true);
    return call_done;
}

void YRDServer::init_members() {
    for (Member &party : members_)
        party.used(functions_.contains(party.index()) && has_function(party.index()));
}

bool YRDServer::ignition(bool make_operational) {
    if (make_operational) operational(true);
    return start(false);
}

bool YRDServer::ignition_after_switchover() { return start(true); }

bool YRDServer::start(bool silence) {
    if (!operational_) return false;
    link_yrd_server_with_one_conference_circuit(object());
    if (!has_circuit_in_service()) {
        if (role_cpu == role_main) yrd_send_warning(incident_yrd_no_circuit, get_number());
        return false;
    }
    if (silence) get_circuit(circuit_).init();
    send_in_serv_state_warning(true);
    for (const auto &function : functions)
        if (has_function(function.slot) && to_be_connected(member(function.slot).state()))
            connect_function(function.slot);
    return true;
}

bool YRDServer::connect_function(int slot) {
    select_member(slot, {.owner = owner_, .context = context_, .number = unpack_format(functions_[slot])});
    return call() == call_done;
}

void YRDServer::out_of_order(bool for_good) {
    if (for_good) operational(false);
    for (const auto &function : functions) disconnect_member(function.slot);
    disconnect_users();
    if (circuit_ != -1) unlink_conference_circuit_from_yrd_server(circuit_);
    send_in_serv_state_warning(false);
}

bool YRDServer::access_control() {
    bool called = false;
    for (const auto &function : functions) {
        if (member(function.slot).state() != member_released) continue;
        if (function.slot == record_slot) yrd_send_warning(incident_yrd_no_circuit, get_number());
        called |= connect_function(function.slot);
    }
    return called;
}

// Users.

bool YRDServer::register_user(const BTYRQ_numunpack_TA1D &number, int user, int *port) {
    constexpr std::uint8_t user_active = 1;
    std::int16_t place;
    if (!subscriber(number, &place) || subscribers_[place].user != -1) return false;

    const int slot = get_free_entry();
    *port = slot == -1 ? -1 : member(slot).port;
    const yrd_server_state state = get_state();
    const bool serves =
        state == yrd_in_service || (state == yrd_without_recording && exploitations_militaires_France());
    if (*port == -1 || !serves) {
        yrd_send_warning(incident_yrd_user_failed, number, get_number());
        return false;
    }
    enter_up(place, user, slot);
    set_subscriber_state(place, subscriber_registered);
    if (reports_activity_) send_activity_to_yrd_user(get_number(), number, user_active);
    return true;
}

int YRDServer::get_nb_users() const {
    return static_cast<int>(std::count_if(subscribers_.begin(), subscribers_.begin() + nb_max_members(),
                                          [](const subscriber_entry &entry) { return entry.user != -1; }));
}

int YRDServer::get_user_id(int user) const {
    for (int place = 0; user != -1 && subscribers_.contains(place); ++place)
        if (subscribers_[place].user == user) return place;
    return -1;
}

int YRDServer::get_user_equipment(const BTYRQ_abpqmcdu_TA1D &number) const {
    std::int16_t place;
    return subscriber(unpack_format(number), &place) ? subscribers_[place].user : -1;
}

int YRDServer::get_associate_entry_equipment(int user) const {
    const int place = get_user_id(user);
    return place == -1 ? -1 : member(subscribers_[place].slot).port;
}

int YRDServer::get_free_entry() const {
    for (int slot = 0; slot < nb_max_members(); ++slot)
        if (available_entry(slot)) return slot;
    return -1;
}

void YRDServer::enter_up(int place, int user, int slot) {
    if (place < 0) return;
    if (!members_.contains(slot)) trap();
    subscribers_[place].user = user;
    subscribers_[place].slot = static_cast<std::int16_t>(slot);
    lent_[slot] = true;
}

void YRDServer::clean_up(int place) {
    subscriber_entry &entry = subscribers_[place];
    if (entry.slot != -1) {
        send_cnx_circuit(member(entry.slot).port, no_tone);
        lent_[entry.slot] = false;
    }
    entry.user = entry.slot = -1;
}

void YRDServer::clean_user(int user) {
    for (int place = get_user_id(user); place != -1; place = get_user_id(user)) {
        clean_radio_context(place);
        clean_up(place);
        set_subscriber_state(place, subscriber_cleaned);
    }
}

void YRDServer::clean_users() {
    for (int place = 0; is_subscriber(place); ++place) {
        clean_up(place);
        set_subscriber_state(place, subscriber_cleaned);
    }
}

void YRDServer::clean_subscribers_state() {
    for (subscriber_entry &entry : subscribers_) entry.state = subscriber_absent;
}

void YRDServer::erase_user(int place) {
    const int user = subscribers_[place].user;
    if (user == -1) return;
    free_user(user);
    clean_user(user);
    set_subscriber_state(place, subscriber_absent);
}

void YRDServer::disconnect_users() const {
    for (const subscriber_entry &entry : subscribers_)
        if (entry.user != -1) free_user(entry.user);
}
