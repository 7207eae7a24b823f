// The CEI entries of a set: up to 60 numbers that are called with a name, a priority, a closed user group and
// an alert. A set has the list of them once it has one, and its keys refer to them.
#pragma once

#include <cstdint>

#include "base/digits.h"
#include "base/remanent_table.h"
#include "base/text.h"

struct ralpost;

constexpr int cei_entries = 60;

struct cei_key {
    std::uint8_t no_touche;  // its own number, 0: a free entry
    std::uint8_t priorite, alerte;
    std::int16_t gfu_pref;
    std::int16_t nbdig;
    BTYRQ_numpack_TA1D numan;
    base_string<16> nom_cei;
};

inline int SetWithCEI_Cnt;  // stations that have a list

// The `tou_b23` of a key that refers to an entry, and that entry.
constexpr bool is_keycei(int tou_b23, int &entry) {
    constexpr int before_first = 124;
    entry = tou_b23 - before_first;
    return entry >= 1 && entry <= cei_entries;
}

// Writes an entry. 0, or why it cannot be.
enum cei_refusal { cei_wrong_entry = 3050, cei_too_many_stations = 3054, cei_out_of_memory = 3055 };
int ini_keycei(int nulog, int entry, const char *number, const char *name, int group, int priority,
               int alert);

// Step: reads TABCEI and fills the stations' lists of CEI entries and SetWithCEI_Cnt. Needs the stations.
void ini_tabcei();

// Asked by the running exchange.

// Whether a key of a set refers to one, and to which. A key that the set does not have traps.
bool is_keycei(const ralpost &record, int key, int &entry);

bool set_with_keycei(int nulog);   // the station has a list
bool empty_tab_keycei(int nulog);  // it has one, and no entry in it

// The first free entry, 1 for a station without a list. False when the list is full.
bool get_free_keycei(int nulog, int &entry);

// Frees the entry to which a key refers, if it does. The list goes with its last entry.
void erase_keycei(int nulog, int key);
void free_tab_keycei(int nulog);  // nothing for a station without a list
