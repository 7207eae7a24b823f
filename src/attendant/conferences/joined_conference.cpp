/*
 * take_for joins an object of table_jcc to a circuit and an owner, after which everything works on
 * the slots that Broadcast keeps. Digits need two steps: dtmf sets the option and tells the
 * parties, and digit passes nothing on until that option is other than 0. Both send through
 * send_to_parties, and sends_digits decides alone who is reached.
 */
#include "attendant/conferences/joined_conference.h"

#include <algorithm>

#include "check/option_names.h"

namespace {

bool sends_digits(const Member &party) {
    // Slot 0 is left out whatever its state and its dtmf say.
    return party.index() > 0 && party.state() == member_connected && party.dtmf;
}

}  // namespace

JoinCallConference *JoinCallConference::take_for(int owner, int size, SizeChoice choice,
                                                 const BoardList *boards) {
    JoinCallConference *object = find_free_jcc_object();
    // The object is looked for first, so that no circuit is taken that nothing could hold.
    const int circuit =
        object == nullptr ? -1 : get_new_circuit(owner, ordinary_conference, size, choice, boards);
    // Either lack leads here, and an object that was found stays free.
    if (circuit == -1) object = table_jcc[table_jcc.highest()];
    object->remote_ = {};
    object->dtmf_option_ = 0;
    object->take(circuit);
    object->init_owner(owner);
    return object;
}

call_result JoinCallConference::get_members(std::initializer_list<Member **> wanted) {
    // `next` moves on with each slot given, and reaching the end is what counts as success.
    const auto *next = wanted.begin();
    for (Member &party : slots()) {
        if (next == wanted.end()) break;
        if (party.state() != member_free && party.state() != member_released) continue;
        party.data.number = ToNumunpack("1");
        party.data.context = joined_conference_context;
        **next++ = &party;
    }
    return done_if(next == wanted.end());
}

int JoinCallConference::priority_level() const {
    std::uint8_t highest = 0;
    for (const Member &party : slots()) highest = std::max(highest, party.data.priority);
    return highest;
}

void JoinCallConference::bip_preemption(bool preempted) {
    const auto usual = add_on_conf_bip() != 0 ? bip_both : bip_in_out;
    bip_action(preempted ? bip_of_preemption : usual);
}

bool JoinCallConference::dtmf_allowed() const { return std::ranges::any_of(slots(), sends_digits); }

call_result JoinCallConference::send_to_parties(JccOption order, std::uint8_t digit) const {
    for (const Member &party : slots())
        if (sends_digits(party)) send_dtmf_order(party.port, order, digit);
    return done_if(dtmf_allowed());
}

call_result JoinCallConference::dtmf(std::uint8_t option) {
    if (option == dtmf_option_) return call_refused;
    dtmf_option_ = option;
    return send_to_parties(option == 0 ? dtmf_off : dtmf_on, 0);
}

call_result JoinCallConference::digit(std::uint8_t digit) const {
    return dtmf_option_ == 0 ? call_refused : send_to_parties(dtmf_digit, digit);
}
