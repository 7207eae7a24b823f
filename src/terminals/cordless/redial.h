// The numbers last dialled on the set of an equipment number, in cells from 1 on.
//
// A vorp handset has a list of its own, which `vorp` chooses; any other set has one in its extension record,
// if its family keeps one. A set that keeps none reads as empty and takes nothing. A station without
// extension record, `vorp` for a handset without that memory, and a cell beyond the list trap.
#pragma once

#include "base/digits.h"
#include "base/text.h"

// Asked by the running exchange.

// How many cells are in use.
int get_redial_nb_cells(bool vorp, int neqt);
void set_redial_nb_cells(bool vorp, int neqt, int cells);

// The digits of a cell's number.
int get_redial_number_length(bool vorp, int neqt, int cell);
void set_redial_number_length(bool vorp, int neqt, int cell, int length);

// The number with its name, which is cut to what the list, or `name`, holds.
void get_redial_number(bool vorp, int neqt, int cell, BTYRQ_numpack_TA1D &number, string16 &name);
void set_redial_number(bool vorp, int neqt, int cell, const BTYRQ_numpack_TA1D &number,
                       std::string_view name);
