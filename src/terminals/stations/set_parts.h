// The parts of an extension record that only some families of sets have. Each function makes one part, with
// its start values; false when memory is exhausted.
#pragma once

#include "terminals/ralpost.h"
#include "terminals/type.h"

bool iniralhe(ralpost *record);                  // directories of a small-display set
bool iniralydl(ralpost *record);                 // repertory of an attendant's set
bool iniralipp(ralpost *record);                 // network side of an IP set
bool iniralremote_extension(ralpost *record);    // number outside
bool iniral_redialinfo(ralpost *record);         // last numbers dialled
bool iniralqev(ralpost *record, typterm model);  // what sets of the QEV families have
bool iniralcordless(ralpost *record, const BTYRQ_abpqmcdu_TA1D &number);
bool ini_mem_ecran(ralpost *record, typterm type);  // screen, for the types that have one

void Init_pt_rall_niveaux(ralpost *record, typterm type);  // sound and contrast
