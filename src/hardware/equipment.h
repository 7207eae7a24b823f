// The equipment model: what stands at which position of which crystal (rack), and what hangs on each
// equipment number. The check allocates the tables before any loader; the loaders of the hardware fill them.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

constexpr int no_board = 9999;

// A coupler position, as calls are routed over it. Indexes and equipment numbers are -1 where there is none.
struct coupleur_rout {
    std::int32_t type_cpl;          // kind of coupler, 0 for an empty position
    std::int32_t ind_eqt_cpl;       // first entry in tabeqt
    std::int32_t ind_eqt_sub;       // the same of a migrated rack's second range
    std::int32_t neqt_fantome;      // the coupler's own equipment number
    std::int32_t neqt_fantome_sub;  // the second one of a migrated rack
    std::int16_t cpl_type;          // type of board
};
inline remanent_table<bounded_array<coupleur_rout, 0, 28>> varcpl_rout;  // [crystal][coupler]

// What every zone on an equipment number begins with: station, trunk, coupler, auxiliary circuit.
struct terminaison {
    std::uint8_t typterm;
    std::uint16_t parts;  // which parts its body has
    std::uint8_t etat, sous_etat;
    std::int32_t neqt, nulog;
};
inline remanent_table<terminaison *> tabneph;  // null: the number is free

// Terminals that stand for a state and not for a device.
struct fixed_terminal : terminaison {
    std::int16_t mark;
};
inline fixed_terminal term_resu;  // in tabneph: the number is reserved and has no terminal yet
inline fixed_terminal term_cbwf;  // a call back when free
inline fixed_terminal term_substi;

struct physical_address {
    std::uint8_t crystal, coupler, sub_address, terminal;
};
inline remanent_table<physical_address> tabadrphy;

inline remanent_table<std::uint8_t> it1_local;        // time slot of each equipment number
inline remanent_table<std::int16_t> TabChannelIndex;  // its channel

// What the terminals of the couplers are: equipment numbers, or by the kind of coupler links of digital sets
// or digital accesses. Given out in blocks of 16.
constexpr int entries_per_block = 16;
inline remanent_table<std::int32_t> tabeqt;
inline remanent_table<bool> tabeqt_free;              // by block
inline remanent_table<std::int16_t> tabeqt_left_eqt;  // entries left in a block that was given out in part

// Links of digital sets, each with its set and the ten devices behind it.
constexpr int devices_per_link = 11;
struct jq_device {
    std::uint8_t flags, type;
    std::int32_t neqt;
};
inline remanent_table<jq_device> tab_jq_typ;
inline remanent_table<bounded_array<std::int32_t, 0, 8>>
    tab_jq;  // where in tab_jq_typ the link's devices begin
inline remanent_table<bool> tab_jq_libre;

// Digital accesses.
struct it_spyd {
    std::uint8_t itspyd_busy, itspyd_count;
    std::int16_t itspyd_subkind;
    std::int16_t itspyd_kind;   // 0: free
    std::int32_t itspyd_block;  // in tabeqt
};
inline remanent_table<it_spyd> tab_it_spyd;

// The first free equipment number from start to last, which is then reserved; -1 when there is none. From 0
// on means from the lowest number of the system on.
int find_neqt_free(int start, int last);
