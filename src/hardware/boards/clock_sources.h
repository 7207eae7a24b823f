// Where the exchange may take its clock from: digital accesses and some boards, the preferred ones first.
// Each crystal has a list of its own too.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"
#include "check/dimensions.h"
#include "hardware/board_config.h"

// Lower is preferred. From first_own_priority on a source serves its crystal alone.
constexpr int first_own_priority = 200;

struct clock_source_entry {
    std::uint8_t crystal = nowhere, coupler = nowhere, access = nowhere;
    std::uint8_t state = 0;
    std::uint8_t priority = no_clock_source;  // of an empty entry
};
inline bounded_array<clock_source_entry, 0, 100> tab_cpl_sync;
inline bounded_array<bounded_array<clock_source_entry, 0, 5>, 0, last_crystal> tab_dom_sync;  // by crystal

// How the phases of the clocks are brought into line.
struct sync_phase_settings {
    std::uint8_t align_state = 0, first_value = 0, second_value = 0;
    std::uint8_t next_dtm_master = nowhere;
    std::uint8_t uq1n_10ms_step = 3, uq1n_loop = 71;
    std::uint8_t align_mode = 2, align_delay = 20, align_speed = 2, scanning_delay = 40;
    std::uint8_t reserved3 = 0, reserved4 = 2, reserved5 = 10, reserved6 = 40;
};
inline sync_phase_settings sync_phase;

// Empties the lists and gives sync_phase its first values.
void fill_empty_cpl_sync();

// Enters a source in front of those of its priority. The last of a full list falls out.
void ini_tab_cpl_sync(int crystal, int coupler, int priority, int access, int state = 0);

// Asked by the running exchange.

// Takes a source out and answers its state, 0 for one that is not there.
int release_tab_cpl_sync(int crystal, int coupler, int access);

// Null for one that is not in the list of the exchange.
const clock_source_entry *find_clock_source(int crystal, int coupler, int access);
