// Who watches whom: the stations that see the calls of a directory number, of a trunk group or of a trunk.
#pragma once

#include "base/digits.h"
#include "base/remanent_table.h"
#include "check/dimensions.h"

constexpr int supervisors_of_one = 100;

// Directory numbers. Each that is watched has a row of tab_smcdu; row 0 is never used.
struct supervisor {
    enum : std::uint8_t { none, station, remote_station, push_to_talk_server } kind = none;
    std::int16_t number = 0;  // of a station of this node, an entry of supervisor_remote, a server

    bool operator==(const supervisor &) const = default;
};
using supervisors = bounded_array<supervisor, 1, supervisors_of_one>;
inline remanent_table<supervisors> tab_smcdu;

struct remote_supervisor {
    BTYRQ_abpqmcdu_TA1D number;
    std::uint8_t node = 255, network = 255;
    // What it is still to be told: the state of a station's voice mail, for whichever key shows it.
    std::int16_t shown_state = 0, station = 0;
    std::uint8_t key = 0;
};
inline remanent_table<remote_supervisor> supervisor_remote;

// Trunk groups and trunks.
enum supervised_kind : std::uint8_t { supervised_trunk_group = 5, supervised_trunk = 6 };
struct trunk_supervision {
    std::uint8_t typ_vise = 0;  // supervised_kind
    std::int16_t n_vise = 255;  // group or trunk
    std::int16_t count = 0;
    bounded_array<std::int16_t, 1, supervisors_of_one> stations;
};
inline remanent_table<trunk_supervision> tab_supfj;
inline bounded_array<std::int16_t, 0, last_trunk_group> ta_spfai;  // a trunk group's in tab_supfj, -1 none
inline remanent_table<std::int16_t> ta_spjon;                      // a trunk's

// Step: reads TABSUPF and fills tab_supfj, ta_spfai and ta_spjon. Empties tab_supopeassist, which the keys
// fill.
void inislign();

// Step: loads the supervision of directory numbers into tab_smcdu and supervisor_remote. Needs the stations
// and the numbering plan.
void inismcdu();
