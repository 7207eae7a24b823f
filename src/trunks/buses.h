// Basic accesses: buses with two channels, used as trunks (T0) or with stations on them (S0).
#pragma once

#include "hardware/equipment.h"

constexpr std::uint8_t bus_terminal = 66;  // its typterm

struct zdon_n3;

struct bus_zone : terminaison {
    std::int16_t access;         // in tab_it_spyd
    std::int16_t bus;            // its number, -1 none yet
    std::int32_t b_channels[2];  // equipment numbers
    std::uint8_t time_slots[2];  // of the channels
    zdon_n3 *s0;                 // its stations, null for a T0 bus
};

// How the positions of a board are wired.
enum bus_wiring { bus_on_bra = 2, bus_on_pra = 3, bus_on_set = 6, bus_on_link = 61 };

// Makes the zone of an access that has its block of equipment. False without memory.
bool ini_T0S0(bus_wiring wiring, int access, int position, int board_type);

// Gives entries of tabeqt their equipment numbers, all at one terminal. False when a number is missing.
bool ini_eqt_phy_bus(int first, int crystal, int coupler, int terminal, int count);
