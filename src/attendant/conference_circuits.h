// Conference circuits: shares of the boards' signal processors that mix the speech of several parties. The
// hardware configuration creates them; the usable ones are listed by the number of parties that they take.
#pragma once

#include "hardware/equipment.h"

// What a circuit is for, as the management numbers it.
using hvk_dsp_modular_conf_type = std::uint8_t;
constexpr hvk_dsp_modular_conf_type ordinary_conference = 1, radio_conference = 4, add_on_conference = 8;

// A circuit. The equipment numbers that belong to it have it as their terminal; it is free while its own is
// -1.
struct Circuit : terminaison {
    std::int16_t number;
    std::int16_t yrd_server;  // the radio conference that holds it, or -1
    std::int16_t size;        // parties
    hvk_dsp_modular_conf_type mapping;
    remanent_table<std::int16_t> nitcf;    // what each party hears
    remanent_table<std::int32_t> neq_mme;  // each party's equipment; the first owns the circuit

    int equipment(int entry) const;  // the equipment number of one of its entries
    int crystal() const { return tabadrphy[neqt].crystal; }
    bool in_serv() const { return (etat & 1) == 0; }
    bool free() const { return in_serv() && !busy(); }

    bool busy() const;      // taken, not to be had, or a radio conference's
    void busy(bool taken);  // other nodes may be told

    // Asked by the running exchange.
    int owner() const;  // the equipment that took it, or -1
    void owner(int equipment);
    int nb_connected() const { return owner(); }

    void take(int equipment);  // busy, owned and silent
    void dispose();
    void init() const;  // silences every entry

    // Who is on its entries. One that it does not have is ignored.
    void member(int entry, int equipment);
    void clean_one_member(int entry) { member(entry, -1); }
    void clean_members();
};
constexpr std::uint8_t dsp_conference = 100, board_conference = 70;  // their terminal types

inline int currMaxConferenceCircuits;
inline bounded_array<std::int16_t, 1, 30> max_nb_conference_circuits;  // by size

// By the number of the circuit, from 1 on. There are none until a board that has some is loaded.
inline remanent_table<Circuit> pt_tabconfn;
inline remanent_table<bool> pt_ocupconfn;         // taken, or not to be had
inline remanent_table<bool> pt_conf_urg;          // kept for emergency calls
inline remanent_table<std::int32_t> pt_eqtconfn;  // the equipment that took it, or -1

// The usable circuits of each size, -1 at the free places.
inline bounded_array<remanent_table<std::int16_t>, 1, 30> table_conference_circuit;

// Allocates the circuits unless they are there. False when memory is exhausted, or when there are to be none.
bool ini_pt_confn();

inline Circuit &get_circuit(int number) { return pt_tabconfn[number]; }  // traps for one that there is not
Circuit *conference_circuit_of(int neqt);  // that an equipment belongs to, null when it is none's

Circuit *find_free_conference_circuit();  // null when all are taken

// Prepares a circuit for its parties; false when memory is exhausted. It is taken when it gets its equipment.
bool init_conference_circuit(Circuit &circuit, int size, hvk_dsp_modular_conf_type mapping);

// Asked by the running exchange.
int conference_circuit_number(int neqt);  // of the circuit that an equipment belongs to, 0 none
inline bool conference_circuit_used_by_yrd_server(int number) { return get_circuit(number).yrd_server != -1; }
