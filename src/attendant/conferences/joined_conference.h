// Joined conferences: up to five parties on a circuit of this node, who may be allowed to send each other
// DTMF digits.
#pragma once

#include <cstdint>
#include <initializer_list>

#include "attendant/broadcast/broadcast.h"

class JoinCallConference : public Broadcast {
  public:
    explicit JoinCallConference(int object = 0) : Broadcast(object) {}

    // Asked by the running exchange.

    // Gives an owner a free object with a circuit. When there is not both, the spare object of table_jcc,
    // which has no circuit.
    static JoinCallConference *take_for(int owner, int size, SizeChoice choice,
                                        const BoardList *boards = nullptr);

    // Give the first slots that are free or released, with a number that lets them change their state.
    // Refused when there are too few; those that were found are given even then.
    call_result get_one_member(Member **party) { return get_members({party}); }
    call_result get_two_members(Member **first, Member **second) { return get_members({first, second}); }

    int nb_part() const { return nb_members(member_connected); }
    int nb_free() const { return max_connected - nb_part(); }
    int master_entry() const { return member(0).port; }
    int priority_level() const;  // the highest of its parties
    void change_owner(int owner) { init_owner(owner); }
    void bip_preemption(bool preempted);

    // Orders go to each connected party that may send digits; refused when there is none. The option is kept
    // even then. A digit is refused while the option is 0.
    bool dtmf_allowed() const;
    call_result dtmf(std::uint8_t option);
    call_result digit(std::uint8_t digit) const;

  private:
    static constexpr int max_connected = 5;

    call_result get_members(std::initializer_list<Member **> wanted);
    call_result send_to_parties(JccOption order, std::uint8_t digit) const;

    std::uint8_t dtmf_option_ = 0;
};

// Objects 0 to currMaxJccObjects, of which the last is the spare. Empty when there are to be none.
inline remanent_table<JoinCallConference *> table_jcc;

// Asked by the running exchange.
inline JoinCallConference *find_free_jcc_object() { return first_free_object(table_jcc); }
