// Finding the counters of a position, moving zones between the groups and the list of free ones, resetting,
// and counting what positions and groups do.
#include "acd/reception_groups.h"

#include <algorithm>

#include "base/byte.h"
#include "terminals/station.h"

namespace {

constexpr int last_period = 3;

// Rounds up, so a zone that is only partly used is counted whole: 0 positions need 0 zones, 5 need
// 1 and 6 need 2.
constexpr int zones_for(int positions) { return (positions + positions_per_zone - 1) / positions_per_zone; }

int length_of(const t_zonepost *chain) {
    int length = 0;
    for (; chain != nullptr; chain = chain->next) ++length;
    return length;
}

// The link behind the first `zones` zones of a chain; null when it has fewer.
t_zonepost **link_behind(t_zonepost **chain, int zones) {
    for (; zones > 0; --zones) {
        if (*chain == nullptr) return nullptr;
        chain = &(*chain)->next;
    }
    return chain;
}

// Ends a chain at a link. What followed comes to the front of the free list.
void give_back(t_zonepost **link) {
    *link_behind(link, length_of(*link)) = pt_zonli;
    // With nothing behind the link, the line above has stored the free list in the link itself, so
    // this leaves the list as it was. The link must be cleared last, since the list is read from
    // it here.
    pt_zonli = *link;
    *link = nullptr;
}

void for_each_zone(int index, void (*reset)(t_zonepost *)) {
    // The link is read after the reset, so a function given here must leave `next` alone.
    for (t_zonepost *zone = pt_obstr[index].zones; zone != nullptr; zone = zone->next) reset(zone);
}

int seconds_since(const BTYRQ_dato_TA1D &stamp, const t_date &now) {
    constexpr int day = 24 * 3600;
    const int seconds =
        (now.hour - stamp.hour) * 3600 + (now.minute - stamp.minute) * 60 + (now.second - stamp.second);
    // The day in the stamp is not looked at; a negative difference is taken as one midnight
    // passed.
    return seconds < 0 ? seconds + day : seconds;
}

void add_time(t_obsposte &position, int counter, int seconds) {
    // The sum is made as an int and limited before it is stored, so a full counter stays at 32767
    // instead of turning negative.
    compinteg(&position.counters[counter], position.counters[counter] + seconds);
}

std::int16_t minute_of_day(const t_date &date) {
    return static_cast<std::int16_t>(date.hour * 60 + date.minute);
}

void count_period(observed_periods &kept) {
    // Stops at 255. Wrapping to 0 would send the next period back to an early place.
    if (kept.count < UINT8_MAX) ++kept.count;
}

void drop_oldest(observed_periods &kept) {
    std::shift_left(kept.periods.begin(), kept.periods.end(), 1);
    // The shift leaves the last place with old contents. Cleared, it cannot show the end of an
    // earlier period while the new one is still running.
    kept.periods[last_period] = {};
}

}  // namespace

bool groupacc(int group) { return p_tagpbx.contains(group) && iaccbon(p_tagpbx[group].idx_acc); }

bool groupaccv1v2(int station, int group) {
    return groupacc(group) || static_cast<std::int16_t>(group) == future_agent ||
           get_acd_supervisions(station) > 0;
}

int fnugacc(int station) {
    const poste_tel *record = find_station(station);
    if (record == nullptr || !groupacc(record->zd.hunt_group)) return no_reception;
    return p_tagpbx[record->zd.hunt_group].idx_acc;
}

int rgnelsup(int index, int station) {
    // Without this, -1 would match a position that holds -1.
    if (station == -1 || !ptacc.contains(index)) return no_reception;
    for (int rank = 1; rank <= hunt_positions; ++rank)
        if (ptacc[index].positions[rank] == station) return rank;
    return no_reception;
}

BTYRQ_dato_TA1D time_stamp(const t_date &date) {
    return {byte(date.day), byte(date.hour), byte(date.minute), byte(date.second)};
}

bool zoneetposte(int rank, int *zone, int *place) {
    *zone = zones_for(rank);
    *place = (rank + positions_per_zone - 1) % positions_per_zone + 1;
    // The two results are written even for a bad rank, so they may be used only after a true
    // answer. Rank 5 gives zone 1, place 5; rank 6 gives zone 2, place 1.
    return rank >= 1 && rank <= hunt_positions;
}

t_zonepost *ptzpacc(t_zonepost *chain, int zone) {
    // `chain` is a copy of the caller's pointer. The link found may therefore be read, but storing
    // through it for zone 1 would not reach the group.
    t_zonepost **link = zone < 1 ? nullptr : link_behind(&chain, zone - 1);
    return link == nullptr ? nullptr : *link;
}

observed_position *ptzrgp(t_zonepost *chain, int rank) {
    int number, place;
    t_zonepost *zone = zoneetposte(rank, &number, &place) ? ptzpacc(chain, number) : nullptr;
    return zone == nullptr ? nullptr : &zone->positions[place];
}

observed_position *ptzorgpo(int index, int station) {
    // A station outside the group gives rank 255, which zoneetposte refuses, so the answer is null
    // without a check here.
    return pt_obstr.contains(index) ? ptzrgp(pt_obstr[index].zones, rgnelsup(index, station)) : nullptr;
}

observed_position *ptzetrgposte(int station) { return ptzorgpo(fnugacc(station), station); }

bool attazone(int index, int have, int want) {
    // Compares zones, not positions: growing from 3 to 5 stays within one zone and moves nothing.
    const int needed = zones_for(want) - zones_for(have);
    if (want > hunt_positions || needed <= 0) return true;
    t_zonepost **end = link_behind(&pt_obstr[index].zones, zones_for(have));
    // Tested before anything is moved. The zones behind `end` count as free because they are given
    // back next; with `have` 0 these are all that the group holds.
    if (end == nullptr || length_of(pt_zonli) + length_of(*end) < needed) return false;
    give_back(end);
    // The zones just given back stand at the front, so the group gets them again first. They move
    // with their contents, as nothing is reset here.
    t_zonepost **rest = link_behind(&pt_zonli, needed);
    *end = pt_zonli;
    // `rest` is the link inside the last zone taken. It must be read before it is cleared, or the
    // remaining free zones would be lost.
    pt_zonli = *rest;
    *rest = nullptr;
    return true;
}

bool detazone(int index, int have, int want) {
    if (want < 0 || want >= have || have - want > hunt_positions) return true;
    t_zonepost **chain = &pt_obstr[index].zones;
    if (have > hunt_positions || length_of(*chain) < zones_for(have)) return false;
    // The link exists, since the chain was found long enough for `have`, which is more than
    // `want`. From 25 to 6 positions two zones stay and three go back.
    give_back(link_behind(chain, zones_for(want)));
    return true;
}

void rzobseq(tm_hobsequi *half) {
    half->counters = {};
    // The counts of periods go too, so the next period takes the first place of its kind again.
    half->rerouting = half->exception = {};
}

void rzzoprin(t_zonepost *zone) {
    for (observed_position &position : zone->positions) rzobspo(&position.current);
}
void rzzosav(t_zonepost *zone) {
    for (observed_position &position : zone->positions) rzobspo(&position.saved);
}
void rzzosup(t_zonepost *zone) {
    for (observed_position &position : zone->positions) rzsuppo(&position.current.supervision);
}
void rzzosups(t_zonepost *zone) {
    for (observed_position &position : zone->positions) rzsuppo(&position.saved.supervision);
}
void rzzone(t_zonepost *zone) { zone->positions = {}; }

void rzobstra(int index) {
    rzobseq(&pt_obstr[index].current);
    for_each_zone(index, rzzoprin);
}
void rzsuptra(int index) {
    rzsupeq(&pt_obstr[index].current.supervision);
    for_each_zone(index, rzzosup);
}
void rzsupsav(int index) {
    rzsupeq(&pt_obstr[index].saved.supervision);
    for_each_zone(index, rzzosups);
}
void rzequi(tm_obstr *record) { *record = {}; }

void compinteg(std::int16_t *counter, int value) {
    *counter = static_cast<std::int16_t>(std::clamp<int>(value, 0, INT16_MAX));
}

void obsent(int index, int station, const t_date &date) {
    if (observed_position *position = ptzorgpo(index, station))
        position->current.supervision.entry = time_stamp(date);
}

void obsretp(int index, int station, const t_date &date) {
    if (observed_position *position = ptzorgpo(index, station))
        position->current.supervision.withdrawal = time_stamp(date);
}

void obssorg(int index, int station, int kind, const t_date &date) {
    observed_position *position = ptzorgpo(index, station);
    if (position == nullptr) return;
    t_obsposte &current = position->current;
    const int seconds = seconds_since(current.supervision.entry, date);
    // Leaving for any other kind adds no time, but still ends the stay by clearing the stamp.
    if (kind == 1) add_time(current, time_until_exit_1, seconds);
    if (kind == 2) add_time(current, time_until_exit_2, seconds);
    rzsupeq(&current.supervision.entry);
}

void obsforc(int index, int station, const t_date &date) {
    observed_position *position = ptzorgpo(index, station);
    if (position == nullptr) return;
    t_obsposte &current = position->current;
    // Must come before the stamp is cleared, as the time is worked out from it.
    add_time(current, forced_time, seconds_since(current.supervision.withdrawal, date));
    rzsupeq(&current.supervision.withdrawal);
}

void decalrvg(int index) { drop_oldest(pt_obstr[index].current.rerouting); }
void shiftexcfwd(int index) { drop_oldest(pt_obstr[index].current.exception); }

void obsrvg(int index, bool start, const t_date &date) {
    observed_periods &kept = pt_obstr[index].current.rerouting;
    // An end with nothing counted belongs to a period that was already running; it is counted here
    // and takes place 0. This also keeps the place worked out below from becoming -1.
    if (start || kept.count == 0) count_period(kept);
    // Four periods fit, in places 0 to 3, so the fifth start is the first to push one out.
    if (start && kept.count > last_period + 1) {
        // A period that was running when the observation began has no start, and does not count once dropped.
        if (kept.periods[0].start == 0) --kept.count;
        decalrvg(index);
    }
    // An end goes to the same place as its start, because only a start moves the count on or
    // shifts the places.
    observed_period &period = kept.periods[std::min(kept.count - 1, last_period)];
    (start ? period.start : period.end) = minute_of_day(date);
}

void obsexcfwd(int index, bool start, const t_date &date) {
    observed_periods &kept = pt_obstr[index].current.exception;
    if (start) count_period(kept);
    // The places 1 to 3 fill first. The fourth start shifts out the empty place 0, and from then
    // on all four are in use.
    if (start && kept.count > last_period) shiftexcfwd(index);
    // An end that comes before any start is written to place 0 and not counted.
    observed_period &period = kept.periods[std::min<int>(kept.count, last_period)];
    (start ? period.start : period.end) = minute_of_day(date);
}
