// The pools of callback requests. A station or hunt group that has requests holds one zone of ptzrappel; a
// trunk group holds a chain of zones of ptzrasfo. Zones count from 1, and 0 stands for none. A pool that is
// not allocated is empty. calls/callbacks.h works on them.
#pragma once

#include <array>
#include <cstdint>

#include "base/digits.h"
#include "base/remanent_table.h"

// What was asked for. 4 to 10 are messages that wait, 11 to 13 callbacks over the network.
enum typ_rap : std::uint8_t {
    callback_asked = 0,  // the two sides of a callback between stations
    callback_owed = 1,
    callback_on_trunk_group = 2,
    callback_on_hunt_group = 3,
    plain_message = 4,
    voice_message = 5,
    network_callback_asked = 12,
    network_callback_owed = 13,
};
constexpr bool mesrapok(int kind) { return kind >= voice_message && kind <= 10; }
constexpr bool rapmess(int kind) { return kind == plain_message || mesrapok(kind); }  // lights the lamp
constexpr bool est_ce_ccbs(int kind) { return kind >= 11 && kind <= network_callback_owed; }

struct callback_entry {
    bool zroccup;  // in use
    typ_rap cod_rappel;
    bool by_number;         // who asked is known by `number`, not by `nuloarap`
    std::int32_t nuloarap;  // a logical number; for some kinds an equipment or a group
    std::int16_t nutoarap;  // its key
    BTYRQ_abpqmcdu_TA1D number;

    bool is_message() const { return zroccup && rapmess(cod_rappel); }
};

struct callback_zone {
    bounded_array<callback_entry, 1, 8> entries;
    bool lampmess;  // one of them is a message
    bool in_use;
    bool shared;             // by the sets of a tandem, also those that have left it since
    std::int16_t next_free;  // while it is not in use
};
constexpr int callback_zones = 2000;
inline remanent_table<callback_zone> ptzrappel;
inline std::int16_t idx_raplib;  // the first free one

// Who waits for a busy trunk group, with the number that he dialled.
struct busy_forwarding_zone {
    BTYRQ_numpack_TA1D packed_number;
    BTYRQ_numunpack_TA1D number;
    std::int16_t nulog = -1;
    std::int32_t neqt = -1, trunk = -1;
    std::array<std::int16_t, 7> words{0, -1, -1, -1, -1, 0, 0};  // call handling gives them their meaning
    std::int16_t next = 0;  // in its trunk group's chain, or in the free chain
};
constexpr int busy_forwarding_zones = 200;
inline remanent_table<busy_forwarding_zone> ptzrasfo;
inline std::int16_t idx_rasfolib;  // the first free one
