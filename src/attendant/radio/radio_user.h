// The side of a set that takes part in radio conferences: a group call with keys, one for each conference.
#pragma once

#include <cstdint>

#include "attendant/broadcast/broadcast_keys.h"

struct YrdRadioMember {
    std::int16_t index = 0;
    string16 name;
};

class Yrd_user : public BroadcastErgonomics, public Broadcast {
  public:
    explicit Yrd_user(int object = 0) : Broadcast(object) {
        for (std::int16_t i = 0; i < max_parties; ++i) radio_members[i].index = i;
    }

    bool key_valid(int key) const { return slot_of(key) != -1; }

    bounded_array<YrdRadioMember, 0, max_parties - 1> radio_members{};
};

// Objects 0 to currMaxYrdUserObjects, of which the last is the spare. Empty until a step has made them.
inline remanent_table<Yrd_user *> table_yrd_user;
