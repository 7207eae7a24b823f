// The arbitration of a server's radio channel among its users.
#include <utility>

#include "attendant/radio/radio_server.h"

void YRDServer::send_radio_order(YrdRadioChannelOrder order, std::uint8_t channel) const {
    send_yrd_order(member(radio_slot).port, order, channel);
}

void YRDServer::send_radio_answer(int user, YrdRadioChannelOrder order, YrdRadioChannelAnswer answer,
                                  std::uint8_t channel) const {
    // A user of -1 is nobody. select_radio_channel_ack passes it on when the user who asked has
    // been cleaned up before the answer came.
    if (user != -1) send_yrd_answer(user, order, answer, channel);
}

// The radio is told only of the first press and the last release. The first user gets no answer
// here, but through ptt_ack once the radio confirms. A further user is refused under
// exclusive_ptt, answered at once if the radio already transmits, or else answered together with
// the first.
bool YRDServer::push_to_talk(int user, bool on) {
    const int place = get_user_id(user);
    if (!radio_connected() || place == -1) return false;
    if (!on) {
        if (!pushing_[place]) return false;
        pushing_[place] = false;
        if (pushing_.none()) stop_transmitting();
        return true;
    }
    if (pushing_.none())
        send_radio_order(radio_transmit, no_radio_channel);
    else if (exclusive_ptt)
        return false;
    else if (transmitting_)
        send_radio_answer(user, radio_transmit, radio_acknowledged, no_radio_channel);
    // Set only after the tests above, which know the first press by the fact that no bit is set
    // yet.
    pushing_[place] = true;
    return true;
}

void YRDServer::stop_transmitting() {
    transmitting_ = false;
    send_radio_order(radio_stop, no_radio_channel);
}

void YRDServer::ptt_ack(bool transmitting) {
    // Users are answered only on the change to transmitting, so a repeated confirmation sends
    // nothing.
    if (transmitting && !transmitting_) send_ptt_ack_to_users();
    // A confirmation that arrives after everyone has released does not count as transmitting.
    transmitting_ = transmitting && pushing_.any();
}

void YRDServer::send_ptt_ack_to_users() const {
    for (int place = 0; place < max_parties; ++place)
        if (pushing_[place])
            send_radio_answer(subscribers_[place].user, radio_transmit, radio_acknowledged, no_radio_channel);
}

bool YRDServer::select_radio_channel(int user, std::uint8_t channel) {
    // One selection runs at a time: selecting_user_ stays set until the radio answers or the user
    // is cleaned up.
    if (!radio_connected() || get_user_id(user) == -1 || selecting_user_ != -1) return false;
    if (lock_holder_ != -1 && lock_holder_ != user) return false;
    selecting_user_ = user;
    send_radio_order(radio_select, channel);
    return true;
}

void YRDServer::select_radio_channel_ack(YrdRadioChannelAnswer answer, std::uint8_t channel) {
    if (answer == radio_selected) channel_ = channel;
    // The exchange frees the selection whatever the answer was, while channel_ changes only on
    // radio_selected.
    send_radio_answer(std::exchange(selecting_user_, -1), radio_select, answer, channel);
}

bool YRDServer::radio_channel_lock(int user, bool on) {
    if (get_user_id(user) == -1) return false;
    // A free lock may be changed by any subscriber, a held one only by its holder, who is granted
    // it again on asking twice. A release gets no message, just the return value.
    const bool his_to_change = lock_holder_ == -1 || lock_holder_ == user;
    if (his_to_change) lock_holder_ = on ? user : -1;
    if (on) {
        const YrdRadioChannelAnswer refusal = lock_answer ? radio_refused : radio_locked;
        send_radio_answer(user, radio_lock, his_to_change ? radio_granted : refusal, no_radio_channel);
    }
    return his_to_change;
}

void YRDServer::radio_channel_info(int user) const {
    send_radio_answer(user, radio_information, lock_holder_ == -1 ? radio_acknowledged : radio_locked,
                      channel_);
}

void YRDServer::reset_radio_channel_arbitration() {
    pushing_.reset();
    transmitting_ = false;
    selecting_user_ = lock_holder_ = -1;
}

// Must run while the place still names its user, who is compared with the selection and the lock.
// The push is cleared before the test for none, so that the last one to leave stops the
// transmission.
void YRDServer::clean_radio_context(int place) {
    const int user = subscribers_[place].user;
    const bool was_pushing = pushing_[place];
    pushing_[place] = false;
    if (was_pushing && pushing_.none()) stop_transmitting();
    if (selecting_user_ == user) selecting_user_ = -1;
    if (lock_holder_ == user) lock_holder_ = -1;
}
