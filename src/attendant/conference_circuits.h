// Conference circuits: shares of the boards' signal processors that mix the speech of several parties. The
// hardware configuration creates them; the usable ones are listed by the number of parties that they take.
#pragma once

#include "hardware/equipment.h"

// What a circuit is for, as the management numbers it.
using hvk_dsp_modular_conf_type = std::uint8_t;

// A circuit. The equipment numbers that belong to it have it as their terminal; it is free while its own is
// -1.
struct Circuit : terminaison {
    std::int16_t number;
    std::int16_t yrd_server;  // the radio conference that holds it, or -1
    std::int16_t size;        // parties
    hvk_dsp_modular_conf_type mapping;
    remanent_table<std::int16_t> nitcf;    // what each party hears
    remanent_table<std::int32_t> neq_mme;  // each party's equipment; the first owns the circuit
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

Circuit *find_free_conference_circuit();  // null when all are taken

// Prepares a circuit for its parties; false when memory is exhausted. It is taken when it gets its equipment.
bool init_conference_circuit(Circuit &circuit, int size, hvk_dsp_modular_conf_type mapping);
// Lists it under its size. When the list is full it stays unusable.
void set_modular_conference_circuit(const Circuit &circuit);

// Whether the lists have room for the circuits of one more signal processor that is cut in this way.
bool modular_possible(int modular);

// The circuits of a signal processor begin at the entry of its first equipment in tabeqt. Those of a media
// gateway are as many and as large as its board says.
void free_conference_circuits_on_dsp(int first_entry);
void free_conference_circuits_on_dsp_MG(int first_entry, int count, int size);
int check_busy_conference_circuits_on_dsp(int first_entry);
int check_busy_conference_circuits_on_dsp_MG(int first_entry, int count, int size);
