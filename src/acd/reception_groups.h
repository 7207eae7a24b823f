// The older call distribution: hunt groups with a reception record, and the observation of their traffic.
//
// A `group` is a hunt group, an `index` a reception record, a `rank` one of its 40 positions. The counters of
// the positions stand in zones of five, which the groups take from one list.
#pragma once

#include <cstdint>

#include "attendant/hunt_groups.h"
#include "base/digits.h"
#include "base/records.h"
#include "base/remanent_table.h"

constexpr int positions_per_zone = 5;
constexpr int no_reception = 255;  // in place of an index or a rank

constexpr bool iaccbon(int index) { return index >= 0 && index < reception_groups; }

bool groupacc(int group);  // is a reception group
// The group is one, or stands for one that the station will join, or the station supervises one.
bool groupaccv1v2(int station, int group);
int fnugacc(int station);              // the index of the station's group, or no_reception
int rgnelsup(int index, int station);  // the station's first rank, or no_reception

// Where a position stands in the supervision rows of its record: the row from 0, the column from 1.
struct supervision_place {
    int column, row;
};
constexpr supervision_place rangindex(int rank) {
    return {3 * ((rank - 1) % positions_per_zone + 1), (rank - 1) / positions_per_zone};
}

// A time stamp; all zero there is none.
struct BTYRQ_dato_TA1D {
    std::uint8_t day, hour, minute, second;
    bool operator==(const BTYRQ_dato_TA1D &) const = default;
};
BTYRQ_dato_TA1D time_stamp(const t_date &date);

// A position.
struct t_dosuposte {
    BTYRQ_dato_TA1D entry, withdrawal;
};
enum position_counter { time_until_exit_1, time_until_exit_2, forced_time = 3 };  // seconds
struct t_obsposte {
    bounded_array<std::int16_t, 0, 11> counters;
    t_dosuposte supervision;
};
struct observed_position {
    t_obsposte current, saved;
};
struct t_zonepost {
    bounded_array<observed_position, 1, positions_per_zone> positions;
    t_zonepost *next;
};
inline t_zonepost *pt_zonli;  // the free zones

// A group. It keeps its last four periods of a kind, in minutes of the day.
struct observed_period {
    std::int16_t start, end;
};
struct observed_periods {
    bounded_array<observed_period, 0, 3> periods;
    std::uint8_t count;  // of all that began, at most 255
};
struct tm_hobsequi {
    bounded_array<std::int16_t, 0, 39> counters;
    BTYRQ_dato_TA1D supervision;
    observed_periods rerouting, exception;
};
using BTYRQ_tyctypap_TA1D = bounded_array<bounded_array<std::int16_t, 0, 9>, 0, 5>;  // calls by their type
struct tm_obstr {
    tm_hobsequi current, saved;
    t_zonepost *zones;
    BTYRQ_tyctypap_TA1D call_types, saved_call_types;
};
inline remanent_table<tm_obstr> pt_obstr;  // by index

// The zone of a rank and its place there, both from 1. False for a rank outside 1 to 40.
bool zoneetposte(int rank, int *zone, int *place);

// Finding the counters of a position; null when there is no such position or it has no zone.
t_zonepost *ptzpacc(t_zonepost *chain, int zone);
observed_position *ptzrgp(t_zonepost *chain, int rank);
observed_position *ptzorgpo(int index, int station);
observed_position *ptzetrgposte(int station);  // in the station's own group

// A group grows from `have` to `want` positions. One that grows from 0 first gives back the zones that it
// had. False when too few zones are free or the group lacks those for `have`; then no zone moves. A change in
// the other direction, or to more than 40, does nothing and is no failure.
bool attazone(int index, int have, int want);

// Asked by the running exchange.
inline bool mcdudef(const BTYRQ_abpqmcdu_TA1D &number) { return !number.empty(); }

// A group shrinks from `have` to `want` positions and gives zones back. False when it lacks those for `have`.
// A change in the other direction does nothing and is no failure.
bool detazone(int index, int have, int want);

// Resets. Counters and time stamps are reset apart.
void rzobseq(tm_hobsequi *half);  // counters and periods
inline void rztypap(BTYRQ_tyctypap_TA1D *table) { *table = {}; }
inline void rzobspo(t_obsposte *position) { position->counters = {}; }
inline void rzsuppo(t_dosuposte *stamps) { *stamps = {}; }
inline void rzsupeq(BTYRQ_dato_TA1D *stamp) { *stamp = {}; }
void rzzoprin(t_zonepost *zone);  // current counters
void rzzosav(t_zonepost *zone);   // saved counters
void rzzosup(t_zonepost *zone);   // current stamps
void rzzosups(t_zonepost *zone);  // saved stamps
void rzzone(t_zonepost *zone);    // all four; it keeps its link
void rzobstra(int index);         // current counters of the group and its positions
void rzsuptra(int index);         // their current stamps
void rzsupsav(int index);         // their saved stamps
void rzequi(tm_obstr *record);    // everything; its zones are forgotten, not given back

void compinteg(std::int16_t *counter, int value);  // stores the value, limited to 0..32767

// What a position does; nothing for a station that is none of the group. Times are right over midnight.
void obsent(int index, int station, const t_date &date);             // enters
void obssorg(int index, int station, int kind, const t_date &date);  // leaves; kinds 1 and 2 are counted
void obsretp(int index, int station, const t_date &date);            // withdraws
void obsforc(int index, int station, const t_date &date);            // is forced back

// A period of re-routing, or of exceptional forwarding, starts or ends. The first exception takes place 1.
void obsrvg(int index, bool start, const t_date &date);
void obsexcfwd(int index, bool start, const t_date &date);
// The oldest period is dropped.
void decalrvg(int index);
void shiftexcfwd(int index);
