// The conference circuits that the signal processors are cut into: the lists of the usable ones, and what
// becomes of all those of a processor.
#pragma once

#include "attendant/conference_circuits.h"

// Lists a circuit under its size, and offers it to a radio conference that has none. When the list is full it
// stays unusable.
void set_modular_conference_circuit(const Circuit &circuit);
// Takes it off its list. A radio conference that held it looks for another.
void delete_modular_conference_circuit(const Circuit &circuit);

int get_nb_circuits_on_dsp(int size);  // that one signal processor has room for
int get_nb_free_modular(int size);     // free places in the list

// Whether the lists have room for the circuits of one more signal processor that is cut in this way.
bool modular_possible(int modular);

// The circuits of a signal processor begin at the entry of its first equipment in tabeqt. Those of a media
// gateway are as many and as large as its board says.
void free_conference_circuits_on_dsp(int first_entry);
void free_conference_circuits_on_dsp_MG(int first_entry, int count, int size);

// Asked by the running exchange.

// Whether the circuit of an equipment is taken, or held by a radio conference that is operational.
bool busy_conference_circuit(int neqt);

// Counts the busy circuits of a signal processor.
int check_busy_conference_circuits_on_dsp(int first_entry);
int check_busy_conference_circuits_on_dsp_MG(int first_entry, int count, int size);

// How the signal processor is cut, and the kind of its circuits. False when it has none.
bool get_current_dsp_mapping(int first_entry, short *modular, short *kind);
