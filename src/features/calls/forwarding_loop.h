// Whether calls that are sent on would circulate for ever. Stations send them on by forwarding, by overflow
// to their associate and by the keys of a boss; hunt groups by overflow.
#pragma once

#include <cstdint>
#include <optional>

#include "base/digits.h"
#include "features/calls/destination.h"

enum element_kind : std::uint8_t { hunt_group_element = 0, station_element = 1 };

// True when a station or hunt group may send its calls to what `status` designates, on that `line`: no road
// from there leads back onto itself or to the sender. Two roads that meet are no loop. A road ends where it
// leaves the exchange or comes to a number without record; a walk that needs more than 500 elements counts as
// a loop. With `by_default` the default forwarding of the stations' classes is followed too. A station of the
// hotel stands for the guests of its room.
bool pas_bourv(int kind, int index, const c_Tsl_Tsl_Status &status, int line = first_line,
               bool by_default = false);

// The number of a station's voice mail. A station whose voice mail does not exist loses it.
bool mevo_ok(int nulog, BTYRQ_abpqmcdu_TA1D *number);

// Where the class of service sends the calls of a station that has no forwarding of its own.
enum default_destination : std::uint8_t { to_associate = 1, to_own_voice_mail = 2, to_secretary = 3 };
struct default_forwarding {
    default_destination destination;
    BTYRQ_abpqmcdu_TA1D number;
    std::uint8_t renvoi, typdest;
};
// Nothing when the class has none, or the station no such number; its `renvoi_defaut` then says so.
std::optional<default_forwarding> maj_renvoi_par_defaut(int nulog);

// Asked by the running exchange.
inline std::optional<default_forwarding> typ_deb_defaut(int nulog) { return maj_renvoi_par_defaut(nulog); }

bool pas_deb_assoc_valide(int nulog);  // false for a station that is defined as its own associate
