#include "features/hotel/wakeup_repair.h"

#include <algorithm>
#include <bit>
#include <cstdint>
#include <vector>

#include "base/byte.h"
#include "base/is_one_of.h"
#include "base/records.h"
#include "features/calendar/time_zones.h"
#include "features/hotel/wakeup_lists.h"
#include "iptel/domains/managed_time_zones.h"

namespace {

// The chain of each element, by logical number.
using membership = std::vector<std::uint8_t>;
constexpr std::uint8_t no_chain = 0;

// Finds the elements of a chain, and ends it before the first that cannot be on it: from `end_of_tomorrow` on
// none is programmed for the next day. False when there was one. A chain that this one leads into is not
// believed either.
bool follow(toutreveil_multi &list, int chain, int end_of_tomorrow, membership &chain_of) {
    int minute = 0;
    for (std::int32_t *link = &list.heads[chain]; !isvide(*link); link = &list.elements[*link].next) {
        const int nulog = *link, other = chain_of[nulog];
        if (!has_bit(chains_of(list.queletat(nulog)), chain) || other != no_chain ||
            list.heur(nulog) < minute ||
            (chain == programmed_tomorrow && list.heur(nulog) >= end_of_tomorrow)) {
            *link = no_wakeup;
            if (other != no_chain && other != chain) {
                list.heads[other] = no_wakeup;
                std::ranges::replace(chain_of, byte(other), no_chain);
            }
            return false;
        }
        chain_of[nulog] = byte(chain);
        minute = list.heur(nulog);
    }
    return true;
}

int minute_after(std::time_t time) {
    const t_date date = local_date(time);
    return date.hour * 60 + date.minute + 1;
}

// The first minute of the list's day that was still to come when the file was written.
int first_minute_to_come(const toutreveil_multi &list, std::time_t written) {
    return list.date == wakeup_date(written) ? minute_after(written) : minutes_of_a_state;
}

// A guest programs a wake-up at most a day ahead by his own clock. By the system's that can be more when one
// of the two is changed meanwhile.
int most_minutes_beyond_a_day(std::time_t written) {
    constexpr int hour = 3600;
    const auto changes = [=](const state_light *zone) {
        return getTimeZoneOffset(zone, written - 3 * hour) != getTimeZoneOffset(zone, written + 27 * hour);
    };
    return std::ranges::any_of(managed_timezone_tab, changes) ? 2 * 60 : 0;
}

// From this minute on, programmed wake-ups are for the day of the list; earlier ones are for the next day.
// When they were written, those for the day were still to come or, while a whole hotel was woken, waited for
// their turn.
int first_minute_of_today(const toutreveil_multi &list, std::time_t written) {
    constexpr int longest_wait = 15;
    const std::time_t rung = std::min(written, std::time(nullptr) - longest_wait * 60);
    if (list.date != wakeup_date(rung)) return list.date == wakeup_date_of_today() ? 0 : minutes_of_a_state;
    const int earliest = minute_after(rung), first = list.heads[programmed_today];
    return isvide(first) ? earliest : std::clamp(list.heur(first), earliest, earliest + longest_wait);
}

}  // namespace

bool repair_chains(toutreveil_multi &list, std::time_t written) {
    membership chain_of(list.elements.highest() + 1, no_chain);
    const int to_come = first_minute_to_come(list, written);
    const int end_of_tomorrow = to_come + most_minutes_beyond_a_day(written);
    bool sound = true;
    for (int chain = list.heads.lowest(); chain <= list.heads.highest(); ++chain)
        sound &= follow(list, chain, end_of_tomorrow, chain_of);
    const int first_minute = std::min(first_minute_of_today(list, written), to_come);
    for (int nulog = 0; nulog <= list.elements.highest(); ++nulog) {
        const int state = list.queletat(nulog), minute = list.heur(nulog);
        const bool under_way = is_one_of(state, {wakeup_programmed, wakeup_ringing, 2, 5});
        if (!under_way || chain_of[nulog] != no_chain) continue;
        const bool tomorrow = state == wakeup_programmed && minute < first_minute;
        const int first_chain = std::countr_zero(static_cast<unsigned>(chains_of(state)));
        list.ajouter(nulog, minute, tomorrow ? programmed_tomorrow : first_chain, state);
        sound = false;
    }
    return !sound;
}
