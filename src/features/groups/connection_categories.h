// The segments of connection categories: a call to the outside carries that of its caller, and one from there
// gets the category whose segment it carries.
#pragma once

#include "base/records.h"
#include "base/remanent_table.h"

struct category_segments {
    cl_clu outgoing, incoming;
};
inline remanent_table<category_segments> tab_cnxclu;  // by category; the last one is for calls without any

inline std::int16_t default_cnxclu;  // the default category, the highest one at most

bool clu_arrivee_existant(const cl_clu &segment, std::int16_t *category);  // -1 for a segment of none

// Step: allocates tab_cnxclu and fills it from CNXCLU, and sets default_cnxclu. Needs the system options.
void ini_cnxclu();
