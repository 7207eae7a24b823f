// A new extension record, and the parts of it that only some families of sets have.
#pragma once

#include "terminals/ralpost.h"
#include "terminals/type.h"

// Fills a new extension record and creates the parts of the set's family: of `type`, as it is handled, and
// `model`, as it is. False when memory is exhausted; the record then lacks parts.
bool Init_pt_rall(ralpost *record, typterm type, typterm model, const BTYRQ_abpqmcdu_TA1D &number,
                  bool ip_like, bool attendant);

// Each function makes one part, with its start values; false when memory is exhausted.
bool iniralhe(ralpost *record);                  // directories of a small-display set
bool iniralydl(ralpost *record);                 // repertory of an attendant's set
bool iniralipp(ralpost *record);                 // network side of an IP set
bool iniralremote_extension(ralpost *record);    // number outside
bool iniral_redialinfo(ralpost *record);         // last numbers dialled
bool iniralqev(ralpost *record, typterm model);  // what sets of the QEV families have
bool iniralcordless(ralpost *record, const BTYRQ_abpqmcdu_TA1D &number);
bool ini_mem_ecran(ralpost *record, typterm type);  // screen, for the types that have one

void Init_pt_rall_niveaux(ralpost *record, typterm type);  // sound and contrast
