// What the exchange knows of every country without asking the database: its name, its tones, and the
// languages of the voice guides.
#pragma once

#include <cstdint>
#include <span>
#include <string>

#include "base/remanent_table.h"
#include "check/countries.h"
#include "check/guide_table.h"
#include "check/timers.h"

struct TableMngr {
    // By country number: two letters, a blank and the name in one word; empty for a number without tones.
    static const bounded_array<std::string, 0, number_of_countries - 1> ct;
    // By language number; null for one without guides.
    static const bounded_array<const char *, 0, 59> lg;

    static constexpr int max_number_of_countries() { return ct.highest() + 1; }
    static bool is_country_implemented(int country);
    static std::span<const tone_struct> get_tone_table(int country);  // empty when there is none

    // Asked by the running exchange.
    static bool is_language_implemented(int language);
};

// The tones and timers of one country, when the exchange serves several.
struct country_parameters {
    bounded_array<guide_entry, 0, 270> tones;
    bounded_array<guide_entry, 2001, 2257> links;  // continue the tones
    BTYRQ_tbtempo_TA1D timers;
};
inline remanent_table<country_parameters> pt_param_country;

void init_multi_country(int country);
