// Types of racks: the families that they belong to, the positions that they have, and which boards may stand
// where in racks of the older families.
#pragma once

#include <cstdint>

#include "base/is_one_of.h"
#include "check/dimensions.h"
#include "hardware/equipment.h"

using t_cmip_board = short;  // a type of board; board_types.h knows them
using RackType = std::uint8_t;
using MGRackRole = std::uint8_t;

enum : RackType {
    small_act_rack = 0,
    medium_act_rack = 1,
    large_act_rack = 2,
    ip_phone_rack = 27,
    single_cpu_rack = 28,
    two_bus_rack = 29,  // its BRA boards have two accesses, its KORVUB boards one
    short_gateway_rack = 31,
    medium_gateway_rack = 32,
    long_gateway_rack = 33,
    gateway_by_itself = 36,
    no_rack_type = 255,
};

// The part of a rack in a media gateway.
enum : MGRackRole { mg_main = 1, mg_first_expansion = 2, mg_second_expansion = 3 };
constexpr bool isRackMGSecondary(MGRackRole role) {
    return role == mg_first_expansion || role == mg_second_expansion;
}

constexpr bool isACTRack(RackType type) { return type <= large_act_rack; }
constexpr bool isV620krv3Rack(RackType type) { return is_one_of(type, {0, 1, 2, 27, 28, 29, 36}); }
constexpr bool isRackMG(RackType type) {
    return is_one_of(type, {short_gateway_rack, medium_gateway_rack, long_gateway_rack, gateway_by_itself});
}
constexpr bool krv3Rack(RackType type) { return isV620krv3Rack(type) || isRackMG(type); }
constexpr bool k651Rack(RackType type) { return type == 3; }
constexpr bool k7080Rack(RackType type) { return type >= 11 && type <= 20; }
constexpr bool qwtzRack(RackType type) { return is_one_of(type, {5, 6, 7, 8, 23, 24}); }
constexpr bool tR970Rack(RackType type) { return is_one_of(type, {9, 10, 25, 26}); }
constexpr bool tY390Rack(RackType type) { return is_one_of(type, {21, 22}); }

// The family can be told by the rack's number too.
constexpr bool krv3RackNb(int rack) { return rack >= 0 && rack <= last_crystal; }
constexpr int first_older_rack = 256, last_older_rack = 519;
constexpr bool qwtzRackNb(int rack) { return rack >= first_older_rack && rack <= 299; }
constexpr bool tR970RackNb(int rack) { return rack >= 300 && rack <= 329; }
constexpr bool tY390RackNb(int rack) { return rack >= 330 && rack <= 359; }
constexpr bool k7080RackNb(int rack) { return rack >= 360 && rack <= 399; }
constexpr bool k651RackNb(int rack) { return rack >= 400 && rack <= last_older_rack; }
// The kind of coupler that carries such a rack, 0 for none.
constexpr int mig_board_kind(int rack) {
    if (k651RackNb(rack)) return cpl_k651;
    if (k7080RackNb(rack)) return cpl_k7080;
    if (qwtzRackNb(rack)) return cpl_r950;
    if (tR970RackNb(rack)) return cpl_r970;
    return tY390RackNb(rack) ? cpl_y390 : CPL_LIBRE;
}

int compute_max_pos(RackType type);  // the last position of a rack
bool isCplPositionCpu(RackType type, int position);

// The line configuration of a rack of an older family, 0 for any other.
int rackType_to_usType(RackType type);

// Asked by the running exchange.

int compute_min_pos(RackType type);  // the first position of a rack, 255 for a type without any

// Where a board may stand.
constexpr bool isgood_jkf_pos(int position) { return position == 4 || position == 8; }
bool isgood_atm_pos(t_cmip_board board, RackType rack, int position);
bool right_k7080_pos(RackType rack, t_cmip_board board, int position);

// Circuits of a board in an older rack, the most that a position takes, and the first one's place in the
// rack's range. -1 where the rack has no such position.
int compute_nb_cct(RackType rack, t_cmip_board board, int position);
int compute_max_nb_cct(RackType rack, int position);
int compute_neq_deb(RackType rack, int position, int circuits);
