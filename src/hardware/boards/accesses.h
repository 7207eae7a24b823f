// What a board carries on its terminals: plain equipment numbers, links of digital sets, digital accesses.
//
// A digital access has a block of equipment numbers, the first for itself and one for each of its channels,
// and a zone on which the loaders of the trunks build. Every function stops at the first terminal that cannot
// be had and says why; what was taken until then stays taken.
#pragma once

#include "hardware/board_config.h"
#include "hardware/equipment.h"

struct acces_zone : terminaison {
    std::int16_t acc_itspyd;  // in tab_it_spyd
    bool acc_in_use;
    bool primary;                              // of a data board
    std::uint8_t set_up;                       // `short_four` of the board
    bool network_mode;                         // the exchange is the network's side
    std::int16_t lap;                          // X.25 link, -1 none
    std::uint8_t hybrid_link, hybrid_channel;  // of a hybrid access over ATM
};
enum acces_zone_class : std::uint8_t { acces_terminal = 64, acces_of_cas = 132 };

// Terminals with an equipment number each, reserved until a station or a trunk takes it.
bool init_resu_cpl(int crystal, int coupler, int first, int last, creation_error &error);
bool init_resu_jq(int crystal, int coupler, int first, int last, creation_error &error);
bool init_resu_dect(int crystal, int coupler, creation_error &error);
bool init_zone_cpu(int crystal, int coupler, creation_error &error);  // on terminal 0

// All accesses that a board of this kind has, from terminal 0 on.
bool create_accesses(const board_config &board, int kind, creation_error &error);

// A single access: a primary one with a block of its own, for hybrid links and ATM too.
bool create_primary_access(int crystal, int coupler, int terminal, int channels, int set_up,
                           creation_error &error);

// The access of a board for data, whose protocol it says itself; `typterm` is the class of its zone.
bool create_data_access(int crystal, int coupler, int protocol, std::uint8_t typterm, int set_up,
                        creation_error &error);

// One of the two accesses of a CPL_DPT1 board, signalling in a common channel or in each channel.
bool create_dpt1_access(const board_config &board, int terminal, t_acces_type type, creation_error &error);

// The zone of a hybrid access over ATM, on the equipment number at that terminal. False without memory.
bool ini_hyb_ATM(int crystal, int coupler, int terminal, int link, int channel);
