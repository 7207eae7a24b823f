// S0 buses: basic accesses with stations on them.
#pragma once

#include "schema/stations.h"
#include "trunks/buses.h"

constexpr int stations_per_bus = 8;

// The stations of a bus by logical number; -1 where there is none.
struct zdon_n3 {
    bounded_array<std::int16_t, 0, stations_per_bus - 1> users;
    std::int16_t nulog_def;  // takes the calls that name none of them
    std::int16_t catexpbus;  // operating class
    bool permanent_layer1;
    std::uint8_t type;
    bool behind_set;                     // a digital one
    std::array<std::int16_t, 8> timers;  // T302, T303, T305, T307, T308, T309, T310, T312
    std::int16_t calls;
};

inline remanent_table<std::int16_t> tb_bus_s0;  // the access of each bus, -1 free

enum s0_bus_answer {
    s0_bus_created,
    s0_bus_no_memory,
    s0_bus_no_equipment,  // at that position
    s0_bus_none_free,
    s0_bus_no_access,
    s0_bus_no_block,
    s0_bus_no_number,
};
s0_bus_answer cre_s0_bus(const s0bus_table &row);

// On an S0 bus the exchange is the network. ini_fan_s0 also takes all stations and calls from it.
void put_T0asS0_data(bus_zone &bus);
void ini_fan_s0(bus_zone &bus);

// The bus at a position of a board, null when there is none.
bus_zone *find_s0_bus(int crystal, int coupler, int position);

// Asked by the running exchange.

bool S0BusEmpty(int crystal, int coupler, int position);  // no bus, or none with stations
