// What the exchange knows of every country without asking the database: its name, its tones, and the
// languages of the voice guides.
#pragma once

#include <cstdint>
#include <span>

#include "base/remanent_table.h"
#include "check/timers.h"

// An element of a tone: a signal and how long it lasts, 0 for ever. Elements with tone number 0 continue the
// tone before them.
struct tone_struct {
    std::int16_t n_tona, n_it, teta;
};

struct TableMngr {
    // By country number: two letters, a blank and the name; empty for a number out of use.
    static const bounded_array<const char *, 0, 96> ct;
    // By language number; null for one without guides.
    static const bounded_array<const char *, 0, 59> lg;

    static constexpr int max_number_of_countries() { return ct.highest() + 1; }
    static bool is_country_implemented(int country);
    static bool is_language_implemented(int language);
    static std::span<const tone_struct> get_tone_table(int country);  // empty when there is none
};

// What is played for a guide number: a voice guide, or an element of a tone.
struct guide_entry {
    std::uint8_t type, type_as_read;
    std::int16_t backup_tone;
    tone_struct tone;
    std::int16_t next;  // the guide number of the tone's next element, 0 for none
};
inline bounded_array<guide_entry, 0, 2257> guide_tbl;

// The tones and timers of one country, when the exchange serves several.
struct country_parameters {
    bounded_array<guide_entry, 0, 270> tones;
    bounded_array<guide_entry, 2001, 2257> links;  // continue the tones
    BTYRQ_tbtempo_TA1D timers;
};
inline remanent_table<country_parameters> pt_param_country;

void init_default_guide(guide_entry &guide);
void init_default_guide_tbl();
void init_multi_country(int country);
