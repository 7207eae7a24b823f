// What a board carries on its terminals: plain equipment numbers, links of digital sets, digital accesses.
//
// A digital access has a block of equipment numbers, the first for itself and one for each of its channels,
// and a zone on which the loaders of the trunks build. Every function stops at the first terminal that cannot
// be had and says why; what was taken until then stays taken.
#pragma once

#include "hardware/access_zone.h"
#include "hardware/board_config.h"
#include "hardware/equipment.h"

// The entry of tabeqt for a terminal that a row names. Traps when the board has none.
std::int32_t &terminal_entry(int crystal, int coupler, int terminal);

// Terminals with an equipment number each, reserved until a station or a trunk takes it.
bool init_resu_cpl(int crystal, int coupler, int first, int last, creation_error &error);
bool init_resu_jq(int crystal, int coupler, int first, int last, creation_error &error);
bool init_resu_dect(int crystal, int coupler, creation_error &error);
bool init_zone_cpu(int crystal, int coupler, creation_error &error);  // on terminal 0

// All accesses that a board of this kind has, from terminal 0 on.
bool create_accesses(const board_config &board, int kind, creation_error &error);

// A single access: a primary one with a block of its own, for hybrid links.
bool create_primary_access(int crystal, int coupler, int terminal, int channels, int set_up,
                           creation_error &error);

bool create_atm_acces(int crystal, int coupler, int terminal, creation_error &error);

// The access of a board for data, whose kind is its protocol too.
bool create_data_access(const board_config &board, itspyd_kind_of_access kind, creation_error &error);

// The access of an RXVE board that uses the Ethernet of another board goes through that one.
void route_rxve_access(const board_config &board);

// One of the two accesses of a CPL_DPT1 board, signalling in a common channel or in each channel.
bool create_dpt1_access(const board_config &board, int terminal, t_acces_type type, creation_error &error);

// The zone of a hybrid access over ATM, on the equipment number at that terminal; its gunner, if it has a
// usable one, learns where it is. False without memory.
bool ini_hyb_ATM(int crystal, int coupler, int terminal, int node, int access, int gunner);

// Asked by the running exchange.

// Remanent memory for a connection. Null, and reported, when there is none.
std::uint8_t *cnx_alloc(unsigned size);
