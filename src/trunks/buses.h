// Basic accesses: buses with two channels, used as trunks (T0) or with stations on them (S0).
#pragma once

#include <bitset>

#include "hardware/access_zone.h"

constexpr std::uint8_t bus_terminal = 66;  // its typterm

struct zdon_n3;

// A terminal of a bus, as layer 2 knows it.
struct bus_endpoint {
    std::uint8_t state = 0;
    std::int16_t number = -1;
    std::bitset<8> services;
    std::int32_t neqt = -1;
};

struct bus_zone : terminaison, access_options {
    std::int16_t access;      // in tab_it_spyd
    std::int16_t bus;         // its number, -1 none yet
    std::int16_t paired_bus;  // -1 none
    bool takes_options;       // from a row of ACCES
    bool channel_busy[2];
    bounded_array<bus_endpoint, 0, 7> endpoints;
    std::int32_t b_channels[2];  // equipment numbers
    std::uint8_t time_slots[2];  // of the channels
    zdon_n3 *s0;                 // its stations, null for a T0 bus
};

// How the positions of a board are wired.
enum bus_wiring { bus_on_bra = 2, bus_on_pra = 3, bus_on_set = 6, bus_on_link = 61 };

// Makes the zone of an access that has its block of equipment. False without memory.
bool ini_T0S0(bus_wiring wiring, int access, int position, int board_type);

// A bus without number, terminals and calls. Unless they are kept, its options are those of a new one.
void ini_empty_fanT0(bus_zone &bus, bool keep_options);

bus_zone *bus_of_access(int access);  // null when that is no bus, or no access

// Enters the access at a position in tb_acces_t0.
void cre_t0_bus(int crystal, int coupler, int position, int bus);

// Gives entries of tabeqt their equipment numbers, all at one terminal. False when a number is missing.
bool ini_eqt_phy_bus(int first, int crystal, int coupler, int terminal, int count);
