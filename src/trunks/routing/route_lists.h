// Automatic route selection (ARS). A route list has ten routes, each a trunk group and what happens to the
// dialled digits, and eight orders of choice among them; route_schedules.h says which order applies when.
#pragma once

#include <bitset>
#include <cstdint>
#include <span>

#include "base/digits.h"
#include "base/remanent_table.h"

// Fields have the names of their columns in ARSRLS.
struct ars_route {
    std::int16_t trunkgroup = -2;  // none
    std::int16_t diallingcommand = 0, vpncost = -1, atm_id = 0;
    std::uint8_t del = 0, protocol = 0, npd = 0, publicroute = 1, trunkgrp_sce = 0;
    bool prio_call = false;
    std::bitset<9> qualities;
    BTYRQ_numunpack_TA1D insdgt;
};

struct route_choice {
    std::uint8_t route = 255, wait = 255, stop = 255;  // none
};
using sub_route_list = bounded_array<route_choice, 1, 10>;

struct route_list {
    bounded_array<ars_route, 1, 10> routes{};
    bounded_array<sub_route_list, 1, 8> sub_route_lists{};
    std::uint8_t pin_code = 0;
};
inline remanent_table<route_list *> pt_rln;  // null: not defined

bool initRouteList(int list);  // makes it anew; false, and it is not defined, without memory

constexpr bool Is_NPD_Route(int npd) { return npd == 255 || npd <= 133; }

// The digits, '*', '#' and 'A' to 'D' of a text as digit codes, as many as fit; other characters are skipped.
void ars_cql_to_rem(std::span<std::uint8_t> codes, const char *text);

// Step: reads ARSRL, ARSRLS, ARSRLQ and ARSSRLS into pt_rln.
void iniarsrl();

// What the running exchange notes of its latest calls over routes of poor quality.
struct poor_route_data {
    std::int16_t key = -1;
    BTYRQ_numunpack_TA1D digits;
    std::int16_t short_value = -1;
    std::int32_t long_value = -1;
};
inline bounded_array<poor_route_data, 1, 100> tab_poor_ars_data;
inline std::int16_t idx_poor_ars_data;  // the next to use

// Step: empties tab_poor_ars_data.
void ars_poor_route_data_TG_init();

// Step: empties sip_servroute of iptel/sip_gateway.h.
void ini_service_route();

// Asked by the running exchange.

// One route, or one order of choice, of a list that is defined is as in a new list. They trap at any other.
void initOneRoute(int list, int route);
void initOneSubRouteList(int list, int number);
