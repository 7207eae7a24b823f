// The lists of wake-up calls. A list has one element for each station, so that a station can have as many
// wake-ups as there are lists; those that are under way hang on six chains, each in the order of time.
//
// REVLIST.dat has records of 32 bytes: list (32 bits), date (16), flag (8), a free byte, six heads (32 each).
// REVEIL.dat has records of 24 bytes: station and list (32 bits each), then the fields of a wakeup_element.
#pragma once

#include <cstdint>
#include <ctime>

#include "base/is_one_of.h"
#include "base/remanent_table.h"
#include "terminals/stations.h"

constexpr std::int32_t no_wakeup = -2;  // ends a chain; as an owner, nobody
constexpr bool isvide(int nulog) { return nulog == no_wakeup; }

// The other states, up to 7, are further steps of call handling.
enum wakeup_state : std::uint8_t {
    wakeup_programmed = 0,
    wakeup_ringing = 1,
    wakeup_idle = 4,
    last_wakeup_state = 7
};

// A state and a minute of the day share one word.
constexpr int minutes_of_a_state = 1500;
constexpr std::int16_t packetat(int minute, int state) {
    return static_cast<std::int16_t>(minute + state * minutes_of_a_state);
}

constexpr std::uint16_t no_requested_time = 0xFFFE;
struct wakeup_element {
    std::int32_t next = no_wakeup;
    std::int16_t etats = packetat(0, wakeup_idle);
    std::uint16_t requested = no_requested_time;  // minute of the day
    std::int32_t owner = no_wakeup;
    std::uint16_t attempts = 0, WakeUpCyclical = 0;
};

enum wakeup_chain {
    chain_of_state_5 = 1,
    chain_of_states_2_to_4,
    programmed_today,
    ringing_today,  // and state 7
    programmed_tomorrow,
    ringing_tomorrow,
};

// The chains on which an element in a state may hang, one bit each.
constexpr int all_chains = ~0;
constexpr int chains_of(int state) {
    return value_of(state,
                    {{{wakeup_programmed}, 1 << programmed_today | 1 << programmed_tomorrow},
                     {{wakeup_ringing}, 1 << ringing_today | 1 << ringing_tomorrow},
                     {{2, 3, wakeup_idle}, 1 << chain_of_states_2_to_4},
                     {{5}, 1 << chain_of_state_5},
                     {{7}, 1 << ringing_today}},
                    all_chains);
}

// A list knows a station by its number without the tag; whoever asks may give either. A chain with more
// elements than there are stations is reported and emptied by whoever walks it.
struct toutreveil_multi {
    remanent_table<wakeup_element> elements;  // by logical number
    std::int16_t date;                        // of "today": month * 32 + day
    std::uint8_t flag;
    bounded_array<std::int32_t, chain_of_state_5, ringing_tomorrow> heads;

    int heur(int nulog) const { return elements[untagged(nulog)].etats % minutes_of_a_state; }
    int queletat(int nulog) const { return elements[untagged(nulog)].etats / minutes_of_a_state; }
    int next(int nulog) const { return isvide(nulog) ? no_wakeup : elements[untagged(nulog)].next; }

    // Asked by the running exchange.
    static constexpr int is_first = -1;
    int pred(int nulog, int chain);  // the element before it; no_wakeup when it is not on the chain
    void ajouter(int nulog, int minute, int chain, int state);  // behind those of the same minute
    void enlever(int nulog, int chain);
};

constexpr int most_wakeup_lists = 4;
inline bounded_array<toutreveil_multi *, 1, most_wakeup_lists> tab_ptrev_multi;

int wakeup_lists_in_use();          // the first so many; 0 to 4
int wakeup_date(std::time_t time);  // in the form of a list's date
inline int wakeup_date_of_today() { return wakeup_date(std::time(nullptr)); }

// Step: makes the lists, fills them from REVLIST.dat and REVEIL.dat, corrects values that cannot be, and
// makes damaged chains again. Needs the maxima, the system options and the time zones.
void initreveil();

// Asked by the running exchange.
int wakeupNumber(const toutreveil_multi *list);  // 0, and reported, for one that is not in use
