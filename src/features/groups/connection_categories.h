// The segments of connection categories: a call to the outside carries that of its caller, and one from there
// gets the category whose segment it carries.
#pragma once

#include <string>
#include <string_view>

#include "base/records.h"
#include "base/remanent_table.h"

struct category_segments {
    cl_clu outgoing, incoming;
};
inline remanent_table<category_segments> tab_cnxclu;  // by category; the last one is for calls without any

inline std::int16_t default_cnxclu;  // the default category, the highest one at most

// Step: allocates tab_cnxclu and fills it from CNXCLU, and sets default_cnxclu. Needs the system options.
void ini_cnxclu();

// Asked by the running exchange.
bool clu_arrivee_existant(const cl_clu &segment, std::int16_t *category);  // -1 for a segment of none

// Gives a category another incoming segment. Among categories with the same one it is then found first.
void retri_clu(int category, const cl_clu &segment);

// The value of a segment in decimal digits, and back. Any other text is refused, and the value stays.
std::string decomposer_valeur(const cl_clu &segment);
bool composer_valeur(cl_clu *segment, std::string_view text);

// A segment as the management shows it. An identifier or a text that is none gives no segment.
struct mao_attr_segment_clu {
    std::int16_t identifier;
    std::string value;
};
void BDGetClu(mao_attr_segment_clu *managed, const cl_clu &segment);
void BDSetClu(cl_clu *segment, const mao_attr_segment_clu &managed);
